import { build } from './build-settings';
import { withChanges } from './changes';
import type { ChannelAttributes, SwitchType } from './device';
import { fromDimmVal, toDimmVal } from './dimmer';
import { serverId } from './ids';
import type { CodesetType, IrSignal } from './infrared';
import { dayFlags, getDaysArray } from './lists';
import type { CurtainAction } from './scenes';
import { COOKING_DEVICE_TYPES, COOKING_FEATURES } from './tables/appliances';
import { textToTime, timeToText } from './time';

/** What a schedule belongs to; "power" is the channel that feeds an appliance, "ir" an air conditioner. */
export type ScheduleKind = 'switch' | 'curtain' | 'power' | 'cooking' | 'ir';

export type ScheduleAct = 'switch' | 'regulate' | 'color' | 'brightness' | 'curtain' | 'power' | 'cooking';

const ACTION_TYPES = {
  switch: 'switchAction',
  regulate: 'switchAction',
  color: 'colorAction',
  brightness: 'brightnessAction',
  curtain: 'curtainAction',
  power: 'powerAction',
  cooking: 'cookingAction',
} as const;

/** A channel, a curtain, or a whole appliance. Of an air conditioner only the `_id` is known. */
export interface ScheduledAppliance {
  /** Curtains on boards go by `switch_appliance_id`. */
  _id?: string;
  switch_appliance_id?: string;
  UDid?: string | { _id: string };
  device_id?: string;
  name?: string;
  switch_no?: number;
  switch_type?: SwitchType | string;
  switch_attribute_struct?: ChannelAttributes;
  dimming_steps?: number | null;
  device_type?: string;
  /** Of a channel that is reached through a mesh. */
  gateway_qd_id?: string;
  gateway_UDid?: string;
}

export interface Recipe {
  _id: string;
  recipe_name: string;
  cycles?: unknown;
  /** The user's own. */
  custom?: boolean;
}

/** 1 for each of the `COOKING_FEATURES` that an appliance has. */
export type CookingSupport = Partial<Record<number, number>>;

export interface CookingAction {
  type?: number;
  status: 0 | 1;
  recipe?: { recipe_name: string; cycles?: unknown; custom: boolean; custom_recipe_id?: string };
  /** In seconds. */
  time?: number;
}

/** What is done, in the names of both the request and the stored schedule. */
export interface ScheduledAction {
  act_type?: ScheduleAct;
  switch_state?: 0 | 1;
  dimm_value?: number | null;
  curtain_action?: CurtainAction;
  color_value?: string | null;
  /** From 0 to 255. */
  brightness_value?: number | null;
  temp_set?: number | string;
  cooking_action?: CookingAction;
}

export interface StoredSchedule {
  _id: string;
  actionType: string;
  /** Older schedules have their time as texts. */
  hour: number | string;
  mins: number | string;
  /** 0 for Sunday; none for a schedule that runs once. */
  days: number[];
  isActive: boolean;
  isTimed?: boolean;
  ir_state?: boolean;
  args?: ScheduledAction;
}

interface ScheduleRequest extends ScheduledAction {
  actionType: string;
  hour: number | string;
  mins: number | string;
  days: number[];
  isActive: boolean;
  isTimed?: boolean;
  ir_state?: boolean;
  [more: string]: unknown;
}

/** What the air conditioner's remote knows of it. */
export interface AirConditioner {
  /** The blaster's registration in the home, and its hardware id. */
  sb_id: string;
  device_id: string;
  ir_appliance_id: string;
  type?: CodesetType;
  /** The codes for off, then some for on. What the remote didn't find is left empty. */
  power_codes?: (Partial<IrSignal> | undefined)[];
  min_temp?: number;
  max_temp?: number;
}

/** What a schedule's form holds until it is saved. */
export interface ScheduleDraft {
  /** None for an air conditioner. */
  act_type?: ScheduleAct;
  isOn: boolean;
  level?: number;
  color?: string;
  brightness?: number;
  curtain: CurtainAction;
  recipe?: Recipe;
  /** In seconds. */
  cookingTime?: number;
  temperature: number;
  /** As 19:05. */
  time?: string;
  isRepeat: boolean;
  /** By weekday number. */
  days: boolean[];
}

export const WORKDAYS = [1, 2, 3, 4, 5];
const COOKING_TIME = 1800;
const TEMPERATURE = 20;

export const newDraft = (kind: Exclude<ScheduleKind, 'ir'>): ScheduleDraft => ({
  act_type: kind,
  isOn: true,
  curtain: 'cart_up',
  cookingTime: COOKING_TIME,
  temperature: TEMPERATURE,
  isRepeat: true,
  days: dayFlags(WORKDAYS),
});

export const newAcDraft = (): ScheduleDraft => ({
  isOn: false,
  curtain: 'cart_up',
  temperature: TEMPERATURE,
  isRepeat: false,
  days: dayFlags(),
});

export function draftOf(
  schedule: StoredSchedule,
  steps: number | null | undefined,
  recipes: Recipe[] = [],
): ScheduleDraft {
  const { args = {}, days, ir_state } = schedule;
  const { recipe, time } = args.cooking_action ?? {};
  return {
    act_type: args.act_type,
    isOn: isAcSchedule(schedule) ? !!ir_state : !!args.switch_state,
    level: levelOf(args, steps),
    color: args.color_value ?? undefined,
    brightness: args.brightness_value ?? undefined,
    curtain: args.curtain_action ?? 'cart_up',
    recipe:
      recipe &&
      recipes.find(({ _id, recipe_name }) =>
        recipe.custom ? _id === recipe.custom_recipe_id : recipe_name === recipe.recipe_name,
      ),
    cookingTime: time,
    temperature: parseInt(String(args.temp_set), 10) || TEMPERATURE,
    time: timeToText(timeOf(schedule)),
    isRepeat: !!days?.length,
    // Some records have 7 for Sunday.
    days: dayFlags(days?.map((day) => day % 7)),
  };
}

/** What belongs together in a draft: what is done, at what time, and on which days. */
const partsOf = ({ time, isRepeat, days, ...action }: ScheduleDraft) => ({
  action,
  time,
  repeat: { isRepeat, days },
});

/** The draft to store of a schedule that may have been changed elsewhere since it was read. */
export function renewedDraft(now: ScheduleDraft, read: ScheduleDraft, edited: ScheduleDraft): ScheduleDraft {
  const { action, time, repeat } = withChanges(partsOf(now), partsOf(read), partsOf(edited));
  return { ...action, time, ...repeat };
}

export const supports = (features: CookingSupport | undefined, feature: keyof typeof COOKING_FEATURES) =>
  !!features?.[COOKING_FEATURES[feature]];

/** A schedule needs its time, a day when it repeats, and a recipe where there are any. */
export const isComplete = (
  { time, isRepeat, days, isOn, recipe }: ScheduleDraft,
  features?: CookingSupport,
) => !!time && (!isRepeat || days.includes(true)) && !(isOn && !recipe && supports(features, 'RECIPES'));

/** The temperatures that an air conditioner can be set to. */
export const temperatures = (conditioner?: Partial<AirConditioner> | null) => {
  const { min_temp = 18, max_temp = 29 } = conditioner ?? {};
  return Array.from({ length: max_temp - min_temp + 1 }, (_, at) => min_temp + at);
};

// Requests

export function newSchedule(
  kind: Exclude<ScheduleKind, 'ir'>,
  appliance: ScheduledAppliance,
  draft: ScheduleDraft,
  homeId: string | undefined,
  features?: CookingSupport,
): ScheduleRequest {
  const { act_type = kind, isOn, level, time = '', isRepeat } = draft;
  const steps = appliance.dimming_steps || undefined;
  return {
    ...applianceOf(appliance),
    actionType: ACTION_TYPES[act_type],
    isActive: true,
    days: daysOf(draft),
    ...textToTime(time),
    id: applianceId(appliance),
    act_type,
    ...command(),
    isRepeat,
    switch_no: appliance.switch_no,
    homeId,
    // A level once chosen goes along even if the light is only switched in the end.
    dimm_value: level ? toDimmVal(level, steps) : act_type === 'regulate' ? 0 : undefined,
    ...lightValues(draft),
    switch_state: act_type === kind && kind !== 'curtain' ? (isOn ? 1 : 0) : undefined,
    ...curtainValues(draft),
    cooking_action:
      kind === 'cooking'
        ? cookingAction(COOKING_DEVICE_TYPES[appliance.device_type ?? ''], draft, features)
        : undefined,
  };
}

/** What the page that edits a schedule was given. */
export interface EditedAppliance {
  switch: ScheduledAppliance;
  dimming_steps?: number | null;
  timer_create?: AirConditioner | null;
  cooking_features_support?: CookingSupport;
}

/** The time of an edited schedule goes out in two digits, as texts. */
export function editedSchedule(
  stored: StoredSchedule,
  draft: ScheduleDraft,
  { switch: appliance, dimming_steps, timer_create, cooking_features_support }: EditedAppliance,
): ScheduleRequest {
  const { act_type, isOn, level = 0, time = '', isRepeat } = draft;
  const isAc = isAcSchedule(stored);
  const [hour, mins] = time.split(':');
  return {
    scheduleId: stored._id,
    ...applianceOf(appliance),
    actionType: isAc ? 'irAction' : ACTION_TYPES[act_type ?? 'switch'],
    isActive: stored.isActive,
    isTimed: stored.isTimed,
    days: daysOf(draft),
    hour,
    mins,
    act_type,
    ...command(),
    isRepeat,
    ...(isAc
      ? {
          ir_appliance_id: timer_create?.ir_appliance_id,
          ir_state: isOn,
          ...powerSignal(timer_create, draft),
        }
      : { switch_no: appliance.switch_no, switch_state: isOn ? 1 : 0 }),
    dimm_value: act_type === 'regulate' ? toDimmVal(level, dimming_steps || undefined) : null,
    ...lightValues(draft),
    ...curtainValues(draft),
    cooking_action:
      act_type === 'cooking'
        ? cookingAction(stored.args?.cooking_action?.type, draft, cooking_features_support)
        : undefined,
  };
}

export const newAcSchedule = (
  conditioner: AirConditioner,
  draft: ScheduleDraft,
  homeId: string | undefined,
): ScheduleRequest => ({
  isScheduleSceneItem: false,
  homeId,
  UDid: conditioner.sb_id,
  device: conditioner.device_id,
  isTimed: false,
  isActive: true,
  days: daysOf(draft),
  actionType: 'irAction',
  ...textToTime(draft.time ?? ''),
  ir_appliance_id: conditioner.ir_appliance_id,
  createdTime: Date.now(),
  ir_state: draft.isOn,
  isRepeat: draft.isRepeat,
  ...powerSignal(conditioner, draft),
});

type Codes = Pick<AirConditioner, 'type' | 'power_codes'> | null | undefined;

/** What the blaster is to send. */
function powerSignal(codes: Codes, { isOn, temperature }: ScheduleDraft): Partial<IrSignal> {
  const power_set = isOn ? 'ON' : 'OFF';
  if (codes?.type === 3) return { type: 3, power_set, func: `POWER ${power_set}`, temp_set: temperature };
  if (isOn) return { power_set, codeset: codesetOf(codes), func: 'TEMP UP', temp_set: temperature };
  const off = codes?.power_codes?.findLast((row) => row?.power_set === 'OFF');
  if (!off) return {};
  const { codeset, fan_set, mode_set, func, temp_set, swing_set } = off;
  return { power_set, codeset, fan_set, mode_set, func, temp_set, swing_set };
}

/** An air conditioner can't be switched on by a codeset that nobody knows. */
export const lacksCodes = (codes: Codes, { isOn }: ScheduleDraft) =>
  isOn && codes?.type !== 3 && !codesetOf(codes);

const codesetOf = (codes: Codes) => codes?.power_codes?.find((row) => row?.codeset)?.codeset;

const registrationOf = ({ UDid }: ScheduledAppliance) => (typeof UDid === 'object' ? UDid._id : UDid);

/** A curtain's motor that is a device of its own goes by its registration. */
const applianceId = (appliance: ScheduledAppliance) =>
  serverId(appliance._id ?? appliance.switch_appliance_id ?? registrationOf(appliance) ?? '');

/** What the schedules of an appliance are asked for by: its kind, id and channel. */
export const listedUnder = (kind: ScheduleKind, appliance: ScheduledAppliance) =>
  [
    kind,
    kind === 'curtain' || kind === 'cooking' ? (registrationOf(appliance) ?? '') : applianceId(appliance),
    appliance.switch_no || undefined,
  ] as const;

const applianceOf = (appliance: ScheduledAppliance) => {
  const { device_id, gateway_qd_id, gateway_UDid } = appliance;
  return {
    UDid: registrationOf(appliance),
    deviceId: device_id,
    device: device_id,
    ...(gateway_qd_id && gateway_UDid ? { gateway_qd_id, gateway_UDid } : {}),
  };
};

const command = () => ({ key: Date.now(), mobId: build.command_guard });

const daysOf = ({ isRepeat, days }: ScheduleDraft) => (isRepeat ? getDaysArray(days) : []);

function lightValues({
  act_type,
  color,
  brightness,
}: ScheduleDraft): ScheduledAction & { white_channel?: 0 | 1 } {
  if (act_type === 'color') return { color_value: color ?? null, white_channel: 0 };
  if (act_type === 'brightness') return { brightness_value: brightness ?? null, white_channel: 1 };
  return {};
}

const curtainValues = ({ act_type, curtain }: ScheduleDraft) =>
  act_type === 'curtain' ? { curtain_action: curtain, type: 'curtain' } : {};

function cookingAction(
  type: number | undefined,
  { isOn, recipe, cookingTime }: ScheduleDraft,
  features?: CookingSupport,
): CookingAction {
  if (!isOn) return { type, status: 0 };
  return {
    type,
    status: 1,
    recipe: recipe && supports(features, 'RECIPES') ? chosenRecipe(recipe) : undefined,
    time: supports(features, 'TIMER') ? cookingTime : undefined,
  };
}

const chosenRecipe = ({ _id, recipe_name, cycles, custom }: Recipe) => ({
  recipe_name,
  cycles,
  custom: !!custom,
  ...(custom ? { custom_recipe_id: _id } : {}),
});

/** What the backend makes of a request: the action stands apart. */
export function storedForm(_id: string, request: ScheduleRequest): StoredSchedule {
  const { actionType, days, isActive, isTimed, ir_state } = request;
  const { act_type, switch_state, dimm_value, curtain_action } = request;
  const { color_value, brightness_value, temp_set, cooking_action } = request;
  return {
    ...{ _id, actionType, days, isActive, isTimed, ir_state },
    ...timeOf(request),
    args: {
      ...{ act_type, switch_state, dimm_value, curtain_action },
      ...{ color_value, brightness_value, temp_set, cooking_action },
    },
  };
}

// The list that screens share. One of them may change it, or read it anew, while another is open.

export const placeIn = (list: StoredSchedule[], { _id }: StoredSchedule) =>
  list.findIndex((other) => other._id === _id);

export function addSchedule(list: StoredSchedule[], schedule: StoredSchedule) {
  if (placeIn(list, schedule) < 0) list.push(schedule);
}

/** Puts another schedule in the place of one, or none. */
export function replaceSchedule(list: StoredSchedule[], schedule: StoredSchedule, ...by: StoredSchedule[]) {
  const place = placeIn(list, schedule);
  if (place >= 0) list.splice(place, 1, ...by);
}

// What schedules are shown as

export const isAcSchedule = ({ actionType }: Pick<StoredSchedule, 'actionType'>) => actionType === 'irAction';

export const timeOf = ({ hour, mins }: Pick<StoredSchedule, 'hour' | 'mins'>) => ({
  hour: parseInt(String(hour), 10),
  mins: parseInt(String(mins), 10),
});

export const isAtTime = (schedules: StoredSchedule[], time: string) =>
  schedules.some((schedule) => timeToText(timeOf(schedule)) === time);

/** Nothing for a schedule that sets no level. */
export const levelOf = ({ dimm_value }: ScheduledAction, steps: number | null | undefined) =>
  dimm_value ? fromDimmVal(Number(dimm_value), steps || undefined) : undefined;

const DAYS = ['Su', 'M', 'T', 'W', 'Th', 'F', 'Sa', 'Su'];

export const daysText = (days?: number[] | null) => (days ?? []).map((day) => DAYS[day]).join(' ');

export const brightnessPercent = (brightness: number) => Math.round((100 * brightness) / 255);

export const curtainWord = (action: CurtainAction | undefined) =>
  action ? { cart_up: 'Open', cart_down: 'Close' }[action] : '';
