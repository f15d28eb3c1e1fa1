/*
 * Checks that dimmer levels survive the way to a device's value and back, and where the levels
 * begin.
 */
import { fromDimmVal, toDimmVal } from './dimmer';

describe('dimmer scale', () => {
  it('reads every level back from what was sent, for any number of steps', () => {
    for (let steps = 1; steps <= 20; steps++) {
      for (let level = 1; level <= steps; level++)
        for (const value of [toDimmVal(level, steps), Math.trunc(toDimmVal(level, steps))])
          expect(fromDimmVal(value, steps)).toBe(level);
    }
  });

  it.each([
    [0, 1],
    [39, 1],
    [40, 2],
    [59, 2],
    [60, 3],
    [98, 4],
    [99, 5],
    [100, 5],
  ])('takes a value of %i for level %i of 5', (value, level) => expect(fromDimmVal(value)).toBe(level));
});
