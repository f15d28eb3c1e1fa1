import type { InputsOf, ScreenName } from '../screens';
import type { DeviceReachability, DynamicAttributes, FactoryDeviceInfo } from './device';
import { lockInputs } from './room-tiles';
import type { DeviceTile, LockGateway } from './room-tiles';
import type { SwitchChannel } from './switch-channel';
import { DEVICE_FEATURES } from './tables/appliances';
import {
  ENERGY_METERS,
  LOCKS,
  MOTORS,
  QR_DOORBELLS,
  SENSORS,
  SENSOR_HUB,
  THERMOSTATS,
} from './tables/device-types';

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

/** What a screen may need besides its device. */
export interface OpeningContext {
  /** The home's gateways for locks. */
  gateways?: LockGateway[];
  /** For how long the last kettle was to keep warm, in seconds. */
  kettle_time?: number;
}

export interface Opening {
  screen: ScreenName;
  inputs: (device: Appliance, context: OpeningContext) => object;
  /** It is gone to; all others open over the screen that is shown. */
  isPage?: boolean;
  /** It is of no use while the cloud can't reach the device. */
  needsCloud?: boolean;
  picture?: string;
}

const to = <Name extends ScreenName>(
  screen: Name,
  inputs: (device: Appliance, context: OpeningContext) => InputsOf<Name>,
  more: Partial<Opening> = {},
): Opening => ({ screen, inputs, ...more });

type ApplianceScreen =
  | 'AirCoolerPage'
  | 'ChimneyPage'
  | 'CookerPage'
  | 'FanPage'
  | 'GeyserPage'
  | 'GrinderPage'
  | 'InductionCooktopPage'
  | 'RecipeCookerPage';

/** The pages of appliances take their device alike. */
const work = (screen: ApplianceScreen, picture: string, needsCloud = true) =>
  to(screen, (appliance) => ({ appliance }), { needsCloud, picture });

const FAN = work('FanPage', 'cooking/Ceiling Fans');
const COOKER_WITH_RECIPES = work('RecipeCookerPage', 'dynamic/cooker');

/** The appliances by their models: the page of each, and its picture in `assets/img/`. */
const APPLIANCE_SCREENS: Partial<Record<string, Opening>> = {
  KETTLE: to('KettlePage', (appliance, { kettle_time }) => ({ appliance, kettle_time }), {
    needsCloud: true,
    picture: 'dynamic/kettle',
  }),
  GRINDER: work('GrinderPage', 'cooking/grinder'),
  COOKER: work('CookerPage', 'dynamic/cooker'),
  GEYSER: work('GeyserPage', 'cooking/Geysers'),
  FAN,
  REG_BOX_XL: FAN,
  COOLER: work('AirCoolerPage', 'cooking/Coolers'),
  CHIMNEY: work('ChimneyPage', 'dynamic/chimney'),
  // It can be worked on the spot, too.
  INDUCTION_COOKTOP: work('InductionCooktopPage', 'cooking/Induction', false),
};

/** All other devices with a screen of their own, by sets of models. */
const SCREENS: [models: Partial<Record<string, 1>>, Opening][] = [
  [
    SENSORS,
    to('SensorPage', ({ device_type: identifier, UDid, device_id }) => ({ identifier, UDid, device_id })),
  ],
  [SENSOR_HUB, to('SensorHubPage', (device) => ({ device }))],
  [ENERGY_METERS, to('PowerStatsPage', ({ device_id }) => ({ devices: [device_id] }))],
  [QR_DOORBELLS, to('QrDoorBellPage', (device) => ({ device }))],
  [THERMOSTATS, { screen: 'ThermostatPage', inputs: (device) => device, isPage: true, needsCloud: true }],
  [MOTORS, { screen: 'MotorSwitchesPage', inputs: (motorDetails) => ({ motorDetails }), isPage: true }],
  [
    LOCKS,
    {
      screen: 'LockLockPage',
      inputs: (lock, { gateways = [] }) => lockInputs(lock as DeviceTile, gateways),
    },
  ],
];

/** What a tap on a device opens; nothing for one that is worked by its switches alone. */
export function screenOf({
  device_type,
  device_features,
}: Pick<Appliance, 'device_type' | 'device_features'>): Opening | undefined {
  if (device_type === 'COOKER' && device_features?.recipes?.isEnabled) return COOKER_WITH_RECIPES;
  return APPLIANCE_SCREENS[device_type] ?? SCREENS.find(([models]) => models[device_type])?.[1];
}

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
