/*
 * Sorts model codes into kinds and holds the numbers and pictures that go with a device's type.
 * The sets made by `models` answer whether a model is of a kind, while `device_types` tells how it
 * looks and where it is placed. Each exported constant passes through `ofBuild` under a key spelt
 * like its own name. Several of the number tables also export a type of the same name, derived
 * from their values, so a new entry extends both at once.
 */
import { ofBuild } from '../build-settings';
import { Connectivity } from '../device';

/** A set of model codes: `LOCKS[device.device_type]`. */
export type ModelSet = Readonly<Partial<Record<string, 1>>>;

/**
 * Gives each code the value 1, so membership is a plain truth test: MOTORS.PUMP_STARTER is 1 and
 * MOTORS.FAN is undefined. A code given twice counts once.
 */
const models = (...codes: string[]): ModelSet => Object.fromEntries(codes.map((code) => [code, 1]));

export const LIGHT_DEVICE_TYPES = ofBuild('LIGHT_DEVICE_TYPES', models('LUMEN_2A1B', 'LUMEN_2AT'));
export const MOTORS = ofBuild('MOTORS', models('AGRI_STARTER', 'PUMP_STARTER'));
export const LOCKS = ofBuild('LOCKS', models('LATCH_UNIT', 'DOOR_LATCH', 'DOOR_LATCH_MAX'));
export const TT_GATEWAYS = ofBuild('TT_GATEWAYS', models('WIFI_BRIDGE'));
export const BLE_MESH_GATEWAYS = ofBuild('BLE_MESH_GATEWAYS', models('MESH_GATEWAY'));
export const TY_HOME_CAM = ofBuild('TY_HOME_CAM', models('VIDEO_BELL_MAX', 'HOME_CAM'));
export const DONGLES = ofBuild('DONGLES', models('LATCH_FOB'));
export const CURTAINS = ofBuild('CURTAINS', models('DRAPE_MOTOR', 'GLASS_DRAPE'));
export const CUSTOM_COMMANDS_DEVICES = ofBuild('CUSTOM_COMMANDS_DEVICES', models('FAN'));
export const SENSOR_HUB = ofBuild('SENSOR_HUB', models('SENSOR_HUB'));
/**
 * Overlaps with CONTACT_DETECTORS: a CONTACT_DETECTOR is in both, so code that treats it specially
 * must test the narrower set first. The SENSOR_HUB itself isn't in here.
 */
export const SENSORS = ofBuild(
  'SENSORS',
  models('CONTACT_DETECTOR', 'GAS_DETECTOR', 'MOVE_DETECTOR', 'SMOKE_DETECTOR'),
);
export const ENERGY_METERS = ofBuild('ENERGY_METERS', models('ENERGY_METER', 'POWER_GAUGE_1P'));
export const CONTACT_DETECTORS = ofBuild('CONTACT_DETECTORS', models('CONTACT_DETECTOR'));
export const THERMOSTATS = ofBuild('THERMOSTATS', models('THERMOSTAT'));
export const QR_DOORBELLS = ofBuild('QR_DOORBELLS', models('QR_DOORBELL'));
export const KETTLES = ofBuild('KETTLES', models('KETTLE'));
/**
 * CURTAIN is none of the model codes in CURTAINS, so looking up DRAPE_MOTOR here gives undefined.
 */
export const UI_TYPES = ofBuild('UI_TYPES', models('CURTAIN'));

/**
 * Takes over Connectivity from the device model rather than listing the values a second time.
 */
export const QEVO_DEVICE_CONNECTIVITY_TYPES = ofBuild('QEVO_DEVICE_CONNECTIVITY_TYPES', Connectivity);

/** How a device proves itself when it is added. */
export const QEVO_DEVICE_AUTH_TYPES = ofBuild('QEVO_DEVICE_AUTH_TYPES', {
  CS: 1,
  PIN: 2,
  CS_AND_PIN: 3,
  QR: 4,
  NONE: 5,
});
export type QEVO_DEVICE_AUTH_TYPES = (typeof QEVO_DEVICE_AUTH_TYPES)[keyof typeof QEVO_DEVICE_AUTH_TYPES];

/** Whose cloud looks after a device: the maker's own, the lock vendor's, the partner's for cameras. */
export const THIRD_PARTY_DEVICE_TYPES = ofBuild('THIRD_PARTY_DEVICE_TYPES', { NONE: 0, TongTong: 1, Ty: 2 });
/**
 * NONE is 0 and thus falsy here, but 5 among the QEVO_DEVICE_AUTH_TYPES and 1 among the patterns
 * after a reset; there it has to be compared by name.
 */
export type THIRD_PARTY_DEVICE_TYPES =
  (typeof THIRD_PARTY_DEVICE_TYPES)[keyof typeof THIRD_PARTY_DEVICE_TYPES];

export const DEVICE_TYPE_RESET_PATTERN_TYPES = ofBuild('DEVICE_TYPE_RESET_PATTERN_TYPES', {
  POWER_ON_AND_OFF: 1,
  SWITCH_ON_AND_OFF: 2,
  HOLD_AND_PRESS_A_BUTTON: 3,
});
export type DEVICE_TYPE_RESET_PATTERN_TYPES =
  (typeof DEVICE_TYPE_RESET_PATTERN_TYPES)[keyof typeof DEVICE_TYPE_RESET_PATTERN_TYPES];

/** What a device shows once it is reset. */
export const DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES = ofBuild('DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES', {
  NONE: 1,
  BLINK_INDICATION_LIGHT: 2,
  BLINK_LIGHT: 3,
  LIGHT_COLOR_CHANGE: 4,
});
export type DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES =
  (typeof DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES)[keyof typeof DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES];

/** The value type of a device's custom command. */
export const CUSTOM_COMMAND_TYPES = ofBuild('CUSTOM_COMMAND_TYPES', { BOOL: 1, INT: 2, STRING: 3, ARRAY: 5 });
/**
 * The numbers skip 4, so don't derive a type from its place in the list.
 */
export type CUSTOM_COMMAND_TYPES = (typeof CUSTOM_COMMAND_TYPES)[keyof typeof CUSTOM_COMMAND_TYPES];

/** Data points of the partner cloud's doorbells. */
export const TUYA_DOOR_BELL_DPS = ofBuild('TUYA_DOOR_BELL_DPS', { POWER_SOURCE: 146 });

/** How a model shows itself in the catalogue and while it is set up. */
export interface DeviceTypeLook {
  width: 'half' | 'full';
  /** Place in the catalogue; models without a row come last. */
  orderBy: number;
  /** The stem of its pictures' names. */
  img_group: string;
  /** The folder of its set-up pictures, where that isn't `img_group`. */
  img_group2?: string;
  /** What to try when its set-up fails. */
  failed_text?: string;
}

/**
 * The picture group need not be the model's own code: LATCH_FOB borrows the pictures of IR_DOME.
 */
const half = (orderBy: number, img_group: string): DeviceTypeLook => ({ width: 'half', orderBy, img_group });
const full = (orderBy: number, img_group: string): DeviceTypeLook => ({ width: 'full', orderBy, img_group });
/**
 * A half-width entry whose set-up pictures come from one shared folder, while the catalogue
 * picture stays its own: GANG1_REG1 has the group RLY2_INSERT but is set up with RELAYKIT. The
 * advice on failure is shared too, so a model with another way to reset needs a different helper.
 */
const relay = (orderBy: number, img_group: string): DeviceTypeLook => ({
  ...half(orderBy, img_group),
  img_group2: 'RELAYKIT',
  failed_text: 'Turn On and Off the first switch continuously, 7 times to reset the device',
});

/**
 * `orderBy` sets the place, not the order of the rows: MAXAMP_SOCKET has 2 and goes before
 * WALL5_UNIT with 3. Numbers may repeat, as 20 does for IR_DOME_X, IR_EMITTER_X and GLASS_4_KEY,
 * so they don't identify a model. A lookup can give undefined, which callers have to handle.
 */
export const device_types: Readonly<Partial<Record<string, DeviceTypeLook>>> = ofBuild('device_types', {
  IR_DOME: half(1, 'IR_DOME'),
  IR_DOME_X: half(20, 'IR_DOME'),
  IR_EMITTER_X: half(20, 'IR_DOME'),
  WALL5_UNIT: full(3, 'WALL5_UNIT'),
  WALL4_UNIT: full(4, 'WALL4_UNIT'),
  WALL3_UNIT: full(5, 'WALL3_UNIT'),
  MAXAMP_SOCKET: half(2, 'MAXAMP_SOCKET'),
  AGRI_STARTER: half(7, 'AGRI_STARTER'),
  LATCH_UNIT: half(8, 'LATCH_UNIT'),
  LATCH_FOB: half(8, 'IR_DOME'),
  PORTA_CUBE: half(6, 'PORTA_CUBE'),
  RLY3_INSERT: relay(9, 'RLY3_INSERT'),
  RLY1_INSERT_US: relay(9, 'RLY1_INSERT'),
  RLY2_INSERT: relay(10, 'RLY2_INSERT'),
  RLY2_INSERT_K: relay(10, 'RLY2_INSERT'),
  RLY1_INSERT: relay(11, 'RLY1_INSERT'),
  RLY1_INSERT_M: relay(11, 'RLY1_INSERT'),
  GANG1_REG1: relay(12, 'RLY2_INSERT'),
  GANG1_HILOAD: relay(13, 'RLY1_INSERT'),
  DRAPE_MOTOR: half(13, 'DRAPE_MOTOR'),
  DOOR_BELL: half(14, 'DOOR_BELL'),
  HALO_RING: half(15, 'HALO_RING'),
  TINT_BULB: half(15, 'TINT_BULB'),
  PORTA_PLUG: half(16, 'PORTA_PLUG'),
  GLASS_4_KEY: half(20, 'GLASS_4_KEY'),
  GLASS_3_KEY: half(21, 'GLASS_3_KEY'),
  GLASS_2_KEY: half(22, 'GLASS_2_KEY'),
  GLASS_1_KEY: half(23, 'GLASS_1_KEY'),
  GLASS_REG: half(24, 'GLASS_3_KEY'),
});
