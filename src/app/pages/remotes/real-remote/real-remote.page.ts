import { Component, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { roomTemperature } from '../../../model/ac-remote';
import type { DeviceMessage } from '../../../model/device';
import { EventsService } from '../../../services/events.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { AirConditionerRemoteComponent } from './layouts/air-conditioner.component';
import { DiscPlayerRemoteComponent } from './layouts/disc-player.component';
import { FanRemoteComponent } from './layouts/fan.component';
import { HomeAutomationRemoteComponent } from './layouts/home-automation.component';
import { ProjectorRemoteComponent } from './layouts/projector.component';
import { SetTopBoxRemoteComponent } from './layouts/set-top-box.component';
import { TvRemoteComponent } from './layouts/tv.component';
import { OpenRemote } from './open-remote';

/** The remote of one appliance. */
@Component({
  selector: 'page-real-remote',
  templateUrl: './real-remote.page.html',
  imports: [
    AirConditionerRemoteComponent,
    DiscPlayerRemoteComponent,
    FanRemoteComponent,
    HomeAutomationRemoteComponent,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    ProjectorRemoteComponent,
    SetTopBoxRemoteComponent,
    TranslatePipe,
    TvRemoteComponent,
  ],
  providers: [OpenRemote],
})
export class RealRemotePage implements ViewWillEnter, ViewWillLeave, OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly events = inject(EventsService);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);
  protected readonly remote = inject(OpenRemote);

  constructor() {
    this.remote.opened.catch((failure) => this.giveUp(failure));
  }

  ionViewWillEnter() {
    const { type, device_id } = this.remote.inputs;
    if (type !== 'Air Conditioner' || !device_id) return;
    this.events.subscribe('_mqt', this.hear);
    this.mqtt.unsafePublish(device_id);
  }

  ionViewWillLeave() {
    this.remote.release();
    this.events.unsubscribe('_mqt', this.hear);
  }

  /** A home switch drops the tabs without leaving them. */
  ngOnDestroy() {
    this.ionViewWillLeave();
  }

  protected goBack() {
    void this.alerts.showAlert(
      this.translate.instant('RealRemotePage.pleaseWait'),
      this.translate.instant('RealRemotePage.waitForDownload'),
    );
  }

  private readonly hear = ({ device_id, data }: DeviceMessage) => {
    if (device_id !== this.remote.inputs.device_id) return;
    for (const { v } of data?.sns?.['temphumid'] ?? [])
      this.remote.room_tempr = roomTemperature(v) ?? this.remote.room_tempr;
  };

  private giveUp({ status, message }: { status?: number; message?: string }) {
    if (status !== 404) return;
    void this.navigation.navigateRoot('RemotePage');
    // A refusal of the backend has been told already.
    if (message) void this.alerts.showAlert(this.translate.instant('common.sorry'), message);
  }
}
