import type { Page } from '@playwright/test';
import { expect, goBack, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const FRONT_DOOR = 'c4d36a000065';
const GATEWAY = '5ccf7f000066';
const STORE_ROOM = 'c4d36a000067';
const DONGLE = '5ccf7f000068';

/** Of the screen that stands above the others. */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const answer = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true }).click();

async function open(page: Page, lock: string) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await press(page, lock);
}

const state = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

/** What the vendor's cloud was asked for, by its numbers. */
const asked = async (home: SimulatedHome, intent: number) =>
  (await home.log())
    .filter(({ path }) => path?.endsWith('/tp1'))
    .map(({ body }) => body as Record<string, unknown>)
    .filter((body) => body['intent'] === intent);

test('the front door opens with one tap, and over Bluetooth when the gateway is gone', async ({
  page,
  home,
}) => {
  await open(page, 'Front Door');
  await expect(page.getByText('LOCKED', { exact: true })).toBeVisible();
  await press(page, 'Unlock');
  await expect(state(page, 'Unlocking...')).toBeVisible();
  await expect(state(page, 'Unlocked')).toBeVisible();
  await press(page, 'Go Back');
  await expect(page.getByText('UNLOCKED', { exact: true })).toBeVisible();

  await home.device(GATEWAY, { online: false });
  await press(page, 'Lock');
  await expect(page.getByText('(ETGO101)')).toBeVisible();
  await press(page, 'Try Bluetooth');
  await expect(state(page, 'Locked')).toBeVisible();
  await press(page, 'Go Back');
  await expect(page.getByText('LOCKED', { exact: true })).toBeVisible();

  // A gateway that is known to be gone costs no tap.
  await press(page, 'Close');
  await press(page, 'Front Door');
  await expect(page.getByText('(TTLO102)')).toBeVisible();
  await press(page, 'Unlock');
  await expect(state(page, 'Unlocked')).toBeVisible();
  await press(page, 'Go Back');

  // Without internet, too, for those who had the lock open before.
  await home.faults({ path: '*', drop: true });
  await press(page, 'Lock');
  await expect(state(page, 'Locked')).toBeVisible();
  await home.faults({ path: '*' });
  expect(JSON.stringify(await home.log())).not.toMatch(/"lockData":"(?!…)/);
});

test('one of our own locks, by its dongle or by those who stand at it', async ({ page, home }) => {
  await open(page, 'Store Room Lock');
  const dongle = page.getByRole('switch', { name: 'Use Dongle to Operate' });
  await expect(dongle).toBeChecked();
  await press(page, 'Unlock');
  await expect(state(page, 'Unlocked')).toBeVisible();
  await press(page, 'Go Back');

  await home.device(DONGLE, { online: false });
  await expect(dongle).not.toBeChecked();
  await dongle.click();
  await press(page, 'Lock');
  await answer(page, "I'm Nearby");
  await expect(state(page, 'Locked')).toBeVisible();
  await expect(page.getByText('Battery Status: 82%')).toBeVisible();
  await press(page, 'Go Back');

  await press(page, 'Lock settings');
  await press(page, 'Enable Auto Lock');
  await expect(state(page, 'Success!')).toBeVisible();
  await press(page, 'Go Back');
  await home.device(STORE_ROOM, { online: false });
  await press(page, 'Lock');
  await answer(page, "I'm Nearby");
  await expect(page.getByText('(E104)')).toBeVisible();
});

test('what opens a lock is taken in by the lock first, and taken from it again', async ({ page, home }) => {
  await open(page, 'Front Door');
  await press(page, 'Lock settings');
  await press(page, 'Fingerprints');
  await press(page, 'Add');
  await page.getByLabel('Fingerpirnt Name').fill('Thumb');
  await press(page, 'Next');
  await expect(page.getByText("Start tapping on fingerprint sensor on your lock's sensor")).toBeVisible();
  await home.faults({ path: 'userdevices/lock/tp1', status: 500, times: 1 });
  await expect(page.getByText('(ETTFP104)')).toBeVisible({ timeout: 10_000 });
  await press(page, 'Retry');
  await press(page, 'Done');
  const [first, second] = await asked(home, 4);
  expect(first).toEqual(second);
  await press(page, 'Thumb');
  // Who doesn't wait for the end sees it go all the same.
  await home.phone({ facility: 'LockKit', delay: 1500 });
  const found = page.waitForResponse((reply) => reply.request().postDataJSON()?.intent === 2);
  await press(page, 'Delete');
  await found;
  await press(page, 'Close');
  await expect(page.getByText('No fingerprints added yet')).toBeVisible();
  await home.phone({ facility: 'LockKit', delay: 0 });

  await press(page, 'Back');
  await press(page, 'Key Cards');
  await press(page, 'Add');
  await press(page, 'Next');
  await expect(page.getByText('Tap the new Key Card on the sensor')).toBeVisible();
  await home.faults({ path: 'userdevices/lock/tp1', status: 500, times: 1 });
  await expect(page.getByText('(ETTFP104)')).toBeVisible();
  // It opens the lock by now: who leaves it at that must find it in the list.
  await press(page, 'Close');
  await page.getByRole('button', { name: 'My Key Card' }).waitFor();

  await press(page, 'Back');
  await press(page, 'Passcodes');
  await page.getByRole('button', { name: 'Cleaner' }).waitFor();
  await press(page, 'Back');
  await press(page, 'Close');
  await page.getByRole('switch', { name: 'Bluetooth' }).click();
  await press(page, 'Lock settings');
  await press(page, 'Passcodes');
  await home.device(FRONT_DOOR, { online: false });
  await press(page, 'Add');
  await press(page, 'Next');
  await page.getByLabel('Enter new Passcode (6-9 digits)').fill('012345');
  await press(page, 'Next');
  await expect(page.getByText('The lock is not nearby')).toBeVisible();
  expect(await asked(home, 8)).toEqual([]);
});

test('what was given up reaches no lock, and what a lock takes in keeps its name', async ({ page, home }) => {
  await open(page, 'Front Door');
  await expect(page.getByText('LOCKED', { exact: true })).toBeVisible();
  await page.getByRole('switch', { name: 'Bluetooth' }).click();
  await home.quiet();
  /** The next answer comes long after the user has left. */
  const slowly = (delay?: number) => home.faults({ path: 'userdevices/lock/tp1', delay });
  await slowly(8000);
  await press(page, 'Unlock');
  await goBack(page);
  await answer(page, 'Go Back');
  await page.getByRole('button', { name: 'Unlock', exact: true }).waitFor();
  await press(page, 'Close');
  await expect(page.locator('page-lock-lock')).toHaveCount(0);
  await slowly();

  await press(page, 'Front Door');
  await page.getByRole('switch', { name: 'Bluetooth' }).click();
  await press(page, 'Lock settings');
  await press(page, 'Passcodes');
  await press(page, 'Add');
  await press(page, 'Next');
  await page.getByLabel('Enter new Passcode (6-9 digits)').fill('012345');
  await slowly(8000);
  await press(page, 'Next');
  await press(page, 'Close');
  await expect(page.locator('app-add-passcode')).toHaveCount(0);
  await slowly();

  await press(page, 'Back');
  await press(page, 'Fingerprints');
  const enrol = async (name: string) => {
    await press(page, 'Add');
    await page.getByLabel('Fingerpirnt Name').fill(name);
    await press(page, 'Next');
    await expect(page.getByText('Start tapping on fingerprint sensor')).toBeVisible({ timeout: 15_000 });
  };
  await enrol('Guest');
  await press(page, 'Close');
  await expect(page.locator('app-add-fingerprint')).toHaveCount(0);
  // The lock goes on with the first finger, and begins with the second afterwards.
  await enrol('Me');
  await expect(page.getByRole('button', { name: 'Done' })).toBeVisible({ timeout: 15_000 });
  expect((await asked(home, 4)).map(({ fingerprintName }) => fingerprintName)).toEqual(['Guest', 'Me']);

  const reached = (await home.log()).map(({ path }) => path);
  expect(reached).not.toContain('LockKit/control');
  expect(reached).not.toContain('LockKit/createCustomPasscode');
  expect(await asked(home, 8)).toEqual([]);

  await press(page, 'Done');
  await press(page, 'Back');
  await press(page, 'Other Settings');
  await press(page, 'Set Passage Mode');
  await page.getByRole('switch', { name: 'Passage Mode' }).waitFor();
  // What the lock has taken in by then has not failed, even if the home never hears of it.
  await home.faults({ path: 'userdevices/lock/tp1', status: 500, times: 1 });
  await press(page, 'Save');
  await answer(page, 'Cancel');
  await expect(page.getByText('Success, Passage Mode set!')).toBeVisible();
});

test('settings are read from the lock and kept by it', async ({ page, home }) => {
  await open(page, 'Front Door');
  await press(page, 'Lock settings');
  const set = async (name: string) => {
    // At its icon: a row takes a tap wherever it is hit.
    await page.locator('ion-item', { hasText: 'Other Settings' }).click({ position: { x: 26, y: 28 } });
    await press(page, name);
  };
  await set('Set Passage Mode');
  await page.getByRole('switch', { name: 'Passage Mode' }).click();
  await page.getByRole('switch', { name: 'All Hours in Day' }).click();
  await page.getByRole('checkbox', { name: 'Sunday' }).click();
  await page.getByRole('checkbox', { name: 'Tuesday' }).click();
  await press(page, 'Save');
  await expect(page.getByText('Success, Passage Mode set!')).toBeVisible();
  expect(await asked(home, 22)).toMatchObject([
    { passageMode: 1, isAllDay: 1, startDate: 0, endDate: 0, weekDays: [2, 7], type: 2 },
  ]);

  // Who doesn't wait for the end comes back to the lock, and stays there.
  await set('Set Passage Mode');
  await page.getByRole('switch', { name: 'Passage Mode' }).waitFor();
  await expect(page.getByText('Success, Passage Mode set!')).toHaveCount(0);
  await home.faults({ path: 'userdevices/lock/tp1', delay: 5000, times: 1 });
  await press(page, 'Save');
  await press(page, 'Close');
  await expect(page.locator('page-passage-mode')).toHaveCount(0);

  await set('Admin Passcode');
  const passcode = page.getByLabel('Enter new Passcode (6-9 digits)');
  await passcode.waitFor();
  // What is told meanwhile lies on top, and doesn't catch the back button.
  await expect(page.getByText('Success, Passage Mode set!')).toBeVisible();
  await goBack(page);
  await expect(passcode).toHaveCount(0);
  await set('Admin Passcode');
  await passcode.fill('7654321');
  await press(page, 'Next');
  await page.getByRole('button', { name: 'Done' }).waitFor();
  await goBack(page);
  await expect(page.locator('app-admin-passcode')).toHaveCount(0);
  await set('Admin Passcode');
  await expect(passcode).toHaveValue('7654321');
  // Until it has fully opened, the other "Close" below it counts as the last.
  await page.locator('app-admin-passcode').getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('app-admin-passcode')).toHaveCount(0);

  await set('Remote Unlock');
  const remote = page.getByRole('switch', { name: 'Remote Unlock' });
  await expect(remote).toBeChecked();
  await remote.click();
  // The lock has new keys by now, which nobody else has.
  await home.faults({ path: 'userdevices/lock/tp1', status: 500, times: 1 });
  await press(page, 'Save');
  await expect(page.getByText('Success, Remote Unlock set!')).toBeVisible();
  await answer(page, 'Retry');
  await expect.poll(async () => (await asked(home, 24)).length).toBeGreaterThan(1);
  await expect(page.locator('page-remote-unlock')).toHaveCount(0);
  await press(page, 'Close');
  await press(page, 'Unlock');
  await expect(page.getByText('(ETGO102)')).toBeVisible();
  await press(page, 'Go To Settings');
  await expect(remote).not.toBeChecked();
});
