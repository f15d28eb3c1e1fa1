import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { RoomDevice } from '../../../model/device';
import type { SwitchChannel } from '../../../model/switch-channel';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { AlertService } from '../../../services/ui/alert.service';
import { RoomCommands } from './room-commands';
import { RoomDevices } from './room-devices';
import { RoomScreens } from './room-screens';

describe('RoomScreens', () => {
  let appliances: object[];
  let answer: unknown;
  let said: unknown[];
  const room = {
    opened: { room_id: 'r1', def: 'h1' },
    devicesInfo: {} as Record<string, RoomDevice>,
    gateways: new Set(['g1']),
  };

  let screens: RoomScreens;

  beforeEach(() => {
    said = [];
    const say = (text: string) => void said.push(text);
    const open = async (name: string, inputs: object) => (said.push(name, inputs), answer);
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        RoomScreens,
        provide(RoomDevices, room),
        provide(LiveDevices, { reachOf: (id: string) => ({ off_available: id === 'd1' }) }),
        provide(RoomCommands, { tellUnreachable: () => say('unreachable') }),
        provide(NavigationService, { push: open, open }),
        provide(TranslateService, { instant: (key: string) => key.split('.')[1] }),
        provide(AlertService, {
          tell: (key: string) => say(key.split('.')[1]),
          showAlert: say,
          choose: async (choices: { value: { _id: string } }[]) =>
            choices.find(({ value }) => value._id === answer)?.value,
        }),
        provide(DataService, {
          askIrAppliances: async () => ({ appliances }),
        }),
      ],
    });
    screens = TestBed.inject(RoomScreens);
  });

  const blaster = { _id: 'u1', qd_id: 'd1' };
  const tv = (name: string, more: object = {}) => ({
    _id: `remote_meta_h1_${name}`,
    name,
    type: 'TV',
    room_id: { _id: 'r1' },
    paired_ud: blaster,
    ...more,
  });
  it.each([
    [
      'of the room and the type',
      [tv('a'), tv('b', { room_id: null }), tv('c', { type: 'Fan' })],
      undefined,
      'a',
    ],
    ['that was chosen among several', [tv('a'), tv('b')], 'remote_meta_h1_b', 'b'],
    ['or none, if none was chosen', [tv('a'), tv('b')], undefined, undefined],
    ['or tells that there is none', [], undefined, 'notAvailable'],
    ['or that nothing sends its signals', [tv('a', { paired_ud: 'null' })], undefined, 'sorry'],
  ])('opens the remote %s', async (_, known, chosen, expected) => {
    appliances = known;
    answer = chosen;
    screens.goToRemote({ appliance_type: 'TV' } as SwitchChannel);
    await new Promise((done) => setTimeout(done));
    const [first, inputs] = said;
    if (first !== 'RealRemotePage_X') return expect(first).toBe(expected);
    expect(inputs).toMatchObject({
      ir_appliance_id: expected,
      remote_name: expected,
      device_id: 'd1',
      sb_id: 'u1',
    });
  });

  it('hands a light to the colour picker, and takes over what became of it', async () => {
    const rgb = { rgb_channel: true };
    room.devicesInfo = { d1: { device_Type: { switch_attribute_struct: [{}, rgb] } } as RoomDevice };
    answer = { tempColor: '#00ff00', brightness: 3 };
    const patterns = [
      { _id: 'p', name: 'Fun', pattern: 'red,500,blue,250' },
      { _id: 'q', name: 'Dark' },
    ];
    const light = { device_id: 'd1', switch_no: 2, patterns } as SwitchChannel;
    await screens.openColorPicker(light);
    expect(said).toMatchObject([
      'ColorPickerPage',
      {
        color_conf: rgb,
        patterns: [
          {
            name: 'Fun',
            preset: false,
            pattern: [
              { color: 'red', duration: 500 },
              { color: 'blue', duration: 250 },
            ],
          },
          { name: 'Dark', pattern: [] },
        ],
      },
    ]);
    expect(light).toMatchObject({ current_color: '#00ff00', current_dimm: 3, showWhite: true });

    said = [];
    await screens.openColorPicker({ device_id: 'd2' } as SwitchChannel);
    expect(said).toEqual(['unreachable']);
  });
});
