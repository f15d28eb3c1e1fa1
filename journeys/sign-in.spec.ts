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
