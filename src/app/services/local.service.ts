import { Injectable, inject } from '@angular/core';
import { Platform } from '../native/platform';
import { push } from '../native/push';
import type { PushState } from '../native/push';
import { secureStorage } from '../native/secure-storage';
import type { TokenClaims, UserLoginObject, UserPrefs, UserRecord } from '../model/user';
import { EventsService } from './events.service';
import { PersistentStore } from './store/persistent-store.service';

type TextMap = Record<string, string>;
type InternetStatus = 'online' | 'offline';

const SECRETS = 'qevo_deviceMap';

/** The small things every screen shares or that outlive the app: who is signed in, which home, which preferences. */
@Injectable({ providedIn: 'root' })
export class LocalService {
  private readonly events = inject(EventsService);
  private readonly store = inject(PersistentStore);
  private readonly platform = inject(Platform);

  private token = '';
  private decoded?: { token: string; claims: TokenClaims };
  private refreshToken = '';
  /** From then on memory tells who is signed in: a store that refused to forget must not bring anybody back. */
  private areTokensKnown = false;
  private reading?: Promise<void>;
  private secrets?: TextMap;
  /** Addresses as the backend knows them; those found on the local network come first. */
  private backendAddresses: TextMap = {};
  private hidesOfflinePage = false;

  // Who is signed in

  /** Counts the ends of sessions, in the account or in a home: what was asked for before is nobody's any more. */
  session = 0;

  getToken = () => this.token;
  getRefreshToken = () => this.refreshToken;

  async setToken(token: string): Promise<void> {
    this.token = token;
    this.areTokensKnown = true;
    await this.store.setPlainData('qevotok', token);
  }

  async setRefreshToken(token: string): Promise<void> {
    this.refreshToken = token;
    this.areTokensKnown = true;
    await this.store.setPlainData('qevoreftok', token);
  }

  /** Takes the stored tokens into memory, once. Rejects when they can't be read: then nobody is signed in. */
  async storeTokensInVar(): Promise<void> {
    if (!this.areTokensKnown)
      await (this.reading ??= this.readTokens().finally(() => (this.reading = undefined)));
  }

  private async readTokens(): Promise<void> {
    const [refreshToken, token] = await Promise.all([
      this.store.getPlainData<string>('qevoreftok'),
      this.store.getPlainData<string>('qevotok'),
    ]);
    // Tokens that came while the store was read are newer.
    if (this.areTokensKnown) return;
    this.refreshToken = refreshToken ?? '';
    this.token = token ?? '';
    this.areTokensKnown = true;
  }

  /** Gives up both tokens at once. What the phone does with the writing changes nothing of it. */
  async forgetTokens(): Promise<void> {
    this.session++;
    const written = await Promise.allSettled([this.setToken(''), this.setRefreshToken('')]);
    for (const { status } of written) if (status === 'rejected') console.warn('A token was not deleted');
  }

  /** Asked for with every message to a device: each token is read once. */
  decodeToken(): TokenClaims {
    if (this.decoded?.token !== this.token)
      this.decoded = { token: this.token, claims: claimsOf(this.token) };
    return this.decoded.claims;
  }

  isDemoUser = () => this.decodeToken().is_demo === 1;
  getHomesFromToken = () => this.decodeToken().homes ?? [];

  getUser(): UserRecord {
    const user = readJson<UserRecord>('user');
    if (!user) this.setUser({});
    return user ?? {};
  }

  setUser = (user: UserRecord) => writeJson('user', user);
  getIsEnergyEstimated = () => !!this.getUser().is_energy_estimated;
  setIsEnergyEstimated = (estimated: boolean) =>
    this.setUser({ ...this.getUser(), is_energy_estimated: estimated });

  getUserLoginObject = () => readJson<UserLoginObject>('qevo_UserLoginObject');
  setUserLoginObject = (login: UserLoginObject | '') => writeJson('qevo_UserLoginObject', login);

  checkCredentialsExist() {
    const login = (this.getUserLoginObject() || {}) as { password?: string; email?: string };
    return { password: !!login.password, email: !!login.email };
  }

  getOneSignalIds = () => readJson<PushState>('qevo_noti_ids');
  setOneSignalIds = (state: PushState) => writeJson('qevo_noti_ids', state);

  /** Resolves once the push service has let go of who was signed in last. */
  unbound = Promise.resolve();

  /** Clears who was signed in. Preferences, caches and the last sign-in request stay. */
  async logout(): Promise<void> {
    const areForgotten = this.forgetTokens();
    this.setDefaultHome('');
    this.setCurrentHome('');
    this.setUser({});
    // Without a network the push service takes its time. Nobody waits for it to leave a home.
    this.unbound = push.removeExternalUserId().catch(() => undefined);
    await areForgotten;
    this.events.publish('qevo_logout');
  }

  // The home

  getDefaultHome = () => localStorage.getItem('default_home');
  setDefaultHome = (home: string | undefined) => localStorage.setItem('default_home', home ?? '');
  setCurrentHome = (home: string | undefined) => localStorage.setItem('current_home', home ?? '');

  getCurrentHome(): string | undefined {
    const stored = localStorage.getItem('current_home');
    if (stored) return stored;
    const { default_home, homes } = this.getUser();
    const home = default_home || homes?.[0];
    if (home) {
      this.setCurrentHome(home);
      this.setDefaultHome(home);
    }
    return home || undefined;
  }

  // Connectivity

  getInternetStatus = () => localStorage.getItem('qevo_internet') as InternetStatus | null;

  /** Tells of the way back online, before the status is stored. */
  setInternetStatus(status: InternetStatus) {
    if (status === 'online' && this.getInternetStatus() !== 'online')
      this.events.publish('qevo_internet', 'online');
    localStorage.setItem('qevo_internet', status);
  }

  /** The user wants switches driven over the local network. */
  getUseOfflineMode = () => localStorage.getItem('offline_mode_ovr') === '1';
  setUseOfflineMode = (use: boolean) => localStorage.setItem('offline_mode_ovr', use ? '1' : '0');

  /** True while the phone is joined to a device's own Wi-Fi and being offline is no news. */
  getShouldNotShowDeviceOfflinePage = () => this.hidesOfflinePage;
  setShouldNotShowDeviceOfflinePage = (hide: boolean) => (this.hidesOfflinePage = hide);

  /** The phone has yet to learn the home's places: the last time that failed. */
  getArePlacesDue = () => localStorage.getItem('places_due') === '1';
  setArePlacesDue = (due: boolean) => localStorage.setItem('places_due', due ? '1' : '0');
  /** Whether the user has yet to answer if the app may know the place. */
  getIsPlaceQuestionDue = () => localStorage.getItem('place_question_due') === '1';
  setIsPlaceQuestionDue = (due: boolean) => localStorage.setItem('place_question_due', due ? '1' : '0');
  /** The homes whose places the phone watches. */
  getWatchedHomes = () => readJson<string[]>('watched_homes') ?? [];
  setWatchedHomes = (homes: (string | undefined)[]) =>
    writeJson('watched_homes', [...new Set(homes)].filter(Boolean));

  // Devices

  setLocalIp = (name: string, address: string) =>
    writeJson('qevo_domainMap', assign(readMap('qevo_domainMap'), name, address));

  getLocalIp(name: string | undefined): string | undefined {
    if (!name) return undefined;
    const address = readMap('qevo_domainMap')[name] || this.backendAddresses[name];
    return address || (this.platform.isIos ? name : undefined);
  }

  /** Takes over the addresses that were stored as `qevo_domainMap2`. */
  async updateDomainMap2(): Promise<void> {
    try {
      const addresses = JSON.parse((await this.store.getPlainData<string>('qevo_domainMap2')) ?? '{}');
      if (addresses && typeof addresses === 'object') this.backendAddresses = addresses;
    } catch (error) {
      console.warn('No device addresses from the backend', error);
    }
  }

  /** Loads the devices' secrets, so that requests to them can be signed without waiting. */
  async loadSecrets(): Promise<void> {
    const stored = await secureStorage.get({ key: SECRETS }).catch(() => undefined);
    this.secrets = { ...parseMap(stored?.value ?? null), ...this.secrets };
  }

  setSecret(device: string, secret: string | undefined) {
    if (!secret || this.secrets?.[device] === secret) return;
    this.secrets = assign(this.secrets ?? {}, device, secret);
    secureStorage
      .set({ key: SECRETS, value: JSON.stringify(this.secrets) })
      .catch((error) => console.warn('A device secret was not kept', error));
  }

  getSecret = (device: string): string | undefined => this.secrets?.[device] || undefined;

  setMaskToggle = (appliance: string, toggle: boolean) =>
    writeJson('qevo_toggleMap', { ...readMap('qevo_toggleMap'), [appliance]: toggle });
  getMaskToggle = (appliance: string) => readMap<boolean>('qevo_toggleMap')[appliance] as boolean | undefined;

  setCurrentAcStatus = (appliance: string, state: object) => writeJson(`qevo_ac${appliance}`, state);
  getCurrentAcStatus = <T>(appliance: string) => readJson<T>(`qevo_ac${appliance}`);

  /** Where a curtain was when it was heard last: nobody else can tell. */
  setCurtainPosition = (device: string, position: number) =>
    writeJson('curtains', { ...readMap('curtains'), [device]: position });
  getCurtainPosition = (device: string) => readMap<number>('curtains')[device] as number | undefined;

  setLockBatteryLevel = (battery: number, lock: string, timestamp: number) =>
    writeJson('lock_details', { ...this.getLockBatteryLevel(), [lock]: { battery, timestamp } });
  getLockBatteryLevel = () =>
    localStorage.getItem('lock_details') === null
      ? null
      : readMap<{ battery: number; timestamp: number }>('lock_details');

  getGroup<T extends object>(key: string): Partial<T> {
    const group = readJson<T>(`grp_${key}`);
    if (!group) writeJson(`grp_${key}`, {});
    return group ?? {};
  }

  /** A group that is known takes over only the settings given. */
  setGroup(key: string, values: { myColor?: unknown; tempColor?: unknown; brightness?: unknown }) {
    const known = readJson<object>(`grp_${key}`);
    const { myColor, tempColor, brightness } = values;
    const given = Object.entries({ myColor, tempColor, brightness }).filter(
      ([, value]) => value !== undefined,
    );
    writeJson(`grp_${key}`, known ? { ...known, ...Object.fromEntries(given) } : values);
  }

  getApplianceAlertCount = () => localStorage.getItem('applianceAlertCount');
  setApplianceAlertCount = (count: number) => localStorage.setItem('applianceAlertCount', String(count));
  getApplianceAlertTimer = () => localStorage.getItem('applianceAlertTimer');
  setApplianceAlertTimer = (time: number) => localStorage.setItem('applianceAlertTimer', String(time));

  // Preferences, forms and the TV guide

  getUserPrefs(): UserPrefs {
    const stored = readJson<UserPrefs>('prefs');
    if (stored) return stored;
    const prefs: UserPrefs = { sound: true, vibration: true, temp: 'c' };
    writeJson('prefs', prefs);
    return prefs;
  }

  setUserPrefs = <K extends keyof UserPrefs>(name: K, value: UserPrefs[K]) =>
    writeJson('prefs', { ...this.getUserPrefs(), [name]: value });

  /** A text that one screen leaves for the next. */
  getTemp = () => localStorage.getItem('qevo_temp');
  setTemp = (text: string) => localStorage.setItem('qevo_temp', text);

  /** What was typed at sign-up. */
  getEmail = () => localStorage.getItem('Email') ?? '';
  getPhone = () => localStorage.getItem('Phone') ?? '';
  getuName = () => localStorage.getItem('uName') ?? '';
  setEmail = (text: string) => localStorage.setItem('Email', text);
  setPhone = (text: string) => localStorage.setItem('Phone', text);
  setuName = (text: string) => localStorage.setItem('uName', text);

  getMetaData = () => localStorage.getItem('qevo_meta');
  setMetaData = (json: string) => localStorage.setItem('qevo_meta', json);

  getEpgLangs = () => localStorage.getItem('qevo_epg_langs');
  setEpgLangs = (languages: string | undefined) => localStorage.setItem('qevo_epg_langs', languages ?? '');
  getEpgTypes = () => readJson<unknown>('qevo_epg_types');
  setEpgTypes = (json: string) => localStorage.setItem('qevo_epg_types', json);

  saveLocalChannelNumbers({ provider_id, channel_id, channel_no }: Record<string, string>) {
    const numbers = readMap<TextMap>('localChannelNums');
    writeJson('localChannelNums', {
      ...numbers,
      [provider_id]: { ...numbers[provider_id], [channel_id]: channel_no },
    });
  }

  getLocalChannelNumbers(provider: string): TextMap;
  getLocalChannelNumbers(provider: string, channel: string): string;
  getLocalChannelNumbers(provider: string, channel?: string) {
    const numbers = readMap<TextMap>('localChannelNums')[provider] ?? {};
    return channel === undefined ? numbers : (numbers[channel] ?? '');
  }
}

const writeJson = (key: string, value: unknown) => localStorage.setItem(key, JSON.stringify(value));

function readJson<T>(key: string): T | null {
  try {
    return JSON.parse(localStorage.getItem(key) ?? 'null');
  } catch {
    return null;
  }
}

const readMap = <T = string>(key: string) => parseMap<T>(localStorage.getItem(key));

function parseMap<T = string>(json: string | null): Record<string, T> {
  try {
    const map = JSON.parse(json ?? '{}');
    return map && typeof map === 'object' ? map : {};
  } catch {
    return {};
  }
}

/** The map with `value` under `name` alone: whoever held it before is left with an empty text. */
function assign(map: TextMap, name: string, value: string): TextMap {
  const others = Object.entries(map).map(([key, held]) => [key, held === value ? '' : held]);
  return { ...Object.fromEntries(others), [name.replace(/\.$/, '')]: value };
}

function claimsOf(token: string): TokenClaims {
  try {
    const base64 = token.split('.')[1].replaceAll('-', '+').replaceAll('_', '/');
    const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
    return JSON.parse(new TextDecoder().decode(bytes)) ?? {};
  } catch {
    return {};
  }
}
