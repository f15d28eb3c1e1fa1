import { Directive, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import { failureOf } from '../../../model/bluetooth-failures';
import type { BluetoothFailure } from '../../../model/bluetooth-failures';
import { askForPermissions } from '../../../native/permissions';
import { Platform } from '../../../native/platform';
import { BLEService } from '../../../services/links/ble.service';
import { LockCloudService } from '../../../services/links/lock-cloud.service';
import { LocalService } from '../../../services/local.service';
import { anyText } from '../../../services/texts';
import type { TextKey } from '../../../services/texts';
import { onBackButton } from '../../../shared/back-button';

export type SetupStep =
  'bluetooth' | 'instructions' | 'scan' | 'none' | 'wifi' | 'name' | 'working' | 'done' | 'failed';

export interface VendorDevice {
  address: string;
  name: string;
}

const SCAN_TIME = 10_000;

/**
 * The way of a lock or a gateway of the lock vendor into the home: found over Bluetooth, named, set up by the vendor's
 * kit and registered. `VendorSetupComponent` shows the steps that both have.
 */
@Directive()
export abstract class VendorSetup<Found extends VendorDevice> implements OnInit, OnDestroy {
  protected readonly ble = inject(BLEService);
  protected readonly cloud = inject(LockCloudService);
  private readonly platform = inject(Platform);
  protected readonly text = anyText();
  readonly screen = thisScreen();
  /** The home that gets the device: who leaves before the end may enter another one meanwhile. */
  protected readonly home_id = inject(LocalService).getCurrentHome();
  protected readonly user = inject(LocalService).getUser()._id;

  @Input() step_no = 2;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  step: SetupStep = 'bluetooth';
  found: Found[] = [];
  name = '';
  failure?: BluetoothFailure;
  /** Does again what failed. */
  tryAgain?: () => unknown;

  protected chosen!: Found;
  private scanEnd?: ReturnType<typeof setTimeout>;

  abstract readonly picture: string;
  protected abstract readonly scanFailure: readonly [code: string, head: TextKey, message: TextKey];
  /** Where the ways back lead; from all other steps they lead out. */
  protected abstract readonly before: { back: Steps; cancel: Steps };
  protected abstract find(tell: (device: Found) => void): Promise<void>;
  protected abstract stopFinding(): Promise<void>;
  abstract choose(device: Found): unknown;
  /** The device has its name. */
  abstract setUp(): unknown;

  constructor() {
    onBackButton(() => this.goBack());
  }

  ngOnInit() {
    void this.start();
  }

  ngOnDestroy() {
    void this.stopScan();
    this.ble.tongTongStopBT().catch(ignore);
  }

  async start(): Promise<void> {
    this.step = 'bluetooth';
    if (!(await this.ble.checkBluetoothAvailability())) {
      const texts = ['BLEService.enableBluetooth', 'BLEService.goToSettingsEnableBluetooth'] as const;
      return this.fail('ETT200', ...texts, () => this.start());
    }
    if (this.platform.isAndroid)
      await askForPermissions(['android.permission.ACCESS_FINE_LOCATION']).catch(ignore);
    if (!this.screen.isOpen) return;
    await this.ble.tongTongPrepareBT().catch(ignore);
    if (this.screen.isOpen) this.isReady();
    else this.ble.tongTongStopBT().catch(ignore);
  }

  protected isReady() {
    void this.scan();
  }

  protected async scan(): Promise<void> {
    clearTimeout(this.scanEnd);
    this.step = 'scan';
    this.found = [];
    this.scanEnd = setTimeout(() => {
      void this.stopScan();
      if (!this.found.length) this.step = 'none';
    }, SCAN_TIME);
    try {
      await this.find((device) => {
        if (!this.found.some(({ address }) => address === device.address)) this.found.push(device);
      });
      // Who has left meanwhile had no scan to stop yet.
      if (!this.screen.isOpen) void this.stopScan();
    } catch {
      clearTimeout(this.scanEnd);
      this.fail(...this.scanFailure, () => this.scan());
    }
  }

  protected stopScan() {
    clearTimeout(this.scanEnd);
    return this.stopFinding().catch(ignore);
  }

  protected fail(code: string, head: TextKey, message: TextKey, tryAgain: () => unknown) {
    this.failure = failureOf(code, [head, message], this.text);
    this.tryAgain = tryAgain;
    this.step = 'failed';
  }

  goBack() {
    if (this.step === 'scan') void this.stopScan();
    const step = this.before.back[this.step];
    if (step) this.step = step;
    else void this.screen.close();
  }

  cancel() {
    const step = this.before.cancel[this.step];
    if (step) this.step = step;
    else if (this.step === 'done') void this.PROCESS_MODALS.leave();
    else void this.PROCESS_MODALS.ask();
  }

  /** The device is in the home. */
  protected finish() {
    this.PROCESS_MODALS.added();
    this.step = 'done';
  }
}

type Steps = Partial<Record<SetupStep, SetupStep>>;

const ignore = () => undefined;
