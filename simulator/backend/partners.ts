import type { Answers } from '../asking';
import { digest } from '../ids';

/** The partner cloud of cameras, and devices that find their Wi-Fi by themselves. */
export default {
  'POST userdevices/tp2/go': (asking) => {
    const { id } = asking.home(asking.text('home_id'));
    return { username: `home-${id.slice(0, 6)}`, password: digest(`partner ${id}`).slice(0, 16) };
  },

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
