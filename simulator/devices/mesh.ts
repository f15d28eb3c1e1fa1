import type { SwitchAppliance } from '../../src/app/model/device';
import type { LightReport } from '../../src/app/model/lights';
import { hasTwoElements } from '../../src/app/model/mesh-channels';
import { COLOR_TEMP_RANGE } from '../../src/app/model/tables/lights';
import { meshOf, statesOf } from '../home/mesh';
import { Device } from './device';
import type { Report } from './device';

const { MIN, MAX } = COLOR_TEMP_RANGE;
const KELVIN_PER_PERCENT = (MAX - MIN) / 100;

/** A light in the Bluetooth mesh. It has no way to the broker of its own: a gateway speaks for it. */
export class MeshLight extends Device {
  static readonly models = ['LUMEN_2A1B', 'LUMEN_2AT'];

  /** Whether the mesh reaches it. */
  isInReach = true;

  override get isReachable() {
    return this.isOnline && !!this.gateway?.isOnline;
  }

  /** The addresses of its elements, with what a gateway tells of each. */
  elements(): { adr: number; st: number; lgt?: number; cct?: number }[] {
    const { relays = [] } = this.state;
    const { b: lgt, k } = (this.state['color'] ?? {}) as LightReport;
    // Gateways tell the kelvin as a number.
    const cct = k === undefined ? undefined : parseInt(String(k).replace('K', ''));
    return this.channels.flatMap((channel) => {
      const adr = Number(channel.mesh_address);
      const st = relays[channel.switch_no - 1] ? 1 : 0;
      if (!this.isDouble(channel)) return { adr, st, lgt, cct };
      const warmth = Math.round(((cct ?? MIN) - MIN) / KELVIN_PER_PERCENT);
      return [
        { adr, st, lgt: warmth },
        { adr: adr + 1, st, lgt },
      ];
    });
  }

  /** Its first element takes the warmth, the second one all else. */
  private isDouble = (channel: SwitchAppliance) => hasTwoElements(channel, { ud_meta: this.plan.meta });

  /** What the element at an address sets of which channel. */
  at(address: number): { no: number; isWarmth: boolean }[] {
    return this.channels.flatMap((channel) => {
      const place = address - Number(channel.mesh_address);
      if (place !== 0 && !(place === 1 && this.isDouble(channel))) return [];
      return { no: channel.switch_no, isWarmth: place === 0 && this.isDouble(channel) };
    });
  }

  override report(message?: Report, isForced = false) {
    if (isForced) return super.report(message, true);
    this.gateway?.report({ devices: this.elements() });
    meshOf(this.home).tell(statesOf(this));
  }

  override showOnline(isOnline = this.isOnline) {
    this.isOnline = isOnline;
  }
}

export class MeshGateway extends Device {
  static readonly models = ['MESH_GATEWAY'];

  protected override request(request: Record<string, unknown>) {
    const addresses = request['ucas'];
    if (!Array.isArray(addresses)) return super.request(request);
    const lights = this.home.devices.filter((device) => device instanceof MeshLight && device.isOnline);
    const elements = (lights as MeshLight[]).flatMap((light) => light.elements());
    const devices = elements.filter(({ adr }) => addresses.map(Number).includes(adr));
    void this.home.world.after(this.delay + 100).then(() => this.report({ devices }));
  }
}

export default [MeshLight, MeshGateway];
