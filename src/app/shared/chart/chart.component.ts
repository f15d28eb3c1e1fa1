import { Component, ElementRef, Input, NgZone, ViewChild, inject } from '@angular/core';
import type { OnChanges, OnDestroy } from '@angular/core';
import type { Chart, ChartConfiguration } from 'chart.js';
import { hexToRgbA } from '../../model/colours';

/** A line over a fading area, a line alone, standing bars, or bars that lie one below the other. */
export type ChartLook = 'area' | 'line' | 'bars' | 'rows';

/** What shows when a value is touched. */
export interface ChartTip {
  /** The value's label, if absent. */
  title?: string;
  text: (value: number) => string;
}

/** How far a colour takes to fade into the next, whatever the chart's height. */
const FADE = 450;

/** Values over their labels, in the theme's colours. It fills the box that it is given. */
@Component({
  selector: 'value-chart',
  template: '<canvas #canvas role="img" [attr.aria-label]="name"></canvas>',
  styleUrl: './chart.component.css',
})
export class ChartComponent implements OnChanges, OnDestroy {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly zone = inject(NgZone);

  /** What is measured. */
  @Input({ required: true }) name!: string;
  @Input({ required: true }) labels!: readonly (string | number)[];
  @Input({ required: true }) values!: readonly (number | null)[];
  @Input() look: ChartLook = 'area';
  /** Follows each number of the value axis. */
  @Input() unit = '';
  /** How many labels the axes have at most. */
  @Input() xTicks = 6;
  @Input() yTicks = 4;
  @Input() hasGrid = true;
  @Input() startsAtZero = true;
  /** Without it the chart doesn't answer to touches. */
  @Input() tip?: ChartTip;

  @ViewChild('canvas', { static: true }) private readonly canvas!: ElementRef<HTMLCanvasElement>;
  private chart?: Chart;
  private isClosed = false;

  ngOnChanges() {
    // Its animations and timers change nothing that the page shows.
    void this.zone.runOutsideAngular(() => this.draw());
  }

  ngOnDestroy() {
    this.isClosed = true;
    this.chart?.destroy();
  }

  private async draw() {
    const { Chart } = await import('./chart-kit');
    this.chart?.destroy();
    if (!this.isClosed) this.chart = new Chart(this.canvas.nativeElement, this.configuration());
  }

  private configuration(): ChartConfiguration<'bar' | 'line', (number | null)[], string | number> {
    const { look, unit, tip, values } = this;
    const style = getComputedStyle(this.host.nativeElement);
    const accent = style.getPropertyValue('--accent').trim();
    const pale = hexToRgbA(accent, 0.2);
    const area = look === 'area' && this.fade(pale, style.getPropertyValue('--item-bg').trim());
    const font = { family: style.fontFamily, size: 11 };
    const grid = { display: this.hasGrid, color: 'rgba(255, 255, 255, 0.03)' };
    const categories = {
      border: { display: false },
      grid,
      ticks: { color: style.color, font, maxTicksLimit: this.xTicks, maxRotation: 0 },
    };
    const numbers = {
      border: { display: false },
      grid,
      beginAtZero: this.startsAtZero,
      ticks: {
        color: style.color,
        font,
        maxTicksLimit: this.yTicks,
        callback: (value: string | number) => (unit ? `${value} ${unit}` : value),
      },
    };
    const isLying = look === 'rows';
    return {
      type: isLying || look === 'bars' ? 'bar' : 'line',
      data: {
        labels: [...this.labels],
        datasets: [
          {
            label: this.name,
            data: [...values],
            borderWidth: look === 'area' || look === 'line' ? 1 : 0,
            borderColor: look === 'area' ? pale : accent,
            backgroundColor: area || (look === 'bars' ? this.fade(accent, pale) : accent),
            fill: look === 'area',
            // A value that no line leads to would not be seen.
            pointRadius: ({ dataIndex: at }) =>
              [values[at - 1], values[at + 1]].some(Number.isFinite) ? 0 : 3,
            pointBackgroundColor: accent,
          },
        ],
      },
      options: {
        maintainAspectRatio: false,
        animation: matchMedia('(prefers-reduced-motion: reduce)').matches ? false : { duration: 400 },
        indexAxis: isLying ? 'y' : 'x',
        interaction: { mode: 'index', axis: isLying ? 'y' : 'x', intersect: false },
        events: tip ? ['mousemove', 'mouseout', 'click', 'touchstart', 'touchmove'] : [],
        scales: isLying ? { x: numbers, y: categories } : { x: categories, y: numbers },
        plugins: {
          tooltip: {
            enabled: !!tip,
            displayColors: false,
            callbacks: {
              title: ([{ label }]) => tip?.title ?? label,
              label: ({ raw }) => tip?.text(Number(raw)) ?? '',
            },
          },
        },
      },
    };
  }

  private fade(from: string, to: string): CanvasGradient {
    const gradient = this.canvas.nativeElement.getContext('2d')!.createLinearGradient(0, 0, 0, FADE);
    gradient.addColorStop(0, from);
    gradient.addColorStop(1, to);
    return gradient;
  }
}
