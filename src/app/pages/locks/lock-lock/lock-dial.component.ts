import { Component, Input } from '@angular/core';
import type { OnChanges, OnDestroy } from '@angular/core';

/** From where the lock was to where it is now. */
const TURN = 100;

/** The lock's dial: shows how the lock stood before, and turns to how it stands now. */
@Component({
  selector: 'lock-dial',
  template: `
    <svg viewBox="-120 -120 240 240" aria-hidden="true" [class.open]="isOpen">
      <circle class="ring" r="112" />
      <g class="segments">
        @for (segment of segments; track segment) {
          <g [attr.transform]="'rotate(' + segment * 9 + ')'">
            <rect
              x="-4"
              y="-102"
              width="8"
              height="28"
              rx="4"
              [style.opacity]="opacities[segment % 4]"
              [style.--group]="segment % 4"
            />
          </g>
        }
      </g>
      <path class="bar" d="M-66 0H-34M34 0H66" />
      <g class="padlock">
        <path class="shackle" d="M-13 -6V-18A13 13 0 0 1 13 -18V-6" />
        <rect x="-21" y="-6" width="42" height="33" rx="7" />
      </g>
    </svg>
  `,
  styleUrl: './lock-dial.component.css',
})
export class LockDialComponent implements OnChanges, OnDestroy {
  @Input({ required: true }) isLocked!: boolean;

  protected isOpen = false;
  protected readonly segments = Array.from({ length: 40 }, (_, segment) => segment);
  protected readonly opacities = [1, 0.65, 0.4, 0.2];
  private turn?: ReturnType<typeof setTimeout>;

  ngOnChanges() {
    clearTimeout(this.turn);
    this.isOpen = this.isLocked;
    this.turn = setTimeout(() => (this.isOpen = !this.isLocked), TURN);
  }

  ngOnDestroy() {
    clearTimeout(this.turn);
  }
}
