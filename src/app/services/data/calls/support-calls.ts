import type { NotificationRecord } from '../../../model/notifications';
import type { FaqItem } from '../../../model/faq';
import type { SurveyForm } from '../../../model/surveys';
import type { TicketMessage, TicketRecord } from '../../../model/tickets';
import { ask, get, list, path, post } from '../call-table';

/** Notifications and their settings, linked accounts, and help. */
export const supportCalls = {
  getAllNotifications: list<NotificationRecord, [offset: number, count: number]>(
    (offset, count) => path`notifications/get_all?offset=${offset}&limit=${count}`,
  ),
  getUnseenNotifications: get<number>(() => 'notifications/get_unseen_notif_count', { loader: false }),
  getMarkAllNotificationsAsRead: get(() => 'notifications/mark_all_as_read'),
  postSetNotificationSeen: post('notifications/change_notif_seen', { loader: false }),
  sendTestNotification: get(() => 'notifications/send_test_notification'),
  getNotificationTypes: list<{ key: string; value: string }>(() => 'users/get_notification_types'),
  getUserNotificationTypes: get<{ notification_pref: string[] }>(() => 'users/get_notification_pref'),
  postSetUserNotificationTypes: post('users/set_notification_pref'),
  getNotificationStatus: get<{ show_notifications: boolean }>(() => 'users/get_show_notifications'),
  postEnableNotifications: ask('users/start_all_notifications', () => ({})),
  postDisableNotifications: ask('users/stop_all_notifications', () => ({})),

  getCheckGoogleLinkStatus: list<{ google_account?: { email?: string; name?: string } }>(
    () => 'users/status/google',
  ),
  postLinkGoogleAccount: post('users/link/google'),
  postUnlinkGoogleAccount: post('users/unlink/google'),
  /** The code with which a voice assistant links the account. */
  postGetOauthAppFlip: ask<object>('oauth/code/jwt?state=something&response_type=code&client_type=1'),

  getAllTickets: list<TicketRecord>(() => 'opsupport'),
  getOneTicket: get<Partial<TicketRecord>, [ticket: string]>((ticket) => path`opsupport/ticket?id=${ticket}`),
  postCreateTicket: post<{ _id: string }>('opsupport/new'),
  getTicketConversation: list<{ conversation_log?: TicketMessage }, [ticket: string]>(
    (ticket) => path`opsupport/conversation?ticket_id=${ticket}`,
    {
      loader: false,
    },
  ),
  postCommentInTicketConversation: post('opsupport/comment', { loader: false }),
  postSendTicketFeedback: post('opsupport/feedback'),
  getFaqs: get<{ faq: FaqItem[] }, [group: string | undefined, count: number, offset: number]>(
    (group, count, offset) =>
      path`faq/get_range?limit=${count}&offset=${offset}` + (group ? path`&group=${group}` : ''),
  ),
  getFaqCategories: list<string>(() => 'faq/get_categories'),
  postSearchFaqs: post<FaqItem[]>('faq/search', { loader: false }),
  postSendFeedback: post('feedback/new'),
  getSurveyForms: get<{ surveys?: SurveyForm[] }>(() => 'surveyforms'),
  checkSurveyForms: get<{ _id?: string }, [survey: string]>(
    (survey) => path`surveyanswer/search?survey_id=${survey}`,
  ),
  postsubmitSurveyForm: post('surveyanswer/new'),
  postReportErr: post('log/stack', { loader: false, silent: true }),
};
