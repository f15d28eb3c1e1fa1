import type { Answers } from '../asking';
import type { World } from '../home/world';
import { digest } from '../ids';
import { own } from '../own';

/** Callers that may not ring any more, by doorbell. */
const blocked = own((_: World) => new Set<string>());

const HOUR = 3_600_000;

/** The partner cloud of cameras, the QR doorbells, and devices that find their Wi-Fi by themselves. */
export default {
  'POST userdevices/tp2/go': (asking) => {
    const { id } = asking.home(asking.text('home_id'));
    return { username: `home-${id.slice(0, 6)}`, password: digest(`partner ${id}`).slice(0, 16) };
  },

  'POST userdevices/qr_video_history': (asking) => {
    const { id, home } = asking.device(asking.text('qd_id'));
    const event = (no: number, value: number, hours: number, more: object = {}) => {
      const client_id = `visitor-${no}`;
      const isBlocked = blocked(home.world).has(`${id} ${client_id}`);
      return {
        _id: `${id}-${no}`,
        value,
        timestamp: Date.now() - hours * HOUR,
        client_id,
        blocked: isBlocked,
        ...more,
      };
    };
    return [event(1, 3, 3, { user: asking.user.profile.name, duration: '1:12' }), event(2, 1, 27)];
  },
  'POST userdevices/qr_block_client': (asking) => {
    const { id, home } = asking.device(asking.text('qd_id'));
    const caller = `${id} ${asking.text('client_id')}`;
    if (asking.text('action') === 'block') blocked(home.world).add(caller);
    else blocked(home.world).delete(caller);
    return { status: 1 };
  },
  'GET userdevices/start_video_call': (asking) => {
    asking.device(asking.text('qd_id'));
    return { success: true, call_ended: false, user_busy: false, user_name: '' };
  },
  'GET userdevices/video_call_answered': (asking) => void asking.device(asking.text('qd_id')),
  'GET userdevices/end_video_call': (asking) => void asking.device(asking.text('qd_id')),
  'GET userdevices/custom_notification': (asking) => {
    asking.text('custom_notification_id');
    return {
      custom_notification: {
        data: {
          html: '<h1 style="color: gold">Festive offer</h1><p>20 % off on all curtain motors.</p>',
          script: "document.querySelector('p').textContent += ' Only until Sunday!';",
        },
      },
    };
  },

  'POST userdevices/smart_config': (asking) => {
    asking.home(asking.text('home_id'));
    return (asking.value<string[]>('device_ids') ?? []).map((device_id) => ({ device_id }));
  },
  'POST userdevices/smart_config_pass': (asking) => ({ epass: digest(asking.text('pass')).slice(0, 16) }),
  'POST userdevices/smart_config/blink': (asking) => {
    asking.text('device_id');
    return { status: 1 };
  },
} satisfies Answers;
