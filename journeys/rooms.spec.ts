import type { Page } from '@playwright/test';
import type { LogEntry } from '../simulator/log';
import { expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

/** In the living room: a light and a lamp, both off. */
const LIVING_ROOM = '5ccf7f000001';
/** In the bedroom, where another device is on too: a fan that is on. */
const BEDROOM = '5ccf7f000011';
/** In no room: a light that is on, and two switches that are off. */
const PORCH = '5ccf7f000061';

const room = (page: Page, name: string) => page.locator('room-box').filter({ hasText: name });
const count = (page: Page, name: string) => room(page, name).locator('strong');
const toggle = (page: Page, name: string) => page.getByRole('switch', { name });

async function openRooms(page: Page) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect(count(page, 'Living Room')).toHaveText('2');
}

async function switchOff(page: Page, name: string) {
  await page.getByRole('button', { name: `Switch Off ${name}` }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Switch Off' }).click();
}

const lanCommands = async (home: SimulatedHome) =>
  (await home.log())
    .filter(({ kind, method }: LogEntry) => kind === 'lan' && method === 'POST')
    .map(({ device, body }) => `${device} ${body}`);

test('each room tells how much is on in it, as its devices report it', async ({ page, home }) => {
  await openRooms(page);
  await expect(page.locator('room-box .name')).toHaveText([
    'Living Room',
    'Bedroom',
    'Kitchen',
    'Bathroom',
    'Study',
    'Garage',
    'Guest Room',
  ]);
  await home.device(LIVING_ROOM, { report: { relays: [1, 1] } });
  await expect(count(page, 'Living Room')).toHaveText('4');

  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  await toggle(page, 'Ceiling Light').click();
  await expect(toggle(page, 'Ceiling Light')).not.toBeChecked();
  await page.goBack();
  await expect(count(page, 'Living Room')).toHaveText('3');

  // Then the rooms are there before the devices.
  await page.reload();
  await page.getByRole('button', { name: 'Group Control' }).click();
  await expect(page).toHaveURL(/GroupControlPage$/);
});

test('a switch in no room is driven through the cloud, or on the spot if the user wants it so', async ({
  page,
  home,
}) => {
  await openRooms(page);
  const porch = toggle(page, 'Porch Light');
  await expect(porch).toBeChecked();
  await porch.click();
  await expect(porch).not.toBeChecked();
  await expect(porch).toHaveAttribute('aria-busy', 'false');
  expect(await home.count('POST deviceevents/switch', 200)).toBe(1);
  await home.device(PORCH, { report: { relays: [1, 1, 0] } });
  await expect(porch).toBeChecked();
  await expect(toggle(page, 'Garden Lights')).toBeChecked();

  const override = page.getByRole('button', { name: 'Control switches using Local Network?' });
  await override.click();
  await page.getByRole('button', { name: 'Okay' }).click();
  await expect(override).toHaveAttribute('aria-pressed', 'true');
  const hasAnswered = async () => (await home.log()).some(({ device, status }) => device === PORCH && status);
  await expect.poll(hasAnswered).toBe(true);
  await porch.click();
  await expect(porch).not.toBeChecked();
  await expect.poll(() => lanCommands(home)).toEqual([`${PORCH} key=1&value=0`]);
  await expect.poll(() => home.count('POST deviceevents/offline_sync', 200)).toBe(1);
  expect(await home.count('POST deviceevents/switch')).toBe(1);
});

test('a device that nothing reaches is told as such, shown as it was, and found again', async ({
  page,
  home,
}) => {
  await openRooms(page);
  await home.device(PORCH, { lan: false, online: false });
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.getByRole('tab', { name: 'Devices' }).click();
  await toggle(page, 'Porch Light').click();
  await expect(page.getByRole('alertdialog')).toContainText('Unable to Communicate');
  await page.getByRole('button', { name: 'Okay' }).click();
  await expect(toggle(page, 'Porch Light')).toBeChecked();

  await home.device(PORCH, { lan: true });
  await toggle(page, 'Porch Light').click();
  await expect(toggle(page, 'Porch Light')).not.toBeChecked();
});

test('a whole room is switched off, and what stays on is told', async ({ page, home }) => {
  await openRooms(page);
  await switchOff(page, 'Living Room');
  await expect(count(page, 'Living Room')).toHaveText('0');
  await expect(page.getByRole('button', { name: 'Switch Off Living Room' })).toBeDisabled();

  await home.faults({ path: 'deviceevents/turnoff_room', status: 424, times: 1 });
  await switchOff(page, 'Bedroom');
  await expect(page.getByRole('alertdialog')).toContainText('Turned Off Only Reachable Devices');
  await page.getByRole('button', { name: 'Okay' }).click();
  await expect(count(page, 'Bedroom')).toHaveText('2');
});

test('a locked room opens only after it was unlocked', async ({ page, home }) => {
  await openRooms(page);
  const alert = page.getByRole('alertdialog');
  const lock = async () => {
    await page.getByRole('button', { name: 'Lock Study' }).click();
    await alert.getByRole('button', { name: 'Lock' }).click();
  };
  await home.faults({ path: 'rooms/set_away', status: 500, times: 1 });
  await lock();
  await expect(alert).toContainText('Error');
  await alert.getByRole('button', { name: 'Okay' }).click();
  await lock();

  await page.getByRole('button', { name: 'Locked Study' }).click();
  await expect(alert).toContainText('Unlock Room?');
  await alert.getByRole('button', { name: 'Unlock' }).click();
  await expect(page.getByRole('button', { name: 'Lock Study' })).toBeVisible();
  await expect(page).toHaveURL(/\/app\/rooms$/);
  await page.getByRole('button', { name: 'Study', exact: true }).click();
  await expect(page).toHaveURL(/SwitchesInRoomPage$/);
});

test('what another phone does with the rooms holds', async ({ page, home }) => {
  await openRooms(page);
  const ask = await otherPhone(page);
  const [{ _id: home_id }] = await ask('homes/myhomes');
  const { rooms } = await ask(`rooms/myrooms?home=${home_id}`);
  await ask('rooms/myroom', { room: rooms[3]._id, name: 'Spa' });
  await home.phone({ facility: 'App', event: 'resume' });
  await expect(room(page, 'Spa')).toBeVisible();
  const list = rooms.map(({ _id }: { _id: string }, at: number) => ({ apl_id: _id, indexAt: 7 - at }));
  await ask('deviceevents/update_apl_position', { type: 'room', home_id, list });
  await page.getByRole('button', { name: 'Reorder Rooms' }).click();
  await expect(page.locator('page-swtiches-reorder-list ion-item').first()).toHaveText('Guest Room');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('page-swtiches-reorder-list')).toHaveCount(0);
  await expect(page.locator('room-box .name').first()).toHaveText('Guest Room');

  await ask('rooms/myroom/delete', { room: rooms[0]._id });
  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await expect(page).toHaveURL(/\/app\/rooms$/);
  await expect(room(page, 'Living Room')).toHaveCount(0);
});

test('an order holds although the phone slept before it was saved', async ({ page, home }) => {
  await openRooms(page);
  const list = page.locator('page-swtiches-reorder-list');
  const sendDown = async (kind: string, name: string) => {
    await page.getByRole('button', { name: `Reorder ${kind}` }).click();
    await list.getByRole('button', { name }).press('ArrowDown');
    await home.phone({ facility: 'App', event: 'resume' });
    await home.quiet();
    await list.getByRole('button', { name: 'Save' }).click();
    await expect(list).toHaveCount(0);
  };
  await sendDown('Rooms', 'Living Room');
  await expect(page.locator('room-box .name').first()).toHaveText('Bedroom');

  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  await page.waitForURL(/SwitchesInRoomPage$/);
  await sendDown('Switches', 'Ceiling Light');
  const sent = (await home.log()).filter(({ path }) => path?.endsWith('update_apl_position')).at(-1);
  expect(sent?.body).toMatchObject([0, 1, 2, 3, 4, 5].map((indexAt) => ({ indexAt })));
});

test('without the backend the rooms stay, switches are driven on the spot, and all is told later', async ({
  page,
  home,
}) => {
  await openRooms(page);
  const livingRoom = page.getByRole('button', { name: 'Living Room', exact: true });
  await livingRoom.click();
  await expect(toggle(page, 'Ceiling Light')).toBeVisible();
  await home.faults({ path: '*', drop: true });
  await home.broker(false);
  await page.goBack();
  await page.getByRole('button', { name: 'Go to Offline Mode' }).click();
  await page.waitForURL(/\/app\/home$/);
  // The former tabs go when the new ones have come.
  await expect(page.locator('ion-tabs')).toHaveCount(1);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect(page.locator('room-box')).toHaveCount(7);
  await toggle(page, 'Porch Light').click();
  await expect(toggle(page, 'Porch Light')).not.toBeChecked();
  // A camera shows its picture at once: nobody could say who may see it.
  const camerasRead = await home.count('GET camera');
  await page.locator('ip-camera').getByRole('button', { name: 'Driveway' }).click();
  await expect.poll(async () => JSON.stringify(await home.log())).toContain('StreamPlayer/play');
  expect(await home.count('GET camera')).toBe(camerasRead);
  await livingRoom.click();
  await toggle(page, 'Ceiling Light').click();
  await expect(toggle(page, 'Ceiling Light')).toBeChecked();
  await page.goBack();
  await expect(count(page, 'Living Room')).toHaveText('3');
  const commands = [`${PORCH} key=1&value=0`, `${LIVING_ROOM} key=1&value=1`];
  expect(await lanCommands(home)).toEqual(commands);
  await switchOff(page, 'Living Room');
  await expect(count(page, 'Living Room')).toHaveText('0');
  await home.device(BEDROOM, { lan: false });
  await switchOff(page, 'Bedroom');
  await expect(page.getByRole('alertdialog')).toContainText('Turned Off Only Reachable Devices');
  await page.getByRole('button', { name: 'Okay' }).click();
  await expect(count(page, 'Bedroom')).toHaveText('1');

  const goOnline = page.getByRole('button', { name: 'GO ONLINE' });
  const lost = () => home.count('GET ping', 0);
  const before = await lost();
  await goOnline.click();
  await expect.poll(lost).toBeGreaterThan(before);
  await expect(goOnline).toBeEnabled();
  await home.faults({ path: '*' });
  await goOnline.click();
  await expect(page.getByText('App is back Online!')).toBeVisible();
  await expect(goOnline).toHaveCount(0);
  await expect.poll(() => home.count('POST deviceevents/offline_sync', 200)).toBe(1);
});

test('a home without anything says how to begin, once that is known', async ({ page, home }) => {
  const send = await otherPhone(page, 'new@example.com');
  const { home: made } = await send('homes/new', { display_name: 'New Place' });
  await signIn(page, 'new@example.com');
  await home.faults({ path: 'rooms/home_rooms', status: 500, times: 1 });
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await expect(page.getByText('Your rooms could not be loaded')).toBeVisible();
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByText('No Switches added yet!')).toBeVisible();
  await page.getByRole('button', { name: 'Settings' }).click();
  await expect(page).toHaveURL(/\/app\/settings$/);

  // A camera may be all there is.
  await send('camera/new', { home_id: made._id, name: 'Porch Camera', url: '192.168.1.64' });
  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect(page.getByRole('button', { name: 'Porch Camera' })).toBeVisible();
});

test('the list stands where it was left, whatever was opened from it before', async ({ page }) => {
  await openRooms(page);
  const lamp = page.getByRole('button', { name: 'Go To Settings: Garden Lights' });
  for (const opened of [page.getByRole('button', { name: 'Living Room', exact: true }), lamp]) {
    await opened.tap();
    await page.locator('.can-go-back').getByRole('button', { name: 'back' }).tap();
    await expect(page.locator('.can-go-back')).toHaveCount(0);
  }
  await expect(lamp).toBeInViewport();
  await expect(lamp).toBeFocused();
});
