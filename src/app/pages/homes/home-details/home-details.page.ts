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
import type { HomeRecord } from '../../../model/home';
import { DataService } from '../../../services/data/data.service';
import type { RequestFailure } from '../../../services/data/http.service';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { DetailsComponent } from '../shared/details.component';
import { openedWith } from '../shared/opened-with';
import { shownPlace } from '../../../shared/position';

/** One home, and all that its members can do with it. */
@Component({
  selector: 'page-home-details',
  templateUrl: './home-details.page.html',
  styleUrl: './home-details.page.css',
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
export class HomeDetailsPage implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly session = inject(HomeSession);
  private readonly store = inject(PersistentStore);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  private readonly opened = openedWith(
    { home: { display_name: '' } as HomeRecord, homes: [] as HomeRecord[] },
    'RegisterHomePage',
  );
  protected readonly home = this.opened.home;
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
    const { _id, display_name } = this.home;
    this.data.putEditProfile({ default_home: _id, new: false }, () => {
      this.is_default = true;
      this.local.setUser({ ...this.local.getUser(), default_home: _id });
      this.local.setDefaultHome(_id);
      this.toast(this.text('defaultChange') + display_name);
    });
  }

  protected enter() {
    this.confirm('sure', 'entering', this.text('enter'), async () => {
      const { _id, display_name } = this.home;
      this.may_enter = false;
      void this.store.setCacheData(this.store.CACHE_DICT.CURRENT_HOME, this.home);
      await this.session.enter(_id);
      if (this.local.getCurrentHome() === _id) this.toast(this.text('entered') + display_name);
    });
  }

  protected quit() {
    if (this.is_default && this.opened.homes.length > 1) {
      return this.alert('changeDefaultHome', 'changeDefaultHomeDesc');
    }
    this.confirm('sure', 'exitingHome', this.text('exit'), () =>
      this.data.getQuitHome(this.home._id, () => {
        this.forgetHome();
        if (this.is_default) void this.navigation.navigateRoot('SetupPage');
        else void this.session.enter(this.local.getDefaultHome()!, 'ProfilePage');
        this.toast(this.translate.instant('common.success'));
      }),
    );
  }

  protected handOver() {
    this.confirm('sure', 'changingPrimeUser', this.translate.instant('common.yes'), async () => {
      const new_user = await this.alerts.showChoice(
        this.text('selectNewPrimeUser'),
        this.home.other_users!.map(({ name = '', email = '' }) => ({ label: name, value: email })),
        undefined,
        this.translate.instant('common.cancel'),
        this.translate.instant('common.okay'),
      );
      if (new_user === undefined) return;
      if (!new_user) return this.alert('noEmptyUser', 'noEmptyUserDesc');
      this.data.postChangePrimeUser({ new_user, home_id: this.home._id }, () => {
        void this.navigation.navigateRoot('ProfilePage');
        this.toast(this.translate.instant('common.success'));
      });
    });
  }

  protected delete() {
    if (this.home._id === this.local.getDefaultHome()) return this.alert('cannot', 'deleteDefault');
    this.confirm('deleteHome', 'deleteText', this.translate.instant('common.delete'), () =>
      this.data.postDeleteHome(
        { home: this.home._id },
        () => {
          this.forgetHome();
          void this.session.enter(this.local.getDefaultHome()!, 'ProfilePage', { select: 'homes' });
          this.toast(this.text('deleted'));
        },
        (failure) => this.tellWhyNotDeleted(failure),
        { silent: true },
      ),
    );
  }

  private tellWhyNotDeleted({ status, error }: RequestFailure) {
    if (status === 403) return this.alert('cannot', 'noPrime');
    const { head, message, err } = Object(error) as Record<string, string | undefined>;
    void this.alerts.showAlert(
      head || `${this.translate.instant('common.sorry')}!!`,
      message || err || this.translate.instant('common.unknownError'),
    );
  }

  /** The next start must not lead into a home that the user has left. */
  private forgetHome() {
    const user = this.local.getUser();
    this.local.setUser({ ...user, homes: user.homes?.filter((home) => home !== this.home._id) });
  }

  private confirm(header: string, message: string, okText: string, ok: () => unknown) {
    const cancelText = this.translate.instant('common.cancel');
    const cancel = () => undefined;
    void this.alerts.showConfirm(this.text(header), this.text(message), cancelText, okText, cancel, ok);
  }

  private alert(header: string, message: string) {
    void this.alerts.showAlert(this.text(header), this.text(message));
  }

  private toast = (message: string) => void this.toasts.bottomToast_Short(message);
  private text = (key: string) => this.translate.instant(`HomeDetailsPage.${key}`) as string;
}
