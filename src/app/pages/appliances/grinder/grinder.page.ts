import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alarmOutline, pause, play, settingsOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceMessage } from '../../../model/device';
import { COOKING_DEVICE_TYPES, COOKING_FEATURES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { getTimeFromMins } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { RoundSwitchComponent } from '../../../shared/round-switch.component';
import { TimerSheetComponent } from '../../../shared/timer-sheet.component';
import { ApplianceOptions } from '../shared/appliance-options.service';
import type { Appliance } from '../shared/appliance-options.service';
import { ApplianceScreenComponent } from '../shared/appliance-screen.component';

interface Grinding {
  status?: boolean | number;
  /** False while it is paused. */
  pos?: boolean | number;
  /** What is left, in seconds. */
  time?: number;
}

/** Runs one grinder for a set time. */
@Component({
  selector: 'page-grinder',
  templateUrl: './grinder.page.html',
  styleUrls: ['../../../shared/appliance-controls.css', './grinder.page.css'],
  imports: [
    ApplianceScreenComponent,
    IonIcon,
    IonModal,
    IonSpinner,
    RoundSwitchComponent,
    TimerSheetComponent,
    TranslatePipe,
  ],
})
export class GrinderPage implements OnDestroy, OnInit {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly mqtt = inject(MqttService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);
  protected readonly options = inject(ApplianceOptions);

  @Input({ required: true }) grinder_obj!: Appliance;

  protected readonly theme = getPageTheme('GRINDER');
  protected readonly limits = { min_timer: '00:01', max_timer: '03:00' };
  /** Whether it runs; not known at first. */
  protected status?: boolean;
  protected isPause = false;
  protected isSending = false;
  protected isPickerOpen = false;
  /** For how long the next session is to run, in minutes. */
  protected minutes = 30;
  /** What is left of this one, in seconds, once the grinder has told. */
  protected remaining_time?: number;
  private endsAt = 0;
  private clock?: ReturnType<typeof setInterval>;
  private heard?: Grinding;

  constructor() {
    addIcons({ 'alarm-outline': alarmOutline, pause, play, 'settings-outline': settingsOutline });
  }

  ngOnInit() {
    const { device_id: qd_id, UDid } = this.grinder_obj;
    this.events.subscribe('_mqt', this.hear);
    this.backend.getCookingSession({ qd_id, UDid }, ({ cooking_session }) => {
      // The grinder itself may have told already.
      this.status ??= !!(cooking_session as Grinding | undefined)?.status;
    });
    this.mqtt.unsafePublish(qd_id, { force: true });
    this.clock = setInterval(() => this.countDown(), 1000);
  }

  ngOnDestroy() {
    clearInterval(this.clock);
    this.events.unsubscribe('_mqt', this.hear);
  }

  protected get duration() {
    return getTimeFromMins(this.minutes);
  }

  /** Seconds as 01:02:05. */
  protected get remaining() {
    const left = this.remaining_time ?? 0;
    const parts = [Math.floor(left / 3600), Math.floor((left % 3600) / 60), left % 60];
    return parts.map((part) => String(part).padStart(2, '0')).join(':');
  }

  private get time() {
    return this.remaining_time ?? this.minutes * 60;
  }

  protected async start() {
    this.remaining_time = undefined;
    if (!(await this.toggleSession({ time: this.time, status: 1, pos: true }))) return;
    this.status = true;
    this.isPause = false;
  }

  protected stopSession() {
    const text = (key: string) => this.translate.instant(key);
    return this.alerts.showConfirm(
      text('GrinderPage.stopConfirm'),
      text('GrinderPage.stopConfirmMsg'),
      text('common.cancel'),
      text('GrinderPage.stop'),
      () => undefined,
      () => this.stop(),
    );
  }

  protected async sendPauseResume(runs: boolean) {
    this.isPause = !runs;
    if (runs) this.countFrom(this.time);
    if (!(await this.toggleSession({ time: this.time, status: 1, pos: runs }))) this.isPause = runs;
  }

  protected goToSchedules() {
    const cooking_features_support = { [COOKING_FEATURES.TIMER]: 1 };
    return this.options.schedules(this.grinder_obj, 'cooking', { cooking_features_support });
  }

  protected dismiss = () => this.navigation.close({ time: this.time });

  private async stop() {
    if (await this.toggleSession({ time: this.time, status: 0 })) this.end();
  }

  private end() {
    this.status = false;
    this.remaining_time = undefined;
  }

  /** False for an order that the grinder didn't get. */
  private async toggleSession(order: Grinding): Promise<boolean> {
    const { device_id: userdevice, UDid } = this.grinder_obj;
    const request = { userdevice, UDid, type: COOKING_DEVICE_TYPES.GRINDER, ...order };
    this.isSending = true;
    const isSent = await new Promise<boolean>((done) =>
      this.backend.postCookingSession(
        request,
        () => done(true),
        () => done(false),
        { loader: false },
      ),
    );
    this.isSending = false;
    return isSent;
  }

  private countFrom(seconds: number) {
    this.remaining_time = seconds;
    this.endsAt = Date.now() + seconds * 1000;
  }

  /** Goes by the clock: a phone that sleeps halts the timers. */
  private countDown() {
    if (this.remaining_time && !this.isPause)
      this.remaining_time = Math.max(0, Math.round((this.endsAt - Date.now()) / 1000));
  }

  private readonly hear = ({ device_id, data }: DeviceMessage) => {
    const session = (data?.cooking as { sess?: Grinding } | undefined)?.sess;
    // Every message repeats what the grinder said last of its session: a new one would end by the word on the old.
    if (device_id !== this.grinder_obj.device_id || !session || session === this.heard) return;
    this.heard = session;
    if (Number(session.status) === 1) {
      this.status = true;
      this.isPause = !session.pos;
      if (session.time) this.countFrom(session.time);
      return;
    }
    // While the user's own stop is on its way, the session isn't complete.
    const isComplete = this.status && !this.isSending;
    this.end();
    if (!isComplete) return;
    void this.alerts.showAlert(
      this.translate.instant('GrinderPage.finishSession'),
      this.translate.instant('GrinderPage.finishSessionMsg'),
    );
    void this.stop();
  };
}
