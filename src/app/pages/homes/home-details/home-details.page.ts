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
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { HomeSession } from '../../../core/home-session.service';
import { NavigationService } from '../../../core/navigation.service';
import { memberName } from '../../../model/home';
import type { HomeRecord } from '../../../model/home';
import { thisScreen } from '../../../core/this-screen';
import { textsOf } from '../../../services/texts';
import type { TextKey } from '../../../services/texts';
import { answerOf } from '../../../services/data/call-table';
import { Sending } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import type { RequestFailure } from '../../../services/data/http.service';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { DetailsComponent } from '../shared/details.component';
import { shownPlace } from '../../../shared/position';

/** One home, and all that its members can do with it. */
@Component({
  selector: 'page-home-details',
  templateUrl: './home-details.page.html',
  imports: [
    DetailsComponent,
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
    TranslatePipe,
  ],
})
export default class HomeDetailsPage implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly session = inject(HomeSession);
  private readonly store = inject(PersistentStore);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  private readonly text = textsOf('HomeDetailsPage');
  private readonly screen = thisScreen();
  private readonly sending = new Sending();
  readonly given = this.navigation.given<{ home: HomeRecord; homes: HomeRecord[] }>();
  protected readonly home = this.given.home;
  protected is_default = this.home._id === this.local.getDefaultHome();
  protected may_enter = false;
  protected place = '';

  ionViewWillEnter() {
    this.may_enter = this.home._id !== this.local.getCurrentHome();
    this.place = shownPlace(this.home);
  }

  /** What the user is among the members of a home with several. */
  protected get role(): 'prime' | 'other' | undefined {
    const { prim_user, other_users } = this.home;
    if (!prim_user || !other_users?.length) return undefined;
    return prim_user._id === this.local.getUser()._id ? 'prime' : 'other';
  }

  protected makeDefault() {
    return this.sending.run(async () => {
      const { _id, display_name } = this.home;
      if ((await this.data.ask.putEditProfile({ default_home: _id, new: false })) === undefined) return;
      this.is_default = true;
      this.local.setUser({ ...this.local.getUser(), default_home: _id });
      this.local.setDefaultHome(_id);
      this.toast(this.text('defaultChange') + display_name);
    });
  }

  protected enter() {
    return this.ask('entering', 'HomeDetailsPage.enter', async () => {
      const { _id, display_name } = this.home;
      this.may_enter = false;
      void this.store.setCacheData(this.store.CACHE_DICT.CURRENT_HOME, this.home);
      await this.session.enter(_id);
      if (this.local.getCurrentHome() === _id) this.toast(this.text('entered') + display_name);
    });
  }

  protected quit() {
    if (this.is_default && this.given.homes.length > 1)
      return this.alerts.tell('HomeDetailsPage.changeDefaultHome', 'HomeDetailsPage.changeDefaultHomeDesc');
    return this.ask('exitingHome', 'HomeDetailsPage.exit', async () => {
      if ((await this.data.ask.getQuitHome(this.home._id)) === undefined) return;
      this.toast(this.translate.instant('common.success'));
      await this.session.leave(this.home._id, 'ProfilePage');
    });
  }

  protected handOver() {
    return this.ask('changingPrimeUser', 'common.yes', async () => {
      const members = this.home.other_users!;
      const new_user = await this.alerts.choose(
        members.map((member) => ({ text: { text: memberName(member) }, value: member.email ?? '' })),
        'HomeDetailsPage.selectNewPrimeUser',
        { ok: 'common.okay' },
      );
      if (new_user === undefined) return;
      if (!new_user)
        return this.alerts.tell('HomeDetailsPage.noEmptyUser', 'HomeDetailsPage.noEmptyUserDesc');
      const reply = await this.data.ask.postChangePrimeUser({ new_user, home_id: this.home._id });
      if (reply === undefined) return;
      this.toast(this.translate.instant('common.success'));
      if (this.screen.isShown) await this.navigation.navigateRoot('ProfilePage');
    });
  }

  protected delete() {
    if (this.home._id === this.local.getDefaultHome())
      return this.alerts.tell('HomeDetailsPage.cannot', 'HomeDetailsPage.deleteDefault');
    const question = {
      title: 'HomeDetailsPage.deleteHome',
      message: 'HomeDetailsPage.deleteText',
      ok: 'common.delete',
    } as const;
    return this.sending.run(async () => {
      if (!(await this.alerts.confirm(question))) return;
      const reply = await answerOf(
        (ok, err) => this.data.postDeleteHome({ home: this.home._id }, ok, err, { silent: true }),
        (failure) => this.tellWhyNotDeleted(failure),
      );
      if (reply === undefined) return;
      this.toast(this.text('deleted'));
      await this.session.leave(this.home._id, 'ProfilePage', { select: 'homes' });
    });
  }

  /** Does what the user is sure of, once. */
  private ask(
    about: 'entering' | 'exitingHome' | 'changingPrimeUser',
    ok: TextKey,
    act: () => Promise<void>,
  ) {
    return this.sending.run(async () => {
      const question = { title: 'HomeDetailsPage.sure', message: `HomeDetailsPage.${about}`, ok } as const;
      if (await this.alerts.confirm(question)) await act();
    });
  }

  private tellWhyNotDeleted({ status, error }: RequestFailure) {
    if (status === 403) return void this.alerts.tell('HomeDetailsPage.cannot', 'HomeDetailsPage.noPrime');
    const { head, message, err } = Object(error) as Record<string, string | undefined>;
    const [title, text] = [head || `${this.translate.instant('common.sorry')}!!`, message || err];
    void this.alerts.tell({ text: title }, text ? { text } : 'common.unknownError');
  }

  private toast = (message: string) => void this.toasts.bottomToast_Short(message);
}
