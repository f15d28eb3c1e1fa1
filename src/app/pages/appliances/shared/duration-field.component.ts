import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonModal } from '@ionic/angular/ion-modal';
import { TranslatePipe } from '@ngx-translate/core';
import { getSecondsFromTime, getTimeFromMins } from '../../../model/time';

/** Any day serves: only the time counts. */
const DAY = '2001-01-01T';

/** Hours and minutes, as 01:30. A tap opens the wheels to set them by. */
@Component({
  selector: 'app-duration-field',
  template: `
    <button type="button" [attr.aria-label]="label + ': ' + shown" (click)="open()">{{ shown }}</button>
    <ion-modal [breakpoints]="[0, 1]" [initialBreakpoint]="1" [isOpen]="isOpen" (didDismiss)="isOpen = false">
      <ng-template>
        <div class="sheet">
          <h2>{{ label }}</h2>
          <ion-datetime
            #wheels
            presentation="time"
            size="cover"
            hourCycle="h23"
            [min]="day + min"
            [max]="day + max"
            [value]="value"
            (ionChange)="value = $any(wheels.value)"
          />
          <ion-button expand="block" (click)="choose()">{{ 'common.done' | translate }}</ion-button>
        </div>
      </ng-template>
    </ion-modal>
  `,
  styles: `
    button {
      min-width: 88px;
      min-height: 44px;
      border: 0;
      border-radius: var(--radius-small);
      background: var(--line);
      color: var(--text);
      font: inherit;
      font-variant-numeric: tabular-nums;
      font-weight: 600;
    }

    ion-modal {
      --height: auto;
      --background: var(--raised);
      --border-radius: var(--radius-large) var(--radius-large) 0 0;
    }

    .sheet {
      padding: 24px 16px calc(24px + var(--ion-safe-area-bottom, 0px));
    }

    h2 {
      margin: 0;
      font-size: var(--size-large);
      font-weight: 600;
      text-align: center;
    }

    ion-datetime {
      --background: transparent;
      --wheel-highlight-background: var(--line);
      --wheel-fade-background-rgb: 35, 43, 53;
      margin-bottom: 16px;
    }
  `,
  imports: [IonButton, IonDatetime, IonModal, TranslatePipe],
})
export class DurationFieldComponent {
  @Input({ required: true }) label!: string;
  /** As 00:01. */
  @Input() min = '00:00';
  @Input({ required: true }) max!: string;
  @Input() seconds?: number;
  @Output() readonly secondsChange = new EventEmitter<number>();

  protected readonly day = DAY;
  protected isOpen = false;
  protected value = '';

  protected get shown() {
    return this.seconds === undefined ? 'HH:MM' : getTimeFromMins(this.seconds / 60);
  }

  protected open() {
    this.value = `${DAY}${this.seconds === undefined ? this.min : this.shown}:00`;
    this.isOpen = true;
  }

  protected choose() {
    this.isOpen = false;
    this.secondsChange.emit(getSecondsFromTime(this.value.split('T')[1].slice(0, 5)));
  }
}
