import { Component, Input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { TranslatePipe } from '@ngx-translate/core';

/** What is known of a home, a room or a member. */
@Component({
  selector: 'homes-details',
  template: `
    <ion-list inset lines="inset">
      <ion-list-header>
        <ion-label>{{ heading }}</ion-label>
      </ion-list-header>
      @for (row of rows; track $index) {
        @if (row) {
          <ion-item>
            <ion-label>{{ row[0] | translate }}</ion-label>
            <span slot="end">{{ row[1] }}</span>
          </ion-item>
        }
      }
    </ion-list>
  `,
  imports: [IonItem, IonLabel, IonList, IonListHeader, TranslatePipe],
})
export class DetailsComponent {
  @Input({ required: true }) heading!: string;
  /** The key of each detail's name, and the detail. A row that is nothing is left out. */
  @Input({ required: true }) rows!: ([name: string, detail: string | undefined] | '' | false)[];
}
