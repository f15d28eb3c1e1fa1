import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { SignOut } from '../../../core/sign-in/sign-out.service';
import { build } from '../../../model/build-settings';
import type { LoginReply } from '../../../model/user';
import { disconnectGoogle } from '../../../native/google-sign-in';
import { thisScreen } from '../../../core/this-screen';
import { Sending } from '../../../shared/sending/sending';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { ErrorReporter } from '../../../services/error-reporter.service';
import { GeoFenceService } from '../../../services/geo-fence.service';
import { TyService } from '../../../services/links/ty.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';

/** Where a user stays who belongs to no home yet. */
@Component({
  selector: 'page-setup',
  templateUrl: './setup.page.html',
  styleUrl: './setup.page.css',
  imports: [IonContent, TranslatePipe],
})
export default class SetupPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly fences = inject(GeoFenceService);
  private readonly local = inject(LocalService);
  private readonly reporter = inject(ErrorReporter);
  private readonly signOut = inject(SignOut);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  private readonly ty = inject(TyService);
  protected readonly navigation = inject(NavigationService);

  private readonly screen = thisScreen();
  protected readonly checking = new Sending();
  protected readonly pictures = pictures();
  protected slide = 0;

  protected slideAt = ({ scrollLeft, clientWidth }: Element) =>
    Math.abs(Math.round(scrollLeft / clientWidth));

  protected createHome() {
    void this.navigation.push('CreateHomePage_X', { from_setup: true });
  }

  /** New tokens tell of a home that the user was let into meanwhile. */
  protected checkForHomes() {
    return this.checking.run(async () => {
      const tell = () => void this.toasts.topToast_Short(this.translate.instant('common.someErrorOccurred'));
      const reply = await answerOf<Partial<LoginReply>>((ok, err) => this.data.tryRelogin(ok, err), tell);
      if (reply && this.screen.isShown) await this.enterHome(reply);
    });
  }

  protected async logout() {
    if (!(await this.alerts.confirm({ title: 'common.confirmLogout', ok: 'common.logout' }))) return;
    const login = this.local.getUserLoginObject();
    if (login && login.type === 'google') disconnectGoogle().catch(() => undefined);
    await this.signOut.signOut();
  }

  private async enterHome({ user }: Partial<LoginReply>) {
    if (!user) {
      void this.toasts.topToast_Short(this.translate.instant('SetupPage.error'));
      this.reporter.handleManualError('MLG0', 4);
      return void this.signOut.leave();
    }
    const { default_home, homes = [] } = user;
    if (!homes.length) return void this.toasts.topToast_Short(this.translate.instant('SetupPage.noHomes'));
    if (!default_home) {
      this.data.putEditProfile({ default_home: homes[0] });
      this.local.setDefaultHome(homes[0]);
    }
    this.local.setCurrentHome(default_home || homes[0]);
    void this.ty.changeHome();
    await this.navigation.navigateRoot('TabsPage');
    void this.fences.initialize(true, true);
  }
}

/** A partner's pictures have a background of their own, which must fit the theme. */
function pictures() {
  const isLight = () =>
    Number(getComputedStyle(document.body).getPropertyValue('--light-theme').trim()) === 1;
  const kind = build.partner ? `${isLight() ? '-light' : ''}.jpg` : '.png';
  return { newHome: `assets/img/new-home-bg${kind}`, joinHome: `assets/img/join-home-bg${kind}` };
}
