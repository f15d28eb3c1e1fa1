import type { Page } from '@playwright/test';
import { expect, goBack, openAppliance, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const KETTLE = '5ccf7f000022';
const SLOW_COOKER = '5ccf7f000027';
const RICE_COOKER = '5ccf7f00002a';

const alert = (page: Page) => page.getByRole('alertdialog');
const orders = async (home: SimulatedHome) =>
  (await home.log())
    .filter(({ method, path }) => method === 'POST' && path?.endsWith('cooking/session'))
    .map(({ body }) => body);

/** Pushes the thumb along its track, by a part of the way. */
async function slide(page: Page, part: number) {
  const thumb = page.getByRole('button', { name: 'slide to start' });
  // Let go half-way, it is still on its way back.
  await thumb.hover();
  const track = (await page.locator('slide-to-start').boundingBox())!;
  const { x, y, width, height } = (await thumb.boundingBox())!;
  await page.mouse.move(x + width / 2, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + width / 2 + track.width * part, y + height / 2, { steps: 4 });
  await page.mouse.up();
}

async function openKettle(page: Page, name: string) {
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page.getByRole('button', { name: 'Kitchen', exact: true }).click();
  await page.getByRole('button', { name }).click();
  return page.locator('page-kettle');
}

test('a kettle makes tea, and tells how far it is', async ({ page, home }) => {
  await signIn(page);
  const kettle = await openKettle(page, 'Tea Kettle');
  await kettle.getByRole('button', { name: 'Warm Milk' }).click();
  await kettle.getByText('Keep in warm always').click();
  await expect(kettle.getByRole('button', { name: /^Keep Warm \(in hrs\)/ })).toBeHidden();
  await kettle.getByText('Keep in warm always').click();
  await slide(page, 0.5);
  expect(await orders(home)).toEqual([]);
  await slide(page, 1);
  await expect(kettle.getByText('Keeping Warm....')).toBeVisible();
  expect(await orders(home)).toMatchObject([
    { userdevice: KETTLE, status: true, type: 1, recipe_name: 'Warm Milk', cycles: [{ time: 300 }] },
  ]);
  await expect(kettle.getByText('300 W')).toBeVisible();
  await home.hurry(1);
  await expect(kettle.getByRole('timer')).toHaveText(/^00:04:/);

  await home.device(KETTLE, { report: { cooking: { sess: { status: 1, pos: 0 } } } });
  await expect(kettle.getByText('Kettle Removed!')).toBeVisible();
  await home.hurry(1);
  await expect(kettle.getByText('Kettle Removed!')).toBeHidden();

  const stop = async () => {
    await kettle.getByRole('button', { name: 'Stop' }).click();
    await alert(page).getByRole('button', { name: 'Stop' }).click();
  };
  await home.faults({ path: 'deviceevents/cooking/session', status: 424, body: {}, times: 1 });
  await stop();
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect(kettle.getByRole('heading', { name: 'Warm Milk' })).toBeVisible();
  const idle = kettle.getByRole('heading', { name: 'Pick your recipe' });
  // Put back, a lifted kettle would heat on. This one stands on its base again with its next report.
  await expect(async () => {
    // A slow tap has ended it all the same.
    if (await idle.isVisible()) return;
    await home.device(KETTLE, { report: { cooking: { sess: { status: 0, pos: false } } } });
    // Out of reach there is no ending it, but a way out.
    await kettle.getByRole('button', { name: 'Close' }).click({ trial: true, timeout: 2000 });
    await kettle.getByRole('button', { name: 'End Session' }).click({ timeout: 2000 });
  }).toPass();
  await expect(idle).toBeVisible();
  expect((await orders(home)).at(-1)).toMatchObject({ userdevice: KETTLE, status: false });
});

test('own recipes are kept, changed and cooked to the end', async ({ page, home }) => {
  const cooker = await openAppliance(page, 'Slow Cooker', 'cookerv2');
  await cooker.getByRole('button', { name: 'Custom recipe' }).click();
  await cooker.getByText('Save this custom recipe').click();
  await cooker.getByLabel('Recipe Name').fill('Porridge');
  await home.device(SLOW_COOKER, { report: { cooking: { sess: { status: 0 } }, power: { power: 2 } } });
  await slide(page, 1);
  await expect(cooker.getByRole('heading', { name: 'Porridge' })).toBeVisible();
  await expect(cooker.getByText('Cooking', { exact: true })).toBeVisible();
  // Heats, keeps warm and ends: some twenty steps.
  for (let step = 0; step < 30; step++) await home.hurry(1);
  await expect(alert(page)).toContainText('Cooking session is complete');
  await alert(page).getByRole('button', { name: 'Okay' }).click();

  await cooker.getByRole('button', { name: 'My Recipes' }).click();
  await cooker.getByRole('button', { name: 'Edit Recipe: Porridge' }).click();
  // The phone's back button leads out of the recipe, not out of the cooker.
  await expect(cooker.getByRole('heading', { name: 'Edit Recipe' })).toBeVisible();
  await goBack(page);
  await cooker.getByRole('button', { name: 'Edit Recipe: Porridge' }).click();
  await cooker.getByLabel('Recipe Name').fill('Oats');
  await cooker.getByRole('button', { name: 'Save', exact: true }).click();
  await cooker.getByRole('button', { name: 'Oats', exact: true }).click();
  await expect(cooker.getByRole('switch', { name: 'Slow Cooker' })).toBeChecked();
  expect((await orders(home)).at(-1)).toMatchObject({
    userdevice: SLOW_COOKER,
    recipe_name: 'Oats',
    cycles: [{ temp: 100, boil_delta: 0 }, { flame: 100 }],
  });
  await expect(cooker.getByText('1500W')).toBeVisible();
  await cooker.getByRole('switch', { name: 'Slow Cooker' }).click();

  await cooker.getByRole('button', { name: 'My Recipes' }).click();
  await cooker.getByRole('button', { name: 'Edit Recipe: Oats' }).click();
  await cooker.getByRole('button', { name: 'Delete this recipe' }).click();
  await alert(page).getByRole('button', { name: 'Delete' }).click();
  await expect(cooker.getByRole('button', { name: 'Tap here to add a recipe' })).toBeVisible();
});

test('a simple cooker cooks for as long as it is told', async ({ page, home }) => {
  const cooker = await openAppliance(page, 'Rice Cooker', 'cooker');
  const power = cooker.getByRole('switch', { name: 'Rice Cooker' });
  await expect(power).toBeVisible();
  await home.faults({ path: 'deviceevents/cooking/session', status: 424, body: {}, times: 1 });
  await power.click();
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await expect(power).not.toBeChecked();
  await power.click();
  await expect(power).toBeChecked();
  await expect(cooker.getByText('300W')).toBeVisible();
  await expect(cooker.getByText('Cooking', { exact: true })).toBeVisible();
  expect((await orders(home)).at(-1)).toMatchObject({ status: 1, type: 4, time: 1800 });

  const report = (sess: object) => home.device(RICE_COOKER, { report: { cooking: { sess } } });
  await report({ status: 1, m: 2, time: 600 });
  await expect(cooker.getByRole('timer')).toHaveText(/^00:(10:00|09:5\d)/);
  await report({ status: 0 });
  await alert(page).getByRole('button', { name: 'Okay' }).click();
  await report({ status: 1, m: 2, time: 1800 });
  await expect(cooker.getByRole('timer')).toHaveText('00:30:00');
  await power.click();
  await expect(cooker.getByText('OFF')).toBeVisible();
  await expect(alert(page)).toBeHidden();
});

test('the kettle of the demo pretends to cook', async ({ page, home }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Explore App Demo' }).click();
  const kettle = await openKettle(page, 'Demo Kettle');
  await kettle.getByRole('button', { name: 'Boiled Eggs' }).click();
  await slide(page, 1);
  await expect(kettle.getByText('1500 W')).toBeVisible();
  await expect(kettle.getByText('60°C')).toBeVisible();
  expect(await orders(home)).toEqual([]);
});
