import { Component, EventEmitter, Output, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { settingsOutline } from 'ionicons/icons';
import { SendsDirective } from '../../../shared/sending/sending';
import { CookingRun } from '../shared/cooking-run';
import { RecipeBook, STEPS } from './recipe-book';
import { RecipeFieldsComponent } from './recipe-fields.component';
import { SlideToStartComponent } from './slide-to-start.component';

/** Stands at the bottom: how a chosen recipe is kept warm, what starts it, and the way to the device's other pages. */
@Component({
  selector: 'recipe-bar',
  template: `
    @if (book.step === STEPS.ADD_OR_EDIT_RECIPE && book.draft?.saved) {
      <ion-button
        fill="clear"
        class="delete"
        expand="block"
        [sends]="book.saving"
        (click)="book.deleteRecipe()"
        >{{ 'KettlePage.deleteRecipe' | translate }}</ion-button
      >
      <ion-button expand="block" [sends]="book.saving" (click)="book.saveRecipe()">{{
        'common.save' | translate
      }}</ion-button>
    } @else {
      @if (chosen; as choice) {
        @if (choice.settings) {
          <recipe-fields />
        } @else {
          <p>{{ choice.recipe.recipe_name || 'Custom Recipe' }}</p>
        }
      }
      <div class="row">
        @if (canStart) {
          <slide-to-start animate.enter="appear" [sending]="run.sending" (slid)="started.emit()" />
        }
        <button type="button" aria-label="Options" (click)="optionsAsked.emit()">
          <ion-icon name="settings-outline" aria-hidden="true" />
        </button>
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

    p {
      margin: 0 0 12px;
      font-weight: 600;
      overflow-wrap: anywhere;
    }

    /* On a phone that lies on its side the other recipes stay in reach. */
    @media (max-height: 480px) {
      recipe-fields {
        max-height: 25vh;
        overflow-y: auto;
      }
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
  host: { '[class.wide]': '!!chosen' },
  imports: [IonButton, IonIcon, RecipeFieldsComponent, SendsDirective, SlideToStartComponent, TranslatePipe],
})
export class RecipeBarComponent {
  protected readonly book = inject(RecipeBook);
  protected readonly run = inject(CookingRun);

  @Output() readonly started = new EventEmitter<void>();
  @Output() readonly optionsAsked = new EventEmitter<void>();

  protected readonly STEPS = STEPS;

  constructor() {
    addIcons({ 'settings-outline': settingsOutline });
  }

  protected get canStart() {
    return !!this.chosen || this.book.step === STEPS.ADD_OR_EDIT_RECIPE;
  }

  protected get chosen() {
    return this.book.step === STEPS.PICK_RECIPE ? this.book.choice : undefined;
  }
}
