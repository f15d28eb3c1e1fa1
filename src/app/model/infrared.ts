/** 1 codes of a protocol, 2 raw sequences, 3 an air conditioner's state, from which the blaster makes the code. */
export type CodesetType = 1 | 2 | 3;

export type Count = number | string;

/** A key of a raw codeset. Lengths may come as texts. */
export interface RawKey {
  code: string;
  first_seq_len?: Count;
  sec_seq_len?: Count;
  len?: Count;
}

/** One key press on its way to an infrared blaster. */
export interface IrSignal {
  /** The blaster's hardware id. */
  device?: string;
  /** The blaster's registration in the home. */
  userdevice?: string;
  ir_app?: string;
  mask?: string;
  code?: string;
  codes?: string;
  protocol?: Count;
  proto_name?: unknown;
  wave_gap?: unknown;
  len?: Count | null;
  first_seq_len?: Count;
  sec_seq_len?: Count;
  freq?: Count;
  rpt_cnt?: Count;
  type?: CodesetType;
  is_ac?: boolean;
  codeset?: string;
  func?: string;
  temp_set?: Count;
  fan_set?: string;
  power_set?: string;
  swing_set?: string;
  mode_set?: string;
  /** The air conditioner's state as the blaster takes it on the local network. */
  t?: number;
  f?: string;
  p?: string;
  m?: string;
}

/** Remembers for each appliance whether its next code goes out masked. */
export interface MaskToggles {
  getMaskToggle(appliance: string): boolean | undefined;
  setMaskToggle(appliance: string, toggle: boolean): void;
}

/**
 * Some appliances take a repeated code for a key that is held down, so every second code goes out masked. To be called
 * once for each send. Throws for a code that is no number; nothing must be sent then.
 */
export function maskToggle<
  Signal extends { ir_app?: string | null; mask?: string; code?: string; codes?: unknown },
>(signal: Signal, toggles: MaskToggles): Signal {
  const { ir_app, mask } = signal;
  if (!ir_app || !mask) return signal;
  const alternate = (code: string) => {
    const isDue = !!toggles.getMaskToggle(ir_app);
    const sent = isDue ? XORStrings(code, mask) : code;
    toggles.setMaskToggle(ir_app, !isDue);
    return sent;
  };
  if (signal.code) signal.code = alternate(signal.code);
  else if (typeof signal.codes === 'string') signal.codes = signal.codes.split(',').map(alternate).join(',');
  return signal;
}

/** The same rule on the local network: both roads share the appliance's turn. */
export const maskToggleOffline = maskToggle;

/** Of two numbers of any size, decimal or with "0x". */
export const XORStrings = (one: string | undefined, other: string | undefined) =>
  one && other ? `0x${(BigInt(one) ^ BigInt(other)).toString(16)}` : '';

/** The body that sends a signal over the local network. It goes out as it is: the blaster decodes nothing. */
export function getIrOfflineObject(
  signal: IrSignal,
  kind: CodesetType | 'ac',
  toggles: MaskToggles,
): string | undefined {
  const proto = get_protocol(signal.protocol);
  switch (kind === 'ac' ? (signal.type === 3 ? 3 : 2) : kind) {
    case 1: {
      const { code, len, rpt_cnt } = maskToggleOffline(signal, toggles);
      return protocolBody({ codes: [code], proto, length: len, repeat: Number(rpt_cnt) ? rpt_cnt : 1 });
    }
    case 2:
      return `type=ircustom&rawlen=${signal.len}&rawStr=${getTypeTwoString(signal)}&raw=anything`;
    case 3: {
      const { t, f, p, m } = signal;
      return protocolBody({ proto, t, f, p, m, pAc: 1, codes: ['x'] });
    }
    default:
      return undefined;
  }
}

const protocolBody = (irdata: object) => `type=protocol&irdata=${JSON.stringify(irdata)}`;

export function getTypeTwoString({ rpt_cnt, len, first_seq_len, sec_seq_len, freq, code }: IrSignal): string {
  const filled = (value: Count | null | undefined, width: number) => String(value ?? 0).padStart(width, '0');
  return [
    filled(rpt_cnt, 2),
    filled(len, 4),
    filled(first_seq_len, 3),
    filled(sec_seq_len, 3),
    filled(freq, 2),
    code,
  ].join(':');
}

/** Protocols by their id in a codeset, where the blaster's number isn't the id less 100. */
const PROTOCOLS: Partial<Record<number, number>> = {
  2: 2,
  3: 6,
  4: 7,
  5: 12,
  6: 14,
  8: 11,
  9: 5,
  10: 8,
  11: 9,
  12: 6,
  15: 13,
  16: 16,
  101: 1,
  107: 3,
  113: 4,
  114: 10,
  115: 15,
  129: 129,
};

/** The blaster's number for a codeset's protocol; nothing for one that it doesn't know. */
export function get_protocol(protocol: Count | undefined): string | undefined {
  const id = Number(protocol);
  const number = PROTOCOLS[id] ?? (id >= 117 && id <= 179 ? id - 100 : undefined);
  return number?.toString();
}
