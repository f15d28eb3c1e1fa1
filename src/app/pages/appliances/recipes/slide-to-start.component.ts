import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import type { Sending } from '../../../shared/sending/sending';

/** A thumb that has to be pushed all the way to the right, so that nothing is started by a stray touch. */
@Component({
  selector: 'slide-to-start',
  template: `
    <div #track class="track" dir="ltr">
      <span aria-hidden="true">slide to start</span>
      <button
        #thumb
        type="button"
        aria-label="slide to start"
        [class.held]="grip !== undefined"
        [class.busy]="sending.isBusy"
        [attr.aria-busy]="sending.isBusy || null"
        [style.translate]="at + 'px'"
        (pointerdown)="take($event, thumb, track)"
        (pointermove)="move($event, thumb, track)"
        (pointerup)="release(thumb, track)"
        (pointercancel)="cancel()"
        (click)="$event.detail || sending.isBusy || slid.emit()"
      >
        @if (sending.isBusy) {
          <ion-spinner name="crescent" />
        } @else {
          <ion-icon name="arrow-forward" aria-hidden="true" />
        }
      </button>
    </div>
  `,
  styles: `
    .track {
      position: relative;
      display: grid;
      place-items: center;
      height: 60px;
      border-radius: var(--radius-large);
      background: var(--raised);
      color: var(--text-soft);
      user-select: none;
    }

    button {
      position: absolute;
      left: 5px;
      display: grid;
      place-items: center;
      width: 50px;
      height: 50px;
      border-radius: 50%;
      border: 0;
      background: var(--accent);
      color: var(--on-accent);
      font-size: var(--size-title);
      touch-action: none;
      transition: translate 0.25s ease-out;
    }

    .held {
      transition: none;
    }

    .busy {
      left: auto;
      right: 5px;
      transition: none;
    }

    ion-spinner {
      color: inherit;
    }
  `,
  imports: [IonIcon, IonSpinner],
})
export class SlideToStartComponent {
  /** What the slide sets off. While it is under way, the thumb stays where it was pushed to. */
  @Input({ required: true }) sending!: Sending;
  @Output() readonly slid = new EventEmitter<void>();

  /** How far the thumb is from its place, in pixels. */
  protected at = 0;
  /** Where the pointer would be if the thumb were in its place. */
  protected grip?: number;

  constructor() {
    addIcons({ 'arrow-forward': arrowForward });
  }

  protected take(event: PointerEvent, thumb: HTMLElement, track: HTMLElement) {
    if (this.sending.isBusy) return;
    thumb.setPointerCapture(event.pointerId);
    // On its way back it stops where it is touched.
    this.at = thumb.getBoundingClientRect().left - track.getBoundingClientRect().left - thumb.offsetLeft;
    this.grip = event.clientX - this.at;
  }

  protected move({ clientX }: PointerEvent, thumb: HTMLElement, track: HTMLElement) {
    if (this.grip === undefined) return;
    this.at = Math.min(lengthOf(thumb, track), Math.max(0, clientX - this.grip));
  }

  protected release(thumb: HTMLElement, track: HTMLElement) {
    const isDone = this.grip !== undefined && this.at >= lengthOf(thumb, track);
    this.cancel();
    if (isDone) this.slid.emit();
  }

  protected cancel() {
    this.at = 0;
    this.grip = undefined;
  }
}

const lengthOf = (thumb: HTMLElement, track: HTMLElement) =>
  track.clientWidth - thumb.offsetWidth - 2 * thumb.offsetLeft;
