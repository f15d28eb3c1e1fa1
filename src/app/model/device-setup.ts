import { build } from './build-settings';
import type { OptionalDimmer } from './catalogue';
import { getConfigWiFiPass } from './ciphers';
import type { DeviceTypeRecord } from './device';

export interface DeviceExistsQuery {
  device_id: string;
  device_pin?: string | null;
  homeId?: string;
}

export const DEVICE_STANDING = { REFUSED: 0, FREE: 1, IN_THIS_HOME: 2, IN_ANOTHER_HOME: 3 } as const;

export interface DeviceExistsReply {
  /** A `DEVICE_STANDING`. */
  status?: number;
  message?: string;
  /** Without a model the backend doesn't know the device. */
  meta?: { device_Type?: DeviceTypeRecord };
  /** A command for devices that are set up over Bluetooth. */
  encrypted?: string;
}

/** A device of the maker's that stands in no home yet. */
export interface UnpackedDevice {
  _id: string;
  device_id: string;
  device_Type: DeviceTypeRecord;
}

/** What a device tells of itself in set-up, for the backend alone. */
export interface DeviceFacts {
  rn?: unknown;
  dn?: unknown;
  rT?: unknown;
  rF?: unknown;
  dS?: unknown;
  res_v?: unknown;
  pwr?: unknown;
  sT?: unknown;
  ir?: unknown;
}

/** `create_device_payload`: what the steps of a set-up gather for the registration. */
export interface DeviceRegistration extends DeviceFacts {
  /** The hardware id. */
  device: string;
  device_pin?: string | null;
  /** What the device proves itself with. */
  enc?: string | null;
  override_switch_struct?: { index: number; type: 'toggle' }[];
}

/** `device_details`: the device in set-up, as far as it is known before it answers. */
export interface DeviceInSetup {
  /** The name of the device's own Wi-Fi, or how it begins. */
  wifi_hot_name: string;
  type_name: string;
  type_alias_name?: string;
  /** Empty or `NO_ID` when the user gave none. */
  user_given_device_id?: string;
  type_details?: DeviceTypeRecord;
  /** Of a registered device that gets another Wi-Fi. */
  device_id?: string;
  apikey?: string;
  apiSecret?: string;
}

/** Stands for the id that the user didn't give. */
export const NO_ID = 'xxx';

/** Configurations by their version, and under "common" what belongs to each of them. */
export type SetupConfig = Partial<Record<string, Record<string, unknown>>>;

/** What a new device is told besides its Wi-Fi. */
export function setupConfig(dimmers: OptionalDimmer[] = []): SetupConfig {
  const httpServer = build.device_config_servers[build.prod ? 'prod' : 'dev'];
  const uses = dimmers.map(({ use_dimmer }, at) => [`use_dimmer_${at + 1}`, use_dimmer ? 1 : 0]);
  return {
    2: { homeId: 1, httpServer, configURL: '/deviceroutes/config' },
    ...(uses.length && { common: Object.fromEntries(uses) }),
  };
}

export interface StoredNetwork {
  ssid: string;
  [more: string]: unknown;
}

export interface ScannedNetwork {
  ssid: string;
  /** In dBm. */
  rssi: number;
}

export interface ChosenNetwork {
  name: string;
  password: string;
}

/** The network that the phone is in, as the phone tells it. */
export interface JoinedNetwork {
  SSID: string;
  /** The address of its access point. */
  BSSID: string;
  password: string;
}

/** How many of the three arcs of the signal are lit. */
export const signalArcs = (rssi: number) => [-90, -70, -30].filter((least) => rssi >= least).length;

/** Whether devices can be told this password: they take one byte for each character. */
export const isSendable = (password: string) => [...password].every((letter) => letter <= '\xff');

/**
 * The list of networks that a device is to keep. It gives back those that it stores, without their passwords, and
 * forgets the last ones when there is no room for a new one.
 */
export function wifiList({ name, password }: ChosenNetwork, stored?: StoredNetwork[], maxNetworks?: unknown) {
  const chosen = { ssid: encodeURIComponent(name), pass: getConfigWiFiPass(password) };
  if (!stored) return [chosen];
  const kept = stored.map((network) => ({
    ...network,
    pass: network.ssid === name ? chosen.pass : getConfigWiFiPass('null'),
  }));
  if (stored.some(({ ssid }) => ssid === name)) return kept;
  return [chosen, ...kept].slice(0, Math.max(Number(maxNetworks) || 1, 1));
}

/** Only what the backend can use: no other member of a device's answer gets into a registration. */
export function factsOf({ rn, dn, rT, ir, ...more }: DeviceFacts): DeviceFacts {
  const facts: DeviceFacts = rn || dn || rT ? { rn, dn, rT } : {};
  for (const name of ['rF', 'dS', 'res_v', 'pwr', 'sT'] as const) if (more[name]) facts[name] = more[name];
  if ([0, 1, true, false].includes(ir as number)) facts.ir = !!ir;
  return facts;
}

/** A channel of a new device, and whether the app shows it. */
export interface ShownChannel {
  /** Its kind. */
  name: string;
  /** Its label. */
  switch_struct: string;
  show: boolean;
}

/** What the steps of a set-up gathered, as the registration carries it. */
export function registrationOf({
  enc: cs,
  device_pin,
  override_switch_struct,
  ...payload
}: DeviceRegistration) {
  return {
    cs,
    device_pin,
    ...factsOf(payload),
    ...(override_switch_struct?.length && { override_switch_struct }),
  };
}

/** The id in the address that is printed as a tag's QR code; nothing for any other code. */
export function tagIdOf(code: string): string | undefined {
  const id = new URLSearchParams(code.split('?')[1]).get('qr');
  return id?.length === 18 ? id : undefined;
}
