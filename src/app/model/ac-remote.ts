import type { AcConstraints, AcKey, AcState } from './codeset';

/** The keys of an air conditioner's remote. */
export type AcKeyName = 'POWER ON' | 'POWER OFF' | 'MODE' | 'TEMP UP' | 'TEMP DOWN' | 'FAN_SPD';

/** What a key sends next: a row of the codeset, or a state from which the blaster makes the code. */
export type AcRecord = AcState & { func: string } & Partial<AcKey>;
export type AcNext = Partial<Record<AcKeyName, AcRecord>>;

/** The state of a unit that nobody told anything yet. */
export const AC_START: AcState = {
  temp_set: 20,
  fan_set: 'FAN_AUTO',
  power_set: 'ON',
  swing_set: 'ON',
  mode_set: 'COOL',
};

export const AC_FAN_SPEEDS = ['AUTO', 'LOW', 'MID', 'HIGH'];

const degrees = ({ temp_set }: AcState) => parseInt(String(temp_set), 10);

/** The entry after the current one; the first after the last, and for one that isn't listed. */
const after = (list: string[], current: string | undefined): string | undefined =>
  list[(list.indexOf(current ?? '') + 1) % list.length];

const nextMode = ({ mode_set }: AcState, modes: string[]) => after(modes, mode_set);

function nextSpeed({ fan_set }: AcState, speeds: string[]) {
  const speed = after(speeds, fan_set?.slice('FAN_'.length));
  return speed && { func: `FAN SPD ${speed}`, fan_set: `FAN_${speed === 'HIGH' ? 'HI' : speed}` };
}

/** For a unit whose codes the blaster makes: each key changes one thing. */
export function nextFromConstraints(state: AcState, constraints: AcConstraints | undefined): AcNext {
  if (!constraints) return {};
  const { modes = [], fan_speeds = [], min_temp = -Infinity, max_temp = Infinity } = constraints;
  const [warmer, colder] = [degrees(state) + 1, degrees(state) - 1];
  const mode = nextMode(state, modes);
  const speed = nextSpeed(state, fan_speeds);
  return {
    'POWER ON': { ...state, power_set: 'ON', func: 'POWER ON' },
    'POWER OFF': { ...state, power_set: 'OFF', func: 'POWER OFF' },
    ...(warmer <= max_temp && { 'TEMP UP': { ...state, temp_set: warmer, func: 'TEMP UP' } }),
    ...(colder >= min_temp && { 'TEMP DOWN': { ...state, temp_set: colder, func: 'TEMP DOWN' } }),
    ...(mode && { MODE: { ...state, mode_set: mode, func: `MODE ${mode}` } }),
    ...(speed && { FAN_SPD: { ...state, ...speed } }),
  };
}

/** Values that a row of the codeset must have. */
export type AcWanted = Partial<Record<keyof AcKey, string | null>>;

/** For a unit with a code for each state: the rows to look for under each key, the next where one isn't there. */
export function wantedRows(
  state: AcState,
  modes: string[],
  speeds = AC_FAN_SPEEDS,
): Partial<Record<AcKeyName, AcWanted[]>> {
  const { power_set = null, swing_set = null, mode_set = null } = state;
  const same = { power_set, swing_set, mode_set };
  const at = (step: number) => ({ temp_set: String(degrees(state) + step) });
  const mode = nextMode(state, modes);
  const speed = nextSpeed(state, speeds);
  return {
    'POWER ON': [{ func: 'POWER ON', ...at(0) }, { func: 'POWER ON' }],
    'POWER OFF': [{ func: 'POWER OFF' }],
    'TEMP UP': [
      { func: 'TEMP UP', ...at(1), ...same },
      { func: 'TEMP UP', ...at(1) },
    ],
    'TEMP DOWN': [
      { func: 'TEMP DOWN', ...at(-1), ...same },
      { func: 'TEMP DOWN', ...at(-1) },
    ],
    ...(mode && { MODE: [{ func: `MODE ${mode}`, mode_set: mode, power_set: 'ON' }] }),
    ...(speed && {
      FAN_SPD: [
        { ...speed, ...same, temp_set: String(state.temp_set || 24) },
        { ...speed, ...same },
      ],
    }),
  };
}

/** What the unit is in once the record was sent. Switching off keeps the temperature for the next time. */
export function stateAfter(state: AcState, sent: AcRecord): AcState {
  const { fan_set, power_set, swing_set, mode_set } = sent;
  const temp_set = sent.func === 'POWER OFF' ? state.temp_set : degrees(sent) || state.temp_set;
  return { temp_set, fan_set, power_set, swing_set, mode_set };
}

/** The temperature of a blaster's reading "temperature,humidity"; nothing for one that can't be. */
export function roomTemperature(reading: unknown): string | undefined {
  const [temperature, humidity] = typeof reading === 'string' ? reading.split(',') : [];
  return humidity !== undefined && parseInt(temperature, 10) > 0 ? temperature : undefined;
}
