import type { Page } from '@playwright/test';
import { idOf } from '../simulator/ids';
import type { LogEntry } from '../simulator/log';
import { enter, expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const BOARD = '5ccf7f000001';
const TV_WALL = '5ccf7f000002';
const MESH_GATEWAY = '5ccf7f000014';
const PUMP = '5ccf7f000051';

async function openRoom(page: Page, room = 'Living Room') {
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: room, exact: true }).click();
  await page.waitForURL(/SwitchesInRoomPage$/);
}

const lamp = (page: Page, name = 'Ceiling Light') => page.getByRole('switch', { name });
const lampNames = (page: Page) =>
  page
    .locator('page-switches-in-room')
    .getByRole('switch')
    .evaluateAll((lamps) => lamps.map(({ ariaLabel }) => ariaLabel));
const alert = (page: Page) => page.getByRole('alertdialog');

/** How much the phone keeps of the rooms that were opened: each channel, and the devices of each room. */
const kept = (page: Page) =>
  page.evaluate(async () => {
    const done = <T>(asked: IDBRequest<T>) =>
      new Promise<T>((ok) => (asked.onsuccess = () => ok(asked.result)));
    let count = 0;
    for (const { name } of await indexedDB.databases()) {
      const database = await done(indexedDB.open(name!));
      const stores = [...database.objectStoreNames].map((store) =>
        database.transaction(store).objectStore(store),
      );
      const keys = (await Promise.all(stores.map((store) => done(store.getAllKeys())))).flat();
      database.close();
      count += keys.filter((key) => String(key).startsWith('switches_')).length;
    }
    return count;
  });
/** Resolves once the phone keeps the living room: a moment after it shows. */
const isKept = (page: Page) => expect.poll(() => kept(page)).toBe(7);

/** The roads that commands took, in order: the last part of each path. What was lost on its way has taken none. */
const roads = async (home: SimulatedHome) =>
  (await home.log()).flatMap(({ kind, method, status, path = '' }: LogEntry) => {
    const isCommand = method === 'POST' && status !== 0 && /deviceevents\/|^\/api\/switch/.test(path);
    return isCommand || path.startsWith('BleMesh/send')
      ? [`${kind} ${path.split('?')[0].split('/').at(-1)}`]
      : [];
  });

test('a lamp shows what it does, whoever switched it', async ({ page, browser, baseURL, home }) => {
  await signIn(page);
  await openRoom(page);
  const other = await browser.newPage({ baseURL });
  await signIn(other, 'member@example.com');
  await openRoom(other);

  await lamp(page).click();
  await expect(lamp(page)).toBeChecked();
  await expect(lamp(other)).toBeChecked();
  expect(await roads(home)).toEqual(['request switch']);

  await lamp(other).click();
  await expect(lamp(page)).not.toBeChecked();

  await home.device(BOARD, { report: { relays: [1, 1] } });
  for (const phone of [page, other]) {
    await expect(lamp(phone)).toBeChecked();
    await expect(lamp(phone, 'Floor Lamp')).toBeChecked();
  }
  await other.close();
});

test('a lamp that the cloud has lost is switched on the spot, and the backend hears of it', async ({
  page,
  home,
}) => {
  await signIn(page);
  await openRoom(page);
  await home.device(BOARD, { online: false });
  await lamp(page).click();
  await expect(lamp(page)).toBeChecked();
  await expect.poll(() => roads(home)).toEqual(['lan switch', 'request offline_sync']);
});

test('without the backend commands go on the spot, and are told once when it is back', async ({
  page,
  home,
}) => {
  await signIn(page);
  await openRoom(page);
  await expect(lamp(page)).toBeVisible();
  const names = await lampNames(page);
  await page.getByRole('button', { name: 'back' }).click();
  await isKept(page);

  await home.faults({ path: '*', drop: true });
  await page.reload();
  await openRoom(page);
  await expect.poll(() => lampNames(page)).toEqual(names);
  for (const state of [true, false]) {
    await lamp(page).click();
    await expect(lamp(page)).toBeChecked({ checked: state });
  }
  expect(await roads(home)).toEqual(['lan switch', 'lan switch']);

  // What the backend is to hear is kept a moment after it shows.
  await home.quiet();
  await home.faults({ path: '*' });
  await page.reload();
  await expect.poll(() => home.count('POST deviceevents/offline_sync', 200)).toBe(1);
  const told = (await home.log()).findLast(({ path }) => path?.includes('offline_sync'))!;
  expect(told.body).toMatchObject({ actions: [{ switch_state: 1 }, { switch_state: 0 }] });
});

test('commands that wait for the backend outlast a session that ended as they were told', async ({
  page,
  home,
}) => {
  await signIn(page);
  await openRoom(page);
  await expect(lamp(page)).toBeVisible();
  await page.getByRole('button', { name: 'back' }).click();
  await isKept(page);
  await home.faults({ path: '*', drop: true });
  await page.reload();
  await openRoom(page);
  await lamp(page).click();
  await expect(lamp(page)).toBeChecked();

  await home.quiet();
  await home.faults({ path: '*' });
  await home.expireTokens();
  await home.faults({ path: 'user/refresh_token', status: 401, delay: 4000 });
  // Refused while the refresh for other requests is under way.
  await home.faults({ path: 'deviceevents/offline_sync', delay: 2000 });
  await page.reload();
  await expect.poll(() => home.count('POST deviceevents/offline_sync', 401)).toBe(1);
  await expect(page).toHaveURL(/\/login$/);
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await home.faults({ path: 'user/refresh_token' });
  const connect = () => home.phone({ facility: 'PhoneNetwork', event: 'connect' });
  await connect();
  await home.quiet();
  await enter(page, 'owner@example.com');
  await page.waitForURL(/\/app/);
  await connect();
  await expect.poll(() => home.count('POST deviceevents/offline_sync', 200)).toBe(1);
  expect(await home.count('POST deviceevents/offline_sync', 401)).toBe(1);
});

test('a lamp of the mesh is reached through its gateway, or by Bluetooth without one', async ({
  page,
  home,
}) => {
  await signIn(page);
  await openRoom(page, 'Bedroom');
  const reading = lamp(page, 'Reading Lamp');
  await reading.click();
  await expect(reading).toBeChecked();

  await home.device(MESH_GATEWAY, { online: false });
  // The broker tells of it.
  await home.quiet();
  await reading.click();
  await expect(reading).not.toBeChecked();
  expect(await roads(home)).toEqual(['request switch', 'native sendOnOffCommand']);
});

test('a pump that is out of reach can be sent a message', async ({ page, home }) => {
  await signIn(page);
  await home.device(PUMP, { online: false });
  await openRoom(page, 'Garage');
  await page.getByRole('button', { name: 'ON', exact: true }).click();
  await expect(alert(page)).toContainText('Device is not connected, Send SMS?');
  await alert(page).getByRole('button', { name: 'Turn On' }).click();
  const sent = async () => (await home.log()).find(({ path }) => path === 'Sms/send')?.body;
  await expect.poll(sent).toMatchObject({ number: '+919812300051', text: 'R 1' });
});

test('a lamp out of reach is told as such, and found again', async ({ page, home }) => {
  await signIn(page);
  await home.device(BOARD, { online: false, lan: false });
  await openRoom(page);
  await lamp(page).click();
  await expect(alert(page)).toContainText('Unable to Communicate');
  expect(await roads(home)).toEqual([]);

  await home.device(BOARD, { online: true, lan: true });
  await alert(page).getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByText('Refreshing...')).toBeVisible();
  await lamp(page).click();
  await expect(lamp(page)).toBeChecked();
});

test('a command that is refused or slow never shows as done', async ({ page, home }) => {
  await signIn(page);
  await openRoom(page);
  await home.faults({ path: 'deviceevents/switch', status: 424, body: {}, times: 1 });
  await lamp(page).click();
  await expect(alert(page)).toContainText('Unable to Communicate');
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect(lamp(page)).not.toBeChecked();

  await home.device(BOARD, { delay: 1500 });
  await lamp(page).click();
  await expect(lamp(page)).toHaveAttribute('aria-busy', 'true');
  await lamp(page).click();
  await expect(lamp(page)).not.toBeChecked();
  await expect(lamp(page)).toBeChecked();
  // The cloud couldn't reach it, so the second one went on the spot.
  await expect.poll(() => roads(home)).toEqual(['request switch', 'lan switch', 'request offline_sync']);
});

test('a dimmer takes the level that the finger leaves it at', async ({ page, home }) => {
  await signIn(page);
  await openRoom(page);
  const level = page.getByRole('slider', { name: 'Floor Lamp' });
  await expect(level).toBeDisabled();
  await lamp(page, 'Floor Lamp').click();
  await expect(level).toBeEnabled();

  const { x, y, width, height } = (await level.boundingBox())!;
  await page.mouse.move(x + width * 0.5, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + width * 0.1, y + height / 2, { steps: 5 });
  await page.mouse.move(page.viewportSize()!.width - 5, y + height / 2, { steps: 5 });
  await page.mouse.up();
  await expect(level).toHaveAttribute('aria-valuenow', '5');

  const command = (await home.log()).filter(({ path }) => path?.endsWith('deviceevents/switch')).at(-1);
  expect(command?.body).toMatchObject({ act_type: 'regulate', dimm_value: 99 });
  // The lamp itself has told that it is there.
  await expect(lamp(page, 'Floor Lamp')).toHaveAttribute('aria-busy', 'false');
  await home.device(BOARD, { report: { dimmers: [40] } });
  await expect(level).toHaveAttribute('aria-valuenow', '2');
});

test('a curtain does what its buttons say, and goes where its slider is left', async ({ page, home }) => {
  await signIn(page);
  await openRoom(page);
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await page.getByRole('searchbox').fill('BLIND');
  await expect.poll(() => lampNames(page)).toEqual([]);

  const blinds = page.getByRole('group', { name: 'Window Blinds' });
  const position = blinds.getByRole('slider');
  await blinds.getByRole('button', { name: 'Open' }).click();
  await expect(page.getByText('Opening Curtain')).toBeVisible();
  await expect(position).toHaveAttribute('aria-valuenow', '100');

  const isLost = blinds.getByRole('img', { name: 'Unable to Communicate' });
  await home.device(TV_WALL, { online: false, lan: false });
  await expect(isLost).toBeVisible();
  await position.press('ArrowLeft');
  await alert(page).getByRole('button', { name: 'Ok' }).click();
  await expect(position).toHaveAttribute('aria-valuenow', '100');

  await home.device(TV_WALL, { online: true });
  await expect(isLost).toBeHidden();
  await position.press('ArrowLeft');
  const commands = async () =>
    (await home.log()).filter(({ path }) => path?.endsWith('deviceevents/curtain'));
  await expect.poll(async () => (await commands()).at(-1)?.body).toMatchObject({ position: 99 });

  // Nobody tells the app that the cloud has lost it.
  await home.device(TV_WALL, { lan: true });
  await page.getByRole('button', { name: 'Refresh' }).click();
  await home.quiet();
  await home.broker(false);
  await home.device(TV_WALL, { online: false });
  await blinds.getByRole('button', { name: 'Close' }).click();
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await blinds.getByRole('button', { name: 'Close' }).click();
  const onTheSpot = async () =>
    (await home.log()).filter(({ kind, path }) => kind === 'lan' && /curt/.test(path!));
  await expect.poll(onTheSpot).toHaveLength(1);
});

test('whoever uses a switch that nobody has described is asked what it is', async ({ page, home }) => {
  await signIn(page);
  await openRoom(page, 'Kitchen');
  await lamp(page, 'Switch 3').click();
  await alert(page).getByRole('button', { name: 'Select', exact: true }).click();
  await page.getByRole('searchbox').fill('fan');
  await page.getByRole('button', { name: 'Table Fans' }).click();
  await expect(page.getByText('Switch edited')).toBeVisible();

  await lamp(page, 'Switch 3').click();
  await alert(page).getByRole('textbox').fill('Exhaust Fan');
  await alert(page).getByRole('button', { name: 'Submit' }).click();
  await expect(lamp(page, 'Exhaust Fan')).toBeVisible();

  // What another phone deletes while this one sleeps is gone when it wakes.
  const grinder = page.getByRole('button', { name: 'Mixer Grinder' });
  await expect(grinder).toBeVisible();
  const ask = await otherPhone(page);
  await ask('userdevices/userdevice/delete', { id: idOf('registration', '5ccf7f000023') });
  await home.phone({ facility: 'App', event: 'resume' });
  await expect(grinder).toBeHidden();
});

test('while nobody can hear the lamps, what the backend has taken counts', async ({ page, home }) => {
  await signIn(page);
  await openRoom(page);
  await expect(lamp(page)).toBeVisible();
  await home.quiet();
  await home.broker(false);
  for (const state of [true, false]) {
    await lamp(page).click();
    await expect(lamp(page)).toBeChecked({ checked: state });
    await expect(lamp(page)).toHaveAttribute('aria-busy', 'false');
  }
  expect(await roads(home)).toEqual(['request switch', 'request switch']);
});
