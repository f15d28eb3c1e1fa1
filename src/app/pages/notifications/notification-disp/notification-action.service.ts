import { Injectable, inject } from '@angular/core';
import type { NotificationRecord } from '../../../model/notifications';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import type { Err, Ok } from '../../../services/data/requests';

/** Answers notifications: 0 is what their left button stands for, 1 the right one. */
@Injectable({ providedIn: 'root' })
export class NotificationActionService {
  private readonly data = inject(DataService);

  /** Rejects with -1 when a programme can't be tuned to, as its channel's number is unknown. */
  async invokeNotificationAction(
    { type, data }: Pick<NotificationRecord, 'type' | 'data'>,
    { actionID }: { actionID: 0 | 1 },
  ): Promise<unknown> {
    const { noti_id: notification_id, join_home_request: req_id, schedule, reminder } = data;
    const isAccepted = actionID === 1;
    switch (type) {
      case 'JOIN_HOME_REQUEST': {
        const body = { status: isAccepted ? 'confirm' : 'deleted', req_id, notification_id };
        return answer((ok, err) => this.data.postApproveJoinRequest(body, ok, err, { loader: true }));
      }
      case 'SCHEDULE': {
        const body = { notification_id, is_cancelled: !isAccepted, schedule_id: schedule?.scheduleId };
        return answer((ok, err) => this.data.postDismissSchedule(body, ok, err));
      }
      case 'REMINDER':
        if (isAccepted) return this.watchNow(data);
        return answer((ok, err) =>
          this.data.postUnsetReminder({ notification_id, programid: reminder?.programid }, ok, err),
        );
      default:
        return undefined;
    }
  }

  private async watchNow({ reminder, epg_reminder_id, noti_id }: NotificationRecord['data']): Promise<1> {
    if (!reminder?.codes) throw -1;
    const { channelno, ir_appliance_id, qd_id, paired_ud, codes, ...signal } = reminder;
    const { protocol, len, proto_name, wave_gap, stb_type, freq, rpt_cnt } = signal;
    const body = {
      epg_reminder_id,
      channelid: channelno,
      ir_device: ir_appliance_id,
      device: qd_id,
      ...{ paired_ud, protocol, len, proto_name, wave_gap, codes, stb_type },
      notification_id: noti_id,
      ...{ freq, rpt_cnt },
    };
    await answer((ok, err) => this.data.postSwitchToChannelFromNotification(body, ok, err));
    return 1;
  }
}

/** A refusal has been told already; it must not pass for an answer. */
async function answer(ask: (ok: Ok, err: Err) => void): Promise<unknown> {
  const reply = await answerOf(ask);
  if (reply === undefined) throw 0;
  return reply;
}
