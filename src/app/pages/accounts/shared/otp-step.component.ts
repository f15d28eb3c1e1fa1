import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFieldComponent } from './account-field.component';

/** Asks for the one-time code that was sent to an address. */
@Component({
  selector: 'otp-step',
  template: `
    <h1>
      <strong>{{ 'common.enterOtp' | translate }}</strong> {{ 'SignupPage.send' | translate }}
      <b>{{ sentTo }}</b>
    </h1>
    <account-field
      name="otp"
      kind="otp"
      isFirst
      [label]="'SignupPage.otp' | translate"
      [value]="otp"
      (valueChange)="otpChange.emit($event)"
    />
    <div class="links">
      <ng-content />
      <ion-button fill="clear" (click)="resend.emit()">{{ 'common.resendOtp' | translate }}</ion-button>
    </div>
  `,
  styleUrl: './otp-step.component.css',
  imports: [AccountFieldComponent, IonButton, TranslatePipe],
})
export class OtpStepComponent {
  @Input() sentTo?: string;
  @Input() otp = '';
  @Output() readonly otpChange = new EventEmitter<string>();
  @Output() readonly resend = new EventEmitter<void>();
}
