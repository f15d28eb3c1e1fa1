import { Component, Input } from '@angular/core';

/** The strokes, from the middle out: the radius, and from where to where they go round, in degrees from the right. */
const STROKES = [
  [6, -200, 60],
  [14, -210, -95],
  [14, -80, 50],
  [22, -215, -130],
  [22, -118, 10],
  [22, 24, 62],
  [30, -212, -60],
  [30, -48, 48],
  [38, -220, -165],
  [38, -155, -20],
  [38, -10, 45],
  [46, -205, -110],
  [46, -101, 36],
  [54, -200, -150],
  [54, -142, -50],
  [54, -42, 30],
  [62, -190, -125],
  [62, -118, -30],
  [62, -23, 14],
] as const;

const point = (radius: number, degrees: number) => {
  const angle = (degrees * Math.PI) / 180;
  return `${(70 + radius * Math.cos(angle)).toFixed(1)} ${(86 + radius * 1.25 * Math.sin(angle)).toFixed(1)}`;
};

/** A fingerprint that grows with each press that the lock has taken. */
@Component({
  selector: 'fingerprint-drawing',
  template: `
    <svg viewBox="0 0 140 172" aria-hidden="true" [style.--time.ms]="3000 / presses.wanted">
      @for (stroke of strokes; track stroke) {
        <path [attr.d]="stroke" />
        <path class="drawn" pathLength="1" [attr.d]="stroke" [style.strokeDashoffset]="missing($index)" />
      }
    </svg>
  `,
  styleUrl: './fingerprint-drawing.component.css',
})
export class FingerprintDrawingComponent {
  @Input({ required: true }) presses!: { wanted: number; done: number };

  protected readonly strokes = STROKES.map(([radius, from, to]) => {
    const isLong = to - from > 180 ? 1 : 0;
    return `M${point(radius, from)} A${radius} ${radius * 1.25} 0 ${isLong} 1 ${point(radius, to)}`;
  });

  /** The share of a stroke that isn't drawn yet. */
  protected missing(stroke: number) {
    const drawn = (this.presses.done / this.presses.wanted) * STROKES.length;
    return 1 - Math.min(Math.max(drawn - stroke, 0), 1);
  }
}
