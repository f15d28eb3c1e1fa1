// All test files share a page: none begins with the phone that another posed as, or with what stood in for `fetch`.
sessionStorage.clear();
afterEach(() => void vi.unstubAllGlobals());

// The settings that a build's file gives the app before its code loads.
Object.assign(globalThis, {
  BUILD_SETTINGS: {
    BASE_URL: 'http://backend.test/',
    MQTT_HOST: 'broker.test',
    MQTT_PORT: 443,
    MQTT_PATH: '/mqtt',
    MQTT_SECURED: true,
    partner: 0,
    partner_meta: {
      name: 'QEVO',
      partner_id: 'partner-1',
      app_name: 'QEVO',
      full_name: 'QEVO Home',
      location: 'Hyderabad',
    },
    push_app_id: 'push-1',
    analytics_id: 'analytics-1',
    crash_report_address: 'https://crashes.test/',
    hot_code_public_key: '',
    command_guard: '48151623',
    geofence_guard: '4815',
    DEFAULT_DEVICE_URL: 'http://device.test',
    device_config_servers: { dev: 'https://dev.test', prod: 'https://prod.test' },
    product_images: 'products',
    BrandTable: { QEVO: {} },
    AppVersionInfo: {
      Android: { version: '2.6.0', build: 12, build_date: 0 },
      iOS: { version: '2.6.0', build: 1, build_date: 0 },
    },
    PlatformVersionInfo: {
      Android: { version: '2.6.7', build: 114, build_date: 0 },
      iOS: { version: '2.6.7', build: 34, build_date: 0 },
    },
    AppIdentityTable: { prod: { name: { android: 'QEVO Home', ios: 'My QEVO' } } },
    DConsts: {
      DEMO_LOGIN: { email: 'demo@example.com', password: 'letters', partner: 'partner-2' },
      google_search_deep_link: 'https://search.test/?q=',
      wikipedia_link: 'https://wiki.test/',
      youtube_deep_link: 'https://video.test/',
    },
  },
});
