import type { HomeDevices, SwitchAppliance, SwitchType, UserDevice } from './device';

export type GroupType = 'color' | 'regulator' | 'toggle';

/** A switch that can be made part of a group. */
export interface GroupControlCandidate extends SwitchAppliance {
  group_type: GroupType;
  gateway_UDid?: string;
  gateway_qd_id?: string;
  ud_meta?: UserDevice['meta'];
  /** The id of the device's registration. */
  ud_id: string;
  /** Absent for a device outside the rooms. */
  room?: { room_id: string; room_name: string };
}

const GROUP_TYPES: Partial<Record<SwitchType, GroupType[]>> = {
  color: ['color'],
  regulator: ['regulator', 'toggle'],
  toggle: ['toggle'],
};

/** Every switch of the home once for each kind of group it can join. Outside the rooms that is one kind only. */
export const groupCandidates = ({ rooms, other_devices }: HomeDevices): GroupControlCandidate[] => [
  ...rooms.flatMap(({ room_id, room_name, devices }) =>
    devices.flatMap((device) =>
      candidatesOf(device).map((candidate) => ({ ...candidate, room: { room_id, room_name } })),
    ),
  ),
  ...other_devices.flatMap((device) =>
    candidatesOf(device).filter(({ switch_type, group_type }) => switch_type === group_type),
  ),
];

function candidatesOf(device: UserDevice): GroupControlCandidate[] {
  const { gateway_UDid, gateway_qd_id, meta: ud_meta, qd_id: device_id, _id: ud_id } = device;
  return (device.switch_appliances ?? []).flatMap((channel) =>
    (GROUP_TYPES[channel.switch_type!] ?? []).map((group_type) => ({
      ...channel,
      gateway_UDid,
      gateway_qd_id,
      ud_meta,
      device_id,
      ud_id,
      group_type,
    })),
  );
}
