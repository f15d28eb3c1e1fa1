import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import type {
  CookingRecipe,
  CookingSession,
  CookingSessionRequest,
  CookingSessionStatus,
} from '../../../model/cooking';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { CookingRun } from '../shared/cooking-run';
import { RecipeBook, STEPS } from './recipe-book';

describe('Cooking by recipes', () => {
  const boil = { session_mode: 1, boil: true, temp: 100, time: 0, flame: 100 };
  const warm = { session_mode: 2, boil: false, temp: 70, time: 600 };
  const mine = { _id: 'mine', recipe_name: 'Oats', cycles: [boil, { ...warm, disable_timer: true }] };
  const base = { userdevice: 'd1', UDid: 'ud1', type: 1 };
  const OFF = { status: 0 };
  const ON = { status: 1 };
  let sent: CookingSessionRequest[];
  let reads: number;
  let known: CookingSession | undefined;
  let saved: CookingRecipe[];
  let isRefused: boolean;
  /** Held back, the backend answers when it is called. */
  let answer: (() => void) | undefined;
  let told: string[];
  let pings: number;
  let steps: number;
  let connected: Subject<void>;
  let say: (report: CookingSessionStatus) => void;
  let tea: CookingRecipe;
  let book: RecipeBook;
  let run: CookingRun;

  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    [sent, told, reads, pings, steps] = [[], [], 0, 0, 0];
    [isRefused, answer, known] = [false, undefined, OFF];
    [connected, saved] = [new Subject(), [mine]];
    tea = { _id: 'tea', recipe_name: 'Tea', name: 'tea', cycles: [boil, warm] };
    const backend = {
      postGetDefaultRecipes: (_: string, ok: (recipes: CookingRecipe[]) => void) => ok([tea]),
      getCookingSession: (_: object, ok: (reply: object) => void) => {
        reads++;
        ok({ cooking_session: known, recipes: saved });
      },
      postCookingSession: (order: CookingSessionRequest, ok: (reply: object) => void, err: () => void) => {
        sent.push(order);
        const reply = () => (isRefused ? err() : ok({ _id: 'new' }));
        if (answer) answer = reply;
        else reply();
      },
    };
    const follow = (_: string, hear: (message: FollowedMessage) => void) => {
      say = (sess) => hear({ device_id: 'd1', data: {}, told: {}, news: { cooking: { sess } } });
      return () => undefined;
    };
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        CookingRun,
        RecipeBook,
        provideTranslateService(),
        provide(AlertService, {}),
        provide(DataService, backend),
        provide(LiveDevices, { follow }),
        provide(MqttService, { connected, unsafePublish: () => pings++ }),
        provide(ToastService, { bottomToast_Long: (text: string) => told.push(text) }),
      ],
    });
    book = TestBed.inject(RecipeBook);
    run = TestBed.inject(CookingRun);
  });

  afterEach(() => void vi.useRealTimers());

  function open() {
    const kind = { min: 40, max: 90, boil: 90, longest: '06:00', hasDelta: false };
    const ended = () => void told.push('ended');
    const over = () => void told.push('over');
    const isHeld = ({ pos }: CookingSessionStatus) => pos === false;
    const progress = () => void steps++;
    book.open({ device_id: 'd1', UDid: 'ud1' }, kind, [], { ended, over, isHeld, progress });
  }

  it.each<[string, () => unknown, object]>([
    [
      "a recipe of the device's, kept warm as it was set",
      () => {
        book.choose(tea);
        book.settings.time = 60;
      },
      { recipe_name: 'tea', cycles: [boil, { ...warm, time: 60, disable_timer: false }] },
    ],
    [
      'only the part that keeps warm',
      () => {
        book.choose(tea);
        book.settings.boil_mode = 2;
      },
      { recipe_name: 'tea', cycles: [{ ...warm, disable_timer: false }] },
    ],
    [
      'a recipe without what was set for another one',
      async () => {
        await book.editRecipe(mine);
        Object.assign(book.settings, { boil_mode: 2, disable_timer: true });
        book.goBack();
        book.choose(tea);
      },
      { recipe_name: 'tea', cycles: [boil, { ...warm, disable_timer: false }] },
    ],
    [
      'a saved recipe as it was saved',
      () => book.chooseSaved(mine),
      { recipe_name: 'Oats', cycles: mine.cycles },
    ],
    ['nothing in particular', () => undefined, {}],
  ])('starts %s', async (_, choose, order) => {
    open();
    await vi.advanceTimersByTimeAsync(0);
    await choose();
    expect(await book.start()).toBe(true);
    expect(sent).toEqual([{ ...base, status: true, ...order }]);
    expect(book.step).toBe(STEPS.SESSION_RUNNING);
  });

  it('keeps a new recipe, and starts the same one again', async () => {
    open();
    book.goToAddRecipe();
    Object.assign(book.draft!, { isKept: true });
    book.settings.temp = 55;
    await book.start();
    say(ON);
    say(OFF);
    await book.start();
    expect(sent).toMatchObject([
      { recipe_name: 'Custom Recipe', save_custom: true, cycles: [{ temp: 55 }, {}] },
      { recipe_name: 'Custom Recipe', save_custom: false, cycles: [{ temp: 55 }, {}] },
    ]);
    expect(book.myrecipes.map(({ _id }) => _id)).toEqual(['mine', 'new']);
  });

  it('shows only what the device did, and sends one order at a time', async () => {
    open();
    isRefused = true;
    book.choose(tea);
    expect(await book.start()).toBe(false);
    expect(book.step).toBe(STEPS.PICK_RECIPE);
    isRefused = false;
    answer = () => undefined;
    const starting = book.start();
    expect(await book.start()).toBe(undefined);
    expect(book.step).toBe(STEPS.PICK_RECIPE);
    answer();
    expect(await starting).toBe(true);
    answer = undefined;
    isRefused = true;
    expect(await run.order({ status: false })).toBe(undefined);
    expect(book.step).toBe(STEPS.SESSION_RUNNING);
    expect(sent.slice(2)).toEqual([{ ...base, status: false }]);
  });

  it.each<[string, CookingSessionStatus[], object]>([
    ['older than the start', [OFF, OFF], { runs: true, told: [] }],
    ['of the end', [OFF, ON, OFF], { runs: false, told: ['over', 'ended'] }],
    ['that the kettle was lifted', [ON, { status: 0, pos: false }], { runs: true, told: [] }],
  ])('takes a word %s for what it is', async (_, reports, expected) => {
    open();
    book.choose(tea);
    await book.start();
    for (const report of reports) say(report);
    expect({ runs: run.runs, told }).toEqual(expected);
  });

  it('asks a device that never shows the session, and believes it then', async () => {
    open();
    await book.start();
    say(OFF);
    pings = 0;
    await vi.advanceTimersByTimeAsync(10_000);
    expect([pings, run.runs]).toEqual([1, true]);
    say(OFF);
    expect([run.runs, told]).toEqual([false, ['over', 'KettlePage.sessionError']]);
  });

  it("doesn't announce the end that the user asked for", async () => {
    known = { status: 1, cycles: [warm], recipe_name: 'Tea' };
    open();
    say(ON);
    answer = () => undefined;
    const stopping = run.order({ status: false });
    say(OFF);
    expect(run.runs).toBe(true);
    answer();
    await stopping;
    expect([run.runs, told]).toEqual([false, ['over']]);
    // What did nothing has nothing to tell of a stop: its next word is of a new session.
    answer = undefined;
    await run.order({ status: false });
    say(ON);
    expect(run.runs).toBe(true);
  });

  it.each([
    [true, [OFF, ON, OFF], ['over', 'ended']],
    [false, [ON, OFF, ON], ['over']],
  ])(
    'knows what another phone did while the answer to its order (%s) was on its way',
    async (status, reports, expected) => {
      open();
      say(status ? OFF : ON);
      answer = () => undefined;
      const ordering = run.order({ status });
      for (const report of reports) say(report);
      answer();
      await ordering;
      expect([run.runs, told]).toEqual([!status, expected]);
    },
  );

  it('asks once what was started elsewhere, and shows it over the editor', async () => {
    open();
    await vi.advanceTimersByTimeAsync(0);
    book.goToAddRecipe();
    for (const cur_t of [40, 50, 60]) say({ ...ON, cur_t });
    expect([reads, book.step, run.temperature]).toEqual([2, STEPS.SESSION_RUNNING, 60]);
    say(OFF);
    expect(book.step).toBe(STEPS.ADD_OR_EDIT_RECIPE);
  });

  it('learns what was started while nobody could hear the device', async () => {
    known = { status: 1, cycles: [warm], recipe_name: 'Warm Milk' };
    open();
    await vi.advanceTimersByTimeAsync(0);
    say({ ...ON, cur_cy: 1 });
    steps = 0;
    connected.next();
    expect([run.session.recipe_name, run.report.cur_cy, steps, told]).toEqual(['Warm Milk', 1, 0, []]);
    known = { status: 1, cycles: [boil, warm], recipe_name: 'Tea' };
    connected.next();
    expect([run.session.recipe_name, run.report, told]).toEqual(['Tea', {}, ['over']]);
  });

  it('shows what waits for a lifted kettle, also when the kettle answers first', async () => {
    known = { status: 1, cycles: [warm] };
    open();
    say({ ...OFF, pos: false });
    await vi.advanceTimersByTimeAsync(0);
    expect([book.step, run.report.pos]).toEqual([STEPS.SESSION_RUNNING, false]);
  });

  it('begins to edit with what another phone has saved', async () => {
    open();
    await vi.advanceTimersByTimeAsync(0);
    saved = [{ ...mine, recipe_name: 'Porridge', cycles: [warm] }];
    await book.editRecipe(mine);
    expect(book.draft).toMatchObject({ name: 'Porridge', settings: { boil_mode: 2, keep_warm_temp: 70 } });
    book.goBack();
    saved = [];
    await book.editRecipe(mine);
    expect([book.draft, book.myrecipes]).toEqual([undefined, []]);
  });

  it('goes by the device when the backend knows nothing', () => {
    known = undefined;
    open();
    expect(book.step).toBe(STEPS.LOADING);
    say(OFF);
    expect(book.step).toBe(STEPS.PICK_RECIPE);
  });
});
