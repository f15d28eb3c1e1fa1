import type { UserRecord } from '../../src/app/model/user';
import { build } from '../build';
import type { Device } from '../devices/device';
import { hasWifi } from '../hotspots';
import { idOf, newId } from '../ids';
import { startRecords } from '../records';
import { demoHome } from './demo-home';
import { greenVilla } from './green-villa';
import { Home } from './home';
import type { HomePlan } from './home';
import { lakeHouse } from './lake-house';
import { models } from './models';

export const PASSWORD = 'light-switch';
export const OTP = '012345';

export interface Account {
  readonly id: string;
  /** Absent for who signs in by one-time codes only. */
  password?: string;
  isDemo?: boolean;
  profile: Pick<UserRecord, 'name' | 'email' | 'phone' | 'gender' | 'default_home' | 'is_energy_estimated'>;
  /** Tokens that were given earlier than this are refused. */
  tokensSince: number;
  /** What the security log tells, oldest first. */
  events: { at: number; type: SecurityEvent }[];
}

export const SecurityEvent = { LOGIN: 1, LOGOUT: 2, RESET: 3, UPDATE: 4 } as const;
export type SecurityEvent = (typeof SecurityEvent)[keyof typeof SecurityEvent];

export type Publish = (topic: string, text: string, options?: { retain?: boolean }) => void;

/** Everybody and everything that the app can meet. A reset puts a new world in its place. */
export class World {
  readonly accounts: Account[] = [];
  readonly homes: Home[] = [];
  /** Devices that left the factory and stand in no home yet: the model by the hardware id. */
  readonly produced = new Map([
    ['5ccf7f0000a1', 'GANG4_BOX'],
    ['5ccf7f0000a2', 'IR_DOME'],
    ['5ccf7f0000a3', 'KETTLE'],
    ['5ccf7f0000a4', 'PUMP_STARTER'],
    ['qr5ccf7f0000a50001', 'QR_DOORBELL'],
    ['c4d36a0000a6', 'LUMEN_2AT'],
    ['c4d36a0000a7', 'LATCH_UNIT'],
    ['c4d36a0000a8', 'DOOR_LATCH_MAX'],
    ['5ccf7f0000a9', 'WIFI_BRIDGE'],
    ['c4d36a0000aa', 'LUMEN_2A1B'],
    ['d8f15b0000ab', 'HOME_CAM'],
  ]);
  private hasEnded = false;
  /** What waits for its time, by its timer. */
  private readonly waiting = new Map<NodeJS.Timeout, { due: number; go: () => void }>();

  constructor(readonly publish: Publish) {
    // Whatever can be had with Wi-Fi lies there, too.
    const boxed = new Set(this.produced.values());
    for (const [at, { identifier, ...model }] of models.entries())
      if (!boxed.has(identifier) && hasWifi({ identifier, ...model }))
        this.produced.set(`5ccf7f00b0${at.toString(16).padStart(2, '0')}`, identifier);
    this.addAccount({ name: 'Asha Rao', email: 'owner@example.com', phone: '9812300001' });
    this.addAccount({ name: 'Ravi Rao', email: 'member@example.com', phone: '9812300002' });
    this.addAccount({ name: 'Nina Das', email: 'new@example.com', phone: '9812300003' });
    const { email, password } = build.DConsts.DEMO_LOGIN!;
    this.addAccount({ name: 'Demo User', email }, password).isDemo = true;
    for (const plan of [greenVilla, lakeHouse, demoHome]) this.addHome(plan);
    for (const device of this.devices) device.showOnline();
  }

  get devices(): Device[] {
    return this.homes.flatMap(({ devices }) => devices);
  }

  /** Resolves after a while; never when the world has ended by then. */
  after(ms: number): Promise<void> {
    return new Promise((resolve) => {
      if (this.hasEnded) return;
      const go = () => {
        clearTimeout(timer);
        this.waiting.delete(timer);
        resolve();
      };
      const timer = setTimeout(go, ms);
      this.waiting.set(timer, { due: Date.now() + ms, go });
    });
  }

  /** Has everything happen at once that would happen within that time. */
  hurry(ms: number) {
    const all = [...this.waiting.values()].sort((one, other) => one.due - other.due);
    for (const { due, go } of all) if (due <= Date.now() + ms) go();
  }

  close() {
    this.hasEnded = true;
    for (const timer of this.waiting.keys()) clearTimeout(timer);
  }

  addAccount(profile: Account['profile'], password: string | undefined = PASSWORD): Account {
    const known = profile.email ?? profile.phone;
    const id = known ? idOf('user', known) : newId();
    const account: Account = { id, password, profile, tokensSince: 0, events: [] };
    this.accounts.push(account);
    return account;
  }

  addHome(plan: HomePlan, id?: string): Home {
    const home = new Home(this, plan, id);
    this.homes.push(home);
    startRecords(home);
    for (const member of home.members) this.account(member)!.profile.default_home ??= home.id;
    return home;
  }

  account = (id?: string) => this.accounts.find((account) => account.id === id);

  /** By e-mail address or phone number, however it is written. */
  accountOf(name?: unknown): Account | undefined {
    const wanted = plain(name);
    return wanted
      ? this.accounts.find(({ profile }) => [profile.email, profile.phone].map(plain).includes(wanted))
      : undefined;
  }

  /** Ids of devices of these models that nobody has registered yet. */
  unpacked = (...models: string[]) =>
    [...this.produced].filter(([id, model]) => models.includes(model) && !this.device(id)).map(([id]) => id);

  home = (id?: string) => this.homes.find((home) => home.id === id);
  homesOf = (user: string) => this.homes.filter(({ members }) => members.includes(user));
  device = (id?: string) => this.devices.find((device) => device.id === id || device.registration === id);

  user({ id, profile, password }: Account): UserRecord {
    const homes = this.homesOf(id).map((home) => home.id);
    return { _id: id, ...profile, homes, password_present: password !== undefined };
  }

  /** A word to one user, on the topic that all of the user's phones hear. */
  tell(user: string, message: object) {
    this.publish(`OP/${user}/notification`, JSON.stringify(message));
  }
}

const plain = (name: unknown) =>
  String(name ?? '')
    .trim()
    .toLowerCase()
    .replace(/^\+91/, '');
