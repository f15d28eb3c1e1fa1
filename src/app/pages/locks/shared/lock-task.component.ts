import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle } from 'ionicons/icons';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
import type { LockTask } from './lock-task';

/** The steps that all tasks at a lock have in common. Those of one task are put inside. */
@Component({
  selector: 'lock-task',
  templateUrl: './lock-task.component.html',
  styleUrls: ['../../../shared/setup-screens.css', './lock-task.component.css'],
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export class LockTaskComponent {
  @Input({ required: true }) task!: LockTask<unknown>;
  @Input({ required: true }) title!: string;
  /** What the button below the task's own steps says. */
  @Input() action?: string;
  @Input() isReady = true;
  @Input() acting = new Sending();
  @Output() readonly act = new EventEmitter<void>();

  constructor() {
    addIcons({ checkmarkCircle });
  }
}
