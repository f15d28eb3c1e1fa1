import type { ChannelAttributes, SwitchAppliance, UserDevice } from './device';
import { fromDimmVal, toDimmVal } from './dimmer';
import { isShown } from './home-devices';
import { serverId } from './ids';
import { brightnessText } from './readings';
import { CURTAINS } from './tables/device-types';
import { textToTime, timeToText } from './time';
import { whiteOf } from './warm-white';

/** One thing that a scene or a routine does. Only a routine's actions have a time. */
export interface SceneAction {
  UDid: string;
  actionType: SceneActionType;
  act_type?: 'switch' | 'regulate' | 'color' | 'curtain';
  /** None for a curtain motor, which is switched itself. */
  switch_appliance_id?: string | null;
  /** The hardware id of the device that is spoken to. */
  device: string;
  switch_no?: number | null;
  curtain_action?: CurtainAction;
  type?: 'curtain' | null;
  schedule_scene_type?: 'curtain' | null;
  ir_appliance_id?: string;
  ir_appliance?: string;
  ir_action?: PowerAction;
  isDelayedAction?: boolean;
  delayInSeconds?: number;
  isTemperatureAction?: boolean;
  temperature?: number;
  gateway_qd_id?: string;
  gateway_UDid?: string;
  name?: string;
  white_channel?: 0 | 1;
  brightness_value?: number;
  switch_state?: 0 | 1 | null;
  hour?: number;
  mins?: number;
  days?: number[];
  isRepeat?: true;
  color_value?: string;
  kelvin_value?: string;
  kelvin_color?: string;
  func?: string;
  power_set?: string;
  room_id?: string | null;
  dimm_value?: number | string;
}

export type SceneActionType =
  | 'switchAction'
  | 'colorAction'
  | 'brightnessAction'
  | 'tempAction'
  | 'curtainAction'
  | 'irAction'
  | 'customAction';
export type CurtainAction = 'cart_up' | 'cart_down';
export type PowerAction = 'POWER_ON' | 'POWER_OFF';
/** What a colour light does when it is on: a colour, a white, or a white of some temperature. */
export type LightMode = 'color' | 'brightness' | 'www';

interface Composed {
  _id?: string;
  actions: SceneAction[];
  homeId: string;
  isActive: boolean;
  /** How many appliances it acts on. */
  no_of_apps: number;
  user?: { _id?: string; name?: string };
}

/** Actions that run on a tap. */
export interface SceneRecord extends Composed {
  sceneName: string;
  /** The id of a record that was just saved. */
  sceneId?: string;
  scheduleSceneName?: undefined;
}

/** Actions that run by the clock, each at its time. */
export interface RoutineRecord extends Composed {
  scheduleSceneName: string;
  scheduleSceneId?: string;
  hour: number;
  mins: number;
  /** 0 for Sunday. */
  days: number[];
  /** The share of today's actions whose time has passed, in percent. */
  progress?: number;
}

export type SceneOrRoutine = SceneRecord | RoutineRecord;

export const isRoutine = (record: SceneOrRoutine): record is RoutineRecord => !!record.scheduleSceneName;

export const sceneId = (record: SceneOrRoutine) =>
  record._id ?? (isRoutine(record) ? record.scheduleSceneId : record.sceneId);

/** The id as requests name it. */
export const sceneIdField = (record: SceneOrRoutine) =>
  isRoutine(record) ? { scheduleSceneId: sceneId(record) } : { sceneId: sceneId(record) };

/** What a record is called and when it runs, as the pages that change it hand it on. "unscheduled" is a scene. */
export const headOf = (record: SceneOrRoutine) => ({
  scene_name: isRoutine(record) ? record.scheduleSceneName : record.sceneName,
  for: isRoutine(record) ? timeToText(record) : 'unscheduled',
  days: isRoutine(record) ? record.days : undefined,
});

/** Where a record stands in a list that may have been loaded anew since the record was taken from it. */
export const placeOf = (record: SceneOrRoutine, list: SceneOrRoutine[]) =>
  list.findIndex((other) => isRoutine(other) === isRoutine(record) && sceneId(other) === sceneId(record));

/** Puts another record in the place of one, or none. */
export function replaceRecord(list: SceneOrRoutine[], record: SceneOrRoutine, ...by: SceneOrRoutine[]) {
  const place = placeOf(record, list);
  if (place >= 0) list.splice(place, 1, ...by);
}

const minuteOf = ({ hour = 0, mins = 0 }: { hour?: number; mins?: number }) => hour * 60 + mins;
const LAST_MINUTE = 1439;

/** A routine's actions once it starts at another time: they move along, within the day. */
export function movedActions(routine: RoutineRecord, start: { hour: number; mins: number }): SceneAction[] {
  const [from, to] = [minuteOf(routine), minuteOf(start)];
  if (from === to) return routine.actions;
  return routine.actions.map((action) => {
    const minute = Math.min(Math.max(minuteOf(action) + to - from, to), LAST_MINUTE);
    return { ...action, hour: Math.floor(minute / 60), mins: minute % 60 };
  });
}

export function routineProgress({ actions }: Pick<RoutineRecord, 'actions'>, now: Date): number {
  const minute = now.getHours() * 60 + now.getMinutes();
  const due = actions.filter((action) => minuteOf(action) < minute);
  return (due.length / (actions.length || 1)) * 100;
}

// What the user chooses. The choices stand on the records of the home's rooms until the scene is saved.

export interface LightChoice {
  /** "none", and "switch" in a row, is a light that is only switched. */
  act_type?: LightMode | 'none' | 'switch';
  state_color_value?: string;
  state_brightness_value?: number;
  state_kelvin_value?: string;
  state_kelvin_color?: string;
}

/** One time of a routine's item, with what happens then. */
export interface TimedChoice extends LightChoice {
  /** As 18:30. */
  time: string;
  /** On, or open. */
  state?: boolean | number;
  /** Infrared appliances have this in place of a state. */
  state_toggle?: PowerAction;
}

export interface ItemChoice {
  _id: string;
  select_toggle?: boolean;
  state_action?: CurtainAction;
  isDelayedAction?: boolean;
  delayInSeconds?: number;
  scheduleList?: TimedChoice[];
}

export interface SwitchChoice extends SwitchAppliance, ItemChoice, LightChoice {
  state_toggle?: boolean;
  state_dimm_value?: number;
}

export interface DeviceChoice extends UserDevice, ItemChoice {
  state_toggle?: boolean;
  switch_appliances?: SwitchChoice[];
}

export interface RemoteChoice extends ItemChoice {
  name?: string;
  type?: string;
  room_id?: { _id?: string; name?: string } | null;
  /** The blaster that sends for the appliance. */
  paired_ud?: { _id?: string; qd_id?: string } | null;
  state_toggle?: PowerAction;
  isTemperatureAction?: boolean;
  temperature?: number;
}

export interface SceneRoom {
  room_id: string;
  /** None for the devices that stand in no room. */
  room_name?: string;
  devices: DeviceChoice[];
  remotes?: RemoteChoice[];
}

/** The stored actions of each item of a scene or routine, by the id of the channel, curtain or remote. */
export type StoredSceneActions = Map<string, SceneAction[]>;

const MODES: Partial<Record<SceneActionType, LightMode>> = {
  colorAction: 'color',
  brightnessAction: 'brightness',
  tempAction: 'www',
};
const ACTION_TYPES = { color: 'colorAction', brightness: 'brightnessAction', www: 'tempAction' } as const;

export const isCurtainDevice = ({ device_type }: Pick<UserDevice, 'device_type'>) => !!CURTAINS[device_type];

export const hasBlaster = (
  remote: RemoteChoice,
): remote is RemoteChoice & { paired_ud: { _id: string; qd_id: string } } =>
  !!(remote.paired_ud?._id && remote.paired_ud.qd_id);

/** What a hidden channel does in a scene stays, but there is nothing to choose for it. */
export const offeredChannels = ({ switch_appliances = [] }: DeviceChoice) =>
  switch_appliances.filter(isShown);

/** Whether there is anything to choose in a room. */
export const offersChoices = ({ devices, remotes }: SceneRoom) =>
  !!remotes?.length ||
  devices.some((device) => isCurtainDevice(device) || offeredChannels(device).length > 0);

/** Files the home's infrared appliances in their rooms; rooms without anything else come last. */
export function fileRemotes(rooms: SceneRoom[], remotes: RemoteChoice[]) {
  for (const remote of remotes) {
    const { _id: room_id, name: room_name } = remote.room_id ?? {};
    if (!room_id) continue;
    let room = rooms.find((other) => other.room_id === room_id);
    if (!room) rooms.push((room = { room_id, room_name, devices: [] }));
    (room.remotes ??= []).push(remote);
  }
}

/** Tells which stored actions belong to which item. Commands that only come along with another are left out. */
export function storedActions(actions: SceneAction[]): StoredSceneActions {
  const stored: StoredSceneActions = new Map();
  for (const action of actions) {
    const id = action.switch_appliance_id ?? action.ir_appliance ?? action.ir_appliance_id ?? action.UDid;
    if (action.act_type === 'regulate' || isOnCommandOfMode(action, actions)) continue;
    stored.set(id, [...(stored.get(id) ?? []), action]);
  }
  return stored;
}

/** A light that gets a colour is switched on first: two actions for one choice. */
const isOnCommandOfMode = (action: SceneAction, actions: SceneAction[]) =>
  action.actionType === 'switchAction' &&
  action.switch_state === 1 &&
  actions.some(
    (other) =>
      MODES[other.actionType] &&
      other.switch_appliance_id === action.switch_appliance_id &&
      other.hour === action.hour &&
      other.mins === action.mins,
  );

/** Puts the choices of a stored scene or routine back onto the rooms' devices. */
function restoreDevices(rooms: SceneRoom[], stored: StoredSceneActions, isTimed: boolean) {
  for (const device of rooms.flatMap(({ devices }) => devices)) {
    const own = stored.get(device._id);
    if (own && isCurtainDevice(device)) restoreSwitch(device, own, isTimed);
    for (const channel of device.switch_appliances ?? []) {
      const actions = stored.get(channel._id);
      if (!actions) continue;
      restoreSwitch(channel, actions, isTimed);
      if (channel.switch_type === 'color' && !isTimed) Object.assign(channel, lightChoice(actions[0]));
      const level = Number(actions[0].dimm_value);
      if (level) channel.state_dimm_value = fromDimmVal(level, channel.dimming_steps || undefined);
    }
  }
}

function restoreSwitch(item: DeviceChoice | SwitchChoice, actions: SceneAction[], isTimed: boolean) {
  restore(item, actions, isTimed);
  if (!isTimed) item.state_toggle = actions[0].switch_state === 1;
}

function restoreRemotes(remotes: RemoteChoice[], stored: StoredSceneActions, isTimed: boolean) {
  for (const remote of remotes) {
    const actions = stored.get(serverId(remote));
    if (!actions) continue;
    const [{ ir_action, isTemperatureAction, temperature }] = actions;
    restore(remote, actions, isTimed);
    Object.assign(remote, { isTemperatureAction, temperature });
    if (!isTimed) remote.state_toggle = ir_action;
  }
}

function restore(item: ItemChoice, actions: SceneAction[], isTimed: boolean) {
  const [{ isDelayedAction, delayInSeconds, curtain_action }] = actions;
  Object.assign(item, { select_toggle: true, isDelayedAction, delayInSeconds, state_action: curtain_action });
  if (isTimed) item.scheduleList = actions.map(timedChoice);
}

/** The first time of an item is the routine's own, and then it is on, or open. */
export const newTimedChoice = (time: string, isRemote: boolean): TimedChoice =>
  isRemote ? { time, state_toggle: 'POWER_ON' } : { time, state: true };

const timedChoice = (action: SceneAction): TimedChoice => ({
  time: timeToText(action),
  ...(action.actionType === 'irAction'
    ? { state_toggle: action.ir_action }
    : { state: action.curtain_action ? action.curtain_action === 'cart_up' : action.switch_state === 1 }),
  ...lightChoice(action),
});

const lightChoice = (action: SceneAction): LightChoice => ({
  act_type: MODES[action.actionType],
  state_color_value: action.color_value,
  state_brightness_value: action.brightness_value,
  state_kelvin_value: action.kelvin_value,
  state_kelvin_color: action.kelvin_color,
});

export const itemsOf = (rooms: SceneRoom[]): ItemChoice[] =>
  rooms.flatMap(({ devices, remotes = [] }) => [
    ...devices,
    ...devices.flatMap(({ switch_appliances }) => switch_appliances ?? []),
    ...remotes,
  ]);

/** The items for which something else is chosen than there was `before`. */
export function changedItems(rooms: SceneRoom[], before: SceneRoom[]): ItemChoice[] {
  // What isn't ticked does nothing, whatever else was chosen for it. A device's channels speak for themselves.
  const choiceOf = (item: ItemChoice) =>
    item.select_toggle ? JSON.stringify({ ...item, switch_appliances: undefined }) : '';
  const choices = new Map(itemsOf(before).map((item) => [serverId(item), choiceOf(item)]));
  return itemsOf(rooms).filter((item) => choiceOf(item) !== choices.get(serverId(item)));
}

/**
 * Puts choices onto rooms that were just read: what stands on the `chosen` items, else what is stored. A chosen item
 * stays the same object, which an open picker may be changing.
 */
export function restoreChoices(
  rooms: SceneRoom[],
  chosen: ItemChoice[],
  stored: StoredSceneActions,
  isTimed: boolean,
): SceneRoom[] {
  const known = new Map(chosen.map((item) => [serverId(item), item]));
  const renew = <Item extends ItemChoice>(item: Item) =>
    Object.assign(known.get(serverId(item)) ?? {}, item) as Item;
  const renewed = rooms.map((room) => ({
    ...room,
    devices: room.devices.map((device) =>
      renew({ ...device, switch_appliances: device.switch_appliances?.map(renew) }),
    ),
    remotes: room.remotes?.map(renew),
  }));
  const unseen = new Map([...stored].filter(([id]) => !known.has(id)));
  restoreDevices(renewed, unseen, isTimed);
  restoreRemotes(
    renewed.flatMap(({ remotes = [] }) => remotes),
    unseen,
    isTimed,
  );
  return renewed;
}

/**
 * The actions that nobody can deselect, as there is nothing to choose for them: commands of other kinds, and remotes that
 * stand in no room. Of remotes that couldn't be read all stay.
 */
export const keptActions = (actions: SceneAction[], remotes?: RemoteChoice[]) =>
  actions.filter(({ actionType, ir_appliance, ir_appliance_id }) => {
    if (actionType !== 'irAction' || !remotes)
      return actionType === 'irAction' || actionType === 'customAction';
    const remote = remotes.find((each) => serverId(each) === (ir_appliance_id ?? ir_appliance));
    return !!remote && !remote.room_id?._id;
  });

export interface Composition {
  /** Of a routine. */
  days?: number[];
  /** What the edited record did before. */
  stored?: StoredSceneActions;
  /** Its actions for which there is no choice to make: they stay. */
  kept?: SceneAction[];
}

/** All choices as actions, and how many appliances they are for. */
export function composeActions(rooms: SceneRoom[], composition: Composition) {
  const isTimed = !!composition.days;
  const actions: SceneAction[] = [];
  let no_of_apps = 0;
  /** A routine's item acts once for each of its times. */
  const add = <Item extends ItemChoice>(
    item: Item,
    build: (item: Item, at?: TimedChoice) => SceneAction[],
  ) => {
    if (!item.select_toggle) return 0;
    const times = isTimed ? (item.scheduleList ?? []) : [undefined];
    actions.push(...times.flatMap((at) => build(item, at)));
    return times.length;
  };
  const addRemotes = ({ remotes = [], room_id }: SceneRoom) => {
    for (const remote of remotes.filter(hasBlaster))
      if (add(remote, (item, at) => [irAction(item, room_id, composition, at)])) no_of_apps++;
  };
  for (const room of rooms) {
    if (!isTimed) addRemotes(room);
    for (const device of room.devices) {
      // A curtain motor counts for each of its times.
      if (isCurtainDevice(device))
        no_of_apps += add(device, (item, at) => switchActions(item, device, room.room_id, composition, at));
      for (const channel of device.switch_appliances ?? [])
        if (add(channel, (item, at) => switchActions(item, device, room.room_id, composition, at)))
          no_of_apps++;
    }
    if (isTimed) addRemotes(room);
  }
  const { kept = [], days } = composition;
  actions.push(...(days ? kept.map((action) => ({ ...action, days })) : kept));
  no_of_apps += new Set(kept.map(({ ir_appliance, UDid }) => ir_appliance ?? UDid)).size;
  return { actions, no_of_apps };
}

/** The actions of one channel or curtain motor: more than one where a device takes its level or colour apart. */
function switchActions(
  item: SwitchChoice | DeviceChoice,
  device: DeviceChoice,
  room: string,
  { days, stored }: Composition,
  at?: TimedChoice,
): SceneAction[] {
  const channel = item === device ? undefined : (item as SwitchChoice);
  const isCurtain = !channel || channel.switch_type === 'curtain';
  const isLight = channel?.switch_type === 'color';
  const light: LightChoice = isLight ? (at?.act_type ? at : channel) : {};
  const mode = ACTION_TYPES[light.act_type as LightMode] && (light.act_type as LightMode);
  const isOn = at ? at.state : item.state_toggle;
  const action: SceneAction = {
    UDid: device._id,
    switch_appliance_id: channel?._id ?? null,
    act_type: isCurtain ? 'curtain' : mode ? 'color' : 'switch',
    actionType: isCurtain ? 'curtainAction' : mode ? ACTION_TYPES[mode] : 'switchAction',
    device: device.qd_id,
    switch_no: channel?.switch_no ?? null,
    curtain_action: isCurtain && at ? (at.state ? 'cart_up' : 'cart_down') : item.state_action,
    type: isCurtain ? 'curtain' : null,
    schedule_scene_type: at && !channel ? 'curtain' : null,
    isDelayedAction: item.isDelayedAction,
    delayInSeconds: item.delayInSeconds,
    ...(device.gateway_qd_id && device.gateway_UDid
      ? { gateway_qd_id: device.gateway_qd_id, gateway_UDid: device.gateway_UDid }
      : {}),
    name: channel?.name || undefined,
    switch_state: isCurtain && at ? null : isOn ? 1 : 0,
    ...timeOf(at, days),
    ...(mode ? lightValues(light, mode, !!at) : {}),
    room_id: roomId(room),
  };
  if (channel?.switch_type === 'regulator') {
    action.dimm_value = dimmValue(channel, stored?.get(channel._id)?.[0].dimm_value);
    return isOn ? [{ ...action, act_type: 'regulate' }, action] : [action];
  }
  if (!mode) return [action];
  const command: SceneAction = { ...action, act_type: 'switch', actionType: 'switchAction' };
  return isOn ? [command, action] : [command];
}

function lightValues(light: LightChoice, mode: LightMode, isTimed: boolean): Partial<SceneAction> {
  const brightness_value = light.state_brightness_value;
  if (mode === 'brightness') return { white_channel: 1, brightness_value };
  if (mode === 'color')
    return { white_channel: isTimed ? 0 : undefined, color_value: light.state_color_value };
  return {
    white_channel: isTimed ? 1 : undefined,
    brightness_value,
    kelvin_value: light.state_kelvin_value,
    kelvin_color: light.state_kelvin_color,
  };
}

/** A stored value lies between two levels at times: it stays as it is until another level is chosen. */
function dimmValue(channel: SwitchChoice, stored: SceneAction['dimm_value']) {
  const steps = channel.dimming_steps || undefined;
  const level = channel.state_dimm_value;
  if (!level || (stored && fromDimmVal(Number(stored), steps) === level)) return stored ?? 0;
  return toDimmVal(level, steps);
}

function irAction(
  remote: RemoteChoice & { paired_ud: { _id: string; qd_id: string } },
  room: string,
  { days }: Composition,
  at?: TimedChoice,
): SceneAction {
  const id = serverId(remote);
  const ir_action = at ? at.state_toggle : remote.state_toggle;
  const isOn = ir_action === 'POWER_ON';
  const power = isOn ? 'ON' : 'OFF';
  return {
    UDid: remote.paired_ud._id,
    actionType: 'irAction',
    ir_appliance_id: id,
    ir_appliance: id,
    ir_action,
    device: remote.paired_ud.qd_id,
    isDelayedAction: remote.isDelayedAction,
    delayInSeconds: remote.delayInSeconds,
    ...(isOn ? { isTemperatureAction: remote.isTemperatureAction, temperature: remote.temperature } : {}),
    ...timeOf(at, days),
    ...(at && remote.type === 'Air Conditioner' ? { func: `POWER ${power}`, power_set: power } : {}),
    room_id: roomId(room),
  };
}

const timeOf = (at: TimedChoice | undefined, days: number[] | undefined): Partial<SceneAction> =>
  at ? { ...textToTime(at.time), days, isRepeat: true } : {};

const roomId = (room: string) => (room && room !== 'others' ? room : null);

/** The last light among the actions that should get a colour or a white, but has none chosen. */
export const lightWithoutValue = (actions: SceneAction[]) =>
  actions.findLast(
    ({ actionType, color_value, brightness_value, kelvin_value }) =>
      (actionType === 'colorAction' && !color_value) ||
      (actionType === 'tempAction' && !kelvin_value) ||
      (actionType === 'brightnessAction' && !brightness_value),
  );

/** The modes that a light's channels allow. */
export const lightModes = ({ rgb_channel, white_channel, www_channel }: ChannelAttributes = {}) =>
  (['color', 'brightness', 'www'] as const).filter(
    (mode) => ({ color: rgb_channel, brightness: white_channel, www: www_channel })[mode],
  );

/** What the colour picker gives: a colour, a brightness, or a white of some temperature. */
export type PickedLight = string | number | { temp: string; color: string; brightness?: number };

/** Takes over what was picked for a light; nothing when the picker was closed without a choice. */
export function applyLight(light: LightChoice, mode: LightMode, picked: PickedLight | undefined) {
  if (!picked) return;
  if (mode === 'color') light.state_color_value = picked as string;
  else if (mode === 'brightness') light.state_brightness_value = picked as number;
  else {
    const { temp, color, brightness } = picked as Exclude<PickedLight, string | number>;
    light.state_kelvin_value = temp;
    light.state_kelvin_color = color;
    if (typeof brightness === 'number') light.state_brightness_value = brightness;
  }
}

/** What an action does, in a word. A glow shows the light that it makes. */
export interface ActionBadge {
  text: string;
  isOn: boolean;
  glow?: string;
}

export function actionBadge(action: SceneAction): ActionBadge | undefined {
  const { actionType, act_type, brightness_value = 0 } = action;
  if (actionType === 'customAction') return undefined;
  if (act_type === 'curtain') {
    const isOpen = action.curtain_action === 'cart_up';
    return { text: isOpen ? 'OPEN' : 'CLOSE', isOn: isOpen };
  }
  const isOn = actionType === 'irAction' ? action.ir_action === 'POWER_ON' : action.switch_state === 1;
  if (act_type === 'regulate') return { text: `${Math.round(Number(action.dimm_value) || 0)} %`, isOn };
  const badge = { text: isOn ? 'ON' : 'OFF', isOn };
  if (act_type !== 'color') return badge;
  if (actionType === 'colorAction') return { ...badge, glow: `0 0 20px 3px ${action.color_value}` };
  if (actionType === 'tempAction')
    return { ...badge, glow: `0 0 20px 3px ${action.kelvin_color || whiteOf(action.kelvin_value)}` };
  return { text: brightnessText(brightness_value), isOn, glow: `0 0 20px ${brightness_value / 10}px #fff` };
}
