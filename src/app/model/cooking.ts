import type { DeviceData } from './device';
import type { COOKING_DEVICE_TYPES } from './tables/appliances';

export const SESSION_MODES = { COOKING: 1, WARM: 2 } as const;
export const BOIL_MODES = { BOIL_AND_KEEP_WARM: 1, KEEP_WARM: 2 } as const;

/** One step of a recipe. Temperatures are in degrees Celsius, times in seconds. */
export interface CookingCycle {
  temp?: number;
  boil_delta?: number;
  time?: number;
  /** How strongly it heats: 60, 80 or 100. */
  flame?: number;
  boil?: boolean;
  session_mode?: number;
  heating_mode?: number;
  /** Keeps warm until it is stopped. */
  disable_timer?: boolean;
}

/** A recipe of the device's or one that the user saved. */
export interface CookingRecipe {
  _id: string;
  recipe_name: string;
  /** Under which a recipe of the device's is started. */
  name?: string;
  src?: string;
  cycles?: CookingCycle[];
  type?: number;
}

/** What the backend remembers of the session that runs, or ran last. */
export interface CookingSession {
  status?: boolean | number;
  mode?: string | number;
  recipe_name?: string;
  cycles?: CookingCycle[];
  time?: number;
}

export interface CookingSessionRecord {
  cooking_session?: CookingSession;
  /** Those that the user saved for the device. */
  recipes?: CookingRecipe[];
}

/** What a cooking device tells of its session, under `sess` of `cooking` in its messages. */
export interface CookingSessionStatus {
  status?: number | boolean;
  /** One of `SESSION_MODES`. */
  m?: number;
  /** What is left of the running step, in seconds. */
  time?: number;
  dt?: boolean;
  t?: number;
  /** Whether a kettle stands on its base, or a grinder runs. */
  pos?: number | boolean;
  cur_t?: number;
  /** The index of the running step. */
  cur_cy?: number;
}

export interface CookingSessionRequest {
  /** The hardware id. */
  userdevice: string;
  UDid: string;
  status?: boolean | number;
  type: (typeof COOKING_DEVICE_TYPES)['KETTLE' | 'GRINDER' | 'COOKER' | 'GEYSER'];
  cycles?: CookingCycle[];
  recipe_name?: string;
  save_custom?: boolean;
  time?: number;
  pos?: boolean | number;
  dont_save_history?: true;
}

/** A device that cooks, as its page gets it. */
export interface CookingDevice {
  /** The hardware id. */
  device_id: string;
  UDid: string;
  device_name?: string;
}

/** What a countdown starts from. */
export interface CountdownConfig {
  /** In seconds. */
  leftTime: number;
  notify: 0;
}

/** What the pages of cooking devices hand back when they close. */
export interface CookingPageResult {
  /** In seconds. */
  time?: number;
  timer: boolean;
  countdownConfig?: CountdownConfig;
  timer_time?: number;
}

/** What the user sets for a recipe. */
export interface RecipeSettings {
  boil_mode: number;
  temp: number;
  boil_delta: number;
  flame: number;
  keep_warm_temp: number;
  /** Keeps warm so long, in seconds. */
  time?: number;
  disable_timer: boolean;
}

export const isWarm = ({ session_mode }: CookingCycle) => session_mode === SESSION_MODES.WARM;

export function cyclesOf(
  { boil_mode, temp, boil_delta, flame, keep_warm_temp, time, disable_timer }: RecipeSettings,
  { warmFlame, hasDelta }: { warmFlame: number; hasDelta: boolean },
): CookingCycle[] {
  const boil = { temp, ...(hasDelta && { boil_delta }), time: 0, flame, boil: true };
  const warm = { time, session_mode: SESSION_MODES.WARM, heating_mode: 3, temp: keep_warm_temp };
  return [
    ...(boil_mode === BOIL_MODES.KEEP_WARM
      ? []
      : [{ ...boil, session_mode: SESSION_MODES.COOKING, heating_mode: 0 }]),
    { ...warm, flame: warmFlame, boil: false, disable_timer },
  ];
}

/** What a saved recipe was made of. */
export function settingsOf({ cycles = [] }: CookingRecipe): Partial<RecipeSettings> {
  if (cycles.length !== 1 && cycles.length !== 2) return {};
  const [first, last] = [cycles[0], cycles.at(-1)!];
  const boil = {
    boil_mode: BOIL_MODES.BOIL_AND_KEEP_WARM,
    temp: first.temp,
    flame: first.flame,
    boil_delta: first.boil_delta ?? 0,
  };
  return {
    ...(cycles.length === 2 ? boil : { boil_mode: BOIL_MODES.KEEP_WARM }),
    keep_warm_temp: last.temp,
    time: last.time,
    disable_timer: !!last.disable_timer,
  };
}

/** A device's own recipe, kept warm as the user wants it. */
export const keptWarm = (
  cycles: CookingCycle[] | undefined,
  { time, keep_warm_temp: temp, disable_timer }: RecipeSettings,
) => cycles?.map((cycle) => (isWarm(cycle) ? { ...cycle, time, temp, disable_timer } : cycle));

/** Seconds in words, without the parts that are zero, such as "1 hr 1 min 30 sec". */
export const spanText = (seconds = 0) =>
  [
    [Math.floor(seconds / 3600), 'hr'],
    [Math.floor((seconds % 3600) / 60), 'min'],
    [Math.floor(seconds % 60), 'sec'],
  ]
    .filter(([count]) => count)
    .map((part) => part.join(' '))
    .join(' ');

/** Seconds as 01:02:05. */
export const timeText = (seconds: number) =>
  [Math.floor(seconds / 3600), Math.floor((seconds % 3600) / 60), seconds % 60]
    .map((part) => String(part).padStart(2, '0'))
    .join(':');

export const sessionIn = ({ cooking }: DeviceData) =>
  (cooking as { sess?: CookingSessionStatus } | undefined)?.sess;

/** In watts; nothing when the device told of none. */
export function powerIn({ power }: DeviceData): number | undefined {
  const value = parseFloat(String((power as { power?: unknown } | undefined)?.power));
  return Number.isNaN(value) ? undefined : value;
}

/** What is left of a step that keeps warm for `length` seconds, once some of it is over. */
export function warmCountdown(
  { status, m, dt, time }: CookingSessionStatus,
  length = 0,
): CountdownConfig | undefined {
  const isCounting = status === 1 && m === SESSION_MODES.WARM && dt !== true;
  return isCounting && time && time < length ? { leftTime: time, notify: 0 } : undefined;
}
