import type { DeviceReachability, DynamicAttributes, FactoryDeviceInfo } from './device';
import type { SwitchChannel } from './switch-channel';
import { DEVICE_FEATURES } from './tables/appliances';

/** A device as the page that works it takes it. Its channels are the opener's own: what it reports shows there too. */
export interface Appliance extends DeviceReachability {
  _id: string;
  qd_id: string;
  /** The hardware id again, and the registration, under the names of a channel's. */
  device_id: string;
  UDid: string;
  device_name: string;
  /** What its schedules are listed under, where that isn't the device's name. */
  name?: string;
  device_type: string;
  device_info?: FactoryDeviceInfo | FactoryDeviceInfo[];
  dynamic_attributes?: DynamicAttributes;
  switch_appliances?: SwitchChannel[];
  device_features?: { recipes?: { isEnabled?: boolean } };
}

/** Where devices are shown: on the Home tab, in the Devices tab beside the rooms, and in a room. */
type Place = 'home' | 'outside' | 'room';

interface ApplianceRow {
  /** The places where it has a tile of its own. Elsewhere its switches stand for it, if it has any. */
  tiles: readonly Place[];
  /** In `assets/img/`. */
  picture?: string;
}

/** The appliances by their models. What a tap on one opens stands in `shared/device-opener.service.ts`. */
const ROWS = {
  KETTLE: { tiles: ['home', 'outside', 'room'], picture: 'dynamic/kettle' },
  GRINDER: { tiles: ['home', 'outside', 'room'], picture: 'cooking/grinder' },
  COOKER: { tiles: ['home', 'outside'], picture: 'dynamic/cooker' },
  GEYSER: { tiles: ['home', 'outside'], picture: 'cooking/Geysers' },
  OTG: { tiles: ['home', 'outside'] },
  FAN: { tiles: ['home'], picture: 'cooking/Ceiling Fans' },
  REG_BOX_XL: { tiles: ['home'], picture: 'cooking/Ceiling Fans' },
  COOLER: { tiles: ['home'], picture: 'cooking/Coolers' },
  CHIMNEY: { tiles: ['home'], picture: 'dynamic/chimney' },
  INDUCTION_COOKTOP: { tiles: ['home'], picture: 'cooking/Induction' },
} as const satisfies Record<string, ApplianceRow>;

export type ApplianceModel = keyof typeof ROWS;

const rows: Partial<Record<string, ApplianceRow>> = ROWS;

export const hasTile = (model: string, place: Place): boolean => !!rows[model]?.tiles.includes(place);
export const appliancePicture = (model: string): string | undefined => rows[model]?.picture;

/** The models that have a tile there, in their order. */
export const tiledAppliances = (place: Place) =>
  (Object.keys(ROWS) as ApplianceModel[]).filter((model) => hasTile(model, place));

const CHIMNEY_FEATURES: Partial<Record<number, string>> = {
  [DEVICE_FEATURES.CHIMNEY_LIGHT.id]: 'Light',
  [DEVICE_FEATURES.CHIMNEY_HEAT.id]: 'Heat',
  [DEVICE_FEATURES.CHIMNEY_FAN.id]: 'Fan',
};

/** What a channel of a chimney drives; empty for any other appliance's. */
export function featureToName(feature: number, long = false): string {
  const name = CHIMNEY_FEATURES[feature];
  return name ? (long ? `Chimney ${name}` : name) : '';
}

const TV_BRANDS = 'LG, Samsung, Panasonic etc.';
const BRAND_EXAMPLES: Partial<Record<string, string>> = {
  TV: TV_BRANDS,
  Projector: TV_BRANDS,
  'Set Top Box': 'Tata Sky, Hathway Digital, Airtel DTH etc.',
  'Air Conditioner': 'Blue Star, Panasonic, Samsung etc.',
};

/** A hint for whoever looks for the brand of an appliance. */
export const getBrandExamples = (type: string) => BRAND_EXAMPLES[type] ?? '';
