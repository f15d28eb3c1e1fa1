import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A small ring that goes round while a device can't be reached. It comes and goes slowly. */
@Component({
  selector: 'no-signal',
  template: `<span
    role="img"
    [class.shown]="isShown"
    [attr.aria-hidden]="!isShown"
    [attr.aria-label]="'common.unableToCommunicate' | translate"
  ></span>`,
  styleUrl: './no-signal.component.css',
  imports: [TranslatePipe],
})
export class NoSignalComponent {
  @Input({ required: true }) isShown!: boolean;
}
