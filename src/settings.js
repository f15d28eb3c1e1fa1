// The settings of one build of the app, loaded before its code. Another brand, another backend or another
// look is another copy of this file; the app itself stays the same.
globalThis.BUILD_SETTINGS = {
  BASE_URL: `${location.origin}/`,
  MQTT_HOST: location.hostname,
  MQTT_PORT: location.port,
  MQTT_PATH: '/mqtt',
  MQTT_SECURED: location.protocol === 'https:',

  // Video calls from the door. `call_relays` is asked at each call.
  call_server: {
    host: location.hostname,
    port: Number(location.port) || (location.protocol === 'https:' ? 443 : 80),
    path: '/peerjs/daDIvor',
    secure: location.protocol === 'https:',
  },
  call_relays: () => [],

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
  analytics_id: 'UA-000000-1',
  crash_report_address: 'https://example.com/crash-reports',
  hot_code_public_key: '',
  command_guard: '48151623',
  geofence_guard: '4815',
  lock_vendor_credentials: ['00000000000000000000000000000001', '00000000000000000000000000000002'],

  // A phone finds a device at http://192.168.4.1; in the simulated home its Wi-Fi is reached here.
  DEFAULT_DEVICE_URL: `${location.origin}/hotspot`,
  device_config_servers: { dev: 'https://dev.example.com', prod: 'https://example.com' },
  product_images: 'assets/img/products',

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

  AppIdentityTable: {
    prod: {
      name: { android: 'QEVO Home', ios: 'QEVO Home' },
      packagename: { android: 'com.example.home', ios: 'com.example.home' },
      meta: { truecaller: { app_key: 'truecaller-app-key', app_link: 'https://example.com/truecaller' } },
    },
  },
  google_sign_in: {
    scopes: 'profile email openid',
    webClientId: 'home.apps.example.com',
    offline: true,
  },

  // Copied key by key over the app's constants.
  DConsts: {
    store_links: { android: 'https://example.com/android', ios: 'https://example.com/ios' },
    truecaller_links: {
      android: 'https://example.com/android/truecaller',
      ios: 'https://example.com/ios/truecaller',
    },
    qevo_buy_now_link: '',
    privacy_policy_link: 'https://example.com/privacy',
    terms_conditions_link: 'https://example.com/terms',
    legal_link: 'https://example.com/legal',
    tutorials_link: 'https://example.com/tutorials',
    fb_page_link: 'https://example.com/facebook',
    insta_page_link: 'https://example.com/instagram',
    ytube_channel_link: 'https://example.com/youtube',
    twitter_page_link: 'https://example.com/twitter',
    remote_adding_video: 'https://example.com/videos/add-a-remote',
    google_home_link: 'https://example.com/google-home',
    google_homecontrol_video: 'https://example.com/videos/google-assistant',
    google_zerin_video: 'https://example.com/videos/google-assistant-zerin',
    alexa_instructions: 'https://example.com/videos/alexa',
    alexa_app_android: 'https://example.com/android/alexa',
    alexa_app_ios: 'https://example.com/ios/alexa',
    cta_urls: [],
    disable_faq: false,

    // What is asked for comes behind each of these.
    channel_thumbs_base: 'assets/img/channels/',
    video_thumbs_base: 'https://img.youtube.com',
    google_search_deep_link: 'https://www.google.com/search?q=',
    youtube_search_deep_link: 'https://www.youtube.com/results?search_query=',
    imdb_page_link: 'https://www.imdb.com/title/',
    imdb_search_link: 'https://www.imdb.com/find?q=',
    wikipedia_link: 'https://en.wikipedia.org/wiki/',
    ozee_deep_link: 'https://example.com/ozee/',
    zee5_deep_link: 'https://example.com/zee5/',
    hotstar_deep_link: 'https://example.com/hotstar/',
    eros_now_deep_link: 'https://example.com/erosnow/',
    youtube_deep_link: 'https://www.youtube.com/watch?v=',
    sony_liv_deep_link: 'https://example.com/sonyliv/',
    sun_nxt_deep_link: 'https://example.com/sunnxt/',
    ditto_tv_deep_link: 'https://example.com/dittotv/',
    voot_deep_link: 'https://example.com/voot/',
    spuul_deep_link: 'https://example.com/spuul/',
    yupp_tv_deep_link: 'https://example.com/yupptv/',
    box_tv_deep_link: 'https://example.com/boxtv/',

    isExploreAppDemoInside: false,
    themeConfig: { elements: {}, pages: {}, misc: {} },
    DEMO_LOGIN: { email: 'demo@example.com', password: 'quobal', partner: '5b8f0c2e4a1d7e0011223355' },
  },
};
