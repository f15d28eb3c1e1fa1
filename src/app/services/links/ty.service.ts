import { Injectable, NgZone, inject } from '@angular/core';
import type { PluginListenerHandle } from '@capacitor/core';
import { hasPartnerCloud, partnerCloud } from '../../native/partner-cloud';
import type { CameraAlert, MotionPictures, PairingReport, PartnerPush } from '../../native/partner-cloud';
import { getDPConfig, liveViewLook } from '../../model/partner-cameras';
import { Platform } from '../../native/platform';
import { push } from '../../native/push';
import { DataService } from '../data/data.service';
import { QUIETLY } from '../data/requests';
import type { RequestOptions } from '../data/requests';
import { visibleCameras } from '../data/visible-cameras';
import { LocalService } from '../local.service';

/** What went wrong in the partner cloud. `ignore` marks what the user has been told already, or needn't know. */
export interface TyFailure {
  message?: string;
  code?: string | number;
  ignore?: true;
}

const TY_API_INTENTS = { GET_CREDENTIALS: 1 } as const;
const TY_COUNTRY_CODE = '91';
/** The home whose account is signed in. */
const ACCOUNT_HOME = 'partner_home';

/** The partner cloud that serves cameras and video doorbells, each home with an account of its own. */
@Injectable({ providedIn: 'root' })
export class TyService {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly platform = inject(Platform);
  private readonly zone = inject(NgZone);

  private current_ty_home_id?: string;
  private home_init = false;
  private pairing: Promise<PluginListenerHandle>[] = [];

  /** The demo account has no place there. */
  isTyEnabled = () => !this.local.isDemoUser() && hasPartnerCloud();

  /** Whether another home's account is signed in: the way out of it can fail, and the login outlasts the app. */
  private isOthers = () => ![null, this.local.getCurrentHome()].includes(localStorage.getItem(ACCOUNT_HOME));

  isLoggedIn = () =>
    partnerCloud.isLoggedIn().then(
      ({ status }) => status,
      () => false,
    );

  /** Signs in for the current home, unless it is signed in; with `force` even then. */
  async login(force = false, options: RequestOptions = {}): Promise<void> {
    if (!this.isTyEnabled() || (!force && !this.isOthers() && (await this.isLoggedIn()))) return;
    const home = this.local.getCurrentHome();
    const failure: TyFailure = { ignore: true };
    // Who belongs to none has no account there.
    if (!home) throw failure;
    this.current_ty_home_id = '';
    try {
      const account = await this.getDeviceLogin(home, options);
      // Of two homes the last one counts.
      if (home !== this.local.getCurrentHome()) throw failure;
      this.current_ty_home_id = (await partnerCloud.loginOrRegitserWithUID(account)).homeId;
      localStorage.setItem(ACCOUNT_HOME, home);
      this.home_init = true;
      if (this.platform.isAndroid) {
        const { pushToken: token = '' } = await push.getDeviceState();
        await partnerCloud.initNotifications({ token });
      }
    } catch (error) {
      this.handleError(error);
      throw failure;
    }
  }

  /** The home's id in the partner cloud. */
  async getTyHomeId(): Promise<string | undefined> {
    if (!this.current_ty_home_id) await this.login(true);
    return this.current_ty_home_id;
  }

  /** Opens the home for a login that an earlier run of the app has left; nothing if there is none to open. */
  async initHome(): Promise<boolean | undefined> {
    if (this.home_init || !this.local.getToken() || !this.isTyEnabled() || !(await this.isLoggedIn()))
      return undefined;
    try {
      await partnerCloud.initHome({ homeId: await this.getTyHomeId() });
      return (this.home_init = true);
    } catch {
      return false;
    }
  }

  /** Goes over to the account of a home that was entered: its doorbells ring only for who is signed in there. */
  async changeHome(): Promise<void> {
    await this.logout();
    await this.login(true, QUIETLY).catch(() => undefined);
  }

  async logout(): Promise<void> {
    try {
      await partnerCloud.logout();
      this.home_init = false;
      // Who signs in next would still be given the address that is being dropped.
      if (this.platform.isAndroid) await push.unregister();
    } catch (error) {
      this.handleError(error);
    }
  }

  /** On iOS the partner's pushes come here: a doorbell that rings shows who is there. */
  async answerDoorbells(): Promise<void> {
    if (!this.platform.isIos || !hasPartnerCloud()) return;
    const show = (ringing?: PartnerPush) => {
      if (!ringing?.devId || this.isOthers()) return;
      const doorbell = { devId: ringing.devId, deviceType: 'VIDEO_BELL_MAX' };
      void this.startCameraLivePlay(
        doorbell,
        () => undefined,
        () => undefined,
      );
    };
    try {
      // Also for who signs in later, or gets a first home.
      await partnerCloud.addListener('push', (ringing: PartnerPush) => this.zone.run(() => show(ringing)));
      await this.login();
      show(await partnerCloud.getBgNotificationData());
    } catch (error) {
      this.handleError(error);
    }
  }

  /** Opens the partner's own live view, in the app's colours, unless the `screen` where it was asked for was left. */
  async startCameraLivePlay(
    { devId, deviceType }: { devId: string; deviceType: string },
    onSuccess: () => void,
    onError: (error: unknown) => void,
    screen = { isShown: true },
  ): Promise<void> {
    try {
      const dpConfig = JSON.stringify(getDPConfig(deviceType));
      const theme = getComputedStyle(document.body);
      const look = liveViewLook((name) => theme.getPropertyValue(name));
      await this.ask(async () => {
        if (screen.isShown) await partnerCloud.startCameraLivePlay({ devId, ...look, dpConfig });
      });
    } catch (error) {
      return onError(error);
    }
    onSuccess();
  }

  /** Pairs a camera with the Wi-Fi. Ends with a report of success, or with the failure. */
  async smartCameraConfig(
    wifi: { ssid: string; pass: string },
    onProgress: (report: PairingReport) => void,
    onError: (failure: TyFailure) => void,
  ): Promise<void> {
    const fail = (error: unknown) => onError(this.handleError(error));
    try {
      await this.login();
      const homeId = await this.getTyHomeId();
      await this.endHearing();
      this.pairing = [
        partnerCloud.addListener('pairing', (report: PairingReport) =>
          this.zone.run(() => onProgress(report)),
        ),
        partnerCloud.addListener('pairingFailed', (error: TyFailure) => this.zone.run(() => fail(error))),
      ];
      await Promise.all(this.pairing);
      await partnerCloud.smartCameraConfiguration({ ...wifi, homeId });
    } catch (error) {
      fail(error);
    }
  }

  async stopCameraConfig(onSuccess: () => void, onError: (failure: unknown) => void): Promise<void> {
    await this.endHearing();
    await partnerCloud.stopCameraConfiguration().then(onSuccess, onError);
  }

  /** Made before a device is shown, which asks for the right to it. */
  listDevices = (homeId: string) => this.carryOut(() => partnerCloud.listDevices({ homeId }));

  getDeviceData = (device: { devId: string; homeId: string }) =>
    this.ask(async () => (await partnerCloud.getDeviceData(device)).data);

  setDeviceDps = (change: { devId: string; dps: string }) =>
    this.ask(() => partnerCloud.setDeviceDps(change));

  signalStrength = (devId: string) => this.ask(() => partnerCloud.signalStrength({ devId }));

  cameraGetImagesOnMotionDetection = (
    query: MotionPictures,
    onSuccess: (alerts: { datas?: CameraAlert[] }) => void,
    onError: (error: unknown) => void,
  ) => this.ask(() => partnerCloud.getImagesOnMotionDetection(query)).then(onSuccess, onError);

  renameDevice = (devId: string, deviceName: string) =>
    this.ask(() => partnerCloud.renameDevice({ devId, deviceName }));

  removeDevice = (device: { devId: string }) => this.ask(() => partnerCloud.removeDevice(device));

  private async endHearing(): Promise<void> {
    const hearing = this.pairing;
    this.pairing = [];
    for (const hearer of hearing) await (await hearer.catch(() => undefined))?.remove();
  }

  /** Who was taken out of the home is still signed in there. */
  private async ask<T>(operation: () => Promise<T>): Promise<T> {
    const home = this.local.getCurrentHome();
    if (home) await visibleCameras(this.data, home);
    const failure: TyFailure = { ignore: true };
    if (!home || home !== this.local.getCurrentHome()) throw failure;
    return this.carryOut(operation);
  }

  private async carryOut<T>(operation: () => Promise<T>): Promise<T> {
    await this.login();
    try {
      return await operation();
    } catch (error) {
      this.handleError(error);
      throw error;
    }
  }

  /** What signs the current home in. It is asked for each time, and never kept. */
  private getDeviceLogin(
    home_id: string,
    options: RequestOptions,
  ): Promise<{ countryCode: string; uid: string; password: string }> {
    const request = { intent: TY_API_INTENTS.GET_CREDENTIALS, home_id };
    return new Promise((ok, err) =>
      this.data.postTyApi(
        request,
        ({ username: uid, password }) => {
          if (uid && password) ok({ countryCode: TY_COUNTRY_CODE, uid, password });
          else err(new Error('The credentials are incomplete'));
        },
        () => err({ ignore: true }),
        options,
      ),
    );
  }

  private handleError(error: unknown): TyFailure {
    const { message, code, ignore } = (error ?? {}) as TyFailure;
    if (!ignore) console.warn('ty err', code, message);
    return { message, code };
  }
}
