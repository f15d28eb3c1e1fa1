import type { StoredPattern } from './light-patterns';
import type { LightReport, MoodRecord } from './lights';

/** How a device type is reached. */
export const Connectivity = { WIFI: 1, GSM: 2, WIFI_AND_GSM: 3, BLE: 4, BLE_MESH: 5 } as const;
export type Connectivity = (typeof Connectivity)[keyof typeof Connectivity];

export type SwitchType = 'toggle' | 'regulator' | 'color' | 'dual' | 'curtain';

/** One output channel of a device. */
export interface SwitchAppliance {
  _id: string;
  name: string;
  /** From 1. */
  switch_no: number;
  switch_index?: number;
  switch_type?: SwitchType;
  appliance_type?: string;
  /** The hardware id (`qd_id`) of the channel's device. */
  device_id: string;
  /** The id of the device's registration in the home. */
  UDid: string;
  sboard_id?: string;
  current_status?: number;
  current_dimm?: number;
  /** Number of dimmer levels; 5 when absent. */
  dimming_steps?: number;
  mesh_address?: number | string;
  switch_attribute_struct?: ChannelAttributes;
  patterns?: StoredPattern[];
  moods?: MoodRecord[];
  /** Running time: hours, minutes and a ring value from 0 to 100. */
  runn_hr?: [number, number, number];
  display_color?: string;
  show_in_app?: boolean;
  /** What the channel does in an appliance with a page of its own. */
  feature?: { id: number; name: string; switch_name: string }[];
  switch_timer_status?: boolean | number;
  /** When the running timer switches, as an ISO date. */
  switch_timer_at?: string;
  autooff_status?: boolean | number;
  /** In minutes. */
  autooff_time?: number;
  __v?: number;
}

/** Yes or no, in the forms in which records hold it. */
export type DeviceFlag = boolean | number | string | null;

export type SensorsCapability = Partial<Record<string, DeviceFlag>>;

/** What one device can do differently from its model. It counts where `override` is set. */
export interface DynamicAttributes {
  sensors_capability?: SensorsCapability;
  sensor_type?: { override?: DeviceFlag; value?: DeviceFlag };
  reports_power?: { override?: DeviceFlag; value?: DeviceFlag };
  can_have_sensors?: { override?: DeviceFlag; value?: DeviceFlag };
  [key: string]: unknown;
}

/** What the light on a channel can do. */
export interface ChannelAttributes {
  /** It counts more than what the model says. */
  override?: boolean;
  rgb_channel?: boolean;
  white_channel?: boolean;
  /** How some records spell `white_channel`. */
  white_chanel?: boolean;
  www_channel?: boolean;
  tv_channel?: boolean;
}

/** How the owner resets a device of a model, and what the device shows then: codes of the constants. */
export interface ResetPattern {
  factoryset_pattern?: number;
  factoryset_pattern_meta?: {
    /** Times to toggle, or seconds to hold the button. */
    count?: number;
    on_off_txt?: string;
    after_reset_color?: string;
    smart_config_indicator_count?: number;
  };
  after_factoryset_pattern?: number;
  after_factoryset_pattern_smart_config?: number;
}

/** A device model. */
export interface DeviceTypeRecord {
  _id?: string;
  identifier: string;
  alias_name?: string;
  connectivity_type?: Connectivity;
  /** What the device proves itself with when it is added. */
  auth_type?: number;
  third_party_device_type?: number;
  /** The kind of each channel, in their order. */
  switch_struct?: string[];
  /** Numbers, from 1, of the regulators that can be set up as plain switches too. */
  optional_regulators?: number[];
  /** The device must stand in a room. */
  is_stable?: DeviceFlag;
  /** 1 for a device that can't stand in a room. */
  room_not_valid?: number;
  /** How the name of the device's own Wi-Fi begins; its hardware id follows. */
  wifi_exp?: string;
  /** 1 where the user picks the channels to be shown. */
  select_switches_after_config?: number;
  product_img?: string;
  base_device_type?: { product_img?: string; reset_pattern?: ResetPattern };
  switch_attribute_struct?: ChannelAttributes[];
  sensors_capability?: SensorsCapability;
  reports_power?: DeviceFlag;
  can_have_sensors?: DeviceFlag;
  can_have_modular_sensors?: DeviceFlag;
  /** Comma-separated topic templates. */
  subscription_topic?: string;
  publish_topic?: string;
}

/** The record that the factory wrote of a device; `apikey`, `apiSecret` and `encryptKey` are secrets. */
export interface FactoryDeviceInfo {
  device_id: string;
  /** What the home calls it, where the backend tells. */
  device_name?: string;
  /** Under which a lock knows its dongle. */
  device_id2?: string;
  dev_type: string;
  connectivity_type?: Connectivity;
  wifi_local_name?: string;
  /** The name of the device's own Wi-Fi. */
  wifi_hot_name?: string;
  apikey?: string;
  apiSecret?: string;
  encryptKey?: string;
  phone_number?: string;
  /** What a text message to the device must name. */
  device_pin?: string;
  /** Comma-separated topic templates. */
  subscription_topic?: string;
  publish_topic?: string;
  sensors_capability?: SensorsCapability;
  reports_power?: DeviceFlag;
  can_have_sensors?: DeviceFlag;
  /** Its sensors sit in slots, and the user says which one sits where. */
  can_have_modular_sensors?: DeviceFlag;
  third_party_device_type?: number;
  device_Type?: DeviceTypeRecord;
  relays?: number[];
  dimmers?: number[];
}

/** What a request to a device on the local network needs: its id, where it is, and what signs the request. */
export type LanDevice = Partial<
  Pick<FactoryDeviceInfo, 'device_id' | 'wifi_local_name' | 'apikey' | 'apiSecret'>
>;

/** What a mesh device's provisioning left behind. */
export interface MeshMeta {
  provision_data?: { node?: { unicastAddress: string; elements: { index: number }[] } };
  /** 2 for a channel that is driven through its second element. */
  www_config?: (number | null)[];
  /** Its ids in the partner cloud, for a device that belongs there. */
  ty_dev_id?: string;
  ty_home_id?: string;
  [key: string]: unknown;
}

export interface DeviceWarranty {
  warranty_start_date?: string;
  expiry_date?: string;
  /** In days. */
  initial_warranty?: number;
}

/** Whether the user is told when a sensor's reading `k` becomes `v`. */
export interface SensorNotice {
  k: string;
  v: number | string;
  a: boolean;
}

/** An image of the software that runs on a device. */
export interface FirmwareImage {
  /** Its address on the web. */
  filepath: string;
  target: { version: string };
}

/** The images that a device may take. */
export interface DeviceFirmwares {
  device_id: string;
  updates: FirmwareImage[];
}

/** A device registered in a home. */
export interface UserDevice {
  _id: string;
  qd_id: string;
  device_name: string;
  /** Stands in where the device was given no name of its own. */
  name?: string;
  device_type: string;
  device_info?: FactoryDeviceInfo | FactoryDeviceInfo[];
  switch_appliances?: SwitchAppliance[];
  dynamic_attributes?: DynamicAttributes;
  room_id?: unknown;
  gateway_qd_id?: string;
  gateway_UDid?: string;
  /** The dongle that works a lock from afar. */
  paired_ud?: Pick<UserDevice, '_id' | 'qd_id' | 'device_name'>;
  /** The address that its home has on the internet. */
  p_ip?: string;
  meta?: MeshMeta;
  /** The update that waits for the device. */
  firmware_update?: { target?: { version?: string } };
  /** The id of its factory record. */
  qevo_device_id?: string;
  mcu_supported?: DeviceFlag;
  display_color?: string;
  /** Of a sensor. */
  notif?: SensorNotice[];
}

/** A device as the page of one room gets it: the registration with its factory fields beside it. */
export interface RoomDevice extends Partial<Omit<FactoryDeviceInfo, 'device_id'>> {
  device_id?: string;
  device_name: string;
  UDid: string;
  device_Type?: DeviceTypeRecord;
  switchAppliances?: SwitchAppliance[];
  device_config?: Record<string, unknown>;
  icon_type?: string;
  gateway_qd_id?: string;
  gateway_UDid?: string;
  ud_meta?: MeshMeta;
  health?: number;
}

/** A switch that belongs to a group. */
export interface GroupMember {
  switch_appliance: string;
  switch_no: number;
  ud_id: string;
  // Of a mesh device.
  gateway_UDid?: string;
  gateway_qd_id?: string;
  ud_meta?: MeshMeta;
  // What the member's own record says of it, once it was looked up.
  _id?: string;
  device_id?: string;
  name?: string;
  color_conf?: ChannelAttributes | null;
  // What it told the screen that works the group.
  switch_status?: number | null;
  available?: boolean;
}

/** Switches that are worked together. */
export interface GroupControlRecord {
  _id: string;
  name: string;
  group_type: 'color' | 'regulator' | 'toggle';
  devices: GroupMember[];
  room_id?: string | null;
  /** What its members in the Bluetooth mesh listen to. */
  mesh_group?: { address: string; name: string; parentAddress?: string };
  moods?: MoodRecord[];
}

/** The answer of `userdevices/byroom`. */
export interface RoomSwitches {
  switchAppliances: SwitchAppliance[];
  devicesInfo: Record<string, RoomDevice>;
  groups?: GroupControlRecord[];
  power_flag?: boolean;
}

/** The answer of `userdevices/mydevices`. */
export interface HomeDevices {
  rooms: { room_id: string; room_name: string; devices: UserDevice[] }[];
  other_devices: UserDevice[];
}

/** The switch command, whatever road it takes. */
export interface DeviceAction {
  device: string;
  userdevice: string;
  switch_no: number | string;
  /** Absent in a "regulate" command. */
  switch_state?: 0 | 1;
  /** The phone's clock when the command was made. */
  key: number;
  mobId: string;
  act_type: 'switch' | 'regulate';
  id: string;
  /** Of a "regulate" command; a chimney's others have none. */
  dimm_value?: number | null;
  gateway_qd_id?: string;
  gateway_UDid?: string;
  unicastAddress?: string;
  node_index?: number;
}

/** Whether a device answers through the cloud (`on_`) and on the spot (`off_`). */
export interface DeviceReachability {
  on_available?: boolean;
  off_available?: boolean;
}

export interface SwitchReport {
  relays?: (number | null)[];
  dimmers?: (number | null)[];
  dimmer?: number;
  [key: string]: unknown;
}

/** The merged state of a device. */
export interface DeviceData {
  switch?: SwitchReport;
  color?: LightReport;
  power?: unknown;
  sns?: Record<string, { v: unknown; a?: unknown }[]>;
  cooking?: unknown;
  curt?: { pos?: number };
  afs?: unknown;
  other?: Record<string, unknown>;
}

/** A device's word of something that happened. */
export interface DeviceEvent {
  name: string;
  val?: string | number;
  cs?: string;
}

/** 1 online, 2 offline, 3 heard from without an online report. */
export type DeviceStatus = 1 | 2 | 3;

/** Whether a device of this status can be reached through the cloud. */
export const isReachable = (status: DeviceStatus | undefined) => status === 1 || status === 3;

/** What `_mqt` carries for a device. */
export interface DeviceMessage {
  device_id: string;
  status?: DeviceStatus;
  /** All that the device has said. */
  data?: DeviceData;
  /** The part of `data` that came with this message. */
  news?: DeviceData;
  ev?: DeviceEvent;
  internal_redirect?: true;
}
