import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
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
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, warning } from 'ionicons/icons';
import { HomeSession } from '../../../core/home-session.service';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeRecord } from '../../../model/home';
import type { IrAppliance, IrAppliances } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { reading, renewOnReturn } from '../../../services/data/reading';
import type { Err } from '../../../services/data/requests';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SendsDirective } from '../../../shared/sending/sending';
import { NewRemote } from '../create-ir-app/new-remote.service';

/** The remotes of a home, to be looked after. Without being told which, of the current one. */
@Component({
  selector: 'page-display-ir-apps',
  templateUrl: './display-ir-apps.page.html',
  styleUrl: './display-ir-apps.page.css',
  imports: [
    IonBackButton,
    IonButton,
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
    SendsDirective,
    TranslatePipe,
  ],
  providers: [NewRemote],
})
export default class DisplayIrAppsPage {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly session = inject(HomeSession);
  private readonly store = inject(PersistentStore);
  protected readonly navigation = inject(NavigationService);
  protected readonly newRemote = inject(NewRemote);

  readonly given = this.navigation.state<{ home: Partial<HomeRecord>; homeName: string }>();
  protected readonly home: Partial<HomeRecord> = { _id: this.local.getCurrentHome(), ...this.given.home };
  protected readonly isDemo = this.local.isDemoUser();
  protected readonly appliances = reading<IrAppliance[]>((ok, err, options) => {
    const end = () => (this.isWaiting = false);
    this.isWaiting = true;
    const take = ({ appliances }: IrAppliances) => {
      end();
      ok(appliances);
      // The answer to an earlier question can come last.
      if (this.appliances.value !== appliances) return;
      this.store
        .setCacheData(this.store.CACHE_DICT.REMOTES_LIST, { [this.cacheKey]: appliances })
        .catch((error) => console.warn('The remotes were not kept', error));
    };
    const fail: Err = (failure) => {
      end();
      err(failure);
    };
    this.data.getIrAppliances(this.home._id, take, fail, false, options);
  });
  /** What the phone kept of the last visit. */
  protected kept?: IrAppliance[];
  protected isWaiting = true;

  constructor() {
    addIcons({ add, warning });
    renewOnReturn(this.appliances);
    void this.store
      .getCacheData<Record<string, IrAppliance[]>>(this.store.CACHE_DICT.REMOTES_LIST)
      .then((lists) => (this.kept = lists?.[this.cacheKey]))
      .catch(() => undefined);
  }

  protected get homeName() {
    return this.given.homeName ?? this.home.display_name ?? this.session.home_name;
  }

  protected goToIrDetails(appliance: IrAppliance) {
    const home = { ...this.home, display_name: this.homeName };
    void this.navigation.push('IrAppDetailsPage', { appliance, home });
  }

  private get cacheKey() {
    return `remotes_${this.home._id}`;
  }
}
