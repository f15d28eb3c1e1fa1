/*
 * Runs reports through `afterReport` and checks what each key would then send, and how mode and
 * fan step are named.
 */
import { afterReport, fanStepName, keyCommand, modeName } from './thermostat';
import type { ThermostatKey, ThermostatReport } from './thermostat';

/**
 * The expected values of each case stand in this order.
 */
const keys: ThermostatKey[] = ['POWER ON', 'POWER OFF', 'TEMP UP', 'TEMP DOWN', 'MODE', 'FAN_SPD'];

it.each<[string, ThermostatReport[], (number | undefined)[], [string, string]]>([
  [
    'has nothing to step from at first',
    [],
    [1, 0, undefined, undefined, undefined, undefined],
    ['COOL', 'AUTO'],
  ],
  ['starts again after the last step', [{ t: 23, m: 2, f: 3 }], [1, 0, 23.5, 22.5, 0, 0], ['DRY', 'LOW']],
  ['takes a set-point of 0 for 16', [{ t: 0, m: 0, f: 1 }], [1, 0, 16.5, 15.5, 1, 2], ['COOL', 'HIGH']],
  [
    'keeps what a report leaves out',
    [{ t: 20, m: 1, f: 2 }, { f: 0 }],
    [1, 0, 20.5, 19.5, 2, 1],
    ['HEAT', 'AUTO'],
  ],
])('%s', (_, reports, values, names) => {
  // Folds the reports into one state, starting from nothing known. In the last case the second
  // report changes the fan alone, so 20 degrees and mode 1 survive from the first.
  const state = reports.reduce(afterReport, {});
  expect(keys.map((key) => keyCommand(key, state).val)).toEqual(values);
  // Mode and step are unknown in the first case; 0 stands in and gives COOL and AUTO.
  expect([modeName(state.mode ?? 0), fanStepName(state.fan_speed ?? 0)]).toEqual(names);
});

// Each state comes from one report more than the one before, so the list shows what every single
// report changed.
it('is on for any power but 0, and knows the room until it is told better', () => {
  const reports = [{ rt: 26, p: 2 }, { rt: 0 }, { p: 0 }];
  const states = reports.map((_, at) => reports.slice(0, at + 1).reduce(afterReport, {}));
  expect(states.map(({ power, room_tempr }) => [power, room_tempr])).toEqual([
    [1, 26],
    [1, 26],
    [0, 26],
  ]);
});
