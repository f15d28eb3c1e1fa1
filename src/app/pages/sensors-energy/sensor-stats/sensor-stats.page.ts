import { Component, Input, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { thisScreen } from '../../../core/this-screen';
import type { UserDevice } from '../../../model/device';
import { sensorHistory } from '../../../model/sensor-stats';
import type { SensorHistory } from '../../../model/sensor-stats';
import { dayText } from '../../../model/time';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { DataService } from '../../../services/data/data.service';
import { ChartComponent } from '../../../shared/chart/chart.component';
import { DayFieldComponent } from '../shared/day-field.component';

/** What a device's sensor has told since the start of a day. */
@Component({
  selector: 'page-sensor-stats',
  templateUrl: './sensor-stats.page.html',
  styleUrls: ['../shared/figures.css', './sensor-stats.page.css'],
  imports: [
    ChartComponent,
    DayFieldComponent,
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
  ],
})
export default class SensorStatsPage {
  private readonly data = inject(DataService);
  readonly screen = thisScreen();

  @Input() name = '';
  /** "door" or "smoke", or a key of `SENSOR_CONF`. */
  @Input({ required: true }) sensor_name!: string;
  @Input() device_ids: (Pick<UserDevice, 'qd_id'> & { device_name?: string })[] = [];

  protected readonly today = dayText(new Date());
  protected chart_date = this.today;
  protected device = '';
  protected readonly history = reading<SensorHistory>((ok, err) =>
    this.data.postGetSensorDataOfADay(
      {
        qd_id: (this.device ||= this.device_ids[0]?.qd_id ?? ''),
        sensor: this.sensor_name === 'gas' ? 'gas_s,temp_s' : this.sensor_name,
        starttime: Number(new Date(`${this.chart_date}T00:00`)),
        endtime: Date.now(),
      },
      (reply) => ok(sensorHistory(reply, this.sensor_name)),
      err,
    ),
  );

  protected get isStateOnly() {
    return this.sensor_name === 'door' || this.sensor_name === 'mot';
  }
}
