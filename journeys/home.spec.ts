import type { Page } from '@playwright/test';
import { PASSWORD } from '../simulator/home/world';
import { expect, otherPhone, signIn, test } from './fixtures';

/** In the Lake House: two switches and a fan, all off. */
const VERANDA = '5ccf7f000101';

/** How many switches are out of reach, on and off. */
const counts = (page: Page) => page.locator('home-counts strong');

async function enterLakeHouse(page: Page) {
  await page.getByRole('button', { name: 'Green Villa' }).click();
  await page.getByRole('radio', { name: 'Lake House' }).click();
  await page.getByRole('button', { name: 'Enter Home' }).click();
  await expect(page.getByRole('button', { name: 'Lake House' })).toBeVisible();
}

test('the home that is entered shows what its devices do, as they do it', async ({ page, home }) => {
  await signIn(page);
  await expect(page.getByRole('switch', { name: 'Television' })).toBeChecked();
  await enterLakeHouse(page);
  await expect(counts(page)).toHaveText(['0', '0', '3']);

  await home.device(VERANDA, { report: { relays: [1, 0, 1] } });
  await expect(counts(page)).toHaveText(['0', '2', '1']);
  await page.getByRole('button', { name: 'Turned On' }).click();
  await expect(page.getByRole('row')).toHaveText([/Appliance Name/, /Veranda Light/, /Veranda Fan/]);
  await page.getByRole('button', { name: 'Close' }).click();

  await home.device(VERANDA, { online: false });
  await expect(counts(page)).toHaveText(['3', '0', '0']);
  await home.device(VERANDA, { online: true });
  await expect(counts(page)).toHaveText(['0', '2', '1']);
});

test('what happened while the broker was gone shows when it is back', async ({ page, home }) => {
  await signIn(page);
  await enterLakeHouse(page);
  await expect(counts(page)).toHaveText(['0', '0', '3']);
  await home.broker(false);
  await home.device(VERANDA, { report: { relays: [1, 1, 1] } });
  await home.broker(true);
  await expect(counts(page)).toHaveText(['0', '3', '0']);
});

test('a home that was locked while the phone slept is locked when it wakes', async ({ page, home }) => {
  await signIn(page);
  await expect(page.getByRole('button', { name: 'Lock Home' })).toBeVisible();
  await home.quiet();
  const ask = await otherPhone(page);
  const [{ _id: home_id }] = await ask('homes/myhomes');
  await ask('homes/trigger_away_mode', { home_id, mode: true });
  await home.phone({ facility: 'App', event: 'resume' });
  await expect(page.getByRole('button', { name: 'Unlock Home' })).toBeVisible();
});

test('a known home opens before the backend answers, and outlasts a time without it', async ({
  page,
  home,
}) => {
  await signIn(page);
  await enterLakeHouse(page);
  await expect(counts(page)).toHaveText(['0', '0', '3']);
  await home.quiet();
  await home.faults({ path: 'userdevices/mydevices', delay: 30_000, times: 1 });
  await page.reload();
  await expect(counts(page)).toHaveText(['0', '0', '3']);

  await home.faults({ path: '*', drop: true });
  await page.reload();
  const retry = page.getByRole('button', { name: 'RETRY' });
  await retry.click();
  await expect(retry).toBeEnabled();
  await home.faults({ path: '*' });
  // What the app asks by itself may find the backend first: then the button is gone.
  await retry.click({ timeout: 5000 }).catch(() => undefined);
  await expect(counts(page)).toHaveText(['0', '0', '3']);
});

test('signing out is asked for, told to the backend whether it hears it or not, and lasts', async ({
  page,
  home,
}) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await home.faults({ path: 'user/logout_v2', drop: true });
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page).toHaveURL(/\/login$/);
  await expect(page.getByText('You are offline')).toHaveCount(0);
  // A browser sends a request again whose connection was cut.
  expect(await home.count('POST user/logout_v2')).toBeGreaterThan(0);
  await page.goto('/app/home');
  await expect(page).toHaveURL(/\/login$/);
});

test('who is let into a home gets there from the set-up', async ({ page }) => {
  await signIn(page, 'new@example.com');
  const recheck = page.getByRole('button', { name: 'Recheck approval' });
  await recheck.click();
  await expect(page.getByText('No homes joined')).toBeVisible();

  const owner = await page.request.post('user/authenticate_v2', {
    data: { email: 'owner@example.com', password: PASSWORD },
  });
  const { token, user } = await owner.json();
  await page.request.post('api/v1/homes/add_user_to_home', {
    headers: { Authorization: `Bearer ${token}` },
    data: { home: user.default_home, user: 'new@example.com' },
    failOnStatusCode: true,
  });
  await recheck.click();
  await expect(page.getByRole('button', { name: 'Green Villa' })).toBeVisible();
});
