import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { ChannelSwitchCommand } from '../../model/channels';
import type { CookingSessionRequest } from '../../model/cooking';
import type {
  DeviceAction,
  DeviceMessage,
  DeviceReachability,
  HomeDevices,
  RoomSwitches,
} from '../../model/device';
import { EVENTS } from '../../model/tables/common';
import type { EnergyPoint } from '../../model/energy';
import type { HomeRecord, HomeRooms } from '../../model/home';
import { maskToggle } from '../../model/infrared';
import type { IrSignal } from '../../model/infrared';
import type { CameraRecord } from '../../model/ip-cameras';
import type { IrAppliances } from '../../model/ir-appliances';
import { AcStates } from '../ac-states.service';
import { FeedbackService } from '../feedback.service';
import { LocalComm } from '../links/local-comm.service';
import { MqttService } from '../links/mqtt.service';
import { CachedCatalogues } from './cached-catalogues';
import { answerOf } from './call-table';
import { errMessageHelper } from './failure-text';
import { NO_ANSWER } from './http.service';
import type { RequestFailure } from './http.service';
import { QUIETLY, SESSION_OVER } from './requests';
import type { CachedReadOptions, Err, Ok, RequestOptions } from './requests';

export interface EnergyQuery {
  device_id?: string[];
  devices_obj?: object;
  timefrom: number;
  timeto: number;
  interval: string;
  home_id?: string;
  room_id?: string;
  isEnergyEstimated?: boolean;
  v2?: boolean;
}

const DEMO_SERIES: Record<string, 'today_energy' | 'month_energy' | undefined> = {
  today: 'today_energy',
  month: 'month_energy',
};

/** Every call to the backend. Those with rules of their own stand here, all others in the tables. */
@Injectable({ providedIn: 'root' })
export class DataService extends CachedCatalogues {
  private readonly acStates = inject(AcStates);
  private readonly mqtt = inject(MqttService);
  private readonly lan = inject(LocalComm);
  private readonly feedback = inject(FeedbackService);
  private readonly translate = inject(TranslateService);

  getRooms(home: string, ok: Ok<HomeRooms[]>, err?: Err, cacheFirst = true, more?: CachedReadOptions) {
    const options = { ...more, cacheFirst, failed: err };
    this.getDataFromDb('rooms/home_rooms?home=', home, 'room', ok, err, options);
  }

  getSwitchesInRoom(
    room: string,
    ok: Ok<RoomSwitches>,
    err?: Err,
    cacheFirst = false,
    more?: CachedReadOptions,
  ) {
    const options = { ...more, cacheFirst, failed: err };
    this.getDataFromDb('userdevices/byroom?room=', room, 'switches', ok, err, options);
  }

  /** The home's devices, kept for offline use. */
  getSboardsFromDb(home: string, ok: Ok<HomeDevices>, err?: Err, cacheFirst = false) {
    const path = 'userdevices/mydevices?append=room,swappliance&home=';
    this.getDataFromDb(path, home, 'sboards', ok, err, { cacheFirst, failed: err });
  }

  /** The same, with what is kept at once. */
  getSboardsFromDb2(home: string, ok: Ok<HomeDevices>, err?: Err) {
    this.getSboardsFromDb(home, ok, err, true);
  }

  getCameras(
    home: string,
    user: string | undefined,
    ok: Ok<CameraRecord[]>,
    err?: Err,
    more?: CachedReadOptions,
  ) {
    const take: Ok<CameraRecord[] | null> = (cameras, source) => ok(cameras ?? [], source);
    const options = { ...more, cacheFirst: true, prefix2: user, needsEntries: true, failed: err };
    this.getDataFromDb('camera?home_id=', home, 'cams', take, err, options);
  }

  getIrAppliances(
    home: string | undefined,
    ok: Ok<IrAppliances>,
    err?: Err,
    cacheFirst = false,
    more?: CachedReadOptions,
  ) {
    if (!home) return err?.(NO_ANSWER);
    const path = 'ir_appliances/myapps?append=paired_ud,room_id,paired_appliance&home=';
    const askedAt = Date.now();
    const take: Ok<IrAppliances> = (reply, source) => {
      if (source === 'server') this.acStates.hear(reply.appliances, askedAt);
      ok(reply, source);
    };
    const options = { ...more, cacheFirst, needsEntries: true, failed: err };
    this.getDataFromDb(path, home, 'remote_meta', take, err, options);
  }

  /** The same to be awaited, as far as it answers first. */
  askIrAppliances = (home: string | undefined, tell?: Err, options?: CachedReadOptions) =>
    answerOf<IrAppliances>((ok, err) => this.getIrAppliances(home, ok, err, false, options), tell);

  /** Asks what others have told the air conditioners since their remotes were listed. */
  refreshAcStates = () =>
    this.getIrAppliances(this.local.getCurrentHome(), () => undefined, undefined, false, QUIETLY);

  askCreateSboard = (body: object) =>
    answerOf<{ _id: string }>((ok, err) => this.postCreateSboard(body, ok, err));

  postCreateSboard(body: object, ok: Ok<{ _id: string }>, err?: Err) {
    this.postDeviceChange('userdevices/new', body, { added: 1 }, ok, err);
  }

  postDeleteSwitchBoard(body: object, ok: Ok, err?: Err) {
    this.postDeviceChange('userdevices/userdevice/delete', body, { deleted: 1 }, ok, err);
  }

  /** Answers once the new home is in the user's tokens: before that the way into the home is barred. */
  postCreateHome(body: object, ok: Ok<{ home: HomeRecord }>, err?: Err, options?: RequestOptions) {
    this.postData<{ home: HomeRecord }>(
      'homes/new',
      body,
      (reply) => {
        const fail: Err = (failure) => {
          if (!this.local.getToken()) return err?.(failure);
          // It is made, and the first to be refused there asks for the tokens again.
          const user = this.local.getUser();
          this.local.setUser({ ...user, homes: [...(user.homes ?? []), reply.home._id] });
          ok(reply);
        };
        this.tryRelogin(() => ok(reply), fail);
      },
      err,
      options,
    );
  }

  /** Tells the backend of commands that went past it. Without any nothing is sent and nobody answered. */
  postOfflineSync({ actions }: { actions: DeviceAction[] }, ok?: Ok, err?: Err) {
    if (actions.length) this.postSyncActions({ actions }, ok, err);
  }

  /** The cloud road of a switch command; offline the command waits in the buffer and counts as done. */
  postTriggerSwitch(action: DeviceAction, ok: Ok, err: Err, isRepeatable = true) {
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
      { loader: false, silent: true, isRepeatable },
    );
  }

  /** The cloud road of a remote's key. A key whose code can't be masked is not sent, and nobody is alerted. */
  postTriggerIr(signal: IrSignal, ok: Ok, err: Err, showLoader = false) {
    this.feedback.vibratePhone();
    if (!this.mask(signal, err)) return;
    const wasOnline = this.isOnline();
    this.postData(
      'deviceevents/ircustom',
      // A copy: the remote writes its next key into the same record, and a request can go out twice.
      { ...signal },
      ok,
      (failure) => {
        this.alertCommandFailure(failure, true, wasOnline);
        err(failure);
      },
      { loader: showLoader, silent: true },
    );
  }

  /** Tunes a set-top box; `record` is what the backend logs of the change. */
  postSwitchToChannel(command: ChannelSwitchCommand, record: object | undefined, ok: Ok, err: Err) {
    this.feedback.vibratePhone();
    if (record) this.postLogSwitchToChannel(record);
    if (!this.mask(command, err)) return;
    const wasOnline = this.isOnline();
    this.postData(
      'deviceevents/switch_to_channel',
      { ...command },
      ok,
      (failure) => {
        this.alertCommandFailure(failure, true, wasOnline);
        err(failure);
      },
      { loader: false, silent: true },
    );
  }

  postSwitchToChannelFromNotification(body: object, ok?: Ok, err?: Err) {
    this.feedback.vibratePhone();
    this.postData('epg/watch_now', body, ok, err);
  }

  postSetReminder(reminder: IrSignal & { programname: string }, ok?: Ok, err?: Err) {
    const body = { ...reminder, action: 'add' };
    if (this.mask(body, err)) this.postReminder(body, `Reminder added for ${reminder.programname}`, ok, err);
  }

  postUnsetReminder(reminder: object, ok?: Ok, err?: Err) {
    this.postReminder({ ...reminder, action: 'remove' }, 'Reminder removed', ok, err);
  }

  /** A channel number that the user knows better than the guide: used at once, and offered to the backend. */
  postSubmitChannelNumber(
    body: { provider_id: string; channel_id: string; channel_no: string },
    ok?: Ok,
    err?: Err,
  ) {
    this.local.saveLocalChannelNumbers(body);
    this.postData('requestchannel/new', body, ok, err, { loader: false });
  }

  postGroupControl(body: object, ok?: Ok, err?: Err, options?: RequestOptions) {
    this.feedback.vibratePhone();
    this.postData('group_control', body, ok, err, options);
  }

  postTriggerCurtain(body: object, ok?: Ok, err?: Err) {
    this.feedback.vibratePhone();
    this.postData('deviceevents/curtain', body, ok, err, { loader: false });
  }

  postTriggerThermostat(body: object, ok?: Ok, err?: Err) {
    this.feedback.vibratePhone();
    this.postData('deviceevents/thermostat', body, ok, err, { loader: false });
  }

  /**
   * Locks or unlocks through a dongle. An unreachable one is the caller's to tell; other failures are told here, and
   * then `told` runs.
   */
  postOperateLockWithDongle(
    command: { command: 'LOCK' | 'UNLOCK'; ud_id: string },
    ok: Ok,
    err: Err,
    told?: () => unknown,
  ) {
    const wasOnline = this.isOnline();
    const fail = (failure: RequestFailure) => {
      if (failure.status === 424) return err(failure);
      this.alertCommandFailure(failure, false, wasOnline);
      told?.();
    };
    this.postData('deviceevents/lock/operate', command, ok, fail, { loader: false, silent: true });
  }

  postCookingSession(
    body: CookingSessionRequest,
    ok: Ok<{ _id?: string } | undefined>,
    err?: Err,
    options?: RequestOptions,
  ) {
    if (this.local.isDemoUser()) ok(undefined);
    else this.postData('deviceevents/cooking/session', body, ok, err, options);
  }

  /** Energy over time. The demo account has no devices that would use any: it gets a series of our own. */
  async postGetEnergyData(
    query: EnergyQuery,
    ok: Ok<readonly EnergyPoint[]>,
    err?: Err,
    options?: RequestOptions,
  ): Promise<void> {
    if (this.local.isDemoUser() && query.interval in DEMO_SERIES) {
      return ok((await import('../../model/tables/demo-energy'))[DEMO_SERIES[query.interval]!]);
    }
    const { device_id, devices_obj } = query;
    if (!device_id?.length && !devices_obj) return;
    const body = {
      ...query,
      device_id: device_id?.join(','),
      devices_obj: devices_obj && JSON.stringify(devices_obj),
    };
    const rules = { ...options, loader: false, isRepeatable: true, isList: true };
    this.postData('userdevices/new_energy_data', body, ok, err, rules);
  }

  postGetDeviceWiseEnergyData(query: EnergyQuery, ok: Ok<unknown[]>, err?: Err) {
    this.postForDevices('userdevices/devicewise_energy', query, ok, err);
  }

  postGetPowerData(query: EnergyQuery, ok: Ok<unknown[]>, err?: Err) {
    this.postForDevices('userdevices/new_power_data', query, ok, err);
  }

  /** Resolves when the device answers, through the cloud or on the spot; rejects after 40 seconds of silence. */
  testConnection(address: string, device: string, apikey: string, reach: DeviceReachability): Promise<1> {
    return new Promise((resolve, reject) => {
      const hear = ({ device_id }: DeviceMessage) => {
        if (device_id !== device) return;
        reach.on_available = true;
        this.events.unsubscribe('_mqt', hear);
        resolve(1);
      };
      this.events.subscribe('_mqt', hear);
      this.mqtt.unsafePublish(device);
      this.lan.pingDevice('http://', `${address}/api/switch?apikey=${apikey}`, { device_id: device }).then(
        () => {
          reach.off_available = true;
          resolve(1);
        },
        () => (reach.off_available = false),
      );
      setTimeout(() => {
        // Still listening: the device never spoke.
        if (this.events.unsubscribe('_mqt', hear)) reach.on_available = false;
        reject(-1);
      }, 40_000);
    });
  }

  private postForDevices(path: string, query: EnergyQuery, ok: Ok<unknown[]>, err?: Err) {
    if (!query.device_id?.length) return;
    this.postData(path, { ...query, device_id: query.device_id.join(',') }, ok, err, { loader: false });
  }

  private postDeviceChange<Reply>(path: string, body: object, change: object, ok: Ok<Reply>, err?: Err) {
    const tell = (reply: Reply) => {
      this.events.publish(EVENTS.REFRESH_DEVICES, change);
      ok(reply);
    };
    this.postData(path, body, tell, err);
  }

  /** False for a code that can't be masked: then nothing is sent. */
  private mask(command: Parameters<typeof maskToggle>[0], err?: Err): boolean {
    try {
      maskToggle(command, this.local);
      return true;
    } catch {
      err?.({ status: 0, error: {} });
      return false;
    }
  }

  private postReminder(body: object, done: string, ok?: Ok, err?: Err) {
    const tell = (reply: unknown) => {
      const isRefused = (reply as { status?: number } | null)?.status === 0;
      if (!isRefused) void this.toasts.bottomToast_Short(done);
      ok?.(reply);
    };
    this.postData('epg/reminder', body, tell, err, { loader: false });
  }

  private isOnline = () => this.local.getInternetStatus() === 'online';

  private alertCommandFailure(failure: RequestFailure, usesHead = false, wasOnline = true) {
    if (failure === SESSION_OVER) return;
    // The offline screen has said it already. It comes only when the app goes offline, not while it is.
    if (failure.status === 0 && wasOnline && !this.isOnline()) return;
    const { head, msg } = errMessageHelper(failure, usesHead);
    const isUnreachable = failure.status === 424;
    void this.alerts.showAlert(
      isUnreachable ? this.translate.instant('common.unableToCommunicate') : head,
      isUnreachable ? this.translate.instant('common.unableToCommunicate2') : msg,
    );
  }
}
