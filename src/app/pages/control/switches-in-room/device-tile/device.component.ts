import { Component, Input, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward, flash, toggleOutline } from 'ionicons/icons';
import { NavigationService } from '../../../../core/navigation.service';
import { appliancePicture } from '../../../../model/appliances';
import type { DeviceReachability, GroupControlRecord } from '../../../../model/device';
import type { RoomDeviceTile, TiledDevice } from '../../../../model/device-tiles';
import { completeMembers, groupPickerInputs } from '../../../../model/switch-groups';
import type { RoomSection } from '../../../../model/switch-groups';
import { ApplianceIconComponent } from '../../../../shared/appliance-icon/appliance-icon.component';
import { DeviceOpener } from '../../../../shared/device-opener.service';
import { NoSignalComponent } from '../../../../shared/no-signal/no-signal.component';

/** What an energy meter shows: in watts, amperes and volts. */
export interface ElectricalReading {
  power?: number;
  current?: number;
  voltage?: number;
  pf?: number;
}

/** A device that has a screen of its own, or a group of switches: a tap opens what works it. */
@Component({
  selector: 'device-box',
  templateUrl: './device.component.html',
  styleUrl: './device.component.css',
  imports: [ApplianceIconComponent, IonIcon, NoSignalComponent, TranslatePipe],
})
export class DeviceComponent {
  private readonly navigation = inject(NavigationService);
  private readonly opener = inject(DeviceOpener);

  @Input() theme = 1;
  @Input({ required: true }) itemX!: TiledDevice | GroupControlRecord;
  @Input({ required: true }) deviceType!: RoomDeviceTile['deviceType'];
  @Input() sboards1X: Record<string, DeviceReachability> = {};
  @Input() switch_appsX: RoomSection[] = [];
  @Input() mqttX?: ElectricalReading;

  constructor() {
    addIcons({
      'chevron-forward': chevronForward,
      flash,
      'toggle-outline': toggleOutline,
    });
  }

  protected get group() {
    return this.deviceType === 'GROUP' ? (this.itemX as GroupControlRecord) : undefined;
  }

  protected get device() {
    return this.itemX as TiledDevice;
  }

  protected get pictures() {
    const { device_type } = this.device;
    const stem =
      appliancePicture(device_type) ?? (this.theme > 2 ? 'stock3/' : '') + device_type.toLowerCase();
    const own = `assets/img/${stem}.png`;
    if (this.deviceType !== 'SENSOR_HUB') return [own];
    const sensor = 'assets/img/contact_detector.png';
    return this.theme === 1 ? [sensor, own] : [sensor];
  }

  protected get isReachable() {
    const { on_available, off_available } = this.sboards1X[this.device.device_id] ?? {};
    return !!(on_available || off_available);
  }

  protected open() {
    const { device, group } = this;
    if (!group) return this.opener.open(device);
    completeMembers(group, this.switch_appsX);
    return this.navigation.open('ColorPickerPage', groupPickerInputs(group));
  }
}
