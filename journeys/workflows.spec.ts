import type { Page } from '@playwright/test';
import { expect, goBack, otherPhone, signIn, test } from './fixtures';

const group = (page: Page) => page.locator('page-config-workflow');
const editor = (page: Page) => page.locator('page-new-trigger');
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

async function openAutomations(page: Page) {
  await signIn(page);
  await showAutomations(page);
}

async function showAutomations(page: Page) {
  await page.getByRole('tab', { name: 'Scenes' }).click();
  await page.locator('ion-segment-button').filter({ hasText: 'Automations' }).click();
}

async function choose(page: Page, option: string) {
  const entry = page.locator('ion-action-sheet').getByText(option, { exact: true });
  await entry.click();
  await expect(entry).toHaveCount(0);
}

/** Chooses in the last action, whose choices are counted from its type on. */
async function fill(page: Page, choices: Record<number, string>) {
  const action = editor(page).locator('app-actions section').last();
  for (const [at, option] of Object.entries(choices)) {
    await action.locator('ion-select').nth(Number(at)).click();
    await choose(page, option);
  }
}

test('a new workflow cools the bedroom on hot days', async ({ page, home }) => {
  await openAutomations(page);
  await page.getByRole('button', { name: 'New Automation' }).click();
  await page.locator('app-new-automation').getByText('Workflow', { exact: true }).click();
  await page.getByLabel('Name').last().fill('Hot days');
  await page.locator('page-create-workflow ion-select').click();
  await choose(page, 'Living Room');
  await page.getByLabel('Starts At').fill('09:05');
  await page.getByLabel('Ends At').fill('09:05');
  await expect(page.getByRole('button', { name: 'Next' })).toBeDisabled();
  await page.getByLabel('Ends At').fill('18:30');
  await press(page, 'Next');

  await choose(page, 'Temperature');
  await choose(page, 'above');
  const value = page.locator('page-trigger-value-sheet');
  await value.getByRole('slider').press('ArrowRight');
  await expect(value.getByRole('status')).toHaveText('2');
  await value.getByRole('button', { name: 'Okay' }).click();
  await expect(editor(page)).toContainText('2 ℃');
  await fill(page, { 0: 'Remote Action', 1: 'Bedroom', 2: 'Bedroom AC', 3: 'Change Temperature' });
  await press(page, 'Save');
  await expect(page.getByText('Save Action 1 and proceed')).toBeVisible();
  await press(page, 'Okay');
  await press(page, 'Save Action');
  await press(page, 'Save');

  await expect(group(page)).toContainText(/When temperature is\s+above\s+2/);
  await expect(group(page)).toContainText('Set Temperature to 22 on Bedroom AC in Bedroom');
  const sent = (await home.log()).findLast(({ path }) => path?.endsWith('workflows/new'));
  expect(sent?.body).toMatchObject({ workflow: { w_type: 'temp_above', starts_at: 905, ends_at: 1830 } });

  await press(page, 'Back');
  await expect(page.getByRole('button', { name: /Hot days/ })).toBeVisible();
});

test('triggers are changed, paused and deleted, and their workflow with them', async ({ page, home }) => {
  await signIn(page);
  // Whoever is quicker than the list of devices waits for it.
  await home.quiet();
  await home.faults({ path: 'userdevices/mydevices', delay: 3000, times: 2 });
  await showAutomations(page);
  await page.getByRole('button', { name: /At Night/ }).click();
  const card = group(page).locator('article').filter({ hasText: 'Exhaust Fan' });
  await expect(card).toBeVisible();
  await home.faults({ path: 'workflows', status: 500, times: 1 });
  await card.getByRole('button', { name: 'Disable' }).click();
  await page.getByRole('alertdialog').getByRole('button').click();
  await card.getByRole('button', { name: 'Disable' }).click();
  await expect(card.getByRole('button', { name: 'Enable' })).toBeVisible();

  await card.getByRole('button', { name: 'Edit' }).click();
  await editor(page).getByRole('button', { name: 'Delete' }).last().click();
  // The phone's back button asks, too.
  await goBack(page);
  await press(page, 'Discard');
  await expect(editor(page)).toHaveCount(0);
  await expect(card).toContainText('Notification');
  await card.getByRole('button', { name: 'Edit' }).click();
  await editor(page).getByRole('button', { name: 'turned ON' }).click();
  await choose(page, 'OFF');
  await choose(page, 'Mirror Light in Bathroom');
  await choose(page, 'App/Online');
  await press(page, 'Save');
  await expect(group(page)).toContainText(/When Mirror Light in Bathroom is\s+OFF/);
  await expect(group(page)).toContainText(
    'Set speed to 3 on Bedroom Fan in Bedroom (delay: 5s) (App/Online)',
  );

  await group(page).locator('article').last().getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(group(page).locator('article')).toHaveCount(1);
  await press(page, 'Delete Workflow');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('No Workflows yet!')).toBeVisible();
});

test('what another phone has changed meanwhile stays changed', async ({ page, home }) => {
  await openAutomations(page);
  await page.getByRole('button', { name: /At Night/ }).click();
  const card = group(page).locator('article').filter({ hasText: 'Exhaust Fan' });
  await expect(card).toContainText('Notification');
  const other = await otherPhone(page);
  const { default_home: home_id } = await other('users/me');
  const [{ _id, name }] = await other(`workflows/get_groups?home_id=${home_id}`);
  await other('workflows/edit_group', { group: _id, name, starts_at: 2000, ends_at: 500 });
  const [, { _id: workflow_id, device_id, w_actions }] = await other(`workflows?workflow_group_id=${_id}`);
  const change = (workflow: object) => other('workflows', { workflow_id, device_id, workflow });

  await card.getByRole('button', { name: 'Edit' }).click();
  await editor(page).getByRole('button', { name: 'Delete' }).last().click();
  await change({ trigger_value: 0 });
  await press(page, 'Save');
  await expect(card).toContainText('OFF');
  await change({ trigger_value: 1, w_actions });

  await card.getByRole('button', { name: 'Edit' }).click();
  await editor(page).getByRole('button', { name: 'turned ON' }).click();
  await change({ w_actions: w_actions.slice(0, 1) });
  await choose(page, 'OFF');
  await choose(page, 'Mirror Light in Bathroom');
  await choose(page, 'App/Online');
  await press(page, 'Save');
  await expect(editor(page)).toHaveCount(0);
  const sent = (await home.log()).findLast(
    ({ method, path }) => method === 'POST' && /workflows$/.test(path!),
  );
  expect(sent?.body).toMatchObject({
    workflow: { trigger_value: 0, starts_at: 2000, ends_at: 500, w_actions: [{ type: 'regulate' }] },
  });

  await other('workflows/delete_group', { group: _id });
  await group(page).getByRole('banner').getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByText('No Workflows yet!')).toBeVisible();
});

test('past runs tell which action failed, and why', async ({ page, home }) => {
  await openAutomations(page);
  await page.getByRole('button', { name: /At Night/ }).click();
  await group(page).getByRole('button', { name: 'History' }).first().click();
  const runs = page.locator('page-workflow-history').getByRole('button', { name: /11:10 PM/ });
  await expect(runs).toHaveCount(20);
  await runs.filter({ hasText: '1 Failed' }).first().click();
  const details = page.locator('page-wflow-history-details');
  await expect(details).toContainText('Turn ON Mirror Light in Bathroom');
  await details.getByRole('button', { name: 'Action failed' }).click();
  await expect(page.getByRole('alertdialog', { name: 'Action failed' })).toContainText('Device is offline');
  await press(page, 'Okay');
  await details.getByRole('button', { name: 'Close' }).click();
  await press(page, 'Close');

  // Runs without results aren't listed; older ones may have some.
  const idle = { createdAt: new Date().toISOString(), action_result: [] };
  await home.faults({ path: 'workflows/history?offset=0', body: [idle] });
  await group(page).getByRole('button', { name: 'History' }).first().click();
  await expect(runs.first()).toBeVisible();
});
