// Pictures that go with a message, on a grid of 160.
import { appliances } from './appliances.mjs';
import { cloud, house, person, phone, tree } from './house.mjs';
import {
  at,
  ball,
  block,
  box,
  dot,
  glow,
  ground,
  ink,
  lamp,
  line,
  repeat,
  ring,
  shape,
  turned,
} from './kit.mjs';

/** A round badge that carries a sign. */
export const badge = (x, y, r, fill, sign) =>
  dot(x, y, r + 3, ink.surface) + ball(x, y, r, fill) + at(x, y, r / 10, sign);
/**
 * Drawn about 0, 0 for a badge of radius 10; badge scales them by r / 10, so a new sign should
 * keep within some 7 units of the middle to leave a rim.
 */
export const signs = {
  plus: line('M0-5V5M-5 0H5', '#fff', 2.6),
  tick: line('M-4.5 0.5-1.2 3.8 4.8-3.4', '#fff', 2.6),
  cross: line('M-3.8-3.8 3.8 3.8M3.8-3.8-3.8 3.8', '#fff', 2.6),
  bang: line('M0-5V1', '#fff', 2.6) + dot(0, 5, 1.5, '#fff'),
  down: line('M0-5V4M-4 0.5 0 4.5 4 0.5', '#fff', 2.4),
  again: line('M4.5-1.5A5 5 0 1 0 4.8 1.5', '#fff', 2.2) + shape('M6.5-5.5v5.5H1z', '#fff'),
};

/**
 * The stroke leaves the upper right, runs anticlockwise over the top and stops just below the
 * middle on the right, which leaves a gap of about 26 degrees. The head sits where the stroke
 * begins. All offsets are parts of r, so the shape holds at other sizes.
 */
const arrowRound = (x, y, r, colour, width) =>
  line(`M${x + r * 0.94} ${y - r * 0.34}A${r} ${r} 0 1 0 ${x + r} ${y + r * 0.1}`, colour, width) +
  shape(`M${x + r * 1.28} ${y - r * 0.75}v${r * 0.62}h${-r * 0.62}z`, colour);

/**
 * The keys become file names in pictures.mjs, so 2 is written to img/2.png. The values are
 * functions, and nothing is drawn until they are called there.
 */
export const notices = {
  // At this scale the roof's tip comes to 44 + 22 * 0.78, about 61, and the cloud ends near 47.
  // The two short strokes at 80 stand in the gap between them.
  offline1: () =>
    at(18, 44, 0.78, house()) +
    cloud(48, 10, 0.92, 'steel') +
    line('M80 51v2M80 59v1', ink.slate, 3.4) +
    badge(113, 42, 11, 'bad', signs.cross),

  // The bar is two boxes from the same left edge, 25 of 36 filled, and the later amber one covers
  // the track.
  update: () =>
    ground(80, 146, 34) +
    glow(80, 80, 66, 'warm', 0.45) +
    phone(
      48,
      16,
      64,
      126,
      arrowRound(80, 70, 15, ink.amber, 4.5) +
        box(62, 102, 36, 5, 2.5, '#344153') +
        box(62, 102, 25, 5, 2.5, ink.amber),
    ) +
    badge(112, 122, 13, 'good', signs.down),

  // The rows are 34 apart and 30 high, which leaves gaps of 4. The amber tool is drawn upright and
  // then turned 38 degrees about 122, 70; it comes last to lie over the rows.
  maintenance: () =>
    ground(78, 140, 50) +
    repeat(
      3,
      (n) =>
        block(30, 36 + n * 34, 82, 30, 6, ['pearl', 'white', 'pearl'][n]) +
        repeat(3, (k) => box(40 + k * 9, 46 + n * 34, 4, 10, 2, 'slate')) +
        lamp(100, 51 + n * 34, 2.2, ['calm', 'warm', 'calm'][n]) +
        box(70, 49.5 + n * 34, 18, 3, 1.5, 'steel'),
    ) +
    turned(
      38,
      shape(
        'M112 46a17 17 0 0 1 4-16v13l6 4 6-4V30a17 17 0 0 1 0 26v52a6 6 0 0 1-12 0V56a17 17 0 0 1-4-10z',
        'amber',
      ) + dot(122, 107, 2.4, '#8a5a10'),
      122,
      70,
    ),

  'empty-box': () =>
    ground(80, 140, 56, 7) +
    shape('M30 70 80 84v54L34 124a6 6 0 0 1-4-6z', 'wood') +
    shape('M130 70 80 84v54l46-14a6 6 0 0 0 4-6z', 'copper') +
    shape('M30 70 80 56l50 14-50 14z', '#5d3c26') +
    shape('M42 70 80 60l38 10-38 11z', '#3c2618') +
    shape('M30 70 12 56l48-15 20 15z', 'copper') +
    shape('M130 70l18-14-48-15-20 15z', 'wood') +
    shape('M30 70 14 86l48 15 18-17z', 'wood') +
    shape('M130 70l16 16-48 15-18-17z', 'copper') +
    line('M46 34l3 5M62 20v7M98 20v7M114 34l-3 5', ink.slate, 2.6) +
    glow(80, 36, 26, 'warm', 0.55) +
    shape('M80 26l2.6 7.4L90 36l-7.4 2.6L80 46l-2.6-7.4L70 36l7.4-2.6z', ink.amber),

  // The introduction.
  2: () =>
    glow(104, 52, 50, 'warm', 0.8) +
    at(76, 14, 0.48, appliances['Hanging Lights']()) +
    ground(58, 146, 30) +
    phone(
      26,
      26,
      64,
      118,
      repeat(6, (n) => {
        // Two columns 25 apart and three rows 29 apart: n = 3 is the right tile of the second row,
        // at 59, 73.
        const [x, y] = [34 + (n % 2) * 25, 44 + Math.floor(n / 2) * 29];
        const on = n === 0 || n === 3;
        return (
          box(x, y, 22, 25, 5, on ? 'amber' : ink.raised) +
          dot(x + 7, y + 8, 3, on ? '#7a4a06' : ink.slate) +
          box(x + 4, y + 17, 12, 2.6, 1.3, on ? '#7a4a06' : ink.slate)
        );
      }),
    ) +
    ground(122, 146, 24) +
    block(100, 108, 44, 8, 3, 'wood') +
    line('M106 116v28M138 116v28', '#9a6840', 4) +
    shape('M114 108v-10h14v10z', 'white') +
    line('M121 98v-9M121 92l-5-5M121 92l5-6', '#58a57c', 3),

  // Marks stand 30 degrees apart, and every third is longer and brighter. The pale wedge spans 120
  // degrees from the top to where the amber hand points, so the two must change together. The rays
  // on the badge turn about 0, 0, because a sign is drawn around its own middle.
  3: () =>
    ground(80, 144, 52) +
    ball(80, 80, 56, 'white') +
    ball(80, 80, 48, 'night') +
    shape('M80 80V36a44 44 0 0 1 38 66z', 'amber', 'opacity=".28"') +
    repeat(12, (n) =>
      turned(30 * n, line(`M80 38v${n % 3 ? 3 : 7}`, n % 3 ? ink.slate : ink.paper, 2.4), 80, 80),
    ) +
    line('M80 80V52', ink.paper, 5) +
    line('M80 80l20 12', ink.amber, 4) +
    ball(80, 80, 5, 'amber') +
    badge(
      34,
      36,
      15,
      'amber',
      dot(0, 0, 3.4, '#fff') + repeat(8, (n) => turned(45 * n, line('M0-5.4V-6.8', '#fff', 1.6), 0, 0)),
    ) +
    badge(126, 126, 15, 'water', shape('M2-6A6.2 6.2 0 1 0 6 2.5 5.2 5.2 0 0 1 2-6z', '#fff')),

  // Dashes of 0.1 with round ends show as dots, 8 apart.
  4: () =>
    at(-10, 34, 0.8, house()) +
    line('M60 50C62 30 76 24 84 24M112 24c14 2 18 12 18 26', ink.slate, 3.4, 'stroke-dasharray="0.1 8"') +
    cloud(74, 8, 0.66, 'pearl') +
    ground(130, 142, 20) +
    at(106, 44, 1.08, phone(2, 8, 42, 80, powerKey())),

  // The house's ground falls at 4 + 132 * 0.9, about 123, while the people stand at 142 and are
  // drawn last, so they appear in front of it.
  last: () =>
    tree(20, 138, 1.1) +
    tree(144, 138, 0.9) +
    at(8, 4, 0.9, house({ door: 'amber' })) +
    person(46, 142, 'water', 0.62) +
    person(112, 142, 'rose', 0.58) +
    person(128, 142, 'leaf', 0.42),

  home: () => tree(16, 134, 0.9) + house() + tree(146, 134, 1.1),
};

/**
 * Placed for the phone in picture 4: that phone starts at 2 and is 42 wide, so its middle is the
 * 23 used here.
 */
function powerKey() {
  return ring(23, 50, 13, ink.amber, 4) + line('M23 42v9', ink.amber, 4) + box(12, 74, 22, 4, 2, ink.slate);
}

const newHome = () =>
  tree(140, 134, 1) + tree(22, 134, 0.8) + house() + badge(124, 44, 15, 'amber', signs.plus);
/**
 * The house moves 10 to the right to make room for the two people on the left.
 */
const joinHome = () =>
  tree(142, 134, 0.9) +
  at(10, 0, 1, house({ door: 'amber' })) +
  person(38, 140, 'water', 0.85) +
  person(20, 140, 'rose', 0.72) +
  badge(128, 44, 15, 'good', signs.tick);
export const homePictures = { 'new-home': newHome, 'join-home': joinHome };

/**
 * evenodd makes the inner outline a hole in the white house. The glow drawn first shows through
 * it, and the ball goes in last.
 */
export const logo = () =>
  glow(80, 84, 46, 'warm', 0.9) +
  shape(
    'M80 12a10 10 0 0 1 6.6 2.5l50 44A10 10 0 0 1 140 66v64a14 14 0 0 1-14 14H34a14 14 0 0 1-14-14V66a10 10 0 0 1 3.4-7.5l50-44A10 10 0 0 1 80 12zm0 22L40 69v52a4 4 0 0 0 4 4h72a4 4 0 0 0 4-4V69z',
    'white',
    'fill-rule="evenodd"',
  ) +
  ball(80, 88, 21, 'amber');
