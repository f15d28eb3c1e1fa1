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
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { personAddOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeRecord } from '../../../model/home';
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
    TranslatePipe,
  ],
})
export class JoinHomeSearchPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  protected text = '';
  protected homes?: HomeRecord[];
  protected readonly joined = new Set<string>();
  protected readonly sent = new Set<string>();

  constructor() {
    addIcons({ 'person-add-outline': personAddOutline });
  }

  protected search() {
    if (!this.text) return;
    this.data.getSearchHome(
      this.text,
      ({ home_data = [], own_or_joined_home = [], joine_request_data = [] }) => {
        for (const { _id } of own_or_joined_home) this.joined.add(_id);
        for (const { home } of joine_request_data) this.sent.add(home);
        this.homes = home_data;
      },
      () => (this.homes = undefined),
    );
  }

  protected request({ _id }: HomeRecord) {
    this.data.postJoinRequest({ home: _id }, () => {
      this.sent.add(_id);
      void this.alerts.showAlert(
        this.translate.instant('JoinHomeSearchPage.reqSend'),
        this.translate.instant('JoinHomeSearchPage.prime'),
      );
    });
  }
}
