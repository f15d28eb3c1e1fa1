import { CUSTOM_COMMAND_TYPES } from '../../src/app/model/tables/device-types';
import { Device } from './device';
import type { Report } from './device';

/** It cooks one thing at a time: what is started ends what ran. */
export default class Cooktop extends Device {
  static readonly models = ['INDUCTION_COOKTOP'];

  override become(change: Report) {
    const cmd = change['cmd'] as Record<string, unknown> | undefined;
    const programs = ((this.plan.commands ?? []) as { cmd_id: number; cmd_type: number }[]).filter(
      ({ cmd_type }) => cmd_type === CUSTOM_COMMAND_TYPES.ARRAY,
    );
    if (!cmd || !programs.some(({ cmd_id }) => cmd_id in cmd)) return super.become(change);
    const ended = Object.fromEntries(programs.map(({ cmd_id }) => [cmd_id, 0]));
    return super.become({ ...change, cmd: { ...ended, ...cmd } });
  }
}
