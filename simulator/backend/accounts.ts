import type { Answers, Asking } from '../asking';
import { newId } from '../ids';
import { OTP, SecurityEvent } from '../home/world';
import type { Account, World } from '../home/world';
import { own } from '../own';
import { Refusal } from '../refusal';

/** Sign-ups that wait for their one-time code. */
const registrations = own((_: World) => new Map<string, Record<string, unknown>>());

const known = ({ world, body }: Asking): Account => {
  const account = world.accountOf(body['email'] || body['phone']);
  if (!account) throw new Refusal(400, 'User not found');
  return account;
};

const checkOtp = (asking: Asking) => {
  if (asking.text('otp') !== OTP) throw new Refusal(400, 'Invalid OTP');
};

const signIn = (asking: Asking, account: Account) => {
  account.events.push({ at: Date.now(), type: SecurityEvent.LOGIN });
  return asking.tokens.reply(asking.world, account);
};

/** Signing up and in. */
export default {
  'POST /user/authenticate_v2': (asking) => {
    const account = asking.world.accountOf(asking.text('email'));
    if (!account || account.password === undefined || account.password !== asking.text('password'))
      throw new Refusal(400, 'Invalid username or password');
    return signIn(asking, account);
  },
  'POST /user/authenticate/partner_login_type_check': (asking) => ({
    status: true,
    passwordExists: known(asking).password !== undefined,
  }),
  'POST /user/authenticate/partner_login': (asking) => ({ success: !!known(asking) }),
  'POST /user/authenticate/partner_login/resend_otp': (asking) => ({ success: !!known(asking) }),
  'POST /user/authenticate/partner_login/validate': (asking) => {
    checkOtp(asking);
    return signIn(asking, known(asking));
  },
  'POST /user/authenticate/partner_login_password': (asking) => {
    checkOtp(asking);
    known(asking).password = asking.text('password');
  },
  'POST /oauth/truecaller': (asking) => {
    const isProved =
      asking.value('version') === 2
        ? asking.value('user') && asking.value('verify_payload')
        : asking.value('code') && asking.value('code_verifier');
    if (!isProved) throw new Refusal(400, 'Unable to verify', { err: { message: 'Unable to verify' } });
    return signIn(asking, asking.world.accounts[0]);
  },
  /** Google's word for who it is. */
  'POST /user/authenticate/google': (asking) => {
    asking.text('id_token');
    return signIn(asking, asking.world.accounts[0]);
  },

  'POST /user/authenticate/checkUser_exists': ({ world, body }) => {
    if (world.accountOf(body['email']) || world.accountOf(body['phone']))
      throw new Refusal(400, 'User already exists');
    return { available: true };
  },
  'POST /user/authenticate/request_registration': (asking) => {
    const { world, body } = asking;
    asking.text('name');
    if (!body['email'] && !body['phone'])
      throw new Refusal(400, 'An e-mail address or phone number is needed');
    const request_id = newId();
    registrations(world).set(request_id, body);
    return { request_id };
  },
  'POST /user/authenticate/registerv2': (asking) => {
    const { world, body } = asking;
    checkOtp(asking);
    if (world.accountOf(body['email']) || world.accountOf(body['phone']))
      throw new Refusal(400, 'User already exists');
    const text = (name: string) => (body[name] ? String(body[name]) : undefined);
    const profile = { name: asking.text('name'), email: text('email'), phone: text('phone') };
    const account = world.addAccount(profile);
    account.password = text('password');
    return signIn(asking, account);
  },

  'POST /user/authenticate/forgot_otp': (asking) => void known(asking),
  'POST /user/authenticate/reset_password': (asking) => {
    checkOtp(asking);
    const account = known(asking);
    account.password = asking.text('password');
    account.events.push({ at: Date.now(), type: SecurityEvent.RESET });
    asking.tokens.end(account);
  },
  'POST /user/authenticate/resend_otp': (asking) => {
    const purpose = asking.text('purpose');
    const request = registrations(asking.world).has(String(asking.value('request_id')));
    if (purpose === 'request_registration' && !request) throw new Refusal(400, 'Please sign up again');
    if (purpose === 'forgot_password') known(asking);
  },
  'POST /log/stack': () => ({}),

  'POST user/refresh_token': (asking) => {
    const account = asking.tokens.refresher(asking.world, asking.text('refresh_token'));
    if (!account) throw new Refusal(401, 'Please login again');
    return asking.tokens.reply(asking.world, account);
  },
  /** Unbinds the phone from push messages; the session goes on. */
  'POST user/logout_v2': ({ user }) => {
    user.events.push({ at: Date.now(), type: SecurityEvent.LOGOUT });
  },
  'POST /oauth/code/jwt': ({ user }) => ({ code: newId(), user: user.id }),
} satisfies Answers;
