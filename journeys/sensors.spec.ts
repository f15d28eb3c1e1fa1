import type { Page } from '@playwright/test';
import { idOf } from '../simulator/ids';
import { expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const DOOR = '5ccf7f000069';
const MOTOR = '5ccf7f000064';
const yesterday = () => new Date(Date.now() - 24 * 3_600_000).toISOString().slice(0, 10);

async function openDevice(page: Page, name: string) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.locator('special-device').filter({ hasText: name }).getByRole('button').first().click();
}

const close = (page: Page, screen: string) =>
  page.locator(screen).getByRole('button', { name: 'Close' }).click();

const last = async (home: SimulatedHome, path: string) =>
  (await home.log()).findLast((entry) => entry.path?.includes(path) && entry.method !== 'OPTIONS');

test('a door sensor tells what the door does, and of what its owners hear', async ({ page, home }) => {
  await openDevice(page, 'Main Door Sensor');
  const sensor = page.locator('page-sensor');
  await expect(sensor.getByText('Door is last closed')).toBeVisible();
  // What a sensor says while the phone sleeps, only the backend has heard.
  await home.device(DOOR, { online: false });
  await home.quiet();
  await home.broker(false);
  await home.device(DOOR, { report: { sns: { door: [{ v: 0 }] } } });
  await home.broker(true);
  await expect(sensor.getByText('Door is last opened')).toBeVisible();
  await home.device(DOOR, { report: { sns: { door: [{ v: 1 }], bat: [{ v: 12 }] } } });
  await expect(sensor.getByText('Door is last closed')).toBeVisible();
  await expect(sensor.getByText('12%')).toBeVisible();

  await sensor.getByRole('button', { name: 'Notification Settings' }).click();
  const opened = sensor.getByRole('switch', { name: 'When door is opened' });
  await expect(opened).not.toBeChecked();
  await home.faults({ path: 'userdevices/userdevice', status: 500, times: 1 });
  await opened.click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await expect(opened).not.toBeChecked();
  const other = await otherPhone(page);
  const id = idOf('registration', DOOR);
  const { notif } = await other(`userdevices/device?userdevice=${id}`);
  await other('userdevices/userdevice', { id, notif: [...notif.slice(0, 2), { ...notif[2], a: false }] });
  await opened.click();
  await expect(sensor.getByRole('switch', { name: 'When Battery is low' })).not.toBeChecked();
  await expect(opened).toBeChecked();
  await expect
    .poll(async () => (await last(home, 'userdevices/userdevice'))?.body)
    .toMatchObject({ notif: [{ k: 'door', v: 0, a: true }, { a: true }, { k: 'bat', a: false }] });

  await close(page, 'page-sensor');
  // On a phone that lies on its side a modal still leaves nothing beside it to tap.
  await page.setViewportSize({ width: 844, height: 390 });
  await sensor.getByRole('button', { name: 'Door Sensor Stats' }).click();
  const stats = page.locator('page-sensor-stats');
  await stats.getByLabel('Date').fill(yesterday());
  await expect(stats.getByRole('row', { name: 'Opened' }).first()).toBeVisible();
  await close(page, 'page-sensor-stats');
  await expect(stats).toBeHidden();
});

test('a gas sensor takes the heat alarm that is typed', async ({ page, home }) => {
  await openDevice(page, 'Gas Store Sensor');
  const sensor = page.locator('page-sensor');
  const settings = sensor.getByRole('button', { name: 'Gas Settings' });
  const alarm = sensor.getByRole('spinbutton');
  await settings.click();
  await alarm.fill('45');
  await close(page, 'page-sensor');
  await expect.poll(async () => (await last(home, 'toggle_feature'))?.path).toContain('action=45&');
  await settings.click();
  await alarm.fill('500');
  await alarm.press('Enter');
  await expect(alarm).toHaveValue('45');
});

test('a motor shows how it is, and takes a message when nothing else reaches it', async ({ page, home }) => {
  await openDevice(page, 'Farm Motor');
  const motor = page.locator('page-motor-switches');
  await expect(motor.getByText('Turned On')).toBeVisible();
  await motor.getByRole('button', { name: 'OFF', exact: true }).click();
  await expect(motor.getByText('Turned Off')).toBeVisible();
  await home.broker(false);
  await home.device(MOTOR, { report: { HS: 4, AP: 0 } });
  await home.broker(true);
  await expect(motor.getByText('Dry Run')).toBeVisible();
  await expect(motor.getByText('Offline')).toBeVisible();

  await home.device(MOTOR, { online: false });
  await expect(motor.getByRole('img', { name: 'Unable to Communicate' })).toBeVisible();
  await motor.getByRole('button', { name: 'ON', exact: true }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Turn On' }).click();
  await expect.poll(async () => JSON.stringify(await home.log())).toContain('"R 1"');
  await expect(motor.getByText('Turned Off')).toBeVisible();
});

test('energy is shown month by month, and can be estimated', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('button', { name: "Today's Power Consumption" }).click();
  const stats = page.locator('page-power-stats');
  const months = stats.locator('ion-segment-button');
  await expect(months).toHaveCount(3);
  await months.last().click();
  const name = (await months.last().innerText()).trim();
  await expect(stats.getByText(`Total Energy consumed in ${name} is`)).toBeVisible();

  await stats.getByRole('button', { name: 'Try Estimated Energy' }).click();
  const instructions = page.locator('switch-energy-instructions');
  const estimate = instructions.getByRole('switch', { name: 'Enable Estimated Energy' });
  await home.faults({ path: 'users/me', status: 500, times: 1 });
  await estimate.click();
  await expect(page.getByText('Some error occurred')).toBeVisible();
  await expect(estimate).not.toBeChecked();
  await estimate.click();
  await expect(estimate).toBeChecked();
  await expect.poll(async () => (await last(home, 'users/me'))?.body).toEqual({ is_energy_estimated: true });
  await close(page, 'switch-energy-instructions');
  await close(page, 'page-power-stats');

  await page.getByRole('button', { name: "Today's Power Consumption" }).click();
  await expect(months).toHaveCount(3);
  await expect
    .poll(async () => (await last(home, 'new_energy_data'))?.body)
    .toMatchObject({ isEnergyEstimated: true, devices_obj: expect.any(String) });
});

test('a switch knows what hangs on it and what was done with it', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  await page
    .locator('switch-box')
    .filter({ hasText: 'Ceiling Light' })
    .getByRole('button', { name: 'Go To Settings' })
    .click();
  const settings = page.locator('page-switch-stats');
  const none = { switch_energy_details: null };
  await home.faults({ path: 'userdevices/switch_energy_details', status: 200, body: none, times: 1 });
  await settings.getByText('Estimated Energy', { exact: true }).click();
  const details = page.locator('switch-energy-details');
  await details.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(details.getByLabel('Wattage (W)')).toHaveValue('0');
  await details.getByLabel('Wattage (W)').fill('12');
  await details.getByRole('button', { name: 'Submit' }).click();
  await expect(details).toBeHidden();
  await settings.getByText('Estimated Energy', { exact: true }).click();
  await expect(details.getByLabel('Wattage (W)')).toHaveValue('12');
  await close(page, 'switch-energy-details');

  await settings.getByText('History', { exact: true }).click();
  const history = page.locator('page-switch-history');
  await expect(history.getByText('Total running hours: 3:07 hrs')).toBeVisible();
  await history.getByLabel('Date').fill(yesterday());
  await expect(history.getByRole('listitem')).toHaveCount(4);
  await expect(history.getByRole('listitem').first()).toContainText('OFF');
});

test('a curtain motor knows what was done with it', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  const curtain = page.locator('curtain-box').filter({ hasText: 'Balcony Curtain' });
  await curtain.getByRole('button', { name: 'Settings' }).click();
  await page.locator('page-switch-stats').getByText('History', { exact: true }).click();
  const history = page.locator('page-switch-history');
  await history.getByLabel('Date').fill(yesterday());
  await expect(history.getByText('POS (45%)')).toBeVisible();
});
