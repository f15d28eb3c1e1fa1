/*
 * Checks how a build describes itself: which number it shows, which platform it names, and whether
 * and how it gives its servers.
 */
import { describeBuild } from './app-version';
import { build } from './build-settings';

/**
 * The base's 2.9.9 and the app's own build 7 differ, so a row shows which was taken: with patch 4
 * that is 2.9.9.p4 or 7.p4.
 */
const partner = {
  ...build,
  partner: true as const,
  AppVersionInfo: { ...build.AppVersionInfo, iOS: { version: '3.1.0', build: 7, build_date: 0, patch: '4' } },
  PlatformVersionInfo: { ...build.PlatformVersionInfo, iOS: { version: '2.9.9', build: 1, build_date: 0 } },
};
const broker = { MQTT_HOST: 'broker', MQTT_PORT: 8883, MQTT_PATH: '/mqtt' };

it.each([
  ['a partner shows the base it is made from', partner, true, { platform: 'iOS', build: '2.9.9.p4' }],
  ['the maker shows its own build', { ...partner, partner: 0 as const }, true, { build: '7.p4' }],
  ['any other platform is an Android', partner, false, { platform: 'Android' }],
  [
    'a build for customers keeps its servers to itself',
    { ...build, prod: 1 as const },
    false,
    { endpoints: undefined },
  ],
  [
    'a broker is secured only when the build says so',
    { ...build, ...broker, prod: 0 as const, MQTT_SECURED: 'true' as never },
    false,
    { endpoints: { base: build.BASE_URL, host: 'ws://broker:8883/mqtt' } },
  ],
])('%s', (_, settings, isIos, expected) => {
  // Only the members that a row names are compared.
  expect(describeBuild(settings, isIos)).toMatchObject(expected);
});
