import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeMember } from '../../../model/home';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { DetailsComponent } from '../shared/details.component';
import { openedWith } from '../shared/opened-with';

interface OtherUserState extends HomeMember {
  /** The id of the home. */
  home: string;
  /** The home's own list, in which the member stands at `ind`. */
  other: HomeMember[];
  ind: number;
  prim_email?: string;
}

/** One member of a home, whom its primary user can remove. */
@Component({
  selector: 'page-other-user-details',
  templateUrl: './other-user-details.page.html',
  styleUrl: '../shared/actions.css',
  imports: [
    DetailsComponent,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class OtherUserDetailsPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly me = inject(LocalService).getUser();

  protected readonly user = openedWith<OtherUserState>({ home: '', other: [], ind: 0 }, 'RegisterHomePage');
  protected readonly isPrime = !!this.me.email && this.me.email === this.user.prim_email;
  protected removing = false;

  protected remove() {
    const { _id, home, other, ind } = this.user;
    this.removing = true;
    this.data.postRemoveUser(
      { user: _id, home },
      () => {
        other.splice(ind, 1);
        void this.navigation.pop();
      },
      () => (this.removing = false),
      { loader: false, silent: true },
    );
  }
}
