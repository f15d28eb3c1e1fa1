import { Component, DestroyRef, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, informationCircleOutline, refresh } from 'ionicons/icons';
import { interval, takeWhile, timer } from 'rxjs';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import { build } from '../../../model/build-settings';
import { isReachable } from '../../../model/device';
import type { DeviceMessage } from '../../../model/device';
import { NO_ID, factsOf, isSendable, wifiList } from '../../../model/device-setup';
import type {
  ChosenNetwork,
  DeviceFacts,
  DeviceInSetup,
  DeviceRegistration,
  ScannedNetwork,
  SetupConfig,
  StoredNetwork,
} from '../../../model/device-setup';
import { device_types } from '../../../model/tables/device-types';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { onBackButton } from '../../../shared/back-button';
import { NetworkListComponent } from '../../../shared/network-list/network-list.component';
import { Sending } from '../../../shared/sending/sending';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';
import { WifiPasswords } from '../wifi-passwords.service';

/** What a device answers on its own Wi-Fi. */
interface DeviceInfo {
  device?: string;
  deviceId?: string;
  /** The version of its configuration. */
  cv?: string | number;
}

/** How far the set-up is, in percent; below zero where it failed. */
const STEP = { CONTACT: 0, NETWORK: 25, SEND: 50, CONFIRM: 75, DONE: 100 } as const;

const HINTS = ['hint1', 'hint2', 'hint3'] as const;
const MAX_SCANS = 2;

/** Gives a device the home's Wi-Fi over the device's own, and waits until it reports from the home. */
@Component({
  selector: 'page-configure2-switch-board',
  templateUrl: './configure2-switch-board.page.html',
  styleUrls: ['../../../shared/setup-screens.css', './configure2-switch-board.page.css'],
  imports: [
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonSpinner,
    IonToolbar,
    NetworkListComponent,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export default class Configure2SwitchBoardPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly destroyed = inject(DestroyRef);
  private readonly events = inject(EventsService);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly passwords = inject(WifiPasswords);
  private readonly say = textsOf('Configure2SwitchBoardPage');
  readonly screen = thisScreen();

  @Input({ required: true }) device_details!: DeviceInSetup;
  /** Absent for a registered device that gets another Wi-Fi. */
  @Input() create_device_payload?: DeviceRegistration;
  @Input() config_obj?: SetupConfig;
  @Input() home_id?: string;
  @Input() step_no?: number;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  protected readonly steps = STEP;
  protected readonly appName = build.partner ? build.partner_meta?.app_name : 'QEVO';

  protected progress2: number = STEP.CONTACT;
  /** Keys of the lines that tell what is going on. */
  protected text = 'text';
  protected sub_text = '';
  protected hint: string = HINTS[0];
  protected scanning: 'running' | 'idle' | 'failed' = 'idle';
  protected discovered_wifi_details: ScannedNetwork[] = [];
  protected chosen: ScannedNetwork | null = null;
  protected retry_enabled = false;
  private readonly choosing = new Sending();

  private network_scan_count = 0;
  private free_to_leave = false;
  private deviceInfo: DeviceInfo = {};
  private stored: { networks?: StoredNetwork[]; max?: unknown } = {};
  private proof?: string;
  private facts: DeviceFacts = {};
  /** From now on a report of the device counts. */
  private isArmed = false;
  private isWaiting = false;
  private isSettled = false;

  constructor() {
    // It must not break off what the device is doing.
    onBackButton(() => this.progress2 < STEP.SEND && this.screen.close());
    addIcons({ checkmarkCircle, informationCircleOutline, refresh });
  }

  ngOnInit() {
    this.screen.endsWith(this.events.subscribe('_mqt', this.hear));
    void this.contact();
  }

  protected get canLeave() {
    return this.progress2 < STEP.CONFIRM;
  }

  protected get pictures() {
    const model = this.device_details.type_name;
    const look = device_types[model];
    return `assets/img/configuration/${look?.img_group2 ?? look?.img_group ?? model}`;
  }

  protected get failedText() {
    return device_types[this.device_details.type_name]?.failed_text ?? this.say('failedText');
  }

  protected async cancel(): Promise<void> {
    const isSure =
      this.free_to_leave ||
      (await this.alerts.confirm({
        title: 'Configure2SwitchBoardPage.stop',
        message: 'Configure2SwitchBoardPage.stopText',
        cancel: 'common.continue',
        ok: 'common.exit',
      }));
    if (isSure) await this.PROCESS_MODALS.leave();
  }

  // The device on its own Wi-Fi

  /** The phone may need a while until it reaches the device. */
  private async contact() {
    const deadline = Date.now() + 60_000;
    while (this.screen.isOpen) {
      try {
        const reply = await this.lan.pingDevice(build.DEFAULT_DEVICE_URL, '/ping');
        return await this.meet((reply ?? {}) as DeviceInfo);
      } catch {
        if (Date.now() > deadline) return this.fail(STEP.NETWORK, 'text4');
        await new Promise((go) => setTimeout(go, 500));
      }
    }
  }

  private async meet(info: DeviceInfo): Promise<void> {
    if (!this.screen.isOpen) return;
    this.deviceInfo = info;
    const { type_name, device_id, user_given_device_id: id = device_id } = this.device_details;
    const isOther = id && id !== NO_ID && id !== info.deviceId;
    if (info.device !== type_name || isOther) return this.refuse();
    if (!this.create_device_payload) await this.readStored();
    this.progress2 = STEP.NETWORK;
    this.scan();
  }

  private async refuse() {
    this.fail(STEP.NETWORK, 'text4');
    const { wifi_hot_name, type_alias_name } = this.device_details;
    const values = { hotspot: wifi_hot_name, device: type_alias_name };
    await this.alerts.tell(
      'Configure2SwitchBoardPage.wrongWifi',
      'Configure2SwitchBoardPage.wrongWifiText',
      values,
    );
    await this.screen.close();
  }

  /** A registered device keeps the networks that it knows. */
  private async readStored(): Promise<void> {
    const path = this.device_details.apikey ? this.configPath : '/';
    try {
      const reply = await this.lan.pingDevice(build.DEFAULT_DEVICE_URL, path, this.known);
      const { wifi, maxNetworks: max } = reply as { wifi?: StoredNetwork[]; maxNetworks?: unknown };
      this.stored = { networks: Array.isArray(wifi) ? wifi : undefined, max };
    } catch (error) {
      console.warn('The device did not tell its networks', (error as { status?: number }).status);
    }
  }

  /** A device that was never registered has no key yet, and takes a request without one. */
  private get configPath() {
    return `/config?apikey=${this.device_details.apikey ?? ''}`;
  }

  private get known() {
    return { device_id: this.deviceInfo.deviceId, apiSecret: this.device_details.apiSecret };
  }

  protected scan(isForced = false) {
    if (!isForced && this.network_scan_count >= MAX_SCANS) return;
    this.scanning = 'running';
    this.lan.pingDevice(build.DEFAULT_DEVICE_URL, '/scan_networks').then(
      (reply) => {
        if (!isForced) this.network_scan_count++;
        this.scanning = 'idle';
        this.list((reply as { networks?: ScannedNetwork[] } | null)?.networks, isForced);
      },
      () => (this.scanning = 'idle'),
    );
  }

  private list(networks: ScannedNetwork[] | undefined, isForced: boolean) {
    if (!networks) return;
    if (!Array.isArray(networks)) return void (this.scanning = 'failed');
    // Hidden ones have no name to be chosen by.
    const named = networks.filter(({ ssid }) => ssid);
    this.discovered_wifi_details = named.toSorted((one, other) => other.rssi - one.rssi);
    if (named.length || isForced || this.network_scan_count >= MAX_SCANS) return;
    this.scanning = 'running';
    this.after(3000, () => this.scan());
  }

  /** Readable: a mistyped password can mean to set up the device again. */
  private get passwordField() {
    const attributes = { autocapitalize: 'off', autocomplete: 'off' } as const;
    return { name: 'pswd', placeholder: this.say('password'), attributes };
  }

  protected choose = (network: ScannedNetwork) => this.choosing.run(() => this.askForPassword(network));

  private async askForPassword(network: ScannedNetwork): Promise<void> {
    this.chosen = network;
    const name = network.ssid;
    const known = (await this.passwords.load()).get(name) ?? '';
    const values = await this.alerts.ask({
      title: 'Configure2SwitchBoardPage.password',
      message: 'Configure2SwitchBoardPage.enterPass',
      fields: [{ ...this.passwordField, value: known }],
      ok: 'common.okay',
    });
    if (!values) return this.clear();
    const { pswd } = values;
    const password = pswd.trim();
    if (pswd && !password) return this.reject('emptyPass', 'emptyPassDesc');
    if (password && isSendable(password)) void this.passwords.remember(name, password);
    await this.confirm({ name, password });
  }

  protected async enterNetwork(): Promise<void> {
    this.clear();
    const values = await this.alerts.ask({
      title: 'Configure2SwitchBoardPage.wifi',
      message: 'Configure2SwitchBoardPage.wifiCred',
      fields: [{ name: 'ssid', placeholder: 'SSID/Name' }, this.passwordField],
      ok: 'common.okay',
    });
    if (!values) return;
    const { ssid, pswd } = values;
    if (!ssid.trim()) return this.reject('invalid', 'invalidCred');
    await this.confirm({ name: ssid.trim(), password: pswd.trim() });
  }

  private async confirm(network: ChosenNetwork): Promise<void> {
    if (!isSendable(network.password)) return this.reject('invalid', 'invalidCred');
    const isSure = await this.alerts.confirm({
      title: 'Configure2SwitchBoardPage.confirmPassword',
      message: 'Configure2SwitchBoardPage.confirmPasswordText',
      ok: 'Configure2SwitchBoardPage.confirmPasswordYes',
    });
    if (!isSure) this.clear();
    else if (this.screen.isOpen) await this.send(network);
  }

  private reject(head: 'emptyPass' | 'invalid', text: 'emptyPassDesc' | 'invalidCred') {
    this.clear();
    void this.alerts.tell(`Configure2SwitchBoardPage.${head}`, `Configure2SwitchBoardPage.${text}`);
  }

  private clear() {
    this.chosen = null;
  }

  private async send(network: ChosenNetwork) {
    this.progress2 = STEP.SEND;
    this.text = 'text5';
    const config = {
      ...this.config_obj?.[String(this.deviceInfo.cv)],
      ...this.config_obj?.['common'],
      homeId: this.local.getCurrentHome(),
      wifi: wifiList(network, this.stored.networks, this.stored.max),
    };
    try {
      const json = JSON.stringify({ config });
      const reply = await this.lan.sendConf(build.DEFAULT_DEVICE_URL, this.configPath, json, this.known);
      const { cs, ...facts } = (reply ?? {}) as DeviceFacts & { cs?: unknown };
      this.proof = typeof cs === 'string' && cs ? cs : undefined;
      this.facts = factsOf(facts);
    } catch (failure) {
      const isSetUp = (failure as { status?: number }).status === 403;
      return this.fail(STEP.CONFIRM, isSetUp ? 'text10' : 'text12', isSetUp ? 'text11' : '');
    }
    this.awaitReport();
  }

  // The device in the home's Wi-Fi

  private awaitReport() {
    this.progress2 = STEP.CONFIRM;
    this.isArmed = true;
    interval(20_000)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe((count) => (this.hint = HINTS[(count + 1) % HINTS.length]));
    // Device and phone need a moment to change networks.
    this.after(3000, () => {
      if (this.isSettled) return;
      this.hearOwnTopics();
      this.giveUpAfter(90_000, true);
      interval(5000)
        .pipe(
          takeWhile(() => this.isWaiting),
          takeUntilDestroyed(this.destroyed),
        )
        .subscribe(() => this.ping());
    });
  }

  /** Some models report nowhere else. */
  private hearOwnTopics() {
    const { subscription_topic } = this.device_details.type_details ?? {};
    for (const topic of subscription_topic?.split(',') ?? [])
      this.mqtt.subscribeMqttExtra({ qd_id: this.deviceInfo.deviceId! }, topic);
  }

  private giveUpAfter(ms: number, canRetry: boolean) {
    this.isWaiting = true;
    this.after(ms, () => {
      if (!this.isWaiting) return;
      this.isWaiting = false;
      this.progress2 = -STEP.DONE;
      this.free_to_leave = true;
      this.retry_enabled = canRetry;
    });
  }

  protected retryMQTT() {
    if (this.local.getInternetStatus() !== 'online')
      return void this.alerts.tell('Configure2SwitchBoardPage.phone', 'Configure2SwitchBoardPage.phoneText');
    this.retry_enabled = this.free_to_leave = false;
    this.progress2 = STEP.CONFIRM;
    this.ping();
    this.after(15_000, () => this.ping());
    this.giveUpAfter(30_000, false);
  }

  private ping() {
    this.mqtt.unsafePublish(this.deviceInfo.deviceId!);
  }

  private readonly hear = ({ device_id, status }: DeviceMessage) => {
    if (!this.isArmed || device_id !== this.deviceInfo.deviceId || !isReachable(status)) return;
    this.isWaiting = this.retry_enabled = false;
    this.progress2 = STEP.DONE;
    if (this.isSettled) return;
    this.isSettled = true;
    if (this.create_device_payload) {
      const { proof: enc = null, facts } = this;
      this.create_device_payload = { ...this.create_device_payload, ...facts, device: device_id, enc };
    } else if (this.proof) this.updateProof(device_id, this.proof);
  };

  private updateProof(device_id: string, cs: string) {
    this.data.postUpdateDeviceCs(
      { cs, device_id },
      undefined,
      () => {
        // The device goes on reporting, which changes nothing about this.
        this.isArmed = false;
        this.fail(STEP.CONFIRM, 'text12', 'notSaved');
      },
      { silent: true },
    );
  }

  protected goNext() {
    if (!this.create_device_payload) return void this.PROCESS_MODALS.leave();
    const { create_device_payload, home_id, step_no } = this;
    void this.PROCESS_MODALS.open(
      'Createsboard2Page',
      {
        create_device_payload,
        type_details: this.device_details.type_details,
        homeId: home_id,
        step_no: step_no && step_no + 1,
      },
      { backdropDismiss: false },
    );
  }

  private fail(step: number, text: string, sub_text = '') {
    this.progress2 = -step;
    this.free_to_leave = true;
    this.text = text;
    this.sub_text = sub_text;
  }

  private after(ms: number, run: () => void) {
    timer(ms).pipe(takeUntilDestroyed(this.destroyed)).subscribe(run);
  }
}
