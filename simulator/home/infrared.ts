import { idOf } from '../ids';
import { recordsOf } from '../records';
import type { Home } from './home';

export interface IrAppliance {
  _id: string;
  name: string;
  type: string;
  brand?: string;
  remote_codeset?: string | null;
  stb_provider_id?: string | null;
  /** Of the room. */
  room_id?: string;
  /** The registration of the blaster that sends for it. */
  paired_ud?: string | null;
  paired_appliance?: unknown;
  meta?: unknown;
  /** What an air conditioner was last told through the cloud. */
  currentState?: object;
}

export const PROVIDERS = [
  { id: 'sky-hd', name: 'Sky High HD' },
  { id: 'city-cable', name: 'City Cable' },
];

/** A code for each key, as an infrared receiver takes it. */
const codes = (start: number, ...keys: string[]) =>
  Object.fromEntries(keys.map((key, at) => [key, `0x${(start + at).toString(16)}`]));
const DIGITS = ['0', '1', '2', '3', '4', '5', '6', '7', '8', '9'];
const ARROWS = ['UP', 'DOWN', 'LEFT', 'RIGHT', 'ENTER'];
const SOUND = ['VOLUME UP', 'VOLUME DOWN', 'MUTE'];
const TAPE = ['PLAY', 'PAUSE', 'STOP'];
const protocol = { protocol: 3, proto_name: 'NEC', len: 32, wave_gap: 40, rpt_cnt: 1, freq: 38 };

/** Keys as they were recorded: each has two sequences. */
const recorded = (...keys: string[]) => ({
  type: 2,
  rpt_cnt: 1,
  freq: 38,
  keys: [
    Object.fromEntries(
      keys.map((key, at) => [key, { code: `9000 4500 ${560 + at}`, first_seq_len: '34', sec_seq_len: 34 }]),
    ),
  ],
});

/** An air conditioner with a code for each state that a key can lead to. */
function stateCodes() {
  const speeds = ['AUTO', 'LOW', 'MID', 'HIGH'].map((name) => [
    name,
    name === 'HIGH' ? 'FAN_HI' : `FAN_${name}`,
  ]);
  const start = { power_set: 'ON', mode_set: 'COOL', fan_set: 'FAN_AUTO', swing_set: 'ON', temp_set: '24' };
  const temperatures = Array.from({ length: 13 }, (_, at) => String(18 + at));
  const states = [
    ...temperatures.flatMap((temp_set) => [
      { ...start, func: 'POWER ON', temp_set },
      ...['COOL', 'DRY'].flatMap((mode_set) => [
        { ...start, func: 'TEMP UP', temp_set, mode_set },
        { ...start, func: 'TEMP DOWN', temp_set, mode_set },
      ]),
    ]),
    { ...start, func: 'POWER OFF', power_set: 'OFF' },
    ...['COOL', 'DRY'].map((mode_set) => ({ ...start, func: `MODE ${mode_set}`, mode_set })),
    ...speeds.map(([name, fan_set]) => ({ ...start, func: `FAN SPD ${name}`, fan_set })),
  ];
  return states.map((state, at) => ({
    ...state,
    code: `3400 1700 ${430 + at}`,
    first_seq_len: 100,
    sec_seq_len: 100,
  }));
}

const codeset = (brand: string, type: string, more: object) => ({
  _id: idOf('codeset', brand, type),
  brand,
  appliance: type,
  version: 1,
  ...more,
});

export const codesets = [
  codeset('Lumora', 'TV', {
    _id: idOf('codeset', 'Lumora', 'TV', 'older'),
    name: 'Lumora TV 1',
    model_name: 'LR-10',
    type: 2,
    rpt_cnt: 1,
    freq: 38,
    keys: [{ POWER: { code: '9000 4500 560', first_seq_len: '34', sec_seq_len: 34 } }],
  }),
  codeset('Lumora', 'TV', {
    type: 1,
    ...protocol,
    keys: [
      codes(
        0x20df10ef,
        'POWER',
        'INPUT',
        'MENU',
        'EXIT',
        'BACK',
        'SMART',
        'CHANNEL UP',
        'CHANNEL DOWN',
        ...SOUND,
        ...ARROWS,
        ...DIGITS,
      ),
    ],
  }),
  codeset('Sky High HD', 'Set Top Box', {
    type: 1,
    ...protocol,
    mask: '0x10000',
    keys: [
      codes(
        0x80bf3bc4,
        'POWER',
        'CHANNEL UP',
        'CHANNEL DOWN',
        'GUIDE',
        'EXIT',
        ...SOUND,
        ...ARROWS,
        ...TAPE,
        ...DIGITS,
        'RECORD',
      ),
    ],
  }),
  codeset('Polaris', 'Air Conditioner', {
    type: 3,
    is_ac: true,
    rpt_cnt: 1,
    freq: 38,
    protocol: 117,
    proto_name: 'POLARIS_AC',
    keys: [],
    constraints: {
      modes: ['COOL', 'HEAT', 'DRY', 'FAN', 'AUTO'],
      min_temp: 16,
      max_temp: 30,
      fan_speeds: ['AUTO', 'LOW', 'MID', 'HIGH'],
    },
  }),
  codeset('Lumora', 'Projector', {
    type: 1,
    ...protocol,
    mask: '0x800',
    keys: [
      codes(
        0x30cf20ef,
        'POWER ON',
        'POWER OFF',
        'MENU',
        'INPUT',
        'BRIGHTNESS UP',
        'BRIGHTNESS DOWN',
        ...SOUND,
        ...ARROWS,
      ),
    ],
  }),
  codeset('Breeze', 'Fan', {
    type: 1,
    ...protocol,
    keys: [
      codes(
        0x40cf20ef,
        'POWER',
        'LIGHT',
        'REVERSE',
        'SMART',
        ...['1', '2', '3', '4', '5'].map((speed) => `SET SPEED ${speed}`),
        ...['1H', '2H', '4H'].map((time) => `TIMER ${time}`),
      ),
    ],
  }),
  codeset('Glacier', 'Air Conditioner', { type: 2, is_ac: true, rpt_cnt: 1, freq: 38, keys: stateCodes() }),
  codeset('Sonora', 'AV Receiver', recorded('POWER', 'MENU', 'INPUT', ...SOUND, ...ARROWS)),
  codeset(
    'Sonora',
    'Disc Player',
    recorded(
      'POWER ON',
      'POWER OFF',
      'OPEN/CLOSE',
      'PREV',
      'REV',
      'FWD',
      'NEXT',
      ...TAPE,
      ...SOUND,
      ...ARROWS,
    ),
  ),
  codeset('Lumora', 'Media Streamer', recorded('POWER', 'HOME', 'PREV', 'NEXT', ...TAPE, ...ARROWS)),
  codeset(
    'Nestor',
    'Home Automation',
    recorded(
      'ALL ON',
      'ALL OFF',
      'LIGHT 1',
      'LIGHT 2',
      'LIGHT 3',
      'NIGHT LIGHT 4',
      'FAN UP',
      'FAN DOWN',
      'FAN POWER',
      'FAN2 POWER',
      'MOOD',
    ),
  ),
];

const appliance = (home: Home, name: string, type: string, room: string, brand: string): IrAppliance => ({
  _id: idOf('ir', home.id, name),
  name,
  type,
  brand,
  remote_codeset: idOf('codeset', brand, type),
  stb_provider_id: type === 'Set Top Box' ? PROVIDERS[0].id : null,
  room_id: home.rooms.find((one) => one.name === room)?._id,
  paired_ud: home.devices.find(({ model }) => model.identifier === 'IR_DOME')?.registration,
  meta: {},
});

export const irAppliances = recordsOf<IrAppliance>('Appliance', (home) =>
  home.devices.some(({ model }) => model.identifier === 'IR_DOME')
    ? [
        appliance(home, 'Living Room TV', 'TV', 'Living Room', 'Lumora'),
        appliance(home, 'Set Top Box', 'Set Top Box', 'Living Room', 'Sky High HD'),
        appliance(home, 'Bedroom AC', 'Air Conditioner', 'Bedroom', 'Polaris'),
        appliance(home, 'Study AC', 'Air Conditioner', 'Study', 'Glacier'),
        appliance(home, 'Movie Projector', 'Projector', 'Living Room', 'Lumora'),
        appliance(home, 'Sound Bar', 'AV Receiver', 'Living Room', 'Sonora'),
        appliance(home, 'Disc Player', 'Disc Player', 'Living Room', 'Sonora'),
        appliance(home, 'Streaming Stick', 'Media Streamer', 'Bedroom', 'Lumora'),
        appliance(home, 'Pedestal Fan', 'Fan', 'Study', 'Breeze'),
        appliance(home, 'Hall Lights', 'Home Automation', 'Living Room', 'Nestor'),
      ]
    : [],
);
