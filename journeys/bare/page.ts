import type { Page } from '@playwright/test';
import { build } from 'esbuild';
import { PASSWORD } from '../../simulator/home/world';
import type { Simulator } from '../../simulator/simulator';

const script = build({
  entryPoints: ['journeys/bare/app.ts'],
  bundle: true,
  format: 'esm',
  write: false,
  // As the app's own build sets them.
  tsconfigRaw: {
    compilerOptions: { experimentalDecorators: true, useDefineForClassFields: false, target: 'ES2022' },
  },
}).then(({ outputFiles }) => outputFiles[0].text);

/**
 * Opens the app's services, as `app`, on a page without screens: the way to those that no screen uses yet. The built
 * app has no such door.
 */
export async function openServices(page: Page, { url }: Simulator, as: 'android' | 'ios' = 'android') {
  // Any file will do that isn't the app: the page must come from the simulator to be let into its network.
  await page.goto(`${url}settings.js?as=${as}`);
  await page.setContent('<!doctype html><base href="/"><ion-app></ion-app>');
  await page.addScriptTag({ url: 'settings.js' });
  await page.addScriptTag({ type: 'module', content: await script });
  await page.waitForFunction(() => 'app' in globalThis);

  const login = await page.request.post(`${url}user/authenticate_v2`, {
    data: { email: 'owner@example.com', password: PASSWORD },
  });
  await page.evaluate(
    async ({ token, user }) => {
      const { local, mqtt, data } = globalThis.app;
      await local.setToken(token);
      local.setUser(user);
      local.setCurrentHome(user.default_home);
      local.setInternetStatus('online');
      const home = await new Promise<{ mqttPassword?: string }>((ok, err) =>
        data.getAHomeBasic(user.default_home, ok, err),
      );
      mqtt.connect(user.default_home, home.mqttPassword!);
    },
    await login.json(),
  );
}
