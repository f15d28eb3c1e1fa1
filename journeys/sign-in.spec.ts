import type { Page } from '@playwright/test';
import { PASSWORD } from '../simulator/home/world';
import { enter, expect, signIn, test } from './fixtures';

const tabs = /\/app\/home$/;

test('a wrong password is told, and the right one opens the tabs for good', async ({ page }) => {
  await page.goto('/');
  await enter(page, 'owner@example.com', 'dark-switch');
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText('"Invalid username or password"');
  await alert.getByRole('button', { name: 'Okay' }).click();

  await enter(page, 'owner@example.com');
  await expect(page).toHaveURL(tabs);
  await page.reload();
  await expect(page).toHaveURL(tabs);
});

test('a store that an earlier version of the app has laid out otherwise keeps nobody out', async ({
  page,
}) => {
  await page.goto('/settings.js');
  await page.evaluate(
    () =>
      new Promise<void>((done) => {
        const request = indexedDB.open('qevo__db', 1);
        request.onupgradeneeded = () => request.result.createObjectStore('kv');
        request.onsuccess = () => done(request.result.close());
      }),
  );
  await signIn(page);
  await page.reload();
  await expect(page).toHaveURL(/\/app\/home$/);
});

test('a sign-in that an earlier version of the app has kept serves once more, without its password', async ({
  page,
}) => {
  await page.goto('/settings.js');
  const login = JSON.stringify({ email: 'owner@example.com', password: PASSWORD });
  await page.evaluate((kept) => localStorage.setItem('qevo_UserLoginObject', kept), login);
  await page.goto('/');
  await expect(page).toHaveURL(tabs);
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(PASSWORD);
});

test('the demo home opens without an account', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Explore App Demo' }).click();
  await expect(page).toHaveURL(tabs);
});

test('who has no home yet is led to the set-up', async ({ page }) => {
  await signIn(page, 'new@example.com');
  await expect(page).toHaveURL(/\/setup$/);
});

test('an expired token is refreshed once, and what it was refused for is sent again', async ({
  page,
  home,
}) => {
  // A user without a default home: the app sets one right after the sign-in, here with a token that is past its time.
  const login = await page.request.post('user/authenticate_v2', {
    data: { email: 'owner@example.com', password: PASSWORD },
  });
  const { user, ...tokens } = await login.json();
  await home.expireTokens();
  const body = { ...tokens, user: { ...user, default_home: undefined } };
  await home.faults({ path: 'user/authenticate_v2', status: 200, body, times: 1 });

  await signIn(page);
  await expect.poll(() => home.count('PUT users/me', 200)).toBe(1);
  expect(await home.count('PUT users/me', 401)).toBe(1);
  expect(await home.count('POST user/refresh_token')).toBe(1);
  await expect(page).toHaveURL(tabs);
});

const endElsewhere = (page: Page) =>
  page.request.post('user/authenticate/reset_password', {
    data: { email: 'owner@example.com', otp: '012345', password: 'other-light' },
  });

test('a session that was ended elsewhere closes all that it showed', async ({ page, home }) => {
  await signIn(page);
  await page
    .getByRole('button', { name: /notification/i })
    .first()
    .click();
  const list = page.locator('page-notification-disp');
  await expect(list.locator('article').first()).toBeVisible();
  // What the app asks by itself would notice it first.
  await home.quiet();
  await endElsewhere(page);
  await list.getByRole('button', { name: 'Mark all as read' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await expect(page.getByRole('button', { name: 'Login', exact: true })).toBeVisible();
  await expect(list).toHaveCount(0);
});

test('a session ends once, however many requests are refused, and leaves what is typed alone', async ({
  page,
  home,
}) => {
  await signIn(page);
  await home.quiet();
  await endElsewhere(page);
  for (const path of ['usershortcuts', 'userdevices/mydevices']) await home.faults({ path, delay: 3000 });
  await page.reload();
  const email = page.getByLabel('Email/Phone');
  await email.fill('ow');
  await expect.poll(() => home.count('GET usershortcuts', 401)).toBe(1);
  await home.quiet();
  await expect(email).toHaveValue('ow');
  await expect(page.getByRole('alertdialog')).toHaveCount(1);
  expect(await home.count('POST user/refresh_token')).toBe(1);
});

test('who signs out is out, even when the phone cannot forget it', async ({ page, home }) => {
  home.expectError(/full/);
  await signIn(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.evaluate(() => {
    IDBObjectStore.prototype.put = () => {
      throw new Error('The disk is full');
    };
  });
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page).toHaveURL(/\/login$/);
  await page.waitForTimeout(500);
  await expect(page.getByLabel('Email/Phone')).toBeVisible();
  await page.reload();
  await expect(page.getByLabel('Email/Phone')).toBeVisible();
});
