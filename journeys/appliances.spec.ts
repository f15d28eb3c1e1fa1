import type { Page } from '@playwright/test';
import { expect, openAppliance, tapQuickly, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const alert = (page: Page) => page.getByRole('alertdialog');

async function bodies(home: SimulatedHome, path: string) {
  const isMeant = (entry: { method?: string; path?: string }) =>
    entry.method === 'POST' && entry.path?.endsWith(path);
  return (await home.log()).filter(isMeant).map(({ body }) => body);
}

test('a geyser heats to what its dial is set to', async ({ page, home }) => {
  const geyser = await openAppliance(page, 'Geyser', 'geyser', { GEYSER: 3 });
  const heating = geyser.getByRole('switch', { name: 'Geyser' });
  await expect(heating).not.toBeChecked();

  const dial = geyser.getByRole('slider', { name: 'TARGET TEMP' });
  const { width } = (await dial.boundingBox())!;
  await dial.click({ position: { x: width / 2, y: 8 } });
  await expect(heating).toBeChecked();
  await expect(geyser.getByText('60℃')).toBeVisible();
  // What it tells while an order is under way is of the time before.
  await home.faults({ path: 'deviceevents/cooking/session', delay: 1000, times: 1 });
  await dial.press('ArrowUp');
  await home.device('5ccf7f000032', { report: { cooking: { sess: { status: 1, t: 60, pos: 1 } } } });
  await expect(heating).toBeEnabled();
  await expect(geyser.getByText('61℃')).toBeVisible();
  // In the gap of the scale.
  await dial.click({ position: { x: width / 2, y: width - 8 } });
  await heating.click();
  await expect(heating).not.toBeChecked();
  expect(await bodies(home, 'cooking/session')).toMatchObject([
    { status: true, type: 5, cycles: [{ temp: 60, session_mode: 2 }] },
    { cycles: [{ temp: 61 }] },
    { status: false, type: 5 },
  ]);
});

test("a geyser's slider follows the geyser, and its last place is sent", async ({ page, home }) => {
  await home.device('5ccf7f000032', { report: { cooking: { sess: { status: 0, t: 60, cur_t: 52 } } } });
  const geyser = await openAppliance(page, 'Geyser', 'geyser');
  const heating = geyser.getByRole('switch', { name: 'Geyser' });
  const target = geyser.getByRole('slider', { name: 'TARGET TEMP' });
  await expect(target).toHaveAttribute('aria-valuenow', '60');
  await home.faults({ path: 'deviceevents/cooking/session', delay: 1000, times: 1 });
  await heating.click();
  await target.press('ArrowRight');
  await expect(heating).toBeEnabled();
  await expect
    .poll(() => bodies(home, 'cooking/session'))
    .toMatchObject([
      { status: true, cycles: [{ temp: 60 }] },
      { status: true, cycles: [{ temp: 65 }] },
    ]);
  await expect(geyser.getByText('27℃')).toBeVisible();
  await home.device('5ccf7f000032', { report: { cooking: { sess: { status: 1, t: 50, cur_t: 52 } } } });
  await expect(target).toHaveAttribute('aria-valuenow', '50');
});

test('a grinder runs, pauses, and tells when it is done', async ({ page, home }) => {
  const grinder = await openAppliance(page, 'Mixer Grinder', 'grinder');
  const power = grinder.getByRole('switch', { name: 'Mixer Grinder' });
  await power.click();
  await expect(grinder.getByRole('timer')).toHaveText(/00:(30:00|29:5\d)/);
  await tapQuickly(grinder.getByRole('button', { name: 'PAUSE' }));
  await expect(grinder.getByRole('button', { name: 'RESUME' })).toBeEnabled();

  await home.faults({ path: 'deviceevents/cooking/session', status: 424, body: {}, times: 1 });
  await grinder.getByRole('button', { name: 'RESUME' }).click();
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect(alert(page)).toHaveCount(0);
  await expect(grinder.getByRole('button', { name: 'RESUME' })).toBeVisible();

  // A phone that has slept hears old words first. What somebody else began meanwhile goes on.
  const say = (sess: object) => home.device('5ccf7f000023', { report: { cooking: { sess } } });
  await say({ status: 0 });
  await say({ status: 0 });
  await say({ status: 1, pos: 1, time: 5 });
  await expect(alert(page)).toContainText('Current session completed successfully');
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect(grinder.getByRole('button', { name: 'PAUSE' })).toBeVisible();
  await expect(grinder.getByRole('timer')).toHaveText('00:00:00');
  await expect(grinder.getByRole('button', { name: 'PAUSE' })).toBeHidden();
  await say({ status: 0 });
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect
    .poll(() => bodies(home, 'cooking/session'))
    .toMatchObject([{ status: 1, pos: true, time: 1800 }, { pos: false }, { pos: true }, { status: 0 }]);

  await power.click();
  await expect(grinder.getByRole('button', { name: 'PAUSE' })).toBeVisible();
  await say({ status: 0 });
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect(power).not.toBeChecked();
  await expect
    .poll(async () => (await bodies(home, 'cooking/session')).slice(4))
    .toMatchObject([{ status: 1 }, { status: 0 }]);
});

test('a chimney shows what it does, and its workflows can be switched off', async ({ page, home }) => {
  const chimney = await openAppliance(page, 'Chimney', 'chimney');
  await expect(chimney.getByText('LOW').first()).toBeVisible();
  await chimney.getByRole('radio', { name: 'HIGH' }).click();
  await expect(chimney.getByText('RUNNING')).toBeVisible();
  await home.faults({ path: 'deviceevents/switch', status: 424, body: {}, times: 1 });
  await chimney.getByRole('radio', { name: 'MID' }).click();
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect(chimney.getByRole('radio', { name: 'HIGH' })).toBeChecked();
  await chimney.getByRole('switch', { name: 'Power' }).click();
  await expect(chimney.getByRole('radio', { name: 'OFF' })).toBeChecked();

  await chimney.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Workflows' }).click();
  const gas = page.locator('page-workflow li').filter({ hasText: 'Gas is high' });
  await gas.getByRole('button', { name: 'Disable' }).click();
  await expect(gas.getByRole('button', { name: 'Enable' })).toBeVisible();
  await page.locator('page-workflow').getByRole('button', { name: 'Close' }).click();

  await chimney.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'History' }).click();
  const history = page.locator('page-switch-history');
  await expect(history).toBeVisible();
  await home.quiet();
  await home.faults({ path: 'userdevices/switch/history', status: 500, body: {}, times: 1 });
  const yesterday = new Date(Date.now() - 24 * 3_600_000).toISOString().slice(0, 10);
  await history.getByLabel('Date').fill(yesterday);
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  // Two channels and the power have told.
  await expect(history.getByRole('listitem')).toHaveCount(12);
  await history.getByRole('button', { name: 'Close' }).click();

  // Who leaves while its light is being switched can work that from its room.
  await home.device('5ccf7f000026', { delay: 1000 });
  await chimney.getByRole('switch', { name: 'Light' }).click();
  await chimney.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Kitchen', exact: true }).click();
  const light = page.locator('switch-box').filter({ hasText: 'Chimney Light' }).getByRole('switch');
  await expect(light).toHaveAttribute('aria-busy', 'false');
});

test('a chimney that can no longer be heard shows what the backend took', async ({ page, home }) => {
  const chimney = await openAppliance(page, 'Chimney', 'chimney');
  const [light, power] = ['Light', 'Power'].map((name) => chimney.getByRole('switch', { name }));
  await expect(light).not.toBeChecked();
  await home.device('5ccf7f000026', { delay: 30_000 });
  await light.click();
  await chimney.getByRole('radio', { name: 'MID' }).click();
  await chimney.getByRole('radio', { name: 'HIGH' }).click();
  await power.click();
  await expect.poll(() => home.count('POST deviceevents/device/toggle', 200)).toBe(1);
  await expect(chimney.locator('ion-spinner')).toHaveCount(3);
  await home.broker(false);
  await expect(chimney.locator('ion-spinner')).toHaveCount(0);
  await expect(light).toBeChecked();
  await expect(power).toBeChecked();
  await expect(chimney.getByRole('radio', { name: 'HIGH' })).toBeChecked();
  expect(await bodies(home, 'deviceevents/switch')).toMatchObject([
    { switch_no: 1, act_type: 'switch', switch_state: 1, dimm_value: null },
    { switch_no: 3, act_type: 'regulate', dimm_value: 66 },
    { switch_no: 3, act_type: 'regulate', dimm_value: 99 },
  ]);
});

test('an air cooler follows its slider, unless the command fails', async ({ page, home }) => {
  const cooler = await openAppliance(page, 'Terrace Cooler', 'cooler');
  const speed = cooler.getByRole('slider', { name: 'Speed' });
  await expect(cooler.getByText('24℃')).toBeVisible();
  await speed.press('ArrowRight');
  await expect(cooler.getByText(/CURRENT SPEED\s*4/)).toBeVisible();
  await expect.poll(() => home.count('POST deviceevents/switch', 200)).toBe(1);
  await home.faults({ path: 'deviceevents/switch', status: 424, body: {}, times: 1 });
  await speed.press('ArrowRight');
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect(speed).toHaveAttribute('aria-valuenow', '4');
  await cooler.getByRole('switch', { name: 'Cooler Pump' }).click();
  await expect(cooler.getByRole('switch', { name: 'Cooler Pump' })).toBeChecked();
});

test('a cooktop cooks by its functions, their levels and a time', async ({ page, home }) => {
  const cooktop = await openAppliance(page, 'Induction Cooktop', 'inductoin-cooktop');
  const tile = (name: string) => cooktop.getByRole('button', { name, exact: true });
  await expect(cooktop.getByText('1200 W')).toBeVisible();
  await tile('More').click();
  await expect(cooktop.getByText('1800 W')).toBeVisible();
  await home.faults({ path: 'deviceevents/rpc', status: 424, body: {}, times: 1 });
  await tile('Less').click();
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect(cooktop.getByText('1800 W')).toBeVisible();
  await tile('Rice').click();
  await expect(tile('Boil')).toHaveAttribute('aria-pressed', 'false');
  await tile('Keep Warm').click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(tile('Keep Warm')).toHaveAttribute('aria-pressed', 'true');
  const values = async () =>
    (await bodies(home, 'deviceevents/rpc')).map((body) => (body as { meta: { m_val: unknown } }).meta.m_val);
  await expect.poll(values).toEqual([[1, 3], [1, 2], 2, [3, 5]]);
});
