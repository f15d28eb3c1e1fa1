import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flame, power } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { Appliance } from '../../../model/appliances';
import { SESSION_MODES } from '../../../model/cooking';
import type {
  CookingPageResult,
  CookingRecipe,
  CookingSessionStatus,
  CountdownConfig,
} from '../../../model/cooking';
import { COOKING_FEATURES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { onBackButton } from '../../../shared/back-button';
import { SendsDirective } from '../../../shared/sending/sending';
import { RecipeBarComponent } from '../recipes/recipe-bar.component';
import { RecipeBook, STEPS } from '../recipes/recipe-book';
import type { PseudoRecipe } from '../recipes/recipe-book';
import { RecipeStepsComponent } from '../recipes/recipe-steps.component';
import { AppliancePages } from '../shared/appliance-pages.service';
import { CookingRun } from '../shared/cooking-run';
import { CountdownComponent } from '../shared/countdown.component';
import { LivePictureComponent } from '../shared/live-picture.component';
import { KettleFormComponent } from './kettle-form.component';

const KETTLE = { min: 40, max: 90, boil: 90, longest: '06:00', hasDelta: false };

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
    SendsDirective,
    TranslatePipe,
  ],
  providers: [CookingRun, RecipeBook],
})
export default class KettlePage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly pages = inject(AppliancePages);
  private readonly text = textsOf('KettlePage');
  private readonly toasts = inject(ToastService);
  protected readonly book = inject(RecipeBook);
  protected readonly run = inject(CookingRun);
  readonly screen = thisScreen<CookingPageResult>();

  @Input({ required: true }) appliance!: Appliance;
  /** How long to keep warm, in seconds, as the page handed it back when it was closed. */
  @Input() kettle_time?: number;
  @Input() countdownConfig?: CountdownConfig;
  @Input() timer_time?: number;

  protected readonly theme = getPageTheme('KETTLE');
  protected readonly STEPS = STEPS;
  protected readonly SESSION_MODES = SESSION_MODES;
  protected timer_set = false;

  constructor() {
    addIcons({ flame, power });
    onBackButton(() => this.book.goBack() || this.dismiss());
  }

  ngOnInit() {
    const listener = {
      progress: (report: CookingSessionStatus) => this.follow(report),
      over: () => {
        this.countdownConfig = undefined;
        this.timer_set = false;
      },
      ended: () => {
        this.book.choice = undefined;
        void this.alerts.tell('KettlePage.finishSession', 'KettlePage.finishSessionMsg');
      },
      // A kettle that was lifted pauses, and says that it doesn't cook.
      isHeld: ({ pos }: CookingSessionStatus) => pos === false,
      demoWatts: 1500,
    };
    this.book.open(this.appliance, KETTLE, this.pseudoRecipes, listener, this.kettle_time);
  }

  protected get cycle() {
    return this.run.session.cycles?.[this.run.report.cur_cy ?? 0];
  }

  protected get isRemoved() {
    const { pos } = this.run.report;
    return this.book.step === STEPS.SESSION_RUNNING && (pos === 0 || pos === false);
  }

  /** How much of the way to its temperature the water has made, in percent. */
  protected get share() {
    return Math.min(100, ((this.run.temperature ?? 0) / (this.cycle?.temp || Infinity)) * 100);
  }

  /** While it heats, the water is never shown hotter than it is to get. */
  protected get shownTemp() {
    const { cycle } = this;
    const { temperature } = this.run;
    if (cycle?.session_mode === SESSION_MODES.WARM || !cycle?.temp || temperature === undefined)
      return temperature;
    return Math.min(temperature, cycle.temp);
  }

  protected async start() {
    const isStarted = await this.book.start();
    if (isStarted !== undefined) this.tell(isStarted ? 'sessionStarted' : 'sessionError');
  }

  protected playMyRecipe(recipe: CookingRecipe) {
    this.book.chooseSaved(recipe);
    return this.start();
  }

  protected async stopRecipe() {
    const question = { title: 'KettlePage.stopConfirm', message: 'KettlePage.stopConfirmMsg' } as const;
    if (await this.alerts.confirm({ ...question, ok: 'KettlePage.stop' })) await this.stop();
  }

  protected openKettleSettings() {
    return this.pages.offer([
      { text: 'KettlePage.schedules', value: this.goToSchedules },
      { text: 'KettlePage.energyConsumption', value: this.goToPowerStats },
      { text: 'KettlePage.history', value: () => this.pages.history(this.appliance) },
    ]);
  }

  protected readonly goToPowerStats = () => this.pages.energy(this.appliance);

  protected dismiss() {
    const { countdownConfig, timer_set: timer, timer_time } = this;
    return this.screen.close({ time: this.book.time, timer, countdownConfig, timer_time });
  }

  private readonly goToSchedules = () =>
    this.pages.schedules(this.appliance, 'cooking', {
      recipes: () => this.book.recipesToSchedule,
      cooking_features_support: { [COOKING_FEATURES.RECIPES]: 1 },
    });

  /** A kettle that was lifted needs it too: put back, it would heat on. */
  protected async stop() {
    if (this.run.sending.isBusy) return;
    if (await this.run.order({ status: false })) this.book.choice = undefined;
    else this.tell('sessionError');
  }

  private follow({ pos, status, time }: CookingSessionStatus) {
    // Once started it runs by itself.
    if (this.timer_set || !status || !time || pos === 0 || !(time < (this.cycle?.time ?? 0))) return;
    this.countdownConfig = { leftTime: time, notify: 0 };
    this.timer_time = Date.now();
    this.timer_set = true;
  }

  private get pseudoRecipes(): PseudoRecipe[] {
    const picture = (name: string) => `assets/img/dynamic/${name}.png`;
    return [
      { recipe_name: 'My Recipes', src: picture('myrecipes'), open: () => this.book.goToMyRecipes() },
      { recipe_name: 'Schedule', src: picture('schedule'), open: this.goToSchedules },
      { recipe_name: 'Usage', src: picture('powerConsumption'), open: this.goToPowerStats },
    ];
  }

  private tell = (text: 'sessionStarted' | 'sessionError') =>
    void this.toasts.bottomToast_Long(this.text(text));
}
