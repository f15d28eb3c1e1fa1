import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { Connectivity } from '../../model/device';
import type { DeviceMessage, HomeDevices } from '../../model/device';
import {
  availabilityOf,
  countRelays,
  countSwitches,
  factoryRecord,
  listDevices,
} from '../../model/home-devices';
import type { AvailableDevice, ListedDevice } from '../../model/home-devices';
import { sensorTiles, takeReadings } from '../../model/home-readings';
import type { SensorTile } from '../../model/home-readings';
import { EventsService } from '../events.service';
import { LocalService } from '../local.service';
import { LocalComm } from './local-comm.service';
import { MqttService } from './mqtt.service';

/** How long a device may take to answer before what it said last holds no more. */
const ANSWER_TIME = 5000;

/** The devices of the current home, and what each of them does right now. */
@Injectable({ providedIn: 'root' })
export class LiveDevices {
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);

  /** Tells of each new list of devices. */
  readonly listed = new Subject<HomeDevices>();

  /** The answer that the list was made of. */
  my_devices_response?: HomeDevices;
  all_sboards: ListedDevice[] = [];
  /** By `qd_id`. */
  dev_avail: Record<string, AvailableDevice> = {};
  total_switches = 0;
  active_switches = 0;
  inactive_switches = 0;
  sensor_data: SensorTile[] = [];

  private readonly unanswered = new Set<string>();
  private readonly readings = new Map<string, object>();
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
    this.sensor_data = sensorTiles(this.all_sboards, this.dev_avail);
    this.count();
    for (const device of this.all_sboards) this.subscribe(device);
    this.pingDevices();
    this.listed.next(reply);
  }

  forget() {
    this.my_devices_response = undefined;
    this.all_sboards = [];
    this.dev_avail = {};
    this.sensor_data = [];
    this.unanswered.clear();
    this.readings.clear();
    this.count();
  }

  /** Asks a device over the local network, where it may answer while the cloud can't reach it. */
  async probe(qd_id: string): Promise<boolean> {
    const device = this.dev_avail[qd_id];
    const { wifi_local_name, apikey, apiSecret } = factoryRecord(device) ?? {};
    const address = this.local.getLocalIp(wifi_local_name);
    device.off_available = false;
    if (!address) return false;
    // Right before the request that it signs.
    this.local.setSecret(qd_id, apiSecret);
    const path = `/api/switch?apikey=${apikey}`;
    const reply = await this.lan.pingDevice(`http://${address}`, path, qd_id).catch(() => undefined);
    if (!reply) return false;
    device.off_available = true;
    device.relays = reply.relays ?? device.relays;
    this.count();
    return true;
  }

  /** A command that was taken shows before its device tells of it. */
  showSwitched(qd_id: string, switch_no: number, isOn: boolean) {
    const device = this.dev_avail[qd_id];
    if (!device) return;
    if (!device.relays?.length)
      // The demo home's devices say nothing and are off; of others nothing else is known.
      device.relays = device.relays ? (device.switch_appliances ?? []).map(() => 0) : [];
    device.relays[switch_no - 1] = isOn ? 1 : 0;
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
    // A device's last readings come with everything that it says; they are news only once.
    if (data?.sns && data.sns !== this.readings.get(device_id)) {
      this.readings.set(device_id, data.sns);
      takeReadings((device.sns ??= {}), data.sns);
      this.sensor_data = sensorTiles(this.all_sboards, this.dev_avail);
    }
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
  }
}
