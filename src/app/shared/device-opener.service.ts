import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../core/navigation.service';
import type { Appliance, ApplianceModel } from '../model/appliances';
import { lockInputs } from '../model/room-tiles';
import type { DeviceTile, LockGateway } from '../model/room-tiles';
import {
  ENERGY_METERS,
  LOCKS,
  MOTORS,
  QR_DOORBELLS,
  SENSORS,
  SENSOR_HUB,
  THERMOSTATS,
} from '../model/tables/device-types';
import type { InputsOf, ScreenName } from '../screens';
import { LiveDevices } from '../services/links/live-devices.service';
import { AlertService } from '../services/ui/alert.service';

/** What a screen may need besides its device. */
interface OpeningContext {
  /** The home's gateways for locks. */
  gateways?: LockGateway[];
  /** For how long the last kettle was to keep warm, in seconds. */
  kettle_time?: number;
}

interface Opening {
  screen: ScreenName;
  inputs: (device: Appliance, context: OpeningContext) => object;
  /** It is gone to; all others open over the screen that is shown. */
  isPage?: boolean;
  /** It is of no use while the cloud can't reach the device. */
  needsCloud?: boolean;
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
const work = (screen: ApplianceScreen, needsCloud = true) =>
  to(screen, (appliance) => ({ appliance }), { needsCloud });

const COOKER_WITH_RECIPES = work('RecipeCookerPage');

const APPLIANCES: Record<ApplianceModel, Opening | undefined> = {
  KETTLE: to('KettlePage', (appliance, { kettle_time }) => ({ appliance, kettle_time }), {
    needsCloud: true,
  }),
  GRINDER: work('GrinderPage'),
  COOKER: work('CookerPage'),
  GEYSER: work('GeyserPage'),
  OTG: undefined,
  FAN: work('FanPage'),
  REG_BOX_XL: work('FanPage'),
  COOLER: work('AirCoolerPage'),
  CHIMNEY: work('ChimneyPage'),
  // It can be worked on the spot, too.
  INDUCTION_COOKTOP: work('InductionCooktopPage', false),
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
  return APPLIANCES[device_type as ApplianceModel] ?? SCREENS.find(([models]) => models[device_type])?.[1];
}

/** Opens the screen of a device, wherever its tile was tapped. */
@Injectable({ providedIn: 'root' })
export class DeviceOpener {
  private readonly alerts = inject(AlertService);
  private readonly devices = inject(LiveDevices);
  private readonly navigation = inject(NavigationService);

  private kettle_time?: number;

  async open(device: Appliance, gateways?: OpeningContext['gateways']): Promise<unknown> {
    const opening = screenOf(device);
    if (!opening) return undefined;
    const { screen, isPage, needsCloud } = opening;
    if (needsCloud && !this.devices.reachOf(device.device_id).on_available)
      return this.alerts.tellUnreachable();
    const inputs = opening.inputs(device, { gateways, kettle_time: this.kettle_time });
    if (isPage) return this.navigation.push(screen, inputs);
    const result = await this.navigation.open(screen, inputs);
    if (screen === 'KettlePage') this.kettle_time = (result as { time?: number })?.time || this.kettle_time;
    return result;
  }
}
