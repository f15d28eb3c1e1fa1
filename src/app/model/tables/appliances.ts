import { ofBuild } from '../build-settings';
/** Numbers by model code, which serve as a set of models too: `APPLIANCES[device.device_type]`. */
const numbered = <const Table extends Record<string, number>>(table: Table) =>
  table as Table & Readonly<Partial<Record<string, number>>>;

/** Models with a page of their own for cooking. */
export const COOKING_DEVICE_TYPES = ofBuild(
  'COOKING_DEVICE_TYPES',
  numbered({ KETTLE: 1, OTG: 2, GRINDER: 3, COOKER: 4, GEYSER: 5 }),
);
export const COOKING_FEATURES = ofBuild('COOKING_FEATURES', { RECIPES: 1, TIMER: 2 });

/** The other models that are appliances rather than switches. */
export const APPLIANCES = ofBuild(
  'APPLIANCES',
  numbered({
    CHIMNEY: 1,
    GEYSER: 2,
    FAN: 3,
    COOLER: 4,
    REG_BOX_XL: 5,
    INDUCTION_COOKTOP: 6,
  }),
);

/** What the channels of an appliance drive. */
export const DEVICE_FEATURES = ofBuild('DEVICE_FEATURES', {
  CHIMNEY_LIGHT: { id: 1, name: 'chimney_light', switch_name: 'Light' },
  CHIMNEY_HEAT: { id: 2, name: 'chimney_heat', switch_name: 'Heat' },
  CHIMNEY_FAN: { id: 3, name: 'chimney_fan', switch_name: 'Fan' },
  FAN_FAN: { id: 4, name: 'fan_fan', switch_name: 'Fan' },
  FAN_LIGHT: { id: 5, name: 'fan_light', switch_name: 'Light' },
  COOLER_FAN: { id: 6, name: 'cooler_fan', switch_name: 'Fan' },
  COOLER_PUMP: { id: 7, name: 'cooler_pump', switch_name: 'Pump' },
});

/** In degrees Celsius. */
export const GEYSER_TEMP_RANGE = ofBuild('GEYSER_TEMP_RANGE', { MIN: 45, MAX: 75 });

/** Appliance types drawn with a picture of their own, `assets/img/<type>.svg`. */
export const APPLIANCE_TYPE_ICONS: Readonly<Partial<Record<string, true>>> = ofBuild('APPLIANCE_TYPE_ICONS', {
  MCB: true,
  'Focus Lights': true,
  'Chandelier Lights': true,
  'Hanging Lights': true,
  'Wall Lights': true,
  'Gate Lights': true,
  Socket: true,
});

/** What a curtain motor can be shown as. */
export const curtain_iocn_list = ofBuild('curtain_iocn_list', [
  'Curtain',
  'Blinds',
  'Tv Motor',
  'Gate Motor',
  'Boom Barrier',
  'Shutter',
  'Sliding Door',
  'Swing Door',
]);

/** The health of a GSM motor controller. */
export const GSM_DEVICE_HEALTH: Readonly<Partial<Record<number, string>>> = ofBuild('GSM_DEVICE_HEALTH', {
  1: 'Off',
  2: 'Normal',
  3: 'Overload',
  4: 'Dry Run',
});
export const GSM_DEVICE_HEALTH_COLORS: Readonly<Partial<Record<number, string>>> = ofBuild(
  'GSM_DEVICE_HEALTH_COLORS',
  {
    1: 'red',
    2: 'green',
    3: 'red',
    4: 'red',
  },
);
