import { Component, EventEmitter, Input, Output } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import type { DatetimeCustomEvent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { minutesOf, timerMinutes } from '../../../model/fan';
import type { Timer } from '../../../model/fan';

/** Asks for how many hours and minutes an appliance is to work. */
@Component({
  selector: 'timer-sheet',
  template: `
    <h2>{{ heading }}</h2>
    <ion-datetime
      presentation="time"
      size="cover"
      [hourCycle]="timer.timer_format?.includes('h') ? 'h12' : 'h23'"
      [min]="timer.min_timer && day + timer.min_timer"
      [max]="timer.max_timer && day + timer.max_timer"
      [minuteValues]="minutes"
      [value]="time"
      (ionChange)="take($event)"
    />
    <ion-button expand="block" (click)="chosen.emit(minutesOf(time))">{{
      'common.done' | translate
    }}</ion-button>
  `,
  styles: `
    :host {
      display: block;
      padding: 24px 16px;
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
  imports: [IonButton, IonDatetime, TranslatePipe],
})
export class TimerSheetComponent implements OnInit {
  @Input({ required: true }) heading!: string;
  @Input({ required: true }) timer!: Timer;
  /** What it is set to at first; the least there is when absent. */
  @Input() start?: string;
  /** In minutes. */
  @Output() readonly chosen = new EventEmitter<number>();

  /** Any day serves: only the time counts. */
  protected readonly day = '2001-01-01T';
  protected minutes: number[] = [];
  protected time = '';
  protected readonly minutesOf = minutesOf;

  ngOnInit() {
    this.minutes = timerMinutes(this.timer);
    this.time = `${this.day}${this.start ?? this.timer.min_timer ?? '00:00'}:00`;
  }

  protected take({ detail }: DatetimeCustomEvent) {
    this.time = String(detail.value);
  }
}
