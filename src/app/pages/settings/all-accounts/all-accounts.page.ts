import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { Consts } from '../../../model/consts';
import { MetaService } from '../../../services/meta.service';
import { AlertService } from '../../../services/ui/alert.service';
import { goToAnyUrl } from '../../../services/web-links';
import { Sending, SendsDirective } from '../../../shared/sending/sending';

/** The voice assistants that the account works with. */
@Component({
  selector: 'page-all-accounts',
  templateUrl: './all-accounts.page.html',
  styleUrl: './all-accounts.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class AllAccountsPage {
  private readonly alerts = inject(AlertService);
  private readonly meta = inject(MetaService);
  private readonly screen = thisScreen();
  protected readonly navigation = inject(NavigationService);

  protected readonly google_home_link = Consts.google_home_link;
  protected readonly asking = new Sending();

  protected goToGoogle() {
    if (this.google_home_link) goToAnyUrl(this.google_home_link);
    else void this.navigation.open('SettingsGooglePage');
  }

  protected goToGoogleDeepLink() {
    return this.asking.run(async () => {
      const partner = await this.meta.getMetaService('PARTNER_META');
      if (!this.screen.isShown) return;
      if (partner !== -1 && partner?.google_home_deep_link) goToAnyUrl(partner.google_home_deep_link);
      else void this.alerts.tell('AllAccountsPage.googleLinkHead', 'AllAccountsPage.googleLinkDesc');
    });
  }
}
