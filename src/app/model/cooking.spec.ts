import { cyclesOf, keptWarm, settingsOf, spanText, warmCountdown } from './cooking';
import type { CookingCycle, RecipeSettings } from './cooking';

const chosen: RecipeSettings = {
  boil_mode: 1,
  temp: 90,
  boil_delta: 0.5,
  flame: 60,
  keep_warm_temp: 70,
  time: 600,
  disable_timer: true,
};
const boil = { temp: 90, time: 0, flame: 60, boil: true, session_mode: 1, heating_mode: 0 };
const warm: CookingCycle = {
  time: 600,
  session_mode: 2,
  heating_mode: 3,
  temp: 70,
  flame: 80,
  boil: false,
  disable_timer: true,
};

describe('a recipe of the user', () => {
  it.each([
    ['boils and keeps warm', { ...chosen, boil_delta: 0 }, false, [boil, warm]],
    ['boils within a span of degrees', chosen, true, [{ ...boil, boil_delta: 0.5 }, warm]],
    ['only keeps warm', { ...chosen, boil_mode: 2 }, true, [warm]],
  ])('%s, and opens in the editor as it was made', (_, settings, hasDelta, cycles) => {
    expect(cyclesOf(settings, { warmFlame: 80, hasDelta })).toEqual(cycles);
    expect({ ...settings, ...settingsOf({ _id: 'r', recipe_name: 'Tea', cycles }) }).toEqual(settings);
  });
});

it("changes how a device's own recipe is kept warm, not how it boils", () => {
  const own = [boil, { ...warm, time: 60, temp: 50, disable_timer: false }];
  expect(keptWarm(own, chosen)).toEqual([boil, warm]);
});

it.each([
  ['a step that is partly over', {}, 600],
  ['a step that has just begun', { time: 1800 }, undefined],
  ['heating', { m: 1 }, undefined],
  ['warmth without an end', { dt: true }, undefined],
  ['a session that is over', { status: 0 }, undefined],
])('counts down for %s: %j', (_, change, leftTime) => {
  expect(warmCountdown({ status: 1, m: 2, time: 600, ...change }, 1800)?.leftTime).toBe(leftTime);
});

it.each([
  [3690, '1 hr 1 min 30 sec'],
  [7200, '2 hr'],
  [0, ''],
])('writes %i seconds as "%s"', (seconds, text) => {
  expect(spanText(seconds)).toBe(text);
});
