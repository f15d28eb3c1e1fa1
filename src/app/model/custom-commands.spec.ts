import { faultsAfter, shownValue } from './custom-commands';
import type { CustomCommand } from './custom-commands';
import { CUSTOM_COMMAND_TYPES } from './tables/device-types';

const command = (more: Partial<CustomCommand> = {}): CustomCommand => ({
  cmd_id: 1,
  cmd_name: 'fan_timer',
  cmd_type: CUSTOM_COMMAND_TYPES.INT,
  ...more,
});

it.each([
  ['2', {}, 2],
  [9, { divide_by_factor: 10 }, 90],
  ['soon', {}, undefined],
  ['breeze', { cmd_type: CUSTOM_COMMAND_TYPES.STRING }, 'breeze'],
  [false, { cmd_type: CUSTOM_COMMAND_TYPES.BOOL }, false],
])('shows a reported %j of %j as %j', (reported, more, shown) =>
  expect(shownValue(command(more), reported)).toBe(shown),
);

it('keeps a fault until a report takes it back', () => {
  const faults = [10, 11, 12].map((cmd_id) => command({ cmd_id, cmd_name: 'fault' }));
  const reports = [{ 1: 1, 11: 1 }, { 10: '1' }, { 1: 0 }, { 11: 0, 12: 'odd' }, { 10: false }];
  let known: CustomCommand[] = [];
  const shown = reports.map((report) => {
    known = faultsAfter(known, [command(), ...faults], report, 'fault');
    return known.map(({ cmd_id }) => cmd_id);
  });
  expect(shown).toEqual([[11], [11, 10], [11, 10], [10], []]);
});
