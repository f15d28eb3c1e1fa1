import { Component, EventEmitter, Input, Output, ViewChild } from '@angular/core';
import type { ElementRef, OnChanges, OnDestroy } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulbOutline } from 'ionicons/icons';
import { COLOR_TEMP_RANGE } from '../../../model/tables/lights';
import { angleFor, angleOf, isDead, kelvinAt, whiteAt } from '../../../model/warm-white';

export interface PickedWhite {
  color: string;
  /** Not rounded. */
  kelvin: number;
}

/** Kelvin that a key adds. */
const STEPS: Record<string, number> = { ArrowRight: 100, ArrowUp: 100, ArrowLeft: -100, ArrowDown: -100 };

/**
 * Picks the warmth of a white on a ring, and tells it each time the finger lifts. A touch may go on anywhere on the
 * screen; one that comes to the gap at the bottom ends there.
 */
@Component({
  selector: 'warm-white-knob',
  templateUrl: './warm-white-knob.component.html',
  styleUrl: './warm-white-knob.component.css',
  imports: [IonIcon, TranslatePipe],
})
export class WarmWhiteKnobComponent implements OnChanges, OnDestroy {
  /** Without one the knob stands nowhere until it is touched. */
  @Input() kelvin?: number;
  @Output() readonly released = new EventEmitter<PickedWhite>();

  @ViewChild('ring', { static: true }) private readonly ring!: ElementRef<HTMLElement>;
  protected readonly range = COLOR_TEMP_RANGE;
  protected current?: PickedWhite & { angle: number };
  private isDragging = false;
  private touching?: AbortController;

  constructor() {
    addIcons({ 'bulb-outline': bulbOutline });
  }

  ngOnChanges() {
    if (this.isDragging) return;
    this.current = this.kelvin === undefined ? undefined : whiteOf(this.kelvin);
  }

  ngOnDestroy() {
    this.touching?.abort();
  }

  protected touch({ pointerId, button }: PointerEvent) {
    if (button > 0 || this.touching) return;
    this.isDragging = true;
    const { signal } = (this.touching = new AbortController());
    const hear = (type: 'pointermove' | 'pointerup' | 'pointercancel', act: (event: PointerEvent) => void) =>
      document.addEventListener(type, (event) => event.pointerId === pointerId && act(event), { signal });
    hear('pointermove', (event) => this.move(event));
    hear('pointerup', (event) => {
      this.move(event);
      this.release();
    });
    hear('pointercancel', () => this.release());
  }

  protected press(event: KeyboardEvent) {
    const step = STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    const { MIN, MAX } = this.range;
    const kelvin = (this.current?.kelvin ?? (MIN + MAX) / 2) + step;
    this.current = whiteOf(Math.min(MAX, Math.max(MIN, kelvin)));
    this.release();
  }

  private move({ clientX, clientY }: PointerEvent) {
    if (!this.isDragging) return;
    const { left, top, width, height } = this.ring.nativeElement.getBoundingClientRect();
    const angle = angleOf(clientX - left - width / 2, clientY - top - height / 2);
    if (isDead(angle)) this.isDragging = false;
    else this.current = { angle, kelvin: kelvinAt(angle), color: whiteAt(angle) };
  }

  private release() {
    this.touching?.abort();
    this.touching = undefined;
    this.isDragging = false;
    if (this.current) this.released.emit({ color: this.current.color, kelvin: this.current.kelvin });
  }
}

const whiteOf = (kelvin: number) => {
  const angle = angleFor(kelvin);
  return { angle, kelvin, color: whiteAt(angle) };
};
