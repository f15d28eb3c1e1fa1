import { Component, Input, inject } from '@angular/core';
import type { OnChanges } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { dayEnergy } from '../../../model/energy';
import type { DayEnergy } from '../../../model/energy';
import { DataService } from '../../../services/data/data.service';
import { onResume, readingOfToday } from '../../../services/data/reading';
import type { Err, Ok, RequestOptions } from '../../../services/data/requests';
import { LocalService } from '../../../services/local.service';
import type { ChartLook } from '../../../shared/chart/chart.component';
import { EnergyTodayComponent } from '../../../shared/energy-today/energy-today.component';
import { RoomDevices } from './room-devices';

const SAMPLE: DayEnergy = {
  labels: ['12AM', '3AM', '8AM', '10PM', '12PM', '5PM'],
  values: [10, 7, 18, 8, 11, 16],
};

const LOOKS: Partial<Record<number, ChartLook>> = { 2: 'bars', 3: 'line', 4: 'line' };

/** What the room used today; where nothing measures it, the offer to estimate it. */
@Component({
  selector: 'room-energy',
  templateUrl: './room-energy.component.html',
  styleUrl: './room-energy.component.css',
  imports: [EnergyTodayComponent, IonButton, TranslatePipe],
  host: { '[class]': "'look-' + theme" },
})
export class RoomEnergyComponent implements OnChanges {
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly room = inject(RoomDevices);
  protected readonly navigation = inject(NavigationService);

  @Input() theme = 1;
  /** The backend has measured something; unknown until it has told. */
  @Input({ required: true }) power_flag: boolean | undefined;

  protected readonly sample = SAMPLE;
  protected readonly energy = readingOfToday<DayEnergy | null>((ok, err, options) => {
    if (this.power_flag) this.ask(ok, err, options);
  });

  constructor() {
    onResume((quietly) => this.energy.load(quietly));
  }

  ngOnChanges() {
    if (this.power_flag && !this.energy.value) this.energy.load();
  }

  protected get look() {
    return LOOKS[this.theme] ?? 'area';
  }

  protected goToChartDetails() {
    const { room_id } = this.room.opened;
    const switches_list = this.switches;
    const devices = Object.keys(switches_list);
    if (devices.length)
      void this.navigation.open('PowerStatsPage', { devices, switches_list, scope: 'room', room_id });
  }

  private ask(ok: Ok<DayEnergy | null>, err: Err, options?: RequestOptions) {
    const isEnergyEstimated = this.local.getIsEnergyEstimated();
    const switches = this.switches;
    void this.backend.postGetEnergyData(
      {
        timeto: Date.now(),
        timefrom: new Date().setHours(0, 0, 0, 0),
        interval: 'today',
        room_id: this.room.opened.room_id,
        isEnergyEstimated,
        ...(isEnergyEstimated ? { devices_obj: switches } : { device_id: Object.keys(switches) }),
      },
      (points) => ok(dayEnergy(points) ?? null),
      err,
      options,
    );
  }

  /** Each device with its channels: an estimate is made from what hangs on them. */
  private get switches() {
    const devices = Object.entries(this.room.devicesInfo);
    return Object.fromEntries(devices.map(([id, { switchAppliances = [] }]) => [id, switchAppliances]));
  }
}
