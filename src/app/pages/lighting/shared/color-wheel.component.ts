import { Component, EventEmitter, Input, Output } from '@angular/core';
import type { OnChanges } from '@angular/core';
import { IonRange } from '@ionic/angular/ion-range';
import { TranslatePipe } from '@ngx-translate/core';
import { hexToHsv, hsvToHex, isHex } from '../../../model/colours';
import type { Hsv } from '../../../model/colours';

const TURNS: Record<string, Partial<Record<'h' | 's', number>>> = {
  ArrowRight: { h: 5 },
  ArrowLeft: { h: -5 },
  ArrowUp: { s: 0.05 },
  ArrowDown: { s: -0.05 },
};

/** Picks a colour: hue and saturation on a wheel, its strength beneath. Every change under the finger is told. */
@Component({
  selector: 'color-wheel',
  templateUrl: './color-wheel.component.html',
  styleUrl: './color-wheel.component.css',
  imports: [IonRange, TranslatePipe],
  host: {
    '[style.--hue]': 'pure',
    '[style.--colour]': 'colour',
    '[style.--x]': 'point.x',
    '[style.--y]': 'point.y',
    '[style.--shade]': '1 - hsv.v',
  },
})
export class ColorWheelComponent implements OnChanges {
  @Input() color = '#ffffff';
  @Output() readonly colorChange = new EventEmitter<string>();

  protected hsv: Hsv = { h: 0, s: 0, v: 1 };
  /** What is under the finger counts more than what a light tells meanwhile. */
  protected isHeld = false;

  ngOnChanges() {
    // Greys and black have no hue: it stays where it was.
    if (!this.isHeld && isHex(this.color) && this.color.toLowerCase() !== this.colour) {
      const given = this.color.length === 4 ? this.color.replace(/[^#]/g, '$&$&') : this.color;
      const { h, s, v } = hexToHsv(given);
      this.hsv = { h: s ? h : this.hsv.h, s, v };
    }
  }

  protected get colour() {
    return hsvToHex(this.hsv);
  }

  /** At full strength. */
  protected get pure() {
    return hsvToHex({ ...this.hsv, v: 1 });
  }

  protected get point() {
    const { h, s } = this.hsv;
    const angle = (h * Math.PI) / 180;
    return { x: s * Math.sin(angle), y: -s * Math.cos(angle) };
  }

  protected get strength() {
    return Math.round(this.hsv.v * 100);
  }

  protected touch(event: PointerEvent) {
    if (event.button > 0) return;
    (event.currentTarget as HTMLElement).setPointerCapture(event.pointerId);
    this.isHeld = true;
    this.move(event);
  }

  protected move({ clientX, clientY, currentTarget }: PointerEvent) {
    if (!this.isHeld) return;
    const { left, top, width } = (currentTarget as HTMLElement).getBoundingClientRect();
    const [x, y] = [clientX - left - width / 2, clientY - top - width / 2];
    const h = ((Math.atan2(x, -y) * 180) / Math.PI + 360) % 360;
    this.pick({ h, s: Math.min(1, Math.hypot(x, y) / (width / 2)) });
  }

  protected lift() {
    this.isHeld = false;
  }

  protected press(event: KeyboardEvent) {
    const turn = TURNS[event.key];
    if (!turn) return;
    event.preventDefault();
    const { h, s } = this.hsv;
    this.pick({ h: (h + (turn.h ?? 0) + 360) % 360, s: Math.min(1, Math.max(0, s + (turn.s ?? 0))) });
  }

  protected setStrength(percent: unknown) {
    this.pick({ v: Number(percent) / 100 });
  }

  private pick(part: Partial<Hsv>) {
    const before = this.colour;
    // On black every colour is black: who picks one wants to see it.
    this.hsv = { ...this.hsv, ...(!this.hsv.v && { v: 1 }), ...part };
    if (this.colour !== before) this.colorChange.emit(this.colour);
  }
}
