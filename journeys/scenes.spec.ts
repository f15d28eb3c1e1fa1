import type { Page, Route } from '@playwright/test';
import { expect, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const tab = (page: Page) => page.locator('page-scenes');
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

async function openScenes(page: Page) {
  await page.getByRole('tab', { name: 'Scenes' }).click();
  await expect(tab(page).getByRole('heading', { name: 'Scenes' })).toBeVisible();
}

/** Opens a tile of the tab, and there what can be done with it. */
async function choose(page: Page, tile: string, choice: string) {
  await tab(page).getByRole('button', { name: tile }).click();
  await tab(page).getByRole('button', { name: choice, exact: true }).click();
}

/** Chooses appliances of one room, and the switched ones among them on. */
async function pick(page: Page, room: string, appliances: string[]) {
  await page.locator('page-room-list').getByRole('button', { name: room }).click();
  const picker = page.locator('page-apps-for-scene');
  for (const name of appliances) {
    await picker.getByRole('checkbox', { name, exact: true }).click();
    await picker.getByRole('switch', { name, exact: true }).click();
  }
  await picker.getByRole('button', { name: 'OK' }).click();
  await expect(picker).toHaveCount(0);
}

/** How many of these the Home tab lists among what is on. */
async function lampsOn(page: Page, names: RegExp) {
  // Opened before the first device has reported, the list would stay empty.
  await page.getByRole('button', { name: /^[1-9]\d* Turned On/ }).click();
  const list = page.locator('page-device-statuses-list');
  await expect(list.getByRole('row').first()).toBeVisible();
  const count = await list.getByRole('row', { name: names }).count();
  await list.getByRole('button', { name: 'Close' }).click();
  await expect(list).toHaveCount(0);
  return count;
}

async function lastBody(home: SimulatedHome, path: string) {
  const sent = (await home.log()).filter((entry) => entry.method === 'POST' && entry.path!.endsWith(path));
  return sent.at(-1)!.body as Record<string, unknown> & { actions: Record<string, unknown>[] };
}

test('a scene over two rooms is made, run, changed and deleted', async ({ page, home }) => {
  await signIn(page);
  const lit = () => lampsOn(page, /Ceiling Light|Wardrobe Light/);
  await expect.poll(lit).toBe(0);

  await openScenes(page);
  await press(page, 'New Automation');
  await page.locator('app-new-automation').getByText('Scene', { exact: true }).click();
  await press(page, "I'm Home!");
  const name = page.getByLabel('Name', { exact: true });
  await name.focus();
  // Keyboards on the screen press no keys.
  await page.keyboard.insertText('7');
  await expect(name).toHaveValue("I'm Home!");
  await press(page, 'Next');
  await press(page, 'Create');
  await expect(page.getByText('Please Select atleast ONE appliance from any room')).toBeVisible();
  await pick(page, 'Living Room', ['Ceiling Light']);
  await pick(page, 'Bedroom', ['Wardrobe Light']);
  await press(page, 'Create');
  await expect(page.getByText('Scene Created')).toBeVisible();

  await choose(page, "I'm Home!", 'Play');
  await expect(page.getByText('Scene Activated')).toBeVisible();
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect.poll(lit).toBe(2);

  await page.locator('ion-tab-bar').getByRole('tab', { name: 'Scenes' }).click();
  await choose(page, "I'm Home!", 'View');
  await expect(page.getByRole('listitem').filter({ hasText: 'Wardrobe Light' })).toContainText('(Bedroom)');
  await press(page, 'Edit');
  await page.getByLabel('Scene Name').fill('Welcome');
  await press(page, 'Edit Appliances');
  await pick(page, 'Study', ['Printer']);
  await press(page, 'Save Edits');
  await expect(tab(page).getByRole('button', { name: 'Welcome 3' })).toBeVisible();
  const { actions } = await lastBody(home, 'scenes/edit');
  expect(actions.map(({ name, switch_state }) => [name, switch_state])).toEqual([
    ['Ceiling Light', 1],
    ['Wardrobe Light', 1],
    ['Printer', 1],
  ]);

  await choose(page, 'Welcome 3', 'View');
  await press(page, 'Delete');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(tab(page).getByRole('button', { name: 'Movie Time' })).toBeVisible();
  await expect(tab(page).getByRole('button', { name: 'Welcome 3' })).toHaveCount(0);
});

test('what is saved late takes nobody out of another tab, and no scene is left without a name', async ({
  page,
  home,
}) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Study', exact: true }).click();
  await expect(page).toHaveURL(/SwitchesInRoomPage$/);
  await openScenes(page);
  await choose(page, 'Movie Time', 'View');
  await press(page, 'Edit');
  await page.getByLabel('Scene Name').fill('');
  await press(page, 'Edit Appliances');
  await home.faults({ path: 'scenes/edit', delay: 6000, times: 1 });
  // The scene is read anew before it is sent.
  const sent = page.waitForRequest(/scenes\/edit/);
  await press(page, 'Save Edits');
  await sent;
  // A tap beside it takes the loader away.
  await page
    .locator('ion-loading')
    .last()
    .click({ position: { x: 20, y: 300 } });
  const bar = page.locator('ion-tab-bar');
  await bar.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByText('Scene Edited!!')).toBeVisible({ timeout: 20_000 });
  await home.quiet();
  await expect(page).toHaveURL(/\/home$/);
  await bar.getByRole('tab', { name: 'Scenes' }).click();
  await expect(tab(page).getByRole('button', { name: 'Movie Time' })).toBeVisible();
  // What is open in the other tabs stays open.
  await bar.getByRole('tab', { name: 'Devices' }).click();
  await expect(page).toHaveURL(/SwitchesInRoomPage$/);
});

test('who changes a scene or routine keeps what another phone has made of it', async ({
  page,
  home,
  browser,
  baseURL,
}) => {
  const other = await (await browser.newContext({ baseURL })).newPage();
  for (const phone of [other, page]) {
    await signIn(phone);
    await openScenes(phone);
  }
  await choose(page, 'Evening Lights', 'View');
  await press(page, 'Edit');
  await choose(other, 'Evening Lights', 'Stop');
  await expect(other.getByText('Scene Deactivated')).toBeVisible();
  await page.getByLabel('Scene Name').fill('Dusk');
  await press(page, 'Save Scene');
  await choose(page, 'Dusk', 'Play');

  await choose(page, 'Movie Time', 'View');
  await press(page, 'Edit');
  await choose(other, 'Movie Time', 'View');
  await press(other, 'Edit');
  await press(other, 'Edit Appliances');
  await pick(other, 'Study', ['Printer']);
  await press(other, 'Save Edits');
  await expect(other.getByText('Scene Edited!!')).toBeVisible();
  await page.getByLabel('Scene Name').fill('Cinema');
  await press(page, 'Save Scene');
  await expect(tab(page).getByRole('button', { name: 'Cinema 4' })).toBeVisible();
  expect((await lastBody(home, 'scenes/edit')).actions).toHaveLength(4);

  await choose(page, 'Cinema 4', 'View');
  await press(page, 'Edit');
  await press(page, 'Edit Appliances');
  await expect(page.locator('page-room-list').getByRole('button', { name: 'Study' })).toBeVisible();
  await choose(other, 'Movie Time 4', 'View');
  await press(other, 'Edit');
  await other.getByLabel('Scene Name').fill('Film');
  await press(other, 'Edit Appliances');
  await other.locator('page-room-list').getByRole('button', { name: 'Study' }).click();
  await other.getByRole('checkbox', { name: 'Printer', exact: true }).click();
  await press(other, 'OK');
  await press(other, 'Save Edits');
  await expect(tab(other).getByRole('button', { name: 'Film 3' })).toBeVisible();
  await pick(page, 'Bedroom', ['Wardrobe Light']);
  await press(page, 'Save Edits');
  await expect(tab(page).getByRole('button', { name: 'Film 4' })).toBeVisible();
  const { actions } = await lastBody(home, 'scenes/edit');
  expect(actions.map(({ name }) => name)).not.toContain('Printer');

  // The other phone slept meanwhile.
  await home.phone({ facility: 'App', event: 'resume' });
  await expect(tab(other).getByRole('button', { name: 'Film 4' })).toBeVisible();
});

test('a hidden switch is offered to no scene, and keeps its place in those that have it', async ({
  page,
  home,
}) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await press(page, 'Devices');
  await page.getByText('Living Room Board', { exact: true }).first().click();
  await page.getByRole('heading', { name: 'Hide Switches' }).click();
  const switches = page.locator('page-switches-list');
  await switches.locator('ion-item').filter({ hasText: 'Ceiling Light' }).getByRole('button').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Hide' }).click();
  await expect(switches.getByRole('button', { name: 'Show' })).toBeVisible();

  await page.goto('/app/scenes');
  await choose(page, 'Movie Time', 'View');
  await press(page, 'Edit');
  await press(page, 'Edit Appliances');
  await page.locator('page-room-list').getByRole('button', { name: 'Living Room' }).click();
  const picker = page.locator('page-apps-for-scene');
  await expect(picker.getByRole('checkbox', { name: 'Television', exact: true })).toBeChecked();
  await expect(picker.getByRole('checkbox', { name: 'Ceiling Light', exact: true })).toHaveCount(0);
  await press(page, 'OK');
  await press(page, 'Save Edits');
  await expect(page.getByText('Scene Edited!!')).toBeVisible();
  const { actions } = await lastBody(home, 'scenes/edit');
  expect(actions.map(({ name }) => name)).toEqual(['Ceiling Light', 'Television', 'Wall Lights']);
});

test('a routine gets its times, and is switched off and on', async ({ page, home }) => {
  await signIn(page);
  await openScenes(page);
  await press(page, 'New Automation');
  await page.locator('app-new-automation').getByText('Routine', { exact: true }).click();
  await press(page, 'Good Night');
  await page.getByLabel('Trigger Time').fill('21:30');
  await page.getByRole('checkbox', { name: 'Sunday' }).click();
  await press(page, 'Next');
  await page.locator('page-room-list').getByRole('button', { name: 'Living Room' }).click();
  const picker = page.locator('page-apps-for-scene');
  await picker.getByRole('checkbox', { name: 'Television', exact: true }).click();
  await picker.getByRole('button', { name: 'Add' }).click();
  await picker.getByLabel('Time').last().fill('21:00');
  await expect(page.getByText('Time must be after the trigger time 9:30 PM')).toBeVisible();
  await press(page, 'Okay');
  await expect(picker.getByLabel('Time').last()).toHaveValue('21:30');
  await picker.getByLabel('Time').last().fill('23:15');
  await picker.getByRole('switch').last().click();
  await press(page, 'OK');
  await press(page, 'Create');

  const routine = tab(page).locator('.routines li').filter({ hasText: 'Good Night' });
  await expect(routine).toContainText('9:30 PM');
  const { actions, ...sent } = await lastBody(home, 'scheduleScenes/create');
  expect(sent).toMatchObject({ hour: 21, mins: 30, days: [0, 1, 2, 3, 4, 5], no_of_apps: 1 });
  expect(actions.map(({ hour, mins, switch_state }) => [hour, mins, switch_state])).toEqual([
    [21, 30, 1],
    [23, 15, 0],
  ]);

  await home.faults({ path: 'scheduleScenes/triggerActive', status: 500, times: 1 });
  await choose(page, 'Good Night 9:30 PM', 'Stop');
  await page.getByRole('alertdialog').getByRole('button').click();
  // What was read before the tap is answered after it.
  let answer!: () => void;
  const hold = async (route: Route) => {
    const response = await route.fetch();
    await new Promise<void>((resolve) => (answer = resolve));
    await route.fulfill({ response });
  };
  await page.route(/scenes\/get/, hold, { times: 1 });
  const bar = page.locator('ion-tab-bar');
  await bar.getByRole('tab', { name: 'Home' }).click();
  await bar.getByRole('tab', { name: 'Scenes' }).click();
  await choose(page, 'Good Night 9:30 PM', 'Stop');
  await expect(page.getByText('Scene Deactivated')).toBeVisible();
  await home.quiet();
  const late = page.waitForResponse(/scenes\/get/);
  answer();
  await late;
  await choose(page, 'Good Night 9:30 PM', 'Play');
  await expect(page.getByText('Scene Activated')).toBeVisible();
});

test('without the backend the tab says so, and has its scenes again when it is back', async ({
  page,
  home,
}) => {
  await signIn(page);
  await openScenes(page);
  // What Home still reads would find the backend gone first, and the notice would cover the tabs.
  const devices = page.waitForResponse(/mydevices/);
  await page.locator('ion-tab-bar').getByRole('tab', { name: 'Home' }).click();
  await devices;
  await home.quiet();
  await home.faults({ path: '*', drop: true });
  await page.locator('ion-tab-bar').getByRole('tab', { name: 'Scenes' }).click();
  await press(page, 'Go to Offline Mode');
  await expect(page).toHaveURL(/\/home$/);
  // The tabs are made anew, and for a moment both are there.
  await home.quiet();
  await page.locator('ion-tab-bar').getByRole('tab', { name: 'Scenes' }).click();
  await expect(tab(page).getByText('But Still you can switch on/off')).toBeVisible();
  await expect(tab(page).getByRole('button', { name: 'New Automation' })).toHaveCount(0);
  await home.faults({ path: '*' });
  await tab(page).getByRole('button', { name: 'RETRY' }).click();
  await expect(tab(page).getByRole('button', { name: 'Movie Time' })).toBeVisible();
});

test('the demo home has scenes, and can be given more', async ({ page }) => {
  await page.goto('/');
  await press(page, 'Explore App Demo');
  await openScenes(page);
  await choose(page, 'Welcome Home', 'Play');
  await expect(page.getByText('Scene Activated')).toBeVisible();
  await press(page, 'New Automation');
  await page.locator('app-new-automation').getByText('Scene', { exact: true }).click();
  await press(page, 'My Scene');
  await press(page, 'Next');
  await pick(page, 'Hall', ['Hall Light']);
  await press(page, 'Create');
  await expect(tab(page).getByRole('button', { name: 'My Scene' })).toBeVisible();
});
