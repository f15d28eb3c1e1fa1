import { Connectivity } from '../../src/app/model/device';
import type {
  DeviceTypeRecord,
  DynamicAttributes,
  FactoryDeviceInfo,
  MeshMeta,
  RoomDevice,
  SwitchAppliance,
  SwitchType,
  UserDevice,
} from '../../src/app/model/device';
import { CURTAINS } from '../../src/app/model/tables/device-types';
import { fromDimmVal } from '../../src/app/model/dimmer';
import type { IncomingMessage } from '../../src/app/services/links/device-records';
import type { Home } from '../home/home';
import { modelOf } from '../home/models';
import { digest, idOf } from '../ids';
import { PUBLIC_ADDRESS } from '../ip-cameras';
import { Refusal } from '../refusal';
import { sealed } from './sealed';

/** What a device says of itself; each message names only what changed. */
export type Report = IncomingMessage;

export interface ChannelPlan {
  name: string;
  type: SwitchType;
  /** What hangs on it: "Lights", "Ceiling Fans", ... */
  appliance: string;
  isOn?: boolean;
  /** Of a regulator, as devices speak of it: 0 to 99. */
  level?: number;
  steps?: number;
  more?: Partial<SwitchAppliance> & Record<string, unknown>;
}

export interface DevicePlan {
  /** The hardware id. */
  id: string;
  name: string;
  /** The model's code. */
  model: string;
  channels?: ChannelPlan[];
  /** What it reports besides its channels. */
  state?: Report;
  /** The hardware id of the gateway that speaks for it. */
  gateway?: string;
  /** The hardware id of the dongle that works it. */
  pairedWith?: string;
  /** Address of its first element in the Bluetooth mesh. */
  meshAddress?: number;
  phoneNumber?: string;
  icon?: string;
  attributes?: DynamicAttributes;
  meta?: MeshMeta;
  /** It encrypts what it reports. */
  isSealed?: boolean;
  /** No secret was ever set: it takes unsigned requests on the local network. */
  isOpen?: boolean;
  /** The model's own commands, as its control page lists them. */
  commands?: Record<string, unknown>[];
  /** Its configuration when it left the factory. */
  settings?: Record<string, unknown>;
  /** More of the record that the backend keeps. */
  more?: Record<string, unknown>;
}

/** How long a device takes to do as it is told. */
export const MOMENT = 150;

/** A device of the home: it does what it is told, whatever road the command took, and says so to the broker. */
export class Device {
  readonly id: string;
  readonly registration: string;
  readonly model: DeviceTypeRecord;
  name: string;
  room?: string;
  icon?: string;
  /** The device that it is paired with. */
  partner?: string;
  /** The gateway that speaks for it. */
  gatewayId?: string;
  /** What more the app had the backend keep. */
  extra: Record<string, unknown>;
  readonly channels: SwitchAppliance[];
  readonly state: Report;
  readonly settings: Record<string, unknown>;
  /** After how many minutes each channel goes off by itself, if it does. */
  private readonly autoOff: { e: '0' | '1'; t: number }[];
  /** How often each channel was turned on. */
  private readonly starts: number[] = [];
  /** Connected to the broker. */
  isOnline = true;
  /** Slowness, in ms. */
  delay = 0;
  private readonly secrets: Pick<FactoryDeviceInfo, 'apikey' | 'apiSecret' | 'encryptKey'>;

  constructor(
    readonly plan: DevicePlan,
    readonly home: Home,
  ) {
    this.id = plan.id;
    this.registration = idOf('registration', plan.id);
    this.model = modelOf(plan.model);
    this.name = plan.name;
    this.icon = plan.icon;
    this.partner = plan.pairedWith;
    this.gatewayId = plan.gateway;
    this.extra = { ...plan.more };
    this.settings = { ...plan.settings };
    const channels = plan.channels ?? [];
    this.channels = channels.map((channel, at) => this.channel(channel, at + 1));
    this.autoOff = channels.map(() => ({ e: '0', t: 0 }));
    this.state = { ...plan.state };
    if (channels.length) this.state.relays ??= channels.map(({ isOn }) => (isOn ? 1 : 0));
    const regulators = channels.filter(({ type }) => type === 'regulator');
    if (regulators.length) this.state.dimmers ??= regulators.map(({ level = 60 }) => level);
    const isCurtain = CURTAINS[plan.model] || channels.some(({ type }) => type === 'curtain');
    if (isCurtain) this.state['curt'] ??= { pos: 0 };
    this.measure();
    this.secrets = {
      apikey: digest(`apikey ${plan.id}`).slice(0, 16),
      apiSecret: plan.isOpen ? undefined : digest(`secret ${plan.id}`).slice(0, 32),
      encryptKey: plan.isSealed ? digest(`encrypt ${plan.id}`).slice(0, 32) : undefined,
    };
  }

  get connectivity() {
    return this.model.connectivity_type ?? Connectivity.WIFI;
  }

  /** Whether it answers on the local network at all. */
  get hasLan() {
    const kinds: Connectivity[] = [Connectivity.WIFI, Connectivity.WIFI_AND_GSM];
    return kinds.includes(this.connectivity) && !this.model.third_party_device_type;
  }

  /** Whether the backend can reach it now. */
  get isReachable(): boolean {
    return this.gateway?.isReachable ?? this.isOnline;
  }

  get gateway(): Device | undefined {
    return this.gatewayId ? this.home.device(this.gatewayId) : undefined;
  }

  /** Where it reports. */
  private get reportTopics(): string[] {
    const own = this.ownTopics(this.model.subscription_topic);
    return own.length ? own : [`QU/${this.id}/${this.home.id}/ping/get`];
  }

  /** Where it takes commands. */
  get commandTopics(): string[] {
    return [`QU/${this.id}/${this.home.id}/ping/set`, ...this.ownTopics(this.model.publish_topic)];
  }

  /** All that phones may hear of it or tell it. */
  get topics(): string[] {
    return [`QU/${this.id}/status`, ...this.reportTopics, ...this.commandTopics];
  }

  private ownTopics(templates = '') {
    return templates ? templates.replaceAll('DEVICE_ID', this.id).split(',') : [];
  }

  // What it does

  /** It takes a moment, then reports what it became; resolves when it has. What the change leaves out stays. */
  async become(change: Report): Promise<void> {
    await this.home.world.after(MOMENT + this.delay);
    this.keep(change);
    this.report(this.changed(change));
    for (const channel of this.channels)
      if (change.relays?.[channel.switch_no - 1] === 1) void this.turnOffInTime(channel);
  }

  /** Either the device itself or the backend keeps the time. */
  private async turnOffInTime({ switch_no, autooff_status, autooff_time = 0 }: SwitchAppliance) {
    const at = switch_no - 1;
    const minutes = this.autoOff[at].t || (autooff_status ? autooff_time : 0);
    const start = (this.starts[at] = (this.starts[at] ?? 0) + 1);
    if (!minutes) return;
    await this.home.world.after(minutes * 60_000);
    if (this.starts[at] === start && this.state.relays?.[at]) await this.switch(switch_no, false);
  }

  /** A meter behind the channels counts some 40 W for each that is on. */
  private measure() {
    if (!this.model.reports_power || !this.channels.length) return;
    const on = (this.state.relays ?? []).filter((relay) => relay === 1).length;
    const [power, voltage, pf] = [on * 40, 231, 0.97];
    this.state['power'] = { power, current: Number((power / voltage / pf).toFixed(2)), voltage, pf };
  }

  switch(no: number, isOn: boolean) {
    this.needChannel(no);
    return this.become({ relays: slot(no - 1, isOn ? 1 : 0) });
  }

  /** `value` as devices speak of levels: 0 to 99. */
  regulate(no: number, value: number) {
    this.needChannel(no);
    const regulators = this.channels.filter(({ switch_type }) => switch_type === 'regulator');
    const at = regulators.findIndex(({ switch_no }) => switch_no === no);
    if (at < 0) throw new Refusal(400, `Channel ${no} of ${this.name} has no levels`);
    return this.become({ dimmers: slot(at, value) });
  }

  turnOff() {
    return this.become({ relays: this.channels.map(() => 0) });
  }

  /** Opens (1), closes (-1), stops (0) or moves a curtain to `position` (2). */
  move(code: number, position?: number) {
    const curtain = this.state['curt'] as { pos: number } | undefined;
    if (!curtain) throw new Refusal(400, `${this.name} has no curtain`);
    const pos = { 1: 100, '-1': 0, 2: position }[code] ?? curtain.pos;
    return this.become({ curt: { pos } });
  }

  /** Takes new settings and confirms them. Switching off by itself is one: ATT3 holds the minutes of channel 3. */
  async configure(settings: Record<string, unknown>) {
    await this.home.world.after(MOMENT + this.delay);
    Object.assign(this.settings, settings);
    for (const [key, minutes] of Object.entries(settings)) {
      const no = Number(/^ATT(\d+)$/.exec(key)?.[1]);
      if (no) this.autoOff[no - 1] = { e: Number(minutes) ? '1' : '0', t: Number(minutes) };
    }
    this.report({ ev: { name: 'CFG_RCVD', val: '1' } });
  }

  /** A message on its command topic: "a" asks for its state, all else is a request of its kind's own. */
  hear(text: string) {
    if (text === 'a') void this.home.world.after(MOMENT + this.delay).then(() => this.report());
    else this.request(JSON.parse(text));
  }

  protected request(request: Record<string, unknown>): void {
    if (request['ask'] === 'autooff_status') {
      const answer = () => this.report({ autooff_sup: 1, afs: this.autoOff });
      return void this.home.world.after(MOMENT + this.delay).then(answer);
    }
    throw new Refusal(501, `${this.name} doesn't understand ${JSON.stringify(request)}`);
  }

  /** A request on the local network besides those to the channels. */
  local(method: string, path: string, body: string): unknown {
    if (method === 'GET' && path === '/info') return this.info();
    if (path === '/custom/ir' && this.model.sensors_capability?.['IR']) return { status: 'OK' };
    if (method === 'POST' && path === '/config') {
      const { config = {} } = JSON.parse(body.replace(/^body=/, ''));
      void this.configure(config);
      return { status: 'OK' };
    }
    throw new Refusal(501, `${this.name} has no ${method} ${path}`);
  }

  private info() {
    return {
      version: '2.4.1',
      mac: this.id.toUpperCase().match(/../g)!.join(':'),
      network: this.home.name,
      deviceip: '127.0.0.1',
      rssi: -58,
      mqttStatus: this.isOnline ? 1 : 0,
    };
  }

  // What it says

  /** Tells the home its state, or whatever it is given. */
  report(message: Report = this.state, isForced = false) {
    if (!this.isOnline && !isForced) return;
    const text = JSON.stringify(message);
    const { encryptKey } = this.secrets;
    const whole = encryptKey ? JSON.stringify(sealed(text, encryptKey)) : text;
    for (const topic of this.reportTopics) this.home.world.publish(topic, whole);
  }

  /** Keeps the flag at the broker that says whether the device is connected there. */
  showOnline(isOnline = this.isOnline) {
    this.isOnline = isOnline;
    if (!this.gateway)
      this.home.world.publish(`QU/${this.id}/status`, isOnline ? '1' : '0', { retain: true });
  }

  /** Takes over what the message says of the device's state. */
  keep(message: Report) {
    for (const [key, value] of Object.entries(message))
      if (key !== 'ev' && key !== 'devices') this.state[key] = merged(this.state[key], value);
    if (message.relays && !message['power']) this.measure();
  }

  /** The part of its state that a change touched; relays and levels go together. */
  protected changed(change: Report): Report {
    const keys = Object.keys(change);
    if (keys.includes('relays') || keys.includes('dimmers')) keys.push('relays', 'dimmers', 'power');
    return Object.fromEntries(Object.entries(this.state).filter(([key]) => keys.includes(key)));
  }

  // What the backend knows of it

  factory(): FactoryDeviceInfo {
    const { identifier, connectivity_type, subscription_topic, publish_topic, ...model } = this.model;
    return {
      device_id: this.id,
      device_id2: identifier === 'LATCH_FOB' ? digest(`dongle ${this.id}`).slice(0, 12) : undefined,
      dev_type: identifier,
      connectivity_type,
      subscription_topic,
      publish_topic,
      wifi_local_name: this.hasLan ? this.localName : undefined,
      wifi_hot_name: `${model.wifi_exp}${this.id}`,
      phone_number: this.plan.phoneNumber,
      device_pin: this.plan.phoneNumber && '0427',
      sensors_capability: model.sensors_capability,
      reports_power: model.reports_power,
      can_have_sensors: model.can_have_sensors,
      can_have_modular_sensors: model.can_have_modular_sensors,
      third_party_device_type: model.third_party_device_type,
      device_Type: this.model,
      ...this.secrets,
    };
  }

  get localName() {
    return `qevo-${this.id}.local`;
  }

  record(): UserDevice {
    const room = this.home.room(this.room);
    const partner = this.home.device(this.partner);
    return {
      ...this.extra,
      _id: this.registration,
      qd_id: this.id,
      device_name: this.name,
      device_type: this.model.identifier,
      device_info: this.factory(),
      p_ip: this.hasLan ? PUBLIC_ADDRESS : undefined,
      switch_appliances: this.switches(),
      dynamic_attributes: this.plan.attributes,
      room_id: room && { _id: room._id, name: room.name },
      gateway_qd_id: this.gateway?.id,
      gateway_UDid: this.gateway?.registration,
      paired_ud: partner && { _id: partner.registration, qd_id: partner.id, device_name: partner.name },
      meta: this.meta(),
    };
  }

  roomRecord(): RoomDevice {
    return {
      ...this.extra,
      ...this.factory(),
      device_name: this.name,
      UDid: this.registration,
      device_Type: this.model,
      switchAppliances: this.switches(),
      icon_type: this.icon,
      gateway_qd_id: this.gateway?.id,
      gateway_UDid: this.gateway?.registration,
      ud_meta: this.meta(),
    };
  }

  /** The channels as they are now. */
  switches(): SwitchAppliance[] {
    const { relays = [], dimmers = [] } = this.state;
    let regulators = 0;
    return this.channels.map((channel) => {
      const level = channel.switch_type === 'regulator' ? dimmers[regulators++] : undefined;
      return {
        ...channel,
        current_status: relays[channel.switch_no - 1] ?? 0,
        ...(typeof level === 'number' && { current_dimm: fromDimmVal(level, channel.dimming_steps) }),
      };
    });
  }

  private meta(): MeshMeta | undefined {
    const { meshAddress } = this.plan;
    const added = this.extra['meta'] as MeshMeta | undefined;
    // Most devices have none: what has any counts as one of the mesh.
    const meta = added ? { ...this.plan.meta, ...added } : this.plan.meta;
    if (meshAddress === undefined) return meta;
    const elements = this.channels.map((_, index) => ({ index }));
    const unicastAddress = meshAddress.toString(16).padStart(4, '0');
    return { ...meta, provision_data: { node: { unicastAddress, elements } } };
  }

  private channel({ name, type, appliance, steps, more }: ChannelPlan, no: number): SwitchAppliance {
    const { meshAddress } = this.plan;
    return {
      _id: idOf('channel', this.id, String(no)),
      name,
      switch_no: no,
      switch_type: type,
      appliance_type: appliance,
      device_id: this.id,
      UDid: this.registration,
      sboard_id: this.registration,
      dimming_steps: type === 'regulator' ? (steps ?? 5) : undefined,
      mesh_address: meshAddress === undefined ? undefined : String(meshAddress + no - 1),
      switch_attribute_struct: this.model.switch_attribute_struct?.[no - 1],
      runn_hr: [0, 0, 0],
      show_in_app: true,
      __v: 0,
      ...more,
    };
  }

  addChannel(plan: ChannelPlan): SwitchAppliance {
    const channel = this.channel(plan, this.channels.length + 1);
    this.channels.push(channel);
    this.autoOff.push({ e: '0', t: 0 });
    this.state.relays = [...(this.state.relays ?? []), 0];
    if (plan.type === 'regulator') this.state.dimmers = [...(this.state.dimmers ?? []), 0];
    return channel;
  }

  private needChannel(no: number) {
    if (!this.channels.some(({ switch_no }) => switch_no === no))
      throw new Refusal(404, `${this.name} has no channel ${no}`);
  }
}

/** Lists and records are changed where the new value says something. */
function merged(known: unknown, value: unknown): unknown {
  if (Array.isArray(known) && Array.isArray(value)) return known.map((old, at) => value[at] ?? old);
  const areRecords = [known, value].every((each) => each && typeof each === 'object' && !Array.isArray(each));
  return areRecords ? { ...(known as object), ...(value as object) } : value;
}

/** A list that says something in one place only. */
const slot = (at: number, value: number): (number | null)[] => [...Array<null>(at).fill(null), value];
