import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bluetooth, checkmarkCircle, key } from 'ionicons/icons';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import { failureOf } from '../../../model/bluetooth-failures';
import type { BluetoothFailure } from '../../../model/bluetooth-failures';
import type { DeviceInSetup, DeviceRegistration } from '../../../model/device-setup';
import { deviceIDToMacID } from '../../../model/ids';
import { BLEService } from '../../../services/links/ble.service';
import { anyText } from '../../../services/texts';
import type { TextKey } from '../../../services/texts';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

/** How far an attempt is; below zero where it failed. */
const STEP = { CONNECT: 1, CONFIRM: 2, ASK: 3, DONE: 4 } as const;

/** When an attempt that hasn't got past a step is given up, in ms from its start. */
const LIMITS = [
  [10_000, STEP.CONNECT, 'ET001', 'ConfigBlePage.nearby'],
  [30_000, STEP.CONFIRM, 'ET022', 'ConfigBlePage.expired'],
  [45_000, STEP.ASK, 'ET001', 'ConfigBlePage.nearby'],
] as const;

/** Fetches over Bluetooth what a new device proves itself with. */
@Component({
  selector: 'page-config-ble',
  templateUrl: './config-ble.page.html',
  styleUrls: ['../../../shared/setup-screens.css', './config-ble.page.css'],
  imports: [IonButton, IonContent, IonFooter, IonIcon, IonToolbar, StepHeaderComponent, TranslatePipe],
})
export default class ConfigBlePage implements OnInit {
  private readonly ble = inject(BLEService);
  private readonly text = anyText();
  readonly screen = thisScreen();

  @Input({ required: true }) device_details!: DeviceInSetup;
  @Input({ required: true }) create_device_payload!: DeviceRegistration;
  /** What the backend has the device read. */
  @Input() cs_command = '';
  @Input() home_id?: string;
  @Input() step_no?: number;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  protected readonly steps = STEP;
  protected process_step: number = STEP.CONNECT;
  protected err_obj?: BluetoothFailure;
  private device = '';
  /** Answers that belong to an earlier attempt, or to one that was given up, change nothing. */
  private process_id = 0;
  private limits: ReturnType<typeof setTimeout>[] = [];

  constructor() {
    addIcons({ bluetooth, checkmarkCircle, key });
    this.screen.endsWith(() => this.end());
  }

  ngOnInit() {
    // What an earlier attempt got from the device counts no more.
    this.create_device_payload.enc = null;
    void this.beginAgain();
  }

  protected async beginAgain(): Promise<void> {
    this.end();
    this.process_step = STEP.CONNECT;
    this.limits = LIMITS.map(([ms, step, code, message]) =>
      setTimeout(() => this.process_step === step && this.giveUp(code, message), ms),
    );
    const mac = deviceIDToMacID(this.device_details.user_given_device_id);
    const link = await this.attempt(() => this.ble.establishConnection(mac));
    if (!link) return;
    this.device = link.mac_id;
    this.process_step = STEP.CONFIRM;
  }

  protected async confirmConfigMode(): Promise<void> {
    this.process_step = STEP.ASK;
    const enc = await this.attempt(() => this.ble.getCS(this.device, this.cs_command));
    if (!enc) return;
    this.create_device_payload.enc = enc;
    this.process_step = STEP.DONE;
  }

  protected goToCreatePage() {
    const { create_device_payload, device_details, home_id: homeId, step_no } = this;
    void this.PROCESS_MODALS.open(
      'Createsboard2Page',
      {
        create_device_payload,
        type_details: device_details.type_details,
        homeId,
        step_no: step_no && step_no + 1,
      },
      { backdropDismiss: false },
    );
  }

  /** Gives nothing when it failed, or when the attempt has ended meanwhile. */
  private async attempt<T>(operation: () => Promise<T>): Promise<T | undefined> {
    const id = this.process_id;
    try {
      const result = await operation();
      return id === this.process_id ? result : undefined;
    } catch (failure) {
      if (id === this.process_id) this.fail(failure as BluetoothFailure);
      return undefined;
    }
  }

  private giveUp(code: string, message: TextKey) {
    this.fail(failureOf(code, ['ConfigBlePage.tooLong', message], this.text));
  }

  private fail(failure: BluetoothFailure) {
    this.end();
    this.err_obj = failure;
    this.process_step = -this.process_step;
  }

  private end() {
    this.process_id++;
    this.limits.forEach(clearTimeout);
  }
}
