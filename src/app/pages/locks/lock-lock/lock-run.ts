import { Injectable, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { failureOf } from '../../../model/bluetooth-failures';
import type { BluetoothFailure } from '../../../model/bluetooth-failures';
import { onResume } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import type { TextKey } from '../../../services/texts';

const WORK = ['connecting', 'session', 'tunnel', 'sending'] as const;
export type WorkStep = (typeof WORK)[number];

export interface RunFailure extends BluetoothFailure {
  /** The lock may still do it over Bluetooth. */
  canTryBluetooth?: boolean;
  /** Whether remote unlock is switched off at the lock. */
  needsSetting?: 'maybe' | 'surely';
}

/** Tells how far a run is. Throws in a run that no longer counts: it must not go on to the lock. */
export type Tell = (step: WorkStep) => void;

const GIVEN_UP = new Error('The run was given up');
const STAGE = 10_000;
/** For how long, in ms, it is known how a lock stands: it may lock itself, and others open it. */
export const HOLDS = 30_000;

/**
 * What the lock is being asked for, and what came of it. There is one run at a time: the next takes its place. It ends
 * with its screen.
 */
@Injectable()
export class LockRun implements OnDestroy {
  private readonly local = inject(LocalService);
  private readonly translate = inject(TranslateService);
  readonly screen = thisScreen();

  step: 'ready' | WorkStep | 'done' | 'success' | 'failed' = 'ready';
  /** Nothing while it changes a setting, and once nobody can say any more how the lock stands. */
  isLocking?: boolean;
  changesSetting = false;
  /** What the lock said of its battery on the way. */
  battery?: number;
  failure?: RunFailure;

  private run?: object;
  private timers: ReturnType<typeof setTimeout>[] = [];

  constructor() {
    // Timers sleep with the phone.
    onResume(() => this.expire());
  }

  get isWorking() {
    return WORK.includes(this.step as WorkStep);
  }

  async start(isLocking: boolean | undefined, work: (tell: Tell) => Promise<unknown>): Promise<void> {
    const run = this.begin(isLocking);
    const tell: Tell = (step) => {
      if (!this.isCurrent(run)) throw GIVEN_UP;
      // Who went back hears of the outcome only.
      if (this.isWorking) this.step = step;
    };
    try {
      await work(tell);
      if (this.isCurrent(run)) this.succeed(isLocking);
    } catch (failure) {
      if (this.isCurrent(run)) this.fail(failure as RunFailure);
    }
  }

  begin(isLocking?: boolean): object {
    this.end();
    this.step = 'connecting';
    this.isLocking = isLocking;
    this.changesSetting = isLocking === undefined;
    return (this.run = {});
  }

  isCurrent = (run: object) => run === this.run && this.screen.isOpen;

  ngOnDestroy() {
    this.end();
  }

  /** Each step has to be over in time. What a quick one leaves, the next ones may use. */
  limitStages() {
    WORK.forEach((step, at) =>
      this.after((at + 1) * STAGE, () => this.step === step && this.fail(this.tooLong(`ET00${at + 1}`))),
    );
  }

  /** Does something later, unless the run is over by then. */
  after(ms: number, act: () => unknown) {
    this.timers.push(setTimeout(act, ms));
  }

  succeed(isLocking?: boolean) {
    this.end();
    this.isLocking = isLocking;
    this.step = isLocking === undefined ? 'success' : 'done';
    this.after(HOLDS, () => this.expire());
  }

  /** The lock may have moved since: all that is sure is that it has done what it was asked for. */
  private expire() {
    if (this.step === 'done') this.succeed();
  }

  fail(failure: RunFailure) {
    this.end();
    if (failure.api_failed) {
      // The user has been told already, unless there is no internet.
      if (this.local.getInternetStatus() !== 'offline') return this.goBack();
      failure = this.failureOf('ETTO101', 'LockLockPage.noInternet', 'LockLockPage.noInternetDesc');
    }
    this.failure = failure;
    this.step = 'failed';
  }

  goBack() {
    this.step = 'ready';
    this.battery = undefined;
  }

  end() {
    this.timers.forEach(clearTimeout);
    this.timers = [];
    this.run = undefined;
  }

  tooLong = (code: string) => this.failureOf(code, 'LockLockPage.tooLong', 'LockLockPage.bluetoothNearbyErr');

  failureOf = (code: string, head: TextKey, ...message: TextKey[]): RunFailure =>
    failureOf(code, [head, ...message], (key) => this.translate.instant(key));
}
