import { serverId } from './ids';
import type { CodesetType, Count, IrSignal, RawKey } from './infrared';

/** What an air conditioner was told last, or is to be told. */
export interface AcState {
  temp_set?: Count;
  /** "FAN_" and the speed. */
  fan_set?: string;
  power_set?: string;
  swing_set?: string;
  mode_set?: string;
}

/** A key of an air conditioner: every one sends the whole state that the unit is to take. */
export interface AcKey extends AcState, RawKey {
  func: string;
}

/** What an air conditioner can be set to. */
export interface AcConstraints {
  modes?: string[];
  min_temp?: number;
  max_temp?: number;
  fan_speeds?: string[];
}

/** Keys by the names that the remote itself gives them: "POWER", "VOLUME UP", "1". */
export type KeyMap = Partial<Record<string, string | RawKey>>;

/** The codes of one remote model. */
export interface Codeset extends Pick<
  IrSignal,
  'protocol' | 'proto_name' | 'wave_gap' | 'len' | 'rpt_cnt' | 'freq'
> {
  _id: string;
  version?: number;
  type: CodesetType;
  is_ac?: boolean;
  /** Every second code goes out masked with it. */
  mask?: string;
  /** One map in a list, the map itself, or the keys of an air conditioner. */
  keys?: KeyMap[] | KeyMap | AcKey[];
  /** Of an air conditioner whose codes the blaster makes. */
  constraints?: AcConstraints;
}

export function keyMapOf({ keys, is_ac }: Codeset): KeyMap {
  if (is_ac) return {};
  return (Array.isArray(keys) ? (keys[0] as KeyMap) : keys) ?? {};
}

/** What a key adds to the signal; nothing for a key that the remote lacks. */
export function keySignal(codeset: Codeset, name: string): IrSignal | undefined {
  const key = keyMapOf(codeset)[name];
  if (!key) return undefined;
  if (typeof key === 'object') return codeset.type === 2 ? rawSignal(codeset, key) : undefined;
  if (codeset.type !== 1) return undefined;
  const { protocol, len, proto_name, wave_gap, rpt_cnt, freq } = codeset;
  return { protocol, code: key, len, proto_name, wave_gap, rpt_cnt, freq };
}

/** Lengths may come as texts. */
export function rawSignal(
  { freq, rpt_cnt }: Pick<Codeset, 'freq' | 'rpt_cnt'>,
  { code, first_seq_len, sec_seq_len }: RawKey,
): IrSignal {
  const len = Number(first_seq_len ?? 0) + Number(sec_seq_len ?? 0);
  return { code, first_seq_len, sec_seq_len, len, freq, rpt_cnt };
}

/** An appliance and the blaster that sends for it. */
export interface IrReceiver {
  _id: string;
  paired_ud?: { _id: string; qd_id: string } | string | null;
}

/** What every signal to the appliance starts with; nothing while no blaster sends for it. */
export function addressOf(
  { _id, paired_ud }: IrReceiver,
  { mask }: Pick<Codeset, 'mask'> = {},
): IrSignal | undefined {
  if (!paired_ud || typeof paired_ud === 'string') return undefined;
  const address = { device: paired_ud.qd_id, userdevice: paired_ud._id, ir_app: serverId(_id) };
  return mask ? { ...address, mask } : address;
}

/**
 * One key as a shortcut sends it through the cloud. An air conditioner's is only named, with what else of its state
 * is known; the backend finds the code.
 */
export function shortcutSignal(codeset: Codeset, name: string, state: AcState = {}): IrSignal | undefined {
  if (!codeset.is_ac) return keySignal(codeset, name);
  return { func: name, codeset: serverId(codeset), is_ac: true, type: codeset.type, ...state };
}

/** The same key for a blaster that is told on the spot: nobody finds it a code there. */
export function localShortcutSignal(
  codeset: Codeset,
  name: string,
  { power_set }: AcState = {},
): IrSignal | undefined {
  if (!codeset.is_ac) return keySignal(codeset, name);
  const { type, protocol, proto_name } = codeset;
  if (type === 3) return { is_ac: true, protocol, proto_name, p: power_set, func: name, type };
  const key = (codeset.keys as AcKey[] | undefined)?.find?.(({ func }) => func === name);
  return key && rawSignal(codeset, key);
}
