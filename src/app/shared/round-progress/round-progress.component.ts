import { Component, EventEmitter, Input, NgZone, Output, ViewChild, inject } from '@angular/core';
import type { ElementRef, OnChanges, SimpleChanges } from '@angular/core';
import { arcPath } from './arc';
import { EASINGS } from './easings';

/** A ring gauge: an arc on a track that moves to each new value; grey while it is off. */
@Component({
  selector: 'round-progress',
  template: `
    <svg [attr.viewBox]="viewBox" aria-hidden="true">
      <linearGradient id="linear" x1="0%" x2="100%">
        <stop offset="0%" stop-color="#FF9C00" />
        <stop offset="100%" stop-color="#FFC900" />
      </linearGradient>
      <circle
        fill="none"
        [attr.cx]="radius"
        [attr.cy]="radius"
        [attr.r]="radius - stroke / 2"
        [attr.stroke-width]="stroke"
        [style.stroke]="strokeColor || '#101010'"
      />
      <path
        #arc
        fill="none"
        [attr.stroke-width]="stroke"
        [attr.stroke-linecap]="rounded ? 'round' : null"
        [attr.transform]="transform"
        [style.stroke]="arcColor"
      />
    </svg>
  `,
  styleUrl: './round-progress.component.css',
  host: {
    role: 'progressbar',
    'aria-valuemin': '0',
    '[attr.aria-valuemax]': 'max',
    '[attr.aria-valuenow]': 'current',
    '[class.responsive]': 'responsive',
    '[style.width.px]': 'responsive ? null : 2 * radius',
    '[style.aspect-ratio]': 'semicircle ? 2 : 1',
  },
})
export class RoundProgressComponent implements OnChanges {
  private readonly zone = inject(NgZone);

  @Input() current?: number;
  @Input() max = 100;
  /** Sizes are in units of the drawing. */
  @Input() radius = 125;
  @Input() stroke = 15;
  @Input() strokeColor?: string;
  @Input() color?: string;
  @Input() on = false;
  /** Draws the arc in `color` instead of the gradient. */
  @Input() disableGradient?: unknown;
  @Input() rounded = false;
  /** As wide as what it stands in. */
  @Input() responsive = false;
  @Input() clockwise = true;
  @Input() semicircle = false;
  @Input() animation: keyof typeof EASINGS = 'easeOutCubic';
  @Input() duration = 500;
  @Input() animationDelay = 0;
  /** The value of each frame that is drawn. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  @Output() readonly onRender = new EventEmitter<number>();

  @ViewChild('arc', { static: true }) private readonly arc!: ElementRef<SVGPathElement>;
  private lastAnimation = 0;

  protected get viewBox() {
    return `0 0 ${2 * this.radius} ${this.semicircle ? this.radius : 2 * this.radius}`;
  }

  protected get arcColor() {
    if (!this.on) return '#5F5F5F';
    return this.disableGradient ? this.color : 'url(#linear)';
  }

  protected get transform() {
    const diameter = 2 * this.radius;
    if (this.semicircle)
      return this.clockwise
        ? `translate(0, ${diameter}) rotate(-90)`
        : `translate(${diameter},${diameter}) rotate(90) scale(-1, 1)`;
    return this.clockwise ? null : `scale(-1, 1) translate(-${diameter} 0)`;
  }

  ngOnChanges({ current }: SimpleChanges) {
    if (!current) return this.draw(this.current);
    const from = this.clamp(Number(current.previousValue) || 0);
    this.zone.runOutsideAngular(() => {
      const start = () => this.animate(from, this.clamp(this.current));
      if (this.animationDelay > 0) setTimeout(start, this.animationDelay);
      else start();
    });
  }

  private animate(from: number, to: number) {
    const ease = EASINGS[this.animation];
    const start = performance.now();
    const id = ++this.lastAnimation;
    const frame = () => {
      const elapsed = Math.min(performance.now() - start, this.duration);
      const value = ease(elapsed, from, to - from, this.duration);
      this.draw(value);
      this.onRender.emit(value);
      if (id === this.lastAnimation && elapsed < this.duration) requestAnimationFrame(frame);
    };
    requestAnimationFrame(frame);
  }

  /** Past the templates: a frame of the animation is no change of the screen's state. */
  private draw(value: number | undefined) {
    const path = arcPath(value, this.max, this.radius - this.stroke / 2, this.radius, this.semicircle);
    this.arc.nativeElement.setAttribute('d', path);
  }

  private clamp = (value: number | undefined) => Math.max(0, Math.min(value || 0, this.max));
}
