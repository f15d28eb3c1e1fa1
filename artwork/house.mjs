// The house that stands in many pictures, and what lies around it. A grid of 160, the ground at 132.
import { at, ball, block, box, clipped, dot, glow, ground, ink, line, oval, repeat, shape } from './kit.mjs';

/**
 * The glow goes in first so that it lies behind the glass. A pane of 22 by 24 at 44, 84 gets a
 * glow of radius 33 about its middle, 55, 96.
 */
const pane = (x, y, w, h, lit) =>
  (lit ? glow(x + w / 2, y + h / 2, w * 1.5, 'warm', 0.8) : '') +
  box(x, y, w, h, 2, lit ? 'amber' : 'screen') +
  line(`M${x + w / 2} ${y}v${h}M${x} ${y + h / 2}h${w}`, lit ? '#b97412' : '#5c7391', 1.6);

/**
 * x and y give the foot of the trunk and the drawing grows upwards from there, so a change of size
 * keeps the tree on its ground.
 */
export const tree = (x, y, size = 1) =>
  at(
    x,
    y,
    size,
    line('M0 0v-16', '#7a5a44', 4) +
      oval(0, -27, 13, 17, 'leaf') +
      oval(-4, -32, 4, 6, '#fff', 'opacity=".14"'),
  );

/**
 * Later parts cover earlier ones: the chimney reaches down to 62, and the wall painted after it
 * hides its foot.
 */
export const house = ({ lit = true, door = 'wood' } = {}) =>
  ground(80, 134, 62, 6) +
  block(103, 28, 13, 34, 1.5, 'copper') +
  shape('M36 70 80 34l44 36v62H36z', 'white') +
  shape('M36 82V70l44-36 44 36v12L80 46z', '#0a1018', 'opacity=".16"') +
  shape(
    'M80 22a6 6 0 0 1 4 1.5l50 43a5 5 0 0 1-6.5 7.6L80 34 32.5 74.1a5 5 0 0 1-6.5-7.6l50-43a6 6 0 0 1 4-1.5z',
    'dark',
  ) +
  line('M29 69 80 27l51 42', '#fff', 1.4, 'opacity=".25"') +
  pane(44, 84, 22, 24, lit) +
  pane(94, 84, 22, 24, lit) +
  block(71, 92, 18, 40, 2, door) +
  dot(85, 113, 1.7, ink.amber) +
  dot(80, 62, 7, lit ? 'amber' : 'screen') +
  box(28, 130, 104, 5, 2.5, 'slate');

export const cloud = (x, y, size, fill = 'white') =>
  at(
    x,
    y,
    size,
    shape('M14 40a14 14 0 0 1-1-28A20 20 0 0 1 50 6a13 13 0 0 1 14 4 15 15 0 0 1-2 30z', fill) +
      shape('M14 40a14 14 0 0 1-10-5c18 3 46 3 66-2a15 15 0 0 1-8 7z', '#0a1018', 'opacity=".12"'),
  );

/** Someone of the home. */
export const person = (x, y, fill, size = 1) =>
  at(x, y, size, shape('M-13 0v-14a13 13 0 0 1 26 0V0z', fill) + ball(0, -36, 8.5, '#e8b08a'));

/**
 * content is placed in the coordinates of the picture around it, not counted from the phone's
 * corner, and is cut to the screen, 3.5 inside the case.
 */
export const phone = (x, y, w, h, content = '') =>
  block(x, y, w, h, w * 0.14, 'dark') +
  clipped(
    box(x + 3.5, y + 3.5, w - 7, h - 7, w * 0.1, '#000'),
    box(x + 3.5, y + 3.5, w - 7, h - 7, 0, 'night') + content,
  ) +
  box(x + w / 2 - 6, y + 6, 12, 2.4, 1.2, ink.line);

/**
 * Quarter arcs about x, y that open upwards; turn swings them clockwise, so 90 sends them to the
 * right.
 */
export const waves = (x, y, r, colour, count = 3, turn = 0) =>
  `<g transform="rotate(${turn} ${x} ${y})">` +
  repeat(count, (n) => {
    // n starts at 0, so the radii run r, 2r, 3r; without the 1 the first arc would shrink to
    // nothing.
    const R = r * (n + 1);
    return line(
      `M${x - R * 0.7} ${y - R * 0.7}A${R} ${R} 0 0 1 ${x + R * 0.7} ${y - R * 0.7}`,
      colour,
      r * 0.42,
    );
  }) +
  '</g>';
