import type { Page } from '@playwright/test';
import { expect, otherPhone, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

const tile = (page: Page, name: string) => page.locator('special-device').filter({ hasText: name });

const sent = async (home: SimulatedHome, path: string) =>
  (await home.log()).findLast((entry) => entry.method === 'POST' && entry.path?.includes(path))?.body;

test('a printed doorbell tells who called, and becomes the tag of a pet', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await tile(page, 'Gate Bell').getByRole('button').first().click();
  const bell = page.locator('qr-doorbell');
  await expect(bell.getByRole('heading', { level: 3 })).toHaveText(['Answered Call', 'Missed Call']);

  const missed = bell.getByRole('listitem').filter({ hasText: 'Missed Call' });
  await home.faults({ path: 'userdevices/qr_block_client', status: 500, times: 1 });
  await missed.getByRole('button', { name: 'Block Caller' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await missed.getByRole('button', { name: 'Block Caller', exact: true }).click();
  await expect(missed.getByRole('button', { name: 'Un-Block Caller' })).toBeVisible();
  await expect(bell.getByRole('button', { name: 'Block Caller', exact: true })).toHaveCount(1);

  const settings = page.locator('qr-doorbell-config');
  const choose = async (field: string, choice: string) => {
    await settings
      .locator('ion-select')
      .filter({ has: page.getByRole('button', { name: field }) })
      .click();
    await page.locator('ion-action-sheet').getByText(choice).click();
    await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  };
  await bell.getByRole('button', { name: 'Edit' }).click();
  await choose('Use as', 'Pet Tag');
  await settings.getByLabel('Pet Name').fill('Bruno');
  await choose('Animal/Breed', 'Dog');
  await settings.getByRole('button', { name: 'Save' }).click();
  await expect(bell.getByText('Pet Tag')).toBeVisible();
  expect(await sent(home, 'userdevices/userdevice')).toMatchObject({
    'meta.qr_meta': { usecase: 'PET_TAG', pet_name: 'Bruno', pet_type: 'dog' },
  });

  // On another phone it's a cat by now.
  const { id } = (await sent(home, 'userdevices/userdevice')) as { id: string };
  const cat = { usecase: 'PET_TAG', pet_name: 'Minka', pet_type: 'cat' };
  await (
    await otherPhone(page)
  )('userdevices/userdevice', { id, 'meta.qr_meta': cat });
  await bell.getByRole('button', { name: 'Edit' }).click();
  await expect(settings.getByLabel('Pet Name')).toHaveValue('Minka');
  await choose('Use as', 'QR Video Doorbell');
  await settings.getByRole('button', { name: 'Save' }).click();
  await expect(bell.getByText('QR Video Doorbell')).toBeVisible();
  expect(await sent(home, 'userdevices/userdevice')).toHaveProperty(['meta.qr_meta'], {
    usecase: 'VIDEO_DOORBELL',
  });
});

test("a camera's live view opens in the app's colours, for the home that is current", async ({
  page,
  home,
}) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await tile(page, 'Porch Camera').getByRole('button').first().click();
  const opened = async () =>
    (await home.log()).find(
      ({ path }) => path?.includes('PartnerCloud') && path.includes('startCameraLivePlay'),
    );
  await expect.poll(async () => JSON.stringify(await opened())).toContain('cam6c');
  await expect(tile(page, 'Porch Camera').getByRole('button').first()).toBeEnabled();
});

test('a camera shows what it has noticed, with the picture', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  await page
    .getByRole('button', { name: /Porch Camera$/ })
    .last()
    .click();
  const alerts = page.locator('app-ty-notifications');
  await expect(alerts.getByRole('listitem')).toContainText(['Movement Alert', 'Doorbell']);
  await expect(alerts.getByRole('listitem')).toHaveCount(2);
  await alerts.getByRole('button', { name: 'Motion detected' }).click();
  const picture = page.locator('ion-modal figure img');
  await expect(picture).toBeVisible();
  await page.locator('ion-modal').getByRole('button', { name: 'Close' }).click();
  await expect(picture).toHaveCount(0);
});

test('a camera in the home is tried out, added and shared with some', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('button', { name: 'Add' }).first().click();
  await page.getByPlaceholder('Search Device Types').fill('camera');
  await page.getByRole('button', { name: 'IP Camera' }).click();
  await page.getByRole('button', { name: 'Next' }).click();

  const setup = page.locator('page-config-camera');
  const choose = async (within: string, field: string, choice: string) => {
    await page
      .locator(within)
      .locator('ion-select')
      .filter({ has: page.getByRole('button', { name: field }) })
      .click();
    await page.locator('ion-action-sheet').getByText(choice, { exact: true }).click();
    await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  };
  await expect(setup.getByText('2 Setup Your Camera')).toBeVisible();
  await choose('page-config-camera', 'Brand', 'HIKVISION');
  await choose('page-config-camera', 'Model', 'EXIR FIXED DOME Network Camera');
  for (const [at, part] of ['192', '168', '1', '64'].entries())
    await setup.getByLabel(`IP Address ${at + 1}`).fill(part);
  await setup.getByLabel('Port', { exact: true }).fill('554');
  await setup.getByLabel('Username').fill('viewer');
  await setup.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('alertdialog', { name: 'Invalid Credentials' }).getByRole('button').click();

  const test = async (nth: number, result: string) => {
    await setup.getByRole('button', { name: 'Test Connection' }).nth(nth).click();
    const alert = page.getByRole('alertdialog');
    await expect(alert).toContainText(result);
    await alert.getByRole('button').click();
    await expect(alert).toHaveCount(0);
  };
  await setup.getByLabel('Password').fill('garage-view');
  await test(0, 'Connection Failed');
  await setup.getByLabel('Password').fill('garden-view');
  await test(0, 'Connection Successful');
  await choose('page-config-camera', 'Paired Device', 'Living Room Board in Living Room');
  await setup.getByLabel('Port (Online)', { exact: true }).fill('8554');
  await test(1, 'Connection Successful');
  await setup.getByRole('button', { name: 'Next' }).click();

  const last = page.locator('page-create-camera');
  await last.getByLabel('Name').fill('Garden');
  await last.getByRole('button', { name: 'Assign to Room' }).click();
  await page.locator('ion-action-sheet').getByText('Add a new room').click();
  await page.getByPlaceholder('Room name').fill('Shed 2');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Add' }).click();
  await expect(last.getByText('Shed 2')).toBeVisible();
  await choose('page-create-camera', 'Camera Access', 'Selected Users');
  await expect(last.getByRole('checkbox', { name: 'Asha Rao' })).toBeDisabled();
  await last.getByRole('button', { name: 'Create Camera' }).click();
  await page.getByRole('alertdialog', { name: 'Success' }).getByRole('button').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(await sent(home, 'camera/new')).toMatchObject({
    url: '192.168.1.64',
    connectivity_type: 3,
    udp_offline_port: 554,
    http_offline_port: 80,
    use_online: true,
    udp_online_port: 8554,
    accessable_users: [expect.any(String)],
  });
});

test('a tap on an IP camera shows what it sees, or says why not', async ({ page, home }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Devices' }).click();
  const camera = page.locator('ip-camera').getByRole('button', { name: 'Driveway' });
  await home.phone({ facility: 'TcpSocket', missing: true });
  await camera.click();
  await page.getByRole('alertdialog', { name: 'Unable to Communicate' }).getByRole('button').click();
  await home.phone({ facility: 'TcpSocket', missing: false });
  await camera.click();
  const opened = async () => (await home.log()).filter(({ path }) => path === 'StreamPlayer/play').length;
  await expect.poll(opened).toBe(1);

  // Whoever has gone elsewhere before it answers doesn't want to see it any more.
  await home.phone({ facility: 'TcpSocket', delay: 1000 });
  await camera.click();
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.waitForTimeout(1500);
  expect(await opened()).toBe(1);
});

test('whoever may not see a camera any more is kept from it, and nobody else', async ({ page, home }) => {
  await signIn(page, 'member@example.com');
  await page.getByRole('tab', { name: 'Devices' }).click();
  const driveway = page.locator('ip-camera').getByRole('button', { name: 'Driveway' });
  const porch = tile(page, 'Porch Camera').getByRole('button').first();
  const shown = async () =>
    (await home.log()).filter(
      ({ path, status }) => /StreamPlayer.play|startCameraLivePlay/.test(path!) && status === 200,
    ).length;

  await expect(driveway).toBeVisible();
  // A backend that fails says nothing of it.
  await home.faults({ path: 'camera', status: 502 });
  await porch.click();
  await expect.poll(shown).toBe(1);
  await driveway.click();
  await expect.poll(shown).toBe(2);
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await home.faults({ path: 'camera' });

  const [asOwner, asMember] = [await otherPhone(page), await otherPhone(page, 'member@example.com')];
  const { _id: user, default_home: home_id } = await asMember('users/me');
  const [{ _id: camera_id, owner }] = await asOwner(`camera?home_id=${home_id}`);
  const access = { home_id, camera_id, users: [owner] };
  await expect(asMember('camera/toggle_access', access)).rejects.toThrow('403');
  await asOwner('camera/toggle_access', access);
  await driveway.click();
  await page.getByRole('alertdialog', { name: 'Sorry' }).getByRole('button').click();
  await asOwner('homes/remove_user', { home: home_id, user });
  await porch.click();
  await expect(page.getByRole('alertdialog')).toContainText('you were removed from it');
  expect(await shown()).toBe(2);
});

async function openDriveway(page: Page) {
  await signIn(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.locator('page-profile').getByText('Devices', { exact: true }).click();
  await page.locator('page-sboard-list').getByText('Driveway', { exact: true }).click();
  return page.locator('page-camera-details');
}

test('what another phone has changed of a camera meanwhile stays changed', async ({ page, home }) => {
  const details = await openDriveway(page);
  const other = await otherPhone(page);
  const { default_home: home_id } = await other('users/me');
  const [{ _id: camera_id, owner, accessable_users }] = await other(`camera?home_id=${home_id}`);
  const { user_data: nina } = await other('homes/add_user_to_home', {
    home: home_id,
    user: 'new@example.com',
  });
  await other('camera/toggle_access', { home_id, camera_id, users: [owner] });
  await details.getByRole('button', { name: 'Manage Access' }).click();
  const users = page.locator('page-camera-users');
  await expect(users.getByRole('checkbox', { name: 'Ravi Rao' })).not.toBeChecked();
  await users.getByRole('checkbox', { name: 'Nina Das' }).click();
  await other('camera/toggle_access', { home_id, camera_id, users: accessable_users });
  await users.getByRole('button', { name: 'Save' }).click();
  await expect(users).toHaveCount(0);
  expect(await sent(home, 'camera/toggle_access')).toMatchObject({ users: [...accessable_users, nina._id] });

  // "Use Online" is kept at once, and sent with the next save.
  const edit = page.locator('page-edit-camera');
  const useOnline = edit.getByRole('checkbox', { name: 'Use Online' });
  await details.getByRole('button', { name: 'Edit' }).click();
  await useOnline.click();
  await edit.getByRole('button', { name: 'Close' }).click();
  await expect(edit).toHaveCount(0);
  await other('camera/edit', { camera_id, name: 'Gate', udp_auth_password: 'another' });
  await details.getByRole('button', { name: 'Edit' }).click();
  await expect(useOnline).toBeChecked();
  await edit.getByLabel('Port', { exact: true }).fill('8554');
  await edit.getByRole('button', { name: 'Save' }).click();
  await expect(edit).toHaveCount(0);
  await expect(details.getByText('Gate').first()).toBeVisible();
  const fields = { name: 'Gate', udp_auth_password: 'another', use_online: true, url: '192.168.1.40' };
  expect(await sent(home, 'camera/edit')).toMatchObject({ ...fields, udp_offline_port: 8554 });

  await other('camera/delete', { camera_id, home_id });
  await details.getByRole('button', { name: 'Edit' }).click();
  await edit.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('The camera was deleted');
});

test('the owner of an IP camera changes it, shares it and deletes it', async ({ page, home }) => {
  const details = await openDriveway(page);

  await details.getByRole('button', { name: 'Edit' }).click();
  const edit = page.locator('page-edit-camera');
  await edit.getByLabel('Name', { exact: true }).fill('Gate');
  await edit.getByLabel('Port', { exact: true }).fill('0');
  await edit.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('alertdialog', { name: 'Invalid Port' }).getByRole('button').click();
  await edit.getByLabel('Port', { exact: true }).fill('8554');
  await edit.getByLabel('IP Address 4').fill('300');
  await edit.getByRole('button', { name: 'Save' }).click();
  await expect(edit).toHaveCount(0);
  await expect(details.getByText('Gate').first()).toBeVisible();
  expect(await sent(home, 'camera/edit')).toMatchObject({ name: 'Gate', url: '192.168.1.255' });

  await details.getByRole('button', { name: 'Manage Access' }).click();
  const users = page.locator('page-camera-users');
  await expect(users.getByRole('checkbox').first()).toBeDisabled();
  await users.getByRole('checkbox').nth(1).click();
  await users.getByRole('button', { name: 'Save' }).click();
  await expect(users).toHaveCount(0);
  expect((await sent(home, 'camera/toggle_access')) as object).toHaveProperty('users.length', 1);

  await details.getByRole('button', { name: 'Delete Camera' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('Camera deleted')).toBeVisible();
  await expect(page.locator('page-sboard-list').getByText('Gate', { exact: true })).toHaveCount(0);
});
