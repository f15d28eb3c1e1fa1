import type { Answers } from '../asking';
import type { Account } from '../home/world';
import { idOf } from '../ids';
import { own } from '../own';

interface Notification {
  _id: string;
  type: string;
  seen: boolean;
  action_taken?: boolean;
  display_time: number;
  data: { superType: string; notif_heading: string; notif_message: string; [field: string]: unknown };
}

const MINUTE = 60_000;

const note = (
  type: string,
  minutesAgo: number,
  superType: string,
  heading: string,
  message: string,
): Notification => ({
  _id: idOf('notification', heading),
  type,
  seen: minutesAgo > 600,
  display_time: Date.now() - minutesAgo * MINUTE,
  data: { superType, notif_heading: heading, notif_message: message },
});

/** What each user was told, newest first. */
const notifications = own((user: Account) =>
  user.profile.email === 'owner@example.com'
    ? [
        note('DOOR_BELL', 12, 'Door Bell', 'Somebody is at the gate', 'Gate Bell rang'),
        note('MOTION', 95, 'Security', 'Motion in Garage', 'Motion was seen while the room was locked'),
        note('SCHEDULED', 1500, 'Schedules', 'Evening Lights', 'The routine has run'),
      ]
    : [],
);

/** The kinds that a user can choose from, and what was chosen. */
const TYPES = [
  { key: 'Door bell', value: 'DOOR_BELL' },
  { key: 'Motion in locked rooms', value: 'MOTION' },
  { key: 'Schedules and routines', value: 'SCHEDULED' },
];
const settings = own((_: Account) => ({ chosen: TYPES.map(({ value }) => value), isOn: true }));

export default {
  'GET notifications/get_all': (asking) => {
    const offset = asking.number('offset');
    return notifications(asking.user).slice(offset, offset + asking.number('limit'));
  },
  'GET notifications/get_unseen_notif_count': ({ user }) =>
    notifications(user).filter(({ seen }) => !seen).length,
  'GET notifications/mark_all_as_read': ({ user }) => {
    for (const notification of notifications(user)) notification.seen = true;
  },
  'POST notifications/change_notif_seen': (asking) => {
    const ids = asking.value<string[]>('notifications') ?? [];
    for (const notification of notifications(asking.user))
      notification.seen ||= ids.includes(notification._id);
  },
  'GET notifications/send_test_notification': ({ user }) => {
    notifications(user).unshift({
      ...note('TEST', 0, 'Support', 'Test notification', 'Notifications reach this phone'),
      _id: idOf('notification', String(Date.now())),
    });
  },

  'GET users/get_notification_types': () => TYPES,
  'GET users/get_notification_pref': ({ user }) => ({ notification_pref: settings(user).chosen }),
  'POST users/set_notification_pref': (asking) => {
    settings(asking.user).chosen = asking.value('notification_pref') ?? [];
  },
  'GET users/get_show_notifications': ({ user }) => ({ show_notifications: settings(user).isOn }),
  'POST users/start_all_notifications': ({ user }) => {
    settings(user).isOn = true;
  },
  'POST users/stop_all_notifications': ({ user }) => {
    settings(user).isOn = false;
  },
} satisfies Answers;
