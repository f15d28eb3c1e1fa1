import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alarmOutline, pause, play, settingsOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { Appliance } from '../../../model/appliances';
import { timeText } from '../../../model/cooking';
import type { CookingSessionStatus } from '../../../model/cooking';
import { COOKING_DEVICE_TYPES, COOKING_FEATURES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { getTimeFromMins } from '../../../model/time';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { RoundSwitchComponent } from '../shared/round-switch.component';
import { TimerSheetComponent } from '../shared/timer-sheet.component';
import { AppliancePages } from '../shared/appliance-pages.service';
import { ApplianceScreenComponent } from '../shared/appliance-screen.component';
import { CookingRun } from '../shared/cooking-run';

/** Runs one grinder for a set time. */
@Component({
  selector: 'page-grinder',
  templateUrl: './grinder.page.html',
  styleUrls: ['../shared/appliance-controls.css', './grinder.page.css'],
  imports: [
    ApplianceScreenComponent,
    IonIcon,
    ReadStateComponent,
    RoundSwitchComponent,
    TimerSheetComponent,
    TranslatePipe,
  ],
  providers: [CookingRun],
})
export default class GrinderPage implements OnInit {
  private readonly alerts = inject(AlertService);
  protected readonly pages = inject(AppliancePages);
  protected readonly run = inject(CookingRun);
  readonly screen = thisScreen<{ time: number }>();

  @Input({ required: true }) appliance!: Appliance;

  protected readonly theme = getPageTheme('GRINDER');
  protected readonly limits = { min_timer: '00:01', max_timer: '03:00' };
  protected isPause = false;
  protected isPickerOpen = false;
  /** For how long the next session is to run, in minutes. */
  protected minutes = 30;
  /** What is left of this one, in seconds, once the grinder has told. */
  protected remaining_time?: number;
  private endsAt = 0;

  constructor() {
    addIcons({ 'alarm-outline': alarmOutline, pause, play, 'settings-outline': settingsOutline });
  }

  ngOnInit() {
    this.run.open(this.appliance, {
      type: COOKING_DEVICE_TYPES.GRINDER,
      progress: (report) => this.follow(report),
      over: () => {
        this.remaining_time = undefined;
        this.isPause = false;
      },
      ended: () => {
        void this.alerts.tell('GrinderPage.finishSession', 'GrinderPage.finishSessionMsg');
        void this.confirmEnd();
      },
    });
    const clock = setInterval(() => this.countDown(), 1000);
    this.screen.endsWith(() => clearInterval(clock));
  }

  protected get duration() {
    return getTimeFromMins(this.minutes);
  }

  protected get remaining() {
    return timeText(this.remaining_time ?? 0);
  }

  private get time() {
    return this.remaining_time ?? this.minutes * 60;
  }

  protected start = () => this.run.order({ time: this.time, status: 1, pos: true });

  protected async stopSession() {
    const question = { title: 'GrinderPage.stopConfirm', message: 'GrinderPage.stopConfirmMsg' } as const;
    if (await this.alerts.confirm({ ...question, ok: 'GrinderPage.stop' })) await this.stop();
  }

  protected async sendPauseResume(runs: boolean) {
    this.isPause = !runs;
    if (runs) this.countFrom(this.time);
    if (!(await this.run.order({ time: this.time, status: 1, pos: runs }))) this.isPause = runs;
  }

  protected goToSchedules() {
    const cooking_features_support = { [COOKING_FEATURES.TIMER]: 1 };
    return this.pages.schedules(this.appliance, 'cooking', { cooking_features_support });
  }

  protected dismiss = () => this.screen.close({ time: this.time });

  private stop = () => this.run.order({ time: this.time, status: 0 });

  /** The backend hears of the end from here, unless the grinder runs again by then: for somebody else, perhaps. */
  private async confirmEnd() {
    if (await this.run.isStillIdle()) await this.stop();
  }

  private follow({ pos, time }: CookingSessionStatus) {
    if (pos !== undefined) this.isPause = !pos;
    if (time) this.countFrom(time);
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
}
