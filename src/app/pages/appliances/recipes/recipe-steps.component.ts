import { Component, EventEmitter, Output, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, arrowBack, checkmarkCircle, pencil, play } from 'ionicons/icons';
import type { CookingRecipe } from '../../../model/cooking';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { CookingRun } from '../shared/cooking-run';
import { RecipeBook, STEPS } from './recipe-book';
import { RecipeFieldsComponent } from './recipe-fields.component';

/** All that there is to see while nothing cooks: the recipes of the device, those of the user, and the editor. */
@Component({
  selector: 'recipe-steps',
  templateUrl: './recipe-steps.component.html',
  styleUrl: './recipe-steps.component.css',
  imports: [
    FormsModule,
    IonCheckbox,
    IonIcon,
    IonInput,
    ReadStateComponent,
    RecipeFieldsComponent,
    TranslatePipe,
  ],
})
export class RecipeStepsComponent {
  protected readonly book = inject(RecipeBook);
  protected readonly run = inject(CookingRun);

  /** A saved recipe is to be started. */
  @Output() readonly played = new EventEmitter<CookingRecipe>();

  protected readonly STEPS = STEPS;

  constructor() {
    addIcons({ add, 'arrow-back': arrowBack, 'checkmark-circle': checkmarkCircle, pencil, play });
  }

  protected isChosen = ({ _id }: CookingRecipe) => _id === this.book.choice?.recipe._id;
}
