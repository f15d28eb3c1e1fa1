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
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeMember, HomeRecord } from '../../../model/home';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { openedWith } from '../shared/opened-with';

/** Who belongs to a home, and who would like to. */
@Component({
  selector: 'page-home-users',
  templateUrl: './home-users.page.html',
  styleUrl: '../shared/actions.css',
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
    TranslatePipe,
  ],
})
export class HomeUsersPage implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  protected readonly home = openedWith({ home: {} as HomeRecord }, 'RegisterHomePage').home;
  /** Who asks to be let in, with the id of the request. */
  protected pending: (HomeMember & { req: string })[] = [];

  protected get isPrime() {
    const { prim_user } = this.home;
    return !!prim_user && prim_user._id === this.local.getUser()._id;
  }

  ionViewWillEnter() {
    this.data.getJoinRequests((requests) => {
      this.pending = requests
        .filter(({ home, status }) => home._id === this.home._id && status === 'pending')
        .map(({ _id, user }) => ({ ...user, req: _id }));
    });
  }

  protected showPrime() {
    void this.navigation.push('PrimeUserDetailsPage', { home: this.home });
  }

  protected showOther({ name, phone, email, _id }: HomeMember, ind: number) {
    const { _id: home, other_users: other, prim_user } = this.home;
    const prim_email = prim_user?.email;
    const state = { name, phone, email, _id, home, other, ind, prim_email };
    void this.navigation.push('OtherUserDetailsPage', state);
  }

  protected showPending({ _id, name, phone, req }: HomeMember & { req: string }) {
    const other = (this.home.other_users ??= []);
    void this.navigation.push('PendingUserDetailsPage', { _id, name, phone, req, data: this.pending, other });
  }

  protected addUser() {
    void this.alerts.showPrompt(
      this.text('addUserTo'),
      this.text('enterDetails'),
      [{ name: 'user', type: 'text', placeholder: 'User Email or Phone' }],
      this.translate.instant('common.cancel'),
      () => undefined,
      this.translate.instant('common.add'),
      ({ user }) => this.add(user),
    );
  }

  private add(user: string) {
    if (!user) return void this.alerts.showAlert(this.text('invalid'), this.text('invalidDetails'));
    this.data.postAddUserToHome({ home: this.home._id, user }, ({ user_data }) => {
      (this.home.other_users ??= []).push(user_data);
      void this.alerts.showAlert(this.text('success'), this.text('added'));
    });
  }

  private text = (key: string) => this.translate.instant(`HomeUsersPage.${key}`) as string;
}
