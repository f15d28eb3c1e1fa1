import type { AppMetadata } from '../../src/app/services/meta.service';
import type { Answers } from '../asking';
import { build } from '../build';

/** What the app asks before anyone has signed in. */
export default {
  'GET /ping': () => ({ status: 'ok' }),
  'GET /ping/meta': (): AppMetadata => ({
    android_app_version: build.AppVersionInfo.Android.version,
    ios_app_version: build.AppVersionInfo.iOS.version,
    update_mandate_android: 0,
    update_mandate_ios: 0,
    server_maintenance: 0,
    partner: { google_home_deep_link: 'https://example.com/google-home' },
    display_colors: { warm: '#5c4326', cool: '#26465c', fresh: '#2c5c37' },
    meta_const: {},
  }),
} satisfies Answers;
