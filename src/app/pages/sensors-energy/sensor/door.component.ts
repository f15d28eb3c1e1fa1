import { Component, Input } from '@angular/core';

/** A door with its sensor, open or closed. */
@Component({
  selector: 'sensed-door',
  template: `
    <svg viewBox="0 0 120 120" aria-hidden="true">
      <path class="frame" d="M32 108V18a4 4 0 0 1 4-4h48a4 4 0 0 1 4 4v90" />
      <path class="light" d="M36 108V18h48v90z" />
      <g class="leaf" [class.open]="isOpen">
        <rect x="36" y="18" width="48" height="90" />
        <path d="M44 28h32v28H44zM44 64h32v34H44z" />
        <circle cx="77" cy="61" r="2.5" />
      </g>
      <path class="frame" d="M20 108h80" />
      <rect class="sensor" x="90" y="22" width="9" height="24" rx="3" />
    </svg>
  `,
  styles: `
    svg {
      display: block;
      width: 100%;
    }

    .frame {
      fill: none;
      stroke: var(--text-soft);
      stroke-width: 5;
      stroke-linecap: round;
    }

    .light {
      fill: var(--accent);
      opacity: 0.35;
    }

    .leaf {
      transform-origin: 36px 63px;
      transition: transform 0.4s;

      rect {
        fill: #8a5c3b;
      }

      path {
        fill: none;
        stroke: #5f3d25;
        stroke-width: 2.5;
      }

      circle {
        fill: var(--accent);
      }

      &.open {
        transform: scaleX(0.45) skewY(10deg);
      }
    }

    .sensor {
      fill: var(--text);
    }
  `,
})
export class DoorComponent {
  @Input({ required: true }) isOpen!: boolean;
}
