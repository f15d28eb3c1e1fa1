import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { SESSION_MODES, powerIn, sessionIn, warmCountdown } from '../../../model/cooking';
import type {
  CookingDevice,
  CookingPageResult,
  CookingSessionStatus,
  CountdownConfig,
} from '../../../model/cooking';
import type { DeviceMessage } from '../../../model/device';
import { COOKING_DEVICE_TYPES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ApplianceLinks } from '../shared/appliance-links.service';
import { CookerViewComponent } from '../shared/cooker-view.component';
import { DurationFieldComponent } from '../shared/duration-field.component';

/** Starts and stops a cooker that knows no recipes, and keeps warm what it has cooked. */
@Component({
  selector: 'page-cooker',
  templateUrl: './cooker.page.html',
  styleUrl: './cooker.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    CookerViewComponent,
    DurationFieldComponent,
    TranslatePipe,
  ],
})
export class CookerPage implements OnDestroy, OnInit {
  private readonly alerts = inject(AlertService);
  private readonly allLinks = inject(ApplianceLinks);
  private readonly backend = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  @Input({ required: true }) cooker_obj!: CookingDevice;

  protected readonly theme = getPageTheme('KETTLE');
  /** Unknown until the backend or the cooker tells. */
  protected status?: 0 | 1;
  /** How long the next session is to keep warm, in seconds. */
  protected chosenTime = 1800;
  protected live_power = 0;
  protected current_mode: number = SESSION_MODES.COOKING;
  protected timer_disabled = false;
  protected countdownConfig?: CountdownConfig;
  /** How long the session keeps warm, in seconds. */
  private time = 1800;
  private timer_time?: number;
  private heard?: CookingSessionStatus;

  ngOnInit() {
    const { device_id, UDid } = this.cooker_obj;
    this.events.subscribe('_mqt', this.hear);
    this.backend.getCookingSession({ qd_id: device_id, UDid }, ({ cooking_session }) => {
      if (!cooking_session) return;
      this.status = cooking_session.status ? 1 : 0;
      this.time = cooking_session.time ?? this.time;
    });
    this.mqtt.unsafePublish(device_id, { force: true });
  }

  ngOnDestroy() {
    this.events.unsubscribe('_mqt', this.hear);
  }

  protected get links() {
    return this.allLinks.of(this.cooker_obj);
  }

  protected get badge() {
    if (!this.status) return 'OFF';
    return this.current_mode === SESSION_MODES.COOKING ? 'Cooking' : 'Warm';
  }

  protected get isCountdownShown() {
    return !!this.status && this.current_mode === SESSION_MODES.WARM && !this.timer_disabled;
  }

  protected startSession(status: 0 | 1) {
    const time = this.chosenTime;
    const { device_id: userdevice, UDid } = this.cooker_obj;
    const type = COOKING_DEVICE_TYPES.COOKER;
    this.backend.postCookingSession(
      { userdevice, UDid, status, type, time, dont_save_history: true },
      () => {
        Object.assign(this, { status, time });
        if (!status) return;
        this.current_mode = SESSION_MODES.COOKING;
        this.countdownConfig = undefined;
      },
      () => (this.status = status ? 0 : 1),
      { loader: false },
    );
  }

  protected dismiss() {
    const { countdownConfig, time, timer_time } = this;
    const result: CookingPageResult = { time, timer: !!countdownConfig, countdownConfig, timer_time };
    return this.navigation.close(result);
  }

  private readonly hear = ({ device_id, data, internal_redirect }: DeviceMessage) => {
    if (device_id !== this.cooker_obj.device_id || !data) return;
    this.live_power = powerIn(data) ?? this.live_power;
    const session = sessionIn(data);
    // Messages repeat what the cooker said last, and that may be older than what was started since.
    if (!session || session === this.heard) return;
    this.heard = session;
    if (session.status === 0 && this.status)
      void this.alerts.showAlert(
        this.translate.instant('KettlePage.finishSession'),
        this.translate.instant('KettlePage.sessionComplete'),
      );
    this.status = session.status === 1 ? 1 : 0;
    this.current_mode = session.m ?? this.current_mode;
    this.timer_disabled = session.dt === true;
    const countdown = !internal_redirect && warmCountdown(session, this.time);
    if (!countdown) return;
    this.countdownConfig = countdown;
    this.timer_time = Date.now();
  };
}
