import { Injectable, NgZone, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Connectivity } from '../model/device';
import type { HomeDevices } from '../model/device';
import { factoryRecord } from '../model/home-devices';
import { serverId } from '../model/ids';
import type { IrAppliance } from '../model/ir-appliances';
import { EVENTS } from '../model/tables/common';
import { delay } from '../model/time';
import { network } from '../native/network';
import { Platform } from '../native/platform';
import { DataService } from '../services/data/data.service';
import { backOnline, onResume } from '../services/data/reading';
import type { RequestOptions } from '../services/data/requests';
import { EventsService } from '../services/events.service';
import { GeoFenceService } from '../services/geo-fence.service';
import { BLEService } from '../services/links/ble.service';
import { LiveDevices } from '../services/links/live-devices.service';
import { MqttService } from '../services/links/mqtt.service';
import { TyService } from '../services/links/ty.service';
import { LocalService } from '../services/local.service';
import { PersistentStore } from '../services/store/persistent-store.service';
import type { StoredDocument } from '../services/store/persistent-store.service';
import { AlertService } from '../services/ui/alert.service';
import { NavigationService } from './navigation.service';
import type { ScreenName } from '../screens';

/** What is kept of a home for the next start. */
interface StoredHome extends StoredDocument {
  pass?: string;
  name?: string;
  is_locked?: boolean;
}

/** After how many ms a home that couldn't be read is read again. */
const PAUSE = 5000;
/** In ms, how long it takes until what was listed can be seen. */
const DRAWN = 100;

/** Keeps the current home open for every screen: its devices, its connections and the way from one home to another. */
@Injectable({ providedIn: 'root' })
export class HomeSession {
  private readonly alerts = inject(AlertService);
  private readonly ble = inject(BLEService);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly events = inject(EventsService);
  private readonly fences = inject(GeoFenceService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);
  private readonly platform = inject(Platform);
  private readonly store = inject(PersistentStore);
  private readonly ty = inject(TyService);
  private readonly zone = inject(NgZone);

  home_name = '';
  /** Whether the members are away and want to hear of whatever happens; unknown until the home was read. */
  home_lock?: boolean;
  /** The set-top box that channels are watched with. */
  default_stb?: IrAppliance;
  /** The last read of the devices failed. */
  devices_failed = false;

  private home?: string;
  /** As it is kept for the next start. */
  private stored?: StoredHome;
  private isHomeRead = false;
  /** The home whose devices are being read. */
  private reading?: string;
  private isUserRead = false;
  private areAddressesRead = false;
  private isBrokerAsked = false;
  private isMeshStarted = false;
  /** Who has left Bluetooth off isn't asked again each time the mesh starts anew. */
  private isBluetoothAsked = false;

  constructor() {
    this.events.subscribe('__entered_home', () => {
      this.open();
      this.ble
        .BLEMeshupdateMeshInfoFromServer(this.home)
        .catch(() => console.warn('The mesh of the home is not known yet'));
    });
    // The connection over the former network is dead, and nothing says so.
    void network
      .addListener('connect', () => this.zone.run(() => this.mqtt.reconnect()))
      .catch(() => console.warn('Changes of the network go unnoticed'));
    onResume((quietly) => this.resume(quietly));
    this.events.subscribe('qevo_logout', () => this.close());
    this.events.subscribe('renewed', () => this.checkHome());
    this.events.subscribe(EVENTS.REFRESH_USER_DEFAULTS, (isAsked) => isAsked === true && this.readUser());
    // The settings may have given it other codes, or deleted it.
    this.events.subscribe('remote_changed', (remote) => {
      if (!this.default_stb || serverId(this.default_stb) !== remote) return;
      this.default_stb = undefined;
      this.readUser();
    });
    backOnline(() => this.catchUp());
  }

  get devices_loading() {
    return !!this.reading;
  }

  /** Opens the current home, unless it is open. */
  open() {
    const home = this.local.getCurrentHome();
    // Who belongs to none may still have a default home.
    if (!home || home === this.home || this.local.getUser().homes?.length === 0) return;
    this.close();
    this.home = home;
    this.local.setTemp('');
    void this.local.loadSecrets();
    void this.local.updateDomainMap2();
    this.load(home);
  }

  /** Makes another home the current one and shows it, from the first tab on unless another screen is named. */
  async enter(home: string, screen: ScreenName = 'TabsPage', state?: object): Promise<void> {
    this.local.setCurrentHome(home);
    if (!this.local.getHomesFromToken().includes(home))
      await new Promise<unknown>((done) => this.data.tryRelogin(done, done));
    // A refused refresh has signed the user out, and of two homes the last one counts.
    if (!this.local.getToken() || this.local.getCurrentHome() !== home) return;
    void this.ty.changeHome();
    await this.navigation.navigateRoot(screen, state).catch(() => false);
    this.events.publish('__entered_home');
  }

  /**
   * Goes on without a home that isn't the user's any more: in the default one, else in the first that is left, else
   * where a home is set up.
   */
  async leave(home: string, screen?: ScreenName, state?: object): Promise<void> {
    const user = this.local.getUser();
    const homes = user.homes?.filter((each) => each !== home) ?? [];
    const default_home = homes.find((each) => each === this.local.getDefaultHome());
    this.local.setUser({ ...user, homes, default_home });
    this.local.setDefaultHome(default_home);
    if (home === this.home) {
      // What was asked for there would be refused, and that would end the sign-in.
      this.local.session++;
      this.close();
    }
    const next = default_home ?? homes[0];
    this.local.setCurrentHome(next);
    // The phone would go on acting in the home that was left.
    this.local.setArePlacesDue(true);
    void this.fences.initialize();
    if (next) return this.enter(next, screen, state);
    void this.ty.logout();
    await this.navigation.navigateRoot('SetupPage');
  }

  /** Reads the home and its devices again, and what else hasn't been read yet. */
  refresh(options?: RequestOptions) {
    const { home } = this;
    if (!home || home === this.reading) return;
    if (this.local.getInternetStatus() !== 'online') return;
    this.reading = home;
    this.readHome(home);
    if (!this.areAddressesRead) this.readAddresses(home);
    const user = this.isUserRead || new Promise<void>((done) => this.readUser(done, done));
    this.readDevices(home, user, options);
  }

  /** Locks or unlocks the home for the next start too, which may not reach the backend. */
  setLock(isLocked: boolean) {
    this.home_lock = isLocked;
    if (this.home && this.stored) this.keepHome(this.home, { ...this.stored, is_locked: isLocked });
  }

  /** The user may not belong to the open home any more. */
  private async checkHome(): Promise<void> {
    const home = this.home && this.local.getCurrentHome();
    if (!home || this.local.getUser().homes?.includes(home) !== false) return;
    const name = home === this.home && this.home_name;
    await this.leave(home);
    void this.alerts.tell(name ? { text: name } : 'HomeSession.gone', 'HomeSession.goneText');
  }

  private close() {
    this.mqtt.disconnect();
    this.home = this.reading = this.stored = undefined;
    this.home_name = '';
    this.home_lock = this.default_stb = undefined;
    this.devices_failed = this.isBluetoothAsked = false;
    this.devices.forget();
  }

  private load(home: string, options?: RequestOptions) {
    this.isHomeRead = this.isUserRead = this.areAddressesRead = false;
    this.isBrokerAsked = this.isMeshStarted = false;
    void this.loadStored(home);
    this.refresh(options);
  }

  private resume(quietly: RequestOptions) {
    if (!this.home) return;
    this.data.getUnseenNotifications(
      (count) => this.events.publish('notifications', count),
      undefined,
      quietly,
    );
    if (this.isMeshStarted) void this.ble.resumeMesh();
    // Nobody has asked for it: a failure isn't told.
    const { silent } = quietly;
    // There the connections of an app in the background end without a word.
    if (this.platform.isIos) return this.load(this.home, { silent });
    this.mqtt.reconnect();
    // Another member may have locked it, or changed its devices.
    this.isHomeRead = false;
    this.refresh({ silent });
  }

  /** The backend is back, and with it what the mesh has to know of the home. */
  private catchUp() {
    this.isMeshStarted = false;
    this.refresh();
  }

  /** An answer for a home that was left meanwhile is nobody's any more. */
  private isOpenFor = (home: string) => home === this.home && home === this.local.getCurrentHome();

  /** What is known of the home from the last time serves until the backend answers. */
  private async loadStored(home: string): Promise<void> {
    const [stored] = (await this.store.getADoc<StoredHome>('mqtt', home)) ?? [];
    if (!stored?.pass || !this.isOpenFor(home)) return;
    this.stored ??= stored;
    this.home_name ||= stored.name ?? '';
    this.home_lock ??= stored.is_locked;
    void this.connect(home, stored.pass);
    const { DASHBOARD } = this.store.CACHE_DICT;
    const lists = await this.store.getCacheData<Record<string, HomeDevices>>(DASHBOARD).catch(() => null);
    const list = lists?.[`devices2_${home}`];
    if (list && this.isOpenFor(home) && !this.devices.all_sboards.length) this.show(list);
  }

  private readHome(home: string) {
    this.data.getAHomeBasic(
      home,
      ({ display_name, mqttPassword, away_mode }) => {
        if (!this.isOpenFor(home)) return;
        this.home_name = display_name;
        this.home_lock = !!away_mode;
        this.isHomeRead = true;
        if (!mqttPassword) return;
        void this.connect(home, mqttPassword);
        this.keepHome(home, { pass: mqttPassword, name: display_name, is_locked: !!away_mode });
      },
      () => {
        // Without its password nobody hears the devices, and another member may have locked it.
        const again = () => !this.isHomeRead && this.isOpenFor(home) && this.readHome(home);
        if (this.local.getInternetStatus() === 'online') setTimeout(again, PAUSE);
      },
      { loader: false, silent: true },
    );
  }

  private keepHome(home: string, document: StoredHome) {
    this.stored = document;
    keep(this.store.add('mqtt', home, { ...document, _id: undefined }));
  }

  private readUser(ok?: () => void, err?: () => void) {
    const { home } = this;
    this.data.getUser(
      ({ is_energy_estimated, default_appliances }) => {
        if (!home || home !== this.home) return;
        this.isUserRead = true;
        const box = default_appliances?.stb as IrAppliance | null | undefined;
        if (box?.stb_provider_id) this.default_stb = box;
        this.local.setIsEnergyEstimated(!!is_energy_estimated);
        ok?.();
      },
      err,
      { loader: false, silent: true },
    );
  }

  private readDevices(home: string, user: unknown, options?: RequestOptions) {
    this.data.getSboards(
      home,
      'qevodevice,swappliance,room',
      async (reply) => {
        // It says whether the devices' energy is measured or estimated.
        await user;
        if (!this.isOpenFor(home)) return;
        // Before it is shown: from then on the records change with their devices.
        keep(this.store.setCacheData(this.store.CACHE_DICT.DASHBOARD, { [`devices2_${home}`]: reply }));
        this.show(reply);
        this.endReading(home);
      },
      () => this.endReading(home, true),
      { ...options, loader: false },
    );
  }

  private endReading(home: string, isFailed = false) {
    if (this.reading !== home) return;
    this.reading = undefined;
    this.devices_failed = isFailed;
  }

  private readAddresses(home: string) {
    this.data.getDeviceIPs(
      home,
      (addresses) => {
        if (!this.isOpenFor(home)) return;
        this.areAddressesRead = true;
        if (!Object.keys(addresses ?? {}).length) return;
        keep(this.store.setPlainData('qevo_domainMap2', JSON.stringify(addresses)));
        void this.local.updateDomainMap2();
      },
      undefined,
      { loader: false, silent: true },
    );
  }

  /** The password that comes first serves; the other is for the next time. */
  private async connect(home: string, password: string) {
    if (this.isBrokerAsked) return;
    this.isBrokerAsked = true;
    // The broker's client is much code. It would hold up the very devices whose reports it brings.
    if (!this.devices.my_devices_response) {
      await firstValueFrom(this.devices.listed);
      await delay(DRAWN);
    }
    if (this.isOpenFor(home)) this.mqtt.connect(home, password);
  }

  private show(list: HomeDevices) {
    this.devices.show(list);
    const hasMesh = this.devices.all_sboards.some(
      (device) => factoryRecord(device)?.connectivity_type === Connectivity.BLE_MESH,
    );
    if (!hasMesh || this.isMeshStarted) return;
    this.isMeshStarted = true;
    const home = this.home!;
    const asks = !this.isBluetoothAsked;
    this.isBluetoothAsked = true;
    this.ble.startMesh(asks).then(
      () => this.isOpenFor(home) && this.devices.askMesh(),
      (error) => console.warn('The mesh has not started', error),
    );
  }
}

const keep = (storing: Promise<unknown>) =>
  void storing.catch((error) => console.warn('Not kept for the next start', error));
