/*
 * Answers requests about the signed-in user: reading and changing the profile, password and
 * deletion, the log of security events, and the linked Google account. Profile data lives on the
 * account in the world, while chosen appliances and the Google link are kept in `choices`. The
 * handlers change what `choices(user)` returns and expect to find it again on the next request, so
 * it has to hand back the same object for the same account.
 */
import type { UserRecord } from '../../src/app/model/user';
import type { Answers, Asking } from '../asking';
import { irAppliances } from '../home/infrared';
import { OTP, SecurityEvent } from '../home/world';
import type { Account } from '../home/world';
import { own } from '../own';
import { Refusal } from '../refusal';

/** The ids of the appliances that stand for a kind, and the linked account. */
const choices = own((_: Account) => ({
  appliances: {} as Record<string, string | null>,
  google: undefined as { email: string } | undefined,
}));

/**
 * Turns the stored ids into full appliance records, searched across the homes of the user. A kind
 * whose appliance is gone, or was set to null, is given as null, and a kind that was never chosen
 * has no entry.
 */
function defaultAppliances(asking: Asking): UserRecord['default_appliances'] {
  const homes = asking.world.homesOf(asking.user.id);
  const all = homes.flatMap((home) => irAppliances.in(asking, home.id));
  const chosen = Object.entries(choices(asking.user).appliances);
  return Object.fromEntries(chosen.map(([kind, id]) => [kind, all.find(({ _id }) => _id === id) ?? null]));
}

/** The signed-in user. */
export default {
  'GET users/me': (asking) => ({
    ...asking.world.user(asking.user),
    default_appliances: defaultAppliances(asking),
  }),
  'PUT users/me': (asking) => {
    const { world, user, body } = asking;
    const { profile } = user;
    // A change of email or phone is a request of its own: it needs the one-time password and
    // returns before the other fields are looked at.
    if (body['purpose'] === 'EmailorPhone') {
      if (asking.text('otp') !== OTP) throw new Refusal(400, 'Invalid OTP');
      for (const field of ['email', 'phone'] as const) {
        if (!body[field]) continue;
        // An address that already belongs to this same user is accepted; only another account's
        // blocks the change.
        const owner = world.accountOf(body[field]);
        if (owner && owner !== user) throw new Refusal(400, 'User already exists');
        profile[field] = String(body[field]);
      }
      return { status: 1 };
    }
    if (typeof body['name'] === 'string') profile.name = body['name'];
    // The whole record comes with a new name, and nothing else of it counts.
    if (body['purpose'] === 'name') return { status: 1 };
    // The home is looked up first, so the id stored is that of a home that was found.
    if (body['default_home'] !== undefined)
      profile.default_home = asking.home(asking.text('default_home')).id;
    if (body['is_energy_estimated'] !== undefined)
      profile.is_energy_estimated = !!body['is_energy_estimated'];
    // Merged into the earlier choices: a kind that isn't sent keeps its appliance, and one sent as
    // null is cleared.
    if (body['default_appliances']) Object.assign(choices(user).appliances, body['default_appliances']);
    return { status: 1 };
  },
  'POST users/send_otp': (asking) => void asking.text('otpTo'),
  'POST users/update_password': (asking) => {
    const { user, body, tokens } = asking;
    if (body['old_password'] !== user.password) return { status: 0, err: 'Old password is incorrect' };
    if (!body['new_password']) return { status: 0, err: 'New password is missing' };
    user.password = String(body['new_password']);
    user.events.push({ at: Date.now(), type: SecurityEvent.UPDATE });
    // Comes after both early returns, so a failed attempt leaves the password, the event log and
    // the tokens untouched.
    tokens.end(user);
    return { status: 1 };
  },
  'POST users/delete_account': ({ world, user }) => {
    // Deletion is held up while the user is the sole member of a home that still has devices. The
    // reply then lists those homes, and nothing has been changed yet.
    const homes = world.homesOf(user.id);
    const homesWithDevices = homes
      .filter(({ members, devices }) => members.length === 1 && devices.length)
      .map(({ id }) => id);
    if (homesWithDevices.length) return { status: 0, homesWithDevices };
    for (const home of homes) {
      home.members = home.members.filter((member) => member !== user.id);
      // A home that others share lives on without this user; one left with no members is removed
      // from the world.
      if (!home.members.length) world.homes.splice(world.homes.indexOf(home), 1);
    }
    world.accounts.splice(world.accounts.indexOf(user), 1);
    return { status: 1 };
  },
  'POST users/auth_logs': (asking) => {
    const [from, to] = [asking.number('timeFrom'), asking.number('timeTo')];
    // The end was taken when the page opened; the sign-in that led there may be younger by the clocks' difference.
    const events = asking.user.events.filter(({ at }) => at >= from && at <= to + 60_000);
    // Events are appended as they happen, so reversing puts the newest first. The filter made a
    // new array, which keeps the log of the account in its order.
    const response = events.reverse().map(({ at, type }) => {
      const when = new Date(at);
      return {
        type,
        date: when.toDateString(),
        time: when.toTimeString().slice(0, 5),
        c: 'Android',
        ip: '127.0.0.1',
      };
    });
    return { response };
  },

  'GET users/status/google': ({ user }) => {
    const { google } = choices(user);
    return google ? [{ google_account: google }] : [];
  },
  'POST users/link/google': (asking) => {
    // The code from the request serves as the address only when the profile has no email.
    choices(asking.user).google = { email: asking.user.profile.email ?? asking.text('code') };
    return { status: 1 };
  },
  'POST users/unlink/google': ({ user }) => {
    choices(user).google = undefined;
    return { status: 1 };
  },
} satisfies Answers;
