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
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, warning } from 'ionicons/icons';
import { HomeSession } from '../../../core/home-session.service';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeRecord } from '../../../model/home';
import type { IrAppliance } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { NewRemote } from '../create-ir-app/new-remote.service';

/** The remotes of a home, to be looked after. Without being told which, of the current one. */
@Component({
  selector: 'page-display-ir-apps',
  templateUrl: './display-ir-apps.page.html',
  styleUrls: ['../blasters/forms.css', './display-ir-apps.page.css'],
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
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class DisplayIrAppsPage implements ViewWillEnter {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly newRemote = inject(NewRemote);
  private readonly session = inject(HomeSession);
  private readonly store = inject(PersistentStore);
  protected readonly navigation = inject(NavigationService);

  private readonly state = this.navigation.state<{ home: Partial<HomeRecord>; homeName: string }>();
  protected readonly home = this.state.home ?? {
    _id: this.local.getCurrentHome(),
    display_name: this.session.home_name,
  };
  protected readonly homeName = this.state.homeName ?? this.home.display_name;
  protected readonly isDemo = this.local.isDemoUser();
  protected appliances: IrAppliance[] = [];
  protected isWaiting = true;
  /** Until the backend has answered, or not, for the first time. */
  protected isFirstLoad = true;

  constructor() {
    addIcons({ add, warning });
    void this.getRemotesFromCache();
  }

  ionViewWillEnter() {
    this.getRemotesFromServer();
  }

  protected goToIrDetails(appliance: IrAppliance) {
    void this.navigation.push('IrAppDetailsPage', { appliance, home: this.home });
  }

  protected addIrAppliance() {
    this.newRemote.start(this.home._id);
  }

  private getRemotesFromServer() {
    this.isWaiting = true;
    const end = () => (this.isWaiting = this.isFirstLoad = false);
    this.data.getIrAppliances(
      this.home._id,
      ({ appliances }) => {
        end();
        this.appliances = appliances;
        this.store
          .setCacheData(this.store.CACHE_DICT.REMOTES_LIST, { [this.cacheKey]: appliances })
          .catch((error) => console.warn('The remotes were not kept', error));
      },
      end,
    );
  }

  private async getRemotesFromCache(): Promise<void> {
    const { REMOTES_LIST } = this.store.CACHE_DICT;
    const lists = await this.store
      .getCacheData<Record<string, IrAppliance[]>>(REMOTES_LIST)
      .catch(() => null);
    const list = lists?.[this.cacheKey];
    if (!list || !this.isFirstLoad) return;
    this.appliances = list;
    this.isWaiting = false;
  }

  private get cacheKey() {
    return `remotes_${this.home._id}`;
  }
}
