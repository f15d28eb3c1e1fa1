import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeMember, JoinRequestRecord } from '../../../model/home';
import { thisScreen } from '../../../core/this-screen';
import type { TextKey } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { ToastService } from '../../../services/ui/toast.service';
import { DetailsComponent } from '../shared/details.component';

interface PendingUserState extends HomeMember {
  /** The id of the request. */
  req: string;
  /** The home's own list of members. */
  other: HomeMember[];
}

/** Decides whether someone is let into a home. */
@Component({
  selector: 'page-pending-user-details',
  templateUrl: './pending-user-details.page.html',
  imports: [
    DetailsComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class PendingUserDetailsPage {
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  readonly given = inject(NavigationService).given<PendingUserState>();
  private readonly screen = thisScreen();
  protected readonly deciding = new Sending();

  protected approve() {
    const { _id, phone, name, other } = this.given;
    return this.decide('confirm', 'PendingUserDetailsPage.approved', () => {
      // Somebody may have added them by their address as well.
      if (!other.some((member) => member._id === _id)) other.push({ _id, phone, name });
    });
  }

  protected reject() {
    return this.decide('deleted', 'PendingUserDetailsPage.deleted');
  }

  private decide(status: JoinRequestRecord['status'], text: TextKey, done?: () => void) {
    return this.deciding.run(async () => {
      const reply = await this.data.ask.postApproveJoinRequest({ req_id: this.given.req, status });
      if (reply === undefined) return;
      done?.();
      void this.toasts.bottomToast_Short(this.translate.instant(text));
      await this.screen.close();
    });
  }
}
