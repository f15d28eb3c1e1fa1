/*
 * Checks the dial's conversions between a point, its angle, the temperature and the colour, at
 * both ends of the scale and between them.
 */
import { angleAt, angleOf, dialColour, isOffScale, temperatureAt } from './geyser-dial';

describe("a geyser's dial", () => {
  it.each([
    ['the lower left end', [-10, 10], 225, 45, 'rgb(246, 152, 73)'],
    ['the left', [-10, 0], 270, 50, 'rgb(223, 127, 55)'],
    ['the top', [0, -10], 0, 60, 'rgb(178, 77, 19)'],
    ['the lower right end', [10, 10], 135, 75, 'rgb(191, 24, 24)'],
  ])('reads %s', (_, [right, down], angle, temperature, colour) => {
    expect(angleAt(right, down)).toBe(angle);
    expect(isOffScale(angle)).toBe(false);
    expect(temperatureAt(angle)).toBe(temperature);
    expect(angleOf(temperature)).toBe(angle);
    expect(dialColour(angle)).toBe(colour);
  });

  it('takes nothing from the gap below, where a target below the scale stands', () => {
    expect([135, 136, 224, 225].map(isOffScale)).toEqual([false, true, true, false]);
    // On a scale from 45 to 75, five degrees too few are 5 * 270 / 30 = 45 degrees of arc before
    // 225.
    expect(angleOf(40)).toBe(180);
  });
});
