import { CUSTOM_COMMAND_TYPES } from './tables/device-types';

/** What a model can do beyond switching. Its value on the device is reported and set under `cmd_id`. */
export interface CustomCommand {
  _id?: string;
  cmd_id: number | string;
  cmd_name: string;
  cmd_type: CUSTOM_COMMAND_TYPES;
  /** What one unit of the device's value is worth on the screen. */
  divide_by_factor?: number;
  display_name?: string;
  cmd_description?: string;
}

/** The command's value as the screen shows it; nothing for a number that can't be read as one. */
export function shownValue({ cmd_type, divide_by_factor }: CustomCommand, reported: unknown): unknown {
  const value = cmd_type === CUSTOM_COMMAND_TYPES.INT ? parseFloat(String(reported)) : reported;
  if (Number.isNaN(value)) return undefined;
  return divide_by_factor ? Number(value) * divide_by_factor : value;
}

/** The faults that are there after a report, the latest last. Those that it doesn't name stay as they were. */
export function faultsAfter<Command extends CustomCommand>(
  known: readonly Command[],
  commands: readonly Command[],
  reported: Record<string, unknown>,
  name: string,
): Command[] {
  const told = commands.filter(({ cmd_id, cmd_name }) => cmd_name === name && cmd_id in reported);
  const isActive = ({ cmd_id }: Command) => !!Number(reported[cmd_id]);
  return [
    ...known.filter((fault) => !told.includes(fault) || isActive(fault)),
    ...told.filter((fault) => isActive(fault) && !known.includes(fault)),
  ];
}

/** The call that sets a command's value, which must be the device's own. */
export const customAction = (
  qd_id: string,
  { cmd_id, cmd_type }: { cmd_id: number | string; cmd_type: number },
  m_val: unknown,
) => ({
  qd_id,
  action: 'custom_action',
  meta: { m_val, m_type: cmd_type, m_CmdId: cmd_id },
});
