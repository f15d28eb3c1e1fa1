import { shownValue } from './custom-commands';
import type { CustomCommand } from './custom-commands';
import type { Timer } from './fan';
import { CUSTOM_COMMAND_TYPES } from './tables/device-types';

/** One thing that a cooktop can be told: a tile of its screen. */
export interface CooktopFunction extends Timer {
  label?: string;
  display_name?: string;
  /** "select" sends `value`, "range" one of its levels, "Timer" a duration. */
  type: string;
  value?: unknown;
  /** The command that it sets, if not its row's. */
  cmd_id?: CustomCommand['cmd_id'];
  cmd_type?: CustomCommand['cmd_type'];
  current_value?: unknown;
  sub_values?: { label?: string; values?: { label: string; value: unknown }[] };
  /** The level that is set. */
  sub_feature_index?: number;
}

export interface CooktopCommand extends CustomCommand {
  values?: CooktopFunction[];
  current_value?: unknown;
  /** The tile that is chosen; -1 for none. */
  selected_mode_index?: number;
}

/** The rows of the screen, from above. */
export const COOKTOP_ROWS = ['induction_func', 'induction_mode', 'other_modes'] as const;

/** Applies what the cooktop says of its commands, by their ids. */
export function takeCommands(commands: CooktopCommand[], reported: Record<string, unknown>) {
  for (const command of commands) {
    const { cmd_id, cmd_name, cmd_type, values = [] } = command;
    if (cmd_id in reported) {
      if (cmd_type === CUSTOM_COMMAND_TYPES.ARRAY) choose(command, reported[cmd_id]);
      else command.current_value = shownValue(command, reported[cmd_id]) ?? command.current_value;
    }
    if (cmd_name !== 'other_modes') continue;
    for (const value of values)
      if (value.cmd_id !== undefined && value.cmd_id in reported)
        value.current_value = reported[value.cmd_id];
  }
}

/** The device counts from 1, and tells a mode alone or, in a text such as "[2,3]", a mode and its level. */
function choose(command: CooktopCommand, reported: unknown) {
  const [mode, level = 1] = (String(reported).match(/-?\d+/g) ?? []).map(Number);
  if (mode === undefined) return;
  command.selected_mode_index = mode - 1;
  const chosen = command.values?.[mode - 1];
  if (chosen) chosen.sub_feature_index = level - 1;
}

/** The level that is set, or the nearest there is. */
export function levelOf({ sub_feature_index = 0, sub_values }: CooktopFunction): number {
  const last = (sub_values?.values?.length ?? 1) - 1;
  return Math.max(0, Math.min(last, sub_feature_index));
}
