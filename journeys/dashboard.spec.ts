import type { Locator, Page } from '@playwright/test';
import { expect, goBack, otherPhone, signIn, test } from './fixtures';

const BOARD = '5ccf7f000001';

const tile = (page: Page, name: string) => page.getByRole('switch', { name });
const close = (page: Page) => page.getByRole('button', { name: 'Close' }).click();

/** A finger that lies on a tile until its menu is there. Lifted, it taps what has come under it; a mouse doesn't. */
async function hold(page: Page, held: Locator) {
  const { x, y } = (await held.boundingBox())!;
  const phone = await page.context().newCDPSession(page);
  const touchPoints = [{ x: x + 20, y: y + 20 }];
  await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await page.getByRole('button', { name: 'Create Timer' }).click({ trial: true });
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('shortcuts come and go with their ticks, and do what they stand for', async ({ page, home }) => {
  await signIn(page);
  await expect(tile(page, 'Television')).toBeVisible();
  // Another phone takes one away meanwhile.
  const ask = await otherPhone(page);
  const [{ _id }] = await ask('homes/myhomes');
  const [ceiling] = await ask(`usershortcuts?home=${_id}`);
  await ask('usershortcuts/delete', { id: ceiling._id });
  await page.getByRole('button', { name: 'Add: Switch Shortcuts' }).click();
  await expect(page.getByRole('checkbox', { name: 'Ceiling Light' })).not.toBeChecked();
  await page.getByRole('checkbox', { name: 'Wall Lights' }).click();
  const television = page.getByRole('checkbox', { name: 'Television' });
  await home.faults({ path: 'usershortcuts/delete', delay: 1000 });
  await television.click();
  // What is tapped while that is under way counts too.
  await television.dispatchEvent('click');
  await expect.poll(() => home.count('POST usershortcuts/new', 200)).toBe(2);
  await expect(television).toBeChecked();
  await television.click();
  await close(page);
  await expect(tile(page, 'Television')).toHaveCount(0);
  await tile(page, 'Wall Lights').click();
  await expect(tile(page, 'Wall Lights')).toBeChecked();

  await page.getByRole('button', { name: 'Add: Scene Shortcuts' }).click();
  await page.getByRole('checkbox', { name: 'Movie Time' }).click();
  await close(page);
  await page.getByRole('button', { name: 'Movie Time' }).click();
  await expect.poll(() => home.count('POST scenes/trigger', 200)).toBe(1);

  await page.getByRole('button', { name: 'Add: Remote Shortcuts' }).click();
  await page.getByRole('listitem').filter({ hasText: 'Living Room TV' }).click();
  await page.getByRole('checkbox', { name: 'MUTE' }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goBack();
  await page.getByRole('button', { name: 'MUTE Living Room TV' }).click();
  await expect.poll(() => home.count('POST deviceevents/ircustom', 200)).toBe(1);
});

test('a switch that the cloud has lost is switched on the spot, and one that is gone says so', async ({
  page,
  home,
}) => {
  await signIn(page);
  const lamp = tile(page, 'Ceiling Light');
  await expect(lamp).not.toHaveClass(/unreachable/);
  await home.device(BOARD, { online: false });
  await expect(lamp).toHaveClass(/unreachable/);
  await lamp.click();
  await expect(lamp).toBeChecked();
  expect(await home.count('POST deviceevents/switch')).toBe(0);

  await home.device(BOARD, { lan: false });
  // Once as the device was just there, and once more as it is known to be gone.
  for (const text of ['connect the device and phone in same network', 'is connected to the internet']) {
    await lamp.click();
    await expect(page.getByRole('alertdialog')).toContainText(text);
    await page.getByRole('button', { name: 'Okay' }).click();
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await expect(lamp).toBeChecked();
  }
});

test('a switch that is held offers a timer, and to call it off', async ({ page }) => {
  await signIn(page);
  const lamp = tile(page, 'Ceiling Light');
  await hold(page, lamp);
  await page.getByRole('button', { name: 'Create Timer' }).click();
  await page.getByRole('button', { name: 'Create', exact: true }).click();
  await expect(lamp).not.toBeChecked();
  await lamp.click({ delay: 1100 });
  await page.getByRole('button', { name: /^Cancel Timer \(\d+ minutes left\)/ }).click();
  await expect(page.getByText('Timer Cancelled')).toBeVisible();

  // Its settings know the device as the backend does.
  await lamp.click({ delay: 1100 });
  await page.getByRole('button', { name: 'Settings', exact: true }).click();
  await page.getByRole('heading', { name: 'Create Timer' }).click();
  await page.getByRole('button', { name: 'Create', exact: true }).click();
  await expect(page.getByText(/^Cancel Timer/)).toBeVisible();

  await page.getByRole('tab', { name: 'Home' }).click();
  await tile(page, 'Television').click({ delay: 1100 });
  await page.getByRole('button', { name: 'Settings', exact: true }).click();
  await expect(page.getByText('Television Settings')).toBeVisible();
  // Once left, they aren't in the way of the other tab.
  await page.getByRole('button', { name: 'back' }).click();
  await expect(tile(page, 'Television')).toBeVisible();
  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect(page.getByRole('button', { name: 'Living Room', exact: true })).toBeVisible();
});

test('the home is locked and unlocked, and tells what it used and measures', async ({ page, home }) => {
  await page.goto('/?as=ios');
  await signIn(page);
  await expect(page.getByText(/\d units/)).toBeVisible();
  await page.getByRole('button', { name: /Humidity Living Room/ }).click();
  await expect(page.getByText(/The Humidity in Living Room \(device - IR Blaster\).*reported/)).toBeVisible();
  await page.getByRole('button', { name: 'Okay' }).click();

  // A night may pass while the app sleeps. An iPhone reads the devices anew, which may take its time.
  await home.faults({ path: 'userdevices/mydevices', delay: 30_000, times: 1 });
  await home.faults({ path: 'userdevices/new_energy_data', body: [{ _id: 6, avg_energy: 4_500_000 }] });
  await home.faults({ path: 'notifications/get_unseen_notif_count', body: 9 });
  await home.phone({ facility: 'App', event: 'resume' });
  await expect(page.getByText('1.25 units')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Notifications: 9' })).toBeVisible();

  await page.getByRole('button', { name: 'Lock Home' }).click();
  await page.getByRole('button', { name: 'Lock', exact: true }).click();
  const unlock = page.getByRole('button', { name: 'Unlock Home' });
  await expect(unlock).toBeVisible();
  // It stays locked, although the home can't be read at first.
  await home.faults({ path: 'homes/myhomes', status: 500, times: 1 });
  await page.reload();
  await home.faults({ path: 'homes/trigger_away_mode', status: 500, times: 1 });
  await unlock.click();
  await page.getByRole('button', { name: 'Okay' }).click();
  await unlock.click();
  await expect(unlock).toHaveCount(0);
});

test("any of a provider's many channels becomes a favourite", async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  const list = page.locator('page-generic-channels-list');
  // It grows each time its end is reached.
  await list.getByRole('switch').nth(39).scrollIntoViewIfNeeded();
  await list.getByRole('switch', { name: 'English Music 3', exact: true }).click();
  await expect(page.getByText('English Music 3 added to favourites')).toBeVisible();
  await goBack(page);
  await expect(page.getByRole('button', { name: 'English Music 3' })).toBeVisible();
  // Here nothing is left to go back to: the next press leaves the app.
  await goBack(page);
  await expect.poll(() => home.log()).toContainEqual(expect.objectContaining({ path: 'App/minimizeApp' }));
});
