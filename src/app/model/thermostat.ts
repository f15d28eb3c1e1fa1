/** What a thermostat reports of itself. It names only what changed. */
export interface ThermostatReport {
  /** 0 is off. */
  p?: number;
  t?: number;
  /** The room's temperature. 0 is none. */
  rt?: number;
  m?: number;
  f?: number;
}

const MODES = ['COOL', 'HEAT', 'DRY'] as const;
/** The numbers count down in speed. */
const FAN_STEPS = ['AUTO', 'HIGH', 'MED', 'LOW'] as const;

export const modeName = (mode: number) => MODES[mode] ?? 'DRY';
export const fanStepName = (step: number) => FAN_STEPS[step] ?? 'LOW';

export const THERMOSTAT_ACTS = { POWER: 1, SET_POINT: 2, MODE: 3, FAN_STEP: 4 } as const;
const REPORTED = { 1: 'p', 2: 't', 3: 'm', 4: 'f' } as const;
export type ThermostatKey = 'POWER ON' | 'POWER OFF' | 'TEMP UP' | 'TEMP DOWN' | 'MODE' | 'FAN_SPD';

export interface ThermostatState {
  power?: 0 | 1;
  current_tempr?: number;
  room_tempr?: number;
  mode?: number;
  fan_speed?: number;
}

export function afterReport(known: ThermostatState, { p, t, rt, m, f }: ThermostatReport): ThermostatState {
  return {
    power: p === undefined ? known.power : p === 0 ? 0 : 1,
    current_tempr: t === undefined ? known.current_tempr : t || 16,
    room_tempr: Number(rt) ? rt : known.room_tempr,
    mode: m ?? known.mode,
    fan_speed: f ?? known.fan_speed,
  };
}

interface ThermostatCommand {
  val: number | undefined;
  act: (typeof THERMOSTAT_ACTS)[keyof typeof THERMOSTAT_ACTS];
}

/** What the thermostat reports once it has done as it was told. */
export const reportOn = ({ act, val }: ThermostatCommand): ThermostatReport => ({ [REPORTED[act]]: val });

/** What a key asks for; without a value while the thermostat hasn't said what it would step from. */
export function keyCommand(
  key: ThermostatKey,
  { current_tempr, mode, fan_speed }: ThermostatState,
): ThermostatCommand {
  const { POWER, SET_POINT, MODE, FAN_STEP } = THERMOSTAT_ACTS;
  const after = (step: number | undefined, last: number) =>
    step === undefined ? undefined : step === last ? 0 : step + 1;
  const by = (degrees: number) => (current_tempr === undefined ? undefined : current_tempr + degrees);
  switch (key) {
    case 'POWER ON':
      return { val: 1, act: POWER };
    case 'POWER OFF':
      return { val: 0, act: POWER };
    case 'TEMP UP':
      return { val: by(0.5), act: SET_POINT };
    case 'TEMP DOWN':
      return { val: by(-0.5), act: SET_POINT };
    case 'MODE':
      return { val: after(mode, 2), act: MODE };
    case 'FAN_SPD':
      return { val: after(fan_speed, 3), act: FAN_STEP };
  }
}
