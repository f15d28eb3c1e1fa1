import type { GroupControlRecord } from './device';
import { completeMembers, sectionsByRoom } from './switch-groups';
import type { PlacedSwitch } from './switch-groups';

it('lists switches by room, and completes the members of a group from them', () => {
  const placed = (_id: string, room_id?: string) =>
    ({ _id, name: `Lamp ${_id}`, room: room_id && { room_id, room_name: room_id } }) as PlacedSwitch;
  const sections = sectionsByRoom([placed('1', 'Hall'), placed('2'), placed('3', 'Hall')], 'Other Devices');
  expect(sections.map(({ devices, ...room }) => [room, devices.length])).toEqual([
    [{ room_id: 'Hall', room_name: 'Hall' }, 2],
    [{ room_id: '', room_name: 'Other Devices' }, 1],
  ]);

  const devices = [{ switch_appliance: '3' }, { switch_appliance: 'gone' }];
  const group = { devices } as GroupControlRecord;
  completeMembers(group, sections);
  expect(group.devices).toMatchObject([
    { _id: '3', name: 'Lamp 3', color_conf: null },
    { switch_appliance: 'gone' },
  ]);
  expect(group.devices[1]).toEqual({ switch_appliance: 'gone' });
});
