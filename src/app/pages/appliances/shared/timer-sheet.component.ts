import { Component, EventEmitter, Input, Output } from '@angular/core';
import type { OnChanges } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonModal } from '@ionic/angular/ion-modal';
import type { DatetimeCustomEvent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { minutesOf, timerMinutes } from '../../../model/fan';
import type { Timer } from '../../../model/fan';

/** Asks for hours and minutes, in a sheet that rises from below. */
@Component({
  selector: 'timer-sheet',
  template: `
    <ion-modal
      [breakpoints]="[0, 1]"
      [initialBreakpoint]="1"
      [isOpen]="isOpen"
      (didDismiss)="isOpenChange.emit(false)"
    >
      <ng-template>
        <div class="sheet">
          <h2>{{ heading }}</h2>
          <ion-datetime
            presentation="time"
            size="cover"
            hourCycle="h23"
            [min]="timer.min_timer && day + timer.min_timer"
            [max]="timer.max_timer && day + timer.max_timer"
            [minuteValues]="minutes"
            [value]="time"
            (ionChange)="take($event)"
          />
          <ion-button expand="block" (click)="choose()">{{ 'common.done' | translate }}</ion-button>
        </div>
      </ng-template>
    </ion-modal>
  `,
  styles: `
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
export class TimerSheetComponent implements OnChanges {
  @Input({ required: true }) heading!: string;
  @Input({ required: true }) timer!: Timer;
  /** What it is set to at first; the least there is when absent. */
  @Input() start?: string;
  @Input({ required: true }) isOpen!: boolean;
  /** False once the sheet is gone, with a choice or without. */
  @Output() readonly isOpenChange = new EventEmitter<boolean>();
  /** In minutes. */
  @Output() readonly chosen = new EventEmitter<number>();

  /** Any day serves: only the time counts. */
  protected readonly day = '2001-01-01T';
  protected minutes: number[] = [];
  protected time = '';

  ngOnChanges({ isOpen }: Record<string, unknown>) {
    if (!isOpen || !this.isOpen) return;
    this.minutes = timerMinutes(this.timer);
    this.time = `${this.day}${this.start ?? this.timer.min_timer ?? '00:00'}:00`;
  }

  protected take({ detail }: DatetimeCustomEvent) {
    this.time = String(detail.value);
  }

  protected choose() {
    this.chosen.emit(minutesOf(this.time));
    this.isOpenChange.emit(false);
  }
}
