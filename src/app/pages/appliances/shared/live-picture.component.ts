import { Component, Input } from '@angular/core';

/** An appliance, with rings that go out from it while it works. */
@Component({
  selector: 'app-live-picture',
  template: `<img [src]="'assets/img/dynamic/' + name + '.png'" alt="" />`,
  styles: `
    :host {
      position: relative;
      display: grid;
      place-items: center;
      aspect-ratio: 1;
    }

    img {
      z-index: 1;
      width: 76%;
    }

    :host(.on)::before,
    :host(.on)::after {
      position: absolute;
      inset: 0;
      border-radius: 50%;
      background: var(--accent);
      opacity: 0;
      content: '';
      animation: pulse 2.8s ease-out infinite;
    }

    :host(.on)::after {
      animation-delay: -1.4s;
    }

    @keyframes pulse {
      from {
        opacity: 0.28;
        scale: 0.72;
      }

      to {
        opacity: 0;
        scale: 1.1;
      }
    }
  `,
  host: { '[class.on]': 'isOn' },
})
export class LivePictureComponent {
  @Input({ required: true }) name!: 'cooker' | 'kettle';
  @Input() isOn = false;
}
