/*
 * Checks that hourly watt-second readings come out sorted, labelled on a twelve-hour clock and
 * summed in units, with undefined standing for nothing used.
 */
import { dayEnergy } from './energy';

it('tells what was used on a day, hour by hour', () => {
  const hour = (_id: number, avg_energy = 3_600_000) => ({ _id, avg_energy });
  expect(dayEnergy([hour(13, 1_800_000), hour(0), hour(12), hour(9, 0)])).toEqual({
    labels: ['12AM', '9AM', '12PM', '1PM'],
    values: [1, 0, 1, 0.5],
    total: 2.5,
  });
  expect(dayEnergy([hour(0, 0)])?.total).toBeUndefined();
  expect(dayEnergy([])).toBeUndefined();
});
