// The land around the house through the day, in flat layers so that the files stay small.
import { at, box, dot, faint, line, repeat, shape } from './kit.mjs';
import { house, tree } from './house.mjs';

/**
 * Takes colours as # and six digits, and part from 0 to 1. Halfway from #0c1530 to #2f4a78, the
 * red goes from 12 to 47 and becomes 30, or 1e; the whole is #1e3054.
 */
const mix = (from, to, part) =>
  '#' +
  [1, 3, 5]
    .map((at) => {
      // at is here the place of a pair of digits in the text and hides the imported at.
      const [a, b] = [from, to].map((colour) => parseInt(colour.slice(at, at + 2), 16));
      // Without the padding a value below 16 would give one digit and spoil the colour.
      return Math.round(a + (b - a) * part)
        .toString(16)
        .padStart(2, '0');
    })
    .join('');

/**
 * sky runs from top to bottom, hills from the farthest to the nearest. sun holds a colour, a part
 * of the width and a part of the height above the horizon, which land stretches by 1.2. The order
 * of the keys is the order of times.
 */
const days = {
  morning: {
    sky: ['#7fb4d6', '#ffd9ae'],
    hills: ['#8fb0b4', '#6a9a92', '#4b7f74', '#356359'],
    sun: ['#fff3d4', 0.74, 0.5],
  },
  afternoon: {
    sky: ['#4f9fd6', '#cfe9f6'],
    hills: ['#93bfae', '#6fa98c', '#4d8f70', '#357257'],
    sun: ['#fff6cf', 0.72, 0.2],
  },
  evening: {
    sky: ['#33356b', '#f0925f'],
    hills: ['#7d5670', '#57456b', '#3b3558', '#272743'],
    sun: ['#ffd9a0', 0.28, 0.58],
  },
  night: {
    sky: ['#0c1530', '#2f4a78'],
    hills: ['#2b4068', '#1f3154', '#152340', '#0e182c'],
    sun: ['#e9eef6', 0.76, 0.2],
  },
};

/**
 * Both handles of a curve lie halfway along its step, at the heights of its two ends, so the line
 * is level at the joints and shows no kinks. The shape is filled down to the bottom and covers
 * what was drawn there before, so far hills must come first.
 */
const hill = (width, height, top, swell, phase, fill) => {
  const step = width / 4;
  const point = (n) => top + Math.sin(n * 1.3 + phase) * swell;
  let path = `M0 ${height}V${point(0).toFixed(1)}`;
  // Starts at 1 because the path already begins at point 0.
  for (let n = 1; n <= 4; n++)
    path += `C${((n - 0.5) * step).toFixed(1)} ${point(n - 1).toFixed(1)} ${((n - 0.5) * step).toFixed(1)} ${point(n).toFixed(1)} ${(n * step).toFixed(1)} ${point(n).toFixed(1)}`;
  return shape(`${path}V${height}z`, fill);
};

/** `horizon` is where the land begins, as a part of the height; without `sky` the page shows through. */
export const land = (time, width, height, { horizon = 0.55, home = 1, sky = true, middle = 0.5 } = {}) => {
  const day = days[time];
  // The sky reaches 1.3 times as deep as the horizon, so dips in the farthest hill show no gap.
  // For a far of 168 a strip is 4 high and they begin 2 or 3 apart; the overlap hides the
  // rounding.
  const bands = 80;
  const far = height * horizon;
  // On 390 by 280 with the horizon at 0.6, the evening sun stands at 390 * 0.28 = 109 and 168 *
  // 0.58 * 1.2, about 117.
  const [sun, sunX, sunY] = [day.sun[0], width * day.sun[1], far * day.sun[2] * 1.2];
  const dark = time === 'evening' || time === 'night';
  // Hills and house are placed by parts of this. With far 168 and rest 112 the house stands at 168
  // + 47 = 215, and the last hill, drawn after it, starts around 221.
  const rest = height - far;
  const swell = width * 0.045;
  return (
    (sky
      ? repeat(bands, (n) =>
          box(
            0,
            Math.floor((far * 1.3 * n) / bands),
            width,
            Math.ceil((far * 1.3) / bands) + 1,
            0,
            mix(...day.sky, n / (bands - 1)),
          ),
        )
      : '') +
    [3.2, 2.3, 1.6].map((size) => dot(sunX, sunY, size * width * 0.045, sun, 'opacity=".13"')).join('') +
    dot(sunX, sunY, width * 0.045, sun) +
    (time === 'night'
      ? repeat(34, (n) =>
          dot(
            ((n * 0.618) % 1) * width,
            ((n * n * 0.377) % 1) * far * 0.85,
            width * (n % 4 ? 0.0018 : 0.003),
            '#fff',
            'opacity=".85"',
          ),
        )
      : '') +
    hill(width, height, far, swell * 1.2, 0.5, day.hills[0]) +
    hill(width, height, far + rest * 0.16, swell, 2.6, day.hills[1]) +
    hill(width, height, far + rest * 0.36, swell * 0.7, 4.4, day.hills[2]) +
    (home
      ? at(
          width * middle - 80 * home,
          far + rest * 0.42 - 132 * home,
          home,
          tree(14, 134, 1.1) + house({ lit: dark }) + tree(150, 134, 1.3) + tree(170, 136, 0.9),
        )
      : '') +
    hill(width, height, far + rest * 0.47, swell * 0.5, 1.2, day.hills[3]) +
    (time === 'morning'
      ? faint(
          0.5,
          line(
            `M${width * 0.1} ${far * 0.4}h${width * 0.16}M${width * 0.16} ${far * 0.46}h${width * 0.18}`,
            '#fff',
            width * 0.012,
          ),
        )
      : '')
  );
};
export const times = Object.keys(days);
