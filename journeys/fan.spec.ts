import type { Page } from '@playwright/test';
import { expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const FAN = '5ccf7f000044';
const THERMOSTAT = '5ccf7f000015';

async function openRoom(page: Page, room: string) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: room, exact: true }).click();
  await page.waitForURL(/SwitchesInRoomPage$/);
}

/** Opens the fan's screen from the tile of one of its channels. */
async function openFan(page: Page, channel: string) {
  await page
    .locator('switch-box')
    .filter({ has: page.getByText(channel, { exact: true }) })
    .getByRole('button', { name: 'Go To Fan' })
    .click();
  return page.locator('page-fan');
}

const alert = (page: Page) => page.getByRole('alertdialog');
async function closeAlert(page: Page, button = 'Okay') {
  await alert(page).getByRole('button', { name: button }).click();
  await expect(alert(page)).toBeHidden();
}
const bodies = async (home: SimulatedHome, path: string) =>
  (await home.log()).filter((entry) => entry.path?.endsWith(path)).map(({ body }) => body);

test('a fan turns as it is told, and says what it does', async ({ page, home }) => {
  // Not every model has more to offer than its speed.
  await home.faults({ path: 'userdevices/custom_commands', body: { customCommands: null } });
  await openRoom(page, 'Study');
  const fan = await openFan(page, 'Study Fan');
  const motor = fan.getByRole('switch', { name: 'Study Fan' });
  const speed = fan.getByRole('slider', { name: 'Speed' });
  await expect(motor).toBeChecked();
  await expect(fan.getByText('28 W')).toBeVisible();

  await home.device(FAN, { report: { dimmers: [99] } });
  await expect(fan.getByText(/CURRENT SPEED\s*5/)).toBeVisible();
  await speed.press('ArrowLeft');
  await expect.poll(() => bodies(home, 'deviceevents/switch')).toMatchObject([{ dimm_value: 80 }]);
  // One command at a time.
  await home.quiet();

  await home.faults({ path: 'deviceevents/switch', status: 424, body: {}, times: 1 });
  await speed.press('ArrowLeft');
  await closeAlert(page);
  await expect(speed).toHaveAttribute('aria-valuenow', '4');
  // What the cloud can't reach is told on the spot.
  await motor.click();
  await expect(motor).not.toBeChecked();
  await expect(speed).toBeDisabled();
});

test('its light, modes and timer are worked too', async ({ page, home }) => {
  await openRoom(page, 'Study');
  const fan = await openFan(page, 'Study Fan Light');
  const light = fan.getByRole('switch', { name: 'Study Fan Light' });
  await light.click();
  await expect(light).toBeChecked();

  const mode = fan.getByRole('button', { name: /^MODE/ });
  const choose = async (name: string) => {
    await mode.click();
    await page.getByRole('button', { name }).click();
  };
  await choose('Breeze Mode');
  await expect(mode).toContainText('Breeze');
  await fan.getByRole('button', { name: 'About this mode' }).click();
  await expect(alert(page)).toContainText('Rises and falls like the wind');
  await closeAlert(page, 'Ok');

  await home.faults({ path: 'deviceevents/rpc', status: 500, body: {}, times: 1 });
  await choose('Sleep Mode');
  await closeAlert(page);
  await expect(mode).toContainText('Breeze');
  await choose('AC + Fan Mode');
  await expect(alert(page)).toContainText('Please add an AC in this room');
  await closeAlert(page, 'Ok');

  await fan.getByRole('button', { name: 'Timer' }).click();
  await page.locator('ion-picker-column-option').filter({ hasText: /^45$/ }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(fan.getByText('45 mins')).toBeVisible();
  expect((await bodies(home, 'deviceevents/rpc')).at(-1)).toMatchObject({ meta: { m_val: 3, m_CmdId: 2 } });
});

test('switches become a group, in the mesh too, and are let go again', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Group Control' }).click();
  await page.getByRole('button', { name: 'Create a group' }).click();
  await page.getByLabel('Group Name').fill('Night');
  await page.locator('ion-select').filter({ hasText: 'Switch Type' }).click();
  await page.getByRole('radio', { name: 'Color Lighting' }).click();
  const save = page.getByRole('button', { name: 'Save' });
  await page.getByRole('checkbox', { name: 'Headboard Strip' }).click();
  await save.click();
  await expect(alert(page)).toContainText('Minimum of 2 appliances');
  await closeAlert(page);

  const lamp = page.getByRole('checkbox', { name: 'Reading Lamp' });
  await lamp.click();
  await home.phone({ facility: 'BleMesh', refuse: true });
  await save.click();
  await expect(alert(page)).toContainText('Could not create group');
  await closeAlert(page);
  expect(await home.count('POST group_control/new')).toBe(0);
  await home.phone({ facility: 'BleMesh', refuse: false });
  // Another phone is faster.
  const ask = await otherPhone(page);
  const [{ _id: home_id }] = await ask('homes/myhomes');
  const groups = () => ask(`group_control/groups?home_id=${home_id}`);
  const party = (await groups()).find(({ name }: { name: string }) => name === 'Party Lights');
  const group_info = { address: 'C000', name: 'Early', parentAddress: '0000' };
  await ask('group_control/new', { ...party, home_id, name: 'Early', group_info });
  await save.click();

  const edit = page.getByRole('button', { name: 'Edit', exact: true });
  await edit.click();
  const night = (await groups()).at(-1);
  await page.getByRole('button', { name: 'Edit Night' }).click();
  await expect(lamp).toBeChecked();
  await ask('group_control/edit', {
    group_control_id: night._id,
    devices: [...night.devices, party.devices.at(-1)],
  });
  await page.getByLabel('Group Name').fill('Late Night');
  await lamp.click();
  await save.click();
  // Back in the group for its end.
  await edit.click();
  await page.getByRole('button', { name: 'Edit Late Night' }).click();
  await expect(lamp).not.toBeChecked();
  await lamp.click();
  await save.click();

  await edit.click();
  await page.getByRole('button', { name: 'Delete Late Night' }).click();
  await alert(page).getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('Deleting')).toBeVisible();
  await expect(page.getByText('Deleting')).toBeHidden();
  await expect(page.getByText('Late Night')).toBeHidden();
  await expect(page.getByText('All Lights')).toBeVisible();
  const steps = (await bodies(home, 'addDeviceToGroup')) as { command: number; group: number }[];
  const told = steps.slice(-12).filter((_, at) => at % 3 === 0);
  expect(told.map(({ command, group }) => [command, group])).toEqual([
    [0, 0xc001],
    [1, 0xc001],
    [0, 0xc001],
    [1, 0xc001],
  ]);

  // Another phone deletes one while another tab is shown.
  await page.getByRole('tab', { name: 'Home' }).click();
  await ask('group_control/delete', { group_control_id: party._id });
  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect(page.getByText('Party Lights')).toBeHidden();
});

test('a thermostat shows what it reports, and is asked for the next step from there', async ({
  page,
  home,
}) => {
  await openRoom(page, 'Bedroom');
  await home.quiet();
  // What it said last names only what changed.
  await home.device(THERMOSTAT, { report: { tmst: { rt: 26 } } });
  await page.getByRole('button', { name: 'Bedroom Thermostat' }).click();
  const display = page.locator('page-thermostat .display');
  await expect(display).toContainText(/23\s*°C\s*COOL.*26°C.*MED/s);

  await page.getByRole('button', { name: 'Warmer' }).click();
  await expect(display).toContainText('23.5');
  await page.getByRole('button', { name: 'Mode', exact: true }).click();
  await expect(display).toContainText('HEAT');
  await page.getByRole('button', { name: 'Fan Speed' }).click();
  await expect(display).toContainText('LOW');

  // Another device that is cut off says nothing of this one.
  await home.device(FAN, { online: false });
  await page.getByRole('button', { name: 'Turn off' }).click();
  await expect(display).toContainText('Power Off');
  await home.device(THERMOSTAT, { online: false });
  await page.getByRole('button', { name: 'Turn on' }).click();
  await expect(alert(page)).toContainText('Unable to Communicate');
  await closeAlert(page);

  await home.device(THERMOSTAT, { online: true });
  await home.quiet();
  await home.broker(false);
  await page.getByRole('button', { name: 'Turn on' }).click();
  await expect(display).toContainText('23.5');
});
