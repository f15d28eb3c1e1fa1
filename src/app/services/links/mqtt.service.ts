import { Injectable, InjectionToken, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { getMqttPayload } from '../../model/ciphers';
import { isReachable } from '../../model/device';
import type {
  DeviceAction,
  DeviceData,
  DeviceMessage,
  RoomDevice,
  SwitchAppliance,
} from '../../model/device';
import { EventsService } from '../events.service';
import { LocalService } from '../local.service';
import { connectToBroker } from './broker-client';
import type { BrokerClient, PublishOptions } from './broker-client';
import { DeviceRecords } from './device-records';

export const CONNECT_TO_BROKER = new InjectionToken('connectToBroker', { factory: () => connectToBroker });

/** Names of what devices and the backend tell of. */
export const EVENT_CONSTANTS = {
  CONFIGURATION_RECEIVED: 'CFG_RCVD',
  NEW_COMMENT_ON_TICKET: 'COMMENT_ON_TICKET',
  LOCK_OPERATION: 'LOCK_OP',
  LOCK_OFFLINE_KEY_RECEIVED: 'LOCK_PR',
  SMART_CONFIG_SUCCESS: 'SMC_S',
} as const;

export interface PingOptions {
  /** The device's key, if it encrypts its messages. */
  key?: string;
  options?: PublishOptions;
  /** Leave a device alone that is known to be online. */
  respectStatus?: boolean;
  force?: boolean;
  payload?: string;
}

type Hear = (topic: string, text: string) => void;

const AT_LEAST_ONCE: PublishOptions = { qos: 1, retain: false };
/** A device heard from more recently isn't asked again. */
const FRESH = 10_000;

/**
 * The link to the devices through the broker: one connection for the current home, whose subscriptions outlast every
 * loss of it, and what the devices said last. All that arrives reaches the screens as `_mqt`.
 */
@Injectable({ providedIn: 'root' })
export class MqttService {
  private readonly local = inject(LocalService);
  private readonly events = inject(EventsService);
  private readonly connectToBroker = inject(CONNECT_TO_BROKER);

  private client?: BrokerClient;
  private isConnected = false;
  /** By topic: who hears it, and the home it was asked for. */
  private readonly subscriptions = new Map<string, { hear: Hear; home: string | undefined }>();
  private readonly publishTopics = new Map<string, string>();
  private readonly keys = new Map<string, string>();
  private readonly records = new DeviceRecords((message) => this.tell(message));

  readonly meshdevices = this.records.meshdevices;
  /** The broker is there, for the first time or again, and hears for us what we asked it to. */
  readonly connected = new Subject<void>();
  /** From now on nothing is heard, until the next `connected`. */
  readonly lost = new Subject<void>();

  /** Connects for a home. Topics asked for in its name before stay, those of other homes and users are forgotten. */
  connect(home: string, password: string) {
    if (this.local.isDemoUser()) return;
    this.disconnect(true);
    for (const [topic, { home: owner }] of this.subscriptions)
      if (owner !== home || topic.startsWith('OP/')) this.subscriptions.delete(topic);
    this.listen(`QU/+/${home}/ping/get`, this.hearDevice, home);
    const user = this.local.getUser()._id;
    if (user) this.listen(`OP/${user}/notification`, this.hearUser, home);
    this.listen(`QU/${home}/mesh`, this.hearJson, home);
    this.client = this.connectToBroker(home, password, {
      connected: () => {
        this.isConnected = true;
        for (const topic of this.subscriptions.keys()) this.client?.subscribe(topic);
        this.connected.next();
      },
      lost: () => this.lose(),
      message: (topic, text) => this.hear(topic, text),
    });
  }

  /** After the phone has slept or changed its network the connection may be dead without a word. */
  reconnect() {
    this.lose();
    this.client?.renew();
  }

  disconnect(force = false) {
    this.lose();
    this.client?.end(force);
    this.client = undefined;
  }

  mqttClosed = () => !this.local.isDemoUser() && !this.isConnected;

  subscribeDevicesForStatus(device: string) {
    this.subscribe(`QU/${device}/status`, (_, text) => {
      if (text) this.records.setOnline(device, text === '1');
      this.tellOf(device);
    });
  }

  /** A topic that only some devices have; `template` may name the device as DEVICE_ID. */
  subscribeMqttExtra({ qd_id }: { qd_id: string }, template: string) {
    const topic = template.replaceAll('DEVICE_ID', () => qd_id);
    if (topic) this.subscribe(topic, this.hearDevice);
  }

  /** Where the device takes its commands, if not on the usual topic; several are separated by commas. */
  savePubTopics({ qd_id }: { qd_id: string }, template: string) {
    this.publishTopics.set(
      qd_id,
      template.replaceAll('DEVICE_ID', () => qd_id),
    );
  }

  /** Each message of the topic goes out as `_mqtC`. */
  subscribeMqtCustom(topic: string) {
    this.subscribe(topic, this.hearJson);
  }

  /**
   * Asks a device for its state, or hands it a command. Whoever was heard from just now isn't asked: the app answers
   * itself with what it knows, so that the caller is answered either way.
   */
  unsafePublish(
    device: string,
    { key, options, respectStatus, force, payload = 'a' }: PingOptions = {},
  ): true | void {
    if (this.local.isDemoUser()) {
      this.records.setOnline(device, true);
      this.tell({ status: 1, data: { switch: { relays: [] } }, device_id: device });
      return true;
    }
    if (key) this.keys.set(device, key);
    const record = this.records.get(device);
    let isDue = !record?.lastSeen || Date.now() - record.lastSeen > FRESH;
    if (record?.lastSeen && isDue) record._mqttMessage = { device_id: device, data: {} };
    if (respectStatus && record?.status === 1) isDue = false;
    if (isDue || force) {
      const topics = this.publishTopics.get(device)?.split(',') ?? [this.commandTopic(device)];
      for (const topic of topics) this.publish(topic, payload, options);
    } else {
      setTimeout(() => this.tell({ ...this.records.messageOf(device)!, internal_redirect: true }), 100);
    }
  }

  unsafePublishCustom = (device: string, request: object, options?: PublishOptions) =>
    this.publish(this.commandTopic(device), JSON.stringify(request), options);

  unsafePublishAPI = (topic: string, payload = 'a', options?: PublishOptions) =>
    this.publish(topic, payload, options);

  /** Whether the device can be reached through the cloud. */
  whatsMyStatus = (device: string) => isReachable(this.records.statusOf(device));

  updateSwitch = (action: DeviceAction) => this.records.updateSwitch(action);

  constructMeshAddressesMap = (devices: Record<string, RoomDevice>, switches: SwitchAppliance[]) =>
    this.records.constructMeshAddressesMap(devices, switches);

  private lose() {
    const wasConnected = this.isConnected;
    this.isConnected = false;
    if (wasConnected) this.lost.next();
  }

  private commandTopic = (device: string) => `QU/${device}/${this.local.getCurrentHome()}/ping/set`;

  private publish(topic: string, payload: string, options = AT_LEAST_ONCE) {
    try {
      if (!this.client) throw new Error('no connection asked for yet');
      this.client.publish(topic, payload, options);
    } catch (error) {
      console.warn('Not published', topic, error);
    }
  }

  private subscribe(topic: string, hear: Hear) {
    const home = this.local.getCurrentHome();
    const known = this.subscriptions.get(topic);
    if (this.local.isDemoUser() || (known && known.home === home)) return;
    this.listen(topic, hear, home);
    if (this.isConnected) this.client?.subscribe(topic);
  }

  private listen(topic: string, hear: Hear, home: string | undefined) {
    this.subscriptions.set(topic, { hear, home });
  }

  private hear(topic: string, text: string) {
    const subscription =
      this.subscriptions.get(topic) ??
      [...this.subscriptions].find(([filter]) => /[+#]/.test(filter) && covers(filter, topic))?.[1];
    subscription?.hear(topic, text);
  }

  private readonly hearDevice: Hear = (topic, text) => {
    const device = topic.split('/')[1];
    let news: DeviceData | undefined;
    try {
      const message = this.open(device, JSON.parse(text));
      if (message) news = this.records.merge(device, message);
    } catch (error) {
      console.warn('Unreadable device message', topic, (error as Error).name);
      this.records.open(device);
    }
    this.tellOf(device, news);
  };

  private readonly hearUser: Hear = (topic, text) => {
    const message = parse(topic, text);
    if (message) this.events.publish('_mqt', message as DeviceMessage);
  };

  private readonly hearJson: Hear = (topic, text) => {
    const data = parse(topic, text);
    if (data !== undefined) this.events.publish('_mqtC', { data, topic });
  };

  /** The message itself, out of its envelope when the device encrypts; nothing when that can't be opened. */
  private open(device: string, message: { payload?: string; meta?: string }) {
    const key = this.keys.get(device);
    if (!key || !message.payload || !message.meta) return message;
    const text = getMqttPayload(message.payload, message.meta, key);
    return text ? JSON.parse(text) : undefined;
  }

  private tellOf(device: string, news?: DeviceData) {
    const message = this.records.messageOf(device, news);
    if (message) this.tell(message);
  }

  private tell(message: DeviceMessage) {
    this.events.publish('_mqt', message);
  }
}

function parse(topic: string, text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    console.warn('Unreadable message', topic);
    return undefined;
  }
}

/** Whether a topic filter with wild cards covers the topic. */
function covers(filter: string, topic: string): boolean {
  const levels = topic.split('/');
  const wanted = filter.split('/');
  return (
    wanted.every((level, at) => level === '#' || level === '+' || level === levels[at]) &&
    (wanted.at(-1) === '#' || wanted.length === levels.length)
  );
}
