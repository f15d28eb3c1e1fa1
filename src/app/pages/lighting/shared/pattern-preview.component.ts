import { Component, EventEmitter, Input, NgZone, Output, ViewChild, inject } from '@angular/core';
import type { ElementRef, OnChanges, OnDestroy } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { pause, play } from 'ionicons/icons';
import type { PatternStep } from '../../../model/light-patterns';

/** How long the change to the preview takes before it starts to play. */
const START = 400;

/** Plays a light's pattern, over and over. */
@Component({
  selector: 'pattern-preview',
  template: `
    <button #circle type="button" [attr.aria-label]="label" (click)="tapped.emit()">
      <ion-icon [name]="isPlaying ? 'pause' : 'play'" aria-hidden="true" />
    </button>
  `,
  styleUrl: './pattern-preview.component.css',
  imports: [IonIcon],
})
export class PatternPreviewComponent implements OnChanges, OnDestroy {
  private readonly zone = inject(NgZone);

  @Input({ required: true }) steps: readonly PatternStep[] = [];
  @Input() isPlaying = true;
  @Input({ required: true }) label = '';
  /** Hears at every frame which part of the pattern has passed. */
  @Input() follow?: (part: number) => void;
  @Output() readonly tapped = new EventEmitter<void>();

  @ViewChild('circle', { static: true }) private readonly circle!: ElementRef<HTMLElement>;
  private animation?: Animation;
  private frame = 0;

  constructor() {
    addIcons({ pause, play });
  }

  ngOnChanges() {
    if (!this.isPlaying) return this.stop();
    this.animation?.cancel();
    const duration = this.steps.reduce((sum, step) => sum + step.duration, 0);
    if (!(duration > 0)) return;
    this.zone.runOutsideAngular(() => {
      this.animation = this.circle.nativeElement.animate(keyframes(this.steps, duration), {
        delay: START,
        duration,
        iterations: Infinity,
      });
      if (this.follow) this.watch();
    });
  }

  ngOnDestroy() {
    this.stop();
  }

  private stop() {
    cancelAnimationFrame(this.frame);
    this.animation?.pause();
  }

  private watch() {
    cancelAnimationFrame(this.frame);
    this.follow!(this.animation?.effect?.getComputedTiming().progress ?? 0);
    this.frame = requestAnimationFrame(() => this.watch());
  }
}

/** Each step's colour is reached when its time is over. */
function keyframes(steps: readonly PatternStep[], whole: number): Keyframe[] {
  const look = (color: string) => ({ backgroundColor: color, boxShadow: `0 0 4rem ${color}` });
  let passed = 0;
  return [
    { offset: 0, ...look(steps.at(-1)?.color ?? '#000000') },
    ...steps.map(({ color, duration }) => ({ offset: (passed += duration) / whole, ...look(color) })),
  ];
}
