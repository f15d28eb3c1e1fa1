import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Platform } from '../../native/platform';
import { push } from '../../native/push';
import type { LoginReply, UserLoginObject } from '../../model/user';
import { DataService } from '../../services/data/data.service';
import { ErrorReporter } from '../../services/error-reporter.service';
import { GeoFenceService } from '../../services/geo-fence.service';
import { TyService } from '../../services/links/ty.service';
import { LocalService } from '../../services/local.service';
import { ToastService } from '../../services/ui/toast.service';
import { NavigationService } from '../navigation.service';
import { PushNotifications } from '../push-notifications.service';

/** The way from the backend's "yes" into the app, the same for every kind of sign-in. */
@Injectable({ providedIn: 'root' })
export class SignIn {
  private readonly data = inject(DataService);
  private readonly fences = inject(GeoFenceService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly platform = inject(Platform);
  private readonly push = inject(PushNotifications);
  private readonly reporter = inject(ErrorReporter);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  private readonly ty = inject(TyService);

  /** `request` is what the user signed in with; nothing secret of it is kept. */
  async afterLogin(reply: LoginReply, request: UserLoginObject): Promise<void> {
    void this.push.setExternalUserId(reply.user._id, reply.token);
    if (!(await this.keepTokens(reply))) return;
    const { email, phone, loginType, partner } = request;
    const login = { email, phone, loginType, partner };
    this.local.setUserLoginObject(login);
    this.reporter.initUserData();
    await this.enter(reply, login);
  }

  /** A sign-in that an older version of the app had stored with its password. */
  async afterStoredLogin(reply: LoginReply, login: UserLoginObject): Promise<void> {
    const { _id } = reply.user;
    if (_id && this.platform.name !== 'mobileweb') push.setExternalUserId({ id: _id }).catch(() => undefined);
    if (await this.keepTokens(reply)) await this.enter(reply, login);
  }

  /** False when the phone can't keep them: then the user is back at the sign-in screen and knows. */
  async keepTokens({ token, refresh_token, user }: LoginReply): Promise<boolean> {
    // First: the way into the app is barred for a token without its user, and one may be on it already.
    this.local.setUser({ ...user, homes: user.homes ?? [] });
    try {
      await this.local.setToken(token);
      await this.local.setRefreshToken(refresh_token);
    } catch (error) {
      console.warn('The tokens were not kept', error);
      this.local.setUser({});
      void this.navigation.navigateRoot('LoginPage');
      void this.toasts.bottomToast_Short(`${this.translate.instant('LoginPage.tokenError')}ELTE001`);
      return false;
    }
    return true;
  }

  private async enter(
    { token, user: { homes = [], default_home } }: LoginReply,
    login: UserLoginObject,
  ): Promise<void> {
    // Whoever is let into a home later on has the phone act there, too.
    void this.fences.setItem({ token }, { user: login });
    if (!homes.length) return void this.navigation.navigateRoot('SetupPage');
    if (!default_home || !homes.includes(default_home)) {
      this.local.setDefaultHome(homes[0]);
      this.local.setCurrentHome(homes[0]);
      this.data.putEditProfile({ default_home: homes[0] });
    }
    this.local.setInternetStatus('online');
    // Whoever needs the cameras signs in there again.
    this.ty.login().catch(() => undefined);
    await this.navigation.navigateRoot('TabsPage');
    void this.fences.initialize(true, true);
  }
}
