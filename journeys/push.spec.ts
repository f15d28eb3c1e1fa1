import type { Page } from '@playwright/test';
import { idOf } from '../simulator/ids';
import type { SimulatedHome } from './fixtures';
import { enter, expect, test } from './fixtures';

/** Something that happens to the phone from outside. */
const happen = (page: Page, what: string, data: object) =>
  page.request.post(`simulator/phone/${what}`, { data });

/** What the app asked of a facility, each time. */
const asked = async (home: SimulatedHome, call: string) =>
  (await home.log()).filter(({ kind, path }) => kind === 'native' && path === call).map(({ body }) => body);

test.beforeEach(async ({ page }) => {
  await page.goto('/?as=android');
  await enter(page, 'owner@example.com');
  await expect(page).toHaveURL(/\/app\/home$/);
});

test('the phone belongs to who is signed in, until the sign-out', async ({ page, home }) => {
  const user = idOf('user', 'owner@example.com');
  await expect.poll(() => asked(home, 'Push/setExternalUserId')).toMatchObject([{ id: user }]);
  await page.reload();
  await expect.poll(() => asked(home, 'Push/setExternalUserId')).toMatchObject([{ id: user }, { id: user }]);

  // The push service waits for the network; nobody waits for it to leave.
  await home.phone({ facility: 'Push', delay: 20_000 });
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page).toHaveURL(/\/login$/);
  // The first time was the start with nobody signed in: an earlier sign-out may not have reached the service.
  expect(await asked(home, 'Push/removeExternalUserId')).toHaveLength(2);
  await home.phone({ facility: 'Push', delay: 0 });
  expect(await home.count('POST user/logout_v2', 200)).toBeGreaterThan(0);

  // An old notification, and an assistant that wants the account of nobody.
  await page.getByLabel('Email/Phone').fill('ow');
  await happen(page, 'Push/open', { data: { type: 'SCHEDULE' } });
  await happen(page, 'AppFlip/ask', { client: 'assistant' });
  await page.waitForTimeout(500);
  await expect(page.getByLabel('Email/Phone')).toHaveValue('ow');
  await page.reload();
  await expect.poll(() => asked(home, 'AppFlip/sendAuthCode')).toEqual([{}]);
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('a notification that is opened over the list begins the list anew', async ({ page, home }) => {
  await page
    .getByRole('button', { name: /notification/i })
    .first()
    .click();
  const list = page.locator('page-notification-disp');
  await expect(list).toBeVisible();
  await happen(page, 'Push/open', { data: { type: 'SCHEDULE' } });
  await expect.poll(() => home.count('GET notifications/get_all')).toBe(2);
  await expect(list).toHaveCount(1);
});

test('a ring at the door asks at once; any other message is left to the phone', async ({ page, home }) => {
  await happen(page, 'Push/arrive', { title: 'Offer', data: { type: 'SCHEDULE' } });
  await expect.poll(() => asked(home, 'Push/complete')).toMatchObject([{ isShown: true }]);
  await expect(page.getByRole('alertdialog')).toHaveCount(0);

  const ring = () => happen(page, 'Push/arrive', { data: { type: 'video_stream', connection_id: 'c1' } });
  await ring();
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText('Door Bell Alert');
  await expect.poll(() => asked(home, 'Push/complete')).toMatchObject([{}, { isShown: false }]);
  // Who rings again is heard over whatever the user has opened since.
  await happen(page, 'Push/open', { data: { type: 'SCHEDULE' } });
  await expect(page.locator('page-notification-disp')).toBeVisible();
  await ring();
  await alert.getByRole('button', { name: 'Cancel' }).click();
  await expect(alert).toHaveCount(0);
});

test('a call that is taken while a scene is being saved outlives the answer', async ({ page, home }) => {
  await home.faults({ path: 'scenes/edit', delay: 5000, times: 1 });
  await page.getByRole('tab', { name: 'Scenes' }).click();
  await page.locator('page-scenes').getByRole('button', { name: 'Movie Time' }).click();
  await page.getByRole('button', { name: 'View', exact: true }).click();
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  await page.getByLabel('Name').last().fill('Film Time');
  await page.getByRole('button', { name: 'Save Scene' }).click();

  await home.faults({ path: 'userdevices/start_video_call', body: { call_ended: true } });
  // The visitor is impatient; the phone tells of the second ring twice.
  const ring = (session_id: string) => ({
    data: {
      type: 'video_stream',
      qd_id: 'bell',
      connection_id: `c-${session_id}`,
      session_id,
      start_time: new Date().toISOString(),
    },
  });
  await Promise.all([happen(page, 'Push/arrive', ring('1')), happen(page, 'Push/arrive', ring('2'))]);
  await page.getByRole('button', { name: 'Open Video' }).click();
  await happen(page, 'Push/open', ring('2'));
  await expect.poll(() => home.count('POST scenes/edit', 200)).toBe(1);
  await expect(page).toHaveURL(/\/app\/scenes$/);
  const call = page.locator('page-app-video');
  await expect(call).toHaveCount(1);
  const claims = (await home.log()).filter(({ path }) => path?.includes('start_video_call'));
  expect(claims).toMatchObject([{ path: expect.stringContaining('session_id=2') }]);
  await call.getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('page-scenes').getByRole('button', { name: 'Film Time' })).toBeVisible();
});

test('a tag runs its scene once a touch, also when the touch opens the app', async ({ page, home }) => {
  const sceneId = idOf('scene', idOf('home', 'Green Villa'), 'Welcome Home');
  const touch = { tag: 'hall', holds: { sceneId, app: 'qevo' } };
  const runs = () => home.count('POST scenes/trigger', 200);
  await happen(page, 'Nfc/touch', touch);
  const screen = page.locator('page-nfc-screen');
  await expect(screen).toContainText('Success!');
  await screen.getByRole('button', { name: 'Close' }).click();
  await expect(screen).toHaveCount(0);
  expect(await runs()).toBe(1);

  await happen(page, 'Nfc/touch', { ...touch, launches: true });
  await page.reload();
  await expect(screen).toContainText('Success!');
  expect(await runs()).toBe(2);
});

test('a tag is written for a lamp, once NFC is on and the tag can be written', async ({ page, home }) => {
  const screen = page.locator('page-nfc-screen');
  const addTag = () => page.locator('page-switch-stats').getByText('NFC').first().click();
  const close = async () => {
    await screen.getByRole('button', { name: 'Close' }).click();
    await expect(screen).toHaveCount(0);
  };
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  const tile = page.locator('page-switches-in-room switch-box').filter({ hasText: 'Ceiling Light' });
  await tile.getByRole('button', { name: 'Settings' }).click();

  await home.phone({ facility: 'Nfc', on: false });
  await addTag();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Open Settings' }).click();
  await expect.poll(async () => (await asked(home, 'Nfc/showSettings')).length).toBe(1);
  await screen.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('button', { name: 'Turn ON', exact: true }).click();
  await expect(screen).toContainText('Approach NFC tag');
  await happen(page, 'Nfc/touch', { tag: 'ticket', isSealed: true });
  await expect(screen).toContainText('Unable to write on tag');
  await close();

  await addTag();
  await page.getByRole('button', { name: 'Turn ON', exact: true }).click();
  await happen(page, 'Nfc/touch', { tag: 'bed' });
  await expect(screen).toContainText('Writing to NFC Success!');
  await close();

  // For a second a tag that was written may still lie at the phone: it isn't run.
  await page.waitForTimeout(1100);
  await happen(page, 'Nfc/touch', { tag: 'bed' });
  await expect(screen).toContainText('Success!');
  expect(await home.count('POST deviceevents/switch', 200)).toBe(1);
  await close();

  // The tag is the first to find out that the backend is gone.
  await home.faults({ path: '*', drop: true });
  await happen(page, 'Nfc/touch', { tag: 'bed' });
  await expect(screen).toContainText('Success!');
  const onTheSpot = (await home.log()).filter(({ kind, body }) => kind === 'lan' && body);
  expect(onTheSpot.map(({ body }) => body)).toEqual(['key=1&value=1']);
});

test('crash reports and analytics learn who and where, but no secret', async ({ page, home }) => {
  // They come after the first screen.
  await expect.poll(() => asked(home, 'Analytics/start')).toHaveLength(1);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect.poll(() => asked(home, 'Analytics/trackView')).toContainEqual({ path: '/app/rooms' });
  const reports = (await home.log()).filter(({ path }) => /^(Analytics|CrashReports)\//.test(path!));
  expect(reports.map(({ path }) => path)).toContain('CrashReports/setUser');
  expect(JSON.stringify(reports)).not.toMatch(/light-switch|eyJ/);
});
