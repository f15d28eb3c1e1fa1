import type { Page } from '@playwright/test';
import { expect, signIn, tapQuickly, test } from './fixtures';

/** Of the screen that stands above the others. */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const answer = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true }).click();

async function choose(page: Page, model: string) {
  await page.getByRole('button', { name: 'Add Device' }).click();
  await page.getByPlaceholder('Search Device Types').fill(model);
  await press(page, model);
  await press(page, 'Next');
}

async function pick(page: Page, field: number, choice: string) {
  await page.locator('ion-select').nth(field).click();
  await page.locator('ion-action-sheet').getByText(choice, { exact: true }).click();
}

test('two lights join the mesh, although the backend refuses one at first', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.locator('page-profile').getByText('Devices', { exact: true }).click();
  await choose(page, 'Mesh Tunable Light');
  await pick(page, 0, 'Mesh Gateway');
  await press(page, 'Next');
  await press(page, 'Skip');
  const names = page.getByRole('textbox', { name: 'Name Your Device' });
  await expect(names).toHaveCount(2);
  await press(page, 'Save');
  await answer(page, 'Okay');
  await names.first().fill('Desk Light');
  await names.last().fill('Hall Light');
  await home.faults({ path: 'userdevices/new', status: 500, times: 1 });
  await press(page, 'Save');
  await answer(page, 'Okay');
  await expect(page.getByText('Some devices added successfully')).toBeVisible();
  expect(await home.count('POST deviceevents/rpc/blegateway', 200)).toBe(1);

  // Whatever way the set-up is left, the list knows what was added.
  await press(page, 'Cancel');
  await answer(page, 'Exit');
  await expect(page.getByText('Hall Light')).toBeVisible();

  await choose(page, 'Mesh Tunable Light');
  await pick(page, 0, 'Mesh Gateway');
  await press(page, 'Next');
  await press(page, 'Skip');
  await expect(names).toHaveCount(1);
  await names.fill('Desk Light');
  await press(page, 'Save');
  await expect(page.getByText('All devices added successfully')).toBeVisible();
  await press(page, 'Done');
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('a second tap on the last button creates no second device, and opens nothing', async ({
  page,
  home,
}) => {
  await signIn(page);
  await choose(page, 'Pump Starter');
  await press(page, 'Enter Device ID and PIN');
  await page.getByPlaceholder('Device ID').fill('5ccf7f0000a4');
  await page.getByPlaceholder('Device PIN').fill('0427');
  await press(page, 'Ok');
  await page.getByRole('textbox', { name: 'Name Your Device' }).fill('Pump');
  await tapQuickly(page.getByRole('button', { name: 'Create Device' }), 2, 130);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(await home.count('POST userdevices/new')).toBe(1);
});

test('a lock tells its code over Bluetooth, after the user was too slow', async ({ page, home }) => {
  await page.clock.install();
  await signIn(page);
  await choose(page, 'Smart Lock');
  // Without its id it can't be found.
  await expect(page.getByRole('button', { name: 'Skip' })).toBeHidden();
  await press(page, 'Enter Device ID Manually');
  await page.getByPlaceholder('Device ID').fill('c4d36a0000a7');
  await press(page, 'Ok');
  await expect(page.getByText('c4d36a0000a7', { exact: true })).toBeVisible();
  await press(page, 'Next');
  await expect(page.getByText('Rotate the Knob 3 times')).toBeVisible();
  await page.clock.fastForward(30_000);
  await expect(page.getByText('(ET022)')).toBeVisible();
  await press(page, 'Retry');
  await expect(page.getByText('Rotate the Knob 3 times')).toBeVisible();
  await press(page, 'Next');
  await expect(page.getByText('Configuration Done!')).toBeVisible();
  await press(page, 'Next');
  await page.getByRole('textbox', { name: 'Name Your Device' }).fill('Back Door');
  await press(page, 'Create Device');
  await answer(page, 'Okay');
  const registered = (await home.log()).find(({ path }) => path?.endsWith('userdevices/new'));
  expect(registered?.body).toMatchObject({ device: 'c4d36a0000a7', cs: expect.stringMatching(/^\w{16}$/) });
});

test('a printed tag is read by the camera, and tells where its home is', async ({ page, home }) => {
  await home.phone({ facility: 'BarcodeScanner', code: 'https://tags.example.com/?qr=another' });
  await signIn(page);
  const homes = 'homes/myhomes?append=wifi_details,prim_user,other_users';
  await home.faults({ path: homes, body: [] });
  await choose(page, 'QR Doorbell');
  await expect(page.getByText('Invalid QR, try again!').first()).toBeVisible();
  await home.phone({ facility: 'BarcodeScanner', code: 'https://tags.example.com/?qr=qr5ccf7f0000a50001' });
  await answer(page, 'Grab current location');
  await expect(page.getByText('Home location updated.')).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Name Your Device' })).toHaveValue('QR Doorbell');
  await press(page, 'Create Device');
  await answer(page, 'Okay');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(await home.count('POST userdevices/exists')).toBe(1);
});

async function startPairing(page: Page, password: string) {
  await choose(page, 'Home Camera');
  await expect(page.getByText('Press and Hold the Reset Button')).toBeVisible();
  await press(page, 'Next');
  await press(page, 'Yes');
  await page.getByLabel('Enter Password').fill(password);
  await press(page, 'Next');
}

const wifiCode = (page: Page) => page.getByRole('img', { name: 'Scan this QR Code' });

test("a partner's camera reads the Wi-Fi from the screen and joins the home", async ({ page, home }) => {
  await home.phone({ facility: 'Wifi', network: 'Green Villa 5G' });
  await signIn(page);
  await startPairing(page, 'villa-lamps');
  // The phone's settings lead to the slower network.
  await answer(page, "I'm not Sure");
  await expect(page.getByLabel('Wi-Fi SSID/Name')).toHaveValue('Green Villa');
  await press(page, 'Next');
  await answer(page, 'Confirm Password');
  await expect(wifiCode(page)).toBeVisible();
  await press(page, 'Done, I heard a prompt');
  await home.hurry(1);
  await page.getByRole('textbox', { name: 'Name Your Device' }).fill('Yard Camera');
  await press(page, 'Create Devices');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect((await home.log()).some(({ path }) => path === 'PartnerCloud/renameDevice')).toBe(true);
});

test('a camera that the backend refuses leaves the partner cloud again', async ({ page, home }) => {
  await signIn(page);
  await startPairing(page, ' villa-lamps ');
  await answer(page, 'Confirm Password');
  await expect(wifiCode(page)).toBeVisible();
  await home.faults({ path: 'userdevices/new', status: 500 });
  await home.hurry(1);
  await answer(page, 'Okay');
  await expect(page.getByText('The device could not be added on cloud')).toBeVisible();
  expect((await home.log()).some(({ path }) => path === 'PartnerCloud/removeDevice')).toBe(true);
  await press(page, 'Back');
  await expect(page.getByLabel('Enter Password')).toHaveValue('villa-lamps');
  expect(JSON.stringify(await home.log())).not.toContain('villa-lamps');
});

test('a light of the mesh gets another firmware, once it can be fetched', async ({ page, home }) => {
  await signIn(page);
  await page.goto('/app/settings/DeviceOtaPage');
  const lamp = page.getByRole('checkbox', { name: 'Reading Lamp' });
  await expect(lamp).toBeVisible();
  await page.getByRole('tab', { name: 'Home' }).click();
  await home.quiet();
  // What is chosen on the list that is shown stays so when the new one comes.
  let answerNow!: () => void;
  const isTicked = new Promise<void>((ok) => (answerNow = ok));
  await page.route('**/userdevices/mydevices*', (route) => isTicked.then(() => route.continue()));
  await page.getByRole('tab', { name: 'Settings' }).click();
  await lamp.click();
  const list = page.waitForResponse(/mydevices/);
  answerNow();
  await list;
  await press(page, 'Next');
  await home.faults({ path: 'firmware/*', status: 500, times: 1 });
  await pick(page, 0, '1.3.0');
  await press(page, 'Update');
  await press(page, 'Firmware download failed!');
  await answer(page, 'Okay');
  await press(page, 'Update');
  await expect(page.getByText('40%')).toBeVisible();
  await expect(page.getByRole('img', { name: 'Success' })).toBeVisible();
});

test('the devices are told of another Wi-Fi, one of them twice', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.locator('page-profile').getByText('Devices', { exact: true }).click();
  await page.getByText('TV Wall', { exact: true }).click();
  await page.getByText('Saved Wi-Fi Networks').click();
  await expect(page.locator('page-manage-device-wifi')).toContainText(/Green Villa\s*current/);
  await page.locator('page-manage-device-wifi').getByRole('button', { name: 'back' }).click();
  await page.locator('page-switch-board-display').getByRole('button', { name: 'back' }).click();

  await press(page, 'Change Wi-Fi of devices');
  await page.getByLabel('WiFi Name').fill('Villa New');
  await page.getByLabel('Password', { exact: true }).fill('new-lamps');
  // The button that sends comes to lie under the finger.
  await tapQuickly(page.getByRole('button', { name: 'Next' }), 2, 500);
  await home.faults({ path: 'deviceevents/config', status: 424, times: 1 });
  await press(page, 'Submit');
  await answer(page, 'Okay');
  const first = page.locator('page-wifi-config .device').first();
  await first.getByRole('button', { name: 'Retry Living Room Board' }).click();
  await expect(first.getByRole('img', { name: 'Received' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Done' })).toBeDisabled();
});
