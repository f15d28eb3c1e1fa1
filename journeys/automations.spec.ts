import type { Page } from '@playwright/test';
import { expect, otherPhone, signIn, tapQuickly, test } from './fixtures';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

async function openAutomations(page: Page) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Scenes' }).click();
  await page.locator('ion-segment-button').filter({ hasText: 'Automations' }).click();
}

async function choose(page: Page, option: string) {
  const entry = page.locator('ion-action-sheet').getByText(option, { exact: true });
  await entry.click();
  await expect(entry).toHaveCount(0);
}

async function grab(page: Page) {
  await press(page, 'Grab');
  await press(page, 'Okay');
}

test('a new automation follows the sun where the phone is', async ({ page, home }) => {
  await openAutomations(page);
  await press(page, 'New Automation');
  await page.locator('app-new-automation').getByText('On Sunrise or Sunset', { exact: true }).click();
  await choose(page, 'Sunset');
  const form = page.locator('app-create-weather-automation');
  await form.locator('ion-select').last().click();
  await choose(page, '30 mins before sunset');
  // It waits as it was left.
  for (const tab of ['Home', 'Scenes']) await page.getByRole('tab', { name: tab }).click();

  await home.phone({ facility: 'Geolocation', refuse: { code: 1 } });
  await grab(page);
  await expect(page.getByRole('alertdialog', { name: 'No Permission Given' })).toBeVisible();
  await press(page, 'Okay');
  await expect(form.getByRole('button', { name: 'Next' })).toBeDisabled();
  await home.phone({ facility: 'Geolocation', refuse: false });
  await grab(page);
  await expect(form.getByRole('img', { name: 'OK' })).toBeVisible();
  await press(page, 'Next');

  const actions = page.locator('app-config-weather-automation app-actions');
  for (const [at, option] of ['Switch Action', 'Bedroom', 'Bedroom Fan'].entries()) {
    await actions.locator('ion-select').nth(at).click();
    await choose(page, option);
  }
  await press(page, 'Save Action');
  await home.faults({ path: 'weatherAutomation', status: 500, times: 1 });
  await press(page, 'Save');
  await expect(page.getByRole('alertdialog', { name: 'Error' })).toBeVisible();
  await press(page, 'Okay');
  await press(page, 'Save');
  // For a moment the tab that was left is there, too.
  await page.locator('ion-segment-button').filter({ hasText: 'Automations' }).last().click();
  await expect(page.getByRole('button', { name: /sun sets/ })).toHaveCount(2);
  const sent = (await home.log()).findLast(({ path }) => path?.endsWith('/weatherAutomation'));
  expect(sent?.body).toMatchObject({
    event_type: 2,
    offset: -30,
    latitude: 17.4401237,
    workflow_actions: [{ type: 'switch', switch_value: 0 }],
  });
});

test('what the backend refuses is not shown as done', async ({ page, home }) => {
  await openAutomations(page);
  await page.getByRole('button', { name: /sun sets/ }).click();
  const automation = page.locator('app-edit-weather-automation');
  await expect(automation).toContainText('Garden Lights');
  const toggle = automation.getByRole('switch').first();
  await home.faults({ path: 'weatherAutomation/update', status: 500, times: 1 });
  await toggle.click();
  await page.getByRole('alertdialog').getByRole('button').click();
  await expect(toggle).toBeChecked();

  await tapQuickly(page.getByRole('button', { name: 'Add Action' }).last());
  const added = automation.locator('app-actions section').last();
  for (const [at, option] of ['Scene Action', 'Welcome Home'].entries()) {
    await added.locator('ion-select').nth(at).click();
    await choose(page, option);
  }
  await press(page, 'Save Action');
  await expect(added).toContainText('Play the scene');
  await home.faults({ path: 'weatherAutomation/delete', status: 500, times: 1 });
  for (const left of [2, 1]) {
    await added.getByRole('button', { name: 'Delete' }).click();
    await press(page, 'Okay');
    await expect(page.getByRole('button', { name: 'Cancel' })).toHaveCount(0);
    if (left === 2) await page.getByRole('alertdialog').getByRole('button').click();
    await expect(automation.locator('app-actions section')).toHaveCount(left);
  }
  expect(await home.count('POST weatherAutomation/delete', 200)).toBe(1);

  await automation.getByRole('banner').getByRole('button', { name: 'Edit' }).click();
  const form = page.locator('app-create-weather-automation');
  await form.locator('ion-select').first().click();
  await choose(page, 'Sunrise');
  await expect(form).toContainText('10 mins before sunrise');
  const other = await otherPhone(page);
  const { default_home: home_id } = await other('users/me');
  const [{ _id }] = await other(`weatherAutomation?home_id=${home_id}`);
  await other('weatherAutomation/update', { _id, home_id, offset: -30 });
  await press(page, 'Save');
  await expect(automation).toContainText('When sun rises');
  const [stored] = await other(`weatherAutomation?home_id=${home_id}`);
  // An offset belongs to its event.
  expect(stored).toMatchObject({ event_type: 1, offset: -10 });
});
