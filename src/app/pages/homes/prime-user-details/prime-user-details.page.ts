import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import type { HomeRecord } from '../../../model/home';
import { LocalService } from '../../../services/local.service';
import { DetailsComponent } from '../shared/details.component';
import { openedWith } from '../shared/opened-with';

/** Who a home belongs to. */
@Component({
  selector: 'page-prime-user-details',
  templateUrl: './prime-user-details.page.html',
  imports: [
    DetailsComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class PrimeUserDetailsPage {
  protected readonly user = openedWith({ home: {} as HomeRecord }, 'RegisterHomePage').home.prim_user;
  protected readonly isDemo = inject(LocalService).isDemoUser();
}
