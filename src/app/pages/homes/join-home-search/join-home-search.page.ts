import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { personAddOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { HomeRecord } from '../../../model/home';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';

/** Finds someone's homes and asks to be let into one. */
@Component({
  selector: 'page-join-home-search',
  templateUrl: './join-home-search.page.html',
  styleUrl: './join-home-search.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class JoinHomeSearchPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  readonly screen = thisScreen();
  protected readonly searching = new Sending();
  protected readonly requesting = new Sending();

  protected text = '';
  protected homes?: HomeRecord[] | null;
  protected readonly joined = new Set<string>();
  protected readonly sent = new Set<string>();

  constructor() {
    addIcons({ 'person-add-outline': personAddOutline });
  }

  protected search() {
    if (!this.text) return;
    void this.searching.run(async () => {
      const found = await this.data.ask.getSearchHome(this.text);
      const { home_data = [], own_or_joined_home = [], joine_request_data = [] } = found ?? {};
      for (const { _id } of own_or_joined_home) this.joined.add(_id);
      for (const { home } of joine_request_data) this.sent.add(home);
      this.homes = found && home_data;
    });
  }

  protected request({ _id }: HomeRecord) {
    return this.requesting.run(async () => {
      if ((await this.data.ask.postJoinRequest({ home: _id })) === undefined) return;
      this.sent.add(_id);
      if (this.screen.isOpen)
        await this.alerts.tell('JoinHomeSearchPage.reqSend', 'JoinHomeSearchPage.prime');
    });
  }
}
