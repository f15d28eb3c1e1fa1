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
}

export const PROVIDERS = [
  { id: 'sky-hd', name: 'Sky High HD' },
  { id: 'city-cable', name: 'City Cable' },
];

/** A code for each key, as an infrared receiver takes it. */
const codes = (start: number, ...keys: string[]) =>
  Object.fromEntries(keys.map((key, at) => [key, `0x${(start + at).toString(16)}`]));
const DIGITS = ['0', '1', '2', '3', '4', '5', '6', '7', '8', '9'];
const ARROWS = ['UP', 'DOWN', 'LEFT', 'RIGHT', 'OK'];
const SOUND = ['VOLUME UP', 'VOLUME DOWN', 'MUTE'];
const protocol = { protocol: 'NEC', proto_name: 'NEC', len: 32, wave_gap: 40, rpt_cnt: 1, freq: 38 };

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
    keys: [codes(0x20df10ef, 'POWER', 'SOURCE', 'MENU', 'HOME', 'BACK', ...SOUND, ...ARROWS, ...DIGITS)],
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
        ...DIGITS,
      ),
    ],
  }),
  codeset('Polaris', 'Air Conditioner', {
    type: 3,
    is_ac: true,
    rpt_cnt: 1,
    freq: 38,
    protocol: 'POLARIS',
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
    keys: [codes(0x30cf20ef, 'POWER ON', 'POWER OFF', 'MENU', 'SOURCE', ...SOUND, ...ARROWS)],
  }),
  codeset('Breeze', 'Fan', {
    type: 1,
    ...protocol,
    keys: [codes(0x40cf20ef, 'POWER', 'FAN SPEED UP', 'FAN SPEED DOWN', 'TIMER 1H', 'TIMER 2H')],
  }),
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
      ]
    : [],
);
