import type { Page } from '@playwright/test';
import { expect, otherPhone, signIn, test } from './fixtures';

const tile = (page: Page, name: string) =>
  page.locator('page-switches-in-room switch-box').filter({ hasText: name });
const lamp = (page: Page, name = 'Ceiling Light') => page.getByRole('switch', { name });
const alert = (page: Page, name: string) => page.getByRole('alertdialog', { name });
const settings = (page: Page) => page.locator('page-switch-stats');

async function openSettings(page: Page, name = 'Ceiling Light') {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  await tile(page, name).getByRole('button', { name: 'Settings' }).click();
  await page.waitForURL(/SwitchStatsPage$/);
}

const goBack = (page: Page) => settings(page).getByRole('button', { name: 'back' }).click();

test('a switch gets a name and a type, and its tile shows them', async ({ page, home }) => {
  await openSettings(page);
  const name = page.getByLabel('Appliance Name');
  await name.fill('');
  await page.getByRole('button', { name: 'Update Switch' }).click();
  await alert(page, 'Please fill all fields').getByRole('button', { name: 'Okay' }).click();

  await name.pressSequentially('Reading 2Fan');
  await page.getByRole('button', { name: 'Appliance Type' }).click();
  await page.getByRole('button', { name: 'Table Fans' }).click();
  await page.getByRole('button', { name: 'Update Switch' }).click();
  await expect(page.getByText('Switch edited')).toBeVisible();
  await expect(settings(page).getByText('Reading Fan Settings')).toBeVisible();

  const saved = (await home.log()).find(({ path }) => path?.endsWith('userdevices/switch'));
  expect(saved?.body).toMatchObject({ name: 'Reading Fan', appliance_type: 'Table Fans' });

  const other = await otherPhone(page);
  await other('userdevices/switch', { id: (saved?.body as { id: string }).id, name: 'Desk Fan' });
  await page.getByRole('button', { name: 'Appliance Type' }).click();
  await page.getByRole('button', { name: 'Ceiling Fans' }).click();
  await page.getByRole('button', { name: 'Update Switch' }).click();
  await expect(settings(page).getByText('Desk Fan Settings')).toBeVisible();
  await goBack(page);
  await expect(lamp(page, 'Desk Fan')).toBeVisible();
});

test('a countdown turns the lamp on, unless it is cancelled', async ({ page, home }) => {
  await openSettings(page);
  const start = async () => {
    await settings(page).getByText('Create Timer', { exact: true }).click();
    await page.getByRole('switch', { name: 'Action' }).click();
    await page.getByRole('button', { name: 'Create', exact: true }).click();
    await expect(page.getByText(/^Cancel Timer\((9|10) minutes left\)$/)).toBeVisible();
  };
  await start();
  await page.getByText(/^Cancel Timer/).click();
  await expect(page.getByText('Timer cancelled')).toBeVisible();
  await home.hurry(10);
  await start();
  await goBack(page);
  await expect(lamp(page)).not.toBeChecked();
  await home.hurry(10);
  await expect(lamp(page)).toBeChecked();
});

for (const [keeper, name, request] of [
  ['its device', 'Ceiling Light', 'POST deviceevents/config'],
  ['the backend', 'Wall Lights', 'POST deviceevents/auto_off'],
])
  test(`a lamp goes off by itself, as ${keeper} keeps the time`, async ({ page, home }) => {
    await openSettings(page, name);
    const set = async (time: string) => {
      await page.getByText('Set Auto Turn-Off Timer').click();
      await alert(page, 'Enter Time').getByRole('textbox').fill(time);
      await alert(page, 'Enter Time').getByRole('button', { name: 'Save' }).click();
    };
    await set('1441');
    await expect(alert(page, 'Invalid Time')).toContainText('Please enter time less than 24 hours');
    await alert(page, 'Invalid Time').getByRole('button', { name: 'Okay' }).click();
    await set('15');
    await expect(settings(page).getByText('for more than 15 minutes')).toBeVisible();
    expect(await home.count(request)).toBe(1);
    if (keeper === 'the backend') await alert(page, 'Success').getByRole('button', { name: 'Okay' }).click();

    await goBack(page);
    await lamp(page, name).click();
    await expect(lamp(page, name)).toBeChecked();
    await home.hurry(15);
    await expect(lamp(page, name)).not.toBeChecked();
  });
