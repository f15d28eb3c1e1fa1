import { Component, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { LockTaskComponent } from './lock-task.component';
import type { SwitchTask } from './switch-task';

/** The screen of a setting that is on or off. */
@Component({
  selector: 'switch-task',
  templateUrl: './switch-task.component.html',
  styles: ':host { display: contents }',
  imports: [
    FormsModule,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonToggle,
    LockTaskComponent,
    TranslatePipe,
  ],
})
export class SwitchTaskComponent {
  @Input({ required: true }) task!: SwitchTask;
}
