import type { Answers } from '../asking';
import SessionLock from '../devices/session-lock';
import { Refusal } from '../refusal';

/** What the backend says to the maker's own locks, by way of the app. */
export default {
  'POST userdevices/lock/session': (asking) => {
    const lock = asking.device(asking.text('device_id'));
    if (!(lock instanceof SessionLock)) throw new Refusal(400, `${lock.name} keeps no sessions`);
    const [action, bytes, meta] = [
      asking.text('action'),
      asking.value<string>('bytes'),
      asking.value<string>('meta'),
    ];
    return { status: 1, msg: lock.relay({ action, bytes, meta, long: asking.value('long') }) };
  },
} satisfies Answers;
