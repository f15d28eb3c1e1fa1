import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillLeave } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alertCircleOutline, checkmarkCircle } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { dongleFailure, failureOf } from '../../../model/bluetooth-failures';
import type { BluetoothFailure } from '../../../model/bluetooth-failures';
import type { HomeDevices, UserDevice } from '../../../model/device';
import { factoryRecord, listDevices } from '../../../model/home-devices';
import { deviceIDToMacID, serverId } from '../../../model/ids';
import { DONGLES } from '../../../model/tables/device-types';
import { delay } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { reading, renewOnReturn } from '../../../services/data/reading';
import { BLEService } from '../../../services/links/ble.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { EVENT_CONSTANTS, MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import type { TextKey } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';

const PATIENCE = 20_000;
/** When each step of a run has to be over, in ms from its start. What a quick step leaves, the next ones may use. */
const DEADLINES = [
  { step: 'connecting', ms: 10_000, code: 'ET002', advice: 'checkBluetooth' },
  { step: 'session', ms: 25_000, code: 'ET003', advice: 'checkBluetooth' },
  { step: 'pairing', ms: 35_000, code: 'ET004', advice: 'checkBluetooth' },
  { step: 'waiting', ms: 45_000, code: 'ET005', advice: 'checkDongle' },
] as const;

/** What stands behind a heading while its step is under way. */
const DOTS = { connecting: '', session: '', pairing: ' ..', waiting: '', confirming: ' ...' };
const PICTURES = { connecting: 'S1', session: 'S3', pairing: 'S3', waiting: 'S4', confirming: 'S4' };

type WorkStep = keyof typeof DOTS;

/**
 * Gives one of our own locks and a dongle of the home a key that both keep, so that the dongle can work the lock.
 * The lock gets it over Bluetooth, the dongle from the backend, and the dongle's report proves that it has it.
 */
@Component({
  selector: 'page-pair-lock',
  templateUrl: './pair-lock.page.html',
  styleUrls: ['../../../shared/setup-screens.css', './pair-lock.page.css'],
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class PairLockPage implements ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly ble = inject(BLEService);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly text = textsOf('PairLockPage');
  private readonly translate = inject(TranslateService);
  readonly given = inject(NavigationService).given<{ lock_obj: UserDevice }>();
  private readonly lock = this.given.lock_obj;

  protected step: 'choice' | WorkStep | 'done' | 'failed' = 'choice';
  protected readonly dongles = reading<UserDevice[]>((ok, err, options) => {
    const home = this.local.getCurrentHome();
    if (!home) return ok([]);
    const take = (devices: HomeDevices) => ok(listDevices(devices).filter(isDongle));
    this.data.getSboards(home, 'qevodevice', take, err, options);
  });
  protected dongle?: UserDevice;
  protected isTesting = false;
  protected failure?: BluetoothFailure;

  /** What comes of a run counts only while the run is this one. */
  private run?: object;
  private timers: ReturnType<typeof setTimeout>[] = [];
  private stopHearing?: () => void;
  /** The open link to the lock, or the one being opened. */
  private link?: string;

  constructor() {
    addIcons({ alertCircleOutline, checkmarkCircle });
    renewOnReturn(this.dongles);
  }

  ionViewWillLeave() {
    this.goBack();
  }

  private hearDongle(hear: (message: FollowedMessage) => void) {
    this.stopHearing = this.devices.follow(this.dongle!.qd_id, hear);
  }

  /** Finds out whether the dongle is there at all, before the user has to stand by the lock. */
  protected test() {
    const { qd_id } = this.dongle!;
    const pass = () => {
      if (!this.isTesting) return;
      this.end();
      void this.pair();
    };
    this.isTesting = true;
    this.hearDongle(pass);
    this.timers = [
      setTimeout(() => {
        this.end();
        void this.alerts.tell('PairLockPage.unableToReach', 'PairLockPage.unableToReachDesc');
      }, PATIENCE),
    ];
    if (this.mqtt.whatsMyStatus(qd_id)) pass();
    this.mqtt.unsafePublish(qd_id, { respectStatus: true });
  }

  private async pair() {
    const run = (this.run = {});
    const dongle = this.dongle!;
    /** Ends here for a run that was given up meanwhile. */
    const goOn = (step?: WorkStep) => {
      if (run !== this.run) throw GIVEN_UP;
      if (step) this.step = step;
    };
    this.timers = DEADLINES.map(({ step, ms, code, advice }) =>
      setTimeout(() => {
        if (this.step === step) this.fail(this.failureOf(code, 'tooLong', `PairLockPage.${advice}`));
      }, ms),
    );
    try {
      goOn('connecting');
      const mac = (this.link = deviceIDToMacID(this.lock.qd_id));
      const { mac_id } = await this.ble.establishConnection(mac);
      // Who has given up meanwhile had no link to close yet.
      if (!this.run) this.ble.disconnectToDevice(mac_id).catch(() => undefined);
      this.link = mac_id;
      goOn('session');
      await this.ble.establishSession2(mac_id, this.lock.qd_id, true);
      goOn('pairing');
      const key = await this.ble.sendOfflineKeyToDongle(mac_id, factoryRecord(dongle)?.device_id2 ?? '');
      goOn();
      this.link = undefined;
      await delay(1500);
      goOn();
      // The dongle may be quicker than the backend's answer.
      const report = this.nextReport();
      await this.sendKey(dongle, key);
      goOn('waiting');
      const value = await report;
      goOn();
      if (value !== '1') throw this.reportedFailure(value);
      this.step = 'confirming';
      await this.savePair(dongle);
      goOn();
      this.end();
      this.step = 'done';
    } catch (failure) {
      if (run === this.run) this.fail(failure as BluetoothFailure);
    }
  }

  /** What the dongle says of the key that it is sent. */
  private nextReport = () =>
    new Promise<string>((ok) => {
      this.hearDongle(({ ev }) => {
        const isReport = ev?.name === EVENT_CONSTANTS.LOCK_OFFLINE_KEY_RECEIVED;
        if (isReport && (ev.val === 1 || typeof ev.val === 'string')) ok(String(ev.val));
      });
    });

  private async sendKey({ qd_id }: UserDevice, key: string): Promise<void> {
    const answer = await this.data.ask.postSendOfflineKey({ device: this.lock.qd_id, dongle: qd_id, key });
    if (answer === undefined) throw this.notPaired('EP30X');
  }

  private async savePair(dongle: UserDevice): Promise<void> {
    const pair = { device: serverId(this.lock), paired_ud: serverId(dongle) };
    const answer = await this.data.quietly.postPairedUDforADevice(pair);
    if (answer === undefined) throw this.notPaired('EP60S');
  }

  private reportedFailure(report: string): BluetoothFailure {
    const told = dongleFailure(report);
    if (!told) return this.notPaired('EP30X');
    return { head: told.head, message: told.message || this.text('unknownError'), code: 'EP30X' };
  }

  private notPaired = (code: string) => this.failureOf(code, 'couldNotPair', 'common.someErrorOccurred');

  private failureOf = (code: string, head: 'couldNotPair' | 'tooLong', message: TextKey) =>
    failureOf(code, [`PairLockPage.${head}`, message], (key) => this.translate.instant(key));

  private fail(failure: BluetoothFailure) {
    if (failure.api_failed) {
      // The user has been told already, unless there is no internet.
      if (this.local.getInternetStatus() !== 'offline') return this.goBack();
      failure = this.notPaired('EP205');
    }
    this.end();
    this.failure = failure;
    this.step = 'failed';
  }

  protected goBack() {
    this.end();
    this.step = 'choice';
    if (this.link) this.ble.disconnectToDevice(this.link).catch(() => undefined);
    this.link = undefined;
  }

  /** Of a test or a run. */
  private end() {
    this.timers.forEach(clearTimeout);
    this.timers = [];
    this.isTesting = false;
    this.stopHearing?.();
    this.run = this.stopHearing = undefined;
  }

  protected readonly isSame = (one?: UserDevice, other?: UserDevice) => one?._id === other?._id;
  protected readonly dots = DOTS;
  protected readonly pictures = PICTURES;
}

const isDongle = (device: UserDevice) => !!DONGLES[factoryRecord(device)?.dev_type ?? ''];

const GIVEN_UP = new Error('The run was given up');
