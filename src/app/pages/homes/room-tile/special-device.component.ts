import { Component, Input, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward, cubeOutline, notificationsOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { devicePicture, lockInputs } from '../../../model/room-tiles';
import type { DeviceTile, LockGateway } from '../../../model/room-tiles';
import { SENSORS, TY_HOME_CAM } from '../../../model/tables/device-types';
import { TyService } from '../../../services/links/ty.service';
import type { ScreenName } from '../../../screens';

/** The screen of each type of device, and the record in the form in which that screen takes it. */
const SCREENS: Record<
  string,
  { name: ScreenName; inputs: (device: DeviceTile, gateways: LockGateway[]) => object }
> = {
  MOTOR: { name: 'MotorSwitchesPage', inputs: (device) => ({ motorDetails: device }) },
  LOCK: { name: 'LockLockPage', inputs: lockInputs },
  QR_DOORBELL: { name: 'QrDoorBellPage', inputs: (device) => ({ device }) },
  SENSOR_HUB: { name: 'SensorHubPage', inputs: (device) => ({ device }) },
  KETTLE: { name: 'KettlePage', inputs: (kettle_obj) => ({ kettle_obj }) },
  GRINDER: { name: 'GrinderPage', inputs: (grinder_obj) => ({ grinder_obj }) },
  COOKER: { name: 'CookerPage', inputs: (cooker_obj) => ({ cooker_obj }) },
  RECIPE_COOKER: { name: 'RecipeCookerPage', inputs: (cooker_obj) => ({ cooker_obj }) },
  GEYSER: { name: 'GeyserPage', inputs: (geyser_obj) => ({ geyser_obj }) },
};

const SENSOR: (typeof SCREENS)[string] = {
  name: 'SensorPage',
  inputs: ({ device_type: identifier, UDid, device_id }) => ({ identifier, UDid, device_id }),
};

/** A device outside the rooms that has a screen of its own. Without that screen the tile only shows the device. */
@Component({
  selector: 'special-device',
  templateUrl: './special-device.component.html',
  styleUrls: ['./tile.css', './knob-card.css', './chart-card.css', './photo-card.css', './scene-card.css'],
  imports: [IonIcon, IonSpinner, TranslatePipe],
})
export class SpecialDeviceComponent {
  private readonly navigation = inject(NavigationService);
  private readonly ty = inject(TyService);

  @Input() theme = 1;
  @Input({ required: true }) item!: DeviceTile;
  @Input() qevoInternet: string | null = 'online';
  @Input() gatewayList: LockGateway[] = [];

  protected show_loader = false;

  constructor() {
    addIcons({
      'chevron-forward': chevronForward,
      'cube-outline': cubeOutline,
      'notifications-outline': notificationsOutline,
    });
  }

  protected get card() {
    return ['knob-card', 'chart-card', 'photo-card', 'scene-card'][this.theme - 1];
  }

  protected get picture() {
    return devicePicture(this.item.type, this.theme);
  }

  protected get isCamera() {
    return !!TY_HOME_CAM[this.item.type];
  }

  protected get canOpen() {
    return this.isCamera ? this.ty.isTyEnabled() : !!this.screen;
  }

  protected open() {
    if (this.isCamera) return void this.goToDoorBell();
    const { name, inputs } = this.screen!;
    const given = inputs(this.item, this.gatewayList);
    if (this.item.type === 'MOTOR') void this.navigation.push(name, given);
    else void this.navigation.open<unknown>(name, given);
  }

  protected openAlerts() {
    void this.navigation.push('TyNotificationsPage', { devId: this.item.meta?.['ty_dev_id'] });
  }

  /** The live view is the partner's own; what fails there is logged. */
  private async goToDoorBell() {
    if (this.show_loader) return;
    const { meta, type: deviceType } = this.item;
    const end = () => (this.show_loader = false);
    this.show_loader = true;
    try {
      await this.ty.listDevices(String(meta?.['ty_home_id']));
      await this.ty.startCameraLivePlay({ devId: String(meta?.['ty_dev_id']), deviceType }, end, end);
    } catch {
      end();
    }
  }

  private get screen() {
    const { type, device_features } = this.item;
    if (SENSORS[type]) return SENSOR;
    return SCREENS[type === 'COOKER' && device_features?.recipes?.isEnabled ? 'RECIPE_COOKER' : type];
  }
}
