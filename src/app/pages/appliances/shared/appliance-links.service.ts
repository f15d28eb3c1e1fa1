import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import type { CookingDevice } from '../../../model/cooking';

export interface ApplianceLink {
  screen: string;
  /** The key of its name. */
  text: string;
  /** Its name on the cookers' tiles, in every language. */
  caption: string;
  icon: string;
  open: () => unknown;
}

/** The pages about a cooking device that are shared with other devices. */
@Injectable({ providedIn: 'root' })
export class ApplianceLinks {
  private readonly navigation = inject(NavigationService);

  /** Those that are built. `schedules` is what the schedules need to know besides the device. */
  of(device: CookingDevice, schedules = (): object => ({})): ApplianceLink[] {
    const links = [
      {
        screen: 'PowerStatsPage',
        text: 'KettlePage.energyConsumption',
        caption: 'Energy',
        icon: 'podium-outline',
        open: () => this.navigation.open('PowerStatsPage', { devices: [device.device_id], scope: 'device' }),
      },
      {
        screen: 'DisplaySchedulePage',
        text: 'KettlePage.schedules',
        caption: 'Schedules',
        icon: 'alarm-outline',
        open: () =>
          this.navigation.open('DisplaySchedulePage', { switch: device, type: 'cooking', ...schedules() }),
      },
      {
        screen: 'SwitchHistoryPage',
        text: 'KettlePage.history',
        caption: 'History',
        icon: 'time-outline',
        open: () => this.navigation.open<unknown>('SwitchHistoryPage', { switch: device, type: 'cooking' }),
      },
    ];
    return links.filter(({ screen }) => screen !== 'PowerStatsPage' || !!device.device_id);
  }
}
