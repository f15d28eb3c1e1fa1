import { rgbToHex } from './colours';
import { AdditionalSettingsSchema } from './tables/additional-settings';
import type { BacklightPart, BacklightSetting, PlainSetting } from './tables/additional-settings';

export type SettingValue = boolean | number | string;

/** Which settings a device supports, and what they are set to. */
export type FeatureSupportMap = Record<
  string,
  { supported: boolean; data?: { isEnabled?: boolean; value?: number | string } }
>;

/** The configuration that a device last reported. */
export type DeviceConfig = Record<string, unknown>;

/** What a panel keeps of its backlight. Members besides `v` go back to it as they came. */
export interface BacklightConfig {
  v: number[];
  [more: string]: unknown;
}

export interface DeviceSetting extends PlainSetting {
  /** Nothing is chosen when it's null. */
  value?: SettingValue | null;
}

export interface Backlight extends BacklightSetting {
  actualName: string;
  config: BacklightConfig;
}

/** What the partner cloud tells of a device of its own. */
export interface PartnerDevice {
  devId: string;
  ip?: string;
  timezoneId?: string;
  /** Its values by the numbers of its data points. */
  dps?: Record<string, SettingValue>;
}

/** The settings of the partner's video doorbells. One without a data point can't be read nor written. */
export const doorbellSettings = (dps: PartnerDevice['dps'] = {}): DeviceSetting[] =>
  Object.values(AdditionalSettingsSchema).flatMap((setting) => {
    if ('parts' in setting || setting.ty_type !== 'DOOR_BELL' || !setting.dp_code) return [];
    const value = dps[setting.dp_code];
    return [{ ...setting, value: setting.inputType === 'bool' ? !!value : value || 20 }];
  });

/** The settings that a device supports and the app knows, in the device's order. */
export function supportedSettings(
  features: FeatureSupportMap,
  deviceConfig: DeviceConfig = {},
): (DeviceSetting | Backlight)[] {
  return Object.entries(features).flatMap(([key, { supported, data }]): (DeviceSetting | Backlight)[] => {
    if (!supported || !Object.hasOwn(AdditionalSettingsSchema, key)) return [];
    const setting = AdditionalSettingsSchema[key];
    if ('parts' in setting) {
      const config = readBacklight(setting, deviceConfig);
      return config ? [{ ...setting, actualName: key, config }] : [];
    }
    if (!data) return [];
    return [{ ...setting, value: setting.inputType === 'bool' ? !!data.isEnabled : data.value }];
  });
}

function readBacklight({ record, flag }: BacklightSetting, config: DeviceConfig) {
  const isFlagged = (name: string) => String(config[name]) === '1';
  // A panel that claims both kinds has the coloured one.
  if (!isFlagged(flag) || (flag === 'vRgblgtm' && isFlagged('vRgblgt'))) return undefined;
  try {
    const backlight = JSON.parse(String(config[record])) as BacklightConfig;
    if (Array.isArray(backlight?.v)) return backlight;
  } catch {
    // Told below.
  }
  console.warn('Unreadable backlight settings', record);
  return undefined;
}

/** The colour that a backlight keeps as blue, green and red. */
export function backlightColour({ v }: BacklightConfig, { verniIndex }: BacklightPart): string | undefined {
  const [blue, green, red] = verniIndex.map((place) => v[place]);
  const isKnown = [red, green, blue].every((channel) => Number.isInteger(channel));
  return isKnown ? rgbToHex(red, green, blue) : undefined;
}
