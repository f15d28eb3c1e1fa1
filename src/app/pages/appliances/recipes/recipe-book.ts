import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { BOIL_MODES, cyclesOf, isWarm, keptWarm, settingsOf } from '../../../model/cooking';
import type {
  CookingDevice,
  CookingRecipe,
  CookingSession,
  CookingSessionRequest,
  RecipeSettings,
} from '../../../model/cooking';
import { COOKING_DEVICE_TYPES } from '../../../model/tables/appliances';
import { DataService } from '../../../services/data/data.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

export const STEPS = {
  LOADING: 0,
  PICK_RECIPE: 1,
  SESSION_RUNNING: 2,
  ADD_OR_EDIT_RECIPE: 10,
  MY_RECIPES: 11,
} as const;

/** What is chosen, where it isn't the id of a recipe of the device's. */
export const MODES = { NONE: 0, CUSTOM: -1, SAVED: -2 } as const;

/** A tile that leads somewhere else. */
export interface PseudoRecipe {
  recipe_name: string;
  src: string;
  open: () => unknown;
}

/** What a kind of device can be set to. */
export interface RecipeKind {
  /** In degrees Celsius. */
  min: number;
  max: number;
  /** A new recipe boils at so many degrees. */
  boil: number;
  /** The longest time to keep warm, as 06:00. */
  longest: string;
  hasDelta: boolean;
}

const CUSTOM_WARM_FLAME = 80;
const SAVED_WARM_FLAME = 100;

/** The recipes of one cooking device, what is chosen of them, and the session that runs. Each page has its own. */
@Injectable()
export class RecipeBook {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly translate = inject(TranslateService);

  kind!: RecipeKind;
  device!: CookingDevice;

  step: (typeof STEPS)[keyof typeof STEPS] = STEPS.LOADING;
  /** A session runs. */
  status = false;
  session: CookingSession = {};
  /** Of the session. */
  recipe_name = '';

  DEFAULT_RECIPES: CookingRecipe[] = [];
  myrecipes: CookingRecipe[] = [];
  /** They come after the device's recipes, once those are known. */
  pseudoRecipes: PseudoRecipe[] = [];

  /** One of `MODES`, or the id of a recipe of the device's. */
  mode: string | number = MODES.NONE;
  /** The saved recipe that is started or edited. */
  myrecipe = '';
  editRecipeFlag = false;
  settings!: RecipeSettings;
  save_custom = false;
  custom_name = '';

  private reading?: Promise<void>;

  /** `time` is how long to keep warm at first, in seconds. */
  open(device: CookingDevice, kind: RecipeKind, pseudoRecipes: PseudoRecipe[], time?: number) {
    this.device = device;
    this.kind = kind;
    this.setDefaults();
    this.settings.time = time;
    this.backend.postGetDefaultRecipes(device.device_id, (recipes) => {
      this.DEFAULT_RECIPES = recipes;
      this.pseudoRecipes = pseudoRecipes;
    });
    void this.getSession().then(() => this.ping());
  }

  /** Resolves in any case: a session that can't be read leaves all as it was. */
  getSession(): Promise<void> {
    const { device_id: qd_id, UDid } = this.device;
    this.reading ??= new Promise<void>((done) =>
      this.backend.getCookingSession(
        { qd_id, UDid },
        ({ cooking_session, recipes }) => {
          if (cooking_session) this.take(cooking_session);
          if (recipes?.length) this.myrecipes = recipes;
          done();
        },
        () => done(),
      ),
    ).finally(() => (this.reading = undefined));
    return this.reading;
  }

  setStep() {
    this.step = this.status ? STEPS.SESSION_RUNNING : STEPS.PICK_RECIPE;
  }

  setMode(recipe: CookingRecipe) {
    this.mode = recipe._id;
    for (const { time, temp } of recipe.cycles?.filter(isWarm) ?? [])
      Object.assign(this.settings, { time, keep_warm_temp: temp });
  }

  /** After a session the same recipe can be started again as it was. */
  chooseAgain() {
    const recipe = this.DEFAULT_RECIPES.find(({ _id }) => _id === this.mode);
    if (recipe) this.setMode(recipe);
    const saved = this.mode === MODES.SAVED && this.savedRecipe;
    if (saved) this.chooseSaved(saved);
  }

  goToAddRecipe() {
    this.setDefaults();
    this.mode = MODES.CUSTOM;
    this.step = STEPS.ADD_OR_EDIT_RECIPE;
  }

  goToMyRecipes() {
    this.mode = MODES.NONE;
    this.editRecipeFlag = false;
    this.step = STEPS.MY_RECIPES;
  }

  goBack() {
    if (this.editRecipeFlag) return this.goToMyRecipes();
    this.mode = MODES.NONE;
    this.step = STEPS.PICK_RECIPE;
  }

  /** Chooses a saved recipe, to be started as it was saved. */
  chooseSaved(recipe: CookingRecipe) {
    this.setDefaults();
    Object.assign(this.settings, settingsOf(recipe));
    this.mode = MODES.SAVED;
    this.myrecipe = recipe._id;
  }

  editRecipe(recipe: CookingRecipe) {
    Object.assign(this.settings, settingsOf(recipe));
    this.myrecipe = recipe._id;
    this.editRecipeFlag = true;
    this.custom_name = recipe.recipe_name;
    this.step = STEPS.ADD_OR_EDIT_RECIPE;
  }

  saveRecipe() {
    if (this.local.isDemoUser()) return;
    const { custom_name, myrecipe: id, savedRecipe: recipe } = this;
    const cycles = this.compose(SAVED_WARM_FLAME);
    this.backend.postEditRecipe({ id, custom_name, cycles }, () => {
      if (recipe) Object.assign(recipe, { recipe_name: custom_name, cycles });
      this.goToMyRecipes();
      this.setDefaults();
    });
  }

  deleteRecipe() {
    const id = this.myrecipe;
    const remove = () =>
      this.backend.postDeleteRecipe({ id }, () => {
        this.myrecipes = this.myrecipes.filter(({ _id }) => _id !== id);
        this.custom_name = '';
        this.goToMyRecipes();
      });
    void this.alerts.showConfirm(
      this.text('KettlePage.areYouSure'),
      this.text('KettlePage.deleteRecipeConf'),
      this.text('common.cancel'),
      this.text('common.delete'),
      () => undefined,
      remove,
    );
  }

  /** Starts what is chosen. False when it could not be started. */
  async start(): Promise<boolean> {
    const chosen = this.chosen();
    const { cycles } = chosen;
    const warmOnly = this.settings.boil_mode === BOIL_MODES.KEEP_WARM && cycles;
    const order = { ...chosen, ...(warmOnly && { cycles: warmOnly.filter(isWarm) }) };
    // The session shows the name that the user typed.
    const recipe_name = this.mode === MODES.CUSTOM ? this.custom_name : (order.recipe_name ?? '');
    const reply = await this.send({ status: true, ...order });
    if (reply) {
      this.recipe_name = recipe_name;
      if (order.save_custom) this.keep(order, reply._id);
      this.setDefaults();
    }
    this.setStep();
    return !!reply;
  }

  /** False when the device could not be told: then it still cooks. */
  async stop(): Promise<boolean> {
    // An end that was asked for is no news when the device tells of it.
    this.status = false;
    const reply = await this.send({ status: false });
    if (reply) this.setDefaults();
    else this.status = true;
    if (this.status || this.step === STEPS.SESSION_RUNNING) this.setStep();
    return !!reply;
  }

  /** The recipes in the form in which schedules take them. */
  get recipesToSchedule() {
    return [...this.DEFAULT_RECIPES, ...this.myrecipes.map((recipe) => ({ ...recipe, custom: true }))];
  }

  ping() {
    this.mqtt.unsafePublish(this.device.device_id, { force: true });
  }

  private get savedRecipe() {
    return this.myrecipes.find(({ _id }) => _id === this.myrecipe);
  }

  private take(session: CookingSession) {
    // A session without steps is known too.
    this.session = { ...session, cycles: session.cycles ?? [] };
    this.status = !!session.status;
    if (this.status) this.mode = session.mode ?? this.mode;
    this.recipe_name = session.recipe_name ?? '';
    this.setStep();
  }

  private chosen(): Pick<CookingSessionRequest, 'cycles' | 'recipe_name' | 'save_custom'> {
    const { custom_name, mode, save_custom, settings } = this;
    if (mode === MODES.CUSTOM) {
      const recipe_name = custom_name || 'Custom Recipe';
      return { cycles: this.compose(CUSTOM_WARM_FLAME), recipe_name, save_custom };
    }
    if (mode === MODES.SAVED) {
      const { cycles, recipe_name } = this.savedRecipe ?? {};
      const { disable_timer } = settings;
      return { cycles: cycles?.map((one) => (isWarm(one) ? { ...one, disable_timer } : one)), recipe_name };
    }
    const recipe = this.DEFAULT_RECIPES.find(({ _id }) => _id === mode);
    if (!recipe) return {};
    // Chosen again, it shows what it was started with.
    recipe.cycles = keptWarm(recipe.cycles, settings);
    return { cycles: recipe.cycles, recipe_name: recipe.name };
  }

  private async send(
    order: Omit<CookingSessionRequest, 'userdevice' | 'UDid' | 'type'>,
  ): Promise<{ _id?: string } | undefined> {
    const { device_id: userdevice, UDid } = this.device;
    const request = { userdevice, UDid, type: COOKING_DEVICE_TYPES.KETTLE, ...order };
    try {
      const reply = await new Promise<{ _id?: string } | undefined>((ok, err) =>
        this.backend.postCookingSession(request, ok, err, { loader: false }),
      );
      const { status, cycles, recipe_name } = order;
      this.session = { ...this.session, status, cycles, recipe_name };
      this.status = !!status;
      return reply ?? {};
    } catch {
      return undefined;
    }
  }

  private keep({ recipe_name, cycles }: Partial<CookingSessionRequest>, _id = String(Date.now())) {
    this.save_custom = false;
    const type = COOKING_DEVICE_TYPES.KETTLE;
    this.myrecipes = [...this.myrecipes, { _id, recipe_name: recipe_name!, cycles, type }];
  }

  private compose(warmFlame: number) {
    return cyclesOf(this.settings, { warmFlame, hasDelta: this.kind.hasDelta });
  }

  private setDefaults() {
    this.settings = {
      boil_mode: BOIL_MODES.BOIL_AND_KEEP_WARM,
      temp: this.kind.boil,
      boil_delta: this.settings?.boil_delta ?? 0,
      flame: 100,
      keep_warm_temp: 60,
      time: 60,
      disable_timer: false,
    };
  }

  private text = (key: string): string => this.translate.instant(key);
}
