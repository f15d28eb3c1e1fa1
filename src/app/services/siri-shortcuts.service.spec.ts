/*
 * Checks what SiriShortcutsService donates when it is handed a home or a list of scenes. Each test
 * builds the service through offering(), with a stubbed Platform and a TestPhone that answers the
 * donate calls, then reads those calls back and compares identifiers, titles or payloads. The
 * cases are a whole home, a refusal among switches, a refusal among scenes and a phone that isn't
 * iOS.
 */
import { TestBed } from '@angular/core/testing';
import { TestPhone } from '../../test/phone';
import type { HomeDevices, SwitchAppliance } from '../model/device';
import { Platform } from '../native/platform';
import type { SiriShortcut } from '../native/siri-shortcuts';
import { SiriShortcutsService } from './siri-shortcuts.service';

const device = (id: string, channels: Partial<SwitchAppliance>[]) => ({
  _id: `ud-${id}`,
  qd_id: id,
  device_name: id,
  device_type: 'board',
  switch_appliances: channels as SwitchAppliance[],
});
/**
 * Holds a device without channels, which must yield no offer, a switch in a room, and one outside
 * all rooms, whose title therefore names no place.
 */
const home: HomeDevices = {
  rooms: [
    {
      room_id: 'r',
      room_name: 'Study',
      devices: [device('empty', []), device('board', [{ _id: 'sw_1_S', name: 'Lamp', switch_no: 2 }])],
    },
  ],
  other_devices: [device('plug', [{ _id: 'P', name: 'Heater', switch_no: 1 }])],
};

/** Which offers Siri heard, and the service that makes them. Siri refuses the offers of `refused`. */
function offering(isIos: boolean, refused?: string) {
  const phone = new TestPhone({
    'SiriShortcuts.donate': ({ persistentIdentifier }: SiriShortcut) => {
      if (persistentIdentifier === refused) throw new Error('full');
    },
  });
  TestBed.configureTestingModule({ providers: [{ provide: Platform, useValue: { isIos } }] });
  // A function, so that each call reads the donations made so far; a refused one is among them.
  const offers = () => phone.argsOf('SiriShortcuts.donate') as SiriShortcut[];
  return { offers, siri: TestBed.inject(SiriShortcutsService) };
}

it('offers every switch of a home to Siri, on and off', async () => {
  const { offers, siri } = offering(true);
  await siri.loginAction(home);
  expect(offers().map(({ persistentIdentifier, title }) => [persistentIdentifier, title])).toEqual([
    ['S_at0', 'Turn off Lamp in Study'],
    ['S_at1', 'Turn on Lamp in Study'],
    ['P_at0', 'Turn off Heater'],
    ['P_at1', 'Turn on Heater'],
  ]);
  expect(offers()[1].userInfo).toMatchObject({
    payload: { device: 'board', userdevice: 'ud-board', switch_no: '2', switch_state: 1, id: 'S' },
    successTxt: 'Turned on Lamp',
  });
});

it('stops at the first switch that is refused', async () => {
  const { offers, siri } = offering(true, 'S_at0');
  await siri.loginAction(home);
  // The refused S_at0 itself is the single call: neither S_at1 nor the plug was tried.
  expect(offers()).toHaveLength(1);
});

it('goes on with the other scenes when one is refused', async () => {
  const { offers, siri } = offering(true, 'a_random0');
  await siri.loginSceneAction([
    { _id: 'a', sceneName: 'Movie' },
    { _id: 'b', sceneName: 'Sleep' },
  ]);
  const offered = offers().map(({ persistentIdentifier }) => persistentIdentifier);
  // Sorted because the scenes are donated side by side, so their calls may interleave. The refusal
  // of a_random0 also skips a_random1.
  expect(offered.sort()).toEqual(['a_random0', 'b_random0', 'b_random1']);
});

it('offers nothing on other phones', async () => {
  const { offers, siri } = offering(false);
  await siri.loginAction(home);
  expect(offers()).toEqual([]);
});
