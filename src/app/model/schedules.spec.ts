/*
 * Takes schedules around their whole circuit: a draft becomes a request, the request is turned
 * into its stored form, and that is read back as a draft. Most requests pass through JSON before
 * they are compared, which drops fields that are undefined but keeps null, so a missing field and
 * an empty one count as different results. Small builders supply a valid schedule, and each case
 * overrides just what it is about. Air conditioners have a block of their own, because their
 * signal depends on the codes at hand.
 */
import {
  draftOf,
  editedSchedule,
  isAtTime,
  isComplete,
  newAcDraft,
  newAcSchedule,
  newDraft,
  newSchedule,
  renewedDraft,
  storedForm,
} from './schedules';
import type { AirConditioner, ScheduleDraft, ScheduledAppliance, StoredSchedule } from './schedules';

/**
 * The id is sent as "sw1", without its prefix, and the nested registration as plain "ud1". Five
 * steps make one level worth 20.
 */
const lamp: ScheduledAppliance = {
  _id: 'switches_h1_sw1',
  UDid: { _id: 'ud1' },
  device_id: '5ccf',
  switch_no: 2,
  dimming_steps: 5,
};
const own = { _id: 'r2', recipe_name: 'Dal', cycles: 2, custom: true };
/**
 * A custom recipe is found by its id and others by their name, so the list holds one of each.
 */
const recipes = [{ _id: 'r1', recipe_name: 'Green Tea', cycles: 1 }, own];
/**
 * Covers both features that cookingAction asks about; without them neither recipe nor time would
 * be sent.
 */
const everything = { 1: 1, 2: 1 };

/** As it goes over the wire. */
const sent = (body: object) => JSON.parse(JSON.stringify(body)) as Record<string, unknown>;

/**
 * There are no args unless a case gives them, so draftOf has to cope with their absence too.
 */
const stored = (more: Partial<StoredSchedule>): StoredSchedule => ({
  ...{ _id: 's1', actionType: 'switchAction', hour: 7, mins: 5, days: [1, 3], isActive: false },
  ...more,
});

describe('a new schedule', () => {
  // The time has to be added here because newDraft leaves it open. The table below calls this
  // while tests are being collected, before any of them runs.
  const create = (
    draft: Partial<ScheduleDraft>,
    kind: Parameters<typeof newSchedule>[0] = 'switch',
    more = {},
  ) =>
    sent(
      newSchedule(
        kind,
        { ...lamp, ...more },
        { ...newDraft(kind), time: '19:05', ...draft },
        'h1',
        everything,
      ),
    );

  it('names its appliance, time and days', () => {
    // Being an exact match, this also proves that a plain switch sends no dimm_value.
    expect(create({})).toEqual({
      ...{ UDid: 'ud1', deviceId: '5ccf', device: '5ccf', id: 'sw1', switch_no: 2, homeId: 'h1' },
      ...{ actionType: 'switchAction', act_type: 'switch', switch_state: 1, isActive: true },
      ...{ hour: 19, mins: 5, isRepeat: true, days: [1, 2, 3, 4, 5] },
      ...{ key: expect.any(Number), mobId: expect.any(String) },
    });
    // The draft still has its five workdays ticked; daysOf drops them because the schedule runs
    // once.
    expect(create({ isRepeat: false })).toMatchObject({ isRepeat: false, days: [] });
    expect(create({}, 'switch', { gateway_qd_id: 'g', gateway_UDid: 'gu' })).toMatchObject({
      gateway_qd_id: 'g',
      gateway_UDid: 'gu',
    });
  });

  // With five steps, level 3 becomes 60, but level 5 becomes 99 instead of 100. A dimmer without a
  // level sends 0, whereas a white light without a brightness sends null. The cooking type comes
  // from the device type when a schedule is new.
  it.each<[string, Record<string, unknown>, object]>([
    ['a level', create({ act_type: 'regulate', level: 3 }), { act_type: 'regulate', dimm_value: 60 }],
    ['the highest level', create({ act_type: 'regulate', level: 5 }), { dimm_value: 99 }],
    ['no level', create({ act_type: 'regulate' }), { actionType: 'switchAction', dimm_value: 0 }],
    ['a level, then on or off', create({ level: 3, isOn: false }), { dimm_value: 60, switch_state: 0 }],
    [
      'a colour',
      create({ act_type: 'color', color: '#ff8800' }),
      { actionType: 'colorAction', color_value: '#ff8800', white_channel: 0 },
    ],
    [
      'no white yet',
      create({ act_type: 'brightness' }),
      { actionType: 'brightnessAction', brightness_value: null, white_channel: 1 },
    ],
    [
      'a curtain',
      create({ curtain: 'cart_down' }, 'curtain'),
      { actionType: 'curtainAction', act_type: 'curtain', curtain_action: 'cart_down', type: 'curtain' },
    ],
    ['power', create({}, 'power'), { actionType: 'powerAction', act_type: 'power', switch_state: 1 }],
    [
      'a recipe',
      create({ recipe: own }, 'cooking', { device_type: 'KETTLE' }),
      {
        actionType: 'cookingAction',
        cooking_action: {
          ...{ type: 1, status: 1, time: 1800 },
          recipe: { recipe_name: 'Dal', cycles: 2, custom: true, custom_recipe_id: 'r2' },
        },
      },
    ],
    [
      'the end of cooking',
      create({ isOn: false, recipe: own }, 'cooking', { device_type: 'GRINDER' }),
      { switch_state: 0, cooking_action: { type: 3, status: 0 } },
    ],
  ])('carries %s', (_, body, expected) => {
    expect(body).toMatchObject(expected);
    // A state goes along only if the act is the appliance's own kind and not a curtain, so
    // "regulate" on a switch must lack it. Looking for the key works because JSON has removed the
    // undefined ones.
    const acts = ['switch', 'power', 'cooking'].includes(String(body['act_type']));
    expect('switch_state' in body).toBe(acts);
  });
});

describe('an edited schedule', () => {
  // The first two rows have no switch_state, which reads as off and goes out as 0. In the last,
  // the stored name "Renamed" gives way to "Dal", since the id finds the recipe in the current
  // list.
  it.each<[string, StoredSchedule, object]>([
    [
      'a level',
      stored({ args: { act_type: 'regulate', dimm_value: 60 } }),
      { actionType: 'switchAction', switch_no: 2, switch_state: 0, dimm_value: 60 },
    ],
    [
      'the highest level',
      stored({ args: { act_type: 'regulate', dimm_value: 99 } }),
      { act_type: 'regulate', dimm_value: 99 },
    ],
    [
      'power',
      stored({ actionType: 'powerAction', args: { act_type: 'power', switch_state: 1 } }),
      { actionType: 'powerAction', switch_state: 1, dimm_value: null },
    ],
    [
      'a recipe of the user, by its id',
      stored({
        args: {
          ...{ act_type: 'cooking', switch_state: 1 },
          cooking_action: {
            ...{ type: 4, status: 1 },
            recipe: { recipe_name: 'Renamed', custom: true, custom_recipe_id: 'r2' },
          },
        },
      }),
      {
        cooking_action: {
          type: 4,
          status: 1,
          recipe: { recipe_name: 'Dal', cycles: 2, custom: true, custom_recipe_id: 'r2' },
        },
      },
    ],
  ])('that nobody changed keeps %s', (_, schedule, expected) => {
    const draft = draftOf(schedule, 5, recipes);
    // The lamp's own dimming_steps isn't read here and none are passed beside it, so 60 only
    // survives if toDimmVal's default agrees with the five steps given to draftOf.
    const body = sent(
      editedSchedule(schedule, draft, { switch: lamp, cooking_features_support: everything }),
    );
    // The stored numbers 7 and 5 come out as padded texts, because the draft's "07:05" is split at
    // the colon.
    expect(body).toMatchObject({ scheduleId: 's1', hour: '07', mins: '05', days: [1, 3], isActive: false });
    expect(body).toMatchObject(expected);
    expect(body).not.toHaveProperty('isTimed');
    // What the list shows from now on is what was stored before.
    expect(draftOf(storedForm('s1', { ...schedule, ...schedule.args }), 5, recipes)).toEqual(draft);
  });

  it('keeps its Sunday, whichever number that has', () => {
    // Day 7 is taken modulo 7 and ticks flag 0, so it goes out as 0 and comes before Monday.
    const schedule = stored({ days: [1, 7] });
    expect(editedSchedule(schedule, draftOf(schedule, 5), { switch: lamp }).days).toEqual([0, 1]);
  });

  it('keeps what another phone has changed of it', () => {
    const read = draftOf(stored({}), 5);
    const now = draftOf(stored({ days: [], args: { act_type: 'regulate', dimm_value: 60 } }), 5);
    const here = { time: '23:10', days: [false, false, true] };
    // Only the time differs from what was read, so the level and the lack of days come from the
    // newer draft.
    expect(renewedDraft(now, read, { ...read, time: here.time })).toEqual({ ...now, time: here.time });
    // Days that were ticked here count, although it had ceased to repeat.
    expect(renewedDraft(now, read, { ...read, days: here.days })).toEqual({
      ...{ ...now, isRepeat: true },
      days: here.days,
    });
  });
});

describe("an air conditioner's schedule", () => {
  // The row for off is a full signal, while the one for on matters just for its codeset.
  const rows = [
    { codeset: 'c1', power_set: 'OFF', func: 'POWER OFF', temp_set: 24, fan_set: 'LOW' },
    { codeset: 'c1', power_set: 'ON', func: 'POWER ON' },
  ];
  const conditioner: AirConditioner = { sb_id: 'ud3', device_id: 'ir', ir_appliance_id: 'ac' };
  const on = { isOn: true, temperature: 22 };

  // Type 3 builds its signal from the draft. With a table, switching on borrows the codeset but
  // sends "TEMP UP" with the chosen 22, and switching off repeats the stored row, with its 24
  // instead of the draft's 20. Without a row for off, no signal fields are sent at all. The
  // leading undefined stands for a code that wasn't found.
  it.each<[string, Partial<AirConditioner>, Partial<ScheduleDraft>, object]>([
    ['on, made of a state', { type: 3 }, on, { type: 3, power_set: 'ON', func: 'POWER ON', temp_set: 22 }],
    ['off, made of a state', { type: 3 }, {}, { type: 3, power_set: 'OFF', func: 'POWER OFF', temp_set: 20 }],
    [
      'on, by the table',
      { type: 1, power_codes: [undefined, ...rows] },
      on,
      { power_set: 'ON', codeset: 'c1', func: 'TEMP UP', temp_set: 22 },
    ],
    ['off, by the table', { type: 1, power_codes: rows }, {}, rows[0]],
    ['off, without a code', { type: 1, power_codes: rows.slice(1) }, {}, {}],
  ])('switches it %s', (_, codes, draft, signal) => {
    // Monday is ticked, yet days stay empty because newAcDraft doesn't repeat. Half past midnight
    // checks that hour 0 is kept.
    const when = { time: '00:30', days: [false, true] };
    const ac = { ...conditioner, ...codes };
    const created = sent(newAcSchedule(ac, { ...newAcDraft(), ...when, ...draft }, 'h1'));
    expect(created).toEqual({
      ...{
        isScheduleSceneItem: false,
        homeId: 'h1',
        UDid: 'ud3',
        device: 'ir',
        isTimed: false,
        isActive: true,
      },
      ...{ days: [], actionType: 'irAction', hour: 0, mins: 30, ir_appliance_id: 'ac', isRepeat: false },
      ...{ createdTime: expect.any(Number), ir_state: !!draft.isOn },
      ...signal,
    });

    // The action type makes draftOf read ir_state instead of switch_state, and the text "22" is
    // parsed into a number.
    const schedule = stored({ actionType: 'irAction', ir_state: draft.isOn, args: { temp_set: '22' } });
    const edited = sent(
      editedSchedule(schedule, draftOf(schedule, null), { switch: { _id: 'ac' }, timer_create: ac }),
    );
    expect(edited).toMatchObject({ actionType: 'irAction', ir_appliance_id: 'ac', ir_state: !!draft.isOn });
    // The first two are absent because only the appliance's id is known, the others because the
    // branch for air conditioners leaves them out.
    for (const field of ['UDid', 'device', 'switch_no', 'switch_state'])
      expect(edited).not.toHaveProperty(field);
  });
});

// An undefined value in a row still overrides the default, which is how the time and the recipe
// are taken away.
it.each<[string, Partial<ScheduleDraft>, boolean]>([
  ['with time and days', {}, true],
  ['without a time', { time: undefined }, false],
  ['that repeats on no day', { days: [] }, false],
  ['that runs once', { days: [], isRepeat: false }, true],
  ['of a cooker without a recipe', { recipe: undefined }, false],
  ['that only stops the cooker', { recipe: undefined, isOn: false }, true],
])('a schedule %s can be saved or not', (_, more, expected) => {
  expect(isComplete({ ...newDraft('cooking'), time: '07:00', recipe: own, ...more }, everything)).toBe(
    expected,
  );
});

it('finds a schedule at the same time, whatever form the time has', () => {
  const schedules = [stored({ hour: '07', mins: '05' }), stored({ hour: 21, mins: 30 })];
  // The last time joins the hour of one schedule to the minutes of the other, so matching the
  // parts separately would wrongly find it.
  expect(['07:05', '21:30', '07:30'].map((time) => isAtTime(schedules, time))).toEqual([true, true, false]);
});
