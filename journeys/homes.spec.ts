import type { Page } from '@playwright/test';
import { expect, otherPhone, signIn, test } from './fixtures';

/** A screen by its name: while one comes in, the one before is still there. */
const on = (page: Page, screen: string) => page.locator(`page-${screen}`);
const press = (page: Page, screen: string, name: string | RegExp) =>
  on(page, screen).getByRole('button', { name }).click();
const answer = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name }).click();
/** The Home tab's heading, by which the user can change to another home. */
const current = (page: Page, name: string) => on(page, 'home').getByRole('button', { name });

async function openSettings(page: Page, entry: string) {
  await page.getByRole('tab', { name: 'Settings' }).click();
  await press(page, 'profile', entry);
}

async function openHome(page: Page, home: string) {
  await openSettings(page, 'Homes');
  await press(page, 'registerHome', home);
}

test('who has no home makes one and lands in it', async ({ page, home }) => {
  await signIn(page, 'new@example.com');
  await press(page, 'setup', 'New Home');
  const form = on(page, 'create-home');
  await form.getByLabel('Name').fill('Cottage by the sea');
  await press(page, 'create-home', 'Grab');
  await answer(page, 'Okay');
  await expect(form.getByRole('img', { name: 'OK' })).toBeVisible();
  await press(page, 'create-home', 'Create Home');
  await expect(page.getByText('name must not exceed 15 characters')).toBeVisible();
  await form.getByLabel('Name').fill('Cottage');
  await press(page, 'create-home', 'Create Home');
  await expect(current(page, 'Cottage')).toBeVisible();
  const created = (await home.log()).filter(({ path }) => path?.endsWith('homes/new'));
  expect(created.map(({ body }) => body)).toEqual([
    { display_name: 'Cottage', lati: '17.4401237', longi: '78.3489012' },
  ]);
});

test('a room is made, renamed and deleted', async ({ page }) => {
  await signIn(page);
  await openSettings(page, 'Rooms');
  await press(page, 'display-rooms', 'Create Room');
  const room = on(page, 'createRoom');
  await room.getByLabel('Room Name').fill('Room 7');
  await room.locator('ion-select').click();
  await page.getByRole('radio', { name: 'Porch' }).click();
  await press(page, 'createRoom', 'Create Room');
  await expect(page.getByText('Room Name CAN NOT contain numbers')).toBeVisible();
  await room.getByLabel('Room Name').fill('Porch');
  await press(page, 'createRoom', 'Create Room');

  await press(page, 'display-rooms', 'Porch');
  await press(page, 'room-details', 'Edit');
  await on(page, 'edit-room').getByLabel('Room Name').fill('Veranda');
  await press(page, 'edit-room', 'Update Room');
  await expect(on(page, 'room-details').locator('ion-item').getByText('Veranda')).toBeVisible();
  // Left open in another tab, it goes without a word.
  await page.getByRole('tab', { name: 'Devices' }).click();
  await press(page, 'rooms', /^Veranda$/);
  await expect(on(page, 'switches-in-room')).toBeVisible();
  await page.getByRole('tab', { name: 'Settings' }).click();
  await press(page, 'room-details', 'Delete Room');
  await answer(page, 'Delete');
  const rooms = on(page, 'display-rooms');
  await expect(rooms.getByRole('button', { name: 'Living Room' })).toBeVisible();
  await expect(rooms.getByText(/Porch|Veranda/)).toHaveCount(0);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await press(page, 'rooms', /^Living Room$/);
});

test('what another phone has renamed meanwhile keeps its name', async ({ page, home }) => {
  await signIn(page);
  const other = await otherPhone(page);
  const { default_home: villa } = await other('users/me');
  await openSettings(page, 'Rooms');
  await press(page, 'display-rooms', 'Study');
  const { rooms } = await other(`rooms/myrooms?home=${villa}`);
  const { _id: room } = rooms.find(({ name }: { name: string }) => name === 'Study');
  await other('rooms/myroom', { room, name: 'Library' });
  await press(page, 'room-details', 'Edit');
  await on(page, 'edit-room').locator('ion-select').click();
  await page.getByRole('radio', { name: 'hall' }).click();
  await press(page, 'edit-room', 'Update Room');
  await expect(on(page, 'room-details').getByText('Library').first()).toBeVisible();
  await expect(on(page, 'room-details').getByText('hall')).toBeVisible();

  await openHome(page, 'Green Villa');
  await other('homes/myhomes', { home: villa, display_name: 'Old Villa' });
  await press(page, 'home-details', 'Edit');
  await home.phone({ facility: 'Geolocation', delay: 2000 });
  await press(page, 'edit-home', 'Grab');
  // Not before the phone knows where it is.
  await press(page, 'edit-home', 'Update Home');
  await press(page, 'home-details', 'back');
  await expect(on(page, 'registerHome').getByText('Old Villa')).toBeVisible();
  const moved = (await home.log()).filter(({ body }) => Object(body).lati);
  expect(moved.map(({ path }) => path)).toEqual(['/api/v1/homes/myhomes']);
});

test('who asks to join a home gets in once its owner agrees', async ({ page, browser, baseURL, home }) => {
  await page.goto('/?as=ios');
  await signIn(page, 'new@example.com');
  await press(page, 'setup', 'Join Home');
  const search = on(page, 'join-home-search');
  await search.getByRole('searchbox').fill('owner@example.com');
  await press(page, 'join-home-search', 'Search');
  await expect(search.getByText('Found 2 Homes')).toBeVisible();
  await search.getByRole('listitem').filter({ hasText: 'Lake House' }).getByRole('button').click();
  await answer(page, 'Okay');
  await expect(search.getByRole('button', { name: 'Request sent' })).toBeDisabled();
  await press(page, 'join-home-search', 'Close');

  const owner = await browser.newPage({ baseURL });
  await signIn(owner);
  await openHome(owner, 'Lake House');
  await press(owner, 'home-details', 'Users');
  await press(owner, 'home-users', 'Nina Das');
  await press(owner, 'pending-user-details', 'Approve User');
  const users = on(owner, 'home-users');
  await expect(users.getByText('Other Users')).toBeVisible();
  await expect(users.getByText('Pending Users')).toHaveCount(0);

  await press(page, 'setup', 'Recheck approval');
  await expect(current(page, 'Lake House')).toBeVisible();
  // Its doorbells ring here, too. The owner's phone has signed in before.
  const logins = async () =>
    (await home.log()).filter(({ path }) => path === 'PartnerCloud/loginOrRegitserWithUID');
  await expect.poll(logins).toHaveLength(2);
  await owner.close();
});

test('the owner adds and removes members', async ({ page, home }) => {
  await signIn(page);
  await openHome(page, 'Lake House');
  await press(page, 'home-details', 'Users');
  await press(page, 'home-users', 'Add user');
  await page.getByPlaceholder('User Email or Phone').fill('member@example.com');
  await answer(page, 'Add');
  await expect(page.getByText('User Added in Home')).toBeVisible();
  await answer(page, 'Okay');
  await press(page, 'home-users', 'Ravi Rao');
  await press(page, 'other-user-details', 'Delete User');
  const users = on(page, 'home-users');
  await expect(users.getByRole('button', { name: 'Asha Rao' })).toBeVisible();
  await expect(users.getByText('Ravi Rao')).toHaveCount(0);

  const nameless = { _id: 'nameless', phone: '9812300009' };
  await home.faults({ path: 'homes/add_user_to_home', body: { user_data: nameless }, times: 1 });
  await press(page, 'home-users', 'Add user');
  await page.getByPlaceholder('User Email or Phone').fill(nameless.phone);
  await answer(page, 'Add');
  await answer(page, 'Okay');
  await press(page, 'home-users', nameless.phone);
  await expect(on(page, 'other-user-details').locator('ion-title')).toHaveText(nameless.phone);
});

test('who is removed from a home goes on in another one, and without any stays where one is set up', async ({
  page,
  browser,
  baseURL,
  home,
}) => {
  const owner = await browser.newPage({ baseURL });
  await signIn(owner);
  await openHome(owner, 'Lake House');
  await press(owner, 'home-details', 'Users');
  await press(owner, 'home-users', 'Add user');
  await owner.getByPlaceholder('User Email or Phone').fill('member@example.com');
  await answer(owner, 'Add');
  await answer(owner, 'Okay');
  await press(owner, 'home-users', 'back');
  await press(owner, 'home-details', 'back');

  await page.goto('/?as=ios');
  await signIn(page, 'member@example.com');
  await expect(current(page, 'Green Villa')).toBeVisible();
  await press(owner, 'registerHome', 'Green Villa');
  await press(owner, 'home-details', 'Users');
  await press(owner, 'home-users', 'Ravi Rao');
  await press(owner, 'other-user-details', 'Delete User');
  await expect(on(owner, 'home-users').getByText('Ravi Rao')).toHaveCount(0);
  await owner.close();

  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect(page.getByRole('alertdialog', { name: 'Green Villa' })).toBeVisible();
  await answer(page, 'Okay');
  await expect(current(page, 'Lake House')).toBeVisible();

  await openHome(page, 'Lake House');
  await press(page, 'home-details', 'Quit Home');
  await answer(page, 'Quit Home');
  await expect(on(page, 'setup')).toBeVisible();
  await home.phone({ facility: 'App', event: 'resume', data: {} });
  await home.quiet();
  await expect(on(page, 'setup')).toBeVisible();
});

test('who quits a home goes on in one that they were let into since the sign-in', async ({ page }) => {
  await signIn(page, 'member@example.com');
  const owner = await otherPhone(page);
  const homes: { _id: string; display_name: string }[] = await owner('homes/myhomes');
  const { _id: home } = homes.find(({ display_name }) => display_name === 'Lake House')!;
  await owner('homes/add_user_to_home', { home, user: 'member@example.com' });
  await openHome(page, 'Lake House');
  await press(page, 'home-details', 'Make it default');
  await press(page, 'home-details', 'back');
  await press(page, 'registerHome', 'Green Villa');
  await press(page, 'home-details', 'Quit Home');
  await answer(page, 'Quit Home');
  await expect(on(page, 'profile').getByText('Lake House')).toBeVisible();
});

test('a home is entered, and another one made and deleted', async ({ page, home }) => {
  await signIn(page);
  await openHome(page, 'Lake House');
  await press(page, 'home-details', 'Enter Home');
  await answer(page, 'Enter Home');
  await expect(current(page, 'Lake House')).toBeVisible();
  await home.quiet();
  // Each home's devices are asked over its own connection.
  const log = await home.log();
  const published = log.filter(({ kind }) => kind === 'publish');
  expect(published.filter(({ status }) => status === 404)).toEqual([]);
  // Its doorbells ring only for who is signed in to its own account.
  expect(log.filter(({ path }) => path === 'PartnerCloud/loginOrRegitserWithUID')).toHaveLength(2);

  // The browser's button leads to the page before, which comes without the home that it was given.
  await page.goBack();
  await press(page, 'registerHome', 'Lake House');
  await press(page, 'home-details', 'Edit');
  await on(page, 'edit-home').getByLabel('Name').fill('Boat House');
  await press(page, 'edit-home', 'Update Home');
  await press(page, 'home-details', 'back');
  await press(page, 'registerHome', 'back');
  await expect(on(page, 'profile').getByText('Boat House')).toBeVisible();

  await openSettings(page, 'Homes');
  await press(page, 'registerHome', 'create a new Home');
  await on(page, 'create-home').getByLabel('Name').fill('Hut');
  await press(page, 'create-home', 'Create Home');
  await press(page, 'registerHome', 'Hut');
  await press(page, 'home-details', 'Delete Home');
  await answer(page, 'Delete');
  const homes = on(page, 'registerHome');
  await expect(homes.getByRole('button', { name: 'Boat House' })).toBeVisible();
  await expect(homes.getByText('Hut')).toHaveCount(0);
});

test('who hands a home over can leave it, but not delete it', async ({ page }) => {
  await signIn(page);
  await openHome(page, 'Lake House');
  await press(page, 'home-details', 'Make it default');
  await expect(on(page, 'home-details').getByText('yes', { exact: true })).toBeVisible();
  await press(page, 'home-details', 'Delete Home');
  await expect(page.getByText('Default Home can not be deleted')).toBeVisible();
  await answer(page, 'Okay');
  await press(page, 'home-details', 'back');

  await press(page, 'registerHome', 'Green Villa');
  await press(page, 'home-details', 'Change Prime User');
  await answer(page, 'Yes');
  await page.getByRole('radio', { name: 'Ravi Rao' }).click();
  await answer(page, 'Okay');
  await press(page, 'profile', 'Homes');
  await press(page, 'registerHome', 'Green Villa');
  await press(page, 'home-details', 'Delete Home');
  await answer(page, 'Delete');
  await expect(page.getByText('You are not the Prime User to delete the home')).toBeVisible();
  await answer(page, 'Okay');
  await press(page, 'home-details', 'Quit Home');
  await answer(page, 'Quit Home');
  await press(page, 'profile', 'Homes');
  const homes = on(page, 'registerHome');
  await expect(homes.getByRole('button', { name: 'Lake House' })).toBeVisible();
  await expect(homes.getByText('Green Villa')).toHaveCount(0);
});
