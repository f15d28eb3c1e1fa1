import { Component, DestroyRef, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulb, chevronForward, keypad, playSkipForward, qrCode } from 'ionicons/icons';
import { interval, take } from 'rxjs';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { CatalogueModel } from '../../../model/catalogue';
import type { ResetPattern } from '../../../model/device';
import { DEVICE_STANDING, NO_ID, setupConfig } from '../../../model/device-setup';
import type { DeviceExistsReply, DeviceInSetup, DeviceRegistration } from '../../../model/device-setup';
import {
  DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES,
  DEVICE_TYPE_RESET_PATTERN_TYPES,
  QEVO_DEVICE_AUTH_TYPES,
} from '../../../model/tables/device-types';
import { barcodeScanner } from '../../../native/scanner';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { onBackButton } from '../../../shared/back-button';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';
import { stepAfterId } from '../setup-steps';

/** Tells how the device is reset, or asks for its id, and leads on to the set-up that its kind needs. */
@Component({
  selector: 'page-createsboard',
  templateUrl: './createsboard.page.html',
  styleUrls: ['../reset-pictures.css', './createsboard.page.css'],
  imports: [IonButton, IonContent, IonFooter, IonIcon, IonToolbar, StepHeaderComponent, TranslatePipe],
})
export default class CreatesboardPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly destroyed = inject(DestroyRef);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('CreatesboardPage');
  readonly screen = thisScreen();

  @Input({ required: true }) type_details!: CatalogueModel;
  @Input() step_no = 2;
  /** Only the instructions, for a device that is registered already. */
  @Input() how_to_reset = false;
  /** None for instructions only. */
  @Input() PROCESS_MODALS?: SetupSteps;

  protected readonly resets = DEVICE_TYPE_RESET_PATTERN_TYPES;
  protected readonly signs = DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES;
  /** How the chosen model is reset; none for a model that is known by its id. */
  protected reset?: ResetPattern;
  protected device_id = '';
  protected isSwitchOn = false;
  /** The model of the device that was last looked up. The device itself decides over the road that it takes. */
  private found?: CatalogueModel;
  private device_pin = '';
  private cs_command?: string;

  constructor() {
    onBackButton(() => this.goBack());
    addIcons({ bulb, chevronForward, keypad, playSkipForward, qrCode });
  }

  ngOnInit() {
    this.expectOffline(true);
    this.screen.endsWith(() => this.expectOffline(false));
    const pattern = this.type_details.base_device_type?.reset_pattern;
    if (pattern?.factoryset_pattern) this.reset = pattern;
    const { count } = this.reset?.factoryset_pattern_meta ?? {};
    interval(1000)
      .pipe(take(count ? count + 1 : 4), takeUntilDestroyed(this.destroyed))
      .subscribe(() => (this.isSwitchOn = !this.isSwitchOn));
  }

  protected get sign() {
    const sign = this.reset?.after_factoryset_pattern;
    return sign === this.signs.NONE ? undefined : sign;
  }

  protected get hasPin() {
    const { PIN, CS_AND_PIN } = QEVO_DEVICE_AUTH_TYPES;
    return [PIN, CS_AND_PIN].includes((this.found ?? this.type_details).auth_type as typeof PIN);
  }

  protected get canEnterId() {
    return this.type_details.auth_type === QEVO_DEVICE_AUTH_TYPES.CS;
  }

  /** Only on its own Wi-Fi the device tells its id itself. */
  protected get canSkip() {
    return this.canEnterId && stepAfterId(this.type_details) === 'SwitchBoardConfigPage';
  }

  protected goBack() {
    if (!this.device_id) return void this.screen.close();
    this.device_id = this.device_pin = '';
    this.found = undefined;
  }

  protected async scan() {
    let text: string;
    try {
      const prompt = 'Scan Device ID - located on device / warranty card';
      text = (await barcodeScanner.scan({ prompt, torch: true })).text;
    } catch (error) {
      return void this.toasts.bottomToast_Short((error as Error).message);
    }
    if (!text) return void this.toasts.bottomToast_Short(this.text('invalidQR'));
    const [id, pin] = this.hasPin ? text.split('__') : [text];
    await this.check(id, pin);
  }

  protected async enterId(): Promise<void> {
    const { hasPin } = this;
    const values = await this.alerts.ask({
      title: { text: hasPin ? 'Enter Device ID and PIN' : 'Enter Device ID' },
      message: { text: 'located on your warranty card' },
      fields: [
        { name: 'device_id', placeholder: 'Device ID' },
        ...(hasPin ? [{ name: 'device_pin', placeholder: 'Device PIN' }] : []),
      ],
      ok: { text: 'Ok' },
      cancel: { text: 'Cancel' },
    });
    if (!values) return;
    const { device_id, device_pin } = values;
    const isAccepted = await this.check(device_id, hasPin ? device_pin : undefined);
    if (isAccepted && hasPin && this.screen.isShown) this.register();
  }

  /** Asks the backend for the device. Only an id that it accepts is taken over. */
  private async check(id: string, pin?: string): Promise<boolean> {
    const query = { device_id: id, device_pin: pin ?? null, homeId: this.local.getCurrentHome() };
    const reply = await answerOf<DeviceExistsReply>(
      (ok, err) => this.data.postCheckExistingDevice(query, ok, err),
      ({ error }) => {
        const { message } = (error ?? {}) as { message?: string };
        void this.toasts.bottomToast_Short(message || this.text('error104'));
      },
    );
    if (!reply || !this.accepts(reply)) return false;
    this.device_id = id;
    this.device_pin = pin ?? '';
    return true;
  }

  private accepts({ status, message, meta, encrypted }: DeviceExistsReply): boolean {
    if (encrypted) this.cs_command = encrypted;
    if (!meta?.device_Type) {
      void this.toasts.bottomToast_Long(message || this.text('error103'));
      return false;
    }
    const isChosen = meta.device_Type.identifier === this.type_details.identifier;
    this.found = { ...(isChosen && this.type_details), ...meta.device_Type };
    const { REFUSED, FREE, IN_THIS_HOME, IN_ANOTHER_HOME } = DEVICE_STANDING;
    if (status === REFUSED) void this.toasts.bottomToast_Short(message || this.text('error101'));
    return [FREE, IN_THIS_HOME, IN_ANOTHER_HOME].includes(status as typeof FREE);
  }

  protected skip() {
    this.found = undefined;
    this.register(NO_ID);
  }

  protected register(id = this.device_id) {
    const { found: model = this.type_details, device_pin } = this;
    const dimmers = model.dimmers ?? [];
    const step = stepAfterId(model);
    const isByHotspot = step === 'SwitchBoardConfigPage';
    const create_device_payload: DeviceRegistration = {
      // On its own Wi-Fi the device tells its id itself.
      device: isByHotspot ? '' : id,
      device_pin,
      ...(dimmers.length && {
        override_switch_struct: dimmers
          .filter(({ use_dimmer }) => !use_dimmer)
          .map(({ index }) => ({ index, type: 'toggle' as const })),
      }),
    };
    const device_details: DeviceInSetup = {
      wifi_hot_name: `${model.wifi_exp ?? ''}${id}`,
      type_name: model.identifier,
      type_alias_name: model.alias_name,
      user_given_device_id: id,
      type_details: model,
    };
    const home = this.local.getCurrentHome();
    const inputs = {
      home_id: home,
      homeId: home,
      device_details,
      config_obj: setupConfig(dimmers),
      create_device_payload,
      type_details: model,
      step_no: this.step_no + 1,
      ...(!isByHotspot && { can_go_back: true, cs_command: this.cs_command }),
    };
    void this.PROCESS_MODALS!.open(step, inputs).then(() => this.screen.isOpen && this.expectOffline(true));
  }

  /** The phone may be on a device's own Wi-Fi, where there is no internet. */
  private expectOffline(isExpected: boolean) {
    this.local.setShouldNotShowDeviceOfflinePage(isExpected);
  }
}
