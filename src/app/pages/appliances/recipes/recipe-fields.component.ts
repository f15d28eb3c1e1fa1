import { Component, Input, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flame } from 'ionicons/icons';
import { BOIL_MODES } from '../../../model/cooking';
import { DurationFieldComponent } from '../shared/duration-field.component';
import { SliderFieldComponent } from '../shared/slider-field.component';
import { RecipeBook } from './recipe-book';

/** How the chosen recipe is to boil and to be kept warm. */
@Component({
  selector: 'recipe-fields',
  templateUrl: './recipe-fields.component.html',
  styleUrl: './recipe-fields.component.css',
  imports: [
    FormsModule,
    IonCheckbox,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonSelect,
    IonSelectOption,
    DurationFieldComponent,
    SliderFieldComponent,
    TranslatePipe,
  ],
})
export class RecipeFieldsComponent {
  protected readonly book = inject(RecipeBook);

  /** A recipe of the device's boils as it does: only how it is kept warm can be set. */
  @Input() hasBoil = false;

  protected readonly BOIL_MODES = BOIL_MODES;
  protected readonly flames = [
    { value: 60, text: 'KettlePage.low' },
    { value: 80, text: 'KettlePage.mid' },
    { value: 100, text: 'KettlePage.high' },
  ];

  constructor() {
    addIcons({ flame });
  }
}
