import { DestroyRef, Injectable, Injector, inject, runInInjectionContext } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { powerIn, sessionIn } from '../../../model/cooking';
import type {
  CookingDevice,
  CookingSession,
  CookingSessionRecord,
  CookingSessionRequest,
  CookingSessionStatus,
} from '../../../model/cooking';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { QUIETLY } from '../../../services/data/requests';
import type { Err, Ok, RequestOptions } from '../../../services/data/requests';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending } from '../../../shared/sending/sending';

type Order = Omit<CookingSessionRequest, 'userdevice' | 'UDid' | 'type'>;

interface Told {
  report: CookingSessionStatus;
  /** Known before, and told again: time has passed since. */
  isReplay: boolean;
}

/** What a page makes of its device. */
export interface CookingListener {
  type: CookingSessionRequest['type'];
  /** The session ended, and not because the user ended it here. */
  ended(): void;
  /** The session that was followed is over, however that came: what was told of it holds no more. */
  over?(): void;
  /** The session that runs has come further, or more is known of it. */
  progress?(report: CookingSessionStatus, isReplay: boolean): void;
  /** The backend has told what it keeps. */
  recalled?(record: CookingSessionRecord): void;
  /** Whether a session goes on although the device says that it doesn't cook. */
  isHeld?(report: CookingSessionStatus): boolean;
  /** What the demo account's device draws, in watts. */
  demoWatts?: number;
}

/** How long a device may go on saying what was so before an order. */
const PATIENCE = 10_000;
/** A phone that has slept hears first what was said long ago. So long after it woke that is over. */
const SETTLING = 1000;

/**
 * Follows what one device cooks, whoever starts and ends it, and sends orders one at a time. What the device says counts,
 * unless that is older than what it was told here. Each page provides its own.
 */
@Injectable()
export class CookingRun implements OnDestroy {
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly injector = inject(Injector);
  private readonly life = inject(DestroyRef);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly text = textsOf('KettlePage');
  private readonly toasts = inject(ToastService);

  readonly sending = new Sending();
  record!: Reading<CookingSessionRecord>;
  /** Whether a session runs: unknown until the backend or the device has told. */
  runs?: boolean;
  /** Of the session that runs. */
  session: CookingSession = {};
  /** What the device said last of the session that runs. */
  report: CookingSessionStatus = {};
  /** What the device told last, whether it cooks or not: what it draws, and in degrees what it has and aims at. */
  watts?: number;
  temperature?: number;
  target?: number;

  private device!: CookingDevice;
  private listener!: CookingListener;
  private orders = 0;
  /** What the device was told to do and hasn't shown yet. */
  private awaited?: boolean;
  private isReplay = false;
  private doubt?: ReturnType<typeof setTimeout>;
  /** It was started here, and nothing was seen of it yet. */
  private isUnseen = false;
  /** What was said while an order was under way: it may be obeyed, and ended elsewhere, before its answer comes. */
  private meanwhile: Told[] = [];
  /** Waits for the next word of the device. */
  private answer?: (isIdle: boolean) => void;

  open(device: CookingDevice, listener: CookingListener) {
    this.device = device;
    this.listener = listener;
    this.life.onDestroy(this.devices.follow(device.device_id, this.hear));
    this.record = runInInjectionContext(this.injector, () =>
      reading<CookingSessionRecord>((ok, err, options) => this.read(ok, err, options)),
    );
    // Another session may have begun while nobody could hear the device.
    this.mqtt.connected.pipe(takeUntilDestroyed(this.life)).subscribe(this.renew);
  }

  ngOnDestroy() {
    clearTimeout(this.doubt);
    this.meanwhile = [];
  }

  /** Nothing for an order that the device didn't get, or that came while another one was under way. */
  order(order: Order): Promise<{ _id?: string } | undefined> {
    return this.sending.run(async () => {
      const { device_id: userdevice, UDid } = this.device;
      const request = { userdevice, UDid, type: this.listener.type, ...order };
      this.orders++;
      this.settle();
      const reply = await answerOf<{ _id?: string } | undefined>((ok, err) =>
        this.data.postCookingSession(request, ok, err, { loader: false }),
      );
      if (reply === undefined) this.runs ??= false;
      else this.obey(order);
      for (const told of this.meanwhile.splice(0)) this.take(told);
      return reply === undefined ? undefined : (reply ?? {});
    });
  }

  /** Nobody has asked for it: a failure isn't told. */
  private readonly renew = () => this.record.load({ loader: false, ...QUIETLY });

  /** What the backend keeps now; nothing when that couldn't be read. */
  readAgain = () => answerOf<CookingSessionRecord>((ok, err) => this.read(ok, err, { loader: true }));

  /** Whether the device still does nothing when it is asked now: somebody may have started it since. */
  async isStillIdle(): Promise<boolean> {
    let since: number;
    do {
      since = Date.now();
      await new Promise<void>((pass) => {
        setTimeout(pass, SETTLING);
        this.life.onDestroy(pass);
      });
      // Who leaves goes by what was heard until then.
      if (this.life.destroyed) return !this.runs && !this.mqtt.mqttClosed();
      // The phone may have slept again.
    } while (Date.now() - since > 2 * SETTLING);
    this.ping();
    return new Promise((answer) => (this.answer = answer));
  }

  private forget() {
    if (this.runs) this.listener.over?.();
    Object.assign(this, { runs: false, session: {}, report: {}, isUnseen: false });
  }

  private read(
    ok: Ok<CookingSessionRecord>,
    err: Err,
    options: RequestOptions = { loader: this.runs === undefined },
  ) {
    const { device_id: qd_id, UDid } = this.device;
    const { orders } = this;
    if (this.runs === undefined) this.ping();
    this.data.getCookingSession(
      { qd_id, UDid },
      (record) => {
        // What was ordered since is newer.
        if (orders === this.orders) this.recall(record.cooking_session);
        this.listener.recalled?.(record);
        ok(record);
      },
      err,
      options,
    );
  }

  private recall(session: CookingSession | undefined) {
    if (!session) return;
    // Whether a session waits for what is held is the backend's to say, however late it answers.
    if (!this.runs && this.listener.isHeld?.(this.report)) this.runs = undefined;
    this.runs ??= !!session.status;
    if (!this.runs || !session.status) return;
    const isKnown = planOf(session) === planOf(this.session);
    if (this.session.status && !isKnown) {
      this.listener.over?.();
      this.report = {};
      this.ping();
    }
    this.session = session;
    // What was reported of it long ago says nothing of the time that is left now.
    if (!isKnown) this.listener.progress?.(this.report, this.isReplay);
  }

  private obey({ status, cycles, recipe_name, time }: Order) {
    const isOn = !!status;
    // What is off already has nothing to show of a stop.
    this.awaited = isOn || this.runs ? isOn : undefined;
    if (!isOn) this.forget();
    else if (!this.runs) {
      this.report = {};
      this.isUnseen = true;
    }
    this.runs = isOn;
    if (isOn) this.session = { status, cycles, recipe_name, time };
    this.doubt = setTimeout(() => {
      this.settle();
      this.ping();
    }, PATIENCE);
    // The demo account's devices say nothing.
    if (!this.local.isDemoUser()) return;
    this.watts = isOn ? this.listener.demoWatts : undefined;
    if (isOn) this.take({ report: { status: true, cur_t: 60, cur_cy: 0 }, isReplay: true });
  }

  private settle() {
    clearTimeout(this.doubt);
    this.awaited = undefined;
  }

  private ping() {
    this.mqtt.unsafePublish(this.device.device_id, { force: true });
  }

  private readonly hear = ({ news, internal_redirect }: FollowedMessage) => {
    this.watts = powerIn(news) ?? this.watts;
    const report = sessionIn(news);
    if (!report) return;
    this.answer?.(!report.status && !this.runs);
    this.answer = undefined;
    const told = { report, isReplay: !!internal_redirect };
    if (this.sending.isBusy) this.meanwhile.push(told);
    else this.take(told);
  };

  private take({ report, isReplay }: Told) {
    const isOn = !!(report.status ?? this.runs);
    if (this.awaited !== undefined && this.awaited !== isOn) {
      // Started off its base, it can't begin, and the user is to know why.
      if (this.awaited && this.listener.isHeld?.(report)) this.report = report;
      return;
    }
    this.settle();
    // A temperature of 0 is one that the device doesn't know.
    this.temperature = report.cur_t || this.temperature;
    this.target = report.t || this.target;
    const { runs: wasOn, isUnseen } = this;
    if (!isOn && !(wasOn && this.listener.isHeld?.(report))) {
      this.forget();
      if (this.listener.isHeld?.(report)) this.report = report;
      if (isUnseen) void this.toasts.bottomToast_Long(this.text('sessionError'));
      else if (wasOn) this.listener.ended();
      return;
    }
    Object.assign(this, { report, isReplay, isUnseen: false, runs: true });
    // Started elsewhere: the backend may know what it is.
    if (!wasOn && this.record?.state !== 'waiting') this.renew();
    this.listener.progress?.(this.report, isReplay);
  }
}

/** What tells one session from another. */
const planOf = ({ cycles, time }: CookingSession) => JSON.stringify([cycles, time]);
