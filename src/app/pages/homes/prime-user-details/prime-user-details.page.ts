import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { memberName } from '../../../model/home';
import type { HomeRecord } from '../../../model/home';
import { NavigationService } from '../../../core/navigation.service';
import { LocalService } from '../../../services/local.service';
import { DetailsComponent } from '../shared/details.component';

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
export default class PrimeUserDetailsPage {
  readonly given = inject(NavigationService).given<{ home: HomeRecord }>();
  protected readonly user = this.given.home.prim_user;
  protected readonly name = this.user && memberName(this.user);
  protected readonly isDemo = inject(LocalService).isDemoUser();
}
