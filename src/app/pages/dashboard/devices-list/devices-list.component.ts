import { Component, Input, inject } from '@angular/core';
import type { OnChanges } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceReachability, HomeDevices, UserDevice } from '../../../model/device';
import { asAppliance } from '../../../model/home-devices';
import { APPLIANCES, COOKING_DEVICE_TYPES } from '../../../model/tables/appliances';
import { AlertService } from '../../../services/ui/alert.service';
import type { ScreenName } from '../../../screens';

interface Appliance extends UserDevice {
  room_id?: { _id: string; name: string };
  device_features?: { recipes?: { isEnabled?: boolean } };
}

interface Kind {
  picture: string;
  page: ScreenName;
  /** The name under which the page takes the device. */
  input: string;
  /** Its page opens whether the device answers or not. */
  opensAlways?: boolean;
}

const FAN: Kind = { picture: 'cooking/Ceiling Fans', page: 'FanPage', input: 'fan_obj' };
const KINDS: Partial<Record<string, Kind>> = {
  KETTLE: { picture: 'dynamic/kettle', page: 'KettlePage', input: 'kettle_obj' },
  GRINDER: { picture: 'cooking/grinder', page: 'GrinderPage', input: 'grinder_obj' },
  COOKER: { picture: 'dynamic/cooker', page: 'CookerPage', input: 'cooker_obj' },
  GEYSER: { picture: 'cooking/Geysers', page: 'GeyserPage', input: 'geyser_obj' },
  FAN,
  REG_BOX_XL: FAN,
  COOLER: { picture: 'cooking/Coolers', page: 'AirCoolerPage', input: 'cooler_obj' },
  CHIMNEY: { picture: 'dynamic/chimney', page: 'ChimneyPage', input: 'chimney_obj' },
  INDUCTION_COOKTOP: {
    picture: 'cooking/Induction',
    page: 'InductionCooktopPage',
    input: 'appliance_obj',
    opensAlways: true,
  },
};

const ALL = { room_id: 'All', room_name: 'All' };

/** The home's kitchen and special appliances, room by room. A tap opens an appliance's own page. */
@Component({
  selector: 'devices-list',
  templateUrl: './devices-list.component.html',
  styleUrl: './devices-list.component.css',
  host: { '[class]': "'home-page-style-' + theme" },
})
export class DevicesListComponent implements OnChanges {
  private readonly alerts = inject(AlertService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  @Input({ required: true }) theme!: number;
  @Input() devicesList: UserDevice[] = [];
  @Input() rooms: HomeDevices['rooms'] = [];
  /** Read only when an appliance is tapped. */
  @Input() sboards1X: Partial<Record<string, DeviceReachability>> = {};

  protected myrooms = [ALL];
  protected current_slide = 0;
  protected devices: Appliance[] = [];
  private alldevices: Appliance[] = [];
  /** What the last kettle was set to, in seconds: the next one starts with it. */
  private kettle_time?: number;

  ngOnChanges(changes: object) {
    if ('devicesList' in changes || 'rooms' in changes) this.fillDevices();
  }

  protected slideClicked(at: number) {
    this.current_slide = at;
    const { room_id } = this.myrooms[at];
    this.devices = at ? this.alldevices.filter((device) => device.room_id?._id === room_id) : this.alldevices;
  }

  protected pictureOf = ({ device_type }: Appliance) => KINDS[device_type]?.picture;

  protected async goToDevice(device: Appliance): Promise<void> {
    const kind = KINDS[device.device_type];
    if (!kind) return;
    if (!kind.opensAlways && !this.sboards1X[device.qd_id]?.on_available)
      return this.alerts.showAlert(
        this.translate.instant('common.unableToCommunicate'),
        this.translate.instant('common.unableToCommunicate2'),
      );
    const hasRecipes = device.device_type === 'COOKER' && device.device_features?.recipes?.isEnabled;
    const page = hasRecipes ? 'RecipeCookerPage' : kind.page;
    const inputs = { [kind.input]: asAppliance(device) };
    const isKettle = device.device_type === 'KETTLE';
    const result = await this.navigation.open<{ time?: number } | 0>(page, {
      ...inputs,
      ...(isKettle && { kettle_time: this.kettle_time }),
    });
    if (isKettle && result) this.kettle_time = result.time || this.kettle_time;
  }

  protected canOpen = ({ device_type }: Appliance) => !!KINDS[device_type];

  private fillDevices() {
    const all = [...(this.devicesList ?? []), ...(this.rooms ?? []).flatMap(({ devices }) => devices ?? [])];
    this.alldevices = (all as Appliance[]).filter(
      ({ device_type }) => COOKING_DEVICE_TYPES[device_type] || APPLIANCES[device_type],
    );
    this.myrooms = [ALL, ...(this.rooms ?? [])];
    this.slideClicked(0);
  }
}
