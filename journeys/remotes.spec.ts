import type { Page } from '@playwright/test';
import { expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

/** The IR blaster in the living room of the Green Villa. */
const BLASTER = '5ccf7f000003';

/** Of the screen that is coming in, while the one before still goes. */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const card = (page: Page, name: string) => page.locator('remote-box').filter({ hasText: name });

/** What the app sent in requests such as "POST ir_appliances/new". */
async function bodies(home: SimulatedHome, request: string) {
  const sent = (await home.log()).filter(
    ({ method, path }) => `${method} ${path?.replace('/api/v1/', '')}` === request,
  );
  return sent.map(({ body }) => body as Record<string, unknown>);
}

async function chooseRoom(page: Page, option: string) {
  await page.locator('ion-select').last().click();
  const sheet = page.locator('ion-action-sheet');
  await sheet.getByText(option, { exact: true }).click();
  await expect(sheet).toHaveCount(0);
}

/** Goes through the wizard up to the test of the first remote of the brand. */
async function findRemote(page: Page, type: string, room: string, name: string, brand: string) {
  await press(page, 'Add a remote');
  await page.getByRole('radio', { name: type, exact: true }).click();
  await press(page, 'Next');
  await chooseRoom(page, room);
  await page.getByText('Device to Pair').click();
  await page.locator('page-device-list').getByText('IR Blaster').click();
  await page.getByLabel('Appliance Name').fill(name);
  await press(page, 'Next');
  await page.locator('page-configure-remote').getByRole('button', { name: 'Select' }).first().click();
  await page.getByPlaceholder('Search your Brand').fill(brand.slice(0, 3).toLowerCase());
  await page.locator('page-brands').getByText(brand).click();
}

test.beforeEach(async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Remotes' }).click();
  await expect(card(page, 'Living Room TV')).toBeVisible();
});

test('a TV gets the remote whose keys all work', async ({ page, home }) => {
  await findRemote(page, 'TV', 'Study', 'Study TV', 'Lumora');
  await press(page, 'POWER');
  await press(page, 'Next remote');
  await press(page, 'POWER');
  await press(page, 'Okay, Save this Remote');
  await expect(page.getByRole('alertdialog')).toContainText('Please Press all Test Buttons');
  await press(page, 'Okay');
  const keys = page.locator('page-set-up-remote .keys').getByRole('button');
  for (const key of await keys.all()) await key.click();
  await press(page, 'Okay, Save this Remote');
  await expect(page.getByRole('button', { name: 'Remove 2' })).toBeVisible();
  await home.faults({ path: 'ir_appliances/new', delay: 1000, times: 1 });
  const save = page.locator('page-configure-remote').getByRole('button', { name: 'Save' });
  await save.evaluate((button: HTMLElement) => [1, 2, 3].forEach(() => button.click()));

  await expect(card(page, 'Study TV')).toContainText('Study');
  expect(await bodies(home, 'POST ir_appliances/new')).toHaveLength(1);
  expect((await bodies(home, 'POST deviceevents/ircustom'))[0]).toMatchObject({
    device: BLASTER,
    ir_app: 'TEMP_IR_APP_NOT_ADDED_YET',
    len: 68,
  });
  await page.locator('ion-segment-button').filter({ hasText: 'Study' }).click();
  await expect(card(page, 'Living Room TV')).toHaveCount(0);
  await expect(card(page, 'Study TV')).toBeInViewport();
});

test('an air conditioner is tried by its states, a set-top box by its provider', async ({ page, home }) => {
  await findRemote(page, 'Air Conditioner', 'Study', 'Study Cooler', 'Polaris');
  for (const key of ['POWER ON', 'POWER OFF', 'MODE COOL', 'MODE HEAT']) await press(page, key);
  await press(page, 'Okay, Save this Remote');
  await press(page, 'Save');
  await expect(card(page, 'Study Cooler')).toBeVisible();
  expect((await bodies(home, 'POST deviceevents/ircustom')).at(-1)).toMatchObject({
    func: 'MODE HEAT',
    mode_set: 'HEAT',
    temp_set: 16,
    fan_set: 'FAN_AUTO',
    is_ac: true,
  });

  // Its provider has no remotes: it serves for the guide.
  await findRemote(page, 'Set Top Box', 'Bedroom', 'Bedroom Box', 'City Cable');
  await expect(page.getByRole('alertdialog')).toContainText('You can still use Entertainment Guide', {
    ignoreCase: true,
  });
  await press(page, 'Okay');
  await press(page, 'Save');
  await expect(card(page, 'Bedroom Box')).toBeVisible();
  const [cooler, box] = await bodies(home, 'POST ir_appliances/new');
  expect(cooler).toMatchObject({ brand: 'Polaris', provider_id: null });
  expect(box).toMatchObject({ brand: 'City Cable', remote_codeset: null, provider_id: 'city-cable' });
});

test('a remote is renamed, moved, made the default and deleted', async ({ page, home }) => {
  await card(page, 'Bedroom AC').click();
  await expect(page.locator('page-real-remote ion-title')).toHaveText('Bedroom AC');
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.locator('page-profile').getByText('Remotes').click();
  const list = page.locator('page-display-ir-apps');
  await list.getByText('Bedroom AC').click();
  await press(page, 'Edit');
  await chooseRoom(page, 'Study');
  // What another phone has changed meanwhile stays.
  const other = await otherPhone(page);
  const { default_home } = await other('users/me');
  const { appliances } = await other(`ir_appliances/myapps?home=${default_home}`);
  const { _id: id } = appliances.find(({ name }: { name: string }) => name === 'Bedroom AC');
  await other('ir_appliances/myapps', { id, name: 'Cooler' });
  await press(page, 'Update IR Appliance');
  const details = page.locator('page-ir-app-details');
  await expect(details).toContainText(/Cooler.*IR Blaster.*Room\s*Study/s);
  await press(page, 'Edit');
  await page.getByLabel('IR Appliance Name').fill('Big Cooler');
  await press(page, 'Update IR Appliance');
  await expect(details).toContainText('Big Cooler');
  // The one that was left open would go on with what it was given.
  await page.getByRole('tab', { name: 'Remotes' }).click();
  await expect(card(page, 'Big Cooler')).toBeVisible();
  await page.getByRole('tab', { name: 'Settings' }).click();
  await details.getByRole('button', { name: 'back' }).click();

  // What wasn't read can't be overwritten.
  await home.faults({ path: 'users/me', status: 500, times: 1 });
  await list.getByRole('button', { name: 'Defaults' }).click();
  await press(page, 'Okay');
  const defaults = page.locator('page-defaults-settings');
  await expect(defaults.getByRole('button', { name: 'Update' })).toHaveCount(0);
  await defaults.getByRole('button', { name: 'Retry' }).click();
  await defaults.getByRole('button', { name: 'Select' }).last().click();
  await page.getByRole('radio', { name: 'Big Cooler in Study' }).click();
  await press(page, 'Select');
  const now = { name: 'Asha Verma', default_appliances: { tv: { _id: 'tv1', name: 'TV' } } };
  await home.faults({ path: 'users/me', body: now, times: 1 });
  await press(page, 'Update');
  await expect(page.getByText('Edit successful')).toBeVisible();
  const default_appliances = { tv: 'tv1', stb: null, ac: expect.stringMatching(/^\w+$/) };
  expect(await bodies(home, 'PUT users/me')).toEqual([{ name: 'Asha Verma', default_appliances }]);
  await defaults.getByRole('button', { name: 'back' }).click();

  await list.getByText('Big Cooler').click();
  await press(page, 'Delete Remote');
  await home.faults({ path: 'ir_appliances/myapps', delay: 2000, times: 1 });
  await press(page, 'Delete');
  await expect(list.getByText('Living Room TV')).toBeVisible();
  expect(await list.getByText('Big Cooler').count()).toBe(0);
  await expect(list).toContainText('All Registered Remotes in Green Villa');
});

test('the remotes stay on the phone, and tell when their blaster is gone', async ({ page, home }) => {
  // A remote that was open gives way to its list.
  await card(page, 'Bedroom AC').click();
  await expect(page).toHaveURL(/RealRemotePage$/);
  await page.reload();
  await expect(page).toHaveURL(/app\/remotes$/);
  const lost = card(page, 'Bedroom AC').getByRole('img', { name: "Can't be reached" });
  await expect(lost).toHaveCount(0);
  await home.device(BLASTER, { online: false, lan: false });
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.getByRole('tab', { name: 'Remotes' }).click();
  await expect(lost).toBeVisible();
  await card(page, 'Bedroom AC').click();
  await expect(page.getByRole('alertdialog')).toContainText('Unable to Communicate');
  await press(page, 'Ok');

  await home.faults({ path: '*', drop: true });
  await page.reload();
  const goOnline = page.getByRole('button', { name: 'GO ONLINE' });
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.getByRole('tab', { name: 'Remotes' }).click();
  await expect(goOnline).toBeVisible();
  await expect(card(page, 'Bedroom AC')).toBeVisible();
  await home.faults({ path: '*' });
  await goOnline.click();
  await expect(page.getByText('App is back Online!')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Add a remote' })).toBeVisible();
});
