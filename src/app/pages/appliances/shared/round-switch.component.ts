import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addIcons } from 'ionicons';
import { power } from 'ionicons/icons';

/** The large switch of an appliance. Its colour tells what a tap does: red turns off, green turns on. */
@Component({
  selector: 'round-switch',
  template: `
    <button
      type="button"
      role="switch"
      [attr.aria-checked]="isOn"
      [attr.aria-label]="label"
      [disabled]="isDisabled"
      (click)="toggled.emit()"
    >
      @if (isBusy) {
        <ion-spinner aria-hidden="true" />
      } @else {
        <ion-icon [name]="icon" aria-hidden="true" />
      }
    </button>
  `,
  styles: `
    button {
      border: 0;
      touch-action: manipulation;
      display: grid;
      place-items: center;
      width: 68px;
      height: 68px;
      border-radius: 50%;
      background: color-mix(in srgb, currentColor 18%, var(--raised));
      color: var(--when-off, var(--good));
      font-size: var(--size-figure);

      &[aria-checked='true'] {
        color: var(--when-on, var(--bad));
      }

      &:active {
        scale: 0.95;
      }

      &:disabled {
        opacity: 0.5;
      }
    }
  `,
  imports: [IonIcon, IonSpinner],
})
export class RoundSwitchComponent {
  @Input({ required: true }) label!: string;
  @Input({ required: true }) isOn!: boolean;
  @Input() icon = 'power';
  @Input() isBusy = false;
  @Input() isDisabled = false;
  @Output() readonly toggled = new EventEmitter<void>();

  constructor() {
    addIcons({ power });
  }
}
