import type { ThemeChoices } from './theme';

export type PhoneKind = 'Android' | 'iOS';

export interface BrandFlags {
  company_name?: string;
  enable_intl?: boolean;
  enable_geo?: boolean;
  enable_hot?: boolean;
  enable_weather?: boolean;
  enable_truecaller?: boolean;
  enable_otp_login?: { value?: boolean; strict?: boolean; otp_plus_password?: boolean };
  disable_epg?: { android?: boolean; ios?: boolean };
}

export interface VersionInfo {
  version: string;
  build: number;
  build_date: number;
}

/** What differs from build to build. The build's settings file sets it before the app's code loads. */
export interface BuildSettings {
  BASE_URL: string;
  MQTT_HOST: string;
  MQTT_PORT: string | number;
  MQTT_PATH: string;
  MQTT_SECURED: boolean;
  partner: 0 | true;
  partner_meta?: { name: string; partner_id: string; app_name: string; full_name: string; location: string };
  push_app_id: string;
  /** Sent with every switch command, the same in all of them. */
  command_guard: string;
  BrandTable: Record<string, BrandFlags>;
  AppVersionInfo: Record<PhoneKind, VersionInfo>;
  PlatformVersionInfo: Record<PhoneKind, VersionInfo>;
  DConsts: BuildConstants;
}

export interface BuildConstants {
  store_links?: { android: string; ios: string };
  DEMO_LOGIN?: { email: string; password: string; partner: string };
  themeConfig?: ThemeChoices;
  isExploreAppDemoInside?: boolean;
  [key: string]: unknown;
}

export const build: BuildSettings = (globalThis as unknown as { BUILD_SETTINGS: BuildSettings })
  .BUILD_SETTINGS;

/** The features of this build's brand; a build without a row has none. */
export function brandFlags(): BrandFlags {
  return build.BrandTable[build.partner_meta?.name ?? ''] ?? {};
}
