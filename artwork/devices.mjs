// The makers' devices by the name of their pictures, sensors and curtains, each on a grid of 120.
import { appliances, evening, lightBulb } from './appliances.mjs';
import { waves } from './house.mjs';
import {
  at,
  ball,
  block,
  box,
  clipped,
  dot,
  faint,
  glow,
  ground,
  ink,
  lamp,
  line,
  oval,
  repeat,
  ring,
  shape,
  turned,
} from './kit.mjs';

/** Rocker switches side by side, the last one a knob for the fan where there is one. */
const board = (switches, knob = false) => {
  // The knob takes up one place in the row just as a switch does, so board(5, true) lays out six
  // places.
  const count = switches + (knob ? 1 : 0);
  // Each place adds 15 until the plate reaches 104, which leaves 8 free on both sides of the grid.
  // Four places give 94; five would give 109 and are cut to 104, so from there on the keys get
  // narrower instead.
  const width = Math.min(104, 34 + count * 15);
  const left = 60 - width / 2;
  // Both ends keep 8 clear, hence the 16: four places on 94 give keys of 19.5, six on 104 about
  // 14.7. With no switch and no knob this would divide by zero.
  const key = (width - 16) / count;
  return (
    ground(60, 92, width / 2) +
    block(left, 30, width, 60, 8, 'white') +
    box(left + 5, 35, width - 10, 50, 5, 'pearl') +
    repeat(switches, (n) => {
      const x = left + 8 + n * key;
      // The shade covers the lower half of the key, y 60 to 80. It is key - 2 wide and each
      // rounded corner takes 3, so its bottom edge runs back by 8 - key; a key of 8 or less would
      // turn that edge round.
      return (
        block(x + 1, 40, key - 2, 40, 3, 'white') +
        shape(
          `M${x + 1} 60h${key - 2}v17a3 3 0 0 1-3 3h${8 - key}a3 3 0 0 1-3-3z`,
          '#7f92a8',
          'opacity=".28"',
        ) +
        (n === 0 ? lamp(x + key / 2, 46, 1.8) : dot(x + key / 2, 46, 1.5, ink.mist))
      );
    }) +
    (knob ? dial(left + 8 + switches * key + key / 2, 60, Math.min(key / 2 + 1, 13)) : '')
  );
};
/**
 * The board calls this although it stands further down, which works because boards are drawn only
 * after the module has loaded. The pointer is about 0.53 of r long and so stays on the white cap
 * of 0.7 r.
 */
const dial = (x, y, r) =>
  ball(x, y, r, 'steel') +
  ball(x, y, r * 0.7, 'white') +
  line(`M${x} ${y}l${r * 0.32} ${-r * 0.42}`, ink.amber, 2.4);

/** A glass panel with touch keys. */
const glassPanel = (keys, extra = '') => {
  // Centres of the keys by their number. Zero is a valid choice and leaves the glass free for a
  // drawing of the caller's own; a number above 4 finds no entry and the map below would throw.
  const spots = {
    0: [],
    1: [[60, 60]],
    2: [
      [60, 40],
      [60, 80],
    ],
    3: [
      [60, 34],
      [60, 60],
      [60, 86],
    ],
    4: [
      [40, 40],
      [80, 40],
      [40, 80],
      [80, 80],
    ],
  }[keys];
  // Later marks cover earlier ones, so extra comes last and lies on top of the glass and its keys.
  // The first key of the list is the one shown lit.
  return (
    ground(60, 110, 36) +
    block(18, 14, 84, 92, 12, 'dark') +
    shape('M24 14h44L38 106h-8a12 12 0 0 1-12-12V26a12 12 0 0 1 6-12z', '#fff', 'opacity=".07"') +
    spots
      .map(([x, y], n) =>
        n === 0
          ? glow(x, y, 17) + ring(x, y, 9, ink.amber, 2.6) + dot(x, y, 3, ink.amber)
          : ring(x, y, 9, '#9fb0c4', 2.2) + dot(x, y, 2.4, '#9fb0c4'),
      )
      .join('') +
    extra
  );
};

/** A module that hides behind the switch, with a terminal for each wire. */
const insert = (outputs) =>
  ground(60, 98, 38) +
  repeat(outputs + 1, (n) => {
    // One wire more than there are outputs, 13 apart and centred on 60: one output puts them at
    // 53.5 and 66.5, five put them from 27.5 to 92.5. The terminals further down repeat this sum
    // and must change with it.
    const x = 60 + (n - outputs / 2) * 13;
    // Six colours allow for five outputs at most. Odd wires start 4 lower than even ones, and all
    // end at y 34, where the case drawn afterwards from y 32 hides their ends.
    return line(
      `M${x} 34V${14 + (n % 2) * 4}`,
      [ink.bad, ink.water, ink.amber, ink.good, '#d9b6ff', ink.mist][n],
      4,
    );
  }) +
  block(18, 32, 84, 62, 9, 'white') +
  box(24, 36, 72, 15, 3, 'slate') +
  repeat(
    outputs + 1,
    (n) =>
      dot(60 + (n - outputs / 2) * 13, 43.5, 3.6, 'pearl') +
      line(`M${58 + (n - outputs / 2) * 13} 43.5h4`, ink.raised, 1.4),
  ) +
  repeat(outputs, (n) => box(31 + n * 10, 62, 6, 16, 3, n ? 'steel' : 'amber')) +
  lamp(90, 82, 2.2);

/**
 * The body is painted before the socket, so whatever it holds within size of (60, 56) is covered.
 * The three holes don't scale: they reach about 14.4 from the centre, so size - 4 has to stay
 * larger than that.
 */
const plug = (body, size = 26) =>
  ground(60, 108, 30) +
  body +
  ball(60, 56, size, 'pearl') +
  ball(60, 56, size - 4, 'steel') +
  dot(60, 46, 4.4, ink.raised) +
  dot(51, 62, 3.6, ink.raised) +
  dot(69, 62, 3.6, ink.raised);

/**
 * Draws one terminal more than phases, 13 apart round x 60: 1 gives 53.5 and 66.5, 3 gives four
 * from 40.5 to 79.5. Above 4 the outer ones would leave the case.
 */
const meter = (phases) =>
  ground(60, 108, 30) +
  block(28, 12, 64, 94, 8, 'white') +
  box(34, 20, 52, 30, 4, 'night') +
  `<text x="60" y="40" font-family="DejaVu Sans Mono" font-weight="700" font-size="13" fill="${ink.amber}" text-anchor="middle">3.51</text>` +
  shape('M62 58 51 74h8l-3 13 13-18h-8z', 'amber') +
  repeat(phases + 1, (n) => dot(60 + (n - phases / 2) * 13, 97, 4, ink.slate));

/**
 * The sign is painted after the dark window and before the buttons. Callers fill the window, y 23
 * to 43, and the space beneath it; anything reaching the buttons from y 73 down would be covered
 * by them.
 */
const controlBox = (sign) =>
  ground(60, 110, 36) +
  block(22, 10, 76, 98, 8, 'steel') +
  block(28, 16, 64, 86, 5, 'white') +
  box(36, 23, 48, 20, 3, 'night') +
  sign +
  ball(46, 82, 9, 'good') +
  ball(74, 82, 9, 'bad') +
  line('M44 78l6 4-6 4z', '#fff', 1.4) +
  box(71, 79, 6, 6, 1, '#fff');

/**
 * With keys, nine dots stand in rows of three from (50, 20) to (70, 40), and the fifth, n = 4, is
 * the amber one at (60, 30). Without keys a single lamp sits on that same spot, so handle and
 * keyhole serve both kinds.
 */
const doorLock = (keys) =>
  ground(60, 112, 28) +
  block(38, 6, 44, 104, 12, 'dark') +
  (keys
    ? repeat(9, (n) =>
        dot(50 + (n % 3) * 10, 20 + Math.floor(n / 3) * 10, 2.6, n === 4 ? ink.amber : ink.mist),
      )
    : ball(60, 30, 10, 'slate') + lamp(60, 30, 2.6)) +
  ball(60, 66, 11, 'steel') +
  block(56, 61, 50, 10, 5, 'white') +
  ball(60, 94, 6, 'slate') +
  shape('M58.6 92.5a2 2 0 1 1 2.8 0l1 5h-4.8z', ink.page);

/**
 * The arc runs over the top from the left end to the right one, so y is the flat lower edge and
 * not the centre of the picture. At (60, 77) with r 40 the top lies at y 37.
 */
const dome = (x, y, r) =>
  shape(`M${x - r} ${y}a${r} ${r} 0 0 1 ${2 * r} 0z`, 'dark') +
  shape(
    `M${x - r * 0.8} ${y - r * 0.1}a${r * 0.8} ${r * 0.8} 0 0 1 ${r * 0.5} ${-r * 0.62}`,
    'none',
    'stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".35"',
  );

/**
 * The width is a diameter, and the face is painted last, on top of the disc. Faces are laid out
 * round (60, 58); the default 84 leaves them a pearl field with a radius of 33.
 */
const puck = (face, width = 84) =>
  ground(60, 104, width / 2) + ball(60, 58, width / 2, 'white') + ball(60, 58, width / 2 - 9, 'pearl') + face;

/**
 * Outputs leave on the right at y 50, 59 and 68. There are three colours, so three is the most it
 * can draw. The wires start 2 inside the case, which is painted over them and hides the joint.
 */
const driver = (outputs) =>
  ground(60, 88, 48) +
  line('M14 54H4M14 66H4', ink.bad, 4) +
  repeat(outputs, (n) => line(`M106 ${50 + n * 9}h10`, [ink.amber, '#ffe2a2', ink.water][n], 4)) +
  block(12, 38, 96, 46, 7, 'white') +
  box(12, 44, 14, 34, 0, 'steel') +
  box(94, 44, 14, 34, 0, 'steel') +
  at(38, 32, 0.38, lightBulb(60, 60, 26)) +
  lamp(84, 72, 2);

/**
 * Builds the colour circle from short stroked arcs with one hue each, since an SVG stroke has no
 * gradient that runs round a circle. The band lies half of width to either side of r: r 42 with
 * width 12 covers 36 to 48.
 */
export const hueRing = (x, y, r, width) => {
  // Degrees for each arc. It has to divide 360 evenly for the ring to close; 5 gives 72 arcs.
  const part = 5;
  return repeat(360 / part, (n) => {
    // Taking off 90 puts hue 0 at the top. Each arc also reaches 0.6 degrees beyond both its ends
    // so that no seam shows between neighbours: the first runs from -90.6 to -84.4 rather than
    // from -90 to -85.
    const [a, b] = [n * part - 90.6, (n + 1) * part - 89.4].map((degrees) => (degrees * Math.PI) / 180);
    const point = (angle) =>
      `${(x + r * Math.cos(angle)).toFixed(2)} ${(y + r * Math.sin(angle)).toFixed(2)}`;
    // The flags 0 and 1 choose the short way round, clockwise. The hue follows the same step as
    // the angle, so arc 18 starts at the right-hand side with hue 90.
    return `<path d="M${point(a)}A${r} ${r} 0 0 1 ${point(b)}" fill="none" stroke="hsl(${n * part} 88% 62%)" stroke-width="${width}"/>`;
  });
};

/**
 * The stand comes first because the head, reaching down to y 84, has to cover its top.
 */
const camera = () =>
  ground(60, 110, 28) +
  block(54, 78, 12, 22, 3, 'steel') +
  block(36, 98, 48, 11, 5.5, 'pearl') +
  ball(60, 48, 36, 'white') +
  ball(60, 48, 24, 'night') +
  ball(60, 48, 14, 'screen') +
  ball(60, 48, 7, 'night') +
  dot(55, 43, 3, '#fff', 'opacity=".8"') +
  lamp(60, 78, 2);

/**
 * The shackle is a full ring whose lower half disappears behind the body painted after it. Its
 * legs span x 35 to 45 and 75 to 85, exactly the ring's stroke of 10 round a radius of 20.
 */
const lock = () =>
  ground(60, 108, 34) +
  ring(60, 42, 20, '#93a4b8', 10) +
  shape('M35 42h10v14H35zM75 42h10v14H75z', 'pearl') +
  block(26, 50, 68, 56, 12, 'white') +
  ball(60, 74, 12, 'steel') +
  lamp(60, 74, 4.4);

const qrTag = () => {
  // A fill pattern of 25 digits that three patches share: all of it as five rows of five, 18
  // digits from the fourth on, and the first ten. A shorter string would leave squares blank
  // without any error.
  const cells = '1011010110011100101101001';
  // Corner mark of three nested squares. The offsets 4 and 6.5 centre the sides 10 and 5 within
  // 18.
  const eye = (x, y) =>
    box(x, y, 18, 18, 3, ink.raised) +
    box(x + 4, y + 4, 10, 10, 1.5, ink.paper) +
    box(x + 6.5, y + 6.5, 5, 5, 1, ink.raised);
  // The marks take three corners, and the patches of cells fill the middle, the fourth corner and
  // the gap between the two upper marks, x 47 to 73.
  return (
    ground(60, 110, 32) +
    block(20, 8, 80, 100, 10, 'white') +
    eye(29, 17) +
    eye(73, 17) +
    eye(29, 61) +
    repeat(25, (n) =>
      cells[n] === '1' ? box(51 + (n % 5) * 4.1, 39 + Math.floor(n / 5) * 4.4, 3.8, 4, 0.6, ink.raised) : '',
    ) +
    repeat(18, (n) =>
      cells[n + 3] === '1'
        ? box(73 + (n % 4) * 4.6, 61 + Math.floor(n / 4) * 4.2, 4.2, 3.8, 0.6, ink.raised)
        : '',
    ) +
    repeat(10, (n) =>
      cells[n] === '1' ? box(51 + (n % 5) * 4.1, 17 + Math.floor(n / 5) * 6, 3.8, 4, 0.6, ink.raised) : '',
    ) +
    shape('M60 86a8 8 0 0 1 8 8v3l3 4H49l3-4v-3a8 8 0 0 1 8-8z', 'amber') +
    dot(60, 103, 2.4, ink.amber)
  );
};

/**
 * Only the upper part differs, a lens for video or sound waves without it; the button below is the
 * same for both.
 */
const doorbell = (video) =>
  ground(60, 112, 24) +
  block(36, 6, 48, 104, 18, 'dark') +
  (video
    ? ball(60, 30, 15, 'slate') +
      ball(60, 30, 10, 'night') +
      ball(60, 30, 5, 'screen') +
      dot(57, 27, 2, '#fff', 'opacity=".8"')
    : waves(60, 36, 6, ink.mist, 2)) +
  glow(60, 80, 24, 'warm', 0.8) +
  ball(60, 80, 14, 'white') +
  ring(60, 80, 17, ink.amber, 2.4) +
  shape('M60 72a6 6 0 0 1 6 6v4l2 3H52l2-3v-4a6 6 0 0 1 6-6z', ink.slate);

/**
 * The cloth hangs from the lower edge of the rail at y 26. Motor and runners are painted after the
 * rail so that they sit in front of it.
 */
const curtainMotor = () =>
  box(8, 18, 104, 8, 4, 'pearl') +
  shape('M58 26h48v8c-4 20-4 40 0 66H70C62 76 58 50 58 26z', 'rose') +
  repeat(4, (n) => line(`M${70 + n * 10} 30q-4 34 2 66`, '#8a5560', 1.8, 'opacity=".55"')) +
  block(14, 22, 18, 66, 7, 'white') +
  lamp(23, 78, 2.2) +
  ball(92, 22, 3, 'slate') +
  ball(72, 22, 3, 'slate');

/**
 * Both shapes are drawn round the origin, from about y -18 to 17, and at puts them in place. That
 * lets one drawing serve as a small sign on a detector and as a large picture of its own.
 */
const flame = (x, y, size) =>
  at(
    x,
    y,
    size,
    shape('M0-18c12 11 16 19 10 29-4 7-17 7-21 0-4-8 1-13 4-17 1 4 3 5 5 4 3-3 1-9 2-16z', 'ember') +
      shape('M0-1c6 5 7 9 4 13-2 3-7 3-9 0-2-4 1-6 2-8 1 2 2 2 2 1 1-2 0-4 1-6z', 'amber'),
  );

/**
 * Two separate parts with a gap from x 66 to 76, and the amber arcs stand in that gap.
 */
const contactDetector = () =>
  ground(56, 110, 40) +
  block(20, 10, 46, 98, 9, 'white') +
  box(27, 20, 32, 4, 2, 'pearl') +
  lamp(43, 38, 3) +
  box(30, 84, 26, 3, 1.5, 'pearl') +
  block(76, 34, 22, 50, 7, 'pearl') +
  line('M68 52q4 4 0 8M72 47q8 9 0 18', ink.amber, 2.4);

const ceilingSensor = (sign, light = 'warm') => puck(sign + lamp(60, 88, 2.4, light));
/**
 * A finished string, made once when the module loads and shared by the gas and smoke detectors.
 * The slots turn about (60, 58), the centre of puck; moving the disc means moving this centre too.
 */
const vents = repeat(12, (n) => turned(30 * n, line('M60 30v8', '#6f8095', 3), 60, 58));

/**
 * Each entry is a function that returns bare SVG marks without an svg element round them, so
 * nothing is drawn until a picture is asked for. Within an entry the order is the stacking: shadow
 * first, then the case, then lamps and signs.
 */
export const devices = {
  IR_DOME: () =>
    ground(60, 98, 44) +
    block(16, 76, 88, 18, 9, 'white') +
    dome(60, 77, 40) +
    lamp(60, 85, 2.2) +
    faint(0.9, waves(60, 30, 5.5, ink.amber, 2)),
  IR_EMITTER: () =>
    ground(60, 98, 40) +
    block(24, 44, 72, 50, 12, 'white') +
    box(32, 52, 56, 22, 8, 'night') +
    dot(46, 63, 4, '#7d5bb0') +
    dot(74, 63, 4, '#7d5bb0') +
    lamp(60, 84, 2.2) +
    waves(60, 36, 6, ink.amber, 2),

  WALL3_UNIT: () => board(3),
  WALL4_UNIT: () => board(4),
  WALL5_UNIT: () => board(5),
  GANG1_BOX: () => board(1),
  GANG2_BOX: () => board(2),
  GANG3_BOX: () => board(3),
  GANG4_BOX: () => board(4),
  GANG5_BOX: () => board(5),
  GANG6_BOX: () => board(6),
  GANG2_REG1: () => board(2, true),
  // Five switches and the knob make up the six places, which leaves the knob a radius of about 8.3
  // instead of the usual limit of 13.
  GANG6_REG1: () => board(5, true),
  // No switches at all: the single place is 33 wide, and the knob lands in the middle at x 60 with
  // its full radius of 13.
  REG_BOX: () => board(0, true),
  REG3_BOX: () => board(3, true),
  REG_BOX_XL: () => board(1, true),

  RLY1_INSERT: () => insert(1),
  RLY2_INSERT: () => insert(2),
  RLY3_INSERT: () => insert(3),
  RLY5_INSERT: () => insert(5),

  GLASS_1_KEY: () => glassPanel(1),
  GLASS_2_KEY: () => glassPanel(2),
  GLASS_3_KEY: () => glassPanel(3),
  GLASS_4_KEY: () => glassPanel(4),
  // The amber arc takes the long way over the top from (42, 79) to (78, 79), leaving the grey ring
  // bare at the bottom. The white ball marks its end, so both have to move together.
  GLASS_REG_B: () =>
    glassPanel(
      0,
      glow(60, 60, 34, 'warm', 0.5) +
        ring(60, 60, 26, '#5c6c82', 4) +
        line('M42 79A26 26 0 1 1 78 79', ink.amber, 4) +
        ball(78, 79, 4.5, 'white'),
    ),
  GLASS_DRAPE: () =>
    glassPanel(
      0,
      line('M50 38l10-10 10 10M50 82l10 10 10-10', '#9fb0c4', 3.4) +
        glow(60, 60, 18) +
        line('M56 54v12M64 54v12', ink.amber, 3.6),
    ),
  // Nine keys of 16 by 20 in columns from x 32 and rows from y 24. The amber one is the middle of
  // the top row, and the glow is placed behind it.
  GLASS_PAD: () =>
    glassPanel(
      0,
      glow(60, 32, 20, 'warm', 0.7) +
        repeat(9, (n) =>
          box(32 + (n % 3) * 20, 24 + Math.floor(n / 3) * 26, 16, 20, 4, n === 1 ? 'amber' : ink.line),
        ),
    ),

  // The lamp can travel in the body because the socket with radius 25 ends at y 81, above the lamp
  // at 93.
  PORTA_PLUG: () => plug(block(26, 16, 68, 88, 20, 'white') + lamp(60, 93, 2.4), 25),
  // The two sockets are written out here because plug fixes its centre at x 60 and brings its own
  // shadow.
  PORTA_UNIT: () =>
    ground(60, 96, 50) +
    line('M106 60h8', ink.slate, 6) +
    block(8, 34, 98, 58, 12, 'white') +
    [32, 68]
      .map(
        (x) =>
          ball(x, 60, 16, 'steel') +
          dot(x, 53, 2.8, ink.raised) +
          dot(x - 6, 65, 2.4, ink.raised) +
          dot(x + 6, 65, 2.4, ink.raised),
      )
      .join('') +
    lamp(95, 46, 2.2),
  // The whole outline is painted white first, then the left and right sides over it, so what
  // remains white is the top face. All three meet at (60, 58).
  PORTA_CUBE: () =>
    ground(60, 106, 40) +
    shape('M60 12 104 34v46L60 106 16 80V34z', 'white') +
    shape('M60 58v48L16 80V34z', 'pearl') +
    shape('M60 58v48l44-26V34z', 'steel') +
    oval(60, 35, 17, 9, 'slate') +
    dot(60, 31, 2, ink.page) +
    dot(53, 37, 2, ink.page) +
    dot(67, 37, 2, ink.page) +
    lamp(30, 58, 2.4),
  MAXAMP_SOCKET: () =>
    ground(60, 104, 40) +
    block(12, 18, 96, 84, 12, 'white') +
    box(18, 24, 60, 72, 7, 'pearl') +
    ball(48, 60, 24, 'steel') +
    dot(48, 48, 5.4, ink.raised) +
    dot(38, 66, 4.4, ink.raised) +
    dot(58, 66, 4.4, ink.raised) +
    block(83, 36, 18, 48, 4, 'white') +
    lamp(92, 46, 2.4),
  HILOAD_SOCKET: () =>
    ground(60, 104, 40) +
    block(16, 16, 88, 88, 14, 'white') +
    ball(60, 62, 30, 'steel') +
    dot(60, 47, 6, ink.raised) +
    dot(48, 69, 4.8, ink.raised) +
    dot(72, 69, 4.8, ink.raised) +
    shape('M30 20 21 33h7l-3 10 11-14h-7z', 'amber'),

  BREAKER_UNIT: () => appliances.MCB(),
  POWER_GAUGE_1P: () => meter(1),
  POWER_GAUGE_3P: () => meter(3),
  ENERGY_METER: () => meter(2),
  AGRI_STARTER: () =>
    controlBox(
      line('M42 38q5-9 9-3t9-2 9-3 9-1', ink.water, 2.6) +
        lamp(78, 29, 1.8, 'calm') +
        shape('M60 50c7 9 9 12 9 15a9 9 0 0 1-18 0c0-3 2-6 9-15z', 'water'),
    ),
  PUMP_STARTER: () =>
    controlBox(
      `<text x="60" y="37.5" font-family="DejaVu Sans Mono" font-weight="700" font-size="12" fill="${ink.amber}" text-anchor="middle">230V</text>` +
        shape('M62 48 52 60h7l-2 10 11-14h-7z', 'amber'),
    ),
  // Painted from the pipe upwards: the stem overlaps the ball, and the housing then hides the
  // upper end of the stem.
  FLOW_GATE: () =>
    ground(60, 100, 50) +
    block(4, 62, 112, 26, 4, 'steel') +
    block(12, 56, 12, 38, 3, 'slate') +
    block(96, 56, 12, 38, 3, 'slate') +
    ball(60, 75, 20, 'pearl') +
    block(54, 40, 12, 22, 2, 'steel') +
    block(28, 14, 64, 30, 8, 'white') +
    lamp(44, 29, 2.4) +
    shape('M70 19c5 6 7 9 7 12a7 7 0 0 1-14 0c0-3 2-6 7-12z', 'water'),

  DRAPE_MOTOR: curtainMotor,
  LUMEN_2A1B: () => driver(2),
  LUMEN_2AT: () => driver(3),
  // The second strip covers the right half of the first, x 73 to 88, which leaves one bar in two
  // equal colours.
  LUMEN_TW: () => driver(2) + box(58, 46, 30, 6, 3, 'amber') + box(73, 46, 15, 6, 3, 'water'),
  // The rings at 33 and 50 frame the colour band of 36 to 48 without covering it, while the thin
  // white one runs along its middle.
  HALO_RING: () =>
    glow(60, 60, 60, 'moon', 0.3) +
    hueRing(60, 60, 42, 12) +
    ring(60, 60, 42, '#fff', 2.4, 'opacity=".6"') +
    ring(60, 60, 33, '#dbe4ee', 4) +
    ring(60, 60, 50, '#dbe4ee', 3),
  // The outline of the glass appears twice, as the white body and as the limit for the coloured
  // spots. Both paths have to stay the same, or colour would end short of the glass or spill over
  // it.
  TINT_BULB: () =>
    glow(60, 50, 52, 'warm', 0.5) +
    shape('M46 92C46 76 26 70 26 46a34 34 0 0 1 68 0c0 24-20 30-20 46z', 'white') +
    clipped(
      shape('M46 92C46 76 26 70 26 46a34 34 0 0 1 68 0c0 24-20 30-20 46z', '#000'),
      faint(
        0.75,
        dot(34, 36, 30, '#ff8f7f') +
          dot(82, 30, 30, '#ffd27a') +
          dot(86, 68, 30, '#7fe0b4') +
          dot(40, 74, 28, '#8fb8ff'),
      ) + glow(60, 46, 40, 'moon'),
    ) +
    block(46, 91, 28, 18, 4, 'steel') +
    line('M47 97h26M47 102h26', '#5a687c', 1.6),

  DOOR_LATCH: () => doorLock(false),
  DOOR_LATCH_MAX: () => doorLock(true),
  ENTRY_LATCH: () => doorLock(true),
  LATCH_UNIT: lock,
  DOOR_BELL: () => doorbell(false),
  VIDEO_BELL_MAX: () => doorbell(true),
  HOME_CAM: camera,
  CAMERA: camera,
  QR_DOORBELL: qrTag,
  WIFI_BRIDGE: () =>
    ground(60, 104, 36) +
    line('M60 100V84', ink.slate, 6) +
    block(26, 44, 68, 50, 14, 'white') +
    lamp(60, 82, 2.4, 'cool') +
    waves(60, 72, 6.5, ink.slate, 3),
  MESH_GATEWAY: () =>
    ground(60, 106, 42) +
    block(18, 70, 84, 32, 10, 'white') +
    line('M34 70V26M86 70V26', ink.mist, 5) +
    lamp(36, 86, 2.4, 'calm') +
    lamp(48, 86, 2.4) +
    box(62, 83, 28, 5, 2.5, 'pearl') +
    waves(60, 58, 7, ink.amber, 2),

  CONTACT_DETECTOR: contactDetector,
  MOVE_DETECTOR: () =>
    ground(60, 108, 30) +
    block(30, 10, 60, 96, 16, 'white') +
    shape('M40 34a20 20 0 0 1 40 0v16a20 20 0 0 1-40 0z', 'pearl') +
    repeat(3, (n) => line(`M42 ${34 + n * 9}q18 6 36 0`, '#8fa1b6', 1.5)) +
    line('M50 24v37M60 22v42M70 24v37', '#8fa1b6', 1.5) +
    lamp(60, 88, 3),
  GAS_DETECTOR: () => ceilingSensor(vents + flame(60, 60, 0.8)),
  SMOKE_DETECTOR: () =>
    ceilingSensor(
      vents + line('M46 62q-5-8 2-14t2-10M60 64q-5-8 2-15t2-11M74 62q-5-8 2-14t2-10', '#5e6e84', 4),
      'alarm',
    ),
  SENSOR_HUB: () =>
    ground(60, 104, 42) +
    block(18, 22, 84, 80, 20, 'white') +
    box(28, 32, 64, 38, 10, 'night') +
    `<text x="60" y="58" font-family="DejaVu Sans" font-weight="700" font-size="20" fill="${ink.amber}" text-anchor="middle">24°</text>` +
    shape('M36 78c4 5 5 7 5 9a5 5 0 0 1-10 0c0-2 1-4 5-9z', 'water') +
    flame(60, 86, 0.42) +
    lamp(84, 87, 3.4),
  // The grey arc is the whole scale and the amber one its reached part, both from (42, 74). The
  // amber arc spans less than half a circle, so its first flag is 0 where the grey one has 1.
  THERMOSTAT: () =>
    puck(
      ball(60, 58, 30, 'night') +
        line('M42 74A25 25 0 1 1 78 74', ink.line, 5) +
        line('M42 74A25 25 0 0 1 67 34', ink.amber, 5) +
        `<text x="61" y="65" font-family="DejaVu Sans" font-weight="700" font-size="18" fill="${ink.paper}" text-anchor="middle">24°</text>`,
    ),

  // The names used on appliances from here on have to match the keys of that table exactly; a
  // missing one fails when the picture is drawn, not when the module loads.
  FAN: () => appliances['Ceiling Fans'](),
  COOLER: () => appliances.Coolers(),
  CHIMNEY: () => appliances.Chimney(),
  KETTLE: () => appliances.Kettle(),
  GRINDER: () => appliances.Grinder(),
  COOKER: () => appliances.Cooker(),
  GEYSER: () => appliances.Geysers(),
  OTG: () => appliances.Oven(),
  INDUCTION_COOKTOP: () => appliances.Induction(),
};

/** What a sensor reads. */
export const readings = {
  temp: () =>
    glow(52, 84, 34) +
    block(40, 8, 24, 74, 12, 'white') +
    ball(52, 86, 21, 'white') +
    dot(52, 86, 14, 'ember') +
    box(47, 34, 10, 50, 5, 'ember') +
    repeat(4, (n) => line(`M74 ${20 + n * 14}h${n % 2 ? 8 : 14}`, ink.mist, 4)),
  hum: () =>
    shape('M52 12c24 31 33 44 33 60a33 33 0 0 1-66 0c0-16 9-29 33-60z', 'water') +
    line('M34 74a19 19 0 0 0 14 17', '#fff', 5, 'opacity=".75"') +
    shape('M91 20c10 13 14 18 14 25a14 14 0 0 1-28 0c0-7 4-12 14-25z', 'water'),
  mot: () =>
    glow(60, 60, 54, 'warm', 0.3) +
    dot(66, 20, 11, 'amber') +
    line(
      'M62 42 54 70M62 44l16 12 13-5M60 44 45 50l-7 14M55 70l16 13 3 24M54 70l-5 19-17 13',
      '#e6edf5',
      10.5,
    ) +
    line('M18 38h14M12 54h12', ink.amber, 4.4),
  lux: () =>
    glow(60, 60, 58) +
    ball(60, 60, 23, 'amber') +
    repeat(8, (n) => turned(45 * n, line('M60 24V12', ink.amber, 7))),
  gas: () => glow(60, 66, 50, 'warm', 0.5) + flame(61, 64, 2.7),
  // Each grain is x, y and radius, and takes its colour from the list below by position, so a new
  // grain needs a colour there as well.
  dust: () =>
    [
      [34, 40, 13],
      [70, 28, 8],
      [86, 58, 14],
      [54, 70, 10],
      [30, 86, 8],
      [74, 92, 10],
    ]
      .map(([x, y, r], n) => ball(x, y, r, ['copper', 'pearl', 'wood', 'amber', 'pearl', 'steel'][n]))
      .join('') + line('M10 62q8-6 16 0M92 26q8-6 16 0M44 104q8-6 16 0', ink.mist, 3.4),
};
/**
 * One arm from the centre to y 14 with its two pairs of twigs, repeated at every 60 degrees.
 */
export const snowflake = () =>
  glow(60, 60, 52, 'cool', 0.5) +
  repeat(6, (n) =>
    turned(60 * n, line('M60 60V14M60 26l-10-9M60 26l10-9M60 42l-9-8M60 42l9-8', '#a6dbf8', 6)),
  );

export { flame, contactDetector };

// What a curtain motor moves.
const rail = box(8, 12, 104, 7, 3.5, 'pearl') + ball(10, 15.5, 5, 'copper') + ball(110, 15.5, 5, 'copper');
/**
 * The frame comes last so that it covers the ends of the bars and the edge of the glow. For (26,
 * 24, 68, 76) the bars cross at (60, 62).
 */
const window_ = (x, y, w, h) =>
  box(x, y, w, h, 3, 'screen') +
  glow(x + w * 0.6, y + h * 0.8, h * 0.4) +
  line(`M${x + w / 2} ${y}v${h}M${x} ${y + h / 2}h${w}`, '#dfe8f1', 3) +
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="3" fill="none" stroke="#dfe8f1" stroke-width="4"/>`;
/**
 * The cloth is drawn from x 0 to 36. A flipped one is mirrored first and then moved, so x is
 * always its outer edge: drape(8) covers 8 to 44 and drape(112, true) covers 76 to 112.
 */
const drape = (x, flip) =>
  `<g transform="translate(${x} 0)${flip ? ' scale(-1 1)' : ''}">` +
  shape('M0 19h36c0 30-8 42-22 50 8 8 12 20 12 39H0z', 'rose') +
  line(
    'M8 22v82M18 22c0 28-2 36-8 46M27 22c0 24-4 34-12 44M12 72q6 14 5 34',
    '#8a5560',
    1.8,
    'opacity=".6"',
  ) +
  line('M1 66q10 6 17 2', ink.amber, 4) +
  '</g>';

export const curtains = {
  curtain: () => window_(26, 24, 68, 76) + rail + drape(8) + drape(112, true),
  // Eight slats at steps of 8.5 end at y 88.5, so the lowest part of the window stays open.
  blinds: () =>
    window_(18, 16, 84, 92) +
    block(14, 10, 92, 10, 4, 'white') +
    repeat(8, (n) => block(18, 22 + n * 8.5, 84, 7, 2, n % 2 ? 'pearl' : 'white')) +
    line('M98 88v18', ink.mist, 2) +
    ball(98, 108, 3.5, 'amber'),
  'tv-motor': () =>
    block(24, 8, 72, 10, 4, 'pearl') +
    block(52, 16, 16, 22, 2, 'steel') +
    block(12, 34, 96, 60, 5, 'dark') +
    evening(17, 39, 86, 50, 2) +
    line('M60 97v14M53 104l7 7 7-7', ink.amber, 3.6),
  'gate-motor': () =>
    ground(60, 106, 54) +
    block(6, 26, 14, 80, 3, 'wood') +
    block(100, 26, 14, 80, 3, 'wood') +
    box(20, 40, 80, 6, 2, 'steel') +
    box(20, 90, 80, 6, 2, 'steel') +
    repeat(8, (n) => block(24 + n * 9.5, 34, 5, 66, 2.5, 'pearl')) +
    glow(13, 20, 16) +
    ball(13, 20, 5.5, 'amber') +
    glow(107, 20, 16) +
    ball(107, 20, 5.5, 'amber'),
  'boom-barrier': () =>
    ground(30, 108, 24) +
    turned(
      -22,
      clipped(
        box(24, 48, 92, 12, 6, '#000'),
        box(24, 48, 92, 12, 0, 'white') + repeat(5, (n) => shape(`M${42 + n * 17} 48h9l-7 12h-9z`, 'bad')),
      ),
      30,
      54,
    ) +
    block(14, 42, 32, 64, 7, 'white') +
    ball(30, 54, 7, 'steel') +
    lamp(30, 74, 3.4) +
    box(20, 92, 20, 4, 2, 'pearl'),
  // Seven slats from y 26 end at 78, just where the bottom bar begins, and below it the opening
  // stays clear. The glow is clipped to the opening because its radius of 40 would otherwise reach
  // over the frame.
  shutter: () =>
    ground(60, 108, 46) +
    block(8, 10, 104, 98, 4, 'slate') +
    clipped(
      box(18, 26, 84, 82, 0, '#000'),
      box(18, 26, 84, 82, 0, 'night') + glow(60, 104, 40, 'warm', 0.9),
    ) +
    repeat(7, (n) => block(18, 26 + n * 7.5, 84, 7, 1.5, 'pearl')) +
    block(18, 78, 84, 5, 2, 'steel') +
    block(14, 12, 92, 15, 5, 'white') +
    lamp(96, 19.5, 2),
  'sliding-door': () =>
    ground(60, 108, 48) +
    block(8, 10, 104, 98, 5, 'wood') +
    box(15, 17, 90, 91, 0, 'screen') +
    glow(80, 92, 34) +
    block(16, 18, 46, 90, 3, 'white') +
    box(22, 24, 34, 78, 2, 'glass') +
    line('M26 92 50 36', '#fff', 4, 'opacity=".35"') +
    block(54, 56, 4, 18, 2, 'slate') +
    line('M70 63h24M86 55l8 8-8 8', ink.amber, 4.4),
  'swing-door': () =>
    ground(60, 108, 44) +
    block(20, 8, 74, 100, 4, 'pearl') +
    box(27, 15, 60, 93, 0, 'amber') +
    glow(60, 66, 40) +
    shape('M27 15 62 24v92l-35-8z', 'wood') +
    shape('M33 27l22 5v26l-22-3zM33 64l22 3v30l-22-4z', '#6f4727', 'opacity=".55"') +
    ball(57, 71, 3, 'amber') +
    line('M70 112a44 44 0 0 0 24-13', ink.mist, 3, 'stroke-dasharray="0.1 6"'),
};
