import type { Page } from '@playwright/test';
import { expect, goBack, signIn, test } from './fixtures';

/** Unpacked, and registered in the Lake House. */
const NEW_BOARD = '5ccf7f0000a1';
const IR_DOME = '5ccf7f0000a2';
const LAKE_BOARD = '5ccf7f000101';

/** Of the step that stands above the others. */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

async function openCatalogue(page: Page) {
  await signIn(page);
  await page.getByRole('button', { name: 'Add Device' }).click();
  await expect(page.getByText('1. Select Device Type')).toBeVisible();
}

/** Picks a model and goes on without, or with, the device's id. */
async function pick(page: Page, model: string, id?: string) {
  await page.getByPlaceholder('Search Device Types').fill(model);
  await press(page, model);
  await press(page, 'Next');
  if (!id) return press(page, 'Skip');
  await press(page, 'Enter Device ID Manually');
  await page.getByPlaceholder('Device ID').fill(id);
  await press(page, 'Ok');
  await expect(page.getByText(id, { exact: true })).toBeVisible();
  await press(page, 'Next');
}

/** Joins the device's own Wi-Fi and gives the device the home's. */
async function giveWifi(page: Page, password: string) {
  await press(page, 'Go to Wi-Fi Settings');
  // A hidden network has no name to be chosen by.
  await expect(page.getByRole('radio')).toHaveCount(4);
  await page.getByRole('radio', { name: 'Green Villa', exact: true }).click();
  await page.getByPlaceholder('Password').fill(password);
  await press(page, 'Okay');
  await press(page, 'Confirm Password');
}

/** Lets the phone's clock run on until the text shows. */
const passUntil = (page: Page, text: string) =>
  expect(async () => {
    await page.clock.fastForward(30_000);
    await expect(page.getByText(text)).toBeVisible({ timeout: 300 });
  }).toPass();

async function nameIt(page: Page, name: string) {
  await expect(page.getByText('Configuration Done!')).toBeVisible({ timeout: 10_000 });
  await press(page, 'Next');
  await page.getByRole('button', { name: 'Assign to Room' }).click();
  await press(page, 'Bedroom');
  await page.getByRole('textbox', { name: 'Name Your Device' }).fill(name);
  await press(page, 'Create Device');
}

test('a new switch board, from the catalogue to the first tap on its lamp', async ({ page, home }) => {
  await openCatalogue(page);
  await pick(page, '4 Switch Board');
  // On the device's own Wi-Fi there is no internet, and nobody needs to be told.
  await home.faults({ path: '*', drop: true });
  await giveWifi(page, 'villa-lamps');
  await home.faults({ path: '*' });
  await nameIt(page, 'Wardrobe Board');
  await expect(page.getByRole('alertdialog', { name: 'Success' })).toBeVisible();
  await press(page, 'Okay');
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await page.getByRole('tab', { name: 'Devices' }).click();
  await press(page, 'Bedroom');
  const lamp = page.getByRole('switch', { name: 'Switch 4' });
  await lamp.click();
  // The app would like to know what hangs on a new switch.
  await press(page, 'Cancel');
  await expect(lamp).toBeChecked();
});

test('a device that can not join the Wi-Fi is given up after a retry', async ({ page, home }) => {
  await page.clock.install();
  await openCatalogue(page);
  await page.getByPlaceholder('Search Device Types').fill('4 Switch Board');
  await press(page, '4 Switch Board');
  await press(page, 'Next');
  // An id of another model counts only until it is taken back.
  await press(page, 'Enter Device ID Manually');
  await page.getByPlaceholder('Device ID').fill(IR_DOME);
  await press(page, 'Ok');
  await expect(page.getByText(IR_DOME, { exact: true })).toBeVisible();
  await press(page, 'Back');
  await press(page, 'Skip');
  await expect(page.getByText('qevo-gang4-box-')).toBeVisible();
  await giveWifi(page, 'wrong-lamps');
  await expect(page.getByText('Getting Confirmation')).toBeVisible();
  await passUntil(page, 'Its taking too long to confirm');
  await press(page, 'RETRY');
  await expect(page.getByText('Getting Confirmation')).toBeVisible();
  await passUntil(page, 'Configuration Failed, Please Reset Device and Try Again');
  await expect(page.getByRole('button', { name: 'RETRY' })).toBeHidden();

  // Offered again for the next attempt, the password lies nowhere in the clear.
  await goBack(page);
  await press(page, 'Go to Wi-Fi Settings');
  await page.getByRole('radio', { name: 'Green Villa', exact: true }).click();
  await expect(page.getByPlaceholder('Password')).toHaveValue('wrong-lamps');
  const kept = await page.evaluate(() => JSON.stringify(localStorage));
  expect(kept + JSON.stringify(await home.log())).not.toContain('wrong-lamps');
});

test('the phone in the wrong Wi-Fi, or in none of a device, finds no device', async ({ page, home }) => {
  await page.clock.install();
  await openCatalogue(page);
  await pick(page, '4 Switch Board', NEW_BOARD);
  await press(page, 'Confirm connection, Next');
  await expect(page.getByText('Trying to contact the device')).toBeVisible();
  await passUntil(page, 'Unable to connect :(');
  await press(page, 'Back');

  await home.phone({ facility: 'Wifi', join: 'qevo-ir-dome-' });
  await press(page, 'Go to Wi-Fi Settings');
  await press(page, 'Confirm connection, Next');
  const alert = page.getByRole('alertdialog', { name: 'Connected to Wrong Wi-Fi' });
  await expect(alert).toContainText(`qevo-gang4-box-${NEW_BOARD} for configuring 4 Switch Board`);
  await press(page, 'Okay');
  await expect(page.getByText('4. Device Configuration')).toBeHidden();

  await press(page, 'Cancel');
  await press(page, 'Exit');
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test("a device of another home isn't taken from there", async ({ page, home }) => {
  await openCatalogue(page);
  await pick(page, '2 Switches + Dimmer', LAKE_BOARD);
  await giveWifi(page, 'villa-lamps');
  await nameIt(page, 'My Board');
  await expect(page.getByRole('alertdialog')).toContainText('Device is added in another home');
  await press(page, 'Okay');
  await expect(page.getByRole('textbox', { name: 'Name Your Device' })).toHaveValue('My Board');
  expect(await home.count('POST userdevices/new', 409)).toBe(1);
  await press(page, 'Cancel');
  await expect(page.locator('ion-modal')).toHaveCount(0);
});
