// What is touched to control something, and small pictures beside it, on a grid of 120.
import { appliances, lightBulb } from './appliances.mjs';
import { flame, hueRing } from './devices.mjs';
import { cloud } from './house.mjs';
import { badge, signs } from './notices.mjs';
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
  line,
  oval,
  repeat,
  ring,
  shape,
  turned,
} from './kit.mjs';

/**
 * Drawn around 0, 0, from -48 to 48 in height, so that x and y name its middle and a turn swings
 * it about that point. The small keys fill three rows of three: the remainder of n by 3 gives the
 * column and the whole part the row, so n = 5 lands at 8, 18. The fifth key, n = 4, is the middle
 * one and is amber. At size 1.08 it is about 104 units tall and still fits the grid.
 */
export const handset = (x, y, size, turn = 0) =>
  at(
    x,
    y,
    size,
    block(-17, -48, 34, 96, 12, 'white') +
      dot(-7, -37, 4, ink.bad) +
      dot(7, -37, 3, ink.mist) +
      ball(0, -15, 13, 'slate') +
      ball(0, -15, 5.5, 'amber') +
      repeat(9, (n) =>
        dot(-8 + (n % 3) * 8, 9 + Math.floor(n / 3) * 9, 2.5, n === 4 ? ink.amber : '#7f90a5'),
      ),
    turn,
  );

/**
 * Seven upright bars, 10 units apart from x - 30 to x + 30. The numbers are half heights, so each
 * bar reaches equally far above and below y; the tallest, 28, gives a bar of 56. Adding a bar
 * means shifting the start as well, or the row is no longer centred.
 */
const voice = (x, y, colour, width) =>
  [7, 16, 25, 13, 28, 15, 6]
    .map((half, n) => line(`M${x - 30 + n * 10} ${y - half}v${2 * half}`, colour, width))
    .join('');

/** A ring from lower left over the top to lower right, coloured by how far along it a point is. */
export const scaleRing = (stops) => {
  // The ring covers 270 degrees, so 90 pieces are 3 degrees each, and each has a single colour.
  // Fewer pieces would show as steps.
  const steps = 90;
  // Turns a part from 0 to 1 into a colour between two neighbouring stops, channel by channel.
  // Each stop is a list of red, green and blue, and at least two are needed: with one stop, from
  // becomes -1 and the lookup fails.
  const mixed = (part) => {
    // With three stops a part of 0.75 gives 1.5: halfway between the second and the third.
    const place = part * (stops.length - 1);
    // Without the upper limit a part of 1 would ask for a stop behind the last. With three stops
    // place is 2, from is held at 1, and the remaining distance of 1 yields exactly the last
    // colour.
    const from = Math.min(Math.floor(place), stops.length - 2);
    return `rgb(${stops[from].map((channel, n) => Math.round(channel + (stops[from + 1][n] - channel) * (place - from))).join()})`;
  };
  // Degrees count clockwise from the top; the 90 taken off makes up for cosine and sine starting
  // at the right. point(225, 53) gives '22.52 97.48', at the lower left. The result is text ready
  // for a path; the end dots split it, so they receive their coordinates as text.
  const point = (degrees, r) => {
    const angle = ((degrees - 90) * Math.PI) / 180;
    return `${(60 + r * Math.cos(angle)).toFixed(2)} ${(60 + r * Math.sin(angle)).toFixed(2)}`;
  };
  // The band runs from 47 to 59, as its width is twice the distance between these two. The 12 of
  // the ring behind it and the 6 of the rounded ends are written out below and have to follow any
  // change here.
  const [outer, middle] = [59, 53];
  return (
    ring(60, 60, middle, ink.raised, 12) +
    dot(...point(225, middle).split(' '), 6, mixed(0)) +
    dot(...point(135, middle).split(' '), 6, mixed(1)) +
    repeat(steps, (n) => {
      // The first piece runs from -135 to -132 degrees and the last from 132 to 135. The 0.2 added
      // at either end when drawing makes neighbours overlap, which keeps hairlines from showing
      // between them. The colour divides by steps - 1, so the last piece reaches 1 and matches its
      // end dot.
      const [from, to] = [n, n + 1].map((step) => -135 + (270 / steps) * step);
      return `<path d="M${point(from - 0.2, middle)}A${middle} ${middle} 0 0 1 ${point(to + 0.2, middle)}" fill="none" stroke="${mixed(n / (steps - 1))}" stroke-width="${(outer - middle) * 2}"/>`;
    })
  );
};

/**
 * 180 wedges reach 90 units from the centre, past the corners of the square at about 84.9. The
 * last shape is a square with a round hole, thanks to the evenodd rule, and paints over what lies
 * outside radius 58. It is filled with ink.surface, so the wheel blends in only on a ground of
 * that colour.
 */
export const colourWheel = () =>
  repeat(180, (n) => {
    // Wedges are set 2 degrees apart but are 3 wide, half a degree extra on each side, so that no
    // gaps show. The first runs from -90.5 to -87.5, which puts hue 0 at the top; hues then grow
    // clockwise, with 90 at the right.
    const [a, b] = [n * 2 - 90.5, (n + 1) * 2 - 89.5].map((degrees) => (degrees * Math.PI) / 180);
    return `<path d="M60 60L${60 + 90 * Math.cos(a)} ${60 + 90 * Math.sin(a)}L${60 + 90 * Math.cos(b)} ${60 + 90 * Math.sin(b)}z" fill="hsl(${n * 2} 92% 60%)"/>`;
  }) +
  dot(60, 60, 58, 'wheel') +
  shape('M0 0h120v120H0zM2 60a58 58 0 1 0 116 0a58 58 0 1 0-116 0z', ink.surface, 'fill-rule="evenodd"');

/**
 * The origin is at the fingertip rather than the middle of the hand, so x and y say where it
 * touches.
 */
const hand = (x, y, size) =>
  at(
    x,
    y,
    size,
    shape(
      'M-6 4a6 6 0 0 1 12 0v22l17 4a9 9 0 0 1 7 10l-3 20a12 12 0 0 1-12 10H4a13 13 0 0 1-10-5l-15-20a5.5 5.5 0 0 1 8-7l7 6z',
      'skin',
    ) +
      line('M6 26v9M15 29v8M24 32v7', '#b87c58', 1.6, 'opacity=".7"') +
      box(-4, 0, 8, 8, 4, '#f8dcc8'),
  );

/**
 * The sign arrives already drawn on the full grid, around 60, 60, and is added last so that it
 * lies on the key.
 */
const roundKey = (sign) => ball(60, 60, 50, 'dark') + ring(60, 60, 42, '#ffffff', 1, 'opacity=".08"') + sign;
/**
 * Takes up 24 units to the right of x and 21 above and below y. At 28 it ends at 52, which leaves
 * room for the plus or minus that starts beyond 60.
 */
const loudspeaker = (x, y) => shape(`M${x} ${y - 8}h10l14-13v42L${x + 10} ${y + 8}H${x}z`, 'white');

/**
 * What lies in the bowl is painted before its front, so its lower part disappears behind the rim.
 * The eggs reach down to about 66 but are seen only above 54.
 */
const bowl = (fill, top) =>
  ground(60, 104, 36) +
  top +
  shape('M16 58h88a44 40 0 0 1-28 38v4H44v-4a44 40 0 0 1-28-38z', fill) +
  box(14, 54, 92, 7, 3.5, 'pearl');
/**
 * Here y is where the outer two wisps begin; the middle one starts 4 higher. Each rises 14 units,
 * so the default of 36 ends at 18.
 */
const steam = (y = 36) =>
  line(`M46 ${y}q-6-8 0-14M60 ${y - 4}q-6-8 0-14M74 ${y}q-6-8 0-14`, ink.mist, 3.4, 'opacity=".65"');
/**
 * The handle goes before the cup so that its ends are covered. The drink is a colour, laid in an
 * oval 4 units narrower on each side than the rim, which keeps the rim visible.
 */
const cup = (drink) =>
  ground(56, 100, 34) +
  line('M84 56h8a12 12 0 0 1 0 24h-10', ink.paper, 6) +
  shape('M24 46h62v32a20 20 0 0 1-20 20H44a20 20 0 0 1-20-20z', 'white') +
  oval(55, 47, 31, 7, 'pearl') +
  oval(55, 47.5, 27, 5, drink) +
  steam(34);

/**
 * As with the appliances, each entry returns its picture only when called. Keys hold slashes,
 * brackets and mixed case and have to match exactly. The helpers colourBulb and motor stand
 * further down, which works because function declarations are available throughout the module.
 */
export const controls = {
  'Halo Ring': () =>
    glow(60, 60, 60, 'moon', 0.25) +
    hueRing(60, 60, 47, 11) +
    ring(60, 60, 54, '#dfe8f1', 2.5) +
    ring(60, 60, 40.5, '#dfe8f1', 2.5),
  'watch_now(1)': () => ball(60, 60, 52, 'amber') + handset(60, 60, 0.82, 24),
  'remote-control': () => handset(60, 60, 1.08, 24),
  'remote-control-normal': () =>
    glow(60, 60, 58, 'warm', 0.35) + handset(42, 62, 0.94, -14) + handset(80, 62, 0.94, 14),
  // The pressed picture is this one sunk by two units: the middle goes from 58 to 60 and the
  // radius from 52 to 50, so the lower edge stays at 110, and the ground is gone.
  button: () => ground(60, 64, 58, 56) + ball(60, 58, 52, 'dark') + ball(60, 58, 43, 'raisedKey'),
  'button-pressed': () =>
    glow(60, 60, 60, 'warm', 0.75) +
    ball(60, 60, 50, 'amber') +
    dot(60, 60, 46, ink.raised) +
    dot(60, 60, 46, 'pressedKey'),

  'ch-up': () => roundKey(line('M36 66l24-24 24 24', ink.paper, 9) + box(42, 80, 36, 7, 3.5, 'amber')),
  'ch-down': () => roundKey(line('M36 54l24 24 24-24', ink.paper, 9) + box(42, 33, 36, 7, 3.5, 'amber')),
  'vol-up': () => roundKey(loudspeaker(28, 60) + line('M76 46v28M62 60h28', ink.amber, 7)),
  'vol-down': () => roundKey(loudspeaker(28, 60) + line('M64 60h26', ink.amber, 7)),

  // The outer bulbs come first and the larger middle one last. It spans 35 to 85 and overlaps
  // both, which end at 55 and begin at 65.
  multibulb: () =>
    [
      [34, 54, '#ff7f6e'],
      [86, 54, '#6fa8ff'],
    ]
      .map(([x, y, colour]) => colourBulb(x, y, 21, colour))
      .join('') + colourBulb(60, 40, 25, '#ffc44d'),
  // Eight rays at 45 degrees, long ones of 15 units taking turns with short ones of 9. No centre
  // is passed, so this relies on the default of turned being the middle of the grid.
  sun: () =>
    dot(60, 60, 24, 'amber') +
    repeat(8, (n) => turned(45 * n, line(`M60 22V${n % 2 ? 13 : 7}`, ink.amber, 9))),
  // A question mark in a dashed frame. Its hook ends at 60, 67, straight above the dot.
  NONE: () =>
    `<rect x="22" y="22" width="76" height="76" rx="16" fill="${ink.raised}" stroke="${ink.slate}" stroke-width="4" stroke-dasharray="9 8" stroke-linecap="round"/>` +
    line('M50 50a10 10 0 1 1 14 9q-4 2-4 8', ink.mist, 6) +
    dot(60, 78, 4, ink.mist),

  'cooking/add': () =>
    ground(56, 100, 40) +
    block(88, 56, 30, 9, 4.5, 'slate') +
    shape('M10 50h82v14a26 26 0 0 1-26 26H36a26 26 0 0 1-26-26z', 'white') +
    box(8, 46, 86, 8, 4, 'steel') +
    badge(52, 30, 15, 'amber', signs.plus),
  'cooking/warm': () =>
    at(6, 0, 0.9, appliances.Cooker()) + line('M26 108h68', ink.amber, 6) + glow(60, 108, 40, 'warm', 0.6),
  'dynamic/myrecipes': () =>
    ground(60, 106, 40) +
    block(22, 12, 76, 92, 7, 'bad') +
    box(30, 12, 68, 86, 4, 'white') +
    box(22, 12, 10, 92, 5, 'ember') +
    shape(
      'M48 40a13 13 0 0 1 8-12 12 12 0 0 1 18 0 13 13 0 0 1 8 12c0 6-4 9-8 10v12H56V50c-4-1-8-4-8-10z',
      'pearl',
    ) +
    line('M56 57h18', ink.slate, 2.6) +
    box(46, 74, 38, 5, 2.5, 'pearl') +
    box(46, 84, 26, 5, 2.5, 'pearl'),
  'dynamic/schedule': () =>
    ground(56, 104, 42) +
    block(14, 20, 84, 80, 11, 'white') +
    shape('M14 42V31a11 11 0 0 1 11-11h62a11 11 0 0 1 11 11v11z', 'bad') +
    line('M36 14v13M76 14v13', ink.paper, 6) +
    repeat(8, (n) =>
      box(24 + (n % 4) * 17, 52 + Math.floor(n / 4) * 17, 11, 11, 3, n === 2 ? 'amber' : 'pearl'),
    ) +
    dot(88, 86, 25, ink.surface) +
    ball(88, 86, 22, 'night') +
    line('M88 72v14l9 6', ink.amber, 4.5),
  'dynamic/powerConsumption': () =>
    ground(60, 104, 44) +
    [
      [18, 34],
      [40, 50],
      [62, 28],
      [84, 66],
    ]
      .map(([x, h], n) => block(x, 102 - h, 17, h, 4, n === 3 ? 'amber' : 'steel'))
      .join('') +
    glow(46, 34, 32) +
    shape('M52 8 30 42h14l-5 24 24-34H49z', 'amber'),
  'cooking/tea': () => cup('#b8652e'),
  'cooking/milk': () =>
    ground(60, 108, 24) +
    shape('M48 10h24v16l12 18v54a8 8 0 0 1-8 8H44a8 8 0 0 1-8-8V44l12-18z', 'glass') +
    shape('M36 56h48v42a8 8 0 0 1-8 8H44a8 8 0 0 1-8-8z', '#fdfaf2') +
    block(45, 8, 30, 10, 4, 'water'),
  'cooking/eggs': () =>
    bowl(
      'white',
      steam(32) +
        [
          [38, 50],
          [62, 46],
          [84, 51],
        ]
          .map(([x, y]) => oval(x, y, 13, 16, '#f4d9bd') + oval(x - 4, y - 6, 3, 4, '#fff', 'opacity=".6"'))
          .join(''),
    ),

  'motor/Overload': () =>
    motor() +
    at(
      62,
      40,
      1,
      shape('M24-32 52 16a6 6 0 0 1-5 9H1a6 6 0 0 1-5-9z', 'bad') +
        line('M24-12V5', '#fff', 6) +
        dot(24, 15, 3.4, '#fff'),
    ),
  'motor/Dry Run': () =>
    motor() +
    shape('M86 18c14 18 19 25 19 34a19 19 0 0 1-38 0c0-9 5-16 19-34z', 'water') +
    line('M66 26l40 44', ink.surface, 12) +
    line('M66 26l40 44', ink.bad, 6),

  gas_sensor: () => glow(60, 62, 52, 'warm', 0.4) + flame(61, 66, 2.3),
  smoke_sensor: () =>
    cloud(18, 50, 1.2, 'pearl') +
    line('M40 44q-8-10 2-18t0-16M62 44q-8-10 2-18t0-16M84 44q-8-10 2-18t0-16', ink.mist, 6),

  siri: () => ball(60, 60, 50, 'night') + glow(60, 60, 48, 'cool', 0.7) + voice(60, 60, '#fff', 5),
  'google-assistant': () =>
    shape(
      'M24 14h72a14 14 0 0 1 14 14v44a14 14 0 0 1-14 14H62L40 106V86H24a14 14 0 0 1-14-14V28a14 14 0 0 1 14-14z',
      'white',
    ) + at(60, 50, 0.95, voice(0, 0, ink.amber, 6)),
  // The dots follow the curve of the round body. Dividing n by 11 makes twelve dots run from 0 to
  // 1, so the sine is zero at both ends: the outer dots sit at y 78 and the middle ones near 90.
  alexa_logo: () =>
    ground(60, 106, 40) +
    glow(60, 44, 50) +
    shape('M18 44v40a42 18 0 0 0 84 0V44z', 'slate') +
    oval(60, 44, 42, 18, 'night') +
    oval(60, 44, 38, 15, 'none', `stroke="${ink.amber}" stroke-width="5"`) +
    oval(60, 44, 16, 6, ink.line) +
    repeat(12, (n) => dot(26 + n * 6.2, 78 + Math.sin((n / 11) * Math.PI) * 12, 1.6, ink.page)),

  // The ring's inner edge is at 24.5 and the picture inside is cut at 25, so they overlap slightly
  // and no gap shows. The handle starts within the ring's band.
  google_logo: () =>
    ring(52, 50, 30, '#dfe8f1', 11) +
    clipped(dot(52, 50, 25, '#000'), box(20, 20, 64, 64, 0, 'screen') + glow(62, 62, 26)) +
    line('M76 74l24 26', ink.amber, 14),
  youtube_logo: () =>
    block(10, 20, 100, 80, 12, 'white') +
    box(18, 28, 84, 54, 5, 'screen') +
    shape('M50 39v32l28-16z', 'amber') +
    box(18, 88, 84, 5, 2.5, 'pearl') +
    box(18, 88, 34, 5, 2.5, 'amber'),
  // The striped bar turns about 14, 42, its own lower left corner, so it opens like a hinge and
  // stays joined to the board there. The last stripe would run to 112, past the bar's end at 106,
  // and is clipped. The clipping lies inside the turn and tilts with it.
  imdb_logo: () =>
    block(14, 46, 92, 60, 8, 'white') +
    turned(
      -9,
      clipped(
        box(14, 24, 92, 18, 5, '#000'),
        box(14, 24, 92, 18, 0, 'white') +
          repeat(5, (n) => shape(`M${22 + n * 20} 24h10l-8 18H${14 + n * 20}z`, ink.raised)),
      ),
      14,
      42,
    ) +
    shape('M60 56l6 12 13 2-9 9 2 13-12-6-12 6 2-13-9-9 13-2z', 'amber'),
  // The two pages mirror each other and share the fold from 30 to 100; changing one outline alone
  // opens a gap there.
  wikipedia_logo: () =>
    ground(60, 104, 46) +
    shape('M60 30C48 20 28 18 10 22v70c18-4 38-2 50 8z', 'white') +
    shape('M60 30c12-10 32-12 50-8v70c-18-4-38-2-50 8z', 'pearl') +
    line('M20 38q16-3 30 4M20 52q16-3 30 4M20 66q16-3 30 4M70 42q14-7 30-4M70 56q14-7 30-4', ink.slate, 3.4) +
    shape('M84 18h12v44l-6-7-6 7z', 'amber'),
  YouTube: () =>
    dot(60, 60, 52, '#0b1018', 'opacity=".55"') +
    ball(60, 60, 44, 'amber') +
    shape('M49 38v44l36-22z', '#fff'),
  // The arcs come in mirrored pairs. Opposite sweep flags make each bulge away from the figure.
  mot_sensor: () =>
    glow(60, 60, 56, 'warm', 0.3) +
    dot(60, 26, 12, 'amber') +
    shape('M36 100V64a24 24 0 0 1 48 0v36z', 'white') +
    line(
      'M22 44a44 44 0 0 0 0 40M98 44a44 44 0 0 1 0 40M10 36a60 60 0 0 0 0 56M110 36a60 60 0 0 1 0 56',
      ink.amber,
      4.5,
    ),
};

/**
 * Tints an unlit bulb: the glass outline of lightBulb is laid over it at 0.82, and as it ends at y
 * + 1.25r the cap keeps its own colour. The tint also covers the highlight, which is why that is
 * drawn again at the end.
 */
function colourBulb(x, y, r, colour) {
  return (
    dot(x, y, r * 1.6, colour, 'opacity=".2"') +
    lightBulb(x, y, r, false) +
    faint(
      0.82,
      shape(
        `M${x - r * 0.45} ${y + r * 1.25}C${x - r * 0.45} ${y + r * 0.85} ${x - r} ${y + r * 0.65} ${x - r} ${y}A${r} ${r} 0 0 1 ${x + r} ${y}C${x + r} ${y + r * 0.65} ${x + r * 0.45} ${y + r * 0.85} ${x + r * 0.45} ${y + r * 1.25}z`,
        colour,
      ),
    ) +
    dot(x - r * 0.32, y - r * 0.35, r * 0.24, '#fff', 'opacity=".75"')
  );
}

/**
 * Set left of the middle, which leaves the upper right free for the warning or the drop that its
 * two callers paint over it.
 */
function motor() {
  return (
    ground(50, 106, 44) +
    block(8, 94, 84, 10, 4, 'slate') +
    block(14, 50, 62, 46, 10, 'steel') +
    repeat(5, (n) => line(`M${26 + n * 9} 54v38`, '#55657b', 3)) +
    block(74, 64, 20, 18, 3, 'pearl') +
    block(28, 40, 28, 13, 3, 'white')
  );
}

export const bulbs = {
  lightbulb: () => lightBulb(60, 46, 30, false),
  // The pale shape is lightBulb's outline for 60, 46, 30 worked out in numbers: the neck at 60 -
  // 0.45 × 30 = 46.5 and 46 + 1.25 × 30 = 83.5. Moving or resizing the bulb means working it out
  // again. The filament comes last, as the pale layer would hide it.
  lightbulb_high: () =>
    glow(60, 50, 58, 'moon') +
    lightBulb(60, 46, 30, false) +
    faint(
      0.95,
      shape('M46.5 83.5c0-12-16.5-18-16.5-37.5a30 30 0 0 1 60 0c0 19.5-16.5 25.5-16.5 37.5z', '#fffaf0'),
    ) +
    line('M50 50l6 8 4-8 4 8 6-8M56 58v24M64 58v24', '#f0c878', 2.4),
};
/**
 * The hand is added last, and its fingertip at 58, 38 falls on the amber button, whose centre is
 * 54, 39.
 */
export const press = () =>
  ground(60, 66, 50) +
  block(12, 14, 96, 50, 14, 'white') +
  ball(54, 39, 17, 'pearl') +
  glow(54, 39, 27) +
  ball(54, 39, 10, 'amber') +
  hand(58, 38, 0.98);
/**
 * The shackle is a whole ring; the body, painted after it from y 50 on, hides its lower half.
 */
export const padlock = () =>
  ring(60, 42, 21, '#3a4654', 11) +
  box(26, 50, 68, 56, 13, '#3a4654') +
  dot(60, 74, 8, ink.amber) +
  box(57, 76, 6, 16, 3, ink.amber);
