import { readFileSync } from 'node:fs';
import { runInNewContext } from 'node:vm';
import type { BuildSettings } from '../src/app/model/build-settings';

/** The settings of the build that the simulator stands in for, as the app itself reads them. */
export const build: BuildSettings = (() => {
  const page: { location: URL; BUILD_SETTINGS?: BuildSettings } = { location: new URL('http://localhost') };
  runInNewContext(readFileSync(new URL('../src/settings.js', import.meta.url), 'utf8'), page);
  return page.BUILD_SETTINGS!;
})();
