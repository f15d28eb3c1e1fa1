/*
 * Table of notification calls: a page by offset and count, the unseen count, marking as read or
 * seen, and a test; fetching a page and marking all are plain GETs.
 */
import { get, path, post } from '../call-table';

export const notificationCalls = {
  getAllNotifications: get<unknown[], [offset: number, count: number]>(
    (offset, count) => path`notifications/get_all?offset=${offset}&limit=${count}`,
  ),
  getUnseenNotifications: get<number>(() => 'notifications/get_unseen_notif_count', { loader: false }),
  getMarkAllNotificationsAsRead: get(() => 'notifications/mark_all_as_read'),
  postSetNotificationSeen: post('notifications/change_notif_seen', { loader: false }),
  sendTestNotification: get(() => 'notifications/send_test_notification'),
};
