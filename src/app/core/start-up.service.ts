import { Injectable, Injector, NgZone, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { delay, filter, take } from 'rxjs';
import { brandFlags, build } from '../model/build-settings';
import type { DeviceAction } from '../model/device';
import { appFlip } from '../native/app-flip';
import { discovery, network } from '../native/network';
import type { DiscoveredService } from '../native/network';
import { Platform } from '../native/platform';
import { splashScreen, statusBar } from '../native/screen';
import type { SiriShortcut } from '../native/siri-shortcuts';
import { hotCode } from '../native/updates';
import type { HotCodeStatus } from '../native/updates';
import type { UserLoginObject } from '../model/user';
import { AnalyticsService } from '../services/analytics.service';
import { DataService } from '../services/data/data.service';
import { ErrorReporter } from '../services/error-reporter.service';
import { EventsService } from '../services/events.service';
import { GeoFenceService } from '../services/geo-fence.service';
import { LanguageService } from '../services/language.service';
import { NfcService } from '../services/links/nfc.service';
import { TyService } from '../services/links/ty.service';
import { LocalService } from '../services/local.service';
import { MetaService } from '../services/meta.service';
import { SiriShortcutsService } from '../services/siri-shortcuts.service';
import { OfflineBuffer } from '../services/store/offline-buffer.service';
import { TrackingPermissionService } from '../services/tracking-permission.service';
import { AlertService } from '../services/ui/alert.service';
import { Overlays } from '../services/ui/overlays';
import { ToastService } from '../services/ui/toast.service';
import { goToStore } from '../services/web-links';
import { NavigationService, STAYS } from './navigation.service';
import { PushNotifications } from './push-notifications.service';
import { AccountFailure } from './sign-in/account-failure';
import { SignIn } from './sign-in/sign-in.service';
import { SignOut } from './sign-in/sign-out.service';
import { TagReader } from './tag-reader.service';

const HOT_CODE_STEPS: Partial<Record<HotCodeStatus, string>> = {
  UP_TO_DATE: 'Hot Deploy - No new updates',
  CHECKING_FOR_UPDATE: 'Checking for update.',
  DOWNLOADING_PACKAGE: 'Downloading package.',
  INSTALLING_UPDATE: 'Installing update',
};

/** What the app does when it starts, and whenever it finds or loses the network. One missing facility stops nothing. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly accountFailure = inject(AccountFailure);
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly buffer = inject(OfflineBuffer);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly fences = inject(GeoFenceService);
  private readonly injector = inject(Injector);
  private readonly languages = inject(LanguageService);
  private readonly local = inject(LocalService);
  private readonly meta = inject(MetaService);
  private readonly navigation = inject(NavigationService);
  private readonly nfc = inject(NfcService);
  private readonly overlays = inject(Overlays);
  private readonly platform = inject(Platform);
  private readonly push = inject(PushNotifications);
  private readonly reporter = inject(ErrorReporter);
  private readonly router = inject(Router);
  private readonly signIn = inject(SignIn);
  private readonly signOut = inject(SignOut);
  private readonly siri = inject(SiriShortcutsService);
  private readonly tags = inject(TagReader);
  private readonly toasts = inject(ToastService);
  private readonly tracking = inject(TrackingPermissionService);
  private readonly translate = inject(TranslateService);
  private readonly ty = inject(TyService);
  private readonly zone = inject(NgZone);
  private discovering?: Promise<unknown>;
  private isOfflinePageOpen = false;

  run() {
    this.local.setInternetStatus('online');
    void this.languages.setLanguageFromPrefs();
    void this.data.ping();
    this.events.subscribe('relogin', (isSignedIn) => isSignedIn === false && this.signOut.expire());
    this.moveStoredLogin();
    this.local
      .storeTokensInVar()
      .catch(() => undefined)
      .then(() => this.whenReady());
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        take(1),
        delay(1000),
      )
      .subscribe(() => this.whenShown());
  }

  /** What the first screen needs, or whoever opened the app for something. None waits for another. */
  private whenReady() {
    this.platform.resumed.subscribe(() => this.resume());
    if (this.platform.isAndroid) {
      attempt('channel for notifications', this.nfc.createNotificationChannel());
      // With nobody signed in, what the sign-out couldn't take from the phone goes now.
      void this.fences.initialize(!this.local.getToken());
      attempt('account link', this.initAppFlip());
      attempt('tags', this.tags.initNFC());
    }
    attempt('splash screen', splashScreen.hide());
    attempt('status bar', statusBar.show());
    this.events.subscribe('__DSACtion', (action) => this.runShortcut(action));
    this.reporter.initUserData();
    this.events.subscribe('qevo_internet', (status) => this.followInternet(status));
    attempt('network', this.watchNetwork());
    if (this.platform.name !== 'mobileweb') attempt('notifications', this.push.initiateNotifications());
    void this.ty.answerDoorbells();
    void this.siri.handleAction();
    if (this.platform.isIos) this.tracking.init(20_000);
  }

  /** What would only hold up the first screen. */
  private whenShown() {
    if (!build.partner)
      this.checkForUpdate().catch((error) => console.warn('error in getMetaService', error));
    attempt('cameras', this.ty.initHome());
    attempt('update of the code', this.hotDeployCheck());
    attempt('analytics', this.analytics.init());
    this.flushBuffer();
    attempt('discovery', this.discover());
    attempt('code of messages', this.overlays.prepare());
  }

  private async checkForUpdate() {
    const answer = await this.meta.getMetaService('APP_UPDATE');
    if (answer === -1) return;
    const isFixed = { backdropDismiss: false, cssClass: STAYS };
    if (answer.meta_data.server_maintenance === 1) {
      await this.navigation.open('UpdatePage', { server_maintenance: true }, isFixed);
    } else if (answer.update_available && answer.mandatory === 1) {
      await this.navigation.open('UpdatePage', {}, isFixed);
    } else if (answer.update_available) {
      const isWanted = await this.alerts.confirm({
        title: { text: 'App Update Available' },
        message: { text: 'New update for QEVO Application is available on the store' },
        cancel: { text: 'Cancel' },
        ok: { text: 'Update' },
      });
      if (isWanted) goToStore(this.platform);
    }
  }

  /** Older versions kept the password of the last sign-in: it serves once more, for tokens, and is gone. */
  private moveStoredLogin() {
    const stored = this.local.getUserLoginObject() as (UserLoginObject & { password?: string }) | null;
    if (!stored?.email || !stored.password) return;
    const { password, ...login } = stored;
    this.local.setUserLoginObject(login);
    this.data.postLogin(
      { ...login, password },
      (reply) => {
        if (reply.refresh_token) this.local.setUserLoginObject('');
        void this.signIn.afterStoredLogin(reply, login);
      },
      this.accountFailure.tell,
    );
  }

  private async hotDeployCheck() {
    if (brandFlags().enable_hot !== true || !build.hot_code_public_key) return;
    const text = (key: string) => this.translate.instant(`common.${key}`);
    const log = ({ status }: { status: HotCodeStatus }) =>
      HOT_CODE_STEPS[status] && console.info(HOT_CODE_STEPS[status]);
    await hotCode.addListener('status', log);
    await hotCode.addListener('progress', ({ received, total }: { received: number; total: number }) =>
      console.info(`Downloading ${Math.floor((100 * received) / total)}%`),
    );
    const result = await hotCode.sync({
      publicKey: build.hot_code_public_key,
      dialog: {
        mandatoryUpdateMessage: text('mandatoryUpdateAvailable'),
        optionalUpdateMessage: text('updateAvailableDesc'),
        updateTitle: text('updateAvailable'),
        optionalInstallButtonLabel: text('update'),
        optionalIgnoreButtonLabel: text('later'),
        mandatoryContinueButtonLabel: text('okay'),
        appendReleaseDescription: true,
      },
    });
    log(result);
    if (result.status === 'UPDATE_INSTALLED') void this.toasts.bottomToast_Long(text('hotDeploySuccess'));
  }

  /** A switch or a scene that the phone's own shortcuts ask for. */
  private async runShortcut({ type, payload, successTxt = '' }: SiriShortcut['userInfo']): Promise<void> {
    const tell = () => this.alerts.tell({ text: 'Success' }, { text: successTxt });
    if (type === 'scene') this.data.postTriggerScene(payload, tell);
    if (type !== 'switchAction') return;
    // Few start the app this way: the first load does without it.
    const { SwitchCommands } = await import('../services/commands/switch-commands.service');
    if (await this.injector.get(SwitchCommands).carryOut(payload as DeviceAction)) void tell();
  }

  private followInternet(status: string) {
    if (this.local.getShouldNotShowDeviceOfflinePage()) return;
    if (status === 'online') this.flushBuffer();
    if (status === 'offline') void this.showOfflinePage();
    if (status === 'go_offline') void this.navigation.navigateRoot('TabsPage');
  }

  private async showOfflinePage() {
    if (this.isOfflinePageOpen) return;
    this.isOfflinePageOpen = true;
    await this.navigation.open('OfflinePage', {}, { backdropDismiss: false });
    this.isOfflinePageOpen = false;
  }

  private resume() {
    console.info('RESUME');
    if (this.platform.isIos)
      setTimeout(() => {
        void this.siri.handleAction();
        this.events.publish('__entered_home', {});
      });
    this.events.publish('__resumed', {});
    if (this.platform.name !== 'mobileweb') attempt('video call', this.push.registerForVideoStreamEvents());
    if (this.platform.isAndroid) attempt('tags', this.tags.resume());
  }

  /** A voice assistant's app may have opened this one to have the account linked. */
  private async initAppFlip() {
    const { request } = await appFlip.getInitialPushPayload();
    if (!request) return;
    if (this.local.getToken()) await this.navigation.open('AppFlipPage', { from: 'flip' });
    // Nobody is signed in whose account could be linked: the same as a "no".
    else await appFlip.sendAuthCode({});
  }

  private flushBuffer() {
    // A refusal would end a session that isn't there, and start the sign-in over while the user is typing.
    if (!this.local.getToken()) return;
    console.info('pushing offline buffer to server...');
    void this.buffer.flush(
      (actions) => new Promise((ok, err) => this.data.postOfflineSync({ actions }, ok, err)),
    );
  }

  private async watchNetwork() {
    await network.addListener('change', () => this.zone.run(() => this.events.publish('__nchanged', {})));
    await network.addListener('connect', () =>
      this.zone.run(async () => {
        attempt('discovery', this.discover());
        if ((await this.data.ping()) === 'online') this.flushBuffer();
      }),
    );
  }

  /** Learns the addresses of the devices on the local network. */
  private async discover() {
    console.info('Zero conf is restarting');
    await discovery.close().catch(() => undefined);
    this.discovering ??= discovery.addListener('service', (found: DiscoveredService) => this.remember(found));
    await this.discovering;
    await discovery.watch({ type: '_http._tcp.', domain: 'local.' });
  }

  private remember({ action, service: { name, hostname, ipv4Addresses } }: DiscoveredService) {
    if (action === 'removed') console.info('Gone from the local network:', name ?? hostname);
    const address = ipv4Addresses?.at(-1);
    const localName = name ? `${name}.local` : hostname;
    if (action === 'resolved' && address && localName) this.local.setLocalIp(localName, address);
  }
}

function attempt(what: string, step: Promise<unknown>) {
  step.catch((error) => console.info(`No ${what}:`, error.message));
}
