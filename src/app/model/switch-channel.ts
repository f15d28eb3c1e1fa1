import type { ChannelAttributes, DeviceTypeRecord, SwitchAppliance, SwitchReport } from './device';
import { fromDimmVal } from './dimmer';
import { serverId } from './ids';
import { readPatterns } from './light-patterns';
import type { LightReport } from './lights';
import { sorter } from './lists';

/** A channel as a tile shows it: the record itself, with what the screen knows of it. */
export interface SwitchChannel extends SwitchAppliance {
  /** The state shown. */
  isActive1?: boolean | number;
  /** A command is on its way. */
  show_loader?: boolean;
  /** When a command was last shown as carried out, though the device had yet to tell. */
  done_at?: number;
  isRegulator?: boolean;
  durationHrs?: number;
  durationMins?: number;
  /** The type is one that a remote drives. */
  show_remote?: boolean;
  /** What its light told last. */
  color?: LightReport;
  current_color?: string;
  /** What its light can do, for the colour picker. */
  color_conf?: ChannelAttributes;
  showWhite?: boolean;
  /** Marks the newest command of a channel that confirms. */
  hash?: number;
}

/** The hours and minutes for which a channel ran today, on its tile or as the backend gave them. */
export const runningTime = ({ durationHrs, durationMins, runn_hr = [0, 0, 0] }: Partial<SwitchChannel>) => [
  durationHrs ?? runn_hr[0],
  durationMins ?? runn_hr[1],
];

/** Applies what a device reports to its channels. A slot without a value leaves its channel as it was. */
export function applySwitchReport(
  channels: SwitchChannel[],
  { relays, dimmers, dimmer }: SwitchReport,
  levelOf = fromDimmVal,
) {
  const levels = Array.isArray(dimmers) ? dimmers : dimmer === undefined ? [] : [dimmer];
  let next = 0;
  for (const channel of [...channels].sort((one, other) => one.switch_no - other.switch_no)) {
    const state = Array.isArray(relays) ? relays[channel.switch_no - 1] : undefined;
    if (state !== undefined && state !== null) channel.isActive1 = state === 1;
    // Only regulators have a level: they take the values in turn.
    if (channel.switch_type !== 'regulator') continue;
    const level = levels[next];
    if (level === undefined || level === null) continue;
    channel.current_dimm = levelOf(level, channel.dimming_steps || undefined);
    next++;
  }
}

/** What the colour picker needs to know of a light. */
export const colorPickerInputs = (channel: SwitchChannel) => ({
  presentColor: channel.current_color,
  device: channel,
  patterns: readPatterns(channel.patterns ?? []),
  color_conf: channel.color_conf,
  original_patterns: channel.patterns ?? [],
  mqcolorObject: channel.color,
});

/** What a light can do: what its own record says where that overrides its model. */
export const lightChannels = (
  { switch_attribute_struct: own, switch_no }: SwitchAppliance,
  model: DeviceTypeRecord | undefined,
) => (own?.override ? own : model?.switch_attribute_struct?.[switch_no - 1]);

export function takeLightReport(channel: SwitchChannel, report: LightReport) {
  channel.color = report;
  channel.current_color = report.c || channel.current_color;
}

/** What the colour picker hands back when it is closed by its own button. */
export interface PickedColor {
  tempColor?: string;
  brightness?: number;
}

export function takeColor(channel: SwitchChannel, { tempColor, brightness }: PickedColor = {}) {
  channel.current_color = tempColor || channel.current_color;
  channel.current_dimm = brightness ?? channel.current_dimm;
}

/** Whether a remote of the room drives appliances of this type too. */
export const isDrivenByRemote = (type: string | undefined) => type === 'TV' || type === 'Air Conditioner';

/**
 * Takes over what the backend says of a channel. Tiles and pending commands hold the record that is `known`, so that
 * stays and changes.
 */
export function takeChannel(fresh: SwitchAppliance, known: Partial<SwitchChannel> = {}): SwitchChannel {
  const [durationHrs, durationMins] = fresh.runn_hr ?? [known.durationHrs ?? 0, known.durationMins ?? 0];
  return Object.assign(known, fresh, {
    _id: serverId(fresh),
    isActive1: fresh.current_status,
    current_dimm: Math.trunc(fresh.current_dimm ?? 1),
    isRegulator: fresh.switch_type === 'regulator',
    show_remote: isDrivenByRemote(fresh.appliance_type),
    durationHrs,
    durationMins,
  });
}

/** The order of the room; what was never put in order stands board by board. */
export function orderChannels<Channel extends SwitchAppliance>(channels: Channel[]): Channel[] {
  const boards = [...new Set(channels.map(({ UDid }) => UDid))];
  const byBoard = boards.flatMap((board) =>
    sorter(
      channels.filter(({ UDid }) => UDid === board),
      'switch_no',
    ),
  );
  return sorter(byBoard, 'switch_index');
}
