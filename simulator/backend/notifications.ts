import type { Answers, Asking } from '../asking';
import type { Account, World } from '../home/world';
import { idOf, newId } from '../ids';
import { own } from '../own';
import { pushTo } from '../phone/push';
import { reminder } from './guide';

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
  more: object = {},
): Notification => ({
  _id: idOf('notification', heading),
  type,
  seen: minutesAgo > 600,
  display_time: Date.now() - minutesAgo * MINUTE,
  data: { superType, notif_heading: heading, notif_message: message, ...more },
});

/** What each user was told, newest first: at the start one of each kind that can be answered, and others. */
const notifications = own((user: Account) => {
  if (user.profile.email !== 'owner@example.com') return [];
  const ticketId = idOf('ticket', user.id);
  const scheduleId = idOf('schedule', idOf('channel', '5ccf7f000002', '4'));
  return [
    note('DOOR_BELL', 12, 'Door Bell', 'Somebody is at the gate', 'Gate Bell rang'),
    note('SCHEDULE', 25, 'Schedules', 'Window Blinds', 'The blinds will open in 5 minutes', {
      schedule: { scheduleId },
    }),
    note('REMINDER', 40, 'Reminder', 'Cricket Live', 'Starts now on Match Point', { reminder: reminder() }),
    note('MOTION', 95, 'Security', 'Motion in Garage', 'Motion was seen while the room was locked'),
    note('SUPPORT', 700, 'Support', 'Ticket 1042', 'We are looking into it.', { ticketId }),
    note('TICKET_UPDATE_COMPLETED', 1400, 'Support', 'Ticket 1038 is done', 'How did we do?', {
      ticketId: idOf('ticket', user.id, 'done'),
    }),
    note('SCHEDULED', 1500, 'Schedules', 'Evening Lights', 'The routine has run'),
  ];
});

/** Tells a user something, in the list and on the phones. */
export function notify(
  world: World,
  user: string,
  type: string,
  superType: string,
  heading: string,
  message: string,
  more?: object,
) {
  const account = world.account(user);
  if (!account) return;
  notifications(account).unshift({ ...note(type, 0, superType, heading, message, more), _id: newId() });
  if (settings(account).isOn) pushTo(world, user, { title: heading, body: message, data: { type } });
}

/** The notification that a request answers, if it names one, offers no answers any more. */
export function takeAnswer(asking: Asking) {
  const answered = notifications(asking.user).find(({ _id }) => _id === asking.value('notification_id'));
  if (answered) answered.action_taken = true;
}

/** The kinds that a user can choose from, and what was chosen. */
const TYPES = [
  { key: 'Door bell', value: 'DOOR_BELL' },
  { key: 'Motion in locked rooms', value: 'MOTION' },
  { key: 'Schedules and routines', value: 'SCHEDULED' },
];
const settings = own((_: Account) => ({ chosen: TYPES.map(({ value }) => value), isOn: true }));

export default {
  'GET notifications/get_all': (asking) => asking.page(notifications(asking.user)),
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
  'GET notifications/send_test_notification': ({ world, user }) =>
    notify(world, user.id, 'TEST', 'Support', 'Test notification', 'Notifications reach this phone'),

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
