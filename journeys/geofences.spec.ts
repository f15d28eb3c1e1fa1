import type { Page } from '@playwright/test';
import { idOf } from '../simulator/ids';
import type { GeofenceRegion } from '../src/app/model/geofences';
import { enter, expect, otherPhone, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

/** Answers a question or a message with one of its buttons. */
async function answer(page: Page, title: string, button: string) {
  const alert = page.getByRole('alertdialog', { name: title });
  await alert.getByRole('button', { name: button, exact: true }).click();
  await expect(alert).toHaveCount(0);
}

async function choose(page: Page, option: string) {
  const entry = page.locator('ion-action-sheet').getByText(option, { exact: true });
  await entry.click();
  await expect(entry).toHaveCount(0);
}

async function openAutomations(page: Page) {
  await page.getByRole('tab', { name: 'Scenes' }).click();
  await page.locator('ion-segment-button').filter({ hasText: 'Automations' }).click();
}

/** What the phone was last told to watch, by name. */
async function watched(home: SimulatedHome) {
  const told = (await home.log()).findLast(({ path }) => path === 'Geofence/addOrUpdate');
  const { regions } = (told?.body ?? { regions: [] }) as { regions: GeofenceRegion[] };
  return regions.map(({ name, w_actions }) => `${name}: ${JSON.parse(w_actions).length}`);
}

test.beforeEach(async ({ page }) => {
  await page.route('**/settings.js', async (route) => {
    const settings = await (await route.fetch()).text();
    const brand = 'BUILD_SETTINGS.BrandTable[BUILD_SETTINGS.partner_meta.name] = { enable_geo: true };';
    await route.fulfill({ contentType: 'text/javascript', body: settings + brand });
  });
  await page.goto('/?as=android');
});

test('the phone does what was set up for leaving the home', async ({ page, home }) => {
  await enter(page, 'owner@example.com');
  await answer(page, 'Enable Location Permission', 'Cancel');
  await answer(page, 'Location Permission Denied', 'Okay');
  await expect.poll(() => watched(home)).toEqual(['On arriving home: 2']);

  await openAutomations(page);
  await press(page, 'New Automation');
  // A home that nobody has told where it is.
  await home.faults({ path: 'homes/myhomes', body: { display_name: 'Green Villa' }, times: 1 });
  await page.getByText('When I arrive or leave location').click();
  await answer(page, 'Enable Location Permission', 'OK');
  const form = page.locator('page-create-geofence');
  await form.locator('ion-select').first().click();
  await choose(page, 'Leave Home');
  for (const [at, option] of ['Switch Action', 'Living Room', 'Ceiling Light'].entries()) {
    if (at === 1) {
      await press(page, 'Create');
      await answer(page, 'Invalid', 'Okay');
    }
    await form.locator('app-actions ion-select').nth(at).click();
    await choose(page, option);
  }
  await form.getByRole('switch').click();
  await press(page, 'Create');
  await answer(page, 'Home Location not found', 'Okay');
  await expect(page.getByRole('button', { name: /When I leave/ })).toBeVisible();
  await expect.poll(() => watched(home)).toEqual(['On leaving home: 1']);
  const sent = (await home.log()).findLast(({ path }) => path?.endsWith('geofence/add'));
  expect(sent?.body).toMatchObject({ radius: 100, transitionType: 2, latitude: '17.4401237' });

  await page.request.post('simulator/phone/Geofence/cross', { data: { transition: 2 } });
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByRole('switch', { name: 'Ceiling Light' })).toBeChecked();
});

test('the phone also acts for whoever is let into a home later, until they are taken out', async ({
  page,
  home,
}) => {
  await enter(page, 'new@example.com');
  const recheck = page.getByRole('button', { name: 'Recheck approval' });
  await expect(recheck).toBeVisible();
  const owner = await otherPhone(page);
  const { default_home } = await owner('users/me');
  await owner('homes/add_user_to_home', { home: default_home, user: 'new@example.com' });
  await recheck.click();
  await expect(page.getByRole('alertdialog', { name: 'Enable Location Permission' })).toBeVisible();
  // The question sends people to the phone's settings, from where they may not come back.
  await page.reload();
  await answer(page, 'Enable Location Permission', 'OK');
  await expect.poll(() => watched(home)).toEqual(['On arriving home: 2']);

  await page.request.post('simulator/phone/Geofence/cross', { data: { transition: 1 } });
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByRole('switch', { name: 'Ceiling Light' })).toBeChecked();

  await owner('homes/remove_user', { home: default_home, user: idOf('user', 'new@example.com') });
  await home.expireTokens();
  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect.poll(() => watched(home)).toEqual([]);
});

/** Opens the place at which something happens on arriving. */
async function openPlace(page: Page) {
  await enter(page, 'owner@example.com');
  await answer(page, 'Enable Location Permission', 'OK');
  await openAutomations(page);
  await page.getByRole('button', { name: /When I arrive/ }).click();
  return page.locator('page-config-geofence');
}

test('the phone learns each change that the backend took, and no other', async ({ page, home }) => {
  const place = await openPlace(page);
  const toggle = place.getByRole('switch').first();
  await home.faults({ path: 'geofence/edit', status: 500, times: 1 });
  await toggle.click();
  await page.getByRole('alertdialog').getByRole('button').click();
  await expect(toggle).toBeChecked();
  await toggle.click();
  await expect.poll(() => watched(home)).toEqual([]);
  await toggle.click();
  await expect.poll(() => watched(home)).toEqual(['On arriving home: 2']);

  const sections = place.locator('app-actions section');
  for (const left of [1, 0]) {
    await sections.first().getByRole('button', { name: 'Delete' }).click();
    await answer(page, 'Success!', 'Okay');
    await expect(sections).toHaveCount(left);
  }
  await press(page, 'Add Action');
  for (const [at, option] of ['Scene Action', 'Movie Time'].entries()) {
    await sections.locator('ion-select').nth(at).click();
    await choose(page, option);
  }
  await home.faults({ path: 'geofence/geoaction/add', status: 500, times: 1 });
  await press(page, 'Save Action');
  await page.getByRole('alertdialog').getByRole('button').click();
  await press(page, 'Save Action');
  await answer(page, 'Success!', 'Okay');
  await sections.getByRole('button', { name: 'Edit' }).click();
  await press(page, 'Save Action');
  await answer(page, 'Success!', 'Okay');
  expect(await home.count('POST geofence/geoaction/edit', 200)).toBe(1);
  await expect.poll(() => watched(home)).toEqual(['On arriving home: 1']);
});

test('a place is changed and deleted', async ({ page, home }) => {
  const place = await openPlace(page);
  await place.getByRole('banner').getByRole('button', { name: 'Edit' }).click();
  await page.locator('page-edit-geofence ion-select').click();
  await choose(page, 'Both Enter or Exit');
  const other = await otherPhone(page);
  const { default_home } = await other('users/me');
  const [{ _id: id }] = await other(`geofence/all?home_id=${default_home}`);
  await other('geofence/edit', { id, radius: 500 });
  await press(page, 'Save');
  await expect(place).toContainText('When I Arrive or Leave Home');
  await expect.poll(() => watched(home)).toEqual(['On arriving/leaving home: 2']);
  expect(await other(`geofence?geo_id=${id}`)).toMatchObject({ radius: 500, transitionType: 3 });

  await press(page, 'Delete Automation');
  await answer(page, 'Delete Automation?', 'Delete');
  await expect(page.getByText('Automation Deleted!')).toBeVisible();
  await expect(page.getByRole('button', { name: /When I/ })).toHaveCount(0);
  await expect.poll(() => watched(home)).toEqual([]);
});
