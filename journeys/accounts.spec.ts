/*
 * Walks the app in a browser through the life of an account: signing up, signing in by password,
 * code or Truecaller, resetting a password, changing the profile, and deletion. The page does what
 * a user would do, while the simulated home supplies the answers, can be told to refuse or fail,
 * and keeps a log from which request bodies and counts are read back. Small helpers find fields
 * and buttons by their accessible names and close alerts, so the tests read as a list of steps. A
 * test that needs a brand's features opens the app through openAs, because the flags have to be in
 * place before the settings load.
 */
import type { Page } from '@playwright/test';
import type { BrandFlags } from '../src/app/model/build-settings';
import { OTP, PASSWORD } from '../simulator/home/world';
import { enter, expect, signIn, test } from './fixtures';
import type { SimulatedHome } from './fixtures';

/**
 * Differs from PASSWORD, so one can stand for a mistyped repeat of the other. At 11 characters it
 * also passes the rule of at least 6 that the reset page states.
 */
const NEW_PASSWORD = 'lamp-switch';

/** Opens the build of a brand with these features: another settings file, the same app. */
async function openAs(page: Page, flags: BrandFlags, path = '/') {
  // Has to be registered before the page is opened, or the settings are loaded without the brand's
  // flags. It stays in force for later loads of the same page.
  await page.route('**/settings.js', async (route) => {
    const settings = await (await route.fetch()).text();
    // This statement is appended to the real settings, so it runs last and replaces the brand's
    // whole entry, while the other settings stay. With { enable_intl: true } the right-hand side
    // becomes {"enable_intl":true}.
    const brand = `BUILD_SETTINGS.BrandTable[BUILD_SETTINGS.partner_meta.name] = ${JSON.stringify(flags)};`;
    await route.fulfill({ contentType: 'text/javascript', body: settings + brand });
  });
  await page.goto(path);
}

/** Of the screen that is coming in, while the one before still goes. */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

/**
 * The exact match keeps "Password" from also finding "Repeat Password", and "OTP" from finding
 * "OTP (from email or phone)". As with press, the last match belongs to the screen that is coming
 * in.
 */
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true }).last();

/** Expects an alert and closes it, by its last button. */
async function hear(page: Page, title: string, text: string) {
  // Picked by title, because one action can raise two alerts in a row and each has to be met by
  // its own call.
  const alert = page.getByRole('alertdialog').filter({ hasText: title });
  // Matches part of the text, so an empty string accepts whatever the alert says, as the logout
  // steps do.
  await expect(alert).toContainText(text);
  await alert.getByRole('button').last().click();
  // Waits until the alert is gone, so that the next step does not act while it still covers the
  // page.
  await expect(alert).toBeHidden();
}

/** What the app sent last in a request such as "POST users/send_otp". */
async function lastBody(home: SimulatedHome, request: string) {
  const [method, path] = request.split(' ');
  // Drops the leading slash and an "api/v1/" after it before comparing: "/api/v1/users/send_otp"
  // becomes "users/send_otp". The rest has to match in full.
  const sent = (await home.log()).filter(
    (entry) => entry.method === method && entry.path!.replace(/^\/(api\/v1\/)?/, '') === path,
  );
  // Takes the latest of several equal requests. If none was sent, reading the body throws and the
  // test fails here.
  return sent.at(-1)!.body as Record<string, unknown>;
}

/**
 * Needs a signed-in user on a screen that shows the tabs.
 */
async function openProfile(page: Page) {
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Profile Settings' }).click();
  await page.getByText('View Profile').click();
}

test('a new user signs up by e-mail and lands on the set-up of a first home', async ({ page, home }) => {
  await page.goto('/');
  // Somebody else was signed in here before.
  const former = JSON.stringify({ email: 'former@example.com' });
  // Local storage belongs to the site's origin, so this can be written only once the page is open.
  // The end of the test checks that the address has gone.
  await page.evaluate((login) => localStorage.setItem('qevo_UserLoginObject', login), former);
  await press(page, 'Create New Account');
  const email = field(page, 'Email');
  await expect(email).toBeFocused();
  await email.fill('mira@example');
  await email.press('Enter');
  await expect(page.getByText('Invalid email')).toBeVisible();
  await email.fill('owner@example.com');
  await email.press('Enter');
  // An address that is already taken is refused at this step, before name and password are asked
  // for, and it stays in the field to be corrected.
  await hear(page, 'Error', '"User already exists"');
  await expect(email).toHaveValue('owner@example.com');
  await email.fill('mira@example.com');
  await email.press('Enter');

  await field(page, 'Name').fill('Mira Sen');
  await press(page, 'Next');
  await expect(field(page, 'Password')).toBeFocused();
  // The repeat is filled in first, with another password, so pressing Next has to report the
  // mismatch and stay on this step.
  await field(page, 'Repeat Password').fill(PASSWORD);
  await field(page, 'Password').fill(NEW_PASSWORD);
  await press(page, 'Next');
  await expect(page.getByText('Enter same password in both fields')).toBeVisible();
  await field(page, 'Repeat Password').fill(NEW_PASSWORD);
  await press(page, 'Next');

  await expect(page.getByRole('heading', { name: 'Enter OTP' })).toContainText('mira@example.com');
  const otp = field(page, 'OTP');
  await otp.fill('999999');
  await otp.press('Enter');
  // Enter must not get past the unticked box: no registration has gone out, although a code is
  // typed in.
  expect(await home.count('POST user/authenticate/registerv2')).toBe(0);
  await page.getByRole('checkbox', { name: 'By creating an account' }).click();
  // Waits for the tick to take effect. Enter pressed earlier could be ignored, and the alert
  // expected next would not come.
  await expect(page.getByRole('button', { name: 'Sign Up', exact: true })).toBeEnabled();
  await otp.press('Enter');
  await hear(page, 'Error', '"Invalid OTP"');
  await otp.fill(OTP);
  await press(page, 'Sign Up');
  await expect(page).toHaveURL(/\/setup$/);
  await expect(page.locator('ion-modal')).toHaveCount(0);

  // Nothing that was typed stays behind on the phone.
  const kept = await page.evaluate(() => JSON.stringify(localStorage));
  // The whole storage is searched as one string, so a leftover is found under whatever key it was
  // kept.
  expect(kept).not.toContain(NEW_PASSWORD);
  expect(kept).not.toContain(OTP);
  expect(kept).not.toContain('former@example.com');
  await page.reload();
  await expect(page).toHaveURL(/\/setup$/);
});

test('a sign-up by phone that was broken off goes on where its number was left', async ({ page, home }) => {
  await page.goto('/?as=android');
  await press(page, 'Create New Account');
  await press(page, 'Sign Up using Phone');
  await field(page, 'Mobile (Optional)').fill('9812300009');
  await press(page, 'Next');
  await expect(field(page, 'Name')).toBeVisible();
  // Breaks off after the number was accepted. Opening the sign-up again must lead to the phone
  // step with that number still filled in.
  await press(page, 'Cancel');

  await press(page, 'Create New Account');
  await expect(field(page, 'Mobile (Optional)')).toHaveValue('9812300009');
  await press(page, 'Next');
  await field(page, 'Name').fill('Mira Sen');
  await press(page, 'Next');
  await field(page, 'Repeat Password').fill(NEW_PASSWORD);
  await field(page, 'Password').fill(NEW_PASSWORD);
  await press(page, 'Next');
  await press(page, 'Resend OTP');
  const message = page.getByText('OTP sent again via SMS and e-mail');
  await expect(message).toBeVisible();
  // It covers no button that comes next.
  const isAbove = (text: Element) =>
    text.getBoundingClientRect().bottom <
    document.querySelector('ion-modal .main')!.getBoundingClientRect().top;
  // The function runs inside the page, so it can use its argument and the page's globals but
  // nothing from this module. The message's lower edge must lie above the upper edge of the
  // dialog's main part.
  expect(await message.evaluate(isAbove)).toBe(true);
  await field(page, 'OTP').fill(OTP);
  await page.getByRole('checkbox', { name: 'By creating an account' }).click();
  await press(page, 'Sign Up');
  await expect(page).toHaveURL(/\/setup$/);
  // The number is typed as text but sent as a number, and the address that was not given goes out
  // as an empty string.
  expect(await lastBody(home, 'POST user/authenticate/registerv2')).toMatchObject({
    phone: 9812300009,
    email: '',
    otp: OTP,
  });
  // From now on the user's notifications come to this phone.
  const ties = async () => (await home.log()).filter(({ path }) => path === 'Push/setExternalUserId');
  // Polled, because the request may follow a little after the set-up screen has appeared.
  await expect.poll(ties).toHaveLength(1);
});

test('a brand that sells abroad asks for the country', async ({ page, home }) => {
  await openAs(page, { enable_intl: true });
  await press(page, 'Create New Account');
  await page.locator('ion-select').click();
  await page.getByRole('radio', { name: 'Nepal' }).click();
  // Once Nepal is chosen, the sign-up by phone is no longer offered, which leaves the e-mail
  // address.
  await expect(page.getByRole('button', { name: 'Sign Up using Phone' })).toBeHidden();
  await field(page, 'Email').fill('mira@example.com');
  await press(page, 'Next');
  await field(page, 'Name').fill('Mira Sen');
  await press(page, 'Next');
  await field(page, 'Repeat Password').fill(NEW_PASSWORD);
  await field(page, 'Password').fill(NEW_PASSWORD);
  await press(page, 'Next');
  await field(page, 'OTP').fill(OTP);
  await page.getByRole('checkbox', { name: 'By creating an account' }).click();
  await press(page, 'Sign Up');
  await expect(page).toHaveURL(/\/setup$/);
  const body = await lastBody(home, 'POST user/authenticate/registerv2');
  expect(body).toMatchObject({ country: 'Nepal' });
  // The key itself has to be absent. An empty value would not do, unlike the empty address in a
  // sign-up by phone.
  expect(body).not.toHaveProperty('phone');
});

test('a brand without passwords signs up and in by codes, and may offer a password then', async ({
  page,
  home,
}) => {
  await openAs(page, { enable_otp_login: { value: true, strict: true, otp_plus_password: true } });
  await press(page, 'Create New Account');
  await field(page, 'Email').fill('mira@example.com');
  await press(page, 'Next');
  await field(page, 'Name').fill('Mira Sen');
  await press(page, 'Next');
  await field(page, 'OTP').fill(OTP);
  await page.getByRole('checkbox', { name: 'By creating an account' }).click();
  await press(page, 'Sign Up');
  await expect(page).toHaveURL(/\/setup$/);
  // No step asked for a password, so the registration carries an empty one, and its type says that
  // a code was used.
  expect(await lastBody(home, 'POST user/authenticate/registerv2')).toMatchObject({
    password: '',
    type: 'otp',
  });

  await press(page, 'Logout');
  await hear(page, 'Confirm logout?', '');
  await field(page, 'Email/Phone').fill('mira@example.com');
  await press(page, 'Submit');
  await field(page, 'OTP').fill('1');
  await press(page, 'Submit');
  await hear(page, 'Error', '"Invalid OTP"');
  await field(page, 'OTP').fill(OTP);
  await press(page, 'Submit');
  // The right code leads to the offer of a password. The two entries differ at first, which has to
  // be refused before the matching pair is accepted.
  await field(page, 'Repeat Password').fill(PASSWORD);
  await field(page, 'Password').fill(NEW_PASSWORD);
  await press(page, 'Submit');
  await hear(page, 'Alert!', 'Make sure both Password and Repeat password are same.');
  await field(page, 'Repeat Password').fill(NEW_PASSWORD);
  await press(page, 'Submit');
  await expect(page).toHaveURL(/\/setup$/);

  // From now on the account has a password, and signs in with it in this brand too.
  await press(page, 'Logout');
  await hear(page, 'Confirm logout?', '');
  await field(page, 'Email/Phone').fill('mira@example.com');
  await press(page, 'Submit');
  await field(page, 'Password').fill(NEW_PASSWORD);
  await press(page, 'Login');
  await expect(page).toHaveURL(/\/setup$/);
});

test('a brand with codes beside passwords keeps to the password where there is one', async ({
  page,
  home,
}) => {
  await openAs(page, { enable_otp_login: { value: true } });
  // A password of one letter is turned down on the page itself: the count below shows that no
  // sign-in request was sent.
  await enter(page, 'owner@example.com', 'x');
  await expect(page.getByText('Please Enter Valid Password')).toBeVisible();
  expect(await home.count('POST user/authenticate_v2')).toBe(0);
  await press(page, 'Login using OTP');
  await press(page, 'Submit');
  await enter(page, 'owner@example.com');
  await expect(page).toHaveURL(/\/app\/home$/);
  // Even after choosing to sign in by code, this account was led back to its password, so the
  // request for a sign-in by code was not used.
  expect(await home.count('POST user/authenticate/partner_login')).toBe(0);
});

// Each row makes a test of its own. The two platforms hand over different proofs: Android a code
// with its verifier as version 3, iOS a user with a payload as version 2.
for (const [phone, proof] of [
  ['android', { code: expect.any(String), code_verifier: expect.any(String), version: 3 }],
  ['ios', { user: expect.anything(), verify_payload: expect.anything(), version: 2 }],
] as const) {
  test(`Truecaller signs in on ${phone}, once it is installed`, async ({ page, home }) => {
    // Set on the context and not on the page, because the store opens in a popup, which is a page
    // of its own.
    await page.context().route('https://example.com/**', (route) => route.fulfill({ body: 'The store' }));
    await openAs(page, { enable_truecaller: true }, `/?as=${phone}`);
    const button = page.getByRole('button', { name: 'Login/Signup with TrueCaller' });

    await home.phone({ facility: 'Truecaller', refuse: 'Not installed' });
    await button.click();
    // Starts listening without awaiting. The popup opens when hear presses the alert's button, so
    // awaiting here would wait for something that cannot happen yet, and listening later could
    // miss it.
    const store = page.waitForEvent('popup');
    await hear(page, 'Truecaller is not installed', 'Install Truecaller to continue');
    expect((await store).url()).toContain(`${phone}/truecaller`);
    await (await store).close();
    if (phone === 'ios') await hear(page, 'Unable to Proceed', 'Not installed');
    await home.phone({ facility: 'Truecaller', refuse: false });

    const err = { message: 'Number not verified' };
    // Fails one request only, so that the next press of the same button goes through.
    await home.faults({ path: 'oauth/truecaller', status: 400, body: { err }, times: 1 });
    await button.click();
    // A single failure raises two alerts, told apart by their titles. Both have to be closed
    // before the button can be pressed again.
    await hear(page, 'Unable to Proceed', 'Number not verified');
    await hear(page, 'Bad Request', 'Number not verified');

    await button.click();
    await expect(page).toHaveURL(/\/app\/home$/);
    // Compares the whole body, so a field that belongs to the other platform's proof would fail
    // the test.
    expect(await lastBody(home, 'POST oauth/truecaller')).toEqual({ ...proof, partner: expect.any(String) });
  });
}

test('who comes back from Truecaller without an answer signs in another way', async ({ page, home }) => {
  await openAs(page, { enable_truecaller: true }, '/?as=ios');
  // The refusal is held back for 5000 ms, which leaves time to sign in by password while
  // Truecaller is still pending.
  await home.phone({ facility: 'Truecaller', refuse: 'Cancelled', delay: 5000 });
  await press(page, 'Login/Signup with TrueCaller');
  await enter(page, 'owner@example.com');
  await expect(page).toHaveURL(/\/app\/home$/);
  // What it says at last concerns nobody any more.
  const answers = async () => (await home.log()).filter(({ path }) => path?.startsWith('Truecaller/'));
  await expect.poll(answers).toHaveLength(1);
  // An alert count of 0 passes at the first look, so the late answer must have been dealt with
  // before it is taken.
  await home.quiet();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('who forgot the password sets a new one and signs in with it', async ({ page, home }) => {
  await page.goto('/');
  // A wrong password is left in the login form on purpose. After the reset the field has to be
  // empty, not still holding this one.
  await field(page, 'Password').fill('dark-switch');
  await press(page, 'Forgot Password');
  await press(page, 'Submit');
  await expect(page.getByText('Please enter the registered email')).toBeVisible();
  const email = field(page, 'Email/Phone');
  await email.fill(' Owner@Example.com ');
  await email.press('Enter');

  await field(page, 'OTP (from email or phone)').fill('1');
  // Five characters, one under the minimum, so the page refuses it before the wrong code comes
  // into play.
  await field(page, 'New password').fill('short');
  await press(page, 'Submit');
  await expect(page.getByText('Password must be atleast 6 characters')).toBeVisible();
  await field(page, 'New password').fill(NEW_PASSWORD);
  await press(page, 'Submit');
  await hear(page, 'Bad Request', 'Invalid OTP');
  // A refused code must not cost the user the new password already typed. Only the code is entered
  // again.
  await expect(field(page, 'New password')).toHaveValue(NEW_PASSWORD);
  await field(page, 'OTP (from email or phone)').fill(OTP);
  await press(page, 'Submit');
  await expect(page.getByText('Success, your password is reset')).toBeVisible();
  // The request for a code carries the address trimmed and in lower case, while the reset below
  // sends it just as it was typed.
  expect((await lastBody(home, 'POST user/authenticate/forgot_otp'))['email']).toBe('owner@example.com');
  expect((await lastBody(home, 'POST user/authenticate/reset_password'))['email']).toBe(
    ' Owner@Example.com ',
  );

  // Waits until the reset page has left, so that the fields looked up next are those of the login
  // form.
  await expect(page.locator('page-forgot-password')).toHaveCount(0);
  const password = field(page, 'Password');
  await expect(password).toHaveValue('');
  await field(page, 'Email/Phone').fill('owner@example.com');
  // An iPhone fills in what it has kept, and tells of the change alone.
  await password.evaluate((input: HTMLInputElement, kept) => {
    // Setting the value directly raises no input event, as fill would. The form therefore has to
    // pick the password up from the change event alone.
    input.value = kept;
    input.dispatchEvent(new Event('change', { bubbles: true }));
  }, NEW_PASSWORD);
  await press(page, 'Login');
  await expect(page).toHaveURL(/\/app\/home$/);
});

test('name, phone number and e-mail address can be changed, the latter two with a code', async ({
  page,
  home,
}) => {
  // An account that was made without a phone number or an e-mail address can add it.
  const lacking = async (field: 'phone' | 'email') => {
    // Edits the record kept in the browser, not the account at the home. The reload then starts
    // the app from a user whose phone or e-mail address is empty. Inside this function, "field" is
    // the name of the property and hides the helper.
    const user = await page.evaluate(() => JSON.parse(localStorage.getItem('user')!));
    await page.evaluate((user) => localStorage.setItem('user', JSON.stringify(user)), {
      ...user,
      [field]: '',
    });
    await page.reload();
  };
  await signIn(page);
  await openProfile(page);
  await press(page, 'Edit');
  const name = field(page, 'Name');
  // Two letters are too few for a name, so the button stays disabled.
  await name.fill('As');
  await expect(page.getByRole('button', { name: 'Update Profile' })).toBeDisabled();
  await name.fill('Asha R');
  await name.press('Enter');
  await expect(page.getByText('Edit successful')).toBeVisible();
  await expect(page.getByRole('listitem').getByText('Asha R', { exact: true })).toBeVisible();

  await lacking('phone');
  await press(page, 'Add');
  // Belongs to another account, so it is refused before any code is sent. The free number after it
  // goes through.
  await field(page, 'Mobile No').fill('9812300002');
  await press(page, 'Verify Phone');
  await hear(page, 'Error', '"User already exists"');
  await field(page, 'Mobile No').fill('9812300077');
  await press(page, 'Verify Phone');
  await expect(page.getByText('OTP sent Successfully!')).toBeVisible();
  await field(page, 'OTP').fill('1');
  await press(page, 'Update Phone');
  await hear(page, 'Error', '"Invalid OTP"');
  await field(page, 'OTP').fill(OTP);
  await press(page, 'Update Phone');
  await expect(page.getByRole('listitem').getByText('9812300077', { exact: true })).toBeVisible();
  // The known address goes along with the new number, and otpTo names the one that is to receive
  // the code.
  expect(await lastBody(home, 'POST users/send_otp')).toMatchObject({
    email: 'owner@example.com',
    phone: 9812300077,
    otpTo: 'phone',
  });

  await lacking('email');
  await press(page, 'Add');
  await field(page, 'Email').fill('asha@example.com');
  await press(page, 'Verify Email');
  await field(page, 'OTP').fill(OTP);
  await press(page, 'Update Email');
  await expect(page.getByRole('listitem').getByText('asha@example.com', { exact: true })).toBeVisible();
});

test('a changed password ends the session, and the security log tells of it', async ({ page }) => {
  await signIn(page);
  await openProfile(page);
  await press(page, 'Change Password');
  // Both the present password and the repeat are wrong at first. The mismatch is reported first,
  // and the wrong old password only once the new ones agree.
  await field(page, 'Present Password').fill('dark-switch');
  await field(page, 'New Password').fill(NEW_PASSWORD);
  await field(page, 'Re-enter Password').fill(PASSWORD);
  await press(page, 'Update Password');
  await hear(page, 'Passwords do not match', 'please enter the same new password in both fields');
  await field(page, 'Re-enter Password').fill(NEW_PASSWORD);
  await press(page, 'Update Password');
  await hear(page, 'Error', 'Old password is incorrect');
  await field(page, 'Present Password').fill(PASSWORD);
  await press(page, 'Update Password');
  await expect(page).toHaveURL(/\/login$/);
  // Shows that the session itself has ended: a fresh load also stays at the login.
  await page.reload();
  await expect(page).toHaveURL(/\/login$/);

  await enter(page, 'owner@example.com', NEW_PASSWORD);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Profile Settings' }).click();
  await page.getByText('Security Log').click();
  const events = page.getByRole('article');
  // The latest event stands first: the sign-in just made, above the change of password that came
  // before it.
  await expect(events.first()).toContainText('Account Logged In on');
  await expect(events.filter({ hasText: 'Updated Password' })).toContainText(
    'Account Password was updated on',
  );
  await page.locator('ion-select').click();
  await page.getByRole('radio', { name: 'Last Two Months' }).click();
  await expect(events.first()).toContainText('IP Address: 127.0.0.1');
});

test('an account is deleted only when no home depends on it', async ({ page, home }) => {
  const askToDelete = async () => {
    await page.getByRole('tab', { name: 'Settings' }).click();
    await page.getByRole('button', { name: 'Profile Settings' }).click();
    // Two buttons differ in one capital letter: "My" leads to the page, "my" on that page asks for
    // the deletion. The exact match in press keeps them apart.
    await press(page, 'Delete My Account');
    await press(page, 'Delete my Account');
  };
  await signIn(page);
  await askToDelete();
  await press(page, 'Cancel');
  await expect(page.getByRole('alertdialog')).toBeHidden();
  // Cancelling must leave the account alone, so no deletion has been requested up to here.
  expect(await home.count('POST users/delete_account')).toBe(0);
  await press(page, 'Delete my Account');
  await hear(page, 'Are you sure?', 'Click Ok if you understand');
  // The user's confirmation is not enough: the request is refused while one home still has devices
  // that depend on this account.
  await hear(page, 'Cannot delete Account', 'Userdevices are not yet deleted from 1 homes of current user.');
  await press(page, 'Close');

  await page.getByRole('tab', { name: 'Home' }).click();
  await page.goto('/app/settings');
  await press(page, 'Logout');
  await press(page, 'Yes');
  await expect(page).toHaveURL(/\/login$/);
  // This account has no home that depends on it, so the same steps now succeed and end at the
  // login.
  await enter(page, 'member@example.com');
  await askToDelete();
  await hear(page, 'Are you sure?', 'Click Ok if you understand');
  await expect(page.getByText('User Acoount Deleted successfully!')).toBeVisible();
  await expect(page).toHaveURL(/\/login$/);
  await page.goto('/app/settings');
  await expect(page).toHaveURL(/\/login$/);
  // The sign-in that worked a moment ago is now refused, so the account is gone and not merely
  // signed out.
  await enter(page, 'member@example.com');
  await hear(page, 'Error', '"Invalid username or password"');
});
