import type { Page } from '@playwright/test';
import { idOf } from '../simulator/ids';
import { expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const list = (page: Page) => page.locator('page-sboard-list');
const hub = (page: Page) => page.locator('page-switch-board-display');
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const goBack = (page: Page, screen: string) =>
  page.locator(screen).getByRole('button', { name: 'back' }).click();

/** Closes an alert by one of its buttons. */
async function answer(page: Page, title: string, button = 'Okay') {
  const alert = page.getByRole('alertdialog', { name: title });
  await alert.getByRole('button', { name: button, exact: true }).click();
  await expect(alert).toBeHidden();
}

async function openList(page: Page) {
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.locator('page-profile').getByText('Devices', { exact: true }).click();
  await expect(list(page).getByText('All Registered Devices Green Villa')).toBeVisible();
}

async function openDevice(page: Page, name: string) {
  await list(page).getByText(name, { exact: true }).click();
  await expect(hub(page).getByText('2.4.1')).toBeVisible();
}

const detail = (page: Page, name: string) =>
  hub(page).getByRole('listitem').or(hub(page).locator('ion-item')).filter({ hasText: name }).first();

async function bodyOf(home: SimulatedHome, path: string) {
  return (await home.log()).findLast((entry) => entry.method === 'POST' && entry.path?.endsWith(path))?.body;
}

test('a device gets another room and another name, and keeps what another phone gave it', async ({
  page,
  home,
}) => {
  const id = idOf('registration', '5ccf7f000002');
  const other = await otherPhone(page);
  await signIn(page);
  await openList(page);
  await openDevice(page, 'TV Wall');
  await press(page, 'Edit');
  await expect(page.getByRole('button', { name: 'Update Details' })).toBeDisabled();
  await other('userdevices/userdevice', { id, device_name: 'Media Wall' });
  await page.locator('page-switch-board-edit ion-select').click();
  await expect(page.getByRole('radio', { name: 'None' })).toBeHidden();
  await page.getByRole('radio', { name: 'Study' }).click();
  await press(page, 'Update Details');
  await expect(page.getByText('Device Edited!!')).toBeVisible();
  await expect(detail(page, 'Room')).toContainText('Study');
  await expect(detail(page, 'Device Name')).toContainText('Media Wall');
  await press(page, 'Edit');
  await page.getByLabel('Device Name').fill('Film Wall');
  await press(page, 'Update Details');
  await expect(detail(page, 'Device Name')).toContainText('Film Wall');
  expect(await bodyOf(home, 'userdevices/userdevice')).toEqual({ id, device_name: 'Film Wall' });

  await goBack(page, 'page-switch-board-display');
  await expect(list(page).getByText('TV Wall')).toBeHidden();
  await list(page).getByRole('button', { name: 'Study', expanded: false }).click();
  await expect(list(page).getByText('Film Wall')).toBeVisible();
});

test('a sensor is told to its slot, once the device confirms it', async ({ page, home }) => {
  const sensors = page.locator('page-sensor-config2');
  await signIn(page);
  await openList(page);
  await openDevice(page, 'Garden Sensors');
  await hub(page).getByText('Configure Sensors').click();
  await sensors.locator('ion-select').first().click();
  await page.getByRole('radio', { name: 'Gas' }).click();
  // Somebody else changes another setting.
  await home.device('5ccf7f00006a', { report: { ev: { name: 'CFG_RCVD', val: '1' } }, delay: 1000 });
  await home.quiet();
  await press(page, 'Configure');
  // Another device that takes its settings says nothing of this one.
  await home.device('5ccf7f000042', { report: { ev: { name: 'CFG_RCVD', val: '1' } } });
  await expect(sensors.getByText('Configuring, Please wait')).toBeVisible();
  await answer(page, 'Success');
  expect(await bodyOf(home, 'deviceevents/config')).toMatchObject({ config: { S1P: 1, S1T: 3, S2P: 0 } });

  await hub(page).getByText('Configure Sensors').click();
  await expect(sensors.locator('ion-select').first()).toContainText('Gas');
  await sensors.locator('ion-select').first().click();
  await page.getByRole('radio', { name: 'None' }).click();
  await home.device('5ccf7f00006a', { delay: 5000 });
  await press(page, 'Configure');
  await press(page, 'Close');
  await answer(page, 'Success');
  await hub(page).getByText('Configure Sensors').click();
  await expect(sensors.locator('ion-select').first()).toContainText('None');
  await press(page, 'Close');
  await home.device('5ccf7f00006a', { online: false });
  await hub(page).getByText('Configure Sensors').click();
  await answer(page, 'Device not Connected');
});

test('a phone number is let in by a text message to the device', async ({ page, home }) => {
  await signIn(page);
  await openList(page);
  await openDevice(page, 'Farm Motor');
  await hub(page).getByText('Manage SMS Access').click();
  await press(page, 'Add User');
  await press(page, 'Okay');
  await expect(page.getByText('Invalid Phone number entered')).toBeVisible();
  // The new question comes while the old one goes.
  await expect(page.getByRole('alertdialog')).toHaveCount(1);
  await page.getByPlaceholder('Phone Number to Add').fill('0981230001');
  await answer(page, 'Phone Number');
  await answer(page, 'Send SMS??', 'Send SMS');
  await answer(page, 'Success');
  const messages = (await home.log()).filter(({ path }) => path === 'Sms/send');
  expect(messages.map(({ body }) => body)).toMatchObject([
    { number: '+919812300064', text: 'ADD 0427 0981230001' },
  ]);

  await home.phone({ facility: 'Sms', refuse: 'No messaging app' });
  await press(page, 'List Users');
  await answer(page, 'Send SMS??', 'Send SMS');
  await expect(page.getByRole('alertdialog', { name: 'Error' })).toContainText('No messaging app');
});

async function remove(page: Page, button = 'Delete') {
  await press(page, 'Delete Device');
  await answer(page, 'Are You Sure?', button);
}

/** Finds the device gone, and gives what the backend was told of it. */
async function findDeleted(page: Page, home: SimulatedHome, name: string) {
  await expect(page.getByText('Deleted Successfully!')).toBeVisible();
  await openList(page);
  await expect(list(page).getByText(name, { exact: true })).toBeHidden();
  return bodyOf(home, 'userdevices/userdevice/delete');
}

test('a lock is deleted once it was reset, which needs it near', async ({ page, home }) => {
  await signIn(page);
  await openList(page);
  await openDevice(page, 'Front Door');
  await home.device('c4d36a000065', { online: false });
  await remove(page);
  await answer(page, 'Turn on Bluetooth');
  expect(await home.count('POST userdevices/userdevice/delete')).toBe(0);

  await home.device('c4d36a000065', { online: true });
  await home.faults({ path: 'userdevices/userdevice/delete', status: 500, times: 1 });
  await remove(page);
  await answer(page, 'Internal Server Error');
  // A lock takes no second reset.
  await home.device('c4d36a000065', { online: false });
  await page.goto('/');
  await openList(page);
  await openDevice(page, 'Front Door');
  await remove(page);
  expect(await findDeleted(page, home, 'Front Door')).toEqual({ id: expect.any(String), lockId: 0x65 });
  expect(await bodyOf(home, 'lock/tp1/log')).toEqual({ event: 23, qd_id: 'c4d36a000065' });
});

test('a gateway stays until its vendor and the backend let it go', async ({ page, home }) => {
  await signIn(page);
  await openList(page);
  await openDevice(page, 'Door Gateway');
  await remove(page, 'Cancel');
  for (const path of ['userdevices/gateway/tp1', 'userdevices/userdevice/delete']) {
    await home.faults({ path, status: 409, body: { message: 'It is in use' }, times: 1 });
    await remove(page);
    await answer(page, 'Conflict');
  }
  expect(await home.count('POST userdevices/userdevice/delete')).toBe(1);

  await remove(page);
  const body = await findDeleted(page, home, 'Door Gateway');
  expect(body).toEqual({ id: expect.any(String), gatewayId: 70_001 });
});

test("a partner's doorbell is renamed, set and removed in the partner cloud first", async ({
  page,
  home,
}) => {
  await signIn(page);
  await openList(page);
  await openDevice(page, 'Balcony Doorbell');
  await expect(detail(page, 'Power Source')).toContainText('Battery');
  await press(page, 'Edit');
  await page.getByLabel('Device Name').fill('Balcony Bell');
  await home.phone({ facility: 'PartnerCloud', refuse: true });
  const refusal = page.waitForResponse((response) => response.status() === 403);
  await press(page, 'Update Details');
  await refusal;
  await expect(page.getByRole('button', { name: 'Update Details' })).not.toHaveAttribute('aria-busy');
  expect(await home.count('POST userdevices/userdevice')).toBe(0);
  await home.phone({ facility: 'PartnerCloud', refuse: false });
  await press(page, 'Update Details');
  await expect(detail(page, 'Device Name')).toContainText('Balcony Bell');

  const flip = page.getByRole('switch', { name: 'Flip Screen' });
  await hub(page).getByText('Additional Settings').click();
  await flip.click();
  await expect.poll(async () => JSON.stringify(await home.log())).toContain('{\\"103\\":true}');
  await press(page, 'Close');
  await hub(page).getByText('Additional Settings').click();
  await expect(flip).toBeChecked();
  await press(page, 'Close');

  await home.faults({ path: 'userdevices/userdevice/delete', status: 500, times: 1 });
  await remove(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  // The partner cloud has let it go, which nobody remembers.
  await goBack(page, 'page-switch-board-display');
  await list(page).getByText('Balcony Bell', { exact: true }).click();
  await remove(page);
  await findDeleted(page, home, 'Balcony Bell');
});
