// Appliances, each on a grid of 120.
import {
  ball,
  block,
  box,
  clipped,
  dot,
  glow,
  ground,
  ink,
  lamp,
  line,
  oval,
  repeat,
  shape,
  turned,
} from './kit.mjs';

/**
 * A hill at dusk inside a rounded frame. The corner radius sits only in the clipping box, so the
 * parts inside can be plain rectangles. The glow is painted before the hill, which therefore hides
 * its lower part. The hill's two curves add up to the full width (0.45 + 0.55) and climb from 0.72
 * of the height at the left to 0.55 at the right: for the TV, with x 15, y 27, w 90 and h 57, from
 * about y 68 at x 15 to about y 58 at x 105. Last comes a slanted sheen of 6% white.
 */
const evening = (x, y, w, h, r) =>
  clipped(
    box(x, y, w, h, r, '#000'),
    box(x, y, w, h, 0, 'screen') +
      glow(x + w * 0.7, y + h * 0.75, h * 0.7, 'warm', 0.9) +
      shape(
        `M${x} ${y + h * 0.72}q${w * 0.22} ${-h * 0.4} ${w * 0.45} ${-h * 0.05}t${w * 0.55} ${-h * 0.12}V${y + h}H${x}z`,
        '#14202f',
      ) +
      shape(`M${x} ${y}h${w * 0.5}L${x + w * 0.2} ${y + h}H${x}z`, '#fff', 'opacity=".06"'),
  );

/** Blades around a hub; seen from the front. */
const blades = (count, x, y, r, fill) =>
  repeat(count, (n) =>
    turned(
      (360 / count) * n,
      shape(
        `M${x} ${y}C${x - r * 0.5} ${y - r * 0.35} ${x - r * 0.45} ${y - r} ${x + r * 0.02} ${y - r}C${x + r * 0.4} ${y - r} ${x + r * 0.3} ${y - r * 0.4} ${x} ${y}z`,
        fill,
      ),
      x,
      y,
    ),
  );

/**
 * Here x and y are the middle of the round glass and r its radius, not the middle of the whole
 * bulb: the top is at y - r, the neck ends at y + 1.25r and the cap at y + 1.8r. With 60, 48, 30
 * that is 18, 85.5 and 102. Switching it off drops the glow and turns the glass to steel;
 * highlight and cap stay. colourBulb and lightbulb_high in controls.mjs lay the same outline over
 * this one, so a change to the curve has to be made there too.
 */
const lightBulb = (x, y, r, on = true) =>
  (on ? glow(x, y + r * 0.2, r * 1.75) : '') +
  shape(
    `M${x - r * 0.45} ${y + r * 1.25}C${x - r * 0.45} ${y + r * 0.85} ${x - r} ${y + r * 0.65} ${x - r} ${y}A${r} ${r} 0 0 1 ${x + r} ${y}C${x + r} ${y + r * 0.65} ${x + r * 0.45} ${y + r * 0.85} ${x + r * 0.45} ${y + r * 1.25}z`,
    on ? 'amber' : 'steel',
  ) +
  dot(x - r * 0.32, y - r * 0.35, r * 0.24, '#fff', 'opacity=".75"') +
  block(x - r * 0.42, y + r * 1.25, r * 0.84, r * 0.55, r * 0.16, 'steel');

/**
 * Each entry is a function without arguments that returns a string of SVG, so nothing is drawn
 * until it is called. Parts joined with + are painted in that order, later ones on top; moving a
 * part up or down the chain changes what it hides. The keys are looked up letter for letter,
 * spaces included: controls.mjs uses Cooker, and covers.mjs uses TV, Lights and Hanging Lights.
 */
export const appliances = {
  // The stand comes before the case, which covers its top two units, from 88 to 90. The screen
  // leaves 5 units of case at the sides and top and 6 below, where the lamp fits.
  TV: () =>
    ground(60, 103, 34) +
    shape('M46 88h28l5 13H41z', 'slate') +
    block(10, 22, 100, 68, 6, 'dark') +
    evening(15, 27, 90, 57, 2) +
    lamp(100, 87.2, 1.2),

  // The neck runs from 82 to 100, with its ends tucked under the case above and the foot below,
  // both painted later. The screen ends at 73 and the case at 86, and the lamp is halfway between,
  // at 79.5.
  Monitor: () =>
    ground(60, 105, 26) +
    block(53, 82, 14, 18, 1, 'steel') +
    block(40, 97, 40, 7, 3.5, 'pearl') +
    block(14, 18, 92, 68, 7, 'pearl') +
    evening(20, 24, 80, 49, 3) +
    lamp(60, 79.5, 1.4),

  // The screen keeps 5 units of lid on every side, so lid and screen have to be resized together.
  // The pearl bar at 81 lies over the upper edge of the base, and the steel notch is centred on
  // it, from 50 to 70.
  Computer: () =>
    ground(60, 97, 50) +
    block(22, 24, 76, 56, 6, 'slate') +
    evening(27, 29, 66, 46, 2) +
    shape('M10 84h100l-5 9a5 5 0 0 1-4.5 3h-81a5 5 0 0 1-4.5-3z', 'white') +
    box(10, 81, 100, 5, 2.5, 'pearl') +
    box(50, 83, 20, 3, 1.5, 'steel'),

  // The slice and its glow come before the body. The slice reaches down to 50 and the body begins
  // at 44, so its last six units are hidden and it seems to stand in the slot. The lever starts at
  // 94, inside the body's right edge at 102, and is painted after it so that it sticks out by one
  // unit.
  Toaster: () =>
    ground(60, 100, 44) +
    shape('M36 50V30a8 8 0 0 1 8-8h32a8 8 0 0 1 8 8v20z', 'copper') +
    shape('M41 50V32a5 5 0 0 1 5-5h28a5 5 0 0 1 5 5v18z', 'amber', 'opacity=".75"') +
    glow(60, 48, 30) +
    block(18, 44, 84, 52, 16, 'white') +
    box(32, 48, 56, 5, 2.5, 'night') +
    block(94, 60, 9, 6, 3, 'slate') +
    ball(36, 78, 7, 'steel') +
    line('M36 78v-5', ink.raised, 2) +
    box(52, 74, 34, 3, 1.5, 'pearl') +
    box(52, 81, 24, 3, 1.5, 'pearl') +
    box(28, 95, 12, 5, 2, 'slate') +
    box(80, 95, 12, 5, 2, 'slate'),

  'Setup Box': () =>
    ground(60, 86, 50) +
    block(12, 52, 96, 30, 7, 'dark') +
    box(18, 58, 50, 18, 3, 'night') +
    `<text x="43" y="71.5" font-family="DejaVu Sans Mono" font-weight="700" font-size="12" fill="${ink.amber}" text-anchor="middle">20:15</text>` +
    ball(82, 67, 5, 'slate') +
    lamp(98, 67, 1.8, 'calm') +
    box(22, 81, 12, 4, 2, 'slate') +
    box(86, 81, 12, 4, 2, 'slate'),

  'Rice Cooker': () =>
    ground(60, 102, 40) +
    line('M50 22q-5-6 0-12M62 20q-5-6 0-12M74 22q-5-6 0-12', ink.mist, 2.5, 'opacity=".6"') +
    block(54, 27, 12, 9, 4, 'slate') +
    shape('M24 52c0-12 14-20 36-20s36 8 36 20z', 'pearl') +
    block(20, 48, 80, 9, 4.5, 'steel') +
    shape('M23 57h74l-5 34a10 10 0 0 1-10 9H38a10 10 0 0 1-10-9z', 'white') +
    block(46, 66, 28, 24, 8, 'slate') +
    lamp(60, 73, 2.4) +
    box(53, 81, 14, 3, 1.5, 'pearl') +
    block(9, 60, 12, 7, 3.5, 'slate') +
    block(99, 60, 12, 7, 3.5, 'slate'),

  // The line at 44 parts the two doors and stops one unit short of each side. The handles keep 6
  // units away from it, ending at 38 above and starting at 50 below. The text is anchored by its
  // middle at 71, the centre of the display that runs from 62 to 80, so moving one means moving
  // the other.
  Refrigerator: () =>
    ground(60, 110, 32) +
    block(30, 10, 60, 98, 8, 'white') +
    line('M31 44h58', '#8b9bb0', 1.6) +
    block(36, 24, 4, 14, 2, 'slate') +
    block(36, 50, 4, 24, 2, 'slate') +
    box(62, 20, 18, 11, 3, 'night') +
    `<text x="71" y="28.3" font-family="DejaVu Sans" font-weight="700" font-size="7.5" fill="#8fd0f5" text-anchor="middle">4°</text>` +
    box(36, 106, 10, 4, 1, 'slate') +
    box(74, 106, 10, 4, 1, 'slate'),

  'Air Conditioner': () =>
    block(8, 28, 104, 36, 10, 'white') +
    box(14, 52, 92, 6, 3, 'night') +
    shape('M14 58h92l-4 5H18z', 'pearl') +
    `<text x="95" y="45" font-family="DejaVu Sans" font-weight="700" font-size="10" fill="${ink.amber}" text-anchor="end">24°</text>` +
    box(16, 37, 34, 2.5, 1.2, 'pearl') +
    line('M32 72q-7 8 0 16t0 15M60 72q-7 8 0 16t0 15M88 72q-7 8 0 16t0 15', ink.water, 3.4, 'opacity=".85"'),

  'Iron Box': () =>
    ground(60, 98, 48) +
    shape('M12 88c4-26 26-40 52-40h30a8 8 0 0 1 8 7l5 33z', 'water') +
    shape('M34 66C44 46 58 32 78 32h16a9 9 0 0 1 9 8l2 16H92l-1-10H78c-10 0-20 9-26 20z', 'slate') +
    shape('M30 74c9-9 20-14 34-14h8v14z', '#fff', 'opacity=".25"') +
    box(8, 87, 102, 9, 4, 'steel') +
    lamp(90, 72, 2.6),

  // The hub at 60, 42 is the exact centre of the dark opening, and five blades stand 72 degrees
  // apart around it. The bars are painted after the fan so that they lie in front, at 23, 30.6 and
  // so on to 61, evenly about the hub. The water has four waves of 11 units, from 38 to 82, one
  // unit inside the glass on either side.
  Coolers: () =>
    ground(60, 110, 32) +
    block(28, 10, 64, 92, 9, 'white') +
    block(35, 18, 50, 48, 8, 'night') +
    blades(5, 60, 42, 20, 'water') +
    ball(60, 42, 4.5, 'white') +
    repeat(6, (n) => line(`M36 ${23 + n * 7.6}h48`, '#dfe8f1', 1.2, 'opacity=".35"')) +
    ball(45, 77, 5, 'steel') +
    ball(60, 77, 5, 'steel') +
    lamp(75, 77, 2.2) +
    box(37, 88, 46, 8, 3, 'glass') +
    shape('M38 92q6-3 11 0t11 0 11 0 11 0v3a2 2 0 0 1-2 1H40a2 2 0 0 1-2-1z', 'water') +
    ball(38, 105, 4.5, 'slate') +
    ball(82, 105, 4.5, 'slate'),

  'Ceiling Fans': () =>
    box(57, 8, 6, 32, 2, 'steel') +
    shape('M50 8h20l-4 8H54z', 'pearl') +
    repeat(3, (n) =>
      shape(
        [
          'M56 48C40 38 20 36 8 42c-4 2-4 9 1 11 14 5 32 4 47-1z',
          'M64 48c16-10 36-12 48-6 4 2 4 9-1 11-14 5-32 4-47-1z',
          'M55 52c-9 12-13 28-9 40 2 5 10 5 13 0 6-12 8-28 6-40z',
        ][n],
        ['pearl', 'white', 'steel'][n],
      ),
    ) +
    ball(60, 49, 13, 'white') +
    glow(60, 52, 22) +
    ball(60, 50, 6.5, 'amber'),

  'Audio System': () =>
    ground(60, 106, 46) +
    [14, 74]
      .map(
        (x) =>
          block(x, 18, 32, 86, 6, 'dark') +
          ball(x + 16, 36, 8, 'slate') +
          dot(x + 16, 36, 3, ink.mist) +
          ball(x + 16, 72, 13, 'slate') +
          ball(x + 16, 72, 8, 'night') +
          dot(x + 16, 72, 3.5, ink.mist),
      )
      .join('') +
    block(50, 66, 20, 38, 4, 'pearl') +
    box(53, 70, 14, 10, 2, 'night') +
    repeat(4, (n) => box(54.5 + n * 3.2, 78 - [3, 6, 4.5, 2][n], 2, [3, 6, 4.5, 2][n], 0.5, ink.amber)) +
    ball(60, 91, 5, 'slate'),

  // Lit, because the last argument of lightBulb is left at its default. The workflows cover in
  // covers.mjs shows this picture at 0.36 of its size.
  Lights: () => lightBulb(60, 48, 30),

  'Coffee Maker': () =>
    ground(60, 108, 36) +
    block(26, 14, 68, 92, 9, 'slate') +
    box(34, 42, 52, 48, 4, 'night') +
    block(48, 40, 24, 9, 3, 'steel') +
    glow(60, 66, 24, 'warm', 0.55) +
    line('M60 50v18', '#8a4f2a', 2.4) +
    shape('M46 66h26v12a10 10 0 0 1-10 10h-6a10 10 0 0 1-10-10z', 'white') +
    line('M72 70h4a4 4 0 0 1 0 9h-4', ink.paper, 2.6) +
    box(46, 66, 26, 3, 0, '#8a4f2a') +
    box(30, 91, 60, 9, 3, 'steel') +
    ball(42, 27, 5, 'pearl') +
    lamp(58, 27, 2.2) +
    box(68, 24, 18, 6, 3, 'night'),

  // The contents have to follow the slope of the jar. At y 42 the glass has narrowed to about 40.6
  // and 79.4, so a filling from 41 to 79 just fits; a higher filling needs a wider top edge. The
  // white streak follows the filling, so the shine crosses both, and the base is painted over the
  // jar's foot at 60.
  Grinder: () =>
    ground(60, 108, 30) +
    block(44, 12, 32, 10, 5, 'slate') +
    shape('M38 22h44l-5 38H43z', 'glass') +
    shape('M41 42h38l-2.5 18h-33z', 'copper', 'opacity=".9"') +
    line('M46 28l3 22', '#fff', 3, 'opacity=".5"') +
    line('M82 28h6a5 5 0 0 1 5 6l-2 12a5 5 0 0 1-5 4h-6', ink.mist, 4) +
    shape('M42 60h36l7 40a6 6 0 0 1-6 7H41a6 6 0 0 1-6-7z', 'white') +
    ball(60, 85, 10, 'steel') +
    line('M60 85l5-6', ink.raised, 2.6) +
    lamp(74, 100, 1.8),

  // The door leaves 5 units around the window. The glow reaches 34 units from 51, 66, beyond the
  // window on the right and below, and only the clipping keeps it off the white front. The loaf's
  // flat side at 73 rests on the shelf line at 74, so the two move together.
  Oven: () =>
    ground(60, 104, 48) +
    block(10, 24, 100, 76, 9, 'white') +
    block(18, 34, 66, 56, 6, 'dark') +
    clipped(
      box(23, 39, 56, 46, 3, '#000'),
      box(23, 39, 56, 46, 0, 'night') +
        glow(51, 66, 34) +
        line('M25 74h52', ink.mist, 1.6) +
        shape('M34 73c0-13 7-20 17-20s17 7 17 20z', 'copper') +
        line('M44 59l4 5M52 57l4 5', '#fff', 2, 'opacity=".5"'),
    ) +
    box(89, 34, 16, 10, 2, 'night') +
    box(91.5, 37.5, 11, 3, 1, ink.amber) +
    ball(97, 57, 6, 'steel') +
    ball(97, 75, 6, 'steel'),

  'Washing Machine': () =>
    ground(60, 109, 40) +
    block(20, 10, 80, 96, 9, 'white') +
    line('M21 31h78', '#9fb0c2', 1.4) +
    ball(34, 21, 5, 'steel') +
    box(44, 17, 26, 8, 3, 'night') +
    box(47, 19.5, 14, 3, 1, ink.amber) +
    lamp(86, 21, 2, 'calm') +
    ball(60, 67, 28, 'steel') +
    ball(60, 67, 22, 'night') +
    clipped(
      dot(60, 67, 21, '#000'),
      shape('M36 68q6-5 12 0t12 0 12 0 12 0v24H36z', 'water') +
        dot(52, 60, 3, '#fff', 'opacity=".7"') +
        dot(66, 62, 2, '#fff', 'opacity=".7"') +
        shape('M40 52a24 24 0 0 1 18-8l-10 40a24 24 0 0 1-12-20z', '#fff', 'opacity=".14"'),
    ),

  // The handle comes before the body, which widens downwards: at y 80 its side is near 88.4, and
  // it covers the handle's lower end at 86. The spout is hidden in the same way along its inner
  // edge. The foot is painted after the body and covers its last three units.
  Kettle: () =>
    ground(58, 106, 38) +
    line('M84 42h8a11 11 0 0 1 11 11v16a11 11 0 0 1-11 11h-6', ink.slate, 8) +
    shape('M36 34 20 44l12 16z', 'pearl') +
    shape('M36 32h46l8 60a8 8 0 0 1-8 9H34a8 8 0 0 1-8-9z', 'white') +
    shape('M36 32c0-8 10-13 23-13s23 5 23 13z', 'steel') +
    ball(59, 17, 5, 'slate') +
    block(22, 98, 74, 8, 4, 'slate') +
    box(64, 52, 8, 36, 4, 'night') +
    box(66, 62, 4, 24, 2, 'water') +
    lamp(50, 102, 1.8),

  // The pipes start at 92, behind the tank that ends at 98, so no gap shows. The dial's arc spans
  // 16 units with a radius of 9 and takes the long way over the top, which puts its centre at
  // about 60, 68.9. The needle starts at 60, 69 for that reason; another radius or span would move
  // the centre away from it.
  Geysers: () =>
    line('M46 92v20M74 92v20', ink.slate, 5) +
    dot(46, 112, 3, ink.water) +
    dot(74, 112, 3, ink.bad) +
    block(30, 10, 60, 88, 26, 'white') +
    ball(60, 68, 15, 'steel') +
    ball(60, 68, 11, 'night') +
    line('M52 73a9 9 0 1 1 16 0', ink.amber, 2.6) +
    line('M60 69l4-5', ink.paper, 2) +
    lamp(60, 40, 2.6) +
    line('M42 26q-4 6-4 16v20', '#fff', 4, 'opacity=".7"'),

  // The pearl band from 30 to 86 leaves 20 units free above and below, and the four screws sit in
  // the middle of these strips, at 20 and 96. The lever lies at the upper end of its slot, 2 units
  // from the top and 15 from the bottom.
  MCB: () =>
    ground(60, 108, 26) +
    block(34, 10, 52, 96, 7, 'white') +
    box(34, 30, 52, 56, 0, 'pearl') +
    dot(49, 20, 4, ink.slate) +
    dot(71, 20, 4, ink.slate) +
    dot(49, 96, 4, ink.slate) +
    dot(71, 96, 4, ink.slate) +
    block(46, 38, 28, 34, 4, 'night') +
    block(49, 40, 22, 17, 3, 'amber') +
    box(55, 46, 10, 2.5, 1, '#7a4a06') +
    lamp(60, 79, 2, 'calm'),

  'Focus Lights': () =>
    shape('M44 50 4 112h72l2-46z', 'beamDown') +
    block(66, 8, 38, 8, 4, 'pearl') +
    line('M85 14v16', ink.slate, 6) +
    turned(
      32,
      shape('M48 28h28a4 4 0 0 1 4 4l4 30H40l4-30a4 4 0 0 1 4-4z', 'white') +
        box(39, 60, 46, 7, 3.5, 'amber'),
      62,
      46,
    ),

  'Chandelier Lights': () =>
    line('M60 6v24', ink.mist, 3) +
    shape('M52 30h16l-4 14h-8z', 'copper') +
    line(
      'M60 44v30M60 74c-26 0-40-10-40-24M60 74c26 0 40-10 40-24M60 78c-14 0-22-8-22-20M60 78c14 0 22-8 22-20',
      '#c98a5b',
      3.4,
    ) +
    [
      [20, 46],
      [38, 54],
      [82, 54],
      [100, 46],
    ]
      .map(
        ([x, y]) =>
          glow(x, y - 12, 17) +
          block(x - 4, y - 4, 8, 8, 2, 'white') +
          shape(`M${x} ${y - 21}c6 7 5 15 0 16-5-1-6-9 0-16z`, 'amber'),
      )
      .join('') +
    ball(60, 78, 7, 'copper') +
    repeat(
      3,
      (n) =>
        line(`M${46 + n * 14} ${n === 1 ? 88 : 82}v6`, ink.mist, 1.4) +
        dot(46 + n * 14, n === 1 ? 98 : 91, 3.2, 'water'),
    ),

  'Hanging Lights': () =>
    [
      [30, 44],
      [62, 70],
      [92, 34],
    ]
      .map(
        ([x, y]) =>
          line(`M${x} 4v${y - 14}`, ink.mist, 2) +
          glow(x, y + 16, 26) +
          ball(x, y + 11, 6, 'amber') +
          shape(`M${x - 16} ${y + 10}a16 17 0 0 1 32 0z`, 'slate') +
          block(x - 4, y - 13, 8, 8, 2, 'steel'),
      )
      .join(''),

  'Wall Lights': () =>
    shape('M30 4h60L74 44H46z', 'beamUp') +
    shape('M30 116h60L74 76H46z', 'beamDown') +
    block(44, 36, 32, 48, 9, 'white') +
    box(44, 40, 32, 5, 0, 'amber') +
    box(44, 75, 32, 5, 0, 'amber'),

  'Gate Lights': () =>
    ground(60, 110, 24) +
    block(44, 74, 32, 34, 3, 'slate') +
    block(38, 68, 44, 9, 3, 'steel') +
    glow(60, 46, 40) +
    block(56, 12, 8, 8, 3, 'slate') +
    shape('M36 30 60 18l24 12z', 'dark') +
    shape('M42 30h36l-4 38H46z', 'amber') +
    line('M60 30v38M42 30l4 38M78 30l-4 38', '#465268', 3),

  // The holes are placed about the centre at 60, 60. The upper one reaches 19.5 units out and the
  // lower two about 16.7, so they stay within the steel disc of 25.
  Socket: () =>
    ground(60, 104, 36) +
    block(18, 18, 84, 84, 16, 'white') +
    ball(60, 60, 29, 'pearl') +
    ball(60, 60, 25, 'steel') +
    dot(60, 46, 5.5, ink.raised) +
    dot(49, 66, 4.2, ink.raised) +
    dot(71, 66, 4.2, ink.raised) +
    lamp(91, 29, 2.2),

  // There is no ground here, as the hood hangs. The glow comes first, so that the hood covers its
  // upper part and the light seems to fall from beneath. The hood starts at 54, two units over the
  // end of the duct, which closes the joint between them.
  Chimney: () =>
    glow(60, 92, 34, 'warm', 0.7) +
    block(42, 8, 36, 48, 5, 'pearl') +
    shape('M40 54h40l28 26v8H12v-8z', 'white') +
    block(12, 82, 96, 12, 3, 'slate') +
    box(30, 92, 24, 3.5, 1.5, 'amber') +
    box(66, 92, 24, 3.5, 1.5, 'amber') +
    ball(46, 88, 2.5, 'pearl') +
    ball(56, 88, 2.5, 'pearl') +
    ball(66, 88, 2.5, 'pearl') +
    line('M42 112q-4-5 0-9M60 114q-4-5 0-9M78 112q-4-5 0-9', ink.mist, 2.6, 'opacity=".65"'),

  // The side handles are painted last and overlap the body by one unit each, at 18 and 102. They
  // mirror each other about 60. The 'cooking/warm' picture in controls.mjs reuses this drawing, so
  // a change shows there too.
  Cooker: () =>
    ground(60, 104, 44) +
    line('M48 20q-5-6 0-12M60 18q-5-6 0-12M72 20q-5-6 0-12', ink.mist, 2.5, 'opacity=".6"') +
    block(53, 26, 14, 9, 4, 'slate') +
    shape('M18 48c0-9 18-15 42-15s42 6 42 15z', 'pearl') +
    block(14, 46, 92, 8, 4, 'steel') +
    shape('M18 54h84v26a16 16 0 0 1-16 16H34a16 16 0 0 1-16-16z', 'white') +
    block(3, 56, 16, 8, 4, 'slate') +
    block(101, 56, 16, 8, 4, 'slate') +
    shape('M60 62c10 9 13 15 9 22-3 5-15 5-18 0-3-6 1-10 3-13 1 3 3 4 4 3 2-3 1-7 2-12z', 'ember'),

  // The plate is seen at a slant, which is why the rings are flat ovals. Their fill is 'none', so
  // the colour travels in the extra attributes. The pot follows them and ends at 64, hiding the
  // back of the rings while the front, down to about 78.5, stays in view.
  Induction: () =>
    ground(60, 98, 52) +
    shape('M22 52h76l14 36H8z', 'dark') +
    shape('M8 88h104v5a4 4 0 0 1-4 4H12a4 4 0 0 1-4-4z', 'slate') +
    oval(60, 68, 30, 11, 'ember', 'opacity=".35"') +
    oval(60, 68, 29, 10.5, 'none', `stroke="${ink.ember}" stroke-width="2"`) +
    oval(60, 68, 19, 6.5, 'none', `stroke="${ink.amber}" stroke-width="2"`) +
    lamp(60, 92.5, 1.8) +
    shape('M36 34h48v22a8 8 0 0 1-8 8H44a8 8 0 0 1-8-8z', 'white') +
    block(32, 29, 56, 7, 3.5, 'steel') +
    line('M50 20q-4-5 0-10M62 20q-4-5 0-10M74 20q-4-5 0-10', ink.mist, 2.5, 'opacity=".6"') +
    block(86, 40, 22, 6, 3, 'slate'),

  /** What is switched here hasn't been told: a plug, ready for anything. */
  default: () =>
    glow(60, 60, 50, 'warm', 0.35) +
    line('M60 84v10a14 14 0 0 0 14 14h12', ink.slate, 6) +
    block(44, 14, 8, 26, 3, 'steel') +
    block(68, 14, 8, 26, 3, 'steel') +
    shape('M30 38h60v16a30 30 0 0 1-60 0z', 'white') +
    block(26, 34, 68, 10, 5, 'pearl') +
    shape('M62 48 51 63h8l-3 13 13-17h-8z', 'amber'),
};

/**
 * controls.mjs takes lightBulb from here and passes false for its last argument, so that argument
 * and its default of lit are relied on outside this module as well.
 */
export { blades, evening, lightBulb };
