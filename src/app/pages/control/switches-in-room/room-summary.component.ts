import { Component, Input } from '@angular/core';
import { IonIcon } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flash } from 'ionicons/icons';
import type { RoomReadings } from '../../../model/room-readings';
import { SENSOR_CONF } from '../../../model/tables/sensor-conf';
import { TemperaturePipe } from '../../../shared/reading.pipes';

/** The room at a glance: the power it draws now, and a reading of each kind. */
@Component({
  selector: 'room-summary',
  templateUrl: './room-summary.component.html',
  styleUrl: './room-summary.component.css',
  imports: [IonIcon, TemperaturePipe, TranslatePipe],
  host: { '[class]': "'look-' + theme" },
})
export class RoomSummaryComponent {
  @Input({ required: true }) readings!: RoomReadings;
  @Input() theme = 1;
  @Input() unit: 'c' | 'f' = 'c';

  protected readonly kinds = SENSOR_CONF;

  constructor() {
    addIcons({ flash });
  }

  protected valueOf = (key: string) => this.readings[key as keyof RoomReadings] as number | string;
}
