import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { DeviceAction, RoomSwitches } from '../../model/device';
import type { HomeRecord, HomeRooms } from '../../model/home';
import { FeedbackService } from '../feedback.service';
import { LocalComm } from '../links/local-comm.service';
import { MqttService } from '../links/mqtt.service';
import { CachedCatalogues } from './cached-catalogues';
import { HTTP_STATUS_TEXTS, failureTexts } from './failure-text';
import type { RequestFailure } from './http.service';
import type { Err, Ok, RequestOptions } from './requests';

/** Every call to the backend. Those with rules of their own stand here, all others in the tables. */
@Injectable({ providedIn: 'root' })
export class DataService extends CachedCatalogues {
  private readonly mqtt = inject(MqttService);
  private readonly lan = inject(LocalComm);
  private readonly feedback = inject(FeedbackService);
  private readonly translate = inject(TranslateService);

  getRooms(home: string, ok: Ok<HomeRooms[]>, err?: Err) {
    this.getDataFromDb('rooms/home_rooms?home=', home, 'room', ok, err, { cacheFirst: true });
  }

  getSwitchesInRoom(room: string, ok: Ok<RoomSwitches>, err?: Err, cacheFirst = false) {
    this.getDataFromDb('userdevices/byroom?room=', room, 'switches', ok, err, { cacheFirst });
  }

  /** Answers once the new home is in the user's tokens: before that the way into the home is barred. */
  postCreateHome(body: object, ok: Ok<{ home: HomeRecord }>, err?: Err, options?: RequestOptions) {
    this.postData<{ home: HomeRecord }>(
      'homes/new',
      body,
      (reply) => this.tryRelogin(() => ok(reply), err),
      err,
      options,
    );
  }

  /** Tells the backend of commands that went past it. Without any nothing is sent and nobody answered. */
  postOfflineSync({ actions }: { actions: DeviceAction[] }, ok?: Ok, err?: Err) {
    if (actions.length) this.postSyncActions({ actions }, ok, err);
  }

  /** The cloud road of a switch command; offline the command waits in the buffer and counts as done. */
  postTriggerSwitch(action: DeviceAction, ok: Ok, err: Err) {
    if (action.act_type === 'switch') this.feedback.playClickAudio();
    const status = this.local.getInternetStatus();
    if (status === 'offline') this.lan.triggerSwitch(action, () => ok(undefined));
    if (status !== 'online') return;
    this.postData(
      'deviceevents/switch',
      action,
      (reply) => {
        this.mqtt.updateSwitch(action);
        ok(reply);
      },
      (failure) => {
        this.alertCommandFailure(failure);
        err(failure);
      },
      { loader: false, silent: true },
    );
  }

  private alertCommandFailure(failure: RequestFailure) {
    if (failure.status === 424) {
      return void this.alerts.showAlert(
        this.translate.instant('common.unableToCommunicate'),
        this.translate.instant('common.unableToCommunicate2'),
      );
    }
    const { message, err } = failureTexts(failure);
    const heading = HTTP_STATUS_TEXTS[failure.status] ?? 'Sorry!';
    return void this.alerts.showAlert(heading, message ?? err ?? 'Unknown Error Occured');
  }
}
