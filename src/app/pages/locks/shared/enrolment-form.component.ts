import { Component, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import type { Enrolment } from './enrolment';
import { ValidityComponent } from './validity.component';

/** The name of what shall open the lock, and when it does. */
@Component({
  selector: 'enrolment-form',
  template: `
    <ion-list inset lines="inset">
      <ion-list-header>
        <ion-label>{{ heading }}</ion-label>
      </ion-list-header>
      <ion-item>
        <ion-input autocapitalize="words" [label]="nameLabel" [(ngModel)]="task.name" />
      </ion-item>
      <lock-validity [label]="validityLabel" [validity]="task.validity" />
    </ion-list>
  `,
  imports: [FormsModule, IonInput, IonItem, IonLabel, IonList, IonListHeader, ValidityComponent],
})
export class EnrolmentFormComponent {
  @Input({ required: true }) task!: Enrolment;
  @Input({ required: true }) heading!: string;
  @Input({ required: true }) nameLabel!: string;
  @Input({ required: true }) validityLabel!: string;
}
