import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { DeviceAction, DeviceReachability } from '../../model/device';
import type { SwitchChannel } from '../../model/switch-channel';
import { DataService } from '../data/data.service';
import { LiveDevices } from '../links/live-devices.service';
import { LocalComm } from '../links/local-comm.service';
import { LocalService } from '../local.service';
import { AlertService } from '../ui/alert.service';
import { ApplianceCommands } from './appliance-commands.service';
import type { ChannelAppliance } from './appliance-commands.service';

describe('ApplianceCommands', () => {
  const options = { failure: 'FanPage.errorOccured' };
  let sent: unknown[];
  // Runs after the message has been noted in `sent`: one that throws makes a command that went out
  // but failed.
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
    // Reports through callbacks, unlike the local network's promise, so a throwing `answer` has to
    // be turned into `err` here. The value noted is the state of a switch or, where there is none,
    // the level of a dimmer.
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
        {
          provide: AlertService,
          useValue: {
            tell: (...texts: string[]) => sent.push(texts),
            tellUnreachable: () => sent.push('unreachable'),
          },
        },
        { provide: DataService, useValue: { postTriggerSwitch, postOfflineSync: () => undefined } },
        { provide: LocalComm, useValue: { sendSwitchSignal } },
      ],
    });
    TestBed.inject(LocalService).setInternetStatus('online');
    commands = TestBed.inject(ApplianceCommands);
    fan = { switch_no: 2, switch_type: 'regulator' } as SwitchChannel;
    cooler = { _id: 'ud1', UDid: 'ud1', device_id: 'd1', switch_appliances: [fan] };
  });

  // The device has to be met first, so that there is an entry to write to. Both flags are cleared
  // before `reach` is laid over them, which leaves open only the roads that a test names.
  const reached = (reach: DeviceReachability) => {
    TestBed.inject(LiveDevices).meet({ d1: { UDid: 'ud1', device_name: 'Cooler' } });
    const known = TestBed.inject(LiveDevices).dev_avail['d1'];
    Object.assign(known, { on_available: false, off_available: false }, reach);
  };

  it.each([
    ['the cloud', { on_available: true }, {}, true, ['cloud', 2, 1]],
    ['the local network', { off_available: true }, {}, true, ['lan', 2, 1]],
    ['no road, and says so', {}, {}, false, 'unreachable'],
    ['the cloud, whatever is known of it', {}, { isTakenForReachable: true }, true, ['cloud', 2, 1]],
  ])('switches over %s', async (_, reach, more, isTaken, expected) => {
    reached(reach);
    const isSent = await commands.toggle(cooler, fan, { ...options, ...more });
    // Spreading `sent` makes a second message or an additional alert fail the row too. The channel
    // shows as on only where the command was taken.
    expect([isSent, !!fan.isActive1, ...sent]).toEqual([isTaken, isTaken, expected]);
  });

  it('carries one command at a time, and leaves what a level does to the report', async () => {
    reached({ on_available: true });
    // Not awaited on purpose: `send` marks itself busy before its first `await`, so the toggle on
    // the next line finds it busy and gets false without sending anything.
    const first = commands.setLevel(cooler, fan, 5, options);
    expect(await commands.toggle(cooler, fan, options)).toBe(false);
    expect(await first).toBe(true);
    expect(sent).toEqual([['cloud', 2, 99]]);
    expect(fan.isActive1).toBeUndefined();

    // The fan is channel 2, so the second relay, 1, turns it on, and the 40 of the only dimmer
    // becomes level 2. Until this report is heard, the level sent above, 5 as 99, leaves the
    // channel as it was.
    const report = { relays: [0, 1], dimmers: [40] };
    expect(commands.hear(cooler, { device_id: 'other', data: { switch: report } })).toBe(false);
    expect(fan.isActive1).toBeUndefined();
    // Status 2 counts as out of reach, yet the switch report in the same message is still taken
    // over.
    commands.hear(cooler, { device_id: 'd1', status: 2, data: { switch: report } });
    expect([cooler.on_available, fan.isActive1, fan.current_dimm]).toEqual([false, true, 2]);
  });

  // The number counts entries in `sent`, alerts included, not just commands.
  it.each([
    ['on_available', 1],
    ['off_available', 2],
  ] as const)('shows nothing that was not done (%s)', async (road, messages) => {
    answer = () => {
      throw new Error('lost');
    };
    reached({ [road]: true });
    expect(await commands.toggle(cooler, fan, options)).toBe(false);
    expect(fan.isActive1).toBeUndefined();
    expect(sent).toHaveLength(messages);
    // The second toggle succeeds only if the failed one has let go of the busy mark. `reached`
    // opens the road again, whatever the failure made of the flags.
    answer = () => undefined;
    reached({ [road]: true });
    expect(await commands.toggle(cooler, fan, options)).toBe(true);
  });
});
