import { Injectable, Injector, inject, runInInjectionContext } from '@angular/core';
import { BOIL_MODES, cyclesOf, isWarm, keptWarm, settingsOf } from '../../../model/cooking';
import type {
  CookingDevice,
  CookingRecipe,
  CookingSessionRecord,
  RecipeSettings,
} from '../../../model/cooking';
import { COOKING_DEVICE_TYPES } from '../../../model/tables/appliances';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { Sending } from '../../../shared/sending/sending';
import { CookingRun } from '../shared/cooking-run';
import type { CookingListener } from '../shared/cooking-run';

export const STEPS = {
  LOADING: 0,
  PICK_RECIPE: 1,
  SESSION_RUNNING: 2,
  ADD_OR_EDIT_RECIPE: 10,
  MY_RECIPES: 11,
} as const;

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

/** What the slide starts. */
export interface RecipeChoice {
  recipe: Partial<CookingRecipe>;
  /** How it is to be kept warm, for the device's own recipes. Others are cooked as they were written. */
  settings?: RecipeSettings;
  /** Of a new recipe: whether the backend is to keep it. */
  isKept?: boolean;
}

/** A recipe that is being written. */
export interface Draft {
  /** The saved recipe that is changed; none for a new one. */
  saved?: CookingRecipe;
  settings: RecipeSettings;
  name: string;
  isKept: boolean;
}

const CUSTOM_WARM_FLAME = 80;
const SAVED_WARM_FLAME = 100;

/** The recipes of one cooking device, and what is chosen or written of them. Each page has its own. */
@Injectable()
export class RecipeBook {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly injector = inject(Injector);
  private readonly local = inject(LocalService);
  private readonly run = inject(CookingRun);

  kind!: RecipeKind;
  /** The device's own. */
  recipes!: Reading<CookingRecipe[]>;
  myrecipes: CookingRecipe[] = [];
  /** They come after the device's recipes, once those are known. */
  pseudoRecipes: PseudoRecipe[] = [];

  choice?: RecipeChoice;
  /** Exists while the editor is open. */
  draft?: Draft;
  isInMyRecipes = false;
  readonly saving = new Sending();

  /** What a start without a recipe would show. */
  private unchosen!: RecipeSettings;
  /** What the last new recipe was to be called, and whether it was to be kept. */
  private lastNew = { name: '', isKept: false };

  /** `time` is how long to keep warm at first, in seconds. */
  open(
    device: CookingDevice,
    kind: RecipeKind,
    pseudoRecipes: PseudoRecipe[],
    listener: Omit<CookingListener, 'type' | 'recalled'>,
    time?: number,
  ) {
    const { device_id } = device;
    this.kind = kind;
    this.pseudoRecipes = pseudoRecipes;
    this.unchosen = { ...this.defaults(), time };
    this.run.open(device, {
      ...listener,
      type: COOKING_DEVICE_TYPES.KETTLE,
      progress: (report, isReplay) => {
        // After a session one picks anew.
        if (this.step === STEPS.SESSION_RUNNING) this.isInMyRecipes = false;
        listener.progress?.(report, isReplay);
      },
      recalled: (record) => this.recall(record),
    });
    this.recipes = runInInjectionContext(this.injector, () =>
      reading<CookingRecipe[]>((ok, err) => this.backend.postGetDefaultRecipes(device_id, ok, err)),
    );
  }

  get step(): (typeof STEPS)[keyof typeof STEPS] {
    const { draft, isInMyRecipes, run } = this;
    if (run.runs === undefined) return STEPS.LOADING;
    // What cooks is shown over a recipe that is being written, and can be stopped there.
    if (run.runs) return STEPS.SESSION_RUNNING;
    if (draft) return STEPS.ADD_OR_EDIT_RECIPE;
    return isInMyRecipes ? STEPS.MY_RECIPES : STEPS.PICK_RECIPE;
  }

  get settings(): RecipeSettings {
    return this.draft?.settings ?? this.choice?.settings ?? this.unchosen;
  }

  choose(recipe: CookingRecipe) {
    const settings = this.defaults();
    for (const { time, temp } of recipe.cycles?.filter(isWarm) ?? [])
      Object.assign(settings, { time, keep_warm_temp: temp });
    this.draft = undefined;
    this.choice = { recipe, settings };
  }

  /** A saved recipe is started as it was saved. */
  chooseSaved(recipe: CookingRecipe) {
    this.choice = { recipe };
  }

  goToAddRecipe() {
    this.choice = undefined;
    this.draft = { settings: this.defaults(), ...this.lastNew };
  }

  goToMyRecipes() {
    this.choice = undefined;
    this.isInMyRecipes = true;
  }

  async editRecipe({ _id }: CookingRecipe) {
    // Another phone may have changed it. The demo's recipes are kept here alone.
    if (!this.local.isDemoUser() && !(await this.run.readAgain())) return;
    const saved = this.myrecipes.find((recipe) => recipe._id === _id);
    if (!saved) return;
    const settings = { ...this.defaults(), ...settingsOf(saved) };
    this.draft = { saved, settings, name: saved.recipe_name, isKept: false };
  }

  /** False where there is nothing to go back to. */
  goBack(): boolean {
    const { step } = this;
    if (step === STEPS.ADD_OR_EDIT_RECIPE) this.closeDraft();
    else if (step === STEPS.MY_RECIPES) this.isInMyRecipes = false;
    else return false;
    return true;
  }

  saveRecipe() {
    const { draft } = this;
    if (!draft?.saved || this.local.isDemoUser()) return;
    const { saved, name } = draft;
    return this.saving.run(async () => {
      const cycles = this.compose(draft, SAVED_WARM_FLAME);
      const edit = { id: saved._id, custom_name: name, cycles };
      if ((await this.backend.ask.postEditRecipe(edit)) === undefined) return;
      // They may have been read anew meanwhile.
      const known = this.myrecipes.find(({ _id }) => _id === saved._id) ?? saved;
      Object.assign(known, { recipe_name: name, cycles });
      this.closeDraft();
    });
  }

  async deleteRecipe() {
    const saved = this.draft?.saved;
    const question = { title: 'KettlePage.areYouSure', message: 'KettlePage.deleteRecipeConf' } as const;
    if (!saved || !(await this.alerts.confirm({ ...question, ok: 'common.delete' }))) return;
    await this.saving.run(async () => {
      if ((await this.backend.ask.postDeleteRecipe({ id: saved._id })) === undefined) return;
      this.myrecipes = this.myrecipes.filter(({ _id }) => _id !== saved._id);
      this.closeDraft();
    });
  }

  /** Starts what is written or chosen. False when it could not be started; nothing while another order is under way. */
  async start(): Promise<boolean | undefined> {
    if (this.run.sending.isBusy) return undefined;
    if (this.draft) this.choice = this.written(this.draft);
    const { choice, draft } = this;
    const { recipe = {}, settings, isKept } = choice ?? {};
    const cycles = settings ? keptWarm(recipe.cycles, settings) : recipe.cycles;
    const isWarmOnly = settings?.boil_mode === BOIL_MODES.KEEP_WARM;
    const name = settings ? recipe.name : recipe.recipe_name;
    const reply = await this.run.order({
      status: true,
      ...(choice && {
        cycles: isWarmOnly ? cycles?.filter(isWarm) : cycles,
        recipe_name: name || 'Custom Recipe',
      }),
      ...(isKept !== undefined && { save_custom: isKept }),
    });
    // Another may be written meanwhile.
    if (this.draft === draft) this.closeDraft();
    this.isInMyRecipes = false;
    if (!reply) return false;
    // The session shows the name that the user typed.
    this.run.session.recipe_name = name;
    // Chosen again, the recipe shows what it was started with.
    if (settings) recipe.cycles = cycles;
    if (isKept) this.keep({ ...recipe, recipe_name: name || 'Custom Recipe' }, reply._id);
    // What is started again is the same recipe, not one more.
    if (choice?.isKept) choice.isKept = false;
    this.unchosen = this.defaults();
    return true;
  }

  /** The recipes in the form in which schedules take them. */
  get recipesToSchedule() {
    return [...(this.recipes.value ?? []), ...this.myrecipes.map((recipe) => ({ ...recipe, custom: true }))];
  }

  /** How long to keep warm, in seconds, as the next opener is to be told. A start sets it back. */
  get time() {
    return (this.run.runs ? this.unchosen : this.settings).time;
  }

  private recall({ cooking_session: session, recipes }: CookingSessionRecord) {
    if (recipes) this.myrecipes = recipes;
    // What runs can be started again afterwards.
    if (!session?.status || !session.cycles || this.choice || this.draft) return;
    const { mode, recipe_name, cycles } = session;
    this.choice = { recipe: { _id: String(mode), recipe_name, cycles } };
  }

  private closeDraft() {
    // A late answer finds it closed already.
    if (!this.draft) return;
    const { saved, name, isKept } = this.draft;
    if (!saved) this.lastNew = { name, isKept };
    this.draft = undefined;
  }

  private written(draft: Draft): RecipeChoice {
    const cycles = this.compose(draft, CUSTOM_WARM_FLAME);
    return { recipe: { recipe_name: draft.name, cycles }, isKept: draft.isKept };
  }

  private keep(recipe: Partial<CookingRecipe>, _id = String(Date.now())) {
    const kept = { ...recipe, _id, type: COOKING_DEVICE_TYPES.KETTLE } as CookingRecipe;
    this.myrecipes = [...this.myrecipes, kept];
    this.lastNew = { name: '', isKept: false };
  }

  private compose({ settings }: Draft, warmFlame: number) {
    return cyclesOf(settings, { warmFlame, hasDelta: this.kind.hasDelta });
  }

  private defaults = (): RecipeSettings => ({
    boil_mode: BOIL_MODES.BOIL_AND_KEEP_WARM,
    temp: this.kind.boil,
    boil_delta: 0,
    flame: 100,
    keep_warm_temp: 60,
    time: 60,
    disable_timer: false,
  });
}
