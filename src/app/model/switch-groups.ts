import type { GroupControlRecord, SwitchAppliance } from './device';

/** A switch of the home, with the room that it stands in, if any. */
export interface PlacedSwitch extends SwitchAppliance {
  room?: { room_id: string; room_name: string };
}

export interface RoomSection<Switch = PlacedSwitch> {
  devices: Switch[];
  room_name: string;
  /** Empty for what stands in no room. */
  room_id: string;
}

/** The switches room by room, as the rooms first come up; those outside rooms together, named `others`. */
export function sectionsByRoom<Switch extends PlacedSwitch>(
  switches: readonly Switch[],
  others: string,
): RoomSection<Switch>[] {
  const sections = new Map<string, RoomSection<Switch>>();
  for (const one of switches) {
    const { room_id, room_name } = one.room?.room_id ? one.room : { room_id: '', room_name: others };
    const section = sections.get(room_id) ?? { devices: [], room_name, room_id };
    section.devices.push(one);
    sections.set(room_id, section);
  }
  return [...sections.values()];
}

/** A group knows its members by their ids only: what works them needs to know the switches themselves. */
export function completeMembers(group: GroupControlRecord, sections: readonly RoomSection[]) {
  const switches = new Map(sections.flatMap(({ devices }) => devices.map((one) => [one._id, one])));
  for (const member of group.devices) {
    const found = switches.get(member.switch_appliance);
    if (!found) continue;
    const { _id, device_id, name, switch_no, switch_attribute_struct } = found;
    Object.assign(member, { _id, device_id, name, switch_no, color_conf: switch_attribute_struct ?? null });
  }
}

/** What the colour picker needs to work a whole group. */
export const groupPickerInputs = (group: GroupControlRecord) => ({
  mode: 'group' as const,
  group_type: group.group_type,
  device: group,
  patterns: [],
  original_patterns: [],
});
