import type { Page } from '@playwright/test';
import { expect, goBack, signIn, tapQuickly, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const tab = (page: Page, value: string) =>
  page.locator(`page-epg-main ion-segment-button[value=${value}]`).click();
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

/** The last body that the app sent to a path. */
async function sent(home: SimulatedHome, path: string) {
  const requests = (await home.log()).filter((each) => each.path?.replace('/api/v1/', '') === path);
  return requests.at(-1)?.body as Record<string, unknown> | undefined;
}

async function openGuide(page: Page) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Remotes' }).click();
  await page.locator('remote-box').filter({ hasText: 'Set Top Box' }).locator('button').first().click();
  await expect(page.getByText('Select Language(s)')).toBeVisible();
}

test('programmes are found by language and kind, watched now and remembered for later', async ({
  page,
  home,
}) => {
  await openGuide(page);
  await page.getByRole('checkbox', { name: 'Hindi' }).click();
  await page.getByRole('checkbox', { name: 'Telugu' }).click();
  await press(page, 'Ok');
  await press(page, 'Filter');
  await page.getByText('Category', { exact: true }).click();
  await page.getByRole('radio', { name: 'Movies' }).click();
  await press(page, 'Ok');
  const now = page.locator('page-epg-main section').first();
  await expect(now.getByRole('heading')).toHaveText(['Movies', 'Hindi Movies', 'Telugu Movies']);

  await now.locator('programme-card').filter({ hasText: 'Star Cinema' }).first().getByRole('button').click();
  await press(page, 'Watch Now');
  await expect(page.getByText(/^Playing .+ \.\.\.$/)).toBeVisible();
  expect(await sent(home, 'deviceevents/switch_to_channel')).toMatchObject({ channelid: '115' });

  await tab(page, 'later');
  const later = page.locator('page-epg-main section').nth(1);
  await later.locator('programme-card button').first().click();
  await home.faults({ path: 'epg/reminder', body: { status: 0, message: 'Too late' }, times: 1 });
  await press(page, 'Set Reminder');
  await expect(page.getByText('Too late')).toBeVisible();
  await expect(later.getByRole('heading')).toHaveText(['Movies']);
  await later.locator('programme-card button').first().click();
  await press(page, 'Set Reminder');
  await expect(later.getByRole('heading')).toHaveText(['Reminders', 'Movies']);
  await later.locator('programme-card button').first().click();
  await press(page, 'Remove Reminder');
  await expect(later.getByRole('heading')).toHaveText(['Movies']);

  await tab(page, 'now');
  const onAir = now.locator('programme-card').first();
  await expect(onAir).toBeVisible();
  // A phone that wakes hours later finds its network only after a while.
  await page.clock.setFixedTime(Date.now() + 3 * 3_600_000);
  await home.faults({ path: 'epg/programs', drop: true });
  await home.phone({ facility: 'App', event: 'resume' });
  await expect(now.getByRole('button', { name: 'Retry' })).toBeVisible();
  await home.faults({ path: 'epg/programs' });
  await home.phone({ facility: 'PhoneNetwork', event: 'change' });
  await expect(onAir).toBeVisible();

  await tab(page, 'guide');
  await page
    .locator('channels-tab')
    .getByRole('button', { name: /^Star Cinema/ })
    .click();
  const channel = page.locator('page-channel-programs');
  await expect(channel).toContainText('Now Playing');
  await channel.locator('programme-card').nth(19).scrollIntoViewIfNeeded();
  await expect(channel.locator('programme-card').nth(20)).toBeAttached();
  const [starttime, endtime] = [Date.now(), Date.now() + 9 * 3_600_000];
  const body = [{ _id: 's1', starttime, endtime, program: { name: 'Night Owls' } }];
  await home.faults({ path: 'epg/programs', body });
  await home.phone({ facility: 'App', event: 'resume' });
  await expect(channel).toContainText('Now Playing: Night Owls');
  // Who has scrolled on isn't taken back to the first twenty.
  const isWhole = ({ path = '' }) => /limit=[4-9]0&offset=0&channelid/.test(path);
  expect((await home.log()).some(isWhole)).toBe(true);
});

test('a channel that the provider does not number is dialled by hand', async ({ page, home }) => {
  const data_channels_map = { 's2-101': '101' };
  await home.faults({
    path: 'epg/provider_channel_map',
    body: { data_channels_map, channel_map_version: 1 },
  });
  await openGuide(page);
  await press(page, 'Cancel');
  await tab(page, 'guide');
  for (const [typed, answer] of [
    ['0', 'Invalid Channel number'],
    ['42', 'Switching to 42'],
  ]) {
    await press(page, 'Watch Now Star Cinema');
    await page.getByPlaceholder('Channel Number').fill(typed);
    await press(page, 'Switch to channel');
    await expect(page.getByText(answer)).toBeVisible();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  }
  await expect
    .poll(() => sent(home, 'requestchannel/new'))
    .toMatchObject({ channel_id: 'ch115', channel_no: '42' });
  expect(await home.count('POST deviceevents/switch_to_channel')).toBe(1);
  await press(page, 'Watch Now Star Cinema');
  await expect(page.getByPlaceholder('Channel Number')).toHaveValue('42');
});

test("the box's remote lies over the guide and leads to the home's TV", async ({ page, home }) => {
  // Whoever is quicker than the box's codes waits for them.
  await home.faults({ path: 'codesets', delay: 2500, times: 1 });
  await openGuide(page);
  await press(page, 'Cancel');
  await press(page, 'Remote');
  const remote = page.locator('page-remote-modal');
  await expect(remote.getByRole('button', { name: 'Mute' })).toBeEnabled();
  const keysSent = () => home.count('POST deviceevents/ircustom');
  await remote.getByRole('button', { name: 'Volume up' }).hover();
  await page.mouse.down();
  await expect.poll(keysSent).toBeGreaterThan(1);
  await page.mouse.up();
  await press(page, 'Channels');
  await page.locator('page-channel-list').getByRole('button', { name: 'Raga 402' }).click();
  await expect(page.getByText('Now Playing: Raga')).toBeVisible();
  const whileHeld = await keysSent();
  await press(page, 'Close');

  await remote.getByRole('button', { name: 'TV', exact: true }).click();
  await page.getByRole('radio', { name: 'Living Room TV in Living Room' }).click();
  await press(page, 'Ok');
  await expect(page.locator('page-real-remote ion-title')).toHaveText('Living Room TV');
  expect(await sent(home, 'ir_appliances/myapps')).toMatchObject({ paired_appliance: { app_type: 'tv' } });
  await page.locator('page-real-remote ion-back-button').click();
  await expect(remote).toContainText('Current Paired TV is Living Room TV');
  expect(await keysSent()).toBe(whileHeld);
});

test('channels are dialled from the pad and the list, and programmes marked and searched for', async ({
  page,
  home,
}) => {
  await openGuide(page);
  await press(page, 'Cancel');
  await press(page, 'Number Pad');
  const pad = page.locator('page-num-pad');
  for (const digit of '204') await pad.getByRole('button', { name: digit, exact: true }).click();
  await tapQuickly(pad.locator('.go'));
  await expect(page.getByText('Playing 204')).toBeVisible();
  await press(page, 'Channel Guide');
  await page.getByPlaceholder('Search any channel').fill('raga');
  await tapQuickly(page.locator('page-channel-list').getByRole('button', { name: 'Raga 402' }));
  await expect(page.getByText('Now Playing: Raga')).toBeVisible();
  // The phone's back button works beneath the message.
  await goBack(page);
  await expect(page.locator('page-channel-list')).toHaveCount(0);
  expect(await sent(home, 'deviceevents/switch_to_channel')).toMatchObject({ channelid: '402' });
  // A box that hears 204204 tunes to neither.
  expect(await home.count('POST deviceevents/switch_to_channel')).toBe(2);
  await pad.getByRole('button', { name: 'Close' }).click();
  await expect(pad).toHaveCount(0);

  await tab(page, 'guide');
  const channels = page.locator('channels-tab');
  const matchPoint = channels.getByRole('button', { name: /^Match Point/ });
  await matchPoint.waitFor();
  // A search that failed doesn't pass all channels off as found.
  await home.faults({ path: 'epg/searchChannel', status: 500, times: 1 });
  await page.getByPlaceholder('Search for a channel').fill('match');
  await press(page, 'Okay');
  await expect(matchPoint).toHaveCount(0);
  await channels.getByRole('button', { name: 'Retry' }).click();
  await matchPoint.click();
  const later = page.locator('page-channel-programs programme-card button').nth(1);
  await later.click();
  const details = page.locator('page-program-details');
  await tapQuickly(details.getByRole('button', { name: 'Set Reminder' }));
  await expect(details.getByRole('button', { name: 'Remove Reminder' })).toBeVisible();
  await details.getByRole('button', { name: 'Close' }).click();
  await expect(details).toHaveCount(0);
  await later.click();
  await expect(details.getByRole('button', { name: 'Remove Reminder' })).toBeVisible();
  await details.getByRole('button', { name: 'Record' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Record' }).click();
  // Every second code is masked: a digit that comes twice would be one that is held down.
  await expect
    .poll(() => sent(home, 'epg/record'))
    .toMatchObject({ start_codeset: expect.stringMatching(/^(0x80be\w+,0x80bf\w+,?){2}$/) });
  await tapQuickly(details.getByRole('switch', { name: 'Favourite' }));
  await expect(details.getByRole('switch', { name: 'Favourite', checked: true })).toBeVisible();
  const title = await details.locator('ion-title').innerText();
  await details.getByRole('button', { name: 'Close' }).click();
  await page.locator('page-channel-programs').getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('page-channel-programs')).toHaveCount(0);
  await tab(page, 'Favourites');
  await page.locator('favourites-tab ion-segment-button[value=programs]').click();
  await expect(page.locator('favourites-tab programme-line')).toContainText(title.trim());

  await tab(page, 'now');
  await press(page, 'Search Programs');
  await page.getByPlaceholder('Search for a program').fill('debate');
  await expect(page.locator('page-search-modal programme-line').first()).toContainText('The Debate');
});
