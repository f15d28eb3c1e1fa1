import { Component, Input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import type { Reading } from '../../services/data/reading';
import type { TextKey } from '../../services/texts';

/** Stands where the content would be that is still being read, or that couldn't be. */
@Component({
  selector: 'read-state',
  template: `
    @if (failed) {
      <p>{{ text | translate }}</p>
      <ion-button fill="outline" (click)="retry()">{{ 'common.retry' | translate }}</ion-button>
    } @else {
      <ion-spinner name="crescent" [attr.aria-label]="'common.loading' | translate" />
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 32px 24px;
      text-align: center;
    }

    p {
      margin: 0 0 16px;
      color: var(--text-soft);
    }
  `,
  imports: [IonButton, IonSpinner, TranslatePipe],
})
export class ReadStateComponent {
  /** What the content needs, one reading or several. */
  @Input({ required: true }) of!: Reading<unknown> | Reading<unknown>[];
  @Input() text: TextKey = 'common.someErrorOccurred';

  protected get failed() {
    return [this.of].flat().some(({ state }) => state === 'failed');
  }

  protected retry() {
    for (const reading of [this.of].flat()) if (reading.state === 'failed') reading.load();
  }
}
