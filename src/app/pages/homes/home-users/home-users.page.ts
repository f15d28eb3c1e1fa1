import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { memberName } from '../../../model/home';
import type { HomeMember, HomeRecord } from '../../../model/home';
import { thisScreen } from '../../../core/this-screen';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

/** Who belongs to a home, and who would like to. */
@Component({
  selector: 'page-home-users',
  templateUrl: './home-users.page.html',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class HomeUsersPage implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);

  readonly given = this.navigation.given<{ home: HomeRecord }>();
  private readonly screen = thisScreen();
  protected readonly home = this.given.home;
  protected readonly memberName = memberName;
  /** Who asks to be let in, with the id of the request. */
  protected readonly pending = reading<(HomeMember & { req: string })[]>((ok, err) =>
    this.data.getJoinRequests(
      (requests) =>
        ok(
          requests
            .filter(({ home, status }) => home._id === this.home._id && status === 'pending')
            .map(({ _id, user }) => ({ ...user, req: _id })),
        ),
      err,
    ),
  );

  protected get isPrime() {
    const { prim_user } = this.home;
    return !!prim_user && prim_user._id === this.local.getUser()._id;
  }

  ionViewWillEnter() {
    if (this.pending.state !== 'waiting') this.pending.load();
  }

  protected showPrime() {
    void this.navigation.push('PrimeUserDetailsPage', { home: this.home });
  }

  protected showOther(member: HomeMember) {
    const { _id: home, other_users } = this.home;
    const name = memberName(member);
    const state = { ...member, name, home, other: other_users!, isPrime: this.isPrime };
    void this.navigation.push('OtherUserDetailsPage', state);
  }

  protected showPending(user: HomeMember & { req: string }) {
    const other = (this.home.other_users ??= []);
    const name = memberName(user);
    void this.navigation.push('PendingUserDetailsPage', { ...user, name, other });
  }

  protected async addUser() {
    const values = await this.alerts.ask({
      title: 'HomeUsersPage.addUserTo',
      message: 'HomeUsersPage.enterDetails',
      fields: [{ name: 'user', type: 'text', placeholder: 'User Email or Phone' }],
      ok: 'common.add',
    });
    if (values) await this.add(values['user']);
  }

  private async add(user: string) {
    if (!user) return this.alerts.tell('HomeUsersPage.invalid', 'HomeUsersPage.invalidDetails');
    const reply = await this.data.ask.postAddUserToHome({ home: this.home._id, user });
    if (!reply) return;
    (this.home.other_users ??= []).push(reply.user_data);
    if (this.screen.isShown) await this.alerts.tell('HomeUsersPage.success', 'HomeUsersPage.added');
  }
}
