import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceTypeRecord } from '../../../model/device';
import type { DeviceInSetup, DeviceRegistration, SetupConfig } from '../../../model/device-setup';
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
export default class SwitchBoardConfigPage implements OnInit {
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  readonly screen = thisScreen();
  protected readonly isIos = inject(Platform).isIos;

  @Input({ required: true }) device_details!: DeviceInSetup;
  /** Absent, like `create_device_payload`, for a registered device that gets another Wi-Fi. */
  @Input() type_details?: DeviceTypeRecord;
  @Input() create_device_payload?: DeviceRegistration;
  @Input() config_obj?: SetupConfig;
  @Input() home_id?: string;
  @Input() step_no?: number;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  ngOnInit() {
    this.local.setShouldNotShowDeviceOfflinePage(true);
    this.screen.endsWith(() => this.local.setShouldNotShowDeviceOfflinePage(false));
    // What an earlier attempt got from the device counts no more.
    if (this.create_device_payload) this.create_device_payload.enc = null;
    this.screen.endsWith(this.events.subscribe('__resumed', this.resume));
  }

  protected goToNSettings() {
    const lookingFor = this.device_details.wifi_hot_name;
    wifi.openSettings({ lookingFor }).catch((error) => console.warn('No Wi-Fi settings', error));
  }

  protected goToNextPage() {
    const { device_details, home_id, config_obj, create_device_payload, step_no } = this;
    void this.PROCESS_MODALS.open('Configure2SwitchBoardPage', {
      device_details,
      home_id,
      config_obj,
      create_device_payload,
      step_no: step_no && step_no + 1,
    });
  }

  private readonly resume = () => this.screen.isShown && this.checkIfConnectedToHotspot();

  private async checkIfConnectedToHotspot() {
    const prefix = this.type_details?.wifi_exp;
    if (!prefix) return;
    try {
      const { ssid } = await wifi.current();
      if (this.screen.isShown && ssid.toLowerCase().includes(prefix)) this.goToNextPage();
    } catch (error) {
      console.info('The network is not known', error);
    }
  }
}
