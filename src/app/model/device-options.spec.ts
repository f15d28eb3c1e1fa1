/*
 * Checks which options a device is offered and how its Wi-Fi networks are read from its
 * configuration. The two meet in `hasOption`, which takes the result of `networksOf`; the option
 * cases pass that of an empty configuration, so they rest on the device's records alone.
 */
import type { DeviceConfig } from './additional-settings';
import { Connectivity } from './device';
import type { FactoryDeviceInfo, UserDevice } from './device';
import { hasOption, networksOf } from './device-options';
import type { DeviceOption } from './device-options';

/**
 * Both flags are needed for the sensors option; the cases below take one away or overrule it.
 */
const slots = { can_have_sensors: true, can_have_modular_sensors: true };

// A device's own override outweighs its model: with `override` 1 and `value` 0 the sensors option
// goes, though the factory record grants it.
it.each<[DeviceOption, Partial<FactoryDeviceInfo>, Partial<UserDevice>, boolean]>([
  ['health', {}, {}, true],
  ['health', { third_party_device_type: 1 }, {}, false],
  ['sensors', slots, {}, true],
  ['sensors', { ...slots, third_party_device_type: 1 }, {}, false],
  ['sensors', { can_have_sensors: true }, {}, false],
  ['sensors', slots, { dynamic_attributes: { can_have_sensors: { override: 1, value: 0 } } }, false],
  ['sms', { connectivity_type: Connectivity.WIFI_AND_GSM }, {}, true],
  ['sms', { connectivity_type: Connectivity.WIFI }, {}, false],
  ['changeGateway', { connectivity_type: Connectivity.BLE_MESH }, {}, true],
  ['curtain', {}, { device_type: 'drape_motor' }, true],
  ['curtain', {}, { device_type: 'DRAPE_MOTOR' }, false],
  ['dongle', { dev_type: 'LATCH_UNIT' }, {}, true],
  ['addSettings', { third_party_device_type: 2 }, { device_type: 'VIDEO_BELL' }, true],
  ['addSettings', { third_party_device_type: 2 }, { device_type: 'HOME_CAM' }, false],
  ['hideSwitches', {}, { switch_appliances: [] }, false],
])('offers %s for %j %j: %s', (option, device_info, more, isOffered) => {
  // `more` is spread last so that a case's own `device_type` replaces FAN.
  const device = { device_type: 'FAN', device_info, ...more } as UserDevice;
  expect(hasOption(option, device, networksOf({}))).toBe(isOffered);
});

// Saved networks need room for more than one and an `ssid0`, so '1' and an empty `ssid0` each
// leave them out.
it.each<[DeviceConfig, ReturnType<typeof networksOf>]>([
  [{ wifi: { ssid: 'Attic' } }, { current: 'Attic', saved: undefined, max_networks: 0 }],
  [{ wifi: [{ ssid: 'Attic' }], maxNetworks: '1', ssid0: 'Attic' }, { max_networks: 1 }],
  [{ wifi: [{ ssid: 'Attic' }], maxNetworks: 3, ssid0: '' }, { max_networks: 3 }],
  [
    { wifi: [{ ssid: 'Attic' }, { ssid: 'Hall' }], network: 'Hall', maxNetworks: '3', ssid0: 'Attic' },
    {
      current: 'Hall',
      saved: [
        { ssid: 'Attic', current: false },
        { ssid: 'Hall', current: true },
      ],
      max_networks: 3,
    },
  ],
])('reads the networks of %j', (config, networks) => {
  // `toEqual` passes over undefined members, so a case may leave out `current` and `saved`.
  expect(networksOf(config)).toEqual(networks);
});
