import { Connectivity } from '../../model/device';
import type {
  DeviceAction,
  DeviceData,
  DeviceEvent,
  DeviceMessage,
  DeviceStatus,
  RoomDevice,
} from '../../model/device';
import type { SwitchAppliance, SwitchReport } from '../../model/device';

export interface DeviceStatusRecord {
  status?: DeviceStatus;
  /** When the last message came, in ms. */
  lastSeen?: number;
  _mqttMessage: { device_id: string; data: DeviceData };
}

/** One element of a mesh device, by its address, with the gateways that have heard it. */
export interface MeshElement {
  childQdId: string;
  numberOfSwitches: number;
  unicastAddress: number;
  gateways: { gatewayQdId: string; lastSeen: number }[];
}

/** What a gateway reports of one element. */
interface GatewayEntry {
  adr: number;
  st?: number;
  lgt?: number;
  cct?: number;
}

export interface IncomingMessage extends SwitchReport {
  switch?: SwitchReport;
  devices?: GatewayEntry[];
  ev?: DeviceEvent;
}

const MERGED = [
  'switch',
  'relays',
  'dimmers',
  'power',
  'p',
  'color',
  'sns',
  'cooking',
  'curt',
  'afs',
  'ev',
  'devices',
];
const REPLACED = ['color', 'sns', 'cooking', 'curt', 'afs'] as const;

/** What the app knows of every device, from all that they have said. `tell` hears of events and of mesh children. */
export class DeviceRecords {
  readonly meshdevices: Record<number, MeshElement> = {};
  private readonly records = new Map<string, DeviceStatusRecord>();

  constructor(private readonly tell: (message: DeviceMessage) => void) {}

  get = (device: string) => this.records.get(device);

  open(device: string): DeviceStatusRecord {
    const record = this.records.get(device) ?? { _mqttMessage: { device_id: device, data: {} } };
    this.records.set(device, record);
    return record;
  }

  /** The record in the form in which the app's screens hear of it. */
  messageOf(device: string, news: DeviceData = {}): DeviceMessage | undefined {
    const record = this.records.get(device);
    return record && { ...record._mqttMessage, news, status: this.statusOf(device) };
  }

  /** A device of the mesh has no line of its own to the broker: it can be reached as long as a gateway hears it. */
  statusOf(device: string): DeviceStatus | undefined {
    const status = this.get(device)?.status;
    const elements = Object.values(this.meshdevices).filter(({ childQdId }) => childQdId === device);
    if (!status || !elements.length) return status;
    return elements.some(({ gateways }) => gateways.length) ? status : 2;
  }

  setOnline(device: string, isOnline: boolean) {
    this.open(device).status = isOnline ? 1 : 2;
    if (!isOnline) this.loseGateway(device);
  }

  /** What is gone passes nothing on, and is named in no command. */
  private loseGateway(device: string) {
    const lost = Object.values(this.meshdevices).filter(({ gateways }) =>
      gateways.some(({ gatewayQdId }) => gatewayQdId === device),
    );
    for (const element of lost)
      element.gateways = element.gateways.filter(({ gatewayQdId }) => gatewayQdId !== device);
    for (const child of new Set(lost.map(({ childQdId }) => childQdId))) this.tell(this.messageOf(child)!);
  }

  /** A device names only what changed; the rest of its state still holds. Gives what the message brought. */
  merge(device: string, message: IncomingMessage): DeviceData {
    const record = this.open(device);
    if (message.devices) {
      this.mergeGateway(device, message.devices);
      return {};
    }
    const { data } = record._mqttMessage;
    const news: DeviceData = {};
    if (message.switch) news.switch = message.switch;
    if (message.relays) news.switch = { relays: message.relays };
    if (message.dimmers) news.switch = { ...news.switch, dimmers: message.dimmers };
    // 0 is a reading too.
    for (const power of [message['power'], message['p']])
      if (power !== undefined && power !== null) news.power = power;
    for (const key of REPLACED) if (message[key]) news[key] = message[key] as never;
    const isOnlyDimmed = message.dimmers && !message.relays && !message.switch;
    Object.assign(data, news, isOnlyDimmed && { switch: { ...data.switch, ...news.switch } });
    if (message.ev) {
      this.tell({ ev: message.ev, status: record.status, device_id: device });
      return news;
    }
    const others = Object.entries(message).filter(([key]) => !MERGED.includes(key));
    if (others.length) news.other = Object.fromEntries(others);
    data.other = { ...data.other, ...news.other };
    record.status = record.status === 1 ? 1 : 3;
    record.lastSeen = Date.now();
    return news;
  }

  /** Shows a command that the backend accepted before the device has reported it. */
  updateSwitch({ device, switch_no, switch_state }: DeviceAction) {
    const relays = this.get(device)?._mqttMessage.data.switch?.relays;
    if (relays && switch_state !== undefined) relays[Number(switch_no) - 1] = switch_state;
  }

  constructMeshAddressesMap(devices: Record<string, RoomDevice>, switches: SwitchAppliance[]) {
    for (const { device_id, mesh_address, switch_no } of switches) {
      const device = devices[device_id];
      const address = parseInt(String(mesh_address), 10);
      if (device?.connectivity_type !== Connectivity.BLE_MESH || Number.isNaN(address)) continue;
      const known = this.meshdevices[address];
      const element: MeshElement = {
        childQdId: device_id,
        numberOfSwitches: 2 * (device.switchAppliances?.length ?? 0),
        unicastAddress: parseInt(device.ud_meta?.provision_data?.node?.unicastAddress ?? '', 16),
        // Every home's mesh begins at the same addresses: a gateway of another home reaches another lamp.
        gateways: known?.childQdId === device_id ? known.gateways : [],
      };
      const hasTwoChannels = device.device_Type?.switch_attribute_struct?.[switch_no - 1]?.www_channel;
      if (hasTwoChannels) this.meshdevices[address + 1] = element;
      this.meshdevices[address] = element;
    }
  }

  private mergeGateway(gatewayQdId: string, entries: GatewayEntry[]) {
    for (const { adr, st, lgt, cct } of entries) {
      const element = this.meshdevices[adr];
      if (!element) {
        console.warn('A gateway reports an unknown mesh address', adr);
        continue;
      }
      const known = element.gateways.find((gateway) => gateway.gatewayQdId === gatewayQdId);
      if (known) known.lastSeen = Date.now();
      else element.gateways.push({ gatewayQdId, lastSeen: Date.now() });

      const cached = this.get(element.childQdId)?._mqttMessage.data.switch;
      const slots = (values: (number | null)[] | undefined, value: number) => {
        const all = Array.from({ length: element.numberOfSwitches }, (_, at) => values?.[at] ?? null);
        all[adr - element.unicastAddress] = value;
        return all;
      };
      const update: IncomingMessage = {};
      if (st !== undefined) update.relays = slots(cached?.relays, st ? 1 : 0);
      if (lgt !== undefined) {
        update.dimmers = slots(cached?.dimmers, lgt);
        update['color'] = { b: lgt };
      }
      if (cct !== undefined) update['color'] = { ...(update['color'] as object), k: cct };
      const news = this.merge(element.childQdId, update);
      this.tell(this.messageOf(element.childQdId, news)!);
    }
  }
}
