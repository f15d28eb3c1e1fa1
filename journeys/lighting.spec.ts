import type { Locator, Page } from '@playwright/test';
import { idOf } from '../simulator/ids';
import { expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const STRIP = '5ccf7f000012';
const GARDEN_BULB = '5ccf7f000070';

const picker = (page: Page) => page.locator('page-color-picker');
const alert = (page: Page) => page.getByRole('alertdialog');
const wheel = (screen: Locator) => screen.getByRole('slider', { name: 'Color', exact: true });
const segment = (page: Page, name: string) =>
  picker(page).locator('ion-segment-button').filter({ hasText: name }).click();
const close = (page: Page) => picker(page).getByRole('button', { name: 'Close' }).click();

const lamp = (page: Page, name: string) =>
  page.locator('switch-box').filter({ has: page.getByText(name, { exact: true }) });

async function openLight(page: Page, name: string, room?: string) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  if (room) await page.getByRole('button', { name: room, exact: true }).click();
  await lamp(page, name).getByRole('button', { name: 'Choose a colour' }).click();
  return picker(page);
}

/** What the app asked of a path, in order. */
const asked = async (home: SimulatedHome, path: string) =>
  (await home.log()).filter((entry) => entry.path?.endsWith(path)).map(({ body }) => body as object);
const actions = (home: SimulatedHome) => asked(home, 'deviceevents/light_actions');

test('a lamp takes colour and brightness, and the screen follows it', async ({ page, home }) => {
  const screen = await openLight(page, 'Headboard Strip', 'Bedroom');
  await expect(wheel(screen)).toHaveAttribute('aria-valuetext', '#ff8800');
  // Once it stands still, to the middle of the wheel.
  await wheel(screen).hover();
  const { x, y, width } = (await wheel(screen).boundingBox())!;
  await page.mouse.down();
  await page.mouse.move(x + width / 2, y - 20, { steps: 8 });
  await page.mouse.up();
  const red = { type: 'MQTT_TOPIC_COLOR_RGB', value: '#ff0000', white_channel: 0 };
  await expect.poll(async () => (await actions(home)).at(-1)).toMatchObject(red);

  // The strip tells of it, too.
  await home.quiet();
  await home.device(STRIP, { report: { color: { c: '#00ff00' } } });
  await expect(wheel(screen)).toHaveAttribute('aria-valuetext', '#00ff00');

  await segment(page, 'White');
  const brightness = screen.getByRole('slider', { name: 'Brightness' });
  await expect(brightness).toHaveAttribute('aria-valuenow', '71');
  await brightness.press('ArrowRight');
  const level = { type: 'MQTT_TOPIC_BRIGHTNESS', value: 183, white_channel: 1, switch_no: 1 };
  await expect.poll(async () => (await actions(home)).at(-1)).toMatchObject(level);
  await home.faults({ path: 'deviceevents/light_actions', status: 500, body: {}, times: 1 });
  await brightness.press('ArrowRight');
  await alert(page).getByRole('button').click();
  await expect(brightness).toHaveAttribute('aria-valuenow', '72');

  const power = screen.getByRole('switch', { name: 'Power' });
  await power.click();
  await expect(power).not.toBeChecked();

  await home.device(STRIP, { online: false });
  await segment(page, 'Color');
  await expect(alert(page)).toContainText('Unable to Communicate');
  await alert(page).getByRole('button', { name: 'Ok' }).click();
  await close(page);
  await expect(lamp(page, 'Headboard Strip').getByRole('switch')).not.toBeChecked();
});

test('a white is as warm as the knob or the number says', async ({ page, home }) => {
  const screen = await openLight(page, 'Garden Bulb');
  const knob = screen.getByRole('slider', { name: 'Temperature' });
  await expect(screen.getByText('Turn the light on to choose its temperature.')).toBeVisible();
  await screen.getByRole('switch', { name: 'Power' }).click();
  await expect(knob).toHaveAttribute('aria-valuenow', '3000');
  await knob.press('ArrowUp');
  await expect(screen.getByRole('button', { name: 'K3100' })).toBeVisible();
  expect((await actions(home)).at(-1)).toMatchObject({ type: 'MQTT_TOPIC_KELVIN', value: 'K3100' });

  for (const [typed, answer] of [
    ['1999', 'Please enter value between 2000 and 6535'],
    ['6535', 'K6535'],
  ]) {
    await screen.getByRole('button', { name: /K/ }).click();
    await alert(page).getByPlaceholder('(in kelvin)').fill(typed);
    await alert(page).getByRole('button', { name: 'Submit' }).click();
    await expect(alert(page)).toHaveCount(0);
    await expect(page.getByText(answer)).toBeVisible();
  }

  await close(page);
  await lamp(page, 'Garden Bulb').getByRole('button', { name: 'Choose a colour' }).click();
  await segment(page, 'Color');
  const itsOwn = { type: 'MQTT_TOPIC_COLOR_RGB', value: '#7a3cff' };
  await expect.poll(async () => (await actions(home)).at(-1)).toMatchObject(itsOwn);
});

test('colours become moods and patterns', async ({ page, home }) => {
  const screen = await openLight(page, 'Headboard Strip', 'Bedroom');
  await screen.getByRole('button', { name: 'Add Mood' }).click();
  await wheel(screen).press('ArrowRight');
  await screen.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Please Provide a Name')).toBeVisible();
  await screen.getByLabel('Name').fill('Sunset');
  await screen.getByRole('button', { name: 'Save' }).click();
  await screen.getByRole('button', { name: 'Sunset' }).click();
  await expect.poll(() => actions(home)).toMatchObject([{ value: '#ff9d00' }]);

  await screen.getByRole('button', { name: 'Add a pattern' }).click();
  const composer = page.locator('page-create-light-pattern');
  for (const turn of ['ArrowUp', 'ArrowDown']) {
    await wheel(composer).press(turn);
    await composer.getByRole('button', { name: 'Add Color' }).click();
    if (turn === 'ArrowUp') await composer.getByRole('button', { name: 'Add New Color' }).click();
  }
  await composer.getByRole('button', { name: 'Save Pattern' }).click();
  await alert(page).getByPlaceholder('Pattern Name').fill('Dawn');
  await alert(page).getByRole('button', { name: 'Save' }).click();
  await expect(composer).toBeHidden();

  const dawn = screen.getByRole('button', { name: 'Dawn', exact: true });
  await dawn.click();
  await screen.getByRole('button', { name: 'Stop the pattern' }).click();
  await expect(wheel(screen)).toBeVisible();
  const played = { type: 'SHOW_PATTERNS', value: '#fff2f2,1000,#FFFFFF,1000', transitionTime: 0 };
  expect((await actions(home)).slice(-2)).toMatchObject([played, { type: 'STOP_PATTERNS' }]);

  await close(page);
  await lamp(page, 'Headboard Strip').getByRole('button', { name: 'Choose a colour' }).click();
  await expect(screen.getByRole('button', { name: 'Sunset' })).toBeVisible();
  await screen.getByRole('button', { name: 'Edit' }).last().click();
  await screen.getByRole('button', { name: 'Delete Dawn' }).click();
  await expect(dawn).toBeHidden();
});

test('moods and patterns that another phone has stored stay', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Bedroom', exact: true }).click();
  const colours = lamp(page, 'Headboard Strip').getByRole('button', { name: 'Choose a colour' });
  await expect(colours).toBeVisible();
  const other = await otherPhone(page, 'member@example.com');
  const { default_home } = await other('users/me');
  const [party] = (await other(`group_control/groups?home_id=${default_home}`)).filter(
    ({ name }: { name: string }) => name === 'Party Lights',
  );
  const id = party.devices[0].switch_appliance;
  const mood = (name: string) => ({ name, color: '#112233' });
  const patterns = [{ name: 'Waves', pattern: '#0000ff,500,#00ffff,500' }];
  await other('userdevices/switch', { id, moods: [mood('Dusk')], patterns });

  await colours.click();
  const screen = picker(page);
  await expect(screen.getByRole('button', { name: 'Dusk' })).toBeVisible();
  await expect(screen.getByRole('button', { name: 'Waves' })).toBeVisible();
  await other('userdevices/switch', { id, moods: [mood('Dusk'), mood('Dawn')] });
  const add = async (name: string) => {
    await screen.getByRole('button', { name: 'Add Mood' }).click();
    await screen.getByLabel('Name').fill(name);
    await screen.getByRole('button', { name: 'Save' }).click();
    await expect(screen.getByRole('button', { name })).toBeVisible();
  };
  await add('Noon');
  const saved = async () => (await asked(home, 'userdevices/switch')).at(-1);
  const moods = [mood('Dusk'), mood('Dawn'), { name: 'Noon' }];
  await expect.poll(saved).toMatchObject({ moods });

  await screen.getByRole('button', { name: 'Edit' }).first().click();
  await screen.getByRole('button', { name: 'Delete Dusk' }).click();
  await segment(page, 'White');
  await segment(page, 'Color');
  await other('userdevices/switch', { id, moods: [...moods, mood('Night')] });
  await screen.getByRole('button', { name: 'Save' }).click();
  await expect.poll(saved).toMatchObject({ moods: [...moods.slice(1), mood('Night')] });
  await close(page);
  await page.goBack();

  await page.getByRole('button', { name: 'Group Control' }).click();
  const group = page.getByRole('button', { name: 'Party Lights' });
  await expect(group).toBeVisible();
  await other('group_control/edit', { group_control_id: party._id, moods: [mood('Dusk')] });
  await group.click();
  await segment(page, 'Color');
  await add('Noon');
  await expect
    .poll(async () => (await asked(home, 'group_control/edit')).at(-1))
    .toMatchObject({ moods: [{ name: 'Dusk' }, { name: 'Noon' }] });
});

test('groups are worked as one, without what is gone', async ({ page, home }) => {
  const other = await otherPhone(page);
  await other('userdevices/userdevice/delete', { id: idOf('registration', GARDEN_BULB) });
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Group Control' }).click();
  const commands = () => asked(home, '/group_control');
  const screen = picker(page);

  await page.getByRole('button', { name: 'All Fans' }).click();
  await screen.getByRole('slider', { name: 'Dimmer' }).press('ArrowRight');
  await expect.poll(commands).toMatchObject([{ switch_state: null, dimm_value: 1, act_type: 'switch' }]);
  await close(page);

  await page.getByRole('button', { name: 'Party Lights' }).click();
  await screen.getByRole('button', { name: 'OFF' }).click();
  await expect.poll(async () => (await commands()).at(-1)).toMatchObject({ switch_state: 0 });
  await segment(page, 'Color');
  await expect(screen.getByText('Online Devices')).toBeVisible();
  await expect(screen.locator('.members li')).toHaveText(['Headboard Strip']);
  await screen.getByRole('button', { name: 'Romantic' }).click();
  const romantic = { type: 'MQTT_TOPIC_COLOR_RGB', value: '#ff3300' };
  await expect.poll(async () => (await commands()).at(-1)).toMatchObject(romantic);
  await close(page);
  await page.getByRole('button', { name: 'Party Lights' }).click();
  await segment(page, 'Color');
  await expect(wheel(screen)).toHaveAttribute('aria-valuetext', '#ff3300');
});

test('the strip around a screen plays along', async ({ page, home }) => {
  const screen = await openLight(page, 'Screen Glow', 'Bedroom');
  const power = screen.getByRole('switch', { name: 'Power' });
  await power.click();
  await expect(power).toBeChecked();
  const video = screen.getByRole('button', { name: 'Video' });
  await expect(video).toHaveAttribute('aria-pressed', 'true');
  await home.faults({ path: 'deviceevents/rpc', status: 500, body: {}, times: 1 });
  await screen.getByRole('button', { name: 'Music' }).click();
  await alert(page).getByRole('button').click();
  await expect(video).toHaveAttribute('aria-pressed', 'true');

  await screen.getByRole('button', { name: 'Red' }).click();
  const red = { m_CmdId: 111, m_type: 3, m_val: [102, 102, 48, 48, 48, 48] };
  await expect
    .poll(async () => (await asked(home, 'deviceevents/rpc')).slice(-2))
    .toMatchObject([{ meta: { m_CmdId: 101, m_val: [4] } }, { meta: red }]);

  await segment(page, 'Scene');
  await screen.getByRole('button', { name: 'Rainbow' }).click();
  await expect(screen.getByRole('button', { name: 'Rainbow' })).toHaveAttribute('aria-pressed', 'true');
  await segment(page, 'Settings');
  const [width, height] = [screen.getByLabel('Width (W)'), screen.getByLabel('Height (H)')];
  await expect(width).toHaveValue('28');
  await width.fill('30');
  // What the strip answers must not reach into the next field.
  await height.fill('2');
  await home.quiet();
  await height.press('End');
  await height.press('0');
  await segment(page, 'TV');
  await expect
    .poll(async () => (await asked(home, 'deviceevents/rpc')).slice(-3, -1))
    .toMatchObject([
      { meta: { m_CmdId: 116, m_val: [0, 0, 0, 30] } },
      { meta: { m_CmdId: 117, m_val: [0, 0, 0, 20] } },
    ]);
});
