import type { Page } from '@playwright/test';
import { enter, expect, test as base } from './fixtures';

/** Somebody scans the code at the gate and rings. */
const test = base.extend<{ ring: () => Promise<Page> }>({
  ring: async ({ browser, baseURL }, use, testInfo) => {
    // Two browsers encode each other's pictures.
    testInfo.slow();
    // In a window of its own: a page behind another one stands still.
    const window = await browser.newContext({ baseURL });
    await use(async () => {
      const door = await window.newPage();
      await door.goto('/simulator/visitor');
      await door.getByRole('button', { name: 'Ring' }).click();
      await expect(door.getByRole('status')).toHaveText('Ringing');
      return door;
    });
    await window.close();
  },
});

async function signIn(page: Page, email = 'owner@example.com') {
  await page.goto('/?as=android');
  await enter(page, email);
  await expect(page).toHaveURL(/\/app\/home$/);
}

async function answer(page: Page) {
  await page
    .getByRole('alertdialog', { name: 'Door Bell Alert' })
    .getByRole('button', { name: 'Open Video' })
    .click();
}

test('a visitor rings, is seen and heard, and hangs up', async ({ page, ring, home }) => {
  await signIn(page);
  const door = await ring();
  await home.phone({ facility: 'CallMedia', refuse: true });
  await answer(page);
  const refusal = page.getByRole('alertdialog', { name: 'Permissions not granted' });
  await expect(refusal).toBeVisible();
  await home.phone({ facility: 'CallMedia', refuse: false });
  await refusal.getByRole('button', { name: 'Retry' }).click();
  const call = page.locator('page-app-video');
  await expect(call.getByText('Connecting')).toHaveCount(0);
  await expect(door.getByRole('status')).toHaveText('Connected');
  const size = (video: HTMLVideoElement) => video.videoWidth;
  await expect.poll(() => call.locator('video').first().evaluate(size)).toBeGreaterThan(0);
  await expect.poll(() => door.locator('video').evaluate(size)).toBeGreaterThan(0);

  // The visitor sees the household only when somebody wants that.
  const camera = call.getByRole('switch', { name: 'Camera' });
  await expect(camera).not.toBeChecked();
  await camera.click();
  await expect(camera).toBeChecked();
  await call.getByRole('switch', { name: 'Microphone' }).click();
  await expect(door.getByRole('listitem')).toHaveText(['hi!', '{"cam_mute":false}', '{"mic_mute":true}']);

  await call.getByRole('button', { name: 'Locks' }).click();
  await page.locator('page-app-locks').getByRole('button', { name: 'Front Door' }).click();
  await expect(page.locator('page-lock-lock').getByText('Front Door')).toBeVisible();

  await door.getByRole('button', { name: 'Hang up' }).click();
  await expect(call.getByText('Call Ended')).toBeAttached();
  await expect.poll(() => home.count('GET userdevices/end_video_call', 200)).toBe(1);
  expect(await home.count('GET userdevices/video_call_answered', 200)).toBe(1);
});

test('a call ends with the one who took it, or after ten minutes', async ({ page, ring, home }) => {
  await page.clock.install();
  await signIn(page);
  const lasted = async () =>
    (await home.log()).flatMap(({ path }) => /end_video_call.*duration=(.*)/.exec(path ?? '')?.[1] ?? []);
  const door = await ring();
  await answer(page);
  const call = page.locator('page-app-video');
  await expect(door.getByRole('status')).toHaveText('Connected');
  await page.clock.fastForward('01:30');
  await call.getByRole('button', { name: 'End Call' }).click();
  await expect(call.getByText('Call Ended')).toBeVisible();
  await expect(door.getByRole('status')).toHaveText('The call is over');
  await call.getByRole('button', { name: 'Close' }).click();
  await expect(call).toHaveCount(0);
  expect(await lasted()).toEqual([expect.stringMatching(/^01%3A3\d$/)]);

  const another = await ring();
  await answer(page);
  await expect(another.getByRole('status')).toHaveText('Connected');
  await page.clock.fastForward('10:00');
  await expect(call.getByText('Call Ended')).toBeVisible();
  expect(await lasted()).toEqual([expect.anything(), '10%3A00']);
});

test('a call that was closed before it began never begins, and a second ring ends the first', async ({
  page,
  ring,
  home,
}) => {
  await signIn(page);
  await home.faults({ path: 'userdevices/start_video_call', delay: 2000, times: 1 });
  const first = await ring();
  await answer(page);
  const call = page.locator('page-app-video');
  const microphone = call.getByRole('switch', { name: 'Microphone' });
  await microphone.click();
  await expect(microphone).not.toBeChecked();
  await call.getByRole('button', { name: 'Close' }).click();
  await expect(call).toHaveCount(0);
  await expect.poll(() => home.count('GET userdevices/end_video_call', 200)).toBe(1);
  expect(await home.count('GET userdevices/video_call_answered')).toBe(0);
  await expect(first.getByRole('status')).toHaveText('Ringing');
  await first.close();

  const second = await ring();
  await answer(page);
  await expect(second.getByRole('status')).toHaveText('Connected');
  await expect(microphone).toBeChecked();
  const third = await ring();
  await answer(page);
  await expect(third.getByRole('status')).toHaveText('Connected');
  await expect(second.getByRole('status')).toHaveText('The call is over');
  expect(await home.count('GET userdevices/end_video_call', 200)).toBe(2);
  await call.last().getByRole('button', { name: 'Close' }).click();
  await expect(call).toHaveCount(1);
  await expect(call.getByText('Call Ended')).toBeVisible();
});

test('a call that another member has taken, or that is too old, is not taken', async ({ page, home }) => {
  await signIn(page);
  const open = async (minutes: number) => {
    const start_time = new Date(Date.now() - minutes * 60_000).toISOString();
    const data = { type: 'video_stream', qd_id: 'bell', connection_id: 'c', session_id: 's', start_time };
    await page.request.post('simulator/phone/Push/open', { data: { data } });
  };
  const call = page.locator('page-app-video');
  await home.faults({
    path: 'userdevices/start_video_call',
    body: { user_busy: true, user_name: 'Ravi Rao' },
    times: 1,
  });
  await open(9);
  await expect(call.getByText('Busy! Already connected to Ravi Rao')).toBeVisible();
  await call.getByRole('button', { name: 'Close' }).click();
  await expect(call).toHaveCount(0);

  await open(11);
  await expect(call.getByText('Call Expired')).toBeVisible();
  expect(await home.count('GET userdevices/start_video_call')).toBe(1);
  expect(await home.count('GET userdevices/end_video_call')).toBe(0);
});
