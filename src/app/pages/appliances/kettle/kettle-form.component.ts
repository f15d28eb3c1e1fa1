import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flame } from 'ionicons/icons';
import { spanText } from '../../../model/cooking';
import type { CookingRecipe } from '../../../model/cooking';
import { RecipeBook } from '../recipes/recipe-book';
import { SliderFieldComponent } from '../shared/slider-field.component';

/** All that can be set for the kettle in one form, for those builds whose page has no steps. */
@Component({
  selector: 'kettle-form',
  templateUrl: './kettle-form.component.html',
  styleUrl: './kettle-form.component.css',
  imports: [
    FormsModule,
    IonCheckbox,
    IonIcon,
    IonInput,
    IonSelect,
    IonSelectOption,
    SliderFieldComponent,
    TranslatePipe,
  ],
})
export class KettleFormComponent {
  protected readonly book = inject(RecipeBook);

  protected readonly spanText = spanText;

  constructor() {
    addIcons({ flame });
  }

  protected choose(recipe: CookingRecipe) {
    this.book.isInMyRecipes = false;
    this.book.choose(recipe);
  }
}
