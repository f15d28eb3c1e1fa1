import { Injectable, inject } from '@angular/core';
import { Connectivity } from '../../model/device';
import type { DeviceMessage, HomeDevices } from '../../model/device';
import {
  availabilityOf,
  countRelays,
  countSwitches,
  factoryRecord,
  listDevices,
  switchesOn,
} from '../../model/home-devices';
import type { AvailableDevice, ListedDevice } from '../../model/home-devices';
import { EventsService } from '../events.service';
import { MqttService } from './mqtt.service';

/** How long a device may take to answer before what it said last holds no more. */
const ANSWER_TIME = 5000;

/** The devices of the current home, and what each of them does right now. */
@Injectable({ providedIn: 'root' })
export class LiveDevices {
  private readonly mqtt = inject(MqttService);

  /** The answer that the list was made of. */
  my_devices_response?: HomeDevices;
  all_sboards: ListedDevice[] = [];
  /** By `qd_id`. */
  dev_avail: Record<string, AvailableDevice> = {};
  total_switches = 0;
  active_switches = 0;
  inactive_switches = 0;
  turnedOn: ReturnType<typeof switchesOn> = [];
  /** Those that are known to be cut off. One that wasn't heard of yet is none of them. */
  unreachable: ListedDevice[] = [];

  private readonly unanswered = new Set<string>();
  private answerTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(EventsService).subscribe('_mqt', (message: DeviceMessage) => this.hear(message));
    // What was said while the broker was gone is lost.
    this.mqtt.connected.subscribe(() => this.pingDevices(true));
  }

  show(reply: HomeDevices) {
    this.my_devices_response = reply;
    this.all_sboards = listDevices(reply);
    this.dev_avail = availabilityOf(reply, this.dev_avail);
    this.count();
    for (const device of this.all_sboards) this.subscribe(device);
    this.pingDevices();
  }

  forget() {
    this.my_devices_response = undefined;
    this.all_sboards = [];
    this.dev_avail = {};
    this.unanswered.clear();
    this.count();
  }

  /** Asks all who answer for their state. Without the broker they are asked as soon as it is there. */
  private pingDevices(force = false) {
    if (this.mqtt.mqttClosed()) return;
    for (const device of this.all_sboards) this.ping(device, force);
  }

  private ping(device: ListedDevice, force: boolean) {
    const { connectivity_type, encryptKey } = factoryRecord(device) ?? {};
    if (connectivity_type !== Connectivity.WIFI && connectivity_type !== Connectivity.BLE_MESH) return;
    this.unanswered.add(device.qd_id);
    clearTimeout(this.answerTimer);
    this.answerTimer = setTimeout(() => this.giveUpOnSilent(), ANSWER_TIME);
    this.mqtt.unsafePublish(device.qd_id, { key: encryptKey, force });
  }

  private subscribe(device: ListedDevice) {
    const { subscription_topic, publish_topic } = factoryRecord(device) ?? {};
    this.mqtt.subscribeDevicesForStatus(device.qd_id);
    for (const topic of subscription_topic?.split(',') ?? []) this.mqtt.subscribeMqttExtra(device, topic);
    if (publish_topic) this.mqtt.savePubTopics(device, publish_topic);
  }

  private hear({ device_id, status, data }: DeviceMessage) {
    const listed = this.all_sboards.find(({ qd_id }) => qd_id === device_id);
    if (!listed) return;
    const device = this.dev_avail[device_id];
    const relays = data?.switch?.relays;
    const isBack = device.on_available === false && status !== 2;
    device.on_available = status !== 2;
    // What a device said before it was cut off holds no more.
    device.relays = status === 2 ? undefined : (relays ?? device.relays);
    this.count();
    if (relays) this.unanswered.delete(device_id);
    if (isBack) this.ping(listed, true);
  }

  private giveUpOnSilent() {
    // Who can't be asked isn't silent.
    if (this.mqtt.mqttClosed()) return;
    for (const { qd_id, gateway_qd_id } of this.all_sboards) {
      if (!this.unanswered.has(qd_id)) continue;
      const device = this.dev_avail[qd_id];
      device.relays = undefined;
      // A device behind a gateway has no word of its own at the broker.
      device.on_available = this.mqtt.whatsMyStatus(qd_id) || (gateway_qd_id ? undefined : false);
    }
    this.unanswered.clear();
    this.count();
  }

  private count() {
    const devices = Object.values(this.dev_avail);
    const { on, off } = countRelays(devices);
    this.total_switches = countSwitches(devices);
    this.active_switches = on;
    this.inactive_switches = off;
    this.turnedOn = switchesOn(this.all_sboards, this.dev_avail);
    this.unreachable = this.all_sboards.filter(({ qd_id }) => this.dev_avail[qd_id].on_available === false);
  }
}
