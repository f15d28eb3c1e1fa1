import { Component, Input, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward, flash, toggleOutline } from 'ionicons/icons';
import { NavigationService } from '../../../../core/navigation.service';
import type { DeviceReachability, GroupControlRecord } from '../../../../model/device';
import type { DeviceTile, TiledDevice } from '../../../../model/device-tiles';
import { completeMembers, groupPickerInputs } from '../../../../model/switch-groups';
import type { RoomSection } from '../../../../model/switch-groups';
import { AlertService } from '../../../../services/ui/alert.service';
import { ApplianceIconComponent } from '../../../../shared/appliance-icon/appliance-icon.component';
import { NoSignalComponent } from '../../../../shared/no-signal/no-signal.component';

/** What an energy meter shows: in watts, amperes and volts. */
export interface ElectricalReading {
  power: number;
  current: number;
  voltage: number;
  pf: number;
}

/** The screen that each kind of tile opens. */
const SCREENS = {
  CONTACT_DETECTOR: 'SensorPage',
  THERMOSTAT: 'ThermostatPage',
  KETTLE: 'KettlePage',
  GRINDER: 'GrinderPage',
  GROUP: 'ColorPickerPage',
  ENERGY_METER: 'PowerStatsPage',
  SENSOR_HUB: 'SensorHubPage',
} as const;

/** A device that has a screen of its own, or a group of switches: a tap opens what works it. */
@Component({
  selector: 'device-box',
  templateUrl: './device.component.html',
  styleUrl: './device.component.css',
  imports: [ApplianceIconComponent, IonIcon, NoSignalComponent, TranslatePipe],
})
export class DeviceComponent {
  private readonly alerts = inject(AlertService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  @Input() theme = 1;
  @Input({ required: true }) itemX!: TiledDevice | GroupControlRecord;
  @Input({ required: true }) deviceType!: DeviceTile['deviceType'];
  @Input() sboards1X: Record<string, DeviceReachability> = {};
  @Input() switch_appsX: RoomSection[] = [];
  @Input() mqttX?: ElectricalReading;

  /** How long the kettle's last session was to take. */
  private kettle_time?: number;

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
    const own = `assets/img/${this.theme > 2 ? 'stock3/' : ''}${this.device.device_type.toLowerCase()}.png`;
    if (this.deviceType !== 'SENSOR_HUB') return [own];
    const sensor = 'assets/img/contact_detector.png';
    return this.theme === 1 ? [sensor, own] : [sensor];
  }

  protected get isReachable() {
    const { on_available, off_available } = this.sboards1X[this.device.device_id] ?? {};
    return !!(on_available || off_available);
  }

  protected async open() {
    const { device, deviceType } = this;
    const screen = SCREENS[deviceType];
    // These are worked through the cloud only.
    const needsCloud = ['THERMOSTAT', 'KETTLE', 'GRINDER'].includes(deviceType);
    if (needsCloud && !this.sboards1X[device.device_id]?.on_available) return this.tellUnreachable();
    switch (deviceType) {
      case 'CONTACT_DETECTOR': {
        const { device_type: identifier, UDid, device_id } = device;
        return this.navigation.open<unknown>(screen, { identifier, UDid, device_id });
      }
      case 'THERMOSTAT':
        return this.navigation.push('ThermostatPage', device);
      case 'KETTLE': {
        const inputs = { kettle_obj: device, kettle_time: this.kettle_time };
        const result = await this.navigation.open<{ time?: number }>('KettlePage', inputs);
        this.kettle_time = result?.time || this.kettle_time;
        return;
      }
      case 'GRINDER':
        return this.navigation.open<unknown>(screen, { grinder_obj: device });
      case 'GROUP': {
        const group = this.group!;
        completeMembers(group, this.switch_appsX);
        return this.navigation.open<unknown>(screen, groupPickerInputs(group));
      }
      case 'ENERGY_METER':
        return this.navigation.open<unknown>(screen, { devices: [device.device_id] });
      case 'SENSOR_HUB':
        return this.navigation.open<unknown>(screen, { device });
    }
  }

  private tellUnreachable() {
    return this.alerts.showAlert(
      this.translate.instant('common.unableToCommunicate'),
      this.translate.instant('common.unableToCommunicate2'),
    );
  }
}
