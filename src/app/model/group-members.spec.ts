/*
 * Checks which mesh addresses a group's member listens to, and which address a new group is given
 * so that it meets none in use.
 */
import type { GroupControlRecord, GroupMember } from './device';
import type { GroupType } from './group-candidates';
import { nextGroupAddress, subscriptionsOf } from './group-members';

/**
 * With switch_no 2 the second entry of www_config decides: [1, 2] gives a colour light its helper
 * element, [2, 1] does not.
 */
const light = (www_config?: number[]) => ({ switch_no: 2, ud_meta: { www_config } }) as GroupMember;
const group = (address: string, group_type: GroupType, member = light()) =>
  ({ mesh_group: { address }, group_type, devices: [member] }) as GroupControlRecord;

it.each([
  ['toggle', light([1, 2]), [[0xc000, 0, 0]]],
  [
    'color',
    light([2, 1]),
    [
      [0xc000, 0, 0],
      [0xc000, 1, 0],
      [0xc000, 3, 0],
    ],
  ],
  [
    'color',
    light([1, 2]),
    [
      [0xc001, 0, 1],
      [0xc001, 1, 1],
      [0xc000, 1, 0],
    ],
  ],
] as const)('a node of a %s group listens with the models that work it', (type, member, expected) =>
  expect(subscriptionsOf(type, member, 0xc000).map(Object.values)).toEqual(expected),
);

// A colour light with a helper takes c001 besides its group's c000, hence c002. Hex digits are
// read in either case; computed addresses come out in lower case, while the first is a constant in
// capitals.
it.each([
  ['the first', [], [], 'C000'],
  ['one after those of the mesh', ['C000', 'c003'], [], 'c004'],
  ['one after a group that the phone has not heard of', ['C000'], [group('C00A', 'toggle')], 'c00b'],
  ['past the second address of a light', [], [group('c000', 'color', light([1, 2]))], 'c002'],
])('a new group gets %s', (_, addresses, known, expected) => {
  const groups = addresses.map((address) => ({ address, name: '' }));
  expect(nextGroupAddress({ groups }, known)).toBe(expected);
});
