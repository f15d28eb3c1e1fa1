import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { RoomsOfHome } from '../../../model/home';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';

/** The rooms of the current home, to be looked after. */
@Component({
  selector: 'page-display-rooms',
  templateUrl: './display-rooms.page.html',
  styleUrl: './display-rooms.page.css',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class DisplayRoomsPage implements ViewWillEnter {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  protected readonly navigation = inject(NavigationService);

  /** The current home's entry alone, or nothing. */
  protected readonly rooms = reading<RoomsOfHome[]>((ok, err) => {
    const current = this.local.getCurrentHome();
    this.data.getUserRooms((homes) => ok(homes.filter(({ home_id }) => home_id === current)), err);
  });

  constructor() {
    addIcons({ add });
  }

  /** Back from a room, or from a new one. */
  ionViewWillEnter() {
    if (this.rooms.state !== 'waiting') this.rooms.load();
  }
}
