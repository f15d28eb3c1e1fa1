import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { settingsOutline } from 'ionicons/icons';
import { RecipeBook, STEPS } from './recipe-book';
import { RecipeFieldsComponent } from './recipe-fields.component';
import { SlideToStartComponent } from './slide-to-start.component';

/** Stands at the bottom: how a chosen recipe is kept warm, what starts it, and the way to the device's other pages. */
@Component({
  selector: 'recipe-bar',
  template: `
    @if (book.editRecipeFlag) {
      <ion-button fill="clear" class="delete" expand="block" (click)="book.deleteRecipe()">{{
        'KettlePage.deleteRecipe' | translate
      }}</ion-button>
      <ion-button expand="block" (click)="book.saveRecipe()">{{ 'common.save' | translate }}</ion-button>
    } @else {
      @if (book.mode && book.step === STEPS.PICK_RECIPE) {
        <recipe-fields />
      }
      <div class="row">
        @if (canStart) {
          <slide-to-start animate.enter="appear" (slid)="started.emit()" />
        }
        @if (hasOptions) {
          <button type="button" aria-label="Options" (click)="optionsAsked.emit()">
            <ion-icon name="settings-outline" aria-hidden="true" />
          </button>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 12px 20px calc(12px + var(--ion-safe-area-bottom, 0px));
    }

    :host(.wide) {
      padding-top: 20px;
      border-radius: var(--radius-large) var(--radius-large) 0 0;
      background: var(--surface);
    }

    .delete {
      --color: var(--bad);
    }

    .row {
      display: flex;
      align-items: center;
      justify-content: flex-end;
      gap: var(--gap);
      margin-top: 4px;
    }

    slide-to-start {
      flex: 1;
    }

    .appear {
      animation: appear 0.5s;
    }

    @keyframes appear {
      from {
        opacity: 0;
      }
    }

    button {
      display: grid;
      flex: none;
      place-items: center;
      width: 52px;
      height: 52px;
      border: 0;
      border-radius: 50%;
      background: var(--raised);
      color: var(--text);
      font-size: var(--size-title);
    }
  `,
  host: { '[class.wide]': 'book.mode && book.step === STEPS.PICK_RECIPE' },
  imports: [IonButton, IonIcon, RecipeFieldsComponent, SlideToStartComponent, TranslatePipe],
})
export class RecipeBarComponent {
  protected readonly book = inject(RecipeBook);

  @Input() hasOptions = true;
  @Output() readonly started = new EventEmitter<void>();
  @Output() readonly optionsAsked = new EventEmitter<void>();

  protected readonly STEPS = STEPS;

  constructor() {
    addIcons({ 'settings-outline': settingsOutline });
  }

  protected get canStart() {
    const { mode, step } = this.book;
    return !!mode && (step === STEPS.PICK_RECIPE || step === STEPS.ADD_OR_EDIT_RECIPE);
  }
}
