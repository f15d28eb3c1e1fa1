/*
 * Checks the knob's conversions between point, angle, kelvin and colour at five positions, then
 * the lookups by colour and the dead quarter.
 */
import { angleFor, angleOf, isDead, kelvinAt, temperatureOf, whiteAt, whiteOf } from './warm-white';

describe('The knob for whites', () => {
  // The left lies 45 of 270 degrees past the start at 225, a sixth of the way: 2000 + 4535 / 6 =
  // 2755.83.
  it.each([
    ['warmest', [-1, 1], 225, 2000, '#ffe2a2'],
    ['on the left', [-1, 0], 270, 2755.83, '#ffebc1'],
    ['on top', [0, -1], 0, 4267.5, '#ffffff'],
    ['on the right', [1, 0], 90, 5779.17, '#eaf8fe'],
    ['coolest', [1, 1], 135, 6535, '#e0f5fe'],
  ])('%s', (_, [x, y], angle, kelvin, colour) => {
    expect(angleOf(x, y)).toBe(angle);
    expect(isDead(angle)).toBe(false);
    expect(kelvinAt(angle)).toBeCloseTo(kelvin);
    expect(angleFor(kelvin) % 360).toBeCloseTo(angle, 1);
    expect(whiteAt(angle)).toBe(colour);
  });

  it('tells what a temperature looks like', () => {
    expect([whiteOf('K2000'), whiteOf('K6535'), whiteOf('')]).toEqual(['#ffe2a2', '#e0f5fe', undefined]);
    const whites = ['#ffe2a2', '#ffebc1', '#ffffff', '#eaf8fe', '#e0f5fe'];
    expect(whites.map(temperatureOf)).toEqual(['K2000', 'K2756', 'K4268', 'K5780', 'K6535']);
  });

  it('has a gap at the bottom', () => {
    // Both ends of the scale, 135 and 225, stay usable; the gap begins one degree further in.
    expect([angleOf(0, 1), 136, 224].every(isDead)).toBe(true);
  });
});
