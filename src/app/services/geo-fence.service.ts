import { Injectable, inject } from '@angular/core';
import type { GeofenceRecord } from '../model/automations';
import { brandFlags, build } from '../model/build-settings';
import { regionOf } from '../model/geofences';
import type { UserLoginObject } from '../model/user';
import { geofence } from '../native/geofence';
import { Platform } from '../native/platform';
import { DataService } from './data/data.service';
import type { RequestOptions } from './data/requests';
import { EventsService } from './events.service';
import { LocalService } from './local.service';
import { AlertService } from './ui/alert.service';
import { ENDED } from './ui/overlays';

/** Has the phone watch the places of the current home as the backend keeps them. Its troubles go to the log alone. */
@Injectable({ providedIn: 'root' })
export class GeoFenceService {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly isUsed = inject(Platform).isAndroid && !!brandFlags().enable_geo;
  /** Counts the registrations: one that was overtaken would bring back what has gone meanwhile. */
  private latest = 0;

  constructor() {
    const events = inject(EventsService);
    events.subscribe('qevo_logout', () => this.forget());
    events.subscribe('qevo_internet', (status: string) => status === 'online' && this.catchUp());
    // The phone acts while the app sleeps, and could get no new token by itself.
    events.subscribe('renewed', () =>
      this.setItem(
        { token: this.local.getToken() },
        { user: this.local.getUserLoginObject() || this.local.getUser() },
      ),
    );
    events.subscribe('renewed', () => this.checkHomes());
  }

  /** Makes the phone ready; with `reset`, it learns all places anew. */
  async initialize(reset = false, askPermission = false): Promise<void> {
    if (!this.isUsed) return;
    // A phone that isn't ready now learns them at the next start.
    if (reset) this.local.setArePlacesDue(true);
    if (!(await this.makeReady())) return;
    if (reset) await this.register({}, askPermission);
    else await this.catchUp(true);
  }

  /** Hands over what the phone needs to act by itself. */
  async setItem({ token }: { token: string }, { user }: { user: UserLoginObject }): Promise<void> {
    if (!this.isUsed) return;
    const { email, phone, loginType, partner } = user;
    const identity = { email, phone, loginType, partner };
    try {
      await geofence.setItem({ items: [{ token }, { user: identity }, build.BASE_URL.slice(0, -1)] });
    } catch (error) {
      return console.info('Geofence sign-in not handed over', error);
    }
    await this.makeReady();
  }

  /** Registers one place more. Rejects with the phone's reason. */
  async addAGeoFence(fence: GeofenceRecord): Promise<string | undefined> {
    if (!this.isUsed) return undefined;
    try {
      await geofence.addOrUpdate({ regions: [regionOf(fence)] });
    } catch (error) {
      // It may be allowed to know the place later on.
      this.local.setArePlacesDue(true);
      throw error;
    }
    // Those of another home stay until the phone learns all places anew.
    this.local.setWatchedHomes([...this.local.getWatchedHomes(), fence.home_id]);
    // A registration that is under way has read its list before, and would take this place away again.
    void this.catchUp();
    return 'Geofence added';
  }

  /** 1 when the phone may tell its place at all times, asked for now if need be; else 0, or nothing without an answer. */
  async checkPermissions(): Promise<0 | 1 | undefined> {
    const isGranted = (answer: Promise<void>) =>
      answer.then(
        () => true,
        () => false,
      );
    if (await isGranted(geofence.hasPermissions())) return 1;
    const answer = await this.alerts.answerTo({
      title: 'GeoFenceService.LocationPermissionEnable',
      message: 'GeoFenceService.LocationPermissionDesc',
      ok: 'GeoFenceService.ok',
      isOkFirst: true,
    });
    if (answer === 'okay' && (await isGranted(geofence.permissions()))) return 1;
    // A question that was closed with its home, or is still open, has been refused by nobody.
    if (!answer || answer === ENDED) return undefined;
    void this.alerts.tell('GeoFenceService.LocationPermissionDeny', 'GeoFenceService.DenyLocationDesc');
    return 0;
  }

  private async makeReady(): Promise<boolean> {
    try {
      await geofence.initialize();
    } catch (error) {
      console.info('Geofence Plugin not ready', error);
      return false;
    }
    console.info('Geofence Plugin Ready');
    return true;
  }

  /** The user may have been taken out of a watched home while another one is open. The open one is its session's. */
  private async checkHomes(): Promise<void> {
    const { homes } = this.local.getUser();
    const current = this.local.getCurrentHome();
    const isLeft = (home: string) => home !== current && homes?.includes(home) === false;
    if (!this.local.getWatchedHomes().some(isLeft)) return;
    this.local.setArePlacesDue(true);
    await this.catchUp();
  }

  /** Makes up for a registration that has failed or was cut short; nobody waits for it. */
  private async catchUp(askPermission = false): Promise<void> {
    const asks = askPermission && this.local.getIsPlaceQuestionDue();
    if (this.isUsed && this.local.getToken() && (asks || this.local.getArePlacesDue()))
      await this.register({ silent: true }, asks);
  }

  /** Replaces what the phone watches, once it is known by what: a failed read leaves the phone as it was. */
  private async register(options: RequestOptions, askPermission = false): Promise<void> {
    const registration = ++this.latest;
    // The app may be closed before it is done, as while the user looks for the permission.
    this.local.setArePlacesDue(true);
    if (askPermission) this.local.setIsPlaceQuestionDue(true);
    try {
      const home = this.local.getCurrentHome();
      const fences = await this.read(home, options);
      if (askPermission)
        this.local.setIsPlaceQuestionDue(!!fences.length && (await this.checkPermissions()) === undefined);
      if (registration !== this.latest) return;
      await geofence.removeAll();
      console.info('Geofences removed');
      if (registration !== this.latest) return;
      await geofence.addOrUpdate({ regions: fences.filter(({ enabled }) => enabled).map(regionOf) });
      console.info('Geofence added');
      this.local.setWatchedHomes([home]);
      if (registration === this.latest) this.local.setArePlacesDue(false);
    } catch (error) {
      console.info('Geofence failed to add', error);
    }
  }

  private async read(home: string | undefined, options: RequestOptions): Promise<GeofenceRecord[]> {
    if (!home) return [];
    return new Promise((ok, err) =>
      this.data.getAllGeoLocations(home, ok, err, { loader: false, ...options }),
    );
  }

  private async forget(): Promise<void> {
    if (!this.isUsed) return;
    this.latest++;
    this.local.setArePlacesDue(false);
    try {
      await geofence.removeAll();
      console.info('Geofences removed');
    } catch (error) {
      console.info('Geofences removing failed', error);
      // Whoever signs in next may have no home, and no places of their own to put there instead.
      this.local.setArePlacesDue(true);
    }
  }
}
