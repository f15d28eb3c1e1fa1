import { constructActionString } from './action-sentence';
import type { SwitchAppliance, UserDevice } from './device';
import { fromDimmVal, toDimmVal } from './dimmer';
import { serverId } from './ids';
import { blasterOf } from './ir-appliances';
import type { DeviceGroup, IrAppliance } from './ir-appliances';
import { CURTAINS } from './tables/device-types';

/** A curtain that an action can move: a motor, or a channel of a board under the channel's name. */
export interface CurtainEntry extends Pick<UserDevice, '_id' | 'device_name'> {
  /** Of a channel. */
  switch_appliance_id?: string;
  switch_type?: string;
  switch_no?: number;
  name?: string;
  show_in_app?: SwitchAppliance['show_in_app'];
}

export interface ActionScene {
  _id: string;
  sceneName: string;
}

/** What actions can act on. */
export interface ActionChoices {
  rooms: DeviceGroup[];
  /** By room. */
  remotes: Record<string, IrAppliance[]>;
  scenes: ActionScene[];
}

/** One action of a workflow, a place or a time of the sun, as the backend keeps it. */
export interface WorkflowAction {
  _id?: string;
  type: string;
  scene_id?: string;
  sceneName?: string;
  switch_no?: number | null;
  switch_value?: number;
  switch_appliance?: string | null;
  /** The registration of the device that acts. */
  device?: string;
  /** "others" for a device outside rooms. */
  room_id?: string | null;
  ir_action?: string;
  ir_action_value?: number | null;
  ir_appliance?: string;
  curtain_action?: string;
  notification_heading?: string;
  notification_message?: string;
  home_id?: string;
  isDelayedAction?: boolean;
  delayInSeconds?: number;
  gateway_qd_id?: string;
  gateway_UDid?: string;
  /** Into how many levels `switch_value` is divided; 5 when absent. */
  dimming_number?: number;
}

/** An action while it is edited: what was chosen are the very records of the lists it was chosen from. */
export interface ActionDraft extends WorkflowAction {
  /** Empty until chosen; "curtainAction" for a stored "curtain". */
  type: string;
  /** Open for editing. */
  form?: boolean;
  room?: Partial<DeviceGroup> | null;
  app?: SwitchAppliance | IrAppliance | null;
  scene?: ActionScene | null;
  curtain?: CurtainEntry | null;
  sw_action?: boolean;
  sw_level?: number | null;
  dimming_steps?: number;
  action_string?: string;
  /** As the backend has it, for what the home no longer knows. */
  stored?: WorkflowAction;
}

/** Actions under way, with all that they can act on. */
export interface EditedActions extends ActionChoices {
  actions: ActionDraft[];
}

export const newAction = (room?: DeviceGroup): ActionDraft => ({ type: '', room, form: true });

export const switchesOf = ({ devices = [] }: Partial<DeviceGroup>): SwitchAppliance[] =>
  devices.flatMap(({ switch_appliances }) => switch_appliances ?? []);

/** The curtains of a room, device by device. */
export const curtainEntries = ({ devices = [] }: Partial<DeviceGroup>): CurtainEntry[] =>
  devices.flatMap((device) => [
    ...(CURTAINS[device.device_type] ? [device] : []),
    ...(device.switch_appliances ?? [])
      .filter(({ switch_type }) => switch_type === 'curtain')
      .map((channel) => ({
        ...channel,
        _id: device._id,
        device_name: channel.name,
        switch_appliance_id: channel._id,
      })),
  ]);

export const isSameCurtain = (one?: CurtainEntry | null, other?: CurtainEntry | null) =>
  one?._id === other?._id && one?.switch_appliance_id === other?.switch_appliance_id;

const isChannel = (app: ActionDraft['app']): app is SwitchAppliance => !!app && 'switch_no' in app;

export const chosenSwitch = ({ app }: ActionDraft) => (isChannel(app) ? app : undefined);
export const chosenRemote = ({ app }: ActionDraft) => (app && !isChannel(app) ? app : undefined);

/** Whether an action says all that its type needs. What was chosen for another type before doesn't count. */
export function isComplete(draft: ActionDraft): boolean {
  switch (draft.type) {
    case 'switch':
      return !!draft.room && !!chosenSwitch(draft);
    case 'regulate':
      return !!draft.room && chosenSwitch(draft)?.switch_type === 'regulator';
    case 'ir':
      return !!draft.room && !!chosenRemote(draft) && !!draft.ir_action;
    case 'curtainAction':
      return !!draft.room && !!draft.curtain && !!draft.curtain_action;
    case 'notification':
      return !!draft.notification_heading && !!draft.notification_message;
    case 'scene':
      return !!draft.scene;
  }
  return false;
}

const deviceOf = (room: ActionDraft['room'], id: string | undefined) =>
  room?.devices?.find(({ _id }) => _id === id);

const ownerOf = (room: ActionDraft['room'], channel: SwitchAppliance) =>
  room?.devices?.find(({ switch_appliances }) => switch_appliances?.some(({ _id }) => _id === channel._id))
    ?._id ?? channel.UDid;

/** An action as the backend keeps it; nothing for one that lacks what it acts on. */
export function actionPayload(draft: ActionDraft, home: string | undefined): WorkflowAction | undefined {
  const { type, room, curtain, curtain_action, scene } = draft;
  switch (type) {
    case 'scene':
      return scene ? { type, scene_id: scene._id, sceneName: scene.sceneName } : undefined;
    case 'switch':
    case 'regulate': {
      const channel = chosenSwitch(draft);
      if (!channel) return undefined;
      const { switch_no, _id } = channel;
      const isLevel = type === 'regulate' && channel.switch_type === 'regulator' && draft.sw_level;
      return {
        type,
        switch_no,
        switch_value: isLevel ? toDimmVal(draft.sw_level!, draft.dimming_steps) : draft.sw_action ? 1 : 0,
        switch_appliance: _id,
        device: ownerOf(room, channel),
        room_id: room?.room_id,
      };
    }
    case 'ir': {
      const remote = chosenRemote(draft);
      const blaster = remote && blasterOf(remote);
      if (!blaster) return undefined;
      const { ir_action, ir_action_value } = draft;
      return {
        type,
        ir_action,
        ir_action_value: ir_action === 'temp' ? Number(ir_action_value) : null,
        ir_appliance: serverId(remote),
        device: blaster._id,
        room_id: room?.room_id,
      };
    }
    case 'curtainAction':
      return curtain
        ? {
            type: 'curtain',
            device: curtain._id,
            switch_no: (curtain.switch_appliance_id && curtain.switch_no) || null,
            room_id: room?.room_id ?? null,
            curtain_action,
          }
        : undefined;
    case 'notification': {
      const { notification_heading, notification_message } = draft;
      return { type, notification_heading, notification_message, home_id: home };
    }
  }
  return undefined;
}

/** The same for a workflow: only there can an action wait, or act through a gateway. */
export function workflowActionPayload(
  draft: ActionDraft,
  home: string | undefined,
): WorkflowAction | undefined {
  const action = actionPayload(draft, home);
  if (!action) return draft.stored;
  const { isDelayedAction = false, delayInSeconds = 0 } = draft;
  const isSwitch = action.type === 'switch' || action.type === 'regulate';
  const known = draft.device === action.device ? draft : undefined;
  const { gateway_qd_id, gateway_UDid } = (isSwitch ? deviceOf(draft.room, action.device) : known) ?? {};
  return {
    ...action,
    isDelayedAction,
    delayInSeconds,
    ...(action.type === 'curtain' && { switch_appliance: draft.curtain?.switch_appliance_id ?? null }),
    ...(gateway_qd_id && gateway_UDid && { gateway_qd_id, gateway_UDid }),
  };
}

/** A stored action, ready to be shown and edited. What the home no longer has stays empty. */
export function draftOf(action: WorkflowAction, { rooms, remotes, scenes }: ActionChoices): ActionDraft {
  const appliance = rooms.flatMap(switchesOf).find(({ _id }) => _id === action.switch_appliance);
  const remote = Object.values(remotes)
    .flat()
    .find((remote) => serverId(remote) === action.ir_appliance);
  const app = appliance ?? remote;
  const isThere = (room: DeviceGroup) =>
    remote ? remotes[room.room_id!]?.includes(remote) : deviceOf(room, action.device);
  // What acts may have been moved since.
  const room =
    rooms.findLast((room) => room.room_id && isThere(room)) ??
    rooms.findLast(({ room_id }) => room_id === action.room_id);
  const device = app && deviceOf(room, action.device);
  const draft: ActionDraft = {
    ...action,
    stored: action,
    room,
    app,
    scene: scenes.find(({ _id }) => _id === action.scene_id),
    ...(device?.gateway_qd_id &&
      device.gateway_UDid && { gateway_qd_id: device.gateway_qd_id, gateway_UDid: device.gateway_UDid }),
    sw_action: !!action.switch_value,
  };
  if (action.type === 'curtain' || action.type === 'curtainAction') {
    draft.type = 'curtainAction';
    draft.curtain = storedCurtain(action, rooms);
  }
  if (appliance?.switch_type === 'regulator' && action.switch_value)
    draft.switch_value = fromDimmVal(action.switch_value, action.dimming_number);
  if (action.dimming_number) draft.dimming_steps = action.dimming_number;
  const isKnown = draft.app || draft.scene || draft.type === 'curtainAction' || draft.type === 'notification';
  draft.action_string = isKnown ? constructActionString(draft).action_str : '';
  return draft;
}

function storedCurtain({ device, switch_appliance, switch_no }: WorkflowAction, rooms: DeviceGroup[]) {
  const entries = rooms.flatMap(curtainEntries).filter(({ _id }) => _id === device);
  return (
    entries.find(({ switch_appliance_id: id }) => id && id === switch_appliance) ??
    entries.find((entry) => entry.switch_appliance_id && entry.switch_no === switch_no) ??
    entries.find(({ switch_appliance_id }) => !switch_appliance_id)
  );
}

export interface ActionFault {
  header: string;
  message: string;
}

export const unpairedFault = (draft: ActionDraft): ActionFault | undefined => {
  const remote = draft.type === 'ir' ? chosenRemote(draft) : undefined;
  return remote && !blasterOf(remote)
    ? {
        header: 'No Paired Device',
        message: `paired device id deleted for ${remote.name} change paired device in settings or choose another device`,
      }
    : undefined;
};

/** What keeps a list of actions from being saved, action by action. */
export const actionFaults = (actions: ActionDraft[]): ActionFault[] =>
  actions
    .map((draft, at) =>
      draft.form
        ? {
            header: 'Save all actions',
            message: `Save Action ${at + 1} and proceed (click on save action)`,
          }
        : unpairedFault(draft),
    )
    .filter((fault) => fault !== undefined);

const COOLEST = 16;
const WARMEST = 30;
export const USUAL_TEMPERATURE = 22;

export const stepTemperature = (value: number | string | null | undefined, step: 1 | -1) =>
  Math.min(WARMEST, Math.max(COOLEST, Number(value || USUAL_TEMPERATURE) + step));

/** What the rooms offer to remote actions. */
export function airConditionersByRoom(appliances: IrAppliance[]): Record<string, IrAppliance[]> {
  const remotes: Record<string, IrAppliance[]> = {};
  for (const appliance of appliances)
    if (appliance.room_id && appliance.type === 'Air Conditioner')
      (remotes[appliance.room_id._id] ??= []).push(appliance);
  return remotes;
}
