/*
 * Checks the colour helpers against worked values: shading, writing a hex colour as channels,
 * averaging a picture and converting to hue, saturation and value and back.
 */
import { averageColour, hexToHsv, hexToRGB, hexToRGBA, hexToRgbA, hsvToHex, shadeColor } from './colours';

describe('colours', () => {
  // Each channel is scaled, cut to a whole number and capped at 255: 128 × 1.2 = 153.6 gives 99,
  // and 240 × 1.2 = 288 gives ff. Black stays black.
  it.each([
    ['#808080', -35, '#535353'],
    ['#808080', 20, '#999999'],
    ['#F0000A', 20, '#ff000c'],
    ['#000000', 20, '#000000'],
  ])('shades %s by %i percent to %s', (colour, percent, expected) =>
    expect(shadeColor(colour, percent)).toBe(expected),
  );

  it('writes a colour as channels, with and without an opacity', () => {
    expect(hexToRGB('#FFAA00')).toBe('rgb(255, 170, 0)');
    expect(hexToRGBA('#FFAA00', 0.5)).toBe('rgb(255, 170, 0, 0.5)');
    expect(['#fa0', '#0a0B0c', 'fa0', '#fa0f'].map((colour) => hexToRgbA(colour, 0.5))).toEqual([
      'rgba(255,170,0,0.5)',
      'rgba(10,11,12,0.5)',
      '',
      '',
    ]);
  });

  it('averages every fifth pixel of a picture', () => {
    const pixels = Array.from({ length: 14 }, (_, at) => [at === 4 ? 255 : 0, at === 9 ? 7 : 0, at, 255]);
    // Only the pixels at 4 and 9 count, so red is 255 / 2, cut to 127 (7f), and blue is (4 + 9) /
    // 2, cut to 6.
    expect(averageColour(new Uint8ClampedArray(pixels.flat()))).toBe('#7f0306');
    // Four pixels hold no fifth one, and the result is black.
    expect(averageColour(new Uint8ClampedArray(16))).toBe('#000000');
  });

  it('find their place on the wheel and back', () => {
    const colours = ['#000000', '#ffffff', '#ff0000', '#12ab9f', '#7a3cff', '#ff8800', '#3b1e00'];
    expect(colours.map((colour) => hsvToHex(hexToHsv(colour)))).toEqual(colours);
    expect(hexToHsv('#0000ff')).toEqual({ h: 240, s: 1, v: 1 });
  });
});
