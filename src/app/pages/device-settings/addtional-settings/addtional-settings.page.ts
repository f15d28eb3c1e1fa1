import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { warningOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { doorbellSettings, supportedSettings } from '../../../model/additional-settings';
import type {
  Backlight,
  DeviceConfig,
  DeviceSetting,
  FeatureSupportMap,
  PartnerDevice,
  SettingValue,
} from '../../../model/additional-settings';
import { THIRD_PARTY_DEVICE_TYPES } from '../../../model/tables/device-types';
import { DeviceConfiguration } from '../../../services/commands/device-configuration.service';
import { DataService } from '../../../services/data/data.service';
import { TyService } from '../../../services/links/ty.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { LoaderService } from '../../../services/ui/loader.service';
import { ToastService } from '../../../services/ui/toast.service';
import { BacklightComponent } from './backlight.component';

/** These are never waited for. */
const UNCONFIRMED = ['rgb_switch_override', 'rgb_backlight'];

/** How the page shows what became of a change. */
interface Outcomes {
  refused: () => void;
  silent?: () => void;
  confirmed?: () => void;
}

/** What a device offers beyond its usual settings. Every change is sent at once, and undone if the device doesn't take it. */
@Component({
  selector: 'page-addtional-settings',
  templateUrl: './addtional-settings.page.html',
  styleUrl: './settings.css',
  imports: [
    BacklightComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonRange,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonTitle,
    IonToggle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class AddtionalSettingsPage implements OnInit {
  private readonly backend = inject(DataService);
  private readonly configuration = inject(DeviceConfiguration);
  private readonly loader = inject(LoaderService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly ty = inject(TyService);
  private readonly text = textsOf('AddtionalSettingsPage');
  readonly screen = thisScreen();

  @Input() settings?: FeatureSupportMap;
  @Input() deviceConfig?: DeviceConfig;
  /** The id of the device's registration. */
  @Input() userDeviceID = '';
  /** The device's hardware id. */
  @Input() qevoDeviceID = '';
  /** Of a device of the partner cloud, which keeps its settings there. */
  @Input() third_party_device_type?: number;
  @Input() tp_device_details?: PartnerDevice;

  protected shown: (DeviceSetting | Backlight)[] = [];
  /** How many changes the device hasn't confirmed yet. */
  private awaited = 0;
  /** The last change, once it was given up: the device may only be slow. */
  private late?: Outcomes;

  constructor() {
    addIcons({ 'warning-outline': warningOutline });
    this.configuration.taken.pipe(takeUntilDestroyed()).subscribe((device) => {
      if (!this.late || device !== this.qevoDeviceID) return;
      this.late.confirmed?.();
      this.late = undefined;
      this.tell('saved');
    });
  }

  ngOnInit() {
    this.shown =
      this.third_party_device_type === THIRD_PARTY_DEVICE_TYPES.Ty
        ? doorbellSettings(this.tp_device_details?.dps)
        : supportedSettings(this.settings ?? {}, this.deviceConfig);
  }

  protected get waiting() {
    return this.awaited > 0;
  }

  protected toNumber = (value: unknown) => Number(value ?? 0);
  /** The backend may send a number as text. */
  protected isSame = (one: unknown, other: unknown) => String(one) === String(other);

  protected change(setting: DeviceSetting, value: SettingValue) {
    const show = (shown: DeviceSetting['value']) => () => void (setting.value = shown);
    const refused = show(setting.value);
    setting.value = value;
    if (this.tp_device_details) return void this.write(this.tp_device_details, setting, value).catch(refused);
    const action = typeof value === 'boolean' ? (value ? 'enable' : 'disable') : value;
    // A device that says nothing may have taken the choice or not: then none is shown.
    const silent = setting.options ? show(null) : refused;
    void this.send(setting.actualName, action, { refused, silent, confirmed: show(value) });
  }

  private async write(device: PartnerDevice, { dp_code }: DeviceSetting, value: SettingValue) {
    const change = { [dp_code!]: value };
    void this.loader.showLoading();
    try {
      await this.ty.setDeviceDps({ devId: device.devId, dps: JSON.stringify(change) });
      device.dps = { ...device.dps, ...change };
    } finally {
      void this.loader.dismiss();
    }
  }

  protected changeBacklight({ actualName, config }: Backlight, refused: () => void) {
    void this.send(actualName, JSON.stringify(config), { refused });
  }

  private async send(feature: string, action: SettingValue, outcomes: Outcomes) {
    const home = this.local.getCurrentHome()!;
    this.late = undefined;
    const isAwaited = !UNCONFIRMED.includes(feature);
    if (isAwaited) this.awaited++;
    const outcome = await this.configuration.send(this.qevoDeviceID, (ok, err) =>
      this.backend.saveUserDeviceAdditionalSettings(feature, action, home, this.userDeviceID, ok, err),
    );
    if (isAwaited) this.awaited--;
    if (outcome === 'refused') return outcomes.refused();
    // One confirmation counts for all that was sent.
    if (outcome === 'confirmed') return this.waiting ? undefined : this.tell('saved');
    this.late = outcomes;
    if (!isAwaited) return;
    outcomes.silent?.();
    this.tell('notSaved');
  }

  private tell(outcome: 'saved' | 'notSaved') {
    void this.toasts.bottomToast_Short(this.text(outcome), 2000);
  }
}
