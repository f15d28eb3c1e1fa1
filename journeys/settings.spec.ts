import type { Locator, Page } from '@playwright/test';
import { demoHome } from '../simulator/home/demo-home';
import type { BuildConstants } from '../src/app/model/build-settings';
import { enter, expect, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const on = (page: Page, screen: string) => page.locator(`page-${screen}`);
const press = (place: Locator, name: string) => place.getByRole('button', { name, exact: true }).click();
const goBack = (screen: Locator) => screen.locator('ion-back-button').click();

/** Opens the Settings tab of a build with these constants. */
async function openSettings(page: Page, constants: BuildConstants = {}) {
  await page.route('**/settings.js', async (route) => {
    const settings = await (await route.fetch()).text();
    const body = `${settings}Object.assign(BUILD_SETTINGS.DConsts, ${JSON.stringify(constants)});`;
    await route.fulfill({ contentType: 'text/javascript', body });
  });
  await signIn(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  return on(page, 'profile');
}

async function bodies(home: SimulatedHome, what: string) {
  return (await home.log()).filter(({ path }) => path?.split('?')[0].endsWith(what)).map(({ body }) => body);
}

test('another language changes every text at once, and lasts', async ({ page }) => {
  const settings = await openSettings(page);
  await press(settings, 'App Language');
  const languages = on(page, 'languages');
  await languages.locator('ion-select').click();
  await page.getByRole('radio', { name: 'Hindi' }).click();
  await expect(languages.locator('ion-title')).toHaveText('उपलब्ध भाषाएँ');
  await goBack(languages);
  await expect(settings.locator('ion-title')).toHaveText('सेटिंग');
  await page.reload();
  await expect(settings.getByRole('button', { name: 'ऐप की भाषा' })).toBeVisible();
});

test('a device is told to take its new firmware', async ({ page, home }) => {
  await press(await openSettings(page), 'Software Updates');
  const updates = on(page, 'updates');
  await press(updates, 'Firmware Updates');
  await expect(updates.locator('ion-item').filter({ hasText: 'IR Blaster' })).toContainText('2.5.0');
  await press(updates, 'Update Devices');
  await updates.getByRole('checkbox', { name: 'IR Blaster' }).click();
  await press(updates, 'Update Devices');
  await expect
    .poll(() => bodies(home, 'userdevices/devicepolicy'))
    .toMatchObject([{ active_update: { target: { version: '2.5.0' } }, qd_id: expect.any(String) }]);
});

test('a Google account is linked and unlinked', async ({ page, home }) => {
  await press(
    await openSettings(page, { google_home_link: '', google_homecontrol_video: '' }),
    'Voice Control',
  );
  await press(on(page, 'all-accounts'), 'Google Assistant');
  const google = on(page, 'settings-google');
  await home.phone({ facility: 'GoogleSignIn', refuse: true });
  await press(google, 'Link Account');
  await page.getByRole('alertdialog', { name: 'Opps!' }).getByRole('button').click();
  await home.phone({ facility: 'GoogleSignIn', refuse: false });
  await press(google, 'Link Account');
  await expect(google.getByText('mira.sen@example.com')).toBeVisible();
  expect(await bodies(home, 'users/link/google')).toMatchObject([{ code: 'server-code', client: 'android' }]);

  await press(google, 'Unlink');
  await press(page.getByRole('alertdialog'), 'Unlink');
  await expect(google.getByRole('button', { name: 'Link Account' })).toBeVisible();
  await press(google, 'How To Use?');
  await expect(on(page, 'instructions-google')).toContainText('Search for QEVO');
  await expect(google).toHaveCount(0);
});

test('devices learn their names for Alexa; one that is not on the network is marked', async ({
  page,
  home,
}) => {
  await home.device('5ccf7f000002', { lan: false });
  await press(await openSettings(page), 'Voice Control');
  await press(on(page, 'all-accounts'), 'Amazon Alexa');
  await press(on(page, 'settings-alexa'), 'Configure Alexa');
  const devices = on(page, 'configure-alexa');
  const rows = devices.locator('ion-item');
  await rows.nth(0).getByRole('checkbox').click();
  await rows.nth(1).getByRole('checkbox').click();
  await press(devices, 'Configure');
  await expect(rows.nth(0).getByRole('img', { name: 'Success' })).toBeVisible();
  await expect(rows.nth(1).getByRole('img', { name: 'Error' })).toBeVisible();
  const named = (await home.log()).find(({ kind, path }) => kind === 'lan' && path?.startsWith('/config'));
  expect(named).toMatchObject({ device: '5ccf7f000001' });
  expect(JSON.stringify(named!.body)).toContain('Ceiling Light in Living Room');
});

test('the demo can be explored from inside the app', async ({ page }) => {
  const settings = await openSettings(page, { isExploreAppDemoInside: true });
  await press(settings, 'Explore App Demo');
  await expect(page.getByRole('button', { name: demoHome.name })).toBeVisible();
  // The banner of the demo covers no control.
  await expect(page.getByText('This is a demo user account.')).toBeVisible();
  await page.getByRole('button', { name: 'Notifications' }).click({ trial: true });
  await expect(on(page, 'tabs')).toHaveCount(1);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await expect(settings.getByRole('heading', { name: demoHome.name })).toBeVisible();
  await expect(settings.getByRole('button', { name: 'Explore App Demo' })).toHaveCount(0);
});

test('a voice assistant is answered with a code, or with nothing', async ({ page, home }) => {
  await page.goto('/?as=android');
  await enter(page, 'owner@example.com');
  await page.waitForURL(/\/app/);
  await page.request.post('simulator/phone/AppFlip/ask', { data: { client: 'assistant' } });
  await page.reload();
  const flip = on(page, 'app-flip');
  await press(flip, 'Agree and Link');
  await expect.poll(() => bodies(home, 'AppFlip/sendAuthCode')).toMatchObject([{ code: expect.any(String) }]);
  await press(flip, 'Cancel');
  await expect(flip).toHaveCount(0);
  expect((await bodies(home, 'AppFlip/sendAuthCode'))[1]).toEqual({});
});

test('what Siri was asked for is done when the app opens, also without the internet', async ({
  page,
  home,
}) => {
  await page.goto('/?as=ios');
  await enter(page, 'owner@example.com');
  await page.waitForURL(/\/app/);
  const openFor = async (switch_state: number, successTxt: string) => {
    const payload = { device: '5ccf7f000001', switch_no: '1', switch_state, act_type: 'switch' };
    const userInfo = { type: 'switchAction', payload, successTxt };
    await page.request.post('simulator/phone/SiriShortcuts/say', { data: { userInfo } });
    await page.reload();
    await expect(page.getByRole('alertdialog', { name: 'Success' })).toContainText(successTxt);
  };
  await openFor(1, 'Turned on Ceiling Light');
  // The next start finds the devices where this one has kept them, once they have been read.
  await expect(page.locator('home-counts strong').last()).toHaveText(/\d/);
  await home.quiet();
  await home.faults({ path: '*', drop: true });
  await home.broker(false);
  await openFor(0, 'Turned off Ceiling Light');
  expect(await bodies(home, '/api/switch')).toContain('key=1&value=0');
});
