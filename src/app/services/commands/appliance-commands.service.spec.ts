import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { DeviceAction } from '../../model/device';
import type { SwitchChannel } from '../../model/switch-channel';
import { DataService } from '../data/data.service';
import { LocalComm } from '../links/local-comm.service';
import { LocalService } from '../local.service';
import { AlertService } from '../ui/alert.service';
import { ApplianceCommands } from './appliance-commands.service';
import type { ChannelAppliance } from './appliance-commands.service';

describe('ApplianceCommands', () => {
  const options = { failure: 'FanPage.errorOccured' };
  let sent: unknown[];
  let answer: () => void;
  let commands: ApplianceCommands;
  let cooler: ChannelAppliance;
  let fan: SwitchChannel;

  beforeEach(() => {
    localStorage.clear();
    sent = [];
    answer = () => undefined;
    const sendSwitchSignal = async (_device: object, channel: number, value: number) => {
      sent.push(['lan', channel, value]);
      answer();
      return {};
    };
    const postTriggerSwitch = (action: DeviceAction, ok: () => void, err: () => void) => {
      sent.push(['cloud', Number(action.switch_no), action.switch_state ?? action.dimm_value]);
      try {
        answer();
        ok();
      } catch {
        err();
      }
    };
    TestBed.configureTestingModule({
      providers: [
        ApplianceCommands,
        provideTranslateService(),
        { provide: AlertService, useValue: { showAlert: (...texts: string[]) => sent.push(texts) } },
        { provide: DataService, useValue: { postTriggerSwitch, postOfflineSync: () => undefined } },
        { provide: LocalComm, useValue: { sendSwitchSignal } },
      ],
    });
    TestBed.inject(LocalService).setInternetStatus('online');
    commands = TestBed.inject(ApplianceCommands);
    fan = { switch_no: 2, switch_type: 'regulator' } as SwitchChannel;
    cooler = { _id: 'ud1', UDid: 'ud1', device_id: 'd1', switch_appliances: [fan] };
  });

  it.each([
    ['the cloud', { on_available: true }, {}, [['cloud', 2, 1]]],
    ['the local network', { off_available: true }, {}, [['lan', 2, 1]]],
    ['no road', {}, {}, []],
    ['the cloud, whatever is known of it', {}, { isTakenForReachable: true }, [['cloud', 2, 1]]],
  ])('switches over %s', async (_, reach, more, expected) => {
    const isSent = await commands.toggle(Object.assign(cooler, reach), fan, { ...options, ...more });
    expect(sent).toEqual(expected);
    expect([isSent, !!fan.isActive1]).toEqual(expected.length ? [true, true] : [false, false]);
  });

  it('carries one command at a time, and leaves what a level does to the report', async () => {
    cooler.on_available = true;
    const first = commands.setLevel(cooler, fan, 5, options);
    expect(await commands.toggle(cooler, fan, options)).toBe(false);
    expect(await first).toBe(true);
    expect(sent).toEqual([['cloud', 2, 99]]);
    expect(fan.isActive1).toBeUndefined();

    const report = { relays: [0, 1], dimmers: [40] };
    expect(commands.hear(cooler, { device_id: 'other', data: { switch: report } })).toBe(false);
    expect(fan.isActive1).toBeUndefined();
    commands.hear(cooler, { device_id: 'd1', status: 2, data: { switch: report } });
    expect([cooler.on_available, fan.isActive1, fan.current_dimm]).toEqual([false, true, 2]);
  });

  it.each([
    ['on_available', 1],
    ['off_available', 2],
  ] as const)('shows nothing that was not done (%s)', async (road, messages) => {
    answer = () => {
      throw new Error('lost');
    };
    cooler[road] = true;
    expect(await commands.toggle(cooler, fan, options)).toBe(false);
    expect(fan.isActive1).toBeUndefined();
    expect(sent).toHaveLength(messages);
    answer = () => undefined;
    expect(await commands.toggle(cooler, fan, options)).toBe(true);
  });
});
