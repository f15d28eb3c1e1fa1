/*
 * Lays out a large sample home as plain data, which the Home class turns into rooms and devices:
 * the rooms in the order given, then what stands outside. The constants ahead of the plan are
 * command lists and settings that its devices refer to. Names matter beyond display, as
 * automations.ts finds channels such as 'Mirror Light' and the room 'Bathroom' by them. It also
 * takes the first device of a model, so the Bathroom's Motion Sensor wins over the one in the
 * driveway. Some devices point at others by hardware id, like the Reading Lamp at its gateway, so
 * both places must change together.
 */
import { CUSTOM_COMMAND_TYPES } from '../../src/app/model/tables/device-types';
import type { HomePlan } from './home';
import { color, curtain, dual, regulator, toggle } from './plans';

/**
 * Goes into `more` for the two devices whose state has a curtain position: TV Wall, which starts
 * at 30, and Balcony Curtain, which starts at 80. Both plans hold this one object, not a copy
 * each, so code that changed it in place would change it for both. A curtain that needs a
 * different device_config should get an object of its own.
 */
const takesPositions = { device_config: { crps: 1 } };
/**
 * Only the Living Room Board has this as its `more`. It can't simply be spread together with
 * takesPositions, because both fill the same device_config key and the later one would replace the
 * earlier: { ...takesPositions, ...keepsAutoOff } leaves just { AOS: 1 }. A device that needs both
 * has to have them inside one device_config, as { crps: 1, AOS: 1 }.
 */
const keepsAutoOff = { device_config: { AOS: 1 } };

/** The members hear when the state is 1, and not when it is over. */
const notices = (k: string) => [
  { k, v: 0, a: false },
  { k, v: 1, a: true },
];

/**
 * The Study Fan and the Terrace Fan share this list, so an edit here reaches both. Each cmd_id is
 * the key under which a fan's state.cmd holds the value, and the two have to agree: { 1: 0, 2: 0,
 * 3: 180, 11: false } starts the Study Fan in mode 0, 'Normal', with its timer at 0, 180 rpm and
 * no fault. The types match as well, numbers for INT and false for BOOL. Starting speeds keep to
 * the range and step given here: 180 is 100 + 16 × 5, and the Terrace Fan's 210 is 100 + 22 × 5.
 */
const fanCommands = [
  {
    cmd_id: 1,
    cmd_name: 'fan_mode',
    cmd_type: CUSTOM_COMMAND_TYPES.INT,
    values: [
      { value: 0, label: 'Normal' },
      { value: 1, label: 'Breeze', mode_desc: 'Rises and falls like the wind', show_current_mode: true },
      { value: 2, label: 'Sleep', mode_desc: 'Slows down through the night', disable_fan_slider: true },
      { value: 3, label: 'Precise', show_rpm_slider: true },
      { value: 4, label: 'AC + Fan', extra_trigger: { name: 'AC_plus_Fan', temp: 26, mode: 'COOL' } },
    ],
  },
  {
    cmd_id: 2,
    cmd_name: 'fan_timer',
    cmd_type: CUSTOM_COMMAND_TYPES.INT,
    divide_by_factor: 15,
    min_timer: '00:00',
    max_timer: '12:00',
    timer_format: 'HH:mm',
    show_remaining_time: true,
  },
  {
    cmd_id: 3,
    cmd_name: 'fan_rpm',
    cmd_type: CUSTOM_COMMAND_TYPES.INT,
    min_rpm: 100,
    max_rpm: 350,
    rpm_step: 5,
  },
  {
    _id: '11',
    cmd_id: 11,
    cmd_name: 'fan_fault',
    cmd_type: CUSTOM_COMMAND_TYPES.BOOL,
    display_name: 'Motor is hot',
    cmd_description: 'Let the fan cool down for half an hour.',
  },
];

/**
 * Turns a table of ids and names into one record per command, so 101: 'hdmi_Mode' becomes {
 * cmd_id: 101, cmd_name: 'hdmi_Mode' }. Object.entries gives the keys as strings, hence Number:
 * without it the ids would be '101' and so on, unlike the numeric ids of the other command lists.
 * Whole-number keys come out in ascending order however they are written down, so moving a line
 * does not change the order of the list. Screen Glow uses it, and its state.cmd has a starting
 * value for each of these ids except 115.
 */
const stripCommands = Object.entries({
  101: 'hdmi_Mode',
  102: 'hdmi_Power',
  103: 'hdmi_Style',
  104: 'hdmi_Brightness',
  113: 'hdmi_scenes',
  115: 'hdmi_test',
  116: 'hdmi_width',
  117: 'hdmi_height',
}).map(([cmd_id, cmd_name]) => ({ cmd_id: Number(cmd_id), cmd_name }));

/**
 * Builds one entry of the cooktop's 'Functions', with a choice for each level. The value of a
 * choice is a pair: the number of the function, then the place of the level counted from 1, as
 * `at` starts at 0. For Boil, mode 1, the levels '800 W', '1200 W' and '1800 W' get [1, 1], [1, 2]
 * and [1, 3]. The labels take no part in the value, so the order of the arguments decides what a
 * number means: a level put in front moves the later ones up by one.
 */
const cooktopFunction = (mode: number, label: string, unit: string, ...levels: string[]) => ({
  label,
  type: 'range',
  sub_values: {
    label: unit,
    values: levels.map((level, at) => ({ label: level, value: [mode, at + 1] })),
  },
});

/**
 * The Induction Cooktop's state.cmd is keyed by these ids: its 21 is the text '[1,2]', which
 * matches Boil at 1200 W, and its 26 sets fan_rpm to 640. Command 23 has no value of its own
 * there, since its entries carry ids counted up from 24: Child Lock is 24 and Turbo 25. A third
 * entry would get 26, which fan_rpm already has, so the ids must be rearranged first. Modes are
 * numbered from 1 in the order of their names, Milk 1 to Chapati 4, so adding one anywhere but at
 * the end renumbers those after it.
 */
const cooktopCommands = [
  {
    cmd_id: 21,
    cmd_name: 'induction_func',
    cmd_type: CUSTOM_COMMAND_TYPES.ARRAY,
    display_name: 'Functions',
    values: [
      cooktopFunction(1, 'Boil', 'Power', '800 W', '1200 W', '1800 W'),
      cooktopFunction(2, 'Fry', 'Temperature', '140℃', '170℃', '200℃'),
      {
        label: 'Keep Warm',
        type: 'Timer',
        cmd_id: 21,
        cmd_type: CUSTOM_COMMAND_TYPES.ARRAY,
        timer_format: 'HH:mm',
        min_timer: '00:05',
        max_timer: '03:00',
      },
    ],
  },
  {
    cmd_id: 22,
    cmd_name: 'induction_mode',
    cmd_type: CUSTOM_COMMAND_TYPES.ARRAY,
    display_name: 'Modes',
    values: ['Milk', 'Rice', 'Curry', 'Chapati'].map((label, at) => ({
      label,
      type: 'select',
      value: at + 1,
    })),
  },
  {
    cmd_id: 23,
    cmd_name: 'other_modes',
    cmd_type: CUSTOM_COMMAND_TYPES.BOOL,
    display_name: 'Other Modes',
    values: ['Child Lock', 'Turbo'].map((display_name, at) => ({
      display_name,
      type: 'select',
      value: 1,
      cmd_id: 24 + at,
      cmd_type: CUSTOM_COMMAND_TYPES.BOOL,
    })),
  },
  { cmd_id: 26, cmd_name: 'fan_rpm', cmd_type: CUSTOM_COMMAND_TYPES.INT },
];

/** The home that shows everything: one device of each kind at least. */
export const greenVilla: HomePlan = {
  name: 'Green Villa',
  members: ['owner@example.com', 'member@example.com'],
  place: { lati: 17.4401, longi: 78.3489 },
  rooms: [
    {
      name: 'Living Room',
      type: 'livingroom',
      devices: [
        {
          id: '5ccf7f000001',
          name: 'Living Room Board',
          model: 'GANG1_REG1',
          channels: [
            toggle('Ceiling Light', 'Lights', { runn_hr: [3, 7, 42], display_color: 'warm' }),
            regulator('Floor Lamp', 'Lights', { runn_hr: [1, 20, 16] }),
          ],
          more: keepsAutoOff,
        },
        {
          id: '5ccf7f000002',
          name: 'TV Wall',
          model: 'GANG4_BOX',
          channels: [
            toggle('Television', 'TV', { isOn: true, runn_hr: [2, 45, 31] }),
            toggle('Wall Lights', 'Wall Lights', { display_color: 'cool' }),
            regulator('Ceiling Fan', 'Ceiling Fans', { isOn: true, level: 40, runn_hr: [9, 12, 77] }),
            curtain('Window Blinds', 'Blinds'),
          ],
          state: { curt: { pos: 30 } },
          more: takesPositions,
        },
        {
          id: '5ccf7f000003',
          name: 'IR Blaster',
          model: 'IR_DOME',
          state: { sns: { temphumid: [{ v: '27,54' }], mot: [{ v: '0' }], lux: [{ v: 430 }] } },
        },
        {
          id: '5ccf7f000004',
          name: 'Balcony Curtain',
          model: 'DRAPE_MOTOR',
          icon: 'Curtain',
          state: { curt: { pos: 80 } },
          more: takesPositions,
        },
      ],
    },
    {
      name: 'Bedroom',
      type: 'bedroom',
      devices: [
        {
          id: '5ccf7f000011',
          name: 'Bedroom Board',
          model: 'GANG2_REG1',
          channels: [
            toggle('Wardrobe Light'),
            toggle('Air Conditioner', 'Air Conditioner', { runn_hr: [6, 30, 64] }),
            regulator('Bedroom Fan', 'Ceiling Fans', { isOn: true, level: 60 }),
          ],
        },
        {
          id: '5ccf7f000012',
          name: 'Headboard Strip',
          model: 'HALO_RING',
          channels: [color('Headboard Strip', 'Lights', { isOn: true })],
          state: { color: { c: '#ff8800', b: 180 } },
        },
        {
          id: 'c4d36a000013',
          name: 'Reading Lamp',
          model: 'LUMEN_2AT',
          meshAddress: 0x0010,
          gateway: '5ccf7f000014',
          channels: [color('Reading Lamp')],
          state: { color: { b: 70, k: 3200 } },
        },
        {
          id: 'c4d36a000016',
          name: 'Cove Light',
          model: 'LUMEN_2AT',
          meshAddress: 0x0012,
          gateway: '5ccf7f000014',
          meta: { www_config: [2] },
          channels: [color('Cove Light')],
          state: { color: { b: 55, k: 2700 } },
        },
        {
          id: '5ccf7f000017',
          name: 'Screen Glow',
          model: 'GLOW_STRIP_TV',
          channels: [color('Screen Glow')],
          commands: stripCommands,
          state: {
            cmd: {
              101: [0],
              102: [0],
              103: [0, 0, 0, 2],
              104: [0, 0, 0, 60],
              113: [0, 0, 0, 3],
              116: [0, 0, 0, 28],
              117: [0, 0, 0, 16],
            },
          },
        },
        { id: '5ccf7f000014', name: 'Mesh Gateway', model: 'MESH_GATEWAY' },
        {
          id: '5ccf7f000015',
          name: 'Bedroom Thermostat',
          model: 'THERMOSTAT',
          state: { tmst: { p: 1, t: 23, rt: 26, m: 0, f: 2 } },
        },
      ],
    },
    {
      name: 'Kitchen',
      type: 'kitchen',
      devices: [
        {
          id: '5ccf7f000021',
          name: 'Kitchen Board',
          model: 'GANG3_BOX',
          channels: [
            toggle('Counter Lights', 'Focus Lights'),
            toggle('Refrigerator', 'Refrigerator', { isOn: true, runn_hr: [23, 59, 100] }),
            // A name that nobody has changed yet.
            toggle('Switch 3', ''),
          ],
        },
        { id: '5ccf7f000022', name: 'Tea Kettle', model: 'KETTLE' },
        { id: '5ccf7f000023', name: 'Mixer Grinder', model: 'GRINDER' },
        {
          id: '5ccf7f000024',
          name: 'Main Meter',
          model: 'POWER_GAUGE_1P',
          state: { power: { power: 1240, current: 5.6, voltage: 229, pf: 0.96 } },
        },
        {
          id: '5ccf7f000025',
          name: 'Gas Sensor',
          model: 'GAS_DETECTOR',
          state: {
            sns: {
              gas: [{ v: 120 }],
              gas_s: [{ v: 0 }],
              gas_v: [{ v: 3 }],
              temp_s: [{ v: 0 }],
              temp_v: [{ v: 31 }],
              bat: [{ v: 88 }],
            },
          },
        },
        {
          id: '5ccf7f000026',
          name: 'Chimney',
          model: 'CHIMNEY',
          channels: [
            toggle('Chimney Light', 'Lights', { does: 'CHIMNEY_LIGHT' }),
            toggle('Chimney Heat', 'Chimney', { does: 'CHIMNEY_HEAT' }),
            regulator('Chimney Fan', 'Chimney', { does: 'CHIMNEY_FAN', steps: 3, level: 33 }),
          ],
          state: { sns: { gas: [{ v: 90 }], smoke: [{ v: 128 }] } },
        },
        {
          id: '5ccf7f000027',
          name: 'Slow Cooker',
          model: 'COOKER',
          more: { device_features: { recipes: { isEnabled: true } } },
        },
        { id: '5ccf7f00002a', name: 'Rice Cooker', model: 'COOKER' },
        {
          id: '5ccf7f000028',
          name: 'Induction Cooktop',
          model: 'INDUCTION_COOKTOP',
          channels: [toggle('Cooktop', 'Induction Stove')],
          commands: cooktopCommands,
          state: { cmd: { 21: '[1,2]', 24: 0, 25: 0, 26: 640 } },
        },
      ],
    },
    {
      name: 'Bathroom',
      type: 'bathroom',
      devices: [
        {
          id: '5ccf7f000031',
          name: 'Bathroom Switches',
          model: 'GLASS_2_KEY',
          settings: { vRgblgt: 1, vRgblgtCfg: '{"v":[64,179,255,40,32,26,80,20,30]}' },
          channels: [toggle('Mirror Light'), toggle('Exhaust Fan', 'Table Fans')],
        },
        { id: '5ccf7f000032', name: 'Geyser', model: 'GEYSER' },
        {
          id: '5ccf7f000033',
          name: 'Motion Sensor',
          model: 'MOVE_DETECTOR',
          state: { sns: { mot: [{ v: '1' }], bat: [{ v: 64 }] } },
        },
      ],
    },
    {
      name: 'Study',
      type: 'study',
      devices: [
        {
          id: '5ccf7f000041',
          name: 'Study Board',
          model: 'GANG2_BOX',
          isSealed: true,
          channels: [toggle('Desk Lamp', 'Lights', { isOn: true }), toggle('Printer', 'Printer')],
        },
        {
          id: '5ccf7f000044',
          name: 'Study Fan',
          model: 'FAN',
          channels: [
            regulator('Study Fan', 'Ceiling Fans', { does: 'FAN_FAN', isOn: true, level: 40 }),
            toggle('Study Fan Light', 'Lights', { does: 'FAN_LIGHT' }),
          ],
          commands: fanCommands,
          attributes: { reports_power: { override: true, value: true } },
          state: { cmd: { 1: 0, 2: 0, 3: 180, 11: false }, power: { power: 28 } },
        },
        {
          id: '5ccf7f000042',
          name: 'Air Monitor',
          model: 'SENSOR_HUB',
          state: {
            sns: {
              temp: [{ v: 25.4 }],
              humidity: [{ v: 48 }],
              mot: [{ v: '0' }],
              lux: [{ v: 612 }],
              gas: [{ v: 90 }],
              dust: [{ v: 140 }],
            },
          },
        },
        {
          id: '5ccf7f000043',
          name: 'Smoke Sensor',
          model: 'SMOKE_DETECTOR',
          state: { sns: { smoke: [{ v: 0 }], bat: [{ v: 97 }] } },
        },
      ],
    },
    {
      name: 'Garage',
      type: 'other',
      devices: [
        {
          id: '5ccf7f000051',
          name: 'Borewell Pump',
          model: 'PUMP_STARTER',
          phoneNumber: '+919812300051',
          channels: [dual('Borewell Pump')],
          state: { health: 2, HS: 2, NW: 18, AP: 1 },
        },
        {
          id: '5ccf7f000052',
          name: 'Car Charger',
          model: 'MAXAMP_SOCKET',
          isOpen: true,
          channels: [toggle('Car Charger', 'Socket')],
        },
      ],
    },
    { name: 'Guest Room', type: 'bedroom' },
  ],
  outside: [
    {
      id: '5ccf7f000061',
      name: 'Porch Board',
      model: 'GANG2_REG1',
      channels: [
        toggle('Porch Light', 'Gate Lights', { isOn: true }),
        toggle('Garden Lights'),
        regulator('Porch Fan', 'Ceiling Fans', { level: 40 }),
      ],
    },
    {
      id: '5ccf7f000062',
      name: 'Terrace Fan',
      model: 'FAN',
      channels: [
        regulator('Terrace Fan', 'Ceiling Fans', { does: 'FAN_FAN', isOn: true, level: 60 }),
        toggle('Terrace Fan Light', 'Lights', { does: 'FAN_LIGHT' }),
      ],
      commands: fanCommands,
      state: { cmd: { 1: 0, 2: 0, 3: 210, 11: false } },
    },
    {
      id: '5ccf7f000063',
      name: 'Terrace Cooler',
      model: 'COOLER',
      channels: [
        regulator('Cooler Fan', 'Coolers', { does: 'COOLER_FAN', level: 60 }),
        toggle('Cooler Pump', 'Coolers', { does: 'COOLER_PUMP' }),
      ],
      state: { sns: { temphumid: [{ v: '24,58' }] } },
    },
    {
      id: '5ccf7f000064',
      name: 'Farm Motor',
      model: 'AGRI_STARTER',
      phoneNumber: '+919812300064',
      channels: [dual('Farm Motor', 'Water Pump', { isOn: true, runn_hr: [4, 5, 17] })],
      state: { HS: 2, NW: 23, AP: 1 },
    },
    { id: 'c4d36a000065', name: 'Front Door', model: 'DOOR_LATCH_MAX' },
    { id: '5ccf7f000066', name: 'Door Gateway', model: 'WIFI_BRIDGE' },
    { id: 'c4d36a000067', name: 'Store Room Lock', model: 'LATCH_UNIT', pairedWith: '5ccf7f000068' },
    { id: '5ccf7f000068', name: 'Lock Dongle', model: 'LATCH_FOB' },
    {
      id: '5ccf7f000069',
      name: 'Main Door Sensor',
      model: 'CONTACT_DETECTOR',
      state: { sns: { door: [{ v: 1 }], bat: [{ v: 71 }] } },
      more: { notif: [...notices('door'), { k: 'bat', v: 20, a: true }] },
    },
    {
      id: '5ccf7f00006a',
      name: 'Garden Sensors',
      model: 'SENSOR_HUB',
      state: { sns: { temp: [{ v: 33.2 }], humidity: [{ v: 38 }], lux: [{ v: 980 }] } },
    },
    {
      id: '5ccf7f00006b',
      name: 'Gate Bell',
      model: 'QR_DOORBELL',
      meta: { qr_meta: { usecase: 'VIDEO_DOORBELL' } },
    },
    {
      id: '5ccf7f00006c',
      name: 'Porch Camera',
      model: 'HOME_CAM',
      meta: { ty_home_id: '70001', ty_dev_id: 'cam6c' },
    },
    {
      id: '5ccf7f00006d',
      name: 'Door Camera',
      model: 'VIDEO_BELL_MAX',
      meta: { ty_home_id: '70001', ty_dev_id: 'bell6d' },
    },
    {
      id: '5ccf7f00007f',
      name: 'Balcony Doorbell',
      model: 'VIDEO_BELL',
      meta: { ty_home_id: '70001', ty_dev_id: 'bell7f' },
    },
    { id: '5ccf7f00006e', name: 'Patio Kettle', model: 'KETTLE' },
    { id: '5ccf7f00006f', name: 'Coffee Grinder', model: 'GRINDER' },
    {
      id: '5ccf7f000070',
      name: 'Garden Bulb',
      model: 'TINT_BULB',
      channels: [color('Garden Bulb')],
      state: { color: { c: '#7a3cff', k: 'K3000', b: 204 } },
    },
    {
      id: '5ccf7f000071',
      name: 'Gas Store Sensor',
      model: 'GAS_DETECTOR',
      state: {
        sns: {
          gas_s: [{ v: 0 }],
          gas_v: [{ v: 2 }],
          temp_s: [{ v: 0 }],
          temp_v: [{ v: 29 }],
          bat: [{ v: 93 }],
        },
      },
      more: { notif: [...notices('gas_s'), ...notices('temp_s')] },
    },
    {
      id: '5ccf7f000072',
      name: 'Attic Smoke Sensor',
      model: 'SMOKE_DETECTOR',
      state: { sns: { smoke: [{ v: 0 }], bat: [{ v: 18 }] } },
      more: { notif: [...notices('smoke'), { k: 'bat', v: 20, a: true }] },
    },
    {
      id: '5ccf7f000073',
      name: 'Driveway Motion Sensor',
      model: 'MOVE_DETECTOR',
      state: { sns: { mot: [{ v: 1 }], bat: [{ v: 55 }] } },
      more: { notif: [...notices('mot'), { k: 'bat', v: 20, a: true }] },
    },
  ],
};
