import { Connectivity } from '../../src/app/model/device';
import type { DeviceTypeRecord, ResetPattern } from '../../src/app/model/device';
import {
  DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES,
  DEVICE_TYPE_RESET_PATTERN_TYPES,
  QEVO_DEVICE_AUTH_TYPES,
} from '../../src/app/model/tables/device-types';
import { idOf } from '../ids';
import { Refusal } from '../refusal';

const { WIFI, GSM, BLE, BLE_MESH } = Connectivity;
const TOGGLE = 'toggle';
const REGULATOR = 'regulator';
const toggles = (count: number) => ({ switch_struct: Array<string>(count).fill(TOGGLE) });
const measures = { reports_power: true };
const climate = { can_have_sensors: true, sensors_capability: { temperature: true, humidity: true } };
const blaster = {
  can_have_sensors: true,
  sensors_capability: { IR: true, temperature: true, humidity: true, motion: true, light: true },
};
const reset = (
  factoryset_pattern: number,
  after_factoryset_pattern: number,
  factoryset_pattern_meta: ResetPattern['factoryset_pattern_meta'] = {},
) => ({
  base_device_type: {
    reset_pattern: { factoryset_pattern, after_factoryset_pattern, factoryset_pattern_meta },
  },
});
const { POWER_ON_AND_OFF, SWITCH_ON_AND_OFF, HOLD_AND_PRESS_A_BUTTON } = DEVICE_TYPE_RESET_PATTERN_TYPES;
const { NONE, BLINK_INDICATION_LIGHT, BLINK_LIGHT, LIGHT_COLOR_CHANGE } =
  DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES;
const relay = reset(SWITCH_ON_AND_OFF, BLINK_INDICATION_LIGHT, { count: 7 });
const held = reset(HOLD_AND_PRESS_A_BUTTON, LIGHT_COLOR_CHANGE, {
  count: 10,
  after_reset_color: 'blue',
});
const lamp = reset(POWER_ON_AND_OFF, BLINK_LIGHT, { count: 5 });
const withPin = { auth_type: QEVO_DEVICE_AUTH_TYPES.CS_AND_PIN };
/** A room would hide what has its tile among the home's devices. */
const withoutRoom = { room_not_valid: 1 };
const lockVendor = { connectivity_type: BLE, third_party_device_type: 1, ...withoutRoom };
const cameraVendor = {
  ...withoutRoom,
  third_party_device_type: 2,
  base_device_type: {
    reset_pattern: {
      factoryset_pattern: HOLD_AND_PRESS_A_BUTTON,
      factoryset_pattern_meta: { count: 5 },
      after_factoryset_pattern_smart_config: BLINK_INDICATION_LIGHT,
    },
  },
};

/** Every model that the maker sells, by its code. */
const MODELS: Record<string, Omit<DeviceTypeRecord, 'identifier'>> = {
  GANG1_BOX: { alias_name: '1 Switch Board', ...toggles(1), ...measures, is_stable: true },
  GANG2_BOX: { alias_name: '2 Switch Board', ...toggles(2), ...measures, is_stable: true },
  GANG3_BOX: { alias_name: '3 Switch Board', ...toggles(3), ...measures, is_stable: true },
  GANG4_BOX: { alias_name: '4 Switch Board', ...toggles(4), ...measures, is_stable: true },
  GANG5_BOX: { alias_name: '5 Switch Board', ...toggles(5), ...measures, is_stable: true },
  GANG6_BOX: { alias_name: '6 Switch Board', ...toggles(6), ...measures, is_stable: true },
  GANG1_REG1: {
    alias_name: '1 Switch + Dimmer',
    switch_struct: [TOGGLE, REGULATOR],
    optional_regulators: [2],
    ...measures,
  },
  GANG2_REG1: {
    alias_name: '2 Switches + Dimmer',
    switch_struct: [TOGGLE, TOGGLE, REGULATOR],
    optional_regulators: [3],
    ...measures,
  },
  GANG6_REG1: { alias_name: '6 Switches + Dimmer', switch_struct: [...Array(6).fill(TOGGLE), REGULATOR] },
  REG_BOX: { alias_name: 'Fan Regulator', switch_struct: [REGULATOR] },
  REG3_BOX: {
    alias_name: '3 Dimmers',
    switch_struct: [REGULATOR, REGULATOR, REGULATOR],
    optional_regulators: [1, 2, 3],
  },
  REG_BOX_XL: { alias_name: 'Fan Regulator XL', switch_struct: [REGULATOR, TOGGLE] },
  WALL3_UNIT: { alias_name: '3 Module Wall Unit', ...toggles(3) },
  WALL4_UNIT: { alias_name: '4 Module Wall Unit', ...toggles(4) },
  WALL5_UNIT: { alias_name: '5 Module Wall Unit', ...toggles(5) },
  RLY1_INSERT: { alias_name: '1 Switch Relay', ...toggles(1), ...relay },
  RLY1_INSERT_M: { alias_name: '1 Switch Relay Mini', ...toggles(1), ...relay },
  RLY1_INSERT_US: { alias_name: '1 Switch Relay US', ...toggles(1), ...relay },
  RLY2_INSERT: { alias_name: '2 Switch Relay', ...toggles(2), ...relay },
  RLY2_INSERT_K: { alias_name: '2 Switch Relay K', ...toggles(2), ...relay },
  RLY3_INSERT: { alias_name: '3 Switch Relay', ...toggles(3), ...relay },
  RLY5_INSERT: { alias_name: '5 Switch Relay', ...toggles(5), ...relay },
  GANG1_HILOAD: { alias_name: 'Heavy Duty Switch', ...toggles(1), ...measures },
  HILOAD_SOCKET: { alias_name: 'Heavy Duty Socket', ...toggles(1), ...measures },
  MAXAMP_SOCKET: { alias_name: '16 A Socket', ...toggles(1), ...measures },
  BREAKER_UNIT: { alias_name: 'Smart MCB', ...toggles(1), ...measures },
  PORTA_PLUG: {
    alias_name: 'Portable Plug',
    ...toggles(1),
    ...measures,
    ...reset(POWER_ON_AND_OFF, NONE, { on_off_txt: 'Use the socket that it is plugged into' }),
  },
  PORTA_UNIT: { alias_name: 'Portable Unit', ...toggles(2), select_switches_after_config: 1 },
  PORTA_CUBE: { alias_name: 'Power Cube', ...toggles(4) },
  GLASS_1_KEY: { alias_name: '1 Touch Switch', ...toggles(1) },
  GLASS_2_KEY: { alias_name: '2 Touch Switches', ...toggles(2) },
  GLASS_3_KEY: { alias_name: '3 Touch Switches', ...toggles(3) },
  GLASS_4_KEY: { alias_name: '4 Touch Switches', ...toggles(4) },
  GLASS_REG: { alias_name: 'Touch Dimmer', switch_struct: [REGULATOR] },
  GLASS_REG_B: { alias_name: 'Touch Dimmer B', switch_struct: [REGULATOR] },
  GLASS_PAD: { alias_name: 'Touch Pad', ...toggles(4) },
  GLASS_DRAPE: { alias_name: 'Touch Curtain Switch' },
  DRAPE_MOTOR: { alias_name: 'Curtain Motor' },
  IR_EMITTER: { alias_name: 'IR Blaster', ...blaster },
  IR_DOME: { alias_name: 'IR Dome', ...blaster, ...held },
  IR_DOME_X: { alias_name: 'IR Dome X', ...blaster },
  IR_EMITTER_X: { alias_name: 'IR Blaster X', ...blaster },
  AGRI_STARTER: {
    alias_name: 'Farm Motor Starter',
    connectivity_type: GSM,
    ...withPin,
    ...toggles(1),
    ...measures,
  },
  PUMP_STARTER: {
    alias_name: 'Pump Starter',
    connectivity_type: GSM,
    ...withPin,
    ...toggles(1),
    ...measures,
  },
  FLOW_GATE: { alias_name: 'Valve Controller', ...toggles(1) },
  POWER_GAUGE_1P: {
    alias_name: 'Energy Meter',
    ...measures,
    subscription_topic: 'QM/DEVICE_ID/readings',
    publish_topic: 'QM/DEVICE_ID/ask',
  },
  POWER_GAUGE_3P: { alias_name: 'Energy Meter 3 Phase', ...measures },
  ENERGY_METER: { alias_name: 'Energy Meter Classic', ...measures },
  THERMOSTAT: { alias_name: 'Thermostat', ...climate },
  GAS_DETECTOR: {
    alias_name: 'Gas Sensor',
    can_have_sensors: true,
    sensors_capability: { gas: true, temperature: true },
  },
  CONTACT_DETECTOR: { alias_name: 'Door Sensor', can_have_sensors: true },
  MOVE_DETECTOR: {
    alias_name: 'Motion Sensor',
    can_have_sensors: true,
    sensors_capability: { motion: true },
  },
  SMOKE_DETECTOR: { alias_name: 'Smoke Sensor' },
  SENSOR_HUB: {
    alias_name: 'Sensor Hub',
    can_have_sensors: true,
    can_have_modular_sensors: true,
    sensors_capability: { temperature: true, humidity: true, motion: true, light: true, gas: true },
  },
  LUMEN_2A1B: {
    alias_name: 'Mesh Downlight',
    connectivity_type: BLE_MESH,
    switch_struct: ['color'],
    switch_attribute_struct: [{ white_channel: true }],
  },
  LUMEN_2AT: {
    alias_name: 'Mesh Tunable Light',
    connectivity_type: BLE_MESH,
    switch_struct: ['color'],
    switch_attribute_struct: [{ www_channel: true, white_channel: true }],
  },
  LUMEN_TW: {
    alias_name: 'Tunable White Light',
    switch_struct: ['color'],
    switch_attribute_struct: [{ www_channel: true, white_channel: true }],
  },
  HALO_RING: {
    alias_name: 'Colour Strip',
    switch_struct: ['color'],
    switch_attribute_struct: [{ rgb_channel: true, white_channel: true }],
  },
  TINT_BULB: {
    alias_name: 'Colour Bulb',
    ...lamp,
    switch_struct: ['color'],
    switch_attribute_struct: [{ rgb_channel: true, white_channel: true, www_channel: true }],
  },
  GLOW_STRIP_TV: {
    alias_name: 'TV Light Strip',
    switch_struct: ['color'],
    switch_attribute_struct: [{ tv_channel: true }],
  },
  MESH_GATEWAY: { alias_name: 'Mesh Gateway' },
  FAN: { alias_name: 'Smart Fan', switch_struct: [REGULATOR, TOGGLE] },
  COOLER: {
    alias_name: 'Air Cooler',
    switch_struct: [REGULATOR, TOGGLE],
    reports_power: true,
    sensors_capability: { temperature: true, humidity: true },
  },
  CHIMNEY: { alias_name: 'Chimney', ...toggles(3) },
  INDUCTION_COOKTOP: { alias_name: 'Induction Cooktop', reports_power: true },
  KETTLE: { alias_name: 'Smart Kettle' },
  GRINDER: { alias_name: 'Smart Grinder' },
  COOKER: { alias_name: 'Smart Cooker' },
  GEYSER: { alias_name: 'Smart Geyser', ...toggles(1) },
  OTG: { alias_name: 'Smart Oven' },
  LATCH_UNIT: { alias_name: 'Smart Lock', connectivity_type: BLE, ...withoutRoom },
  LATCH_FOB: { alias_name: 'Lock Dongle' },
  DOOR_LATCH: { alias_name: 'Door Lock', ...lockVendor },
  DOOR_LATCH_MAX: { alias_name: 'Door Lock Max', ...lockVendor },
  ENTRY_LATCH: { alias_name: 'Entry Lock', ...lockVendor },
  WIFI_BRIDGE: { alias_name: 'Lock Gateway', third_party_device_type: 1 },
  DOOR_BELL: { alias_name: 'Door Bell' },
  VIDEO_BELL_MAX: { alias_name: 'Video Doorbell', ...cameraVendor },
  VIDEO_BELL: { alias_name: 'Battery Doorbell', ...cameraVendor },
  HOME_CAM: { alias_name: 'Home Camera', ...cameraVendor },
  QR_DOORBELL: { alias_name: 'QR Doorbell', auth_type: QEVO_DEVICE_AUTH_TYPES.QR, ...withoutRoom },
};

export const models: DeviceTypeRecord[] = Object.entries(MODELS).map(([identifier, model]) => ({
  _id: idOf('model', identifier),
  identifier,
  connectivity_type: WIFI,
  auth_type: QEVO_DEVICE_AUTH_TYPES.CS,
  third_party_device_type: 0,
  is_stable: false,
  wifi_exp: `qevo-${identifier.toLowerCase().replaceAll('_', '-')}-`,
  ...model,
}));

export function modelOf(code: string): DeviceTypeRecord {
  const model = models.find(({ identifier }) => identifier === code);
  if (!model) throw new Refusal(404, `There is no model ${code}`);
  return model;
}
