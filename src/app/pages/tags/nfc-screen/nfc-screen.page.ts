import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  alertCircleOutline,
  checkmarkCircleOutline,
  chevronForward,
  phonePortraitOutline,
} from 'ionicons/icons';
import { firstValueFrom } from 'rxjs';
import { thisScreen } from '../../../core/this-screen';
import { switchAction } from '../../../model/command-road';
import type { RoomDevice, SwitchAppliance } from '../../../model/device';
import { serverId } from '../../../model/ids';
import type { SceneTag, SwitchTag } from '../../../model/nfc-tag';
import { AnalyticsService } from '../../../services/analytics.service';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { NfcService } from '../../../services/links/nfc.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { Overlays } from '../../../services/ui/overlays';

const Step = { CAN_RETRY: -2, FAILED: -1, BUSY: 0, CHOICE: 1, DONE: 3 } as const;
type Step = (typeof Step)[keyof typeof Step];

type Text = Parameters<ReturnType<typeof textsOf<'NFCScreenPage'>>>[0];

/** How long a written tag, still at the phone, is kept from running. */
const AFTER_WRITING = 1000;
/** A read that fails online answers nobody. */
const READ_LIMIT = 40_000;

/** Runs the scene or the switch of a tag that was touched, or writes one to a tag. */
@Component({
  selector: 'page-nfc-screen',
  templateUrl: './nfc-screen.page.html',
  styleUrl: './nfc-screen.page.css',
  imports: [
    IonButton,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class NFCScreenPage implements OnInit, OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly commands = inject(SwitchCommands);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly nfc = inject(NfcService);
  private readonly overlays = inject(Overlays);
  private readonly text = textsOf('NFCScreenPage');
  readonly screen = thisScreen();

  /** Of the last tag that was touched to be run. */
  private static last?: NFCScreenPage;

  @Input() mode: 'scene' | 'switch' = 'scene';
  @Input() writeFlag = false;
  @Input() scene_id = '';
  @Input() switch_id = '';
  @Input() room_id?: string;
  @Input() switch_status: 0 | 1 | null = null;

  protected inner_steps: Step = Step.BUSY;
  /** The texts of the step, while it is under way and when it has ended. */
  protected step_str = '';
  protected final_str = '';
  /** Set until the first tag comes: one touch is reported more than once. */
  private isWaitingForTag = false;
  private hasWritten = false;
  private readTimer?: ReturnType<typeof setTimeout>;
  private sheet?: HTMLIonActionSheetElement;

  constructor() {
    addIcons({
      'alert-circle-outline': alertCircleOutline,
      'checkmark-circle-outline': checkmarkCircleOutline,
      'chevron-forward': chevronForward,
      'phone-portrait-outline': phonePortraitOutline,
    });
  }

  ngOnInit() {
    this.screen.endsWith(this.events.subscribe('nfc', this.takeTag));
    if (!this.writeFlag) this.replaceLast();
    if (!this.local.getToken()) this.end(Step.FAILED, 'loginerror');
    else if (this.writeFlag) void this.checkNfc();
    else if (this.mode === 'scene') this.runScene();
    else this.runSwitch();
  }

  ngOnDestroy() {
    clearTimeout(this.readTimer);
    // After a write the flag goes by itself: the tag may still lie at the phone.
    if (this.writeFlag && !this.hasWritten) this.nfc.setWriteFlag(false);
  }

  // Writing a tag

  protected async checkNfc(): Promise<void> {
    this.show('checkNfc');
    try {
      await this.nfc.nfccheck();
    } catch (error) {
      if ((error as Error).message !== 'NFC_DISABLED') return this.end(Step.FAILED, 'noNfc');
      this.end(Step.CAN_RETRY, 'enableNfc');
      return this.offerSettings();
    }
    if (!this.screen.isOpen) return;
    this.nfc.setWriteFlag(true);
    this.isWaitingForTag = true;
    void this.nfc.fixListeners(true);
    if (this.mode === 'scene') return this.show('approachNfc');
    this.inner_steps = Step.CHOICE;
    await this.chooseState();
  }

  protected async chooseState(): Promise<void> {
    const choose = (status: 0 | 1) => () => {
      this.switch_status = status;
      if (this.isWaitingForTag) this.show('approachNfc');
    };
    this.sheet = await this.overlays.sheet({
      header: 'Select Switch Action',
      buttons: [
        { text: 'Turn ON', handler: choose(1) },
        { text: 'Turn OFF', handler: choose(0) },
      ],
    });
    await this.sheet.present();
  }

  private readonly takeTag = async () => {
    if (!this.isWaitingForTag) return;
    this.isWaitingForTag = false;
    void this.sheet?.dismiss();
    this.show(this.mode === 'scene' ? 'scenenfc' : 'switchnfc');
    this.track('add');
    try {
      await this.nfc.writeNFC(this.content());
    } catch {
      this.nfc.setWriteFlag(false);
      return this.end(Step.FAILED, 'writeerror');
    }
    this.hasWritten = true;
    this.nfc.setWriteFlag(false, AFTER_WRITING);
    this.end(Step.DONE, 'writesuccess');
  };

  private content(): SceneTag | SwitchTag {
    const { mode, scene_id: sceneId, switch_id, room_id, switch_status } = this;
    return mode === 'scene' ? { sceneId } : { switch_id, room_id, switch_status };
  }

  private async offerSettings() {
    const wantsSettings = await this.alerts.confirm({
      title: 'NFCScreenPage.alertNfchead',
      message: 'NFCScreenPage.alertNfcbody',
      ok: { text: 'Open Settings' },
      cancel: { text: 'Close' },
    });
    if (wantsSettings)
      await this.nfc.showSettings().catch(() => console.warn('The NFC settings do not open'));
  }

  // Running a tag

  /** Who touches tags in passing closes none of their screens: they would pile up. */
  private replaceLast() {
    const { last } = NFCScreenPage;
    if (last && last.inner_steps !== Step.BUSY) void last.screen.close();
    NFCScreenPage.last = this;
  }

  private runScene() {
    this.show('playscene');
    this.data.postTriggerScene(
      { sceneId: this.scene_id },
      () => this.succeed(),
      () => this.end(Step.FAILED, 'error'),
      { loader: false },
    );
  }

  /** The first answer that holds the switch runs it, once: the cache's, or else the server's. */
  private runSwitch() {
    this.show('triggerswitch');
    const isOnline = this.local.getInternetStatus() === 'online';
    let isSettled = false;
    const settle = (channel?: SwitchAppliance, device?: RoomDevice) => {
      if (isSettled) return;
      isSettled = true;
      clearTimeout(this.readTimer);
      if (channel) void this.trigger(channel, device);
      else this.end(Step.FAILED, 'switchError');
    };
    this.readTimer = setTimeout(settle, READ_LIMIT);
    if (!this.room_id) return void this.findInHome().then(settle);
    this.data.getSwitchesInRoom(
      this.room_id,
      ({ switchAppliances, devicesInfo }, source) => {
        const channel = switchAppliances.find((one) => serverId(one) === this.switch_id);
        if (channel || source === 'server' || !isOnline)
          settle(channel, channel && devicesInfo?.[channel.device_id]);
      },
      () => {
        if (isSettled || !isOnline || this.local.getInternetStatus() === 'online') return settle();
        // The first to ask finds out that the backend is gone. What is kept of the room may still be on its way.
        isSettled = true;
        clearTimeout(this.readTimer);
        this.runSwitch();
      },
      isOnline,
      // A tag can be of a home that isn't the user's.
      { isOrder: true },
    );
  }

  /** A switch without a room is found in the home's own list, which may still be on its way. */
  private async findInHome(): Promise<SwitchAppliance | undefined> {
    if (!this.devices.my_devices_response) await firstValueFrom(this.devices.listed);
    const channels = this.devices.all_sboards.flatMap(({ switch_appliances = [] }) => switch_appliances);
    return channels.find(({ _id }) => _id === this.switch_id);
  }

  private async trigger(channel: SwitchAppliance, device?: RoomDevice) {
    const action = { ...switchAction(channel, false), switch_state: this.switch_status as 0 | 1 };
    if (await this.commands.carryOut(action, device)) this.succeed();
    else this.end(Step.FAILED, 'switchError');
  }

  private succeed() {
    this.end(Step.DONE, 'success');
    this.track('execute');
  }

  private show(text: Text) {
    this.inner_steps = Step.BUSY;
    this.step_str = this.text(text);
  }

  private end(step: Step, text: Text) {
    this.inner_steps = step;
    this.final_str = this.text(text);
  }

  private track = (action: 'add' | 'execute') => this.analytics.trackEvent('Nfc', action, this.mode);
}
