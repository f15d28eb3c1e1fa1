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
import { TranslatePipe } from '@ngx-translate/core';
import { roomTemperature } from '../../../model/ac-remote';
import { DataService } from '../../../services/data/data.service';
import { backOnline } from '../../../services/data/reading';
import { EventsService } from '../../../services/events.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { closesWithRemote } from '../../../shared/closes-with-remote';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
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
    ReadStateComponent,
    SetTopBoxRemoteComponent,
    TranslatePipe,
    TvRemoteComponent,
  ],
  providers: [OpenRemote],
})
export default class RealRemotePage implements ViewWillEnter, ViewWillLeave, OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly events = inject(EventsService);
  private readonly mqtt = inject(MqttService);
  protected readonly remote = inject(OpenRemote);
  readonly given = this.remote.inputs;
  private stopHearing?: () => void;

  constructor() {
    closesWithRemote(this.given.ir_appliance_id);
    if (this.given.type === 'Air Conditioner') backOnline(this.data.refreshAcStates);
  }

  ionViewWillEnter() {
    const { type, device_id } = this.given;
    if (type !== 'Air Conditioner' || !device_id) return;
    const stops = [
      this.devices.follow(device_id, this.hear),
      this.events.subscribe('__resumed', this.data.refreshAcStates),
      // A phone that wakes may still be without a network.
      this.events.subscribe('__nchanged', this.data.refreshAcStates),
    ];
    this.stopHearing = () => stops.forEach((stop) => stop());
    this.mqtt.unsafePublish(device_id);
    this.data.refreshAcStates();
  }

  ionViewWillLeave() {
    this.remote.release();
    this.stopHearing?.();
  }

  /** A home switch drops the tabs without leaving them. */
  ngOnDestroy() {
    this.ionViewWillLeave();
  }

  protected goBack = () => this.alerts.tell('RealRemotePage.pleaseWait', 'RealRemotePage.waitForDownload');

  private readonly hear = ({ data }: FollowedMessage) => {
    for (const { v } of data.sns?.['temphumid'] ?? [])
      this.remote.room_tempr = roomTemperature(v) ?? this.remote.room_tempr;
  };
}
