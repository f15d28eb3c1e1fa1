import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { SESSION_MODES, isWarm, powerIn, sessionIn, warmCountdown } from '../../../model/cooking';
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
import { RecipeBarComponent } from '../recipes/recipe-bar.component';
import { RecipeBook, STEPS } from '../recipes/recipe-book';
import { RecipeStepsComponent } from '../recipes/recipe-steps.component';
import { ApplianceLinks } from '../shared/appliance-links.service';
import { CookerViewComponent } from '../shared/cooker-view.component';

const COOKER = { min: 40, max: 150, boil: 100, longest: '01:30', hasDelta: true };

/** Cooks by recipes, and shows how far the cooker is. */
@Component({
  selector: 'page-cookerv2',
  templateUrl: './recipe-cooker.page.html',
  styleUrl: './recipe-cooker.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    CookerViewComponent,
    RecipeBarComponent,
    RecipeStepsComponent,
    TranslatePipe,
  ],
  providers: [RecipeBook],
})
export class RecipeCookerPage implements OnDestroy, OnInit {
  private readonly alerts = inject(AlertService);
  private readonly allLinks = inject(ApplianceLinks);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly sheets = inject(ActionSheetController);
  private readonly translate = inject(TranslateService);
  protected readonly book = inject(RecipeBook);

  @Input({ required: true }) cooker_obj!: CookingDevice;

  protected readonly theme = getPageTheme('COOKERv2');
  protected readonly STEPS = STEPS;
  protected live_power = 0;
  protected countdownConfig?: CountdownConfig;
  private current_cycle = 0;
  private current_mode: number = SESSION_MODES.COOKING;
  private timer_disabled = false;
  private timer_time?: number;
  private heard?: CookingSessionStatus;

  ngOnInit() {
    this.events.subscribe('_mqt', this.hear);
    const myRecipes = {
      recipe_name: 'My Recipes',
      src: 'assets/img/dynamic/myrecipes.png',
      open: () => this.book.goToMyRecipes(),
    };
    this.book.open(this.cooker_obj, COOKER, [myRecipes], 1800);
  }

  ngOnDestroy() {
    this.events.unsubscribe('_mqt', this.hear);
  }

  protected get links() {
    return this.allLinks.of(this.cooker_obj, () => ({
      recipes: this.book.recipesToSchedule,
      cooking_features_support: { [COOKING_FEATURES.RECIPES]: 1 },
    }));
  }

  protected get options() {
    const isOffered = (screen: string) => screen !== 'SwitchHistoryPage';
    return this.links.filter(({ screen }) => isOffered(screen)).reverse();
  }

  private get cycle() {
    return this.book.session.cycles?.[this.current_cycle];
  }

  protected get badge() {
    if (!this.cycle?.session_mode) return '';
    return isWarm(this.cycle) ? 'Warm' : 'Cooking';
  }

  protected get isCountdownShown() {
    return this.current_mode === SESSION_MODES.WARM && !this.timer_disabled;
  }

  protected async start() {
    if (!(await this.book.start())) return;
    this.book.chooseAgain();
    this.current_cycle = 0;
    this.current_mode = SESSION_MODES.COOKING;
    this.countdownConfig = undefined;
    if (this.local.isDemoUser()) this.book.session = { cycles: this.book.session.cycles };
  }

  protected playMyRecipe(recipe: CookingRecipe) {
    this.book.chooseSaved(recipe);
    return this.start();
  }

  protected async stop() {
    this.book.step = STEPS.PICK_RECIPE;
    await this.book.stop();
    this.book.chooseAgain();
  }

  protected async openCookerSettings() {
    const buttons = this.options.map(({ text, open }) => ({ text: this.text(text), data: open }));
    const sheet = await this.sheets.create({ header: 'Options', buttons });
    await sheet.present();
    (await sheet.onDidDismiss<() => unknown>()).data?.();
  }

  protected dismiss() {
    const { countdownConfig, timer_time } = this;
    const result: CookingPageResult = {
      time: this.book.settings.time,
      timer: !!countdownConfig,
      countdownConfig,
      timer_time,
    };
    return this.navigation.close(result);
  }

  private readonly hear = ({ device_id, data, internal_redirect }: DeviceMessage) => {
    if (device_id !== this.cooker_obj.device_id || !data) return;
    this.live_power = powerIn(data) ?? this.live_power;
    const session = sessionIn(data);
    // Messages repeat what the cooker said last, and that may be older than what was started since.
    if (!session || session === this.heard) return;
    this.heard = session;
    this.current_cycle = session.cur_cy ?? 0;
    const { status: wasOn, step } = this.book;
    if (session.status === 0 && wasOn)
      void this.alerts.showAlert(
        this.text('KettlePage.finishSession'),
        this.text('KettlePage.sessionComplete'),
      );
    this.book.status = session.status === 1;
    this.current_mode = session.m ?? this.current_mode;
    this.timer_disabled = session.dt === true;
    const countdown = !internal_redirect && warmCountdown(session, this.cycle?.time);
    if (countdown) {
      this.countdownConfig = countdown;
      this.timer_time = Date.now();
    }
    // That an idle cooker is idle is no reason to leave a recipe that is being written.
    if (this.book.status || wasOn || step === STEPS.LOADING) this.book.setStep();
  };

  private text = (key: string): string => this.translate.instant(key);
}
