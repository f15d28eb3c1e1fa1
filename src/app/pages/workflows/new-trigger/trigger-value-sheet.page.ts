import { Component, Input } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRange } from '@ionic/angular/ion-range';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { sensorOf } from '../../../model/triggers';
import type { TriggerSensor } from '../../../model/triggers';

/** The value from which on a sensor sets something off. Hands it back on "Okay" only. */
@Component({
  selector: 'page-trigger-value-sheet',
  templateUrl: './trigger-value-sheet.page.html',
  styleUrl: './trigger-value-sheet.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonRange,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class TriggerValueSheetPage implements OnInit {
  readonly screen = thisScreen<number>();

  @Input({ required: true }) sensor_type!: TriggerSensor;
  @Input() trigger_value?: string | number;

  protected value = 0;

  ngOnInit() {
    this.value = parseInt(String(this.trigger_value), 10) || this.range.min;
  }

  protected get range() {
    return sensorOf(this.sensor_type).range!;
  }

  protected get unit() {
    return sensorOf(this.sensor_type).unit;
  }

  protected picture = (name: string) => `assets/img/sensors/range/${name}.png`;
}
