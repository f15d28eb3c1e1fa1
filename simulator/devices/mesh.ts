import { meshOf, statesOf } from '../home/mesh';
import { Device } from './device';
import type { Report } from './device';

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
    const { b: lgt, k: cct } = (this.state['color'] ?? {}) as { b?: number; k?: number };
    return this.channels.map(({ mesh_address, switch_no }) => {
      return { adr: Number(mesh_address), st: relays[switch_no - 1] ? 1 : 0, lgt, cct };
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
