import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { dayFlags, getDaysArray } from '../../../model/lists';
import { EventsService } from '../../../services/events.service';
import { AlertService } from '../../../services/ui/alert.service';
import { TimeFieldComponent } from '../../../shared/time-field.component';
import { WeekdaysComponent } from '../../../shared/weekdays.component';

const SUGGESTIONS = {
  Scene: ['New Scene', 'Party Scene', 'Movie Scene', "I'm Home!", 'My Scene'],
  Routine: ['New Routine', 'Good Morning', 'My Day', 'My Evening Scene', 'Good Night'],
};

/** Names a new scene or routine, and gives a routine its time and days. */
@Component({
  selector: 'page-create-scene',
  templateUrl: './create-scene.page.html',
  styleUrl: './create-scene.page.css',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonInput,
    IonTitle,
    IonToolbar,
    TimeFieldComponent,
    TranslatePipe,
    WeekdaysComponent,
  ],
})
export default class CreateScenePage implements ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly events = inject(EventsService);
  private readonly navigation = inject(NavigationService);

  readonly given = this.navigation.given<{ _for: 'Scene' | 'Routine' }>();
  protected readonly _for = this.given._for;
  protected readonly isRoutine = this._for === 'Routine';
  protected readonly name_suggestions = SUGGESTIONS[this._for];
  protected readonly schedule_repeats = dayFlags([1, 2, 3, 4, 5]);
  protected scene_name = '';
  protected scene_time?: string;

  ionViewWillLeave() {
    this.events.publish('updateScenes', 'scenes');
  }

  /** Names that voice assistants understand are made of letters and blanks. */
  protected dropKey(event: Event) {
    const { data, inputType } = event as InputEvent;
    if (inputType === 'insertText' && data?.length === 1 && !/[a-z ]/i.test(data)) event.preventDefault();
  }

  protected goToRoomList() {
    const days = getDaysArray(this.schedule_repeats);
    if (this.isRoutine && !days.length) {
      void this.alerts.tell('CreateScenePage.daysMandatory', { text: '' });
      return;
    }
    void this.navigation.push('RoomListPage', {
      for: this.isRoutine ? this.scene_time! : 'unscheduled',
      scene_name: this.scene_name,
      days,
    });
  }
}
