import type { ElementRef } from '@angular/core';
import { Component, EventEmitter, Input, Output, ViewChild } from '@angular/core';
import { angleAt, angleOf, dialColour, isOffScale, temperatureAt } from '../../../model/geyser-dial';
import { GEYSER_TEMP_RANGE } from '../../../model/tables/appliances';

/** A ring on which the temperature is set with a finger. It tells of each whole degree that is reached. */
@Component({
  selector: 'geyser-dial',
  templateUrl: './geyser-dial.component.html',
  styleUrl: './geyser-dial.component.css',
})
export class GeyserDialComponent {
  @Input({ required: true }) label!: string;
  @Input({ required: true }) temperature!: number;
  @Output() readonly temperatureChange = new EventEmitter<number>();

  @ViewChild('ring', { static: true }) private readonly ring!: ElementRef<HTMLElement>;

  protected readonly range = GEYSER_TEMP_RANGE;
  /** Where the finger holds the knob. */
  private held?: number;
  private isHeld = false;

  protected get angle() {
    return this.held ?? angleOf(this.temperature);
  }

  protected get colour() {
    return dialColour(this.angle);
  }

  protected hold({ pointerId }: PointerEvent) {
    this.ring.nativeElement.setPointerCapture(pointerId);
    this.isHeld = true;
  }

  protected turn({ clientX, clientY }: PointerEvent) {
    if (!this.isHeld) return;
    const { left, top, width, height } = this.ring.nativeElement.getBoundingClientRect();
    const angle = angleAt(clientX - left - width / 2, clientY - top - height / 2);
    // Across the gap the coldest lies beside the hottest.
    if (isOffScale(angle)) return this.release();
    this.held = angle;
    this.tell(Math.ceil(temperatureAt(angle)));
  }

  protected release(event?: PointerEvent) {
    if (event) this.turn(event);
    this.isHeld = false;
    this.held = undefined;
  }

  protected step(by: number) {
    const { MIN, MAX } = this.range;
    this.tell(Math.min(MAX, Math.max(MIN, this.temperature + by)));
  }

  private tell(temperature: number) {
    if (temperature !== this.temperature) this.temperatureChange.emit(temperature);
  }
}
