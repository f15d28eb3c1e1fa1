import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { CookingRecipe, CookingSessionRequest } from '../../../model/cooking';
import { DataService } from '../../../services/data/data.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { RecipeBook, STEPS } from './recipe-book';

describe('RecipeBook', () => {
  const boil = { session_mode: 1, boil: true, temp: 100, time: 0, flame: 100 };
  const warm = { session_mode: 2, boil: false, temp: 70, time: 600 };
  const mine = { _id: 'mine', recipe_name: 'Oats', cycles: [boil, { ...warm, disable_timer: true }] };
  const base = { userdevice: 'd1', UDid: 'ud1', type: 1 };
  let sent: CookingSessionRequest[];
  let isRefused: boolean;
  let tea: CookingRecipe;
  let book: RecipeBook;

  beforeEach(async () => {
    sent = [];
    isRefused = false;
    tea = { _id: 'tea', recipe_name: 'Tea', name: 'tea', cycles: [boil, warm] };
    const backend = {
      postGetDefaultRecipes: (_: string, ok: (recipes: CookingRecipe[]) => void) => ok([tea]),
      getCookingSession: (_: object, ok: (reply: object) => void) =>
        ok({ cooking_session: { status: 0 }, recipes: [mine] }),
      postCookingSession: (order: CookingSessionRequest, ok: (reply: object) => void, err: () => void) => {
        sent.push(order);
        if (isRefused) err();
        else ok({ _id: 'new' });
      },
    };
    TestBed.configureTestingModule({
      providers: [
        RecipeBook,
        provideTranslateService(),
        { provide: AlertService, useValue: {} },
        { provide: DataService, useValue: backend },
        { provide: MqttService, useValue: { unsafePublish: () => undefined } },
      ],
    });
    book = TestBed.inject(RecipeBook);
    const kind = { min: 40, max: 90, boil: 90, longest: '06:00', hasDelta: false };
    book.open({ device_id: 'd1', UDid: 'ud1' }, kind, []);
    await book.getSession();
  });

  it.each<[string, () => void, object]>([
    [
      "a recipe of the device's, kept warm as it was set",
      () => {
        book.setMode(tea);
        book.settings.time = 60;
      },
      { recipe_name: 'tea', cycles: [boil, { ...warm, time: 60, disable_timer: false }] },
    ],
    [
      'only the part that keeps warm',
      () => {
        book.setMode(tea);
        book.settings.boil_mode = 2;
      },
      { recipe_name: 'tea', cycles: [{ ...warm, disable_timer: false }] },
    ],
    [
      'a saved recipe as it was saved, whatever was set before',
      () => {
        book.settings.boil_mode = 2;
        book.chooseSaved(mine);
      },
      { recipe_name: 'Oats', cycles: mine.cycles },
    ],
    ['nothing in particular', () => undefined, {}],
  ])('starts %s', async (_, choose, order) => {
    choose();
    expect(await book.start()).toBe(true);
    expect(sent).toEqual([{ ...base, status: true, ...order }]);
    expect(book.step).toBe(STEPS.SESSION_RUNNING);
  });

  it('keeps a custom recipe that is to be saved', async () => {
    book.goToAddRecipe();
    book.save_custom = true;
    await book.start();
    expect(sent).toMatchObject([{ recipe_name: 'Custom Recipe', save_custom: true }]);
    expect(book.myrecipes.at(-1)).toMatchObject({ _id: 'new', recipe_name: 'Custom Recipe' });
    expect([book.recipe_name, book.save_custom]).toEqual(['', false]);
  });

  it('shows only what the device did', async () => {
    isRefused = true;
    book.setMode(tea);
    expect(await book.start()).toBe(false);
    expect(book.step).toBe(STEPS.PICK_RECIPE);
    isRefused = false;
    await book.start();
    isRefused = true;
    expect(await book.stop()).toBe(false);
    expect(book.step).toBe(STEPS.SESSION_RUNNING);
    expect(sent.at(-1)).toEqual({ ...base, status: false });
  });
});
