import { Component, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';
import type { PasscodeTask } from './passcode-task';

/** Where a passcode is typed, and shown once the lock knows it. */
@Component({
  selector: 'passcode-field',
  template: `
    @if (task.step === 'done') {
      <strong>{{ task.passcode }}</strong>
    } @else {
      <h2>{{ 'PasscodeFieldComponent.passcode' | translate }}</h2>
      <ion-input
        fill="solid"
        inputmode="numeric"
        autocomplete="off"
        [maxlength]="9"
        [aria-label]="'PasscodeFieldComponent.passcode' | translate"
        [(ngModel)]="task.passcode"
      />
    }
  `,
  styleUrl: './passcode-field.component.css',
  imports: [FormsModule, IonInput, TranslatePipe],
})
export class PasscodeFieldComponent {
  @Input({ required: true }) task!: PasscodeTask<unknown>;
}
