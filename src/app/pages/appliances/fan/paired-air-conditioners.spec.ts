import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { Appliance } from '../../../model/appliances';
import { DataService } from '../../../services/data/data.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { PairedAirConditioners } from './paired-air-conditioners';

const MADE = { type: 3, is_ac: true, protocol: 129, keys: [] };
const PROTOCOL = { type: 1, protocol: 2, len: 32, keys: [{ 'TEMP UP': '0x1' }] };

describe('PairedAirConditioners', () => {
  let sent: unknown[];
  let codesets: object[] | null;
  let paired: PairedAirConditioners;

  beforeEach(() => {
    localStorage.clear();
    vi.spyOn(console, 'warn').mockReturnValue();
    sent = [];
    const ac = (name: string, blaster?: string) => ({
      _id: `remote_meta_h1_${name}`,
      type: 'Air Conditioner',
      remote_codeset: 'c1',
      paired_ud: blaster && { _id: blaster, qd_id: 'd1' },
    });
    const tv = { ...ac('tv', 'fan'), type: 'TV' };
    const appliances = [ac('mine', 'fan'), ac('other', 'blaster'), ac('lost'), tv];
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        PairedAirConditioners,
        provideTranslateService(),
        provide(AlertService, { tell: (head: string) => sent.push(head) }),
        provide(LocalComm, {
          sendRemoteSignal: async (_blaster: object, body: string) => void sent.push(body),
        }),
        provide(DataService, {
          askIrAppliances: async () => ({ appliances }),
          getRemoteFromDb: (_: string, ok: (codesets: object[] | null) => void) => ok(codesets),
          postTriggerIr: (signal: object) => sent.push(signal),
        }),
      ],
    });
    TestBed.inject(LocalService).setInternetStatus('online');
    paired = TestBed.inject(PairedAirConditioners);
  });

  const turnOn = (reach: Partial<Appliance>, UDid = 'fan') =>
    paired.turnOn({ UDid, ...reach } as Appliance, {}, { name: 'AC_plus_Fan', temp: 26, mode: 'DRY' });

  const settled = () => new Promise((done) => setTimeout(done));

  const cloud = { on_available: true };
  const lan = { off_available: true };
  const asked = { device: 'd1', userdevice: 'fan', ir_app: 'mine', temp_set: 26 };
  it.each([
    [cloud, MADE, { ...asked, func: 'TEMP UP', is_ac: true, power_set: 'ON', mode_set: 'COOL' }],
    [cloud, PROTOCOL, { device: 'd1', ir_app: 'mine', code: '0x1', len: 32 }],
    [lan, MADE, 'type=protocol&irdata={"proto":"129","p":"ON","pAc":1,"codes":["x"]}'],
    [lan, PROTOCOL, 'type=protocol&irdata={"codes":["0x1"],"proto":"2","length":32,"repeat":1}'],
    [{}, MADE, 'common.unableToCommunicate'],
  ])('over %j, with the codes %j, it sends %j', async (reach, codeset, expected) => {
    codesets = [{ _id: 'c1', ...codeset }];
    expect(await turnOn(reach)).toBe(true);
    await settled();
    expect(sent).toEqual([typeof expected === 'string' ? expected : expect.objectContaining(expected)]);
  });

  it('tells when there is none, and looks again after a failure', async () => {
    codesets = null;
    expect(await turnOn(cloud)).toBe(true);
    expect(sent).toEqual([]);
    codesets = [{ _id: 'c1', ...MADE }];
    await turnOn(cloud);
    await settled();
    expect(sent).toHaveLength(1);
    paired = TestBed.runInInjectionContext(() => new PairedAirConditioners());
    expect(await turnOn(cloud, 'another fan')).toBe(false);
  });
});
