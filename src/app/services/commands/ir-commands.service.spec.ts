/*
 * Presses remote keys through the real `IrCommands` and looks at what leaves the phone. Without a
 * blaster a press goes to the backend as a signal object; with one it goes over the local network
 * as a text body, and the first test compares both forms for four kinds of codeset. The second
 * test joins in the real `AcStates` and checks which power state is left when the backend repeats
 * itself after a press.
 */
import { TestBed } from '@angular/core/testing';
import type { Codeset } from '../../model/codeset';
import type { IrSignal } from '../../model/infrared';
import type { IrAppliance } from '../../model/ir-appliances';
import { AcStates } from '../ac-states.service';
import { DataService } from '../data/data.service';
import { LocalComm } from '../links/local-comm.service';
import { IrCommands } from './ir-commands.service';

describe('a key that is pressed beside its remote', () => {
  const tv = { _id: 'remote_meta_h1_tv1', paired_ud: { _id: 'ud1', qd_id: 'b1' } };
  // What the signals carry of `tv`: the blaster's `qd_id` as device, the `_id` of its pairing as
  // userdevice, and the remote's own id without its prefix.
  const address = { device: 'b1', userdevice: 'ud1', ir_app: 'tv1' };
  const blaster = { wifi_local_name: 'blaster.local', apikey: 'k' };
  // One length is a text and the other a number, yet they must add up to 68, not be strung
  // together as "3434". In the local body the repeat count is padded to two digits, the sum to
  // four and each length to three: "01:0068:034:034".
  const raw = { code: '9 4', first_seq_len: '34', sec_seq_len: 34 };

  // Keys come in several shapes: here a list holding one record by name, below a plain record, and
  // for an air conditioner a list of entries with a `func`.
  const protocol: Codeset = { _id: 'c1', type: 1, protocol: 3, len: 32, freq: 38, keys: [{ MUTE: '0x1' }] };
  const recorded: Codeset = { _id: 'c2', type: 2, rpt_cnt: 1, freq: 38, keys: { MUTE: raw } };
  const states: Codeset = {
    _id: 'codeset_c3',
    type: 2,
    is_ac: true,
    rpt_cnt: 1,
    freq: 38,
    keys: [{ func: 'POWER ON', ...raw }],
  };
  // Has no keys to look up, so the body is made from the state and the protocol, which the blaster
  // numbers differently: 117 goes out as "17", as 3 does as "6" above.
  const made: Codeset = { _id: 'c4', type: 3, is_ac: true, protocol: 117 };
  const state = { mode_set: 'COOL', power_set: 'ON' };

  it.each<[string, Codeset, string, IrSignal | string, string]>([
    [
      'a code of a protocol',
      protocol,
      'MUTE',
      { ...address, protocol: 3, code: '0x1', len: 32, freq: 38 },
      'type=protocol&irdata={"codes":["0x1"],"proto":"6","length":32,"repeat":1}',
    ],
    [
      'a recorded code',
      recorded,
      'MUTE',
      { ...address, ...raw, len: 68, rpt_cnt: 1, freq: 38 },
      'type=ircustom&rawlen=68&rawStr=01:0068:034:034:38:9 4&raw=anything',
    ],
    [
      'an air conditioner with a code for each state',
      states,
      'POWER ON',
      { ...address, func: 'POWER ON', codeset: 'c3', is_ac: true, type: 2, ...state },
      'type=ircustom&rawlen=68&rawStr=01:0068:034:034:38:9 4&raw=anything',
    ],
    [
      'an air conditioner whose codes the blaster makes',
      made,
      'POWER ON',
      { ...address, func: 'POWER ON', codeset: 'c4', is_ac: true, type: 3, ...state },
      'type=protocol&irdata={"proto":"17","p":"ON","pAc":1,"codes":["x"]}',
    ],
  ])('goes out on both roads: %s', async (_, codeset, key, signal, body) => {
    const sent: unknown[] = [];
    TestBed.configureTestingModule({
      providers: [
        {
          provide: DataService,
          useValue: {
            postTriggerIr: (signal: IrSignal, ok: () => void) => {
              sent.push(signal);
              ok();
            },
          },
        },
        {
          provide: LocalComm,
          useValue: { sendRemoteSignal: async (...call: unknown[]) => void sent.push(call) },
        },
      ],
    });
    const commands = TestBed.inject(IrCommands);
    // Without a blaster first, then with one: the expected list relies on this order.
    await commands.press(tv, codeset, key, { state });
    await commands.press(tv, codeset, key, { state, blaster });
    expect(sent).toEqual([signal, [{ ...blaster, device_id: 'b1' }, body]]);

    // A remote without a pairing, or a key that its codeset lacks, has to reject before anything
    // is sent, so the list still holds just the two presses from above.
    const lacking = commands.press({ ...tv, paired_ud: null }, codeset, key);
    await expect(lacking).rejects.toThrow();
    if (!codeset.is_ac) await expect(commands.press(tv, codeset, 'MENU')).rejects.toThrow();
    expect(sent).toHaveLength(2);
  });

  it.each([
    ['POWER ON', 'OFF'],
    ['POWER OFF', 'ON'],
  ])('lets no remote switch off what may run: "%s" while the backend tells %s', async (key, power_set) => {
    const postTriggerIr = (_: IrSignal, ok: () => void) => ok();
    TestBed.configureTestingModule({ providers: [{ provide: DataService, useValue: { postTriggerIr } }] });
    const acStates = TestBed.inject(AcStates);
    // Tells the same state each time. `hear` compares it with what the backend told before, not
    // with what is kept: a second "24,,OFF,," is no news, so the ON of a press in between stays.
    const tell = () =>
      acStates.hear([{ ...tv, currentState: { temp_set: 24, power_set } } as IrAppliance], Date.now());
    tell();
    await TestBed.inject(IrCommands).press(tv, made, key);
    tell();
    // ON is expected in both rows: after POWER ON although the backend repeats OFF, and after
    // POWER OFF because the backend still tells ON.
    expect(acStates.of('tv1')?.power_set).toBe('ON');
  });
});
