import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonNote } from '@ionic/angular/ion-note';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addCircleOutline, peopleOutline, radioButtonOn } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeRecord } from '../../../model/home';
import { reading, renewOnReturn } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';

/** The homes that the user belongs to, and the ways to one more. */
@Component({
  selector: 'page-registerHome',
  templateUrl: './register-home.page.html',
  styleUrl: './register-home.page.css',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonNote,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class RegisterHomePage {
  private readonly data = inject(DataService);
  private readonly store = inject(PersistentStore);
  protected readonly local = inject(LocalService);
  protected readonly navigation = inject(NavigationService);

  /** The opener's own list is to hold the same homes. */
  readonly given = this.navigation.state<{ home: HomeRecord[] }>();
  protected readonly homes = reading<HomeRecord[]>((ok, err, options) =>
    this.data.getUserHomes(
      (homes) => {
        this.take(homes);
        ok(homes);
      },
      err,
      options,
    ),
  );

  constructor() {
    addIcons({
      'add-circle-outline': addCircleOutline,
      'people-outline': peopleOutline,
      'radio-button-on': radioButtonOn,
    });
    renewOnReturn(this.homes);
  }

  private take(homes: HomeRecord[]) {
    if (homes.length === 1 && !this.local.getCurrentHome()) {
      this.local.setCurrentHome(homes[0]._id);
      void this.store.setCacheData(this.store.CACHE_DICT.CURRENT_HOME, homes[0]);
    }
    for (const home of homes) {
      home.isDefault = !!home.isDefault;
      if (home.isDefault) this.local.setDefaultHome(home._id);
    }
    // Another member may have let the user into one since the sign-in.
    this.local.setUser({ ...this.local.getUser(), homes: homes.map(({ _id }) => _id) });
    this.given.home?.splice(0, Infinity, ...homes);
  }
}
