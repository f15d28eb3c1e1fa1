import type { GroupControlRecord, SwitchAppliance } from '../../src/app/model/device';
import type { Answers } from '../asking';
import { idOf } from '../ids';
import { setLight } from '../lights';
import { recordsOf } from '../records';
import { Refusal } from '../refusal';

interface GroupMember {
  switch_no: number;
  ud_id: string;
  switch_appliance: string;
}

export interface Group {
  _id: string;
  name: string;
  group_type: 'toggle' | 'regulator' | 'color';
  devices: GroupMember[];
  room_id?: string | null;
  mesh_group?: GroupControlRecord['mesh_group'];
  mesh_devices?: GroupMember[];
  moods?: GroupControlRecord['moods'];
}

export const groups = recordsOf<Group>('Group', (home) => {
  const group = (
    name: string,
    group_type: Group['group_type'],
    members: SwitchAppliance[],
    room_id?: string,
  ) => {
    const devices = members.map(({ _id, UDid, switch_no }) => ({
      switch_no,
      ud_id: UDid,
      switch_appliance: _id,
    }));
    const _id = idOf('group', home.id, ...(room_id ? [] : [name]));
    return { _id, name, group_type, devices, room_id: room_id ?? null, moods: [] };
  };
  const room = home.rooms.find(({ name }) => name === 'Living Room');
  const lights = home
    .devicesIn(room?._id)
    .flatMap(({ channels }) => channels)
    .filter(({ name }) => /Light/.test(name));
  if (!room || lights.length < 2) return [];
  const named = (...names: string[]) =>
    home.devices.flatMap(({ channels }) => channels).filter(({ name }) => names.includes(name));
  return [
    group('All Lights', 'toggle', lights, room._id),
    group('Party Lights', 'color', named('Headboard Strip', 'Garden Bulb')),
    group('All Fans', 'regulator', named('Ceiling Fan', 'Bedroom Fan')),
  ];
});

/** Channels that are worked together. */
export default {
  'GET group_control/groups': (asking) => groups.in(asking, asking.text('home_id')),
  'POST group_control/new': (asking) => {
    const { group_type, devices, room_id, group_info } = asking.body as unknown as Group & {
      group_info?: Group['mesh_group'];
    };
    if (!Array.isArray(devices) || devices.length < 2)
      throw new Refusal(400, 'A group has two members at least');
    const fields = { name: asking.text('name'), group_type, devices, room_id: room_id ?? null, moods: [] };
    return groups.add(asking, asking.text('home_id'), {
      ...fields,
      ...(group_info && { mesh_group: group_info }),
    });
  },
  'POST group_control/edit': (asking) => {
    const { group_control_id, home_id: _home, mesh_devices_diff: _diff, ...fields } = asking.body;
    return groups.edit(asking, String(group_control_id), fields);
  },
  'POST group_control/delete': (asking) => groups.remove(asking, asking.text('group_control_id')),
  /** A command for all members: on or off, a level, or a light's setting. */
  'POST group_control': (asking) => {
    const { one, home } = groups.find(asking, asking.text('groupControl_id'));
    const { type, switch_state, dimm_value } = asking.body;
    for (const { ud_id, switch_no } of one.devices) {
      const device = home.device(ud_id);
      if (!device?.isReachable) continue;
      if (type) setLight(device, asking.body);
      if (typeof switch_state === 'number') void device.switch(switch_no, switch_state === 1);
      if (typeof dimm_value === 'number') void device.regulate(switch_no, dimm_value);
    }
    return { status: 1 };
  },
} satisfies Answers;
