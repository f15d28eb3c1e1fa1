import type { Page } from '@playwright/test';
import { idOf } from '../simulator/ids';
import { expect, otherPhone, signIn, test } from './fixtures';

const list = (page: Page) => page.locator('page-display-schedule');
const details = (page: Page) => page.locator('page-schedule-details');
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

/** From the settings of a switch in the living room. */
async function openSchedules(page: Page, name: string) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  await page
    .locator('switch-box')
    .filter({ hasText: name })
    .getByRole('button', { name: 'Settings' })
    .click();
  await page.getByText('Schedule', { exact: true }).click();
}

test('a lamp gets a schedule, at a time of its own', async ({ page, home }) => {
  await openSchedules(page, 'Floor Lamp');
  await expect(list(page).getByRole('button', { name: '9:30 PM Floor Lamp: Regulate/Dim 2' })).toBeVisible();
  await press(page, 'Add');
  await page.getByLabel('Schedule Time').fill('21:30');
  await press(page, 'Create Schedule');
  await expect(page.getByText('Schedule at 21:30 already exists')).toBeVisible();

  await page.getByLabel('Schedule Time').fill('06:05');
  await page.getByRole('checkbox', { name: 'Sunday' }).click();
  // Someone else has made one meanwhile.
  const message = 'Schedule already exists at 6:05 AM';
  await home.faults({ path: 'schedules/create', status: 409, body: { message }, times: 1 });
  await press(page, 'Create Schedule');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await expect(list(page).getByRole('listitem')).toHaveCount(2);

  // One that is deleted late leaves the other, which is open by then, in its place.
  await home.faults({ path: 'schedules/delete', delay: 4000, times: 1 });
  await list(page).getByRole('button', { name: '9:30 PM' }).click();
  await press(page, 'Delete Schedule');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  // A tap beside it takes the loader away.
  await page.locator('ion-loading').click({ position: { x: 20, y: 300 } });
  await press(page, 'Close');
  await list(page).getByRole('button', { name: '6:05 AM Floor Lamp: Turn ON' }).click();
  await expect(details(page)).toContainText('Su M T W Th F');
  await expect(list(page).getByRole('listitem', { includeHidden: true })).toHaveCount(1);
  await press(page, 'Edit');
  await expect(page.getByLabel('Schedule Time')).toHaveValue('06:05');
});

test("a lamp's schedule is paused, changed and deleted", async ({ page, home, browser, baseURL }) => {
  await home.faults({ path: 'schedules/get', status: 500, times: 1 });
  await openSchedules(page, 'Ceiling Light');
  await page.getByRole('alertdialog').getByRole('button').click();
  await list(page).getByRole('button', { name: 'Retry' }).click();
  const isActive = list(page).getByRole('switch', { name: '6:45 PM' });
  await home.faults({ path: 'schedules/triggerActive', status: 500, times: 1 });
  await isActive.click();
  await page.getByRole('alertdialog').getByRole('button').click();
  await expect(isActive).toBeChecked();
  await isActive.click();
  await expect(isActive).not.toBeChecked();

  const other = await (await browser.newContext({ baseURL })).newPage();
  await openSchedules(other, 'Ceiling Light');
  await list(other).getByRole('switch', { name: '6:45 PM' }).click();
  await expect.poll(() => home.count('POST schedules/triggerActive', 200)).toBe(2);
  await list(page).getByRole('button', { name: '6:45 PM Ceiling Light: Turn ON' }).click();
  await press(page, 'Edit');
  await page.getByRole('switch', { name: 'Action' }).click();
  await page.getByLabel('Schedule Time').fill('23:10');
  await press(page, 'Save Schedule');
  await expect(details(page)).toContainText('11:10 PM');
  await expect(list(page)).toContainText(/11:10\sPM\s*Ceiling Light:\s*Turn OFF/);
  await expect(list(page).getByRole('switch', { name: '11:10 PM', includeHidden: true })).toBeChecked();

  await press(page, 'Delete Schedule');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('No schedules yet!')).toBeVisible();
});

test('an air conditioner is switched on by the clock, at a temperature', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Remotes' }).click();
  await page.getByRole('button', { name: 'Bedroom AC' }).first().click();
  await press(page, 'Schedule');
  await expect(list(page).getByRole('button', { name: '10:15 PM Turn ON' })).toBeVisible();

  await press(page, 'Add');
  await page.getByRole('switch', { name: 'Action' }).click();
  await page.getByLabel('Schedule Time').fill('00:30');
  await press(page, 'Save Schedule');
  await list(page).getByRole('button', { name: '12:30 AM Turn ON' }).click();
  await expect(details(page)).toContainText(/Temperature\s*20/);
  await expect(details(page)).toContainText(/Repeats\s*None/);

  await press(page, 'Edit');
  await page.locator('page-edit-schedule ion-select').click();
  await page.getByRole('radio', { name: '24' }).click();
  await press(page, 'Save Schedule');
  await expect(details(page)).toContainText(/Temperature\s*24/);
  const sent = (await home.log()).findLast(({ path }) => path?.endsWith('schedules/edit'));
  expect(sent?.body).toMatchObject({ actionType: 'irAction', ir_state: true, type: 3, temp_set: 24 });
});

test('all that switches by time is listed under its room and switch', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await home.faults({ path: 'schedules/getAllSchedulesRoutines', status: 500, times: 1 });
  await page.getByRole('button', { name: 'Schedules/Routines' }).click();
  await page.getByRole('alertdialog').getByRole('button').click();
  const all = page.locator('page-sr-list');
  await all.getByRole('button', { name: 'Retry' }).click();
  const of = (name: string) => all.locator('section').filter({ has: page.getByRole('heading', { name }) });
  await expect(of('Ceiling Light')).toContainText('6:45 PM');
  await expect(of('Car Charger')).toContainText('11:00 PM (Disabled)');
  await expect(of('Garden Lights').getByRole('listitem')).toHaveText([
    /6:30 PM\s*Routine: Evening Lights\s*ON/,
    /10 mins before Sunset\s*Sunset\s*ON/,
  ]);

  // It may stay open while another tab changes what it lists.
  const other = await otherPhone(page);
  const { default_home } = await other('users/me');
  const [{ switchId }] = await other(`schedules/getAllSchedulesRoutines?home_id=${default_home}`);
  await page.getByRole('tab', { name: 'Home' }).click();
  await other('schedules/delete', { scheduleId: idOf('schedule', switchId) });
  await page.getByRole('tab', { name: 'Settings' }).click();
  await expect(of('Ceiling Light')).toHaveCount(0);
});

test("a routine's past runs come twenty at a time, with what went wrong", async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Scenes' }).click();
  await page.locator('page-scenes').getByRole('button', { name: 'Evening Lights' }).click();
  await press(page, 'View');
  await press(page, 'Routine History');
  const runs = page.locator('page-schedule-history').getByRole('button', { name: /6:30 PM/ });
  await expect(runs).toHaveCount(20);
  await runs.last().scrollIntoViewIfNeeded();
  await expect(runs.nth(20)).toBeAttached();
  expect(await home.count('GET scheduleScenes/history')).toBeGreaterThan(1);
  await runs.filter({ hasText: 'On' }).first().click();
  await expect(page.getByText('The action was successfully executed')).toBeVisible();
  await press(page, 'Okay');
  await runs.filter({ hasText: 'Failed' }).first().click();
  const reason = page.getByRole('alertdialog', { name: 'Fail Reason' });
  await reason.getByRole('button').last().click();

  // What went wrong in the backend itself can be reported, on a page that must not open below these screens.
  await press(page, 'Close');
  const run = { _id: 'run', action_time: Date.now(), success: false, fail_reason: 'Internal Server Error' };
  await home.faults({ path: 'scheduleScenes/history', body: [run], times: 1 });
  await press(page, 'Routine History');
  await page.locator('page-schedule-history').getByRole('button', { name: 'Failed' }).click();
  await reason.getByRole('button', { name: 'Report' }).click();
  await expect(page.locator('page-create-ticket')).toBeVisible();
  await expect(page.locator('page-schedule-history')).toHaveCount(0);
  // It was opened from the routine, and leads back there.
  await press(page, 'Submit');
  await expect(page.locator('page-create-ticket')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Routine History' })).toBeVisible();
});
