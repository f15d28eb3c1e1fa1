import {
  Component,
  ElementRef,
  EventEmitter,
  Input,
  Output,
  ViewChild,
  booleanAttribute,
  inject,
} from '@angular/core';
import type { AfterViewInit, OnChanges, OnDestroy, SimpleChanges } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';
import type { Fault } from '../../../model/accounts';

/** Keypad and autofill for each kind of answer. */
const KINDS = {
  // A field of type "email" would trim what was typed, and a phone number will do as well.
  login: { type: 'text', inputmode: 'email', autocomplete: 'username' },
  email: { type: 'email', inputmode: 'email', autocomplete: 'email' },
  phone: { type: 'tel', inputmode: 'numeric', autocomplete: 'tel-national' },
  name: { type: 'text', inputmode: 'text', autocomplete: 'name' },
  // As text: a number would lose a leading 0.
  otp: { type: 'text', inputmode: 'numeric', autocomplete: 'one-time-code' },
  password: { type: 'password', inputmode: 'text', autocomplete: 'current-password' },
  newPassword: { type: 'password', inputmode: 'text', autocomplete: 'new-password' },
} as const;

/** One answer in a form of the account pages. What is wrong with it stands below it until it is changed. */
@Component({
  selector: 'account-field',
  template: `
    <!--
      Ionic takes its own classes from Angular's, again at every blur.
      What an iPhone fills in it may tell by "change" alone.
    -->
    <ion-input
      class="ng-touched ion-touched"
      fill="solid"
      labelPlacement="floating"
      enterkeyhint="go"
      [name]="name"
      [label]="label"
      [placeholder]="placeholder"
      [style.--placeholder-opacity]="placeholder === label ? 0 : null"
      [type]="isShown ? 'text' : kinds[kind].type"
      [inputmode]="kinds[kind].inputmode"
      [autocomplete]="kinds[kind].autocomplete"
      [autocapitalize]="kind === 'name' ? 'words' : 'off'"
      [maxlength]="maxlength"
      [class.ng-invalid]="isAtFault"
      [class.ion-invalid]="isAtFault"
      [errorText]="isAtFault ? (fault!.text | translate) : undefined"
      [value]="value"
      (ionInput)="change($event.detail.value ?? '')"
      (change)="change($any($event.target).value)"
    />
  `,
  styles: ':host { display: block }',
  imports: [IonInput, TranslatePipe],
})
export class AccountFieldComponent implements AfterViewInit, OnChanges, OnDestroy {
  @Input({ required: true }) name!: string;
  @Input({ required: true }) kind!: keyof typeof KINDS;
  @Input({ required: true }) label!: string;
  @Input() placeholder?: string;
  @Input() maxlength?: number;
  /** Shows a password as it is typed. */
  @Input() isShown = false;
  /** The field that is answered first: typing can start at once. */
  @Input({ transform: booleanAttribute }) isFirst = false;
  @Input() value?: string;
  @Output() readonly valueChange = new EventEmitter<string>();
  /** What is wrong in the form, in this field or another. */
  @Input() fault?: Fault;
  @Output() readonly faultChange = new EventEmitter<undefined>();
  private readonly host = inject<ElementRef<Element>>(ElementRef);
  @ViewChild(IonInput) private readonly input?: IonInput;

  protected readonly kinds = KINDS;

  protected get isAtFault() {
    return this.fault?.at === this.name;
  }

  ngOnChanges({ fault }: SimpleChanges) {
    if (fault && this.isAtFault) this.focus();
  }

  ngAfterViewInit() {
    if (!this.isFirst) return;
    void this.followLoader();
    document.addEventListener('ionViewDidEnter', this.followScreen, { capture: true });
  }

  ngOnDestroy() {
    document.removeEventListener('ionViewDidEnter', this.followScreen, { capture: true });
  }

  protected change(value: string) {
    this.valueChange.emit(value);
    if (this.isAtFault) this.faultChange.emit(undefined);
  }

  /** The requests that led to this step still cover the screen. */
  private async followLoader() {
    let loader: HTMLIonLoadingElement | null;
    while ((loader = document.querySelector('ion-loading'))) await loader.onDidDismiss();
    await this.begin();
  }

  /** A screen can only take the cursor once it has come in. */
  private readonly followScreen = ({ target }: Event) =>
    (target as Element).contains(this.host.nativeElement) && this.begin();

  /** Whoever types in another field by now stays there. */
  private async begin() {
    // What has only just come in has nothing yet to type into.
    await this.input?.getInputElement();
    if (!this.host.nativeElement.closest('form')?.querySelector('input:focus')) this.focus();
  }

  private focus() {
    void this.input?.setFocus();
  }
}
