import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeDevices } from '../../../model/device';
import { dayEnergy } from '../../../model/energy';
import type { DayEnergy } from '../../../model/energy';
import { energyScope } from '../../../model/home-devices';
import { CONF, getPageTheme } from '../../../model/theme';
import { DataService } from '../../../services/data/data.service';
import { onResume, readingOfToday } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { QUIETLY } from '../../../services/data/requests';
import { LocalService } from '../../../services/local.service';

/** Whether the page's look has the chart or, as look 7, the figure alone. */
function showsEnergy(): boolean {
  const look = getPageTheme('HOME');
  return !!CONF.pages.HOME?.blocks?.power[look] || look === 7;
}

/** What the home has used today. */
@Injectable()
export class HomeEnergy {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);

  /** There is energy to show: a device measures it, or it is estimated. */
  power_flag = false;
  /** The devices that were asked about last. */
  list?: HomeDevices;
  /** Null while nothing was measured. */
  readonly today: Reading<DayEnergy | null> = readingOfToday<DayEnergy | null>((ok, err, options) => {
    if (!this.list || !this.power_flag || !showsEnergy()) return;
    const isEnergyEstimated = this.local.getIsEnergyEstimated();
    const { deviceid_list, devices_switch_count_obj } = energyScope(this.list);
    void this.data.postGetEnergyData(
      {
        timefrom: new Date().setHours(0, 0, 0, 0),
        timeto: Date.now(),
        interval: 'today',
        home_id: this.local.getCurrentHome(),
        isEnergyEstimated,
        ...(isEnergyEstimated ? { devices_obj: devices_switch_count_obj } : { device_id: deviceid_list }),
      },
      (points) => ok(dayEnergy(points) ?? this.today.value ?? null),
      err,
      options,
    );
  });

  constructor() {
    onResume((quietly) => this.today.load(quietly));
  }

  load(list: HomeDevices) {
    // Only the first list is waited for: later ones come by themselves, such as when the phone wakes.
    const options = this.list && QUIETLY;
    this.list = list;
    this.power_flag = energyScope(list).isMetered || this.local.getIsEnergyEstimated();
    this.today.load(options);
  }

  get total() {
    return this.today.value === undefined ? '–' : (this.today.value?.total ?? 0);
  }

  goToPowerStats() {
    if (!this.list) return;
    const { deviceid_list, devices_switch_count_obj } = energyScope(this.list);
    if (!deviceid_list.length) return;
    void this.navigation.open('PowerStatsPage', {
      devices: deviceid_list,
      switches_list: devices_switch_count_obj,
      scope: 'home',
    });
  }
}
