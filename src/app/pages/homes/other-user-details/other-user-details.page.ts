import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeMember } from '../../../model/home';
import { thisScreen } from '../../../core/this-screen';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { DetailsComponent } from '../shared/details.component';

interface OtherUserState extends HomeMember {
  /** The id of the home. */
  home: string;
  /** The home's own list of members. */
  other: HomeMember[];
  /** Whether the user may remove the member. */
  isPrime: boolean;
}

/** One member of a home, whom its primary user can remove. */
@Component({
  selector: 'page-other-user-details',
  templateUrl: './other-user-details.page.html',
  imports: [
    DetailsComponent,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class OtherUserDetailsPage {
  private readonly data = inject(DataService);

  readonly given = inject(NavigationService).given<OtherUserState>();
  private readonly screen = thisScreen();
  protected readonly removing = new Sending();

  protected remove() {
    const { _id, home, other } = this.given;
    return this.removing.run(async () => {
      const options = { loader: false, silent: true };
      if ((await this.data.ask.postRemoveUser({ user: _id, home }, options)) === undefined) return;
      other.splice(0, Infinity, ...other.filter((member) => member._id !== _id));
      await this.screen.close();
    });
  }
}
