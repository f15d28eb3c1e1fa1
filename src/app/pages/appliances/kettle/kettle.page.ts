import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flame, power } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { SESSION_MODES, powerIn, sessionIn } from '../../../model/cooking';
import type {
  CookingDevice,
  CookingPageResult,
  CookingRecipe,
  CookingSessionStatus,
  CountdownConfig,
} from '../../../model/cooking';
import type { DeviceMessage } from '../../../model/device';
import { COOKING_FEATURES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { RecipeBarComponent } from '../recipes/recipe-bar.component';
import { MODES, RecipeBook, STEPS } from '../recipes/recipe-book';
import type { PseudoRecipe } from '../recipes/recipe-book';
import { RecipeStepsComponent } from '../recipes/recipe-steps.component';
import { ApplianceLinks } from '../shared/appliance-links.service';
import { CountdownComponent } from '../shared/countdown.component';
import { LivePictureComponent } from '../shared/live-picture.component';
import { KettleFormComponent } from './kettle-form.component';

const KETTLE = { min: 40, max: 90, boil: 90, longest: '06:00', hasDelta: false };

/** What the kettle of the demo account does. */
const DEMO = { session: { status: true, cur_t: 60, cur_cy: 0 }, power: 1500 };

/** Boils and keeps warm by recipes, and shows how far the kettle is. */
@Component({
  selector: 'page-kettle',
  templateUrl: './kettle.page.html',
  styleUrl: './kettle.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    CountdownComponent,
    KettleFormComponent,
    LivePictureComponent,
    RecipeBarComponent,
    RecipeStepsComponent,
    TranslatePipe,
  ],
  providers: [RecipeBook],
})
export class KettlePage implements OnDestroy, OnInit {
  private readonly alerts = inject(AlertService);
  private readonly allLinks = inject(ApplianceLinks);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly sheets = inject(ActionSheetController);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly book = inject(RecipeBook);

  @Input({ required: true }) kettle_obj!: CookingDevice;
  /** How long to keep warm, in seconds, as the page handed it back when it was closed. */
  @Input() kettle_time?: number;
  @Input() countdownConfig?: CountdownConfig;
  @Input() timer_time?: number;

  protected readonly theme = getPageTheme('KETTLE');
  protected readonly STEPS = STEPS;
  protected readonly SESSION_MODES = SESSION_MODES;
  protected timer_set = false;
  protected current_temp?: number;
  protected target_temp?: number;
  /** In watts. */
  protected power?: number;
  private pos?: number | boolean;
  private current_cycle = 0;
  private heard?: CookingSessionStatus;

  constructor() {
    addIcons({ flame, power });
  }

  ngOnInit() {
    this.events.subscribe('_mqt', this.hear);
    this.book.open(this.kettle_obj, KETTLE, this.pseudoRecipes, this.kettle_time);
  }

  ngOnDestroy() {
    this.events.unsubscribe('_mqt', this.hear);
  }

  protected get cycle() {
    return this.book.session.cycles?.[this.current_cycle];
  }

  protected get isRemoved() {
    return this.book.step === STEPS.SESSION_RUNNING && (this.pos === 0 || this.pos === false);
  }

  /** How much of the way to its temperature the water has made, in percent. */
  protected get share() {
    return Math.min(100, ((this.current_temp ?? 0) / (this.cycle?.temp || Infinity)) * 100);
  }

  /** While it heats, the water is never shown hotter than it is to get. */
  protected get shownTemp() {
    const { current_temp, cycle } = this;
    if (cycle?.session_mode === SESSION_MODES.WARM || !cycle?.temp || current_temp === undefined)
      return current_temp;
    return Math.min(current_temp, cycle.temp);
  }

  protected get links() {
    return this.allLinks.of(this.kettle_obj, () => ({
      recipes: this.book.recipesToSchedule,
      cooking_features_support: { [COOKING_FEATURES.RECIPES]: 1 },
    }));
  }

  protected linkTo = (screen: string) => this.links.find((link) => link.screen === screen);

  protected async start() {
    const isStarted = await this.book.start();
    if (isStarted && this.local.isDemoUser()) {
      this.book.session = { cycles: this.book.session.cycles };
      this.take(DEMO.session);
      this.power = DEMO.power;
    }
    this.tell(isStarted ? 'KettlePage.sessionStarted' : 'KettlePage.sessionError');
  }

  protected playMyRecipe(recipe: CookingRecipe) {
    this.book.chooseSaved(recipe);
    return this.start();
  }

  protected stopRecipe() {
    return this.alerts.showConfirm(
      this.text('KettlePage.stopConfirm'),
      this.text('KettlePage.stopConfirmMsg'),
      this.text('common.cancel'),
      this.text('KettlePage.stop'),
      () => undefined,
      () => void this.stop(),
    );
  }

  /** Ends the session on this page alone. */
  protected forceEndSession() {
    this.book.status = false;
    this.clear();
    this.book.setStep();
  }

  protected async openKettleSettings() {
    const order = ['DisplaySchedulePage', 'PowerStatsPage', 'SwitchHistoryPage'];
    const links = order.flatMap((screen) => this.linkTo(screen) ?? []);
    const sheet = await this.sheets.create({
      header: 'Options',
      buttons: links.map(({ text, open }) => ({ text: this.text(text), data: open })),
    });
    await sheet.present();
    (await sheet.onDidDismiss<() => unknown>()).data?.();
  }

  protected dismiss() {
    const { countdownConfig, timer_set: timer, timer_time } = this;
    const result: CookingPageResult = {
      time: this.book.settings.time,
      timer,
      countdownConfig,
      timer_time,
    };
    return this.navigation.close(result);
  }

  private async stop() {
    this.clear();
    if (!(await this.book.stop())) this.tell('KettlePage.sessionError');
  }

  private clear() {
    this.book.mode = MODES.NONE;
    this.countdownConfig = undefined;
    this.timer_set = false;
    this.pos = undefined;
  }

  private readonly hear = async ({ device_id, data }: DeviceMessage) => {
    if (device_id !== this.kettle_obj.device_id || !data) return;
    this.power = powerIn(data) ?? this.power;
    const session = sessionIn(data);
    // Messages repeat what the kettle said last, and that may be older than what was started since.
    if (!session || session === this.heard) return;
    this.heard = session;
    const isKnown = this.book.status && this.book.session.cycles;
    if (session.status && !isKnown) await this.book.getSession();
    this.take(session);
  };

  private take(session: CookingSessionStatus) {
    this.current_cycle = session.cur_cy ?? 0;
    if (this.book.status) this.follow(session);
    this.current_temp = session.cur_t || this.current_temp;
    this.target_temp = session.t || this.target_temp;
  }

  private follow({ pos, status, time }: CookingSessionStatus) {
    this.pos = pos;
    if ((status === 0 || status === false) && pos !== false) {
      void this.alerts.showAlert(
        this.text('KettlePage.finishSession'),
        this.text('KettlePage.finishSessionMsg'),
      );
      return this.forceEndSession();
    }
    // Once started it runs by itself.
    if (this.timer_set || !status || !time || pos === 0 || !(time < (this.cycle?.time ?? 0))) return;
    this.countdownConfig = { leftTime: time, notify: 0 };
    this.timer_time = Date.now();
    this.timer_set = true;
  }

  private get pseudoRecipes(): PseudoRecipe[] {
    const link = (screen: string, recipe_name: string, picture: string) => {
      const { open } = this.linkTo(screen) ?? {};
      return open ? [{ recipe_name, src: `assets/img/dynamic/${picture}.png`, open }] : [];
    };
    return [
      {
        recipe_name: 'My Recipes',
        src: 'assets/img/dynamic/myrecipes.png',
        open: () => (this.theme === 1 ? (this.book.mode = MODES.SAVED) : this.book.goToMyRecipes()),
      },
      ...link('DisplaySchedulePage', 'Schedule', 'schedule'),
      ...link('PowerStatsPage', 'Usage', 'powerConsumption'),
    ];
  }

  private tell = (key: string) => void this.toasts.bottomToast_Long(this.text(key));
  private text = (key: string): string => this.translate.instant(key);
}
