import type { Locator } from '@playwright/test';
import { enter, expect, goBack, signIn, test } from './fixtures';

const meta = (body: object) => ({ path: 'ping/meta', body });

test('an update that is offered can wait', async ({ page, home }) => {
  await home.faults(meta({ android_app_version: '2.10.0' }));
  await page.goto('/?as=android');
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText('App Update Available');
  await alert.getByRole('button', { name: 'Cancel' }).click();
  await enter(page, 'owner@example.com');
  await expect(page).toHaveURL(/\/app\/home$/);
});

test('an update that must be leads to the store, and nowhere else', async ({ page, home, context }) => {
  await context.route('https://example.com/**', (route) => route.fulfill({ body: 'The store' }));
  await home.faults(meta({ android_app_version: '2.10.0', update_mandate_android: 1 }));
  await page.goto('/?as=android');
  await expect(page.getByRole('heading', { name: 'Update Required' })).toBeVisible();
  const store = context.waitForEvent('page');
  await page.getByText('Update Now').click();
  expect((await store).url()).toBe('https://example.com/android');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('heading', { name: 'Update Required' })).toBeVisible();
});

test('maintenance lasts as long as the backend says', async ({ page, home }) => {
  await home.faults(meta({ server_maintenance: 1, android_app_version: '2.10.0' }));
  await page.goto('/?as=android');
  const notice = page.getByRole('heading', { name: 'Under Maintenance' });
  await expect(notice).toBeVisible();
  const retry = page.getByRole('button', { name: 'Retry' });
  await retry.click();
  await expect.poll(() => home.count('GET ping/meta')).toBe(2);
  await expect(retry).toBeEnabled();
  await home.faults({ path: 'ping/meta' });
  await retry.click();
  await expect(notice).toHaveCount(0);
  await enter(page, 'owner@example.com');
  await expect(page).toHaveURL(/\/app\/home$/);
});

test('a phone that finds its network only after it woke is not called offline', async ({ page, home }) => {
  await page.goto('/?as=ios');
  await enter(page, 'owner@example.com');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await home.quiet();
  await home.faults({ path: '*', drop: true, times: 8 });
  await home.phone({ facility: 'App', event: 'resume' });
  await expect.poll(() => home.count('GET homes/myhomes', 0)).toBeGreaterThan(0);
  await home.quiet();
  await expect(page.getByRole('heading', { name: 'You are offline' })).toHaveCount(0);
});

test('a phone that wakes tells nothing that nobody has asked for', async ({ page, home }) => {
  await home.phone({ facility: 'BleCentral', on: false });
  await page.goto('/?as=ios');
  await enter(page, 'owner@example.com');
  const alert = page.getByRole('alertdialog');
  // Who wants no Bluetooth for the lights of the mesh has said so now.
  for (const name of ['Cancel', 'Okay']) await alert.getByRole('button', { name }).click();
  await page.getByRole('tab', { name: 'Settings' }).click();
  for (const list of ['Devices', 'Schedules/Routines']) {
    await page.locator('page-profile').getByText(list, { exact: true }).click();
    await home.quiet();
    for (const status of [502, undefined]) {
      const before = await home.count('GET userdevices/mydevices', status ?? 200);
      await home.faults({ path: '*', status });
      await home.phone({ facility: 'App', event: 'resume' });
      await expect.poll(() => home.count('GET userdevices/mydevices', status ?? 200)).toBeGreaterThan(before);
      await home.quiet();
      await expect(alert).toHaveCount(0);
    }
    await goBack(page);
  }
});

test('the slides introduce the app and end at the sign-in screen', async ({ page }) => {
  await page.goto('/slides');
  await expect(page.getByRole('heading', { name: 'Welcome to QEVO' })).toBeVisible();
  await page.locator('.pager').evaluate((pager) => pager.scrollTo({ left: pager.scrollWidth }));
  await expect(page.getByRole('button', { name: 'Skip' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/\/login$/);
});

test('a tab bar that floats over the screens leaves their controls free, and marks the tab that is shown', async ({
  page,
}) => {
  const themeConfig = { elements: { TAB_BAR: 2 }, pages: {}, misc: { dont_show_tab4: true } };
  await page.route('**/settings.js', async (route) => {
    const settings = await (await route.fetch()).text();
    const body = `${settings}Object.assign(BUILD_SETTINGS.DConsts, ${JSON.stringify({ themeConfig })});`;
    await route.fulfill({ contentType: 'text/javascript', body });
  });
  await signIn(page);
  const middle = async (place: Locator) => {
    const { x, width } = (await place.boundingBox())!;
    return x + width / 2;
  };
  for (const name of ['Settings', 'Devices']) {
    const tab = page.getByRole('tab', { name });
    await tab.click();
    await expect.poll(() => middle(page.locator('#tabGroove'))).toBeCloseTo(await middle(tab), -1);
  }
  await page.getByRole('button', { name: 'Group Control' }).click();
  await expect(page).toHaveURL(/GroupControlPage$/);
});
