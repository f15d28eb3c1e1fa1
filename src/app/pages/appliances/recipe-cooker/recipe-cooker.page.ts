import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { Appliance } from '../../../model/appliances';
import { isWarm } from '../../../model/cooking';
import type { CookingPageResult, CookingRecipe } from '../../../model/cooking';
import { COOKING_FEATURES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { AlertService } from '../../../services/ui/alert.service';
import { onBackButton } from '../../../shared/back-button';
import { RecipeBarComponent } from '../recipes/recipe-bar.component';
import { RecipeBook, STEPS } from '../recipes/recipe-book';
import { RecipeStepsComponent } from '../recipes/recipe-steps.component';
import { AppliancePages } from '../shared/appliance-pages.service';
import { CookerViewComponent } from '../shared/cooker-view.component';
import { CookingRun } from '../shared/cooking-run';
import { WarmCountdown } from '../shared/warm-countdown';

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
  providers: [CookingRun, RecipeBook],
})
export default class RecipeCookerPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly pages = inject(AppliancePages);
  protected readonly book = inject(RecipeBook);
  protected readonly run = inject(CookingRun);
  readonly screen = thisScreen<CookingPageResult>();

  @Input({ required: true }) appliance!: Appliance;

  protected readonly theme = getPageTheme('COOKERv2');
  protected readonly STEPS = STEPS;
  protected readonly countdown = new WarmCountdown();

  constructor() {
    onBackButton(() => this.book.goBack() || this.dismiss());
  }

  ngOnInit() {
    const myRecipes = {
      recipe_name: 'My Recipes',
      src: 'assets/img/dynamic/myrecipes.png',
      open: () => this.book.goToMyRecipes(),
    };
    const listener = {
      progress: this.countdown.follow(() => this.cycle?.time),
      over: () => this.countdown.clear(),
      ended: () => void this.alerts.tell('KettlePage.finishSession', 'KettlePage.sessionComplete'),
    };
    this.book.open(this.appliance, COOKER, [myRecipes], listener, 1800);
  }

  private get cycle() {
    return this.run.session.cycles?.[this.run.report.cur_cy ?? 0];
  }

  protected get badge() {
    if (!this.cycle?.session_mode) return '';
    return isWarm(this.cycle) ? 'Warm' : 'Cooking';
  }

  protected start = () => this.book.start();

  protected playMyRecipe(recipe: CookingRecipe) {
    this.book.chooseSaved(recipe);
    return this.start();
  }

  protected stop = () => this.run.order({ status: false });

  protected openCookerSettings() {
    return this.pages.offer([
      { text: 'KettlePage.schedules', value: this.goToSchedules },
      { text: 'KettlePage.energyConsumption', value: () => this.pages.energy(this.appliance) },
    ]);
  }

  protected readonly goToSchedules = () =>
    this.pages.schedules(this.appliance, 'cooking', {
      recipes: () => this.book.recipesToSchedule,
      cooking_features_support: { [COOKING_FEATURES.RECIPES]: 1 },
    });

  protected dismiss = () => this.screen.close({ time: this.book.time, ...this.countdown.result });
}
