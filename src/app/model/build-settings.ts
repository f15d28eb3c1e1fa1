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
  /** Without effect: the partner's cloud is used wherever the phone can reach it. */
  enable_ty?: boolean;
  /** A second row of the same brand. */
  duplicate?: boolean;
}

export interface VersionInfo {
  version: string;
  build: number;
  build_date: number;
  patch?: string;
}

/** The app as the stores know it. */
export interface AppIdentity {
  /** The first word of the Android name marks the app's NFC tags. */
  name: { android: string; ios: string };
  packagename: { android: string; ios: string };
  meta?: { truecaller?: { app_key: string; app_link: string } };
}

/** What differs from build to build. The build's settings file sets it before the app's code loads. */
export interface BuildSettings {
  BASE_URL: string;
  MQTT_HOST: string;
  MQTT_PORT: string | number;
  MQTT_PATH: string;
  MQTT_SECURED: boolean;
  /** Where the browser of a visitor at the door and the phone find each other. */
  call_server: { host: string; port: number; path: string; secure: boolean };
  /** Helpers on the way between the two, asked for at each call: what opens them may expire. */
  call_relays: () => RTCIceServer[];
  partner: 0 | true;
  partner_meta?: { name: string; partner_id: string; app_name: string; full_name: string; location: string };
  /** A build for customers. */
  prod?: boolean | 0 | 1;
  push_app_id: string;
  analytics_id: string;
  crash_report_address: string;
  /** Updates of the app's code must be signed with its private half. */
  hot_code_public_key: string;
  /** Sent with every switch command, the same in all of them. */
  command_guard: string;
  /** The same for the switch commands that the phone sends by itself at a place: 4 digits. */
  geofence_guard: string;
  /** With which the lock vendor's cloud lets the app ask for firmware: 32 hexadecimal digits each. */
  lock_vendor_credentials: [string, string];
  /** Where a device answers while the phone has joined the device's own Wi-Fi. */
  DEFAULT_DEVICE_URL: string;
  /** The server that devices ask for their configuration, for test builds and for customers. */
  device_config_servers: { dev: string; prod: string };
  /** The folder of the models' pictures. */
  product_images: string;
  BrandTable: Record<string, BrandFlags>;
  AppVersionInfo: Record<PhoneKind, VersionInfo>;
  PlatformVersionInfo: Record<PhoneKind, VersionInfo>;
  AppIdentityTable: { prod: AppIdentity } & Partial<Record<'dev' | 'staging' | 'local', AppIdentity>>;
  /** For linking a Google account. */
  google_sign_in: { scopes: string; webClientId: string; offline: boolean };
  DConsts: BuildConstants;
}

/** Addresses of one build. Where something is searched for or looked up, what is asked for comes behind. */
type Links = Partial<
  Record<
    | 'qevo_buy_now_link'
    | 'privacy_policy_link'
    | 'terms_conditions_link'
    | 'legal_link'
    | 'tutorials_link'
    | 'remote_adding_video'
    | 'google_home_link'
    | 'google_homecontrol_video'
    | 'google_zerin_video'
    | 'alexa_instructions'
    | 'alexa_app_android'
    | 'alexa_app_ios'
    | 'fb_page_link'
    | 'insta_page_link'
    | 'ytube_channel_link'
    | 'twitter_page_link'
    | 'channel_thumbs_base'
    | 'video_thumbs_base'
    | 'google_search_deep_link'
    | 'youtube_search_deep_link'
    | 'imdb_page_link'
    | 'imdb_search_link'
    | 'wikipedia_link'
    | 'ozee_deep_link'
    | 'zee5_deep_link'
    | 'hotstar_deep_link'
    | 'eros_now_deep_link'
    | 'youtube_deep_link'
    | 'sony_liv_deep_link'
    | 'sun_nxt_deep_link'
    | 'ditto_tv_deep_link'
    | 'voot_deep_link'
    | 'spuul_deep_link'
    | 'yupp_tv_deep_link'
    | 'box_tv_deep_link',
    string
  >
>;

/** The build's part of the app's constants. */
export interface BuildConstants extends Links {
  store_links?: { android: string; ios: string };
  /** Where the Truecaller app can be had. */
  truecaller_links?: { android: string; ios: string };
  DEMO_LOGIN?: { email: string; password: string; partner: string };
  themeConfig?: ThemeChoices;
  isExploreAppDemoInside?: boolean;
  hide_explore_app_demo?: boolean;
  /** More entries of the settings tab. */
  cta_urls?: { placeholder: string; url: string }[];
  disable_faq?: boolean;
}

export const build: BuildSettings = (globalThis as unknown as { BUILD_SETTINGS: BuildSettings })
  .BUILD_SETTINGS;

/** A constant as this build wants it: the build's own value takes the place of the app's whole. */
export const ofBuild = <const Value>(name: string, value: Value): Value =>
  // What shares the tables with the app, such as the simulator, has no build.
  (build?.DConsts as Record<string, Value> | undefined)?.[name] ?? value;

/** The partner's id, as requests for accounts carry it. */
export const partnerId = () => build.partner_meta?.partner_id ?? null;

/** The features of this build's brand; a build without a row has none. */
export function brandFlags(): BrandFlags {
  return build.BrandTable[build.partner_meta?.name ?? ''] ?? {};
}

/** The brand that the user knows. */
export const brandName = () => (build.partner ? (build.partner_meta?.name ?? '') : 'QEVO');
