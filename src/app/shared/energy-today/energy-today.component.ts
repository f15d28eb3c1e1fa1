import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flash } from 'ionicons/icons';
import { energy_units } from '../../model/tables/common';
import type { DayEnergy } from '../../model/energy';
import type { Reading } from '../../services/data/reading';
import { ChartComponent } from '../chart/chart.component';
import type { ChartLook } from '../chart/chart.component';
import { ReadStateComponent } from '../read-state/read-state.component';

/** Today's energy hour by hour, and its total. A tap on the chart asks for more, where there is more. */
@Component({
  selector: 'energy-today',
  templateUrl: './energy-today.component.html',
  styleUrl: './energy-today.component.css',
  imports: [ChartComponent, IonIcon, ReadStateComponent, TranslatePipe],
})
export class EnergyTodayComponent {
  @Input({ required: true }) heading!: string;
  /** Null where nothing was measured. */
  @Input({ required: true }) energy!: DayEnergy | null | undefined;
  /** Where it is read; a sample has none. */
  @Input() source?: Reading<unknown>;
  @Input() look: ChartLook = 'area';
  @Input() xTicks = 6;
  @Input() yTicks = 4;
  @Input() hasGrid = true;
  @Input() canOpen = false;
  @Output() readonly opened = new EventEmitter<void>();

  protected readonly units = energy_units;

  constructor() {
    addIcons({ flash });
  }
}
