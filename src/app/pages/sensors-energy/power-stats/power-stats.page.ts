import { Component, Input, inject } from '@angular/core';
import type { ViewDidEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { monthEnergy } from '../../../model/month-energy';
import type { MonthEnergy } from '../../../model/month-energy';
import { energy_units } from '../../../model/tables/common';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ChartComponent } from '../../../shared/chart/chart.component';
import type { ChartTip } from '../../../shared/chart/chart.component';

const MAX_MONTHS = 3;
const WEEKDAYS = ['Su', 'M', 'T', 'W', 'Th', 'F', 'Sa'];

interface Month {
  name: string;
  data?: MonthEnergy;
}

/** What a home, a room or a device has used in this month and the two before. */
@Component({
  selector: 'page-power-stats',
  templateUrl: './power-stats.page.html',
  styleUrls: ['../shared/figures.css', './power-stats.page.css'],
  imports: [
    ChartComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class PowerStatsPage implements ViewDidEnter {
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  protected readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();

  @Input() devices?: string[];
  /** Each device with its switches: an estimate is made from what hangs on them. */
  @Input() switches_list?: Record<string, unknown[]>;
  @Input() scope?: 'home' | 'room' | 'device';
  @Input() room_id?: string;

  protected readonly all_months: Month[] = [{ name: nameOf(new Date()) }];
  protected current = this.all_months[0];
  protected show_spinner = true;
  protected hasFailed = false;
  protected readonly isEstimated = this.local.getIsEnergyEstimated();
  protected readonly energy_units = energy_units;
  protected readonly weekdays = WEEKDAYS;
  protected readonly dayTip: ChartTip = { text: (units) => `Energy Consumed (${energy_units}): ${units}` };
  protected readonly weekTip: ChartTip = {
    title: 'Average Energy',
    text: (units) => `${units.toFixed(1)} units`,
  };

  ionViewDidEnter() {
    this.load(this.current, new Date());
  }

  protected retry() {
    this.show_spinner = true;
    this.load(this.current, new Date());
  }

  protected monthSelected(name: unknown) {
    this.current = this.all_months.find((month) => month.name === name && month.data) ?? this.current;
  }

  /** Loads the month up to `until`, and then the one before it. */
  private load(month: Month, until: Date) {
    this.hasFailed = false;
    const first = new Date(until.getFullYear(), until.getMonth());
    const home_id = this.local.getCurrentHome();
    const { devices: device_id, switches_list: devices_obj, room_id, scope, isEstimated } = this;
    const period = { timeto: Number(until), timefrom: Number(first), interval: 'month', v2: true };
    // Without any of them nobody answers.
    if (!(isEstimated ? devices_obj : device_id?.length)) this.show_spinner = false;
    // The backend is asked for both, though nothing shows the totals of each device.
    this.backend.postGetDeviceWiseEnergyData({ ...period, device_id, home_id }, () => undefined);
    void this.backend.postGetEnergyData(
      {
        ...period,
        isEnergyEstimated: isEstimated,
        ...(isEstimated ? { devices_obj } : { device_id }),
        ...(scope === 'home' && { home_id }),
        ...(scope === 'room' && { room_id }),
      },
      (points) => {
        this.show_spinner = false;
        if (!points.length) return;
        month.data = monthEnergy(points, first);
        if (!this.all_months.includes(month)) this.all_months.push(month);
        if (this.all_months.length === MAX_MONTHS) return;
        // For the backend a month ends with the midnight that begins its last day.
        const lastDay = new Date(first.getFullYear(), first.getMonth(), 0);
        this.load({ name: nameOf(lastDay) }, lastDay);
      },
      () => {
        this.show_spinner = false;
        this.hasFailed = true;
      },
    );
  }
}

const nameOf = (date: Date) => date.toLocaleDateString('en', { month: 'long' });
