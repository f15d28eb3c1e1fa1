import type { Page } from '@playwright/test';
import type { BrandFlags } from '../src/app/model/build-settings';
import type { KeyMap } from '../src/app/model/codeset';
import { codesets } from '../simulator/home/infrared';
import { expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const BLASTER = '5ccf7f000003';

/** The code that a key of the simulated remote has. */
function code(brand: string, type: string, key: string) {
  // Of two remotes of a brand the later one is the appliance's own.
  const codeset = codesets.findLast((each) => each.brand === brand && each.appliance === type)!;
  const found = (codeset as unknown as { keys: [KeyMap] }).keys[0][key]!;
  return typeof found === 'string' ? found : found.code;
}

/** What the blaster was told so far: through the cloud, or on the spot. */
async function sent(home: SimulatedHome): Promise<Record<string, unknown>[]> {
  const isSignal = ({ path = '' }: { path?: string }) => /deviceevents\/ircustom|^\/custom\/ir/.test(path);
  return (await home.log())
    .filter(isSignal)
    .map(({ body }) => (typeof body === 'string' ? { form: body } : (body as Record<string, unknown>)));
}

/** Opens a remote from the list of all: it stands under its room as well. */
async function open(page: Page, name: string, options?: { timeout: number }) {
  await page.locator('ion-segment-button', { hasText: 'All' }).click(options);
  const all = page.getByRole('region', { name: 'All', exact: true });
  await all.getByRole('button', { name: new RegExp(`^${name}`) }).click(options);
}
const key = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function openRemotes(page: Page) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Remotes' }).click();
}

test('every kind of remote sends its keys', async ({ page, home }) => {
  await openRemotes(page);
  const presses: [appliance: string, keys: string[], codes: string[]][] = [
    ['Living Room TV', ['Right', 'Mute'], ['RIGHT', 'MUTE'].map((name) => code('Lumora', 'TV', name))],
    ['Sound Bar', ['Power On'], [code('Sonora', 'AV Receiver', 'POWER')]],
    [
      'Disc Player',
      ['Power Off', 'Power On', 'Right'],
      ['POWER OFF', 'POWER ON', 'RIGHT'].map((name) => code('Sonora', 'Disc Player', name)),
    ],
    ['Streaming Stick', ['Play'], [code('Lumora', 'Media Streamer', 'PLAY')]],
    [
      'Pedestal Fan',
      ['Faster', 'Faster', 'Slower', '2H'],
      ['SET SPEED 2', 'SET SPEED 3', 'SET SPEED 2', 'TIMER 2H'].map((name) => code('Breeze', 'Fan', name)),
    ],
    ['Hall Lights', ['LIGHT 3'], [code('Nestor', 'Home Automation', 'LIGHT 3')]],
  ];
  const expected: string[] = [];
  for (const [appliance, keys, codes] of presses) {
    await open(page, appliance);
    for (const [at, name] of keys.entries()) {
      // It takes the place of "Power Off", and a double tap there doesn't switch back.
      if (name === 'Power On') await page.waitForTimeout(400);
      await key(page, name).tap();
      expected.push(codes[at]);
      await expect.poll(async () => (await sent(home)).map((signal) => signal['code'])).toEqual(expected);
    }
    await page.goBack();
  }
});

test('a remote whose codes alternate does so over all its keys, and over both roads', async ({
  page,
  home,
}) => {
  await openRemotes(page);
  await open(page, 'Movie Projector');
  await key(page, 'Menu').tap();
  await key(page, 'Full Remote').tap();
  await page.getByPlaceholder('Search any key').fill('menu');
  await expect(key(page, 'INPUT')).toHaveCount(0);
  await key(page, 'MENU').last().tap();
  const plain = code('Lumora', 'Projector', 'MENU');
  const masked = `0x${(BigInt(plain) ^ 0x800n).toString(16)}`;
  await expect.poll(async () => (await sent(home)).map((signal) => signal['code'])).toEqual([plain, masked]);

  // Cut off from the broker the blaster still hears who is near.
  await home.device(BLASTER, { online: false });
  await page.goBack();
  await page.goBack();
  await expect(async () => {
    const alert = page.getByRole('alertdialog').getByRole('button').first();
    if (await alert.isVisible()) await alert.click();
    await open(page, 'Movie Projector', { timeout: 2000 });
    await key(page, 'Menu').tap({ timeout: 2000 });
    await page.goBack();
    const signals = await sent(home);
    expect(signals.at(-1)).toHaveProperty('form');
    // One that the cloud could not deliver counts as well.
    const areMasked = signals.map((signal) => JSON.stringify(signal).includes(masked));
    expect(areMasked).toEqual(signals.map((_, at) => at % 2 === 1));
  }).toPass();
});

test('a volume key repeats while it is held', async ({ page, home }) => {
  await openRemotes(page);
  await open(page, 'Living Room TV');
  const volume = key(page, 'Volume up');
  await volume.dispatchEvent('pointerdown', { button: 0 });
  await expect.poll(async () => (await sent(home)).length).toBeGreaterThan(2);
  await volume.dispatchEvent('pointerup');
  const { length } = await sent(home);
  await key(page, 'Mute').tap();
  await expect.poll(async () => (await sent(home)).length).toBe(length + 1);
});

test('an air conditioner steps through its states, and is found again as it was left', async ({
  page,
  home,
}) => {
  // One was used on another phone, of the other nobody knows anything.
  const other = await otherPhone(page);
  const { default_home } = await other('users/me');
  const { appliances } = await other(`ir_appliances/myapps?home=${default_home}`);
  const { _id: ir_app } = appliances.find(({ name }: { name: string }) => name === 'Bedroom AC');
  const state = { temp_set: 24, fan_set: 'FAN_AUTO', power_set: 'ON', swing_set: 'ON', mode_set: 'COOL' };
  const useOther = () =>
    other('deviceevents/ircustom', { device: BLASTER, ir_app, func: 'TEMP UP', ...state });
  await useOther();
  await openRemotes(page);
  await open(page, 'Bedroom AC');
  await key(page, 'Warmer').tap();
  await key(page, 'Power Off').tap();
  await expect.poll(async () => (await sent(home)).at(-1)).toMatchObject({ temp_set: 25, power_set: 'OFF' });
  // That is undone there: the backend tells just what it told before.
  await useOther();
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.getByRole('tab', { name: 'Remotes' }).click();
  await expect(page.getByRole('status').last()).toContainText('24');
  await key(page, 'Colder').tap();
  await expect.poll(async () => (await sent(home)).at(-1)).toMatchObject({ temp_set: 23, power_set: 'ON' });
  await page.locator('page-real-remote ion-back-button').click();

  for (const [appliance, start] of [
    ['Bedroom AC', 23],
    ['Study AC', 18],
  ] as const) {
    await open(page, appliance);
    // What the list tells from now on is older than what is sent.
    await home.faults({ path: 'ir_appliances/myapps', delay: 30_000 });
    const display = page.getByRole('status').last();
    await expect(display).toContainText(String(start));
    await key(page, 'Warmer').tap();
    await expect(display).toContainText(String(start + 1));
    await key(page, 'Warmer').tap();
    await expect(display).toContainText(String(start + 2));
    await key(page, 'Power Off').tap();
    await expect.poll(async () => (await sent(home)).at(-1)).toMatchObject({ is_ac: true, power_set: 'OFF' });

    await home.faults({ path: 'deviceevents/ircustom', status: 424, times: 1 });
    await key(page, 'Colder').tap();
    await key(page, 'Okay').click();
    await expect(display).toContainText(String(start + 2));
    await page.goBack();
    await open(page, appliance);
    await expect(display).toContainText(String(start + 2));
    await page.goBack();
  }
});

test('a custom remote takes keys of several appliances', async ({ page, home }) => {
  await home.faults({ path: 'ir_appliances/customirremote', body: [], times: 1 });
  await openRemotes(page);
  const custom = page.getByRole('button', { name: /Custom Remote/ });
  const choose = async (appliance: string, ...names: string[]) => {
    await page.locator('page-remotes-list').getByRole('button', { name: appliance }).click();
    for (const name of names) await page.getByRole('checkbox', { name, exact: true }).click();
    await key(page, 'Close').click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  };
  await expect(page.getByRole('button', { name: /^Living Room TV/ }).first()).toBeVisible();
  await custom.click();
  await choose('Living Room TV', 'MENU', 'MUTE');
  await choose('Bedroom AC', 'POWER OFF');
  await key(page, 'Save').click();
  await expect(page.getByText('Custom Remote Created')).toBeVisible();
  const made = (await home.log()).findLast(({ path }) => path?.endsWith('customirremote/new'))!;
  expect(made.body).toMatchObject({
    buttons: [{ keys: [{ name: 'MENU' }, { name: 'MUTE' }] }, { keys: [{ name: 'POWER OFF' }] }],
  });

  await custom.click();
  await expect(key(page, 'CHANNEL UP')).toBeVisible();
  await key(page, 'Edit').click();
  await expect(key(page, 'Save')).toBeVisible();
  const other = await otherPhone(page);
  const { default_home: home_id } = await other('users/me');
  const [{ _id, buttons }] = await other(`ir_appliances/customirremote?home=${home_id}`);
  buttons[0].keys.push({ name: 'INPUT' });
  await other('ir_appliances/customirremote', { _id, home_id, name: '', buttons });
  await choose('Disc Player', 'OPEN/CLOSE');
  await key(page, 'Save').click();
  await expect(key(page, 'INPUT')).toBeVisible();
  await key(page, 'OPEN/CLOSE').tap();
  await expect
    .poll(async () => (await sent(home)).at(-1))
    .toMatchObject({ code: code('Sonora', 'Disc Player', 'OPEN/CLOSE') });

  // It isn't forgotten while the backend is asked again.
  await page.locator('page-custom-remote ion-back-button').click();
  await home.faults({ path: 'ir_appliances/customirremote', delay: 1500, times: 1 });
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.getByRole('tab', { name: 'Remotes' }).click();
  await custom.click();
  await expect(key(page, 'OPEN/CLOSE')).toBeVisible();
});

test('all keys of a remote lead back to it, in whichever tab it was opened', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.locator('page-rooms').getByText('Living Room', { exact: true }).first().click();
  await home.faults({ path: 'codesets/latest_version', delay: 1500, times: 1 });
  await page
    .getByRole('button', { name: /remote/i })
    .first()
    .click();
  // Whoever is quicker than the codes waits for them.
  await key(page, 'Full Remote').tap();
  await expect(page.locator('page-extra-buttons').getByRole('button', { name: 'MENU' })).toBeVisible();
  await page.locator('page-extra-buttons ion-back-button').click();
  await expect(page).toHaveURL(/app\/rooms\/RealRemotePage/);
  await expect(key(page, 'Mute')).toBeVisible();
});

test('the remote of a set-top box switches the TV as well', async ({ page, home }) => {
  // Without the TV guide its card leads to the remote itself.
  const flags: BrandFlags = { disable_epg: { android: true } };
  await page.route('**/settings.js', async (route) => {
    const settings = await (await route.fetch()).text();
    const brand = `BUILD_SETTINGS.BrandTable[BUILD_SETTINGS.partner_meta.name] = ${JSON.stringify(flags)};`;
    await route.fulfill({ contentType: 'text/javascript', body: settings + brand });
  });
  await page.goto('/?as=android');
  await openRemotes(page);
  await open(page, 'Set Top Box');
  await key(page, 'Channel up').tap();
  await key(page, 'TV Power').tap();
  await expect
    .poll(async () => (await sent(home)).map((signal) => signal['code']))
    .toEqual([code('Sky High HD', 'Set Top Box', 'CHANNEL UP'), code('Lumora', 'TV', 'POWER')]);
});
