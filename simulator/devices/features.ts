import type { FeatureSupportMap } from '../../src/app/model/additional-settings';
import { AdditionalSettingsSchema } from '../../src/app/model/tables/additional-settings';
import type { Device } from './device';

/** Which additional settings a device has, by what it is. */
const FEATURES: [fits: (device: Device) => boolean, names: string[]][] = [
  [
    ({ channels }) => channels.length > 0,
    ['increased_switch_delay', 'virtual_switch_override', 'disable_led_lights'],
  ],
  [({ channels }) => channels.some(({ switch_type }) => switch_type === 'regulator'), ['use_dimmer_1']],
  [
    ({ channels }) => channels.some(({ switch_type }) => switch_type === 'color'),
    ['transition_time', 'rgb_conf', 'rgb_switch_override'],
  ],
  [
    ({ state }) => !!state['curt'],
    ['curtain_inverse_mode_support', 'curtain_pulse_window', 'curtain_opertaion_mode_support'],
  ],
  [({ settings }) => !!settings['vRgblgt'], ['rgb_backlight']],
  [({ settings }) => !!settings['vRgblgtm'], ['rgb_backlight_mono']],
  [({ model }) => model.identifier === 'MOVE_DETECTOR', ['motion_sensor_delay']],
  [({ model }) => model.identifier === 'CHIMNEY', ['auto_clean_chimney', 'light_manual_toggle']],
  [({ model }) => model.identifier === 'GRINDER', ['pmp_mode']],
  [
    ({ model }) => model.identifier === 'SMOKE_DETECTOR',
    ['temperature_trigger_buzzer', 'buzzer_ring_duration'],
  ],
];

/** Those among the asked-for settings that the device has, and what they are set to. */
export function featuresOf(device: Device, asked: string[]): FeatureSupportMap {
  const own = FEATURES.flatMap(([fits, names]) => (fits(device) ? names : []));
  const feature = (name: string) => {
    const setting = AdditionalSettingsSchema[name];
    if (!own.includes(name)) return { supported: false };
    if ('parts' in setting) return { supported: true, data: {} };
    const value = device.settings[setting.actualName];
    const isEnabled = value === 'enable';
    return {
      supported: true,
      data: setting.inputType === 'bool' ? { isEnabled } : { value: Number(value ?? 0) },
    };
  };
  return Object.fromEntries(asked.map((name) => [name, feature(name)]));
}

/** What a device keeps a setting as: a backlight goes into its configuration. */
export function settingName(feature: string) {
  const setting = AdditionalSettingsSchema[feature];
  return setting && 'parts' in setting ? setting.record : feature;
}
