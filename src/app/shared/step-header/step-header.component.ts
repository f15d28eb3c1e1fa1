import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';

/** The head of one step of a set-up. */
@Component({
  selector: 'step-header',
  templateUrl: './step-header.component.html',
  styleUrl: './step-header.component.css',
  imports: [IonButton, IonButtons, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export class StepHeaderComponent {
  @Input({ required: true }) title!: string;
  @Input() number?: number | string;
  @Input() canGoBack = true;
  @Input() canCancel = true;
  @Output() readonly back = new EventEmitter<void>();
  // A native "cancel" never comes out of this element.
  // eslint-disable-next-line @angular-eslint/no-output-native
  @Output() readonly cancel = new EventEmitter<void>();
}
