import type { AcConstraints } from './codeset';
import type { CodesetType, IrSignal, RawKey } from './infrared';
import { toggle_mask_temp_ir_app_id } from './tables/common';

/** A key of an air conditioner's codeset: the state that it asks for. Without a `code` the blaster makes one. */
export interface AcKeyRecord {
  func: string;
  code?: string;
  first_seq_len?: number | string;
  sec_seq_len?: number | string;
  power_set?: string;
  mode_set?: string;
  temp_set?: number | string;
  fan_set?: string;
  swing_set?: string;
}

/** A remote that may be the appliance's own, with the few keys that show it. */
export interface TestCodeset {
  _id: string;
  name?: string;
  model_name?: string;
  type: CodesetType;
  /** Of the first one it counts for all. */
  is_ac?: boolean;
  keys: AcKeyRecord[] | [Record<string, string>] | Record<string, RawKey>;
  constraints?: AcConstraints;
  mask?: string;
  freq?: number;
  rpt_cnt?: number;
  len?: number;
  protocol?: number | string;
  proto_name?: unknown;
  wave_gap?: unknown;
}

/** The codeset's id, name and place (from 1) among those that were tried. */
export type CodesetChoice = [id: string, name?: string, place?: number];

/** What stands for an id while there is none. */
export const NO_CODESET = {
  /** Nothing is chosen yet. */
  OPEN: 'QEVO_DUMMY',
  /** The brand has none: its appliance can't be driven. */
  NONE: 'NA',
  /** The provider has none: its set-top box serves for the guide. */
  GUIDE_ONLY: 'not available',
} as const;

/** The keys to be tried, by their names. */
export type TestKeys = Record<string, AcKeyRecord | RawKey | string>;

export function testKeysOf({ type, keys, constraints }: TestCodeset, isAc: boolean): TestKeys {
  if (type === 3 && constraints?.modes?.length) return byName(stateKeys(constraints, constraints.modes));
  if (isAc) return byName(keys as AcKeyRecord[]);
  return (type === 1 ? (keys as [Record<string, string>])[0] : (keys as Record<string, RawKey>)) ?? {};
}

const byName = (keys: AcKeyRecord[]) => Object.fromEntries(keys.map((key) => [key.func, key]));

function stateKeys({ min_temp: temp_set, fan_speeds }: AcConstraints, modes: string[]): AcKeyRecord[] {
  const fan_set = fan_speeds?.length ? `FAN_${fan_speeds[0]}` : '';
  const [mode_set] = modes;
  return [
    { func: 'POWER ON', mode_set, power_set: 'ON', temp_set, fan_set },
    { func: 'POWER OFF', mode_set, power_set: 'OFF', temp_set },
    ...['COOL', 'HEAT']
      .filter((mode) => modes.includes(mode))
      .map((mode) => ({ func: `MODE ${mode}`, mode_set: mode, power_set: 'ON', temp_set, fan_set })),
  ];
}

/** The signal of a key that is tried out; nothing for a codeset of an unknown kind. */
export function testSignal(
  { _id, type, mask, freq, rpt_cnt, ...codeset }: TestCodeset,
  key: TestKeys[string],
  isAc: boolean,
  blaster: { device: string; userdevice: string },
): IrSignal | undefined {
  const common = { ...blaster, freq, rpt_cnt, ...(mask && { mask }) };
  if (isAc) {
    const state = key as AcKeyRecord;
    const made = type === 3 && { codeset: _id, is_ac: true };
    return { ...common, ...state, len: lengthOf(state), type, ...made };
  }
  const ir_app = toggle_mask_temp_ir_app_id;
  if (type === 1) {
    const { len, proto_name, protocol, wave_gap } = codeset;
    return { ...common, code: key as string, len, proto_name, protocol, wave_gap, ir_app };
  }
  if (type === 2) {
    const { code, first_seq_len, sec_seq_len } = key as RawKey;
    return { ...common, code, len: lengthOf(key as RawKey), first_seq_len, sec_seq_len, ir_app };
  }
  return undefined;
}

/** Lengths may come as texts. */
function lengthOf({ first_seq_len, sec_seq_len }: Pick<RawKey, 'first_seq_len' | 'sec_seq_len'>) {
  const length = parseInt(String(first_seq_len), 10) + parseInt(String(sec_seq_len), 10);
  return Number.isNaN(length) ? null : length;
}
