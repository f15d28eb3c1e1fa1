import { expect, signIn, tapQuickly, test } from './fixtures';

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

  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Kitchen', exact: true }).click();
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
