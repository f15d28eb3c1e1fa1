import type { BuildSettings, PhoneKind } from './build-settings';

/** What the app says of itself. Where it runs on no phone, it is taken for an Android. */
export function describeBuild(build: BuildSettings, isIos: boolean) {
  const platform: PhoneKind = isIos ? 'iOS' : 'Android';
  const own = build.AppVersionInfo[platform];
  const number = build.partner ? build.PlatformVersionInfo[platform].version : own.build;
  const { BASE_URL: base, MQTT_SECURED, MQTT_HOST, MQTT_PORT, MQTT_PATH } = build;
  const host = `${MQTT_SECURED === true ? 'wss' : 'ws'}://${MQTT_HOST}:${MQTT_PORT}${MQTT_PATH}`;
  return {
    platform,
    version: own.version,
    build: own.patch ? `${number}.p${own.patch}` : String(number),
    date: own.build_date,
    endpoints: build.prod ? undefined : { base, host },
  };
}
