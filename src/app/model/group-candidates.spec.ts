/*
 * Checks how a home's devices are spread into candidates for groups, inside and outside rooms, and
 * that each candidate carries the ids and mesh data of the device it came from.
 */
import type { SwitchAppliance, SwitchType, UserDevice } from './device';
import { groupCandidates } from './group-candidates';

it('offers a switch for each kind of group that it can join', () => {
  const device = (id: string, more: Partial<UserDevice> = {}): UserDevice => ({
    _id: `ud-${id}`,
    qd_id: id,
    device_name: id,
    device_type: 'GANG4_BOX',
    switch_appliances: (['color', 'regulator', 'toggle', 'dual'] satisfies SwitchType[]).map(
      (switch_type) => ({ _id: `${id}-${switch_type}`, switch_type }) as SwitchAppliance,
    ),
    ...more,
  });
  const inRoom = device('d1', { gateway_qd_id: 'g1', meta: { www_config: [2] } });
  const candidates = groupCandidates({
    rooms: [
      { room_id: 'r1', room_name: 'Hall', devices: [inRoom, device('d2', { switch_appliances: undefined })] },
    ],
    other_devices: [device('d3')],
  });

  // A regulator in a room counts twice, as it can join a toggle group too; d3 stands outside the
  // rooms and keeps just the kind equal to its switch type. The dual switch has no kind of group,
  // and d2 has no channels, so neither gives a row.
  expect(candidates.map(({ _id, group_type, room }) => [_id, group_type, room?.room_name])).toEqual([
    ['d1-color', 'color', 'Hall'],
    ['d1-regulator', 'regulator', 'Hall'],
    ['d1-regulator', 'toggle', 'Hall'],
    ['d1-toggle', 'toggle', 'Hall'],
    ['d3-color', 'color', undefined],
    ['d3-regulator', 'regulator', undefined],
    ['d3-toggle', 'toggle', undefined],
  ]);
  expect(candidates[0]).toMatchObject({
    device_id: 'd1',
    ud_id: 'ud-d1',
    gateway_qd_id: 'g1',
    ud_meta: { www_config: [2] },
  });
});
