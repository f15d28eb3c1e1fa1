import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';

/** Stands where a list would be that the backend didn't give. */
@Component({
  selector: 'not-loaded',
  template: `
    <p>{{ text | translate }}</p>
    <ion-button fill="outline" (click)="again.emit()">{{ 'common.retry' | translate }}</ion-button>
  `,
  styles: `
    :host {
      display: block;
      padding: 2rem 1.5rem;
      text-align: center;
    }

    p {
      margin: 0 0 1rem;
      color: var(--text-soft);
    }
  `,
  imports: [IonButton, TranslatePipe],
})
export class NotLoadedComponent {
  /** A key of the texts. */
  @Input({ required: true }) text!: string;
  @Output() readonly again = new EventEmitter<void>();
}
