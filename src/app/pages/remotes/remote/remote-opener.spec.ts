import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { IrAppliance } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { RemoteOpener } from './remote-opener';

describe('RemoteOpener', () => {
  const pushed: [name: string, state: Record<string, unknown>][] = [];
  const edits: object[] = [];
  let internet: string | null;
  let answerGuide: (meta: unknown) => void;
  let opener: RemoteOpener;

  const paired_ud = { _id: 'u1', qd_id: 'd1', device_name: 'Blaster' };
  const appliance = (name: string, type: string, more: Partial<IrAppliance> = {}): IrAppliance => ({
    _id: `remote_meta_h1_${name}`,
    name,
    type,
    room_id: { _id: 'r1', name: 'Hall' },
    paired_ud,
    ...more,
  });
  const tv = appliance('tv', 'TV');
  const box = appliance('box', 'Set Top Box', { paired_appliance: { app_type: 'tv', appliance: 'tv' } });

  beforeEach(() => {
    pushed.length = edits.length = 0;
    internet = 'online';
    const blaster = (_id: string, IR: boolean) => ({
      _id,
      device_name: _id,
      device_info: { sensors_capability: { IR } },
    });
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        RemoteOpener,
        provide(NavigationService, {
          address: '/app/remotes',
          push: (name: string, state: Record<string, unknown>) => pushed.push([name, state]),
        }),
        provide(TranslateService, { instant: (key: string) => key }),
        provide(AlertService, {
          confirm: async () => true,
          choose: async (choices: { value: object }[]) => choices.at(-1)?.value,
        }),
        provide(LocalService, {
          getInternetStatus: () => internet,
          getCurrentHome: () => 'h1',
        }),
        provide(DataService, {
          getChannelGroupData: (ok: typeof answerGuide) => (answerGuide = ok),
          quietly: {
            getSboards: async () => ({
              rooms: [
                { room_id: 'r2', room_name: 'Den', devices: [blaster('u2', true), blaster('u3', false)] },
              ],
            }),
          },
          ask: { postEditIrApp: async (edit: object) => (edits.push(edit), null) },
        }),
      ],
    });
    opener = TestBed.inject(RemoteOpener);
    opener.know([tv, box], {});
  });

  it.each([
    ['online', { on_available: true }, 'online'],
    ['online', { off_available: true }, 'offline'],
    ['offline', { on_available: true, off_available: true }, 'offline'],
    ['offline', { on_available: true }, 'reload'],
    ['online', {}, 'reload'],
    [null, { on_available: true }, undefined],
  ])('%s, with a blaster that answers %o: %s', async (status, reach, expected) => {
    internet = status;
    const next = await opener.open(tv, () => reach, status);
    expect(next ?? pushed[0]?.[1]['comm_mode']).toBe(expected);
  });

  it('opens the guide of a set-top box once, and its remote when the app was offline', async () => {
    const reached = () => ({ on_available: true });
    const guide = opener.open(box, reached, 'online', 4);
    await opener.open(tv, reached, 'online', 5);
    expect([opener.show_loading_epg, pushed]).toEqual([4, []]);
    answerGuide('meta');
    await guide;
    await opener.open(box, reached, 'offline');
    const known = { ir_appliance_id: 'box', device_id: 'd1', sb_id: 'u1', paired_tv: [tv], tv_data: [tv] };
    expect(pushed).toEqual([
      ['EpgMainPage', expect.objectContaining({ ...known, channelGroupData: 'meta' })],
      ['RealRemotePage', expect.objectContaining({ ...known, comm_mode: 'online' })],
    ]);
    expect(tv).toMatchObject({ qd_id: 'd1', sb_id: 'u1', room_name: 'Hall' });
  });

  it('lets a blaster be chosen for an appliance that lost its own, and moves it there', async () => {
    const lost = appliance('lost', 'Fan', { paired_ud: 'undefined' });
    const taps = [1, 2].map(() => opener.open(lost, () => ({}), 'online', 4));
    expect(opener.show_loading_epg).toBe(4);
    expect(await Promise.all(taps)).toEqual(['paired', undefined]);
    expect(edits).toEqual([{ id: 'lost', room_id: 'r2', paired_ud: 'u2' }]);
  });
});
