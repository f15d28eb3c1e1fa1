import { Component, Input } from '@angular/core';
import encodeQR from 'qr';

/** A text as a QR code, dark on light. It fills the width that it is given. */
@Component({
  selector: 'qr-code',
  template: `
    <svg role="img" [attr.aria-label]="label" [attr.viewBox]="'0 0 ' + size + ' ' + size">
      <path [attr.d]="modules" />
    </svg>
  `,
  styles: `
    :host {
      display: block;
      background: #fff;
    }
    svg {
      display: block;
      shape-rendering: crispEdges;
    }
  `,
})
export class QrCodeComponent {
  @Input({ required: true }) label!: string;

  protected size = 0;
  protected modules = '';

  @Input({ required: true }) set text(text: string) {
    const rows = encodeQR(text, 'raw', { ecc: 'medium' });
    this.size = rows.length;
    this.modules = rows
      .flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : '')))
      .join('');
  }
}
