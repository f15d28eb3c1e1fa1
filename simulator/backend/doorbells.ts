import type { VideoCallClaim } from '../../src/app/model/video-call';
import type { Answers, Asking } from '../asking';
import type { Device } from '../devices/device';
import type { World } from '../home/world';
import { newId } from '../ids';
import { own } from '../own';
import { pushTo } from '../phone/push';
import { Refusal } from '../refusal';

interface Ring {
  bell: string;
  session_id: string;
  connection_id: string;
  client_id: string;
  at: number;
  /** Who has taken the call. */
  user?: string;
  isAnswered?: boolean;
  isOver?: boolean;
  duration?: string;
}

const rings = own((_: World) => [] as Ring[]);
/** Callers that may not ring any more, by doorbell. */
const blocked = own((_: World) => new Set<string>());

const HOUR = 3_600_000;
const EVENTS = { MISSED: 1, ENDED: 3 };

/** Somebody has scanned the code at the door: all members of the home hear it. */
export function ring(world: World, { id: bell, home, name }: Device, client_id: string): Ring {
  if (blocked(world).has(`${bell} ${client_id}`)) throw new Refusal(403, 'Nobody can be called here');
  const at = Date.now();
  const call: Ring = { bell, session_id: newId(), connection_id: newId(), client_id, at };
  rings(world).unshift(call);
  const { session_id, connection_id } = call;
  const start_time = new Date(at).toISOString();
  const data = { type: 'video_stream', qd_id: bell, connection_id, session_id, start_time };
  for (const user of home.members) pushTo(world, user, { title: name, body: 'Somebody rings', data });
  return call;
}

export function leave(world: World, session: string) {
  const call = rings(world).find(({ session_id }) => session_id === session);
  if (call) call.isOver = true;
}

const ringOf = (asking: Asking) => {
  const { id } = asking.device(asking.text('qd_id'));
  const session = asking.text('session_id');
  return rings(asking.world).find(({ bell, session_id }) => bell === id && session_id === session);
};

/** Printed codes at the door, and the video calls that come through them. */
export default {
  'POST userdevices/qr_video_history': (asking) => {
    const { id, home } = asking.device(asking.text('qd_id'));
    const event = (_id: string, client_id: string, value: number, timestamp: number, more: object = {}) => ({
      _id,
      value,
      timestamp,
      client_id,
      blocked: blocked(home.world).has(`${id} ${client_id}`),
      ...more,
    });
    const { name: user } = asking.user.profile;
    return [
      ...rings(home.world)
        .filter(({ bell, isOver }) => isOver && bell === id)
        .map(({ session_id, client_id, at, isAnswered, ...call }) =>
          isAnswered
            ? event(session_id, client_id, EVENTS.ENDED, at, { user: call.user, duration: call.duration })
            : event(session_id, client_id, EVENTS.MISSED, at),
        ),
      event(`${id}-1`, 'visitor-1', EVENTS.ENDED, Date.now() - 3 * HOUR, { user, duration: '01:12' }),
      event(`${id}-2`, 'visitor-2', EVENTS.MISSED, Date.now() - 27 * HOUR),
    ];
  },
  'POST userdevices/qr_block_client': (asking) => {
    const { id, home } = asking.device(asking.text('qd_id'));
    const caller = `${id} ${asking.text('client_id')}`;
    if (asking.text('action') === 'block') blocked(home.world).add(caller);
    else blocked(home.world).delete(caller);
    return { status: 1 };
  },
  'GET userdevices/start_video_call': (asking): VideoCallClaim => {
    const call = ringOf(asking);
    const { name } = asking.user.profile;
    if (!call || call.isOver) return { call_ended: true };
    if (call.user && call.user !== name) return { user_busy: true, user_name: call.user };
    call.user = name;
    return { success: true };
  },
  'GET userdevices/video_call_answered': (asking) => {
    const call = ringOf(asking);
    if (call) call.isAnswered = true;
  },
  'GET userdevices/end_video_call': (asking) => {
    const call = ringOf(asking);
    if (call) Object.assign(call, { isOver: true, duration: asking.text('duration') });
  },
} satisfies Answers;
