import type { RoomDevice, SwitchType } from './device';
import { serverId } from './ids';
import type { SwitchChannel } from './switch-channel';
import { CURTAINS } from './tables/device-types';

/** A curtain: a channel of a board, or a motor that is a device of its own. */
export interface Curtain {
  device_id: string;
  UDid: string;
  /** "curtain" for a channel. */
  switch_type?: SwitchType;
  switch_no?: number;
  device_name: string;
  /** The settings and records of a channel go by this id. */
  switch_appliance_id?: string;
  device_config?: RoomDevice['device_config'];
  /** What a channel, and what a motor, is shown as. */
  appliance_type?: string;
  icon_type?: string;
  /** From 0, closed, to 100. */
  pos_value?: number;
  /** Where the device last said it was. */
  reported?: number;
}

export const CurtainAct = { OPEN: 1, CLOSE: -1, STOP: 0, GO_TO: 2 } as const;
export type CurtainAct = (typeof CurtainAct)[keyof typeof CurtainAct];

export interface CurtainCommand {
  type: 'curtain';
  UDid: string;
  act_type: 'cart_up' | 'cart_down' | 'cart_stop' | 'set_control';
  position?: number;
  switch_no?: number;
}

const ACT_TYPES = { 1: 'cart_up', '-1': 'cart_down', 0: 'cart_stop', 2: 'set_control' } as const;

export const curtainCommand = ({ UDid, pos_value, switch_no }: Curtain, act: CurtainAct): CurtainCommand => ({
  type: 'curtain',
  UDid,
  act_type: ACT_TYPES[act],
  ...(act === CurtainAct.GO_TO && { position: pos_value }),
  switch_no,
});

/** The stem of the picture's file: "gate-motor" for "Gate Motor". */
export const curtainStem = (kind: string | undefined) =>
  (kind || 'Curtain').toLowerCase().replaceAll(' ', '-');

/** The kind of a stem, as it is shown: "Gate Motor" for "gate-motor". */
export const curtainName = (stem = '') =>
  stem
    .toLowerCase()
    .split('-')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');

export const takesPositions = ({ device_config }: Curtain) => String(device_config?.['crps']) === '1';

/** The curtains of a room, those on boards first. What is `known` of their positions stays. */
export function curtainsOf(
  channels: SwitchChannel[],
  devices: Record<string, RoomDevice>,
  known: readonly Curtain[],
): Curtain[] {
  const onBoards = channels
    .filter(({ switch_type }) => switch_type === 'curtain')
    .map((channel) =>
      Object.assign(channel, {
        device_name: channel.name ?? '',
        switch_appliance_id: serverId(channel),
        device_config: devices[channel.device_id]?.device_config,
      }),
    );
  const boards = new Set(onBoards.map(({ device_id }) => device_id));
  const motors = Object.entries(devices)
    .filter(([id, { device_Type }]) => CURTAINS[device_Type?.identifier ?? ''] && !boards.has(id))
    .map(([device_id, device]) => {
      // What was searched for shows the record that is known, so that stays.
      const curtain = known.find((one) => one.device_id === device_id) ?? {};
      return Object.assign(curtain, device, { device_id, icon_type: curtainStem(device.icon_type) });
    });
  return [...onBoards, ...motors];
}
