import { Component, Input } from '@angular/core';

/** The light that a schedule makes: a colour, or a white whose glow grows with its brightness. */
@Component({
  selector: 'light-mark',
  template: `
    @if (color) {
      <i [style.background]="color"></i>
    } @else if (brightness) {
      <i class="white" [style.box-shadow]="'0 0 ' + (5 * brightness) / 255 + 'px 1px #fff'"></i>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      justify-content: center;
      align-items: center;
      width: 24px;
      vertical-align: middle;
    }

    i {
      width: 20px;
      height: 20px;
      border: 1px solid var(--line);
      border-radius: 50%;
    }

    .white {
      width: 8px;
      height: 8px;
      border: 0;
      background: #fff;
    }
  `,
})
export class LightMarkComponent {
  @Input() color?: string | null;
  /** From 0 to 255. */
  @Input() brightness?: number | null;
}
