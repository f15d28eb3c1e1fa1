import type { MeshNetwork, MeshNodeStatus } from '../../src/app/model/mesh';
import { MeshLight } from '../devices/mesh';
import { digest } from '../ids';
import { own } from '../own';
import type { Home } from './home';

/** The Bluetooth mesh of a home, as its nodes make it up. */
export class Mesh {
  readonly netKey: string;
  readonly ivIndex = 1;
  /** The highest number that a message had. Nodes take one that isn't higher for a repetition, and ignore it. */
  sequence = 0;
  /** Addresses of the elements that answer to a group's address as well. */
  readonly groups = new Map<number, Set<number>>();
  /** Phones that follow what the nodes tell each other. */
  readonly hearers = new Map<string, (nodes: MeshNodeStatus[]) => void>();
  /** What a phone had the backend keep beyond that. */
  more: Partial<MeshNetwork> = {};

  constructor(private readonly home: Home) {
    this.netKey = digest(`mesh ${home.id}`).slice(0, 32);
  }

  get lights(): MeshLight[] {
    return this.home.devices.filter((device) => device instanceof MeshLight);
  }

  /** The network's description, empty for a home without one. */
  info(): MeshNetwork {
    if (!this.lights.length && !Object.keys(this.more).length) return {};
    return {
      netKeys: [{ key: this.netKey }],
      appKeys: [{ key: digest(`app ${this.netKey}`).slice(0, 32) }],
      nodes: this.lights.map((light) => ({
        UUID: digest(light.id).slice(0, 32),
        unicastAddress: hex(light.plan.meshAddress ?? 0),
        elements: light.channels.map((_, index) => ({ index })),
      })),
      groups: [],
      ...this.more,
      ivIndex: this.ivIndex,
      sequenceNumber: this.sequence,
    };
  }

  tell(nodes: MeshNodeStatus[]) {
    for (const hear of this.hearers.values()) hear(nodes);
  }
}

export const meshOf = own((home: Home) => new Mesh(home));

export const hex = (address: number) => address.toString(16).padStart(4, '0').toUpperCase();

export function statesOf(light: MeshLight): MeshNodeStatus[] {
  return light.elements().map(({ adr, st, lgt, cct }) => ({
    meshAddress: adr,
    isOnline: light.isOnline && light.isInReach,
    onlineState: light.isOnline && light.isInReach ? 'ONLINE' : 'OFFLINE',
    onOff: st,
    lum: lgt,
    temp: cct,
  }));
}
