// The settings of one build of the app, loaded before its code. Another brand, another backend or another
// look is another copy of this file; the app itself stays the same.
globalThis.BUILD_SETTINGS = {
  BASE_URL: `${location.origin}/`,
  MQTT_HOST: location.hostname,
  MQTT_PORT: location.port,
  MQTT_PATH: '/mqtt',
  MQTT_SECURED: location.protocol === 'https:',

  // 0 is the maker's own build, true a partner's.
  partner: 0,
  partner_meta: {
    name: 'QEVO',
    partner_id: '5b8f0c2e4a1d7e0011223344',
    app_name: 'QEVO',
    full_name: 'QEVO Home',
    location: 'Hyderabad',
  },
  push_app_id: '7d1c0f5e-0000-4000-8000-5ccf7f000001',
  command_guard: '48151623',

  // Features of each brand, by the `name` of its partner_meta. What isn't true is off.
  BrandTable: {
    QEVO: { company_name: 'QEVO', enable_intl: false, enable_weather: true, enable_truecaller: false },
  },
  AppVersionInfo: {
    Android: { version: '2.6.0', build: 12, build_date: 1707264000000 },
    iOS: { version: '2.6.0', build: 1, build_date: 1641168000000 },
  },
  PlatformVersionInfo: {
    Android: { version: '2.6.7', build: 114, build_date: 1704153600000 },
    iOS: { version: '2.6.7', build: 34, build_date: 1641168000000 },
  },

  // Copied key by key over the app's constants.
  DConsts: {
    store_links: { android: 'https://example.com/android', ios: 'https://example.com/ios' },
    qevo_buy_now_link: '',
    privacy_policy_link: 'https://example.com/privacy',
    terms_conditions_link: 'https://example.com/terms',
    legal_link: 'https://example.com/legal',
    isExploreAppDemoInside: false,
    themeConfig: { elements: {}, pages: {}, misc: {} },
    DEMO_LOGIN: { email: 'demo@example.com', password: 'quobal', partner: '5b8f0c2e4a1d7e0011223355' },
  },
};
