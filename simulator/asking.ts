import type { SwitchAppliance } from '../src/app/model/device';
import type { Device } from './devices/device';
import type { Home, Room } from './home/home';
import type { Account, World } from './home/world';
import type { LocalNetwork } from './lan';
import { Refusal } from './refusal';
import type { Tokens } from './tokens';

/**
 * Answers by verb and path: "GET users/me" below `api/v1/`, "POST /user/authenticate_v2" below the root. A last part
 * "*" stands for any, which is then the value "*".
 */
export type Answers = Record<string, (asking: Asking) => unknown>;

type Values = Record<string, unknown>;

/** One request to the backend, with the checks that a real one makes before it answers. */
export class Asking {
  constructor(
    readonly world: World,
    readonly tokens: Tokens,
    readonly lan: LocalNetwork,
    /** The query's values; those of the body win. */
    readonly query: Record<string, string>,
    readonly body: Values,
    private readonly bearer?: string,
  ) {}

  /** Who asks. */
  get user(): Account {
    const user = this.tokens.holder(this.world, this.bearer);
    if (!user) throw new Refusal(401, 'Please login again');
    return user;
  }

  /** A value that was sent, of whatever kind. */
  value<T = unknown>(name: string): T | undefined {
    return (this.body[name] ?? this.query[name]) as T | undefined;
  }

  /** A text that must have been sent. */
  text(name: string): string {
    const value = this.value(name);
    if (value === undefined || value === null || value === '') throw new Refusal(400, `${name} is missing`);
    if (typeof value === 'object' && !Array.isArray(value)) throw new Refusal(400, `${name} is no text`);
    return String(value);
  }

  number(name: string): number {
    const value = Number(this.text(name));
    if (Number.isNaN(value)) throw new Refusal(400, `${name} is no number`);
    return value;
  }

  /** The part of a list that `offset` and `limit` ask for. */
  page<T>(all: T[]): T[] {
    const offset = Number(this.query['offset'] ?? 0);
    return all.slice(offset, offset + Number(this.query['limit'] ?? all.length));
  }

  /** A home that the asker belongs to. */
  home(id: string): Home {
    const home = this.world.home(id);
    if (!home) throw new Refusal(404, 'Home not found');
    if (!home.members.includes(this.user.id)) throw new Refusal(403, 'You are not a member of this home');
    return home;
  }

  /** A home whose primary user asks. */
  ownHome(id: string, otherwise = 'Only the Prime User can do this'): Home {
    const home = this.home(id);
    if (home.members[0] !== this.user.id) throw new Refusal(403, otherwise);
    return home;
  }

  room(id: string): { room: Room; home: Home } {
    const home = this.world.homes.find((home) => home.room(id));
    if (!home) throw new Refusal(404, 'Room not found');
    return { room: home.room(id)!, home: this.home(home.id) };
  }

  /** A device in one of the asker's homes, by its hardware id or the id of its registration. */
  device(id: string): Device {
    const device = this.world.device(id);
    if (!device) throw new Refusal(404, 'Device not found');
    this.home(device.home.id);
    return device;
  }

  /** A channel of one of those devices. */
  channel(id: string): { channel: SwitchAppliance; device: Device } {
    const device = this.world.devices.find(({ channels }) => channels.some(({ _id }) => _id === id));
    if (!device) throw new Refusal(404, 'Switch not found');
    this.home(device.home.id);
    return { device, channel: device.channels.find(({ _id }) => _id === id)! };
  }

  /** A device that a command can be passed on to now. */
  reach(id: string): Device {
    const device = this.device(id);
    if (!device.isReachable) throw new Refusal(424, `${device.name} is not connected to the internet`);
    return device;
  }
}
