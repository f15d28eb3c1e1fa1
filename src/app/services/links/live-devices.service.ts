import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { Connectivity, isReachable } from '../../model/device';
import type {
  DeviceAction,
  DeviceData,
  DeviceMessage,
  DeviceReachability,
  FactoryDeviceInfo,
  HomeDevices,
  RoomDevice,
  SwitchAppliance,
  SwitchReport,
  UserDevice,
} from '../../model/device';
import { fromDimmVal } from '../../model/dimmer';
import {
  asRoomDevice,
  canBeReached,
  factoryRecord,
  listDevices,
  switchesByStatus,
} from '../../model/home-devices';
import type { AvailableDevice, ListedDevice } from '../../model/home-devices';
import { sensorTiles, takeReadings } from '../../model/home-readings';
import type { SensorTile } from '../../model/home-readings';
import type { MeshNodeStatus } from '../../model/mesh';
import { addressBatches, elementAddress } from '../../model/mesh-channels';
import { applySwitchReport, takeChannel, takeLightReport } from '../../model/switch-channel';
import type { SwitchChannel } from '../../model/switch-channel';
import { BLE_MESH_GATEWAYS } from '../../model/tables/device-types';
import { EventsService } from '../events.service';
import { LocalService } from '../local.service';
import { BLEService } from './ble.service';
import { LocalComm } from './local-comm.service';
import { MqttService } from './mqtt.service';
import type { PingOptions } from './mqtt.service';

/** How long a device may take to answer before it counts as missed. */
const ANSWER_TIME = 5000;

/** What the backend doesn't tell of a device: it outlives each new list. */
const LIVE: Record<Exclude<keyof AvailableDevice, keyof UserDevice>, true> = {
  on_available: true,
  off_available: true,
  reported_at: true,
  sns: true,
};

/** What a screen hears of the device that it follows. */
export interface FollowedMessage extends DeviceMessage {
  data: DeviceData;
  news: DeviceData;
  /** What this very message brought. */
  told: DeviceData;
}

/**
 * The devices of the current home: whether each can be reached, and what it does right now. There is one record of each
 * device and of each channel, which all screens hold; whatever is heard or done changes it in place.
 */
@Injectable({ providedIn: 'root' })
export class LiveDevices {
  private readonly ble = inject(BLEService);
  private readonly events = inject(EventsService);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);

  /** Tells of each new list of devices. */
  readonly listed = new Subject<HomeDevices>();
  /** Something is on, off or in reach that wasn't before, or may be. */
  readonly changed = new Subject<void>();
  /** A device, by its `qd_id`, has told how its channels are, or is gone. */
  readonly reported = new Subject<string>();

  /** The answer that the list was made of. */
  my_devices_response?: HomeDevices;
  all_sboards: ListedDevice[] = [];
  /** By `qd_id`. */
  readonly dev_avail: Record<string, AvailableDevice> = {};
  /** The devices that pass messages on to the Bluetooth mesh. */
  readonly gateways = new Set<string>();
  /** Something was heard of the home's devices, or would have been by now. */
  isHeard = false;
  total_switches = 0;
  active_switches = 0;
  inactive_switches = 0;
  sensor_data: SensorTile[] = [];

  private readonly unanswered = new Set<string>();
  /** Questions on the spot that are still to be answered. */
  private readonly probes = new Map<string, Promise<boolean>>();
  private answerTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    this.events.subscribe('_mqt', (message) => this.hear(message));
    this.events.subscribe('mesh_evt', (nodes) => this.hearMesh(nodes));
    // What was said while the broker was gone is lost.
    this.mqtt.connected.subscribe(() => this.pingDevices(true));
  }

  /**
   * Hears one device (by its hardware id) until the function that it gives back is called. `data` is all that the device
   * has said; `news` is what this screen hasn't heard yet: at first all, then what each message brought.
   */
  follow(id: string, hear: (message: FollowedMessage) => void): () => void {
    let hasHeard = false;
    const take = (message: DeviceMessage) => {
      if (message.device_id !== id) return;
      const { data = {}, news = {} } = message;
      hear({ ...message, data, told: news, news: hasHeard ? news : data });
      // An event comes without what the device said before.
      hasHeard ||= !!message.data;
    };
    return this.events.subscribe('_mqt', take);
  }

  // The devices

  show(reply: HomeDevices) {
    reply.rooms ??= [];
    for (const room of reply.rooms) room.devices = room.devices.map((device) => this.adopt(device));
    reply.other_devices = (reply.other_devices ?? []).map((device) => this.adopt(device));
    this.my_devices_response = reply;
    this.all_sboards = listDevices(reply);
    this.sensor_data = sensorTiles(this.all_sboards, this.dev_avail);
    this.count();
    this.pingDevices();
    this.listed.next(reply);
  }

  /** Takes over devices that a screen has read by itself: the home's list may be older, or missing. */
  meet(devices: Record<string, RoomDevice>) {
    for (const [qd_id, info] of Object.entries(devices)) {
      if (this.dev_avail[qd_id]?._id) continue;
      const { UDid: _id, device_name, device_Type, gateway_qd_id, gateway_UDid, ud_meta: meta } = info;
      const device_info = { dev_type: '', ...info, device_id: qd_id };
      const device_type = device_Type?.identifier ?? device_info.dev_type;
      const registration = { _id, qd_id, device_name, device_type, gateway_qd_id, gateway_UDid, meta };
      const device = Object.assign(this.deviceOf(qd_id), registration, { device_info });
      for (const channel of info.switchAppliances ?? [])
        this.takeChannel({ ...channel, device_id: qd_id, UDid: _id }, true);
      this.join(device);
    }
  }

  /**
   * Takes over what the backend says of a channel, and gives the record that all screens hold. A stored copy is older
   * than whatever is known.
   */
  takeChannel(fresh: SwitchAppliance, isStored = false): SwitchChannel {
    const device = this.deviceOf(fresh.device_id);
    const channels = (device.switch_appliances ??= []);
    const known = channels.find(({ switch_no }) => switch_no === fresh.switch_no);
    const { isActive1, current_dimm } = known ?? {};
    const channel = takeChannel(fresh, known);
    if (!known) channels.push(channel);
    // Who can be heard knows better than the backend.
    else if (
      isStored ||
      (device.reported_at && canBeReached(device) && !this.mqtt.mqttClosed()) ||
      // The answer may have been on its way when the command was carried out.
      Date.now() - (known.done_at ?? 0) < ANSWER_TIME
    )
      Object.assign(channel, { isActive1, current_dimm });
    return channel;
  }

  channelOf = (qd_id: string, switch_no: number): SwitchChannel | undefined =>
    this.dev_avail[qd_id]?.switch_appliances?.find((channel) => channel.switch_no === switch_no);

  /**
   * How a device can be reached, for whoever wants something of it now. Before it has told, and while nobody can hear it,
   * the backend is to say.
   */
  readonly reachOf = (qd_id: string): DeviceReachability => {
    const { on_available, off_available } = this.dev_avail[qd_id] ?? {};
    const isUnheard = this.mqtt.mqttClosed() || this.unanswered.has(qd_id);
    return {
      on_available: on_available ?? (isUnheard && this.local.getInternetStatus() === 'online'),
      off_available,
    };
  };

  forget() {
    this.my_devices_response = undefined;
    this.all_sboards = [];
    for (const qd_id in this.dev_avail) delete this.dev_avail[qd_id];
    this.sensor_data = [];
    this.gateways.clear();
    this.unanswered.clear();
    this.isHeard = false;
    this.count();
  }

  private get meshDevices() {
    return Object.values(this.dev_avail).filter(isInMesh);
  }

  private deviceOf = (qd_id: string): AvailableDevice =>
    (this.dev_avail[qd_id] ??= {
      _id: '',
      qd_id,
      device_name: '',
      device_type: '',
      on_available: this.mqtt.whatsMyStatus(qd_id) || undefined,
    });

  private adopt(fresh: UserDevice): AvailableDevice {
    const { qd_id, _id: UDid, switch_appliances } = fresh;
    const device = this.deviceOf(qd_id);
    const channels = switch_appliances?.map((channel) =>
      this.takeChannel({ ...channel, device_id: qd_id, UDid }),
    );
    // What the backend no longer tells of it holds no more.
    for (const key in device) if (!(key in LIVE)) delete device[key as keyof AvailableDevice];
    return this.join(Object.assign(device, fresh, { switch_appliances: channels }));
  }

  private join(device: AvailableDevice): AvailableDevice {
    const { qd_id, device_type, gateway_qd_id, switch_appliances = [] } = device;
    const { subscription_topic, publish_topic } = factoryRecord(device) ?? {};
    if (BLE_MESH_GATEWAYS[device_type]) this.gateways.add(qd_id);
    if (isInMesh(device)) {
      if (gateway_qd_id) {
        this.gateways.add(gateway_qd_id);
        this.mqtt.subscribeDevicesForStatus(gateway_qd_id);
      }
      this.mqtt.constructMeshAddressesMap({ [qd_id]: asRoomDevice(device) }, switch_appliances);
    }
    this.mqtt.subscribeDevicesForStatus(qd_id);
    for (const topic of subscription_topic?.split(',') ?? []) this.mqtt.subscribeMqttExtra(device, topic);
    if (publish_topic) this.mqtt.savePubTopics(device, publish_topic);
    return device;
  }

  // Asking

  /** Asks a device for its state: through the cloud and, where it may answer, on the spot. */
  ask(qd_id: string, options?: PingOptions) {
    const key = factoryRecord(this.deviceOf(qd_id))?.encryptKey;
    this.mqtt.unsafePublish(qd_id, { key, ...options });
    void this.probe(qd_id);
  }

  /** Asks for the states of these channels of the mesh: its gateways, and the mesh itself. */
  askMesh(channels = this.meshDevices.flatMap(({ switch_appliances = [] }) => switch_appliances)) {
    if (!channels.length) return;
    void this.probeMesh();
    for (const addresses of addressBatches(channels)) this.askGateways(addresses);
  }

  /** The gateways answer with the states of the mesh's nodes at these addresses. */
  askGateways(ucas: (number | string)[]) {
    for (const gateway of this.gateways)
      this.mqtt.unsafePublish(gateway, { payload: JSON.stringify({ ucas }), force: true });
  }

  /** Asks a device on the spot, where it may answer while the cloud can't reach it. Nobody is asked twice at a time. */
  probe(qd_id: string, given?: Partial<FactoryDeviceInfo>): Promise<boolean> {
    const device = this.deviceOf(qd_id);
    if (isInMesh(device)) return this.probeMesh().then(() => !!device.off_available);
    return this.once(qd_id, async () => {
      const known = { ...factoryRecord(device), ...given, device_id: qd_id };
      const address = this.local.getLocalIp(known.wifi_local_name);
      const path = `/api/switch?apikey=${known.apikey}`;
      const asked = Date.now();
      const answer = address && this.lan.pingDevice(`http://${address}`, path, known);
      const reply = (await Promise.resolve(answer).catch(() => undefined)) || undefined;
      device.off_available = !!reply;
      // What the device has told since is newer.
      if (reply && !(device.reported_at! > asked)) this.takeReport(device, { ...reply });
      this.count();
      return !!reply;
    });
  }

  /** The answer of a device that is being asked on the spot. */
  answerOf = (qd_id: string) => this.probes.get(isInMesh(this.deviceOf(qd_id)) ? MESH : qd_id);

  private probeMesh(): Promise<boolean> {
    return this.once(MESH, async () => {
      if (!this.ble.getBleInit()) return false;
      try {
        this.hearMesh(await new Promise((ok, err) => this.ble.BLEMeshonoffstatus(ok, err)));
        return true;
      } catch (error) {
        console.warn('No states of the mesh', error);
        return false;
      }
    });
  }

  private once(whom: string, ask: () => Promise<boolean>): Promise<boolean> {
    const asked = this.probes.get(whom);
    if (asked) return asked;
    const asking = ask().finally(() => this.probes.delete(whom));
    this.probes.set(whom, asking);
    return asking;
  }

  /** Asks all who answer for their state. Without the broker they are asked as soon as it is there. */
  private pingDevices(force = false) {
    if (this.mqtt.mqttClosed()) return;
    for (const device of this.all_sboards) this.ping(device, force);
    this.askMesh();
  }

  private ping(device: ListedDevice, force: boolean) {
    const { connectivity_type, encryptKey } = factoryRecord(device) ?? {};
    if (connectivity_type !== Connectivity.WIFI && connectivity_type !== Connectivity.BLE_MESH) return;
    this.unanswered.add(device.qd_id);
    clearTimeout(this.answerTimer);
    this.answerTimer = setTimeout(() => this.giveUpOnSilent(), ANSWER_TIME);
    this.mqtt.unsafePublish(device.qd_id, { key: encryptKey, force });
  }

  // Hearing

  private hear({ device_id, status, data, news = {} }: DeviceMessage) {
    const device = this.dev_avail[device_id];
    if (!device) return;
    const wasOnline = device.on_available;
    this.isHeard = true;
    if (status !== undefined) device.on_available = isReachable(status);
    const known = device.reported_at ? news : { ...data, sns: undefined, ...news };
    if (known.switch) this.takeReport(device, known.switch);
    const light = device.switch_appliances?.at(-1);
    if (light && known.color) takeLightReport(light, known.color);
    if (data?.curt?.pos !== undefined) this.local.setCurtainPosition(device_id, data.curt.pos);
    if (news.sns) {
      takeReadings((device.sns ??= {}), news.sns);
      this.sensor_data = sensorTiles(this.all_sboards, this.dev_avail);
    }
    this.count();
    if (wasOnline && !device.on_available) {
      this.reported.next(device_id);
      // It answered on the spot once, and may have lost its power since.
      if (device.off_available) void this.probe(device_id);
    }
    // It may have become another while it was away.
    if (wasOnline === false && device.on_available) this.greet(device);
  }

  private greet(device: AvailableDevice) {
    if (this.gateways.has(device.qd_id)) this.askMesh();
    else this.ask(device.qd_id, { force: true });
  }

  private takeReport(device: AvailableDevice, report: SwitchReport) {
    const channels = device.switch_appliances ?? [];
    // The demo home's devices say nothing and are off until somebody switches them.
    if (!device.reported_at && report.relays?.length === 0)
      for (const channel of channels) channel.isActive1 = false;
    device.reported_at = Date.now();
    applySwitchReport(channels, report);
    this.unanswered.delete(device.qd_id);
    this.reported.next(device.qd_id);
  }

  private hearMesh(nodes: MeshNodeStatus[]) {
    const byAddress = new Map(nodes.map((node) => [node.meshAddress, node]));
    for (const device of this.meshDevices) {
      for (const channel of device.switch_appliances ?? []) {
        const node = byAddress.get(elementAddress(channel, { ud_meta: device.meta }));
        if (!node) continue;
        device.off_available = !!node.isOnline;
        if (node.isOnline) channel.isActive1 = node.onOff;
        if (node.lum) channel.current_dimm = fromDimmVal(node.lum, channel.dimming_steps || undefined);
        if (node.isOnline) this.reported.next(device.qd_id);
      }
    }
    this.count();
  }

  private giveUpOnSilent() {
    // Who can't be asked isn't silent.
    if (this.mqtt.mqttClosed()) return;
    for (const qd_id of this.unanswered) {
      const device = this.dev_avail[qd_id];
      // A device behind a gateway has no word of its own at the broker.
      if (device)
        device.on_available = this.mqtt.whatsMyStatus(qd_id) || (device.gateway_qd_id ? undefined : false);
    }
    this.unanswered.clear();
    this.isHeard = true;
    this.count();
  }

  // Commands

  /** A command that was taken shows before its device tells of it, or when nobody can hear the device. */
  showDone(channel: SwitchChannel, { act_type, switch_state, dimm_value }: DeviceAction) {
    if (act_type === 'switch') return this.showSwitched(channel, !!switch_state);
    const current_dimm = fromDimmVal(dimm_value!, channel.dimming_steps || undefined);
    const state = { current_dimm, done_at: Date.now() };
    Object.assign(channel, state);
    Object.assign(this.channelOf(channel.device_id, channel.switch_no) ?? {}, state);
  }

  /** Some screens hold a record of their own. */
  showSwitched(channel: SwitchChannel, isActive1: boolean) {
    const state = { isActive1, current_status: isActive1 ? 1 : 0, done_at: Date.now() };
    Object.assign(channel, state);
    Object.assign(this.channelOf(channel.device_id, channel.switch_no) ?? {}, state);
    this.count();
  }

  showOff(qd_id: string) {
    for (const channel of this.dev_avail[qd_id]?.switch_appliances ?? []) channel.isActive1 = false;
    this.count();
  }

  private count() {
    const of = (status: Parameters<typeof switchesByStatus>[0]) =>
      switchesByStatus(status, this.all_sboards, this.dev_avail).length;
    this.active_switches = of('Online');
    this.inactive_switches = of('Offline');
    this.total_switches = this.active_switches + this.inactive_switches + of('unReachable');
    this.changed.next();
  }
}

/** Stands for the whole mesh, which is asked at once. */
const MESH = 'mesh';

const isInMesh = (device: UserDevice) => factoryRecord(device)?.connectivity_type === Connectivity.BLE_MESH;
