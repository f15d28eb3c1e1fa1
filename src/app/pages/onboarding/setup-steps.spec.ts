import { Connectivity } from '../../model/device';
import type { DeviceTypeRecord } from '../../model/device';
import { setupSteps } from './setup-steps';

const { GSM, BLE, BLE_MESH } = Connectivity;

it.each<[string, Partial<DeviceTypeRecord>, string[]]>([
  ['CAMERA', {}, ['ConfigCameraPage', 'CreateCameraPage']],
  ['WIFI_BRIDGE', { third_party_device_type: 1, auth_type: 4 }, ['AddTongGatewayPage']],
  ['DOOR_LATCH', { third_party_device_type: 1 }, ['AddTongTongPage']],
  ['HOME_CAM', { third_party_device_type: 2 }, ['PreConfigPage']],
  ['UNKNOWN', { third_party_device_type: 3 }, []],
  ['QR_DOORBELL', { auth_type: 4, connectivity_type: BLE_MESH }, ['ConfigureQRPage']],
  ['LUMEN_2AT', { connectivity_type: BLE_MESH }, ['AddMeshDevicePage']],
  ['PUMP_STARTER', { connectivity_type: GSM }, ['CreatesboardPage', 'Createsboard2Page']],
  ['LATCH_UNIT', { connectivity_type: BLE }, ['CreatesboardPage', 'ConfigBlePage']],
  ['GANG4_BOX', { third_party_device_type: 0 }, ['CreatesboardPage', 'SwitchBoardConfigPage']],
])('leads %s to its set-up', (identifier, more, steps) => {
  expect(setupSteps({ identifier, ...more })).toEqual(steps);
});
