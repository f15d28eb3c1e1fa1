import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { OpenSteps } from '../../../core/navigation.service';
import { SetupExit } from '../../../core/setup-exit.service';
import { getTransition } from '../../../core/transitions';
import type { DeviceTypeRecord } from '../../../model/device';
import type { DeviceConfig, DeviceInSetup, DeviceRegistration } from '../../../model/device-setup';
import { Platform } from '../../../native/platform';
import { wifi } from '../../../native/wifi';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

/** Sends the user to the phone's settings to join the device's own Wi-Fi, and goes on by itself after that. */
@Component({
  selector: 'page-switch-board-config',
  templateUrl: './switch-board-config.page.html',
  styleUrl: './switch-board-config.page.css',
  imports: [IonButton, IonContent, IonFooter, IonToolbar, StepHeaderComponent, TranslatePipe],
})
export class SwitchBoardConfigPage implements OnInit, OnDestroy {
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  protected readonly exit = inject(SetupExit);
  protected readonly isIos = inject(Platform).isIos;

  @Input({ required: true }) device_details!: DeviceInSetup;
  /** Absent, like `create_device_payload`, for a registered device that gets another Wi-Fi. */
  @Input() type_details?: DeviceTypeRecord;
  @Input() create_device_payload?: DeviceRegistration;
  @Input() config_obj?: DeviceConfig;
  @Input() home_id?: string;
  @Input() step_no?: number;
  @Input() PROCESS_MODALS?: OpenSteps;

  private isInFront = true;

  ngOnInit() {
    this.local.setShouldNotShowDeviceOfflinePage(true);
    // What an earlier attempt got from the device counts no more.
    if (this.create_device_payload) this.create_device_payload.enc = null;
    this.events.subscribe('__resumed', this.resume);
  }

  ngOnDestroy() {
    this.local.setShouldNotShowDeviceOfflinePage(false);
    this.events.unsubscribe('__resumed', this.resume);
  }

  protected goBack() {
    void this.navigation.close(0);
  }

  protected goToNSettings() {
    const lookingFor = this.device_details.wifi_hot_name;
    wifi.openSettings({ lookingFor }).catch((error) => console.warn('No Wi-Fi settings', error));
  }

  protected async goToNextPage() {
    const { device_details, home_id, config_obj, create_device_payload, step_no, PROCESS_MODALS } = this;
    this.isInFront = false;
    const result = await this.navigation.open<unknown>(
      'Configure2SwitchBoardPage',
      {
        device_details,
        home_id,
        config_obj,
        create_device_payload,
        step_no: step_no && step_no + 1,
        is_modal: true,
        PROCESS_MODALS,
      },
      // The phone's own way back must not break off what the device is doing.
      { ...getTransition('CONFIGURATION'), backdropDismiss: false },
    );
    this.isInFront = true;
    if (result === 'DIE') await this.navigation.close('DIE');
  }

  private readonly resume = () => this.isInFront && this.checkIfConnectedToHotspot();

  private async checkIfConnectedToHotspot() {
    const prefix = this.type_details?.wifi_exp;
    if (!prefix) return;
    try {
      const { ssid } = await wifi.current();
      if (this.isInFront && ssid.toLowerCase().includes(prefix)) await this.goToNextPage();
    } catch (error) {
      console.info('The network is not known', error);
    }
  }
}
