import { Component, EventEmitter, Input, Output, ViewChild } from '@angular/core';
import type { ElementRef } from '@angular/core';
import { DIMMING_STEPS, levelAt } from '../../model/dimmer';

/**
 * Chooses a level: one choice each time the finger lifts. A bar lying in a tile is too short for a thumb, so it takes
 * the whole screen while it is held.
 */
@Component({
  selector: 'level-slider',
  templateUrl: './level-slider.component.html',
  styleUrl: './level-slider.component.css',
  host: { '[class.vertical]': 'vertical', '[class.disabled]': 'disabled', '[style.--part]': 'shown / steps' },
})
export class LevelSliderComponent {
  @Input({ required: true }) label = '';
  @Input({ required: true }) level: number | undefined;
  @Input() steps = DIMMING_STEPS;
  @Input() disabled = false;
  @Input() vertical = false;
  @Output() readonly chosen = new EventEmitter<number>();

  @ViewChild('whole', { static: true }) private readonly whole!: ElementRef<HTMLElement>;
  /** The level under the finger. */
  protected held?: number;
  /** Where the finger came down: on the screen, and as a part of the bar. */
  private touched = { x: 0, part: 0 };

  protected get shown() {
    return this.held ?? this.level ?? 1;
  }

  protected touch(event: PointerEvent) {
    if (this.disabled || event.button > 0) return;
    const bar = event.currentTarget as HTMLElement;
    bar.setPointerCapture(event.pointerId);
    const { left, width } = bar.getBoundingClientRect();
    this.touched = { x: event.clientX, part: (event.clientX - left) / width };
    this.held = this.levelUnder(event);
    if (!this.vertical) this.whole.nativeElement.showPopover();
  }

  protected move(event: PointerEvent) {
    if (this.held) this.held = this.levelUnder(event);
  }

  protected lift() {
    const level = this.held;
    this.release();
    if (level) this.chosen.emit(level);
  }

  protected release() {
    this.held = undefined;
    if (!this.vertical) this.whole.nativeElement.hidePopover();
  }

  protected press(event: KeyboardEvent) {
    const { steps, shown } = this;
    const level = { ArrowUp: shown + 1, ArrowRight: shown + 1, ArrowDown: shown - 1, ArrowLeft: shown - 1 }[
      event.key
    ];
    if (this.disabled || !level || level > steps) return;
    event.preventDefault();
    this.chosen.emit(level);
  }

  private levelUnder({ clientX, clientY, currentTarget }: PointerEvent): number {
    if (this.vertical) {
      const { bottom, height } = (currentTarget as HTMLElement).getBoundingClientRect();
      return levelAt((bottom - clientY) / height, this.steps);
    }
    // From the point touched, each end of the bar is as far as that edge of the screen.
    const { x, part } = this.touched;
    const rest = clientX < x ? clientX / x : (innerWidth - clientX) / (innerWidth - x);
    return levelAt(clientX < x ? part * rest : 1 - (1 - part) * rest, this.steps);
  }
}
