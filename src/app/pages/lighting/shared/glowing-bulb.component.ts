import { Component, Input } from '@angular/core';

/** A bulb as bright as it is told. */
@Component({
  selector: 'glowing-bulb',
  template: `
    <div [style.box-shadow]="'0 0 ' + blur + 'px ' + spread + 'px #fff'">
      @if (brightness < 1) {
        <img src="assets/icon/lightbulb.png" alt="" />
      } @else {
        <img src="assets/icon/lightbulb_high.png" alt="" [style.opacity]="brightness / 100 + 0.4" />
      }
    </div>
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      padding: 44px 0;
    }

    div {
      display: grid;
      place-items: center;
      width: 208px;
      height: 208px;
      border-radius: 50%;
      background: var(--surface);
    }

    img {
      width: 100%;
      border-radius: 50%;
    }
  `,
})
export class GlowingBulbComponent {
  @Input({ required: true }) brightness = 0;
  /** Of the glow, in pixels. */
  @Input({ required: true }) blur = 0;
  @Input({ required: true }) spread = 0;
}
