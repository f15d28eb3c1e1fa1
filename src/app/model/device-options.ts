import type { DeviceConfig } from './additional-settings';
import { checkSensorSupport } from './capabilities';
import { Connectivity } from './device';
import type { UserDevice } from './device';
import { factoryRecord } from './home-devices';
import { LOCKS, TY_HOME_CAM } from './tables/device-types';

/** What can be looked up, set or done for a device. */
export type DeviceOption =
  | 'warranty'
  | 'health'
  | 'configure'
  | 'sensors'
  | 'wifi'
  | 'sms'
  | 'changeGateway'
  | 'curtain'
  | 'dongle'
  | 'addSettings'
  | 'hideSwitches'
  | 'resetDevice';

/** A network that the device joins when it is there. */
export interface SavedNetwork {
  ssid: string;
  /** It is joined now. */
  current: boolean;
}

export interface DeviceNetworks {
  current?: string;
  /** None for a device that keeps a single network. */
  saved?: SavedNetwork[];
  max_networks: number;
}

type Network = Pick<SavedNetwork, 'ssid'>;

/** The Wi-Fi of a device, from the configuration that it last reported. */
export function networksOf({ maxNetworks, ssid0, wifi, network }: DeviceConfig): DeviceNetworks {
  const max_networks = parseInt(String(maxNetworks), 10) || 0;
  const list = Array.isArray(wifi) ? (wifi as Network[]) : undefined;
  const only = list ? undefined : (wifi as Network | undefined)?.ssid;
  return {
    current: (network as string) || only,
    saved:
      max_networks > 1 && ssid0
        ? (list ?? []).map(({ ssid }) => ({ ssid, current: ssid === network }))
        : undefined,
    max_networks,
  };
}

/** Which options a device has. Those of other makers are set up by their own means. */
export function hasOption(option: DeviceOption, device: UserDevice, { saved }: DeviceNetworks): boolean {
  const factory = factoryRecord(device);
  const isOwn = !factory?.third_party_device_type;
  switch (option) {
    case 'health':
    case 'configure':
      return isOwn;
    case 'sensors':
      return (
        isOwn &&
        !!factory?.can_have_modular_sensors &&
        checkSensorSupport(factory, device.dynamic_attributes, 'can_have_sensors')
      );
    case 'wifi':
      return !!saved;
    case 'sms':
      return (
        factory?.connectivity_type === Connectivity.GSM ||
        factory?.connectivity_type === Connectivity.WIFI_AND_GSM
      );
    case 'changeGateway':
      return factory?.connectivity_type === Connectivity.BLE_MESH;
    case 'curtain':
      // In small letters: a DRAPE_MOTOR has nothing to calibrate.
      return device.device_type === 'drape_motor';
    case 'dongle':
      return !!LOCKS[factory?.dev_type ?? ''];
    case 'addSettings':
      return !TY_HOME_CAM[factory?.device_Type?.identifier ?? device.device_type];
    case 'hideSwitches':
      return !!device.switch_appliances?.length;
    default:
      return true;
  }
}
