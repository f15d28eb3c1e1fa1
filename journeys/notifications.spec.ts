import type { Page } from '@playwright/test';
import { idOf } from '../simulator/ids';
import { expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const list = (page: Page) => page.locator('page-notification-disp');
const card = (page: Page, text: string) => list(page).locator('article').filter({ hasText: text });

async function openList(page: Page) {
  await page
    .getByRole('button', { name: /notification/i })
    .first()
    .click();
  await expect(list(page).locator('article').first()).toBeVisible();
}

const bodies = async (home: SimulatedHome, path: string) =>
  (await home.log()).filter((entry) => entry.path?.endsWith(path)).map(({ body }) => body);

test('notifications are read, answered and closed', async ({ page, home }) => {
  await signIn(page);
  await openList(page);

  await card(page, 'Window Blinds').getByRole('button', { name: 'Cancel' }).click();
  await expect(card(page, 'Window Blinds').getByRole('button', { name: 'Cancel' })).toHaveCount(0);
  const notification_id = idOf('notification', 'Window Blinds');
  expect(await bodies(home, 'dismiss_schedule')).toMatchObject([{ notification_id, is_cancelled: true }]);

  await home.faults({ path: 'epg/watch_now', status: 424, body: {}, times: 1 });
  await card(page, 'Cricket Live').getByRole('button', { name: 'Watch Now' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await card(page, 'Cricket Live').getByRole('button', { name: 'Watch Now' }).click();
  await expect(card(page, 'Cricket Live').getByRole('button', { name: 'Watch Now' })).toHaveCount(0);
  const [, { channelid, device }] = (await bodies(home, 'watch_now')) as Record<string, unknown>[];
  expect({ channelid, device }).toEqual({ channelid: expect.any(String), device: '5ccf7f000003' });

  await card(page, 'Evening Lights').getByRole('button').click();
  await expect(page.getByRole('alertdialog').last()).toContainText(
    /The routine has run on \w{3} \w{3} \d\d \d{4}, /,
  );
  await page.getByRole('button', { name: 'Okay' }).click();

  await card(page, 'Ticket 1042').getByRole('button').click();
  await expect(page.locator('page-ticket-details')).toContainText('The porch board drops out');
  await page.locator('page-ticket-details').getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog', { name: 'Notifications' })).toBeVisible();
  await list(page).getByRole('button', { name: 'Close' }).click();
  await expect(list(page)).toHaveCount(0);
  await expect(page.getByRole('button', { name: /notification/i }).first()).toBeFocused();
});

test('the list goes on as it is scrolled, and begins after midnight', async ({ page, home }) => {
  const midnight = new Date().setHours(0, 0, 30);
  const notes = (from: number, count: number, display_time: number | string) =>
    Array.from({ length: count }, (_, at) => ({
      _id: `n${from + at}`,
      type: 'TEST',
      seen: false,
      display_time,
      data: { notif_heading: `Note ${from + at}.`, notif_message: 'Something was said' },
    }));
  await signIn(page);
  await home.faults({
    path: 'notifications/get_all',
    body: [...notes(0, 1, Date.now() + 1000), ...notes(1, 18, midnight), ...notes(19, 1, 'some day')],
    times: 1,
  });
  await openList(page);
  await expect(list(page).locator('h2, h3').first()).toHaveText('Today');
  await expect(list(page).locator('h2, h3').nth(1)).toHaveText('Note 0.');
  await expect(list(page).locator('h2, h3').nth(2)).toHaveText('Earlier');
  // One more has come meanwhile and moved an older one to the next page.
  await home.faults({ path: 'notifications/get_all', body: notes(19, 3, midnight), times: 1 });
  await card(page, 'Note 19.').scrollIntoViewIfNeeded();
  await expect(card(page, 'Note 21.')).toBeAttached();
  await expect(list(page).locator('ion-infinite-scroll')).toHaveCount(0);
  const seen = (await bodies(home, 'change_notif_seen')) as { notifications: string[] }[];
  expect(seen.map(({ notifications }) => notifications.length)).toEqual([20, 22]);

  await expect(list(page).locator('.unseen')).toHaveCount(22);
  await list(page).getByRole('button', { name: 'Mark all as read' }).click();
  await expect(list(page).locator('.unseen')).toHaveCount(0);
});

test('what comes with a custom notification sees nothing of the app', async ({ page, home }) => {
  await page.goto('/?as=android');
  await signIn(page);
  const html = `<h1 onclick="this.textContent = 'clicked'">Offer</h1><p style="color: gold">Half price</p>
    <script>document.querySelector('p').textContent = 'inline'</script>
    <img src="nowhere:" onerror="document.querySelector('p').textContent = 'handler'">`;
  const script = `
    let seen = 'nothing';
    try { seen = parent.localStorage.length; } catch {}
    try { seen = localStorage.length; } catch {}
    document.querySelector('p').textContent += ', and it sees ' + seen;`;
  const body = { custom_notification: { data: { html, script } } };
  await home.faults({ path: 'userdevices/custom_notification', body, times: 1 });
  const data = { type: 'custom_notification', custom_notification_id: 'offer' };
  await page.request.post('simulator/phone/Push/open', { data: { data } });

  const content = page.frameLocator('page-custom-notification iframe');
  await content.getByRole('heading').click();
  await expect(content.getByRole('heading')).toHaveText('Offer');
  await expect(content.locator('p')).toHaveText('Half price, and it sees nothing', { timeout: 15_000 });
});

test('preferences are kept, and a refused switch goes back', async ({ page, home }) => {
  await signIn(page);
  await page.goto('/app/settings/NotificationSettingsPage');
  const option = (name: string) => page.getByRole('switch', { name });
  const receive = option('Receive Notifications');
  await expect(receive).toBeChecked();

  await home.faults({ path: 'users/stop_all_notifications', status: 500, body: {}, times: 1 });
  await receive.click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await expect(receive).toBeChecked();

  await option('Door bell').click();
  await option('Sounds').click();
  const other = await otherPhone(page);
  await other('users/set_notification_pref', { notification_pref: ['DOOR_BELL', 'MOTION'] });
  await page.getByRole('button', { name: 'Save Preferences' }).click();
  await expect(page.getByText('Settings saved')).toBeVisible();
  // Whether energy is estimated wasn't touched.
  expect(await home.count('PUT users/me')).toBe(0);
  await page.reload();
  await expect(option('Motion in locked rooms')).toBeChecked();
  await expect(option('Schedules and routines')).not.toBeChecked();
  await expect(option('Door bell')).not.toBeChecked();
  await expect(option('Sounds')).not.toBeChecked();
});
