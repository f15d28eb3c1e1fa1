import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../core/navigation.service';
import { screenOf } from '../model/appliances';
import type { Appliance, OpeningContext } from '../model/appliances';
import { LiveDevices } from '../services/links/live-devices.service';
import { AlertService } from '../services/ui/alert.service';

/** Opens the screen of a device, wherever its tile was tapped. */
@Injectable({ providedIn: 'root' })
export class DeviceOpener {
  private readonly alerts = inject(AlertService);
  private readonly devices = inject(LiveDevices);
  private readonly navigation = inject(NavigationService);

  private kettle_time?: number;

  async open(device: Appliance, gateways?: OpeningContext['gateways']): Promise<unknown> {
    const opening = screenOf(device);
    if (!opening) return undefined;
    const { screen, isPage, needsCloud } = opening;
    if (needsCloud && !this.devices.reachOf(device.device_id).on_available)
      return this.alerts.tellUnreachable();
    const inputs = opening.inputs(device, { gateways, kettle_time: this.kettle_time });
    if (isPage) return this.navigation.push(screen, inputs);
    const result = await this.navigation.open(screen, inputs);
    if (screen === 'KettlePage') this.kettle_time = (result as { time?: number })?.time || this.kettle_time;
    return result;
  }
}
