import type { Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last().click();
const lastBody = async (home: SimulatedHome, path: string) =>
  (await home.log()).findLast((entry) => entry.path?.endsWith(path))?.body;

test('a complaint is raised, talked over and rated', async ({ page, home }) => {
  await signIn(page);
  await page.goto('/app/settings/ContactUsPage');
  await press(page, 'Raise a Complaint');
  await press(page, 'New Complaint');
  await press(page, /Issue Type/);
  await press(page, 'Hardware related');
  await press(page, /^Issue Select/);
  await press(page, 'Sensor issues');
  await press(page, 'Submit');
  await expect(page.getByText('Please Select the Device')).toBeVisible();
  await press(page, /^Device Select/);
  await press(page, 'Bedroom Board in Bedroom');
  await expect(page.getByRole('button', { name: /^Device Bedroom Board/ })).toBeVisible();
  await page.getByRole('textbox', { name: 'Description' }).fill('The reading jumps.');
  await press(page, 'Submit');
  const tickets = page.locator('page-tickets-list');
  await expect(tickets.locator('.ticket').last()).toContainText(
    /Sensor issues.*The reading jumps\..*Pending/s,
  );
  expect(await lastBody(home, 'opsupport/new')).toMatchObject({
    ...{ title: 'Sensor issues', priority: '2', ticket_type: 'hardware', status: 'pending' },
    deviceObj: { device_name: 'Bedroom Board' },
  });

  const details = page.locator('page-ticket-details');
  const say = async (text: string) => {
    await press(page, 'Send New Message');
    await page.getByPlaceholder('Enter your message').fill(text);
    await page.getByRole('button', { name: 'Send', exact: true }).click();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  };
  await home.faults({ path: 'opsupport/conversation', status: 500, times: 1 });
  await press(page, /Device is offline/);
  await press(page, 'Okay');
  await details.getByRole('button', { name: 'Retry' }).click();
  await expect(details.locator('.message')).toHaveCount(2);
  await home.faults({ path: 'opsupport/comment', status: 500, body: {}, delay: 500, times: 1 });
  await press(page, 'Send New Message');
  await page.getByPlaceholder('Enter your message').fill('Lost words');
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(details.locator('.waiting')).toHaveText(/Lost words/);
  await press(page, 'Okay');
  await expect(details.locator('.message')).toHaveCount(2);
  await say('It happened again.');
  const answers = details.getByText('Thank you, we will get back to you.');
  await expect(answers).toHaveCount(1);
  // The phone sleeps while the next answer comes.
  await home.broker(false);
  await say('And again.');
  await expect(details.locator('.message:not(.waiting)').last()).toContainText('And again.');
  await home.hurry(1);
  await home.broker(true);
  await home.phone({ facility: 'App', event: 'resume' });
  await expect(answers).toHaveCount(2);

  // The list is still being read again when the next complaint is begun.
  await home.faults({ path: 'opsupport', delay: 2000, times: 1 });
  await details.getByRole('button', { name: 'Close' }).click();
  await press(page, 'New Complaint');
  await press(page, /Issue Type/);
  await press(page, 'Other');
  await expect.poll(() => home.count('GET opsupport', 200)).toBe(2);
  await press(page, 'Submit');
  await expect(tickets.locator('.ticket').last()).toContainText(/Other.*Pending/s);

  await press(page, 'Provide Feedback');
  const rating = page.locator('page-ticket-feedback');
  await expect(rating.getByRole('button', { name: 'Submit' })).toHaveCount(0);
  await rating.getByRole('radio', { name: '5/5' }).click();
  await rating.getByRole('radio', { name: '2/5' }).click();
  await rating.getByRole('button', { name: 'Submit' }).click();
  await expect(rating).toHaveCount(0);
  expect(await lastBody(home, 'opsupport/feedback')).toMatchObject({ rating: 2, message: '' });
});

test('questions are found by category and by word', async ({ page }) => {
  await signIn(page);
  await page.goto('/app/settings/SupportMainPage');
  await press(page, 'FAQ');
  await press(page, 'IR Dome');
  const faqs = page.locator('page-faqs');
  await expect(faqs).toContainText('IR Dome FAQs');
  await press(page, 'How do I reset the IR Dome?');
  await expect(faqs.getByText('Hold the key of the IR Dome')).toBeVisible();
  await faqs.getByRole('searchbox').fill('zebra');
  await expect(faqs.getByText('No results found :(')).toBeVisible();
  await faqs.getByRole('searchbox').fill(' ');
  await press(page, 'How do I reset the IR Dome?');
  await expect(faqs.getByText('Hold the key of the IR Dome')).toBeVisible();
});

test('a survey is answered once', async ({ page, home }) => {
  await signIn(page);
  await page.goto('/app/settings/FeedbackPage');
  await press(page, 'Feedback');
  await press(page, /How do you like the app/);
  await press(page, 'Submit');
  await expect(page.getByRole('alertdialog')).toContainText('Please fill required questions');
  await press(page, 'Okay');
  await page.getByRole('textbox', { name: 'Your name' }).fill('Asha');
  await page.getByRole('radio', { name: 'Scenes' }).click();
  await page.getByRole('checkbox', { name: 'My ideas' }).click();
  await page.locator('app-date-field input').fill('2026-12-28');
  await press(page, 'Submit');
  await expect(page.getByText('Thank you for submitting')).toBeVisible();
  expect(await lastBody(home, 'surveyanswer/new')).toMatchObject({
    answers: [
      { response: 'Asha' },
      { response: 'Scenes' },
      { response: 'My ideas' },
      { response: '2026-12-28' },
    ],
  });
  await press(page, /How do you like the app/);
  await expect(page.getByRole('alertdialog')).toContainText('you have already given feedback');
});

test('a device tells how it is', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.locator('page-profile').getByText('Devices', { exact: true }).click();
  await page.locator('page-sboard-list').getByText('Living Room Board', { exact: true }).click();
  await press(page, /^Device warranty/);
  await expect(page.locator('page-warranty-details')).toContainText(/Start Date\s*15-Jan-2026/);
  await page.locator('page-warranty-details').getByRole('button', { name: 'Close' }).click();

  await press(page, /^Device Health/);
  const health = page.locator('page-device-health');
  await expect(health).toContainText(/Signal Strength\s*Excellent.*-58\.40 dBm/s);
  await expect(health).toContainText(/Internet Connectivity\s*Connected/);
  await press(page, /^Forget Network/);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Forget Network' }).click();
  await expect.poll(() => lastBody(home, 'deviceevents/rpc')).toMatchObject({ action: 'delDevice' });
});
