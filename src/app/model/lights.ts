import type { ChannelAttributes, GroupMember, RoomDevice, SwitchAppliance } from './device';
import type { MeshNodeStatus } from './mesh';
import { hasTwoElements } from './mesh-channels';
import { COLOR_TEMP_RANGE } from './tables/lights';

const { MIN, MAX } = COLOR_TEMP_RANGE;

export interface MoodRecord {
  name: string;
  color: string;
  /** It came with the app and is never stored. */
  default?: boolean;
}

/** What a light tells of itself. */
export interface LightReport {
  /** Colour. */
  c?: string;
  /** Temperature: "K" and the kelvin. Gateways of the mesh leave the letter out. */
  k?: string | number;
  /** Brightness: up to 255, or in percent through a gateway. */
  b?: number;
  /** It shines white. */
  wc?: number | boolean;
  /** It plays the pattern `pId`. */
  p?: number | boolean;
  pId?: string;
}

/** What the colour picker shows; the last three are for the strip around a screen. */
export type LightSegment = 'colors' | 'white' | 'www' | 'tv' | 'scene' | 'settings';

export const isWhiteLight = ({ white_channel, white_chanel }: ChannelAttributes) =>
  !!(white_channel || white_chanel);

export function segmentsOf(channels: ChannelAttributes): LightSegment[] {
  const { rgb_channel, www_channel, tv_channel } = channels;
  return [
    ...(rgb_channel ? (['colors'] as const) : []),
    ...(isWhiteLight(channels) ? (['white'] as const) : []),
    ...(www_channel ? (['www'] as const) : []),
    ...(tv_channel ? (['tv', 'scene', 'settings'] as const) : []),
  ];
}

export function firstSegment(channels: ChannelAttributes): LightSegment {
  const offered = segmentsOf(channels);
  return (['tv', 'www', 'colors', 'white'] as const).find((each) => offered.includes(each)) ?? 'colors';
}

/** What any member can do. The last one that has colours or warmth says what a group opens with. */
export function groupChannels(members: readonly GroupMember[]) {
  const all = members.flatMap(({ color_conf }) => color_conf ?? []);
  const channels: ChannelAttributes = {
    rgb_channel: all.some(({ rgb_channel }) => rgb_channel),
    white_channel: all.some(isWhiteLight),
    www_channel: all.some(({ www_channel }) => www_channel),
  };
  const last = all.findLast(({ rgb_channel, www_channel }) => rgb_channel || www_channel);
  return { channels, segment: last?.www_channel ? 'www' : last ? 'colors' : firstSegment(channels) } as const;
}

// Scales

/** The kelvin of a text such as "K4000". */
export function kelvinOf(text: string | undefined): number | undefined {
  const digits = /^K(\d{4})/.exec(text ?? '')?.[1];
  return digits ? Number(digits) : undefined;
}

export const temperatureText = (k: string | number) => (/^\d/.test(String(k)) ? `K${k}` : String(k));

/** Percent as lights take it. */
export const lightLevel = (percent: number) => Math.trunc((percent * 255) / 100);

/** A reported brightness in percent; nothing for a light that doesn't tell. */
export function reportedBrightness(b: number | undefined, hasGateway: boolean): number | undefined {
  const level = Math.trunc(Number(b));
  if (!level) return undefined;
  return hasGateway ? level : Math.round((level * 100) / 255);
}

/** How the mesh is told a temperature. */
export const temperatureLevel = (kelvin: number) => 1 + ((kelvin - MIN) * 254) / (MAX - MIN);

/** What is new of a light; what isn't named stays as it was. */
export interface LightNews {
  tempColor?: string;
  brightness?: number;
  isActive1?: number;
}

/** A light with two elements tells its warmth and its brightness like two lamps. */
export function readTwoElements(dimmers: readonly unknown[], relays: readonly unknown[] = []): LightNews {
  const [warmth, brightness] = dimmers;
  const isOn = relays[1];
  return {
    ...(typeof warmth === 'number' && { tempColor: `K${Math.trunc(MIN + (warmth * (MAX - MIN)) / 99)}` }),
    ...(typeof brightness === 'number' && { brightness }),
    ...(typeof isOn === 'number' && { isActive1: isOn }),
  };
}

/** What the nodes of the mesh tell of one light. */
export function readNodes(
  nodes: readonly MeshNodeStatus[],
  light: SwitchAppliance,
  device: RoomDevice | undefined,
): LightNews {
  const own = parseInt(String(light.mesh_address), 10);
  const isDouble = hasTwoElements(light, device);
  const at = (address: number) => nodes.find(({ meshAddress }) => meshAddress === address);
  const power = at(own + (isDouble ? 1 : 0));
  const warmth = isDouble ? at(own) : power?.isOnline ? power : undefined;
  const kelvin = isDouble
    ? warmth && warmth.isOnline !== false && MIN + (warmth.lum ?? NaN) * 45.35
    : warmth?.temp;
  return {
    ...(kelvin && { tempColor: `K${kelvin}` }),
    ...(power?.isOnline && { isActive1: power.onOff }),
    ...(power?.lum !== undefined && { brightness: power.lum }),
  };
}
