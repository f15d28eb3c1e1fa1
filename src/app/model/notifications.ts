export interface NotificationReminder {
  upid: string;
  programid: string;
  channelname: string;
  /** The channel's number at the set-top box's provider. */
  channelno?: string | number;
  ir_appliance_id?: string;
  qd_id?: string;
  paired_ud?: string;
  /** The infrared codes of the channel's number. */
  codes?: string;
  [signal: string]: unknown;
}

export interface NotificationRecord {
  _id: string;
  type: string;
  seen: boolean;
  action_taken?: boolean;
  display_time: string | number;
  data: {
    superType?: string;
    notif_heading?: string;
    notif_message?: string;
    join_home_request?: string;
    schedule?: { scheduleId: string };
    epg_reminder_id?: string;
    reminder?: NotificationReminder;
    ticketId?: string;
    /** The notification's own id, once one of its buttons was tapped. */
    noti_id?: string;
  };
}

interface NotificationButton {
  text: string;
  icon: string;
}

const CANCEL = { text: 'common.cancel', icon: 'close' };

/** What a notification can be answered with: the first button is action 0, the second one action 1. */
export const NOTIFICATION_BUTTONS: Readonly<Record<string, readonly NotificationButton[] | undefined>> = {
  JOIN_HOME_REQUEST: [
    { text: 'NotificationDispPage.reject', icon: 'close' },
    { text: 'NotificationDispPage.accept', icon: 'checkmark' },
  ],
  SCHEDULE: [CANCEL, { text: 'NotificationDispPage.continue', icon: 'checkmark' }],
  REMINDER: [CANCEL, { text: 'NotificationDispPage.watchNow', icon: 'desktop' }],
  TICKET_UPDATE_COMPLETED: [{ text: 'NotificationDispPage.feedback', icon: 'star-half-outline' }],
};

export const CATEGORY_ICONS: Readonly<Record<string, string | undefined>> = {
  Settings: 'settings',
  Remotes: 'desktop',
  Dashboard: 'home',
  Rooms: 'cube',
  Scenes: 'alarm',
  Homes: 'home',
  Devices: 'cube',
  Schedules: 'alarm',
  Reminder: 'alarm',
  Events: 'alert',
  Support: 'help-buoy',
  Alert: 'alert',
  'Door Bell': 'notifications',
  Security: 'alert',
};

/** What is later than this counts as today's. */
export const startOfToday = () => new Date().setHours(0, 1, 1, 1);
