import { Connectivity } from '../../model/device';
import type { DeviceTypeRecord } from '../../model/device';
import {
  QEVO_DEVICE_AUTH_TYPES,
  THIRD_PARTY_DEVICE_TYPES,
  TT_GATEWAYS,
} from '../../model/tables/device-types';
import type { ScreenName } from '../../screens';

/**
 * The screens that lead a device of this model into the home, as far as the model decides them: the first one opens
 * from the catalogue. None for a model of a vendor that this app doesn't know.
 */
export function setupSteps(model: DeviceTypeRecord): ScreenName[] {
  const { identifier, third_party_device_type: vendor, auth_type, connectivity_type } = model;
  if (identifier === 'CAMERA') return ['ConfigCameraPage', 'CreateCameraPage'];
  if (vendor === THIRD_PARTY_DEVICE_TYPES.TongTong)
    return [TT_GATEWAYS[identifier] ? 'AddTongGatewayPage' : 'AddTongTongPage'];
  if (vendor === THIRD_PARTY_DEVICE_TYPES.Ty) return ['PreConfigPage'];
  if (vendor) return [];
  if (auth_type === QEVO_DEVICE_AUTH_TYPES.QR) return ['ConfigureQRPage'];
  if (connectivity_type === Connectivity.BLE_MESH) return ['AddMeshDevicePage'];
  return ['CreatesboardPage', stepAfterId(model)];
}

/** Where the set-up goes on once the device's id is known, or needn't be. */
export function stepAfterId({ connectivity_type }: DeviceTypeRecord): ScreenName {
  if (connectivity_type === Connectivity.GSM) return 'Createsboard2Page';
  return connectivity_type === Connectivity.BLE ? 'ConfigBlePage' : 'SwitchBoardConfigPage';
}
