import { Component, Input } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import type { ItemChoice } from '../../../model/scenes';
import { delay_inSeconds } from '../../../model/tables/common';

/** How long a scene waits before it turns to an item. */
@Component({
  selector: 'app-delay-choice',
  template: `
    <ion-select
      interface="action-sheet"
      [interfaceOptions]="{ header: 'AppsForScenePage.delay' | translate }"
      [cancelText]="'common.cancel' | translate"
      [attr.aria-label]="'AppsForScenePage.delay' | translate"
      [disabled]="!item.select_toggle"
      [value]="item.delayInSeconds ?? 0"
      (ionChange)="choose($event.detail.value)"
    >
      <ion-select-option [value]="0">{{ 'AppsForScenePage.noDelay' | translate }}</ion-select-option>
      @for (seconds of delays; track seconds) {
        <ion-select-option [value]="seconds">{{ seconds }}s</ion-select-option>
      }
    </ion-select>
  `,
  imports: [IonSelect, IonSelectOption, TranslatePipe],
})
export class DelayChoiceComponent {
  @Input({ required: true }) item!: ItemChoice;
  protected readonly delays = delay_inSeconds;

  protected choose(seconds: number) {
    this.item.isDelayedAction = seconds > 0;
    this.item.delayInSeconds = seconds;
  }
}
