/*
 * Checks how infrared codes are masked and written as the text that a blaster takes locally. A
 * flag for each appliance, held in a plain object behind two callbacks, tells whether the next
 * code goes out plain or XORed with its mask; a masked appliance flips it with every send. The
 * expected strings pin the order of the fields and the padding of numbers.
 */
import { XORStrings, getIrOfflineObject, get_protocol, maskToggle } from './infrared';
import type { IrSignal, MaskToggles } from './infrared';

describe('infrared codes', () => {
  let flags: Record<string, boolean>;
  const toggles: MaskToggles = {
    getMaskToggle: (appliance) => flags[appliance],
    setMaskToggle: (appliance, toggle) => void (flags[appliance] = toggle),
  };

  beforeEach(() => (flags = {}));

  // The decimal code is 2^53 + 1, which a plain number cannot hold exactly, so the XOR must work
  // on big integers. An empty code stays empty.
  it.each([
    ['0x10EF', '0xFF', '0x1010'],
    ['0xAB', '255', '0x54'],
    ['0xFF', '0xff', '0x0'],
    ['9007199254740993', '1', '0x20000000000000'],
    ['0x123456789ABCDEF01', '0xFF', '0x123456789abcdeffe'],
    ['', '0xFF', ''],
  ])('masks %s with %s to %s', (code, mask, expected) => expect(XORStrings(code, mask)).toBe(expected));

  it('masks every second code of an appliance, over single keys and channel numbers alike', () => {
    const press = (ir_app: string) => maskToggle({ ir_app, mask: '0xFF', code: '0xAB' }, toggles).code;
    expect([press('tv'), press('tv'), press('tv'), press('box')]).toEqual(['0xAB', '0x54', '0xAB', '0xAB']);
    const dial = (codes: unknown) => maskToggle({ ir_app: 'box', mask: '0xFF', codes }, toggles).codes;
    // The press before left box's flag set, so the first list masks its odd places: 1 ^ 255 is
    // 0xfe and 3 ^ 255 is 0xfc. The next list masks the even ones. An array comes back unchanged
    // but still uses up a turn.
    expect([dial('1,2,3'), dial('1,2'), dial([{ code: '1' }])]).toEqual([
      '0xfe,2,0xfc',
      '1,0xfd',
      [{ code: '1' }],
    ]);
    maskToggle({ ir_app: 'fan', code: '1' }, toggles);
    // The fan has no entry, because a signal without a mask leaves the flags alone.
    expect(flags).toEqual({ tv: true, box: false });
  });

  it('sends nothing for a code that is no number, and keeps its turn', () => {
    flags = { tv: true };
    expect(() => maskToggle({ ir_app: 'tv', mask: '0xFF', code: 'raw' }, toggles)).toThrow();
    // The flag may change just after the code was masked; otherwise a failed send would put the
    // appliance out of step.
    expect(flags).toEqual({ tv: true });
  });

  const raw: IrSignal = { len: 68, first_seq_len: '34', sec_seq_len: 34, freq: 38, rpt_cnt: 1, code: 'A B' };

  it.each<[string, IrSignal, 1 | 2 | 3 | 'ac', string]>([
    [
      'a protocol code, masked in its turn',
      { ir_app: 'tv', mask: '0xFF', code: '0x10EF', protocol: '129', len: 32 },
      1,
      'type=protocol&irdata={"codes":["0x1010"],"proto":"129","length":32,"repeat":1}',
    ],
    [
      'a protocol that the blaster does not know',
      { code: '5', protocol: 7, len: 12, rpt_cnt: 3 },
      1,
      'type=protocol&irdata={"codes":["5"],"length":12,"repeat":3}',
    ],
    [
      'a raw code, never masked',
      { ...raw, ir_app: 'tv', mask: '0xFF' },
      2,
      'type=ircustom&rawlen=68&rawStr=01:0068:034:034:38:A B&raw=anything',
    ],
    [
      'an air conditioner with raw codes',
      { ...raw, type: 1, len: 1234, rpt_cnt: 123 },
      'ac',
      'type=ircustom&rawlen=1234&rawStr=123:1234:034:034:38:A B&raw=anything',
    ],
    [
      'an air conditioner that is told its state',
      { type: 3, protocol: 117, m: 'COOL', p: 'ON', f: 'AUTO', t: 24 },
      'ac',
      'type=protocol&irdata={"proto":"17","t":24,"f":"AUTO","p":"ON","m":"COOL","pAc":1,"codes":["x"]}',
    ],
  ])('writes the local form of %s', (_, signal, kind, expected) => {
    // It is tv's turn to be masked, so the raw code coming out unchanged shows that the mask is
    // passed over, not merely waiting.
    flags = { tv: true };
    expect(getIrOfflineObject(signal, kind, toggles)).toBe(expected);
  });

  it('knows 80 protocols', () => {
    const known = Array.from({ length: 300 }, (_, id) => get_protocol(id)).filter(Boolean);
    expect(known).toHaveLength(80);
  });
});
