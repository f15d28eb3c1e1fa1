import { levelOf, takeCommands } from './cooktop';
import type { CooktopCommand } from './cooktop';
import { CUSTOM_COMMAND_TYPES } from './tables/device-types';

const { ARRAY, BOOL, INT } = CUSTOM_COMMAND_TYPES;
const level = { label: '', value: 0 };
const levels = { type: 'range', sub_values: { values: [level, level, level] } };

describe('a cooktop', () => {
  it.each([
    ['a mode with its level', '[2,3]', 1, 2],
    ['a mode alone', 3, 2, 0],
    ['a mode in a text', '3', 2, 0],
  ])('takes %s', (_, reported, mode, at) => {
    const command: CooktopCommand = {
      cmd_id: 7,
      cmd_name: 'induction_func',
      cmd_type: ARRAY,
      values: [{ ...levels }, { ...levels }, { ...levels }],
    };
    takeCommands([command], { 7: reported });
    expect(command.selected_mode_index).toBe(mode);
    expect(command.values![mode].sub_feature_index).toBe(at);
  });

  it('passes over what it cannot read, and takes the rest', () => {
    const commands: CooktopCommand[] = [
      { cmd_id: 1, cmd_name: 'induction_mode', cmd_type: ARRAY, selected_mode_index: 2 },
      { cmd_id: 2, cmd_name: 'fan_rpm', cmd_type: INT, current_value: 600 },
      { cmd_id: 3, cmd_name: 'heat', cmd_type: INT },
      { cmd_id: 4, cmd_name: 'other_modes', cmd_type: BOOL, values: [{ type: 'select', cmd_id: 5 }] },
    ];
    takeCommands(commands, { 1: 'off', 2: 'fast', 3: '42', 5: 1 });
    expect(commands[0].selected_mode_index).toBe(2);
    expect(commands[1].current_value).toBe(600);
    expect(commands[2].current_value).toBe(42);
    expect(commands[3].values![0].current_value).toBe(1);
  });

  it('stays within the levels there are', () => {
    const at = (sub_feature_index?: number) => levelOf({ ...levels, sub_feature_index });
    expect([undefined, -1, 1, 3].map(at)).toEqual([0, 0, 1, 2]);
  });
});
