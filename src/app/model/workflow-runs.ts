import { constructActionString } from './action-sentence';
import type { SwitchAppliance } from './device';
import { fromDimmVal } from './dimmer';
import type { WorkflowAction } from './workflow-actions';

/** What became of one action, with its room and switch in full. */
export interface ActionResult extends Omit<WorkflowAction, 'room_id' | 'switch_appliance' | 'ir_appliance'> {
  room_id?: { _id: string; name?: string } | string | null;
  switch_appliance?: SwitchAppliance | null;
  ir_appliance?: { name?: string } | string | null;
  is_success?: boolean;
}

/** One run of a workflow. */
export interface WorkflowRunRecord {
  _id?: string;
  createdAt: string;
  w_type?: string;
  trigger_value?: string | number;
  /** Why the run failed as a whole. */
  fail_reason?: string;
  action_result?: ActionResult[];
}

/** What went wrong with a workflow's actions, as its record tells. */
export interface WorkflowMessages {
  messages?: { actionId: string; error: string }[];
}

export const failCount = ({ action_result = [] }: WorkflowRunRecord) =>
  action_result.filter(({ is_success }) => is_success === false).length;

export const runCondition = ({ w_type, trigger_value }: WorkflowRunRecord) =>
  `${w_type?.split('_')[1] ?? ''} ${trigger_value ?? ''}`;

export function resultSentence(result: ActionResult): string {
  const { room_id: room, switch_appliance: app, ir_appliance: remote, switch_value } = result;
  const isDimmed = result.type === 'regulate' && !!switch_value;
  // It may be gone by now.
  const unknown = { name: result.type === 'ir' ? 'remote' : 'switch' };
  return constructActionString({
    ...result,
    room: room && typeof room === 'object' ? { room_name: room.name } : undefined,
    app: app ?? (remote && typeof remote === 'object' ? remote : unknown),
    curtain: app?.switch_type === 'curtain' ? app : undefined,
    scene: { sceneName: result.sceneName },
    switch_value: isDimmed ? fromDimmVal(switch_value, result.dimming_number) : switch_value,
  }).action_str;
}
