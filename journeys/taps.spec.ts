import type { Page } from '@playwright/test';
import { enter, expect, goBack, signIn, tapQuickly, test } from './fixtures';

const CURTAIN = '5ccf7f000004';

/** Moves a finger over these places of the screen, each a moment after the last one. */
async function drag(page: Page, y: number, ...places: number[]) {
  const finger = await page.context().newCDPSession(page);
  let timestamp = Date.now() / 1000;
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: (timestamp += 0.04) });
  await touch('touchStart', { x: places[0], y });
  for (const x of places) await touch('touchMove', { x, y });
  await touch('touchEnd');
}

test('the second half of a double tap switches nothing back and reaches nothing new', async ({
  page,
  home,
}) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  const lamp = page.getByRole('switch', { name: 'Ceiling Light' });
  await expect(lamp).not.toBeChecked();
  await tapQuickly(lamp, 2, 250);
  await expect(lamp).toBeChecked();
  await home.quiet();
  expect(await home.count('POST deviceevents/switch')).toBe(1);

  // The phone's back button leads out of the room, but not out of the app.
  await goBack(page, 2);
  await page.getByRole('button', { name: 'Kitchen', exact: true }).click();
  expect(await home.log()).not.toContainEqual(expect.objectContaining({ path: 'App/minimizeApp' }));
  const recipes = ['Broth', 'Soup', 'Stew', 'Rice', 'Porridge'].map((recipe_name) => ({
    _id: recipe_name,
    recipe_name,
    cycles: [{ temp: 90 }, { temp: 60 }],
  }));
  const body = { cooking_session: { status: false }, recipes };
  await home.faults({ path: 'deviceevents/cooking/session', body });
  await page.getByRole('button', { name: 'Tea Kettle' }).click();
  await page.getByRole('button', { name: 'My Recipes' }).click();
  await tapQuickly(page.getByRole('button', { name: 'Edit Recipe: Broth' }));
  // Under the finger lies a segment now, which doesn't wait for the click.
  await expect(page.getByRole('tab', { name: 'Boil & Keep Warm' })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('button', { name: 'Back' }).click();
  await tapQuickly(page.getByRole('button', { name: 'Edit Recipe: Porridge' }));
  // Neither does a slider.
  const warm = page.getByRole('slider', { name: 'Keep Warm Temperature' });
  await warm.press('ArrowRight');
  await expect(warm).toHaveAttribute('aria-valuenow', '65');
  await page.locator('page-kettle').getByRole('button', { name: 'Close' }).click();

  await page.getByRole('tab', { name: 'Remotes' }).click();
  await page
    .getByRole('button', { name: /^Living Room TV/ })
    .first()
    .click();
  await tapQuickly(page.getByRole('button', { name: 'Power', exact: true }));
  await home.quiet();
  expect(await home.count('POST deviceevents/ircustom')).toBe(1);
  // A key that repeats has sent before the finger is lifted. What comes of it is to be read.
  await home.faults({ path: 'deviceevents/ircustom', status: 500, body: {}, times: 2 });
  await tapQuickly(page.getByRole('button', { name: 'Volume up' }), 2, 250);
  await home.quiet();
  await page.getByRole('alertdialog').getByRole('button').click();

  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.locator('page-profile').getByText('Devices', { exact: true }).click();
  await page.getByRole('button', { name: 'Change Wi-Fi of devices' }).click();
  await page.getByLabel('WiFi Name').fill('Villa New');
  await page.getByLabel('Password', { exact: true }).fill('new-lamps');
  await tapQuickly(page.getByRole('button', { name: 'Next' }), 5);
  // Where "Next" stood, "Submit" tells all devices of the new network.
  await expect(page.getByRole('button', { name: 'Submit' })).toBeVisible();
  await home.quiet();
  expect(await home.count('POST deviceevents/config')).toBe(0);
});

test('on an iPhone a finger from the left edge leads back, unless it moves something or changes its mind', async ({
  page,
  home,
}) => {
  await page.goto('/?as=ios');
  // The browser's own swipe, which no phone has here, would lead back as well.
  await page.addStyleTag({ content: 'html { overscroll-behavior-x: none }' });
  await enter(page, 'owner@example.com');
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Living Room', exact: true }).click();
  const position = page.getByRole('group', { name: 'Balcony Curtain' }).getByRole('slider');
  await home.device(CURTAIN, { report: { curt: { pos: 0 } } });
  await expect(position).toHaveAttribute('aria-valuenow', '0');
  await position.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await position.boundingBox())!;
  const left = x + width / 2;
  await drag(page, y + height / 2, left, left + 30, left + 60, left + 90);
  await expect(position).toHaveAttribute('aria-valuenow', /^[5-9]\d$/);

  await drag(page, 600, 5, 50, 100, 150, 100, 50, 20);
  await home.quiet();
  await home.device(CURTAIN, { report: { curt: { pos: 20 } } });
  await expect(position).toHaveAttribute('aria-valuenow', '20');

  await drag(page, 600, 5, 100, 200, 300);
  await expect(page).toHaveURL(/\/app\/rooms$/);

  await page.getByRole('tab', { name: 'Remotes' }).click();
  await page.locator('remote-box').filter({ hasText: 'Set Top Box' }).getByRole('button').click();
  await page.getByRole('checkbox', { name: 'Hindi' }).click();
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  const programme = page.locator('programme-card').first();
  await expect(programme).toBeVisible();
  await home.quiet();
  const row = (await programme.boundingBox())!.y + 60;
  await drag(page, row, 300, 200, 100, 50);
  await expect(programme).not.toBeInViewport();
  await drag(page, row, 40, 140, 240, 340);
  await expect(programme).toBeInViewport();
});
