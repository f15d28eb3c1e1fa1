import type { Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures';

async function enterHome(page: Page, now: string, next: string) {
  await page.getByRole('button', { name: now }).click();
  await page.getByRole('radio', { name: next }).click();
  await page.getByRole('button', { name: 'Enter Home' }).click();
  await expect(page.getByRole('button', { name: next })).toBeVisible();
  await expect(page.getByRole('button', { name: now })).toHaveCount(0);
}

/** Of the screen that stands above the others. */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const answer = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true }).click();

async function choose(page: Page, model: string) {
  await page.locator('page-home').getByRole('button', { name: 'Add Device' }).click();
  await page.getByPlaceholder('Search Device Types').fill(model);
  await press(page, model);
}

async function finish(page: Page) {
  await expect(page.getByText('Device added successfully')).toBeVisible({ timeout: 10_000 });
  await press(page, 'Done');
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

test("a vendor's lock, although Bluetooth was off and the backend refused it at first", async ({
  page,
  home,
}) => {
  await page.clock.install();
  await signIn(page);
  await choose(page, 'Door Lock Max');
  await home.phone({ facility: 'BleCentral', on: false });
  await press(page, 'Next');
  await answer(page, 'Cancel');
  await answer(page, 'Okay');
  await expect(page.getByText('(ETT200)')).toBeVisible();
  await press(page, 'Try again');
  await answer(page, 'Enable');

  await page.getByRole('button', { name: 'D1 Smart Lock' }).click();
  await page.getByLabel('Device Name').fill('Garden Gate');
  const fail = (fault: object) => home.faults({ path: 'userdevices/lock/tp1', status: 500, ...fault });
  // After each refusal the app looks whether the home has the lock already.
  await fail({ times: 4 });
  await press(page, 'Next');
  await expect(page.getByText('(ETLI200)')).toBeVisible({ timeout: 10_000 });
  // By now the lock has its keys and would answer no other attempt: they must not be lost.
  await press(page, 'Try again');
  await expect(page.getByText('(ETLI200)')).toBeVisible();
  await fail({ times: 1, delay: 3000 });
  await press(page, 'Cancel');
  await answer(page, 'Exit');
  await enterHome(page, 'Green Villa', 'Lake House');
  await answer(page, 'Retry');
  await expect.poll(() => home.count('POST userdevices/lock/tp1/log', 200)).toBe(1);
  await enterHome(page, 'Lake House', 'Green Villa');
  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect(page.getByText('Garden Gate')).toBeVisible();

  await page.getByRole('tab', { name: 'Home' }).click();
  await choose(page, 'Door Lock Max');
  await press(page, 'Next');
  await expect(page.getByText('Scanning for devices nearby')).toBeVisible();
  await page.clock.fastForward(10_000);
  await expect(page.getByText('No nearby Devices Found')).toBeVisible();
});

test('a gateway for the locks, which gets the Wi-Fi that the user chooses', async ({ page, home }) => {
  await signIn(page);
  await choose(page, 'Lock Gateway');
  await press(page, 'Next');
  await expect(page.getByRole('button', { name: 'Next' }).last()).toBeDisabled();
  await page.getByRole('checkbox', { name: 'Tap to Confirm setting mode' }).click();
  await press(page, 'Next');
  await page.getByRole('button', { name: 'G2 Gateway' }).click();
  await page.getByRole('radio', { name: 'Green Villa', exact: true }).click();
  await page.getByPlaceholder('Password').fill('villa-lamps');
  await answer(page, 'Okay');
  await answer(page, 'Confirm Password');
  await page.getByLabel('Device Name').fill('Hall Gateway');
  await press(page, 'Next');
  await finish(page);

  const intents = (await home.log()).filter(({ path }) => path?.endsWith('gateway/tp1'));
  expect(intents.map(({ body }) => body)).toMatchObject([
    { intent: 15, gatewayAlias: 'Hall Gateway', device_id: '5ccf7f0000a9' },
    { intent: 16, gatewayId: 70_001, networkName: 'Green Villa' },
  ]);
});
