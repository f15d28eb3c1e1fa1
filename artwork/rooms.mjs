// Rooms in the evening, on a grid of 160 by 100 with the floor at 74. What stands in a room is drawn from where it
// touches the floor or hangs from.
import { appliances } from './appliances.mjs';
import { at, ball, block, box, clipped, dot, glow, line, oval, repeat, shape } from './kit.mjs';

/**
 * Drawn before the thing that stands on it. The depth stays 2.4 whatever the width, so all shadows
 * seem to lie on one flat floor.
 */
const shade = (x, y, rx) => oval(x, y, rx, 2.4, 'ground', 'opacity=".9"');

/**
 * The skyline's four steps add up to w. Its sides then drop a full h, past the lower edge, and the
 * clip cuts off the rest. body is painted last, inside the same clip and in the coordinates of the
 * room.
 */
const dusk = (x, y, w, h, body = '') =>
  clipped(
    box(x, y, w, h, 1.5, '#000'),
    box(x, y, w, h, 0, 'dusk') +
      dot(x + w * 0.74, y + h * 0.26, 2.6, '#f4ead2') +
      repeat(4, (n) =>
        dot(x + w * (0.12 + n * 0.2), y + h * (0.14 + (n % 2) * 0.16), 0.45, '#fff', 'opacity=".8"'),
      ) +
      shape(
        `M${x} ${y + h * 0.8}l${w * 0.2} ${-h * 0.16} ${w * 0.22} ${h * 0.1} ${w * 0.26} ${-h * 0.2} ${w * 0.32} ${h * 0.16}v${h}H${x}z`,
        '#1b2438',
      ) +
      body,
  );
/**
 * x and y are the upper left corner. panes - 1 bars split the width: 54 wide from 92 with 3 panes
 * puts them at 110 and 128. The sill stands out 2 on both sides.
 */
const windowFrame = (x, y, w, h, panes = 2) =>
  dusk(x, y, w, h) +
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="1.5" fill="none" stroke="#e7e2da" stroke-width="2"/>` +
  repeat(panes - 1, (n) => line(`M${x + (w / panes) * (n + 1)} ${y}v${h}`, '#e7e2da', 1.3)) +
  box(x - 2, y + h, w + 4, 2.4, 1, '#f3eee6');
/**
 * Takes the window's x, y and w, but a length of its own. For the window at 14, 16 and 34 wide,
 * the cloths hang at 6 and 48, and a length of 56 brings them down to 69, above the floor at 74.
 */
const drapes = (x, y, w, h, colour) =>
  box(x - 9, y - 4, w + 18, 1.8, 0.9, '#c9a27a') +
  [x - 8, x + w]
    .map(
      (left) =>
        box(left, y - 3, 8, h, 1, colour) +
        repeat(2, (n) => line(`M${left + 2.6 + n * 2.8} ${y - 2}v${h - 2}`, '#000', 0.7, 'opacity=".22"')),
    )
    .join('');

/**
 * The cord runs from the top edge to y, and the shade begins there and opens 7 * size lower. The
 * replace gives the arc radii that grow with size; left at 7 and 7.5, the dome would flatten at
 * smaller sizes. Glow and bulb come first so that the shade covers their upper part.
 */
const hanging = (x, y, colour = 'slate', size = 1) =>
  line(`M${x} 0V${y}`, '#9aa7b8', 0.7) +
  glow(x, y + 9 * size, 25 * size) +
  dot(x, y + 7 * size, 2.6 * size, '#fff3d8') +
  shape(
    `M${x - 7 * size} ${y + 7 * size}a7 7.5 0 0 1 ${14 * size} 0z`.replace(
      'a7 7.5',
      `a${7 * size} ${7.5 * size}`,
    ),
    colour,
  );
/**
 * y is the floor. height measures to a point inside the shade, whose top is 7 higher: at 86 with
 * height 50 the lamp ends at 29.
 */
const standing = (x, y, height = 44) =>
  shade(x, y, 6) +
  line(`M${x} ${y}V${y - height}`, '#b8c3d0', 1.2) +
  box(x - 5, y - 1.4, 10, 1.8, 0.9, '#b8c3d0') +
  glow(x, y - height + 2, 28) +
  shape(`M${x - 5} ${y - height - 7}h10l3.5 11h-17z`, '#ffdca0');
/**
 * y is the surface the lamp stands on, not the floor. A cabinet at 86 that is 14 high has its top
 * at 72, so its lamp gets 72.
 */
const tableLamp = (x, y) =>
  box(x - 2.5, y - 1.2, 5, 1.4, 0.7, 'copper') +
  line(`M${x} ${y}v-5`, '#c98a5b', 1.2) +
  glow(x, y - 8, 19) +
  shape(`M${x - 3} ${y - 12}h6l2.5 7h-11z`, '#ffdca0');
/**
 * Five leaves fan out from -48 to 48 degrees in steps of 24, and the pot drawn after them hides
 * where they meet. The shadow lies outside the scaled group, so its width is scaled by hand.
 */
const plant = (x, y, size = 1, pot = 'white') =>
  shade(x, y, 5 * size) +
  at(
    x,
    y,
    size,
    repeat(
      5,
      (n) =>
        `<g transform="rotate(${(n - 2) * 24} 0 -8)">${shape('M0-7C-4-13-3-20 0-25c3 5 4 12 0 18z', 'leaf')}</g>`,
    ) + shape('M-4.5-9h9l-1.4 9h-6.2z', pot),
  );
/**
 * The steps of the pale hills add up to the inner width, w - 2.4, and their rises and falls cancel
 * out, so the shape closes along a level lower edge.
 */
const picture = (x, y, w, h, colour) =>
  box(x, y, w, h, 0.8, '#e7dccb') +
  box(x + 1.2, y + 1.2, w - 2.4, h - 2.4, 0.4, colour) +
  shape(
    `M${x + 1.2} ${y + h - 1.2}l${w * 0.3} ${-h * 0.4} ${w * 0.2} ${h * 0.16} ${w * 0.2} ${-h * 0.24} ${w * 0.3 - 2.4} ${h * 0.48}z`,
    '#fff',
    'opacity=".35"',
  );
/**
 * x and y are the middle. The rug has no shadow and covers what is already there, so it should be
 * drawn before furniture that is to stand on it.
 */
const rug = (x, y, rx, colour) =>
  oval(x, y, rx, 5, colour) +
  oval(x, y, rx * 0.8, 3.6, 'none', 'stroke="#fff" stroke-width=".6" opacity=".3"');

/**
 * x is the left side and y the floor. Head, mattress, pillows and cover are painted in that order,
 * so the cover laps over the lower edge of the pillows. At x 74 and 56 wide, the pillows start at
 * 77 and 103 and are 24 wide.
 */
const bed = (x, y, w, { cover = '#6f8fb3', head = 'wood' } = {}) =>
  shade(x + w / 2, y, w / 2 + 4) +
  block(x - 2, y - 33, w + 4, 28, 4, head) +
  box(x, y - 16, w, 14, 2, '#efe9df') +
  [x + 3, x + w / 2 + 1].map((left) => block(left, y - 22, w / 2 - 4, 9, 3.5, '#fbf7f0')).join('') +
  shape(`M${x - 1} ${y - 12}q${w / 2} -5 ${w + 2} 0v10a2 2 0 0 1-2 2H${x + 1}a2 2 0 0 1-2-2z`, cover) +
  shape(`M${x - 1} ${y - 12}q${w / 2} -5 ${w + 2} 0v3q${-w / 2}-5 ${-w - 2} 0z`, '#fff', 'opacity=".35"') +
  box(x, y - 1, 3, 3, 0.5, '#5b3d27') +
  box(x + w - 3, y - 1, 3, 3, 0.5, '#5b3d27');
/**
 * The top lies at y - h, which is the y to give to whatever stands on it.
 */
const cabinet = (x, y, w, h, colour = 'wood', drawers = 2) =>
  shade(x + w / 2, y, w / 2 + 2) +
  block(x, y - h, w, h, 1.5, colour) +
  repeat(drawers, (n) => {
    // The drawers share h - 2 evenly. For a cabinet of height 14 on 86 with two drawers, they
    // begin at 73.5 and 79.5 and are 5 high, with 1 between them.
    const top = y - h + 1.5 + (n * (h - 2)) / drawers;
    return (
      box(x + 1.5, top, w - 3, (h - 2) / drawers - 1, 0.8, '#000', 'opacity=".12"') +
      line(`M${x + w / 2 - 1.5} ${top + (h - 2) / drawers / 2}h3`, '#f0dcc0', 0.9)
    );
  });
/**
 * The arms reach 2 beyond x and x + w, so leave room at the sides: at 62 and 62 wide, the sofa
 * covers 60 to 126. The dark film over the back comes before the seat, so the seat stays lighter
 * and seems nearer.
 */
const sofa = (x, y, w, colour = '#5f7fa3') =>
  shade(x + w / 2, y, w / 2 + 4) +
  block(x + 2, y - 22, w - 4, 17, 4, colour) +
  box(x + 2, y - 22, w - 4, 17, 4, '#000', 'opacity=".1"') +
  repeat(2, (n) => block(x + 5 + (n * (w - 10)) / 2, y - 13, (w - 10) / 2 - 0.5, 8, 2.4, colour)) +
  [x - 2, x + w - 5].map((left) => block(left, y - 17, 7, 15, 3, colour)).join('') +
  box(x, y - 4, w, 2.6, 1, '#000', 'opacity=".25"') +
  `<g transform="rotate(-12 ${x + 10} ${y - 15})">${block(x + 6, y - 19, 8, 8, 2, '#f0b866')}</g>` +
  block(x + w - 15, y - 18, 8, 8, 2, '#f1e9dc') +
  box(x + 2, y - 2, 2, 2.4, 0.4, '#5b3d27') +
  box(x + w - 4, y - 2, 2, 2.4, 0.4, '#5b3d27');
/**
 * With no colour given, undefined is passed on and the sofa's own default takes its place.
 */
const armchair = (x, y, colour) => sofa(x, y, 24, colour);
/**
 * y is the floor and the top lies 9 above it. Cup and book keep fixed distances from the middle,
 * whatever the width.
 */
const lowTable = (x, y, w) =>
  shade(x + w / 2, y, w / 2) +
  line(`M${x + 4} ${y - 7}l-2 7M${x + w - 4} ${y - 7}l2 7`, '#7c5233', 1.4) +
  block(x, y - 9, w, 2.6, 1.2, 'wood') +
  shape(`M${x + w / 2 - 2} ${y - 13}h4l-.6 4h-2.8z`, '#fbf7f0') +
  box(x + w / 2 + 6, y - 10.4, 7, 1.4, 0.4, '#b8777c');
/**
 * x is the middle, and flip mirrors about it: 1 puts the back on the left, -1 on the right, so two
 * chairs can face one table. The strokes of no length show as dots because of the round ends.
 */
const chair = (x, y, colour = '#c99668', flip = 1) =>
  `<g transform="translate(${x} ${y}) scale(${flip} 1)">` +
  line('M-4 0v-22M-4-10H5V0', colour, 1.8) +
  block(-5, -12, 11, 2.6, 1.2, colour) +
  line('M-4-19h0M-4-16h0', colour, 3) +
  box(-5.2, -23, 2.4, 11, 1, colour) +
  '</g>';
/**
 * The set is drawn on a grid of 120, which at 0.4 is 48 wide; taking off 24 centres it on the
 * cabinet.
 */
const television = (x, y, w) =>
  cabinet(x, y, w, 9, 'wood', 1) + at(x + w / 2 - 24, y - 50.5, 0.4, appliances.TV());
/**
 * y is the board the books stand on, and one place takes 2.4 of the width. Heights, gaps and
 * colours follow from n and seed, not from chance, so a room looks the same on every run.
 */
const books = (x, y, w, seed = 0) =>
  repeat(Math.floor(w / 2.4), (n) => {
    // Heights run from 6 to 9: book 1 with seed 2 gives 6 + 13 % 4 = 7.
    const h = 6 + ((n * 7 + seed * 3) % 4);
    // One place in six stays empty; with seed 2 the first gap is at n = 3.
    return (n + seed) % 6 === 5
      ? ''
      : box(
          x + n * 2.4,
          y - h,
          2,
          h,
          0.3,
          ['#c9776d', '#e0a458', '#6f9aa8', '#efe5d2', '#7d8f69'][(n * 3 + seed) % 5],
        );
  });
const bookcase = (x, y, w, h, rows = 4) =>
  shade(x + w / 2, y, w / 2 + 2) +
  block(x, y - h, w, h, 1.5, 'wood') +
  repeat(rows, (n) => {
    // Rows share h - 2. A case 66 high with 5 rows has one every 12.8, and 10.8 of that is open,
    // enough for the tallest book at 9.
    const top = y - h + 2 + (n * (h - 2)) / rows;
    const tall = (h - 2) / rows - 2;
    // The seed changes with the row and with the width, so neighbouring rows are not filled alike.
    return box(x + 2, top, w - 4, tall, 0.4, '#3b2a1f') + books(x + 3, top + tall, w - 7, n + w);
  });
/**
 * y is the upper face of the board. Books take 45 percent from the left: a board of 36 gives them
 * 16.2, so 6 places, one of them a gap. The small plant stands near the right end.
 */
const shelf = (x, y, w) =>
  box(x, y, w, 1.6, 0.6, 'wood') + books(x + 2, y, w * 0.45, 2) + plant(x + w - 5, y, 0.4);
/**
 * x is the left side and y the floor. The handles stay beside the seam at half the height,
 * whatever the size.
 */
const wardrobe = (x, y, w, h, colour) =>
  shade(x + w / 2, y, w / 2 + 2) +
  block(x, y - h, w, h, 1.5, colour) +
  line(`M${x + w / 2} ${y - h + 2}V${y - 2}`, '#000', 0.6, 'opacity=".35"') +
  line(`M${x + w / 2 - 2} ${y - h / 2}v-4M${x + w / 2 + 2} ${y - h / 2}v-4`, '#f0dcc0', 0.9);

/**
 * y is the foot and the worktop's upper face lies at y - 24.5, the y for things that stand on it:
 * a counter at 84 takes a plant at 59.5. The worktop stands out 1 on both sides.
 */
const counter = (x, y, w, colour, top = '#efe8dc') =>
  block(x, y - 22, w, 22, 1, colour) +
  box(x, y - 2.5, w, 2.5, 0, '#000', 'opacity=".3"') +
  repeat(Math.round(w / 18), (n) => {
    // Dividing by the rounded count makes the doors fill w exactly: 124 wide gives 7 doors of
    // about 17.7, not 18.
    const step = w / Math.round(w / 18);
    return (
      box(x + n * step + 1, y - 20, step - 2, 16, 0.8, '#fff', 'opacity=".08"') +
      line(`M${x + n * step + step / 2 - 2} ${y - 17.5}h4`, '#f0dcc0', 0.9)
    );
  }) +
  box(x - 1, y - 24.5, w + 2, 3, 0.8, top);
/**
 * These hang, so y is their upper edge. The strip of light and its glow fall below them; a counter
 * drawn later covers the part of the glow that reaches it.
 */
const cupboards = (x, y, w, h, colour) =>
  repeat(Math.round(w / 16), (n) => {
    // Rounded as in counter: 50 wide gives 3 doors of about 16.7.
    const step = w / Math.round(w / 16);
    return (
      block(x + n * step + 0.4, y, step - 0.8, h, 1, colour) +
      line(`M${x + n * step + step - 3} ${y + h - 5}v3`, '#f0dcc0', 0.9)
    );
  }) +
  box(x, y + h, w, 1, 0, '#ffcf85') +
  glow(x + w / 2, y + h + 5, w * 0.42, 'warm', 0.75);
/**
 * y is where the duct from the top edge meets the hood. The hood is 20 wide from x and ends at y +
 * 11, so the cooker goes below that.
 */
const cookerHood = (x, y) =>
  block(x + 6, 0, 8, y, 0.5, 'pearl') +
  shape(`M${x + 5} ${y}h10l5 9H${x}z`, 'white') +
  box(x, y + 9, 20, 2, 0.6, 'steel') +
  glow(x + 10, y + 14, 14, 'warm', 0.7);
/**
 * x and y are the upper left corner, not the foot, and size is the width that the appliance's grid
 * of 120 takes up in the room. name must be a key of appliances, or the call throws.
 */
const small = (name, x, y, size) =>
  `<g transform="translate(${x} ${y}) scale(${size / 120})">${appliances[name]()}</g>`;
/**
 * x is the middle and y the floor; the seat's upper face is 16 above it.
 */
const stool = (x, y, colour) =>
  shade(x, y, 4) +
  line(`M${x - 2.5} ${y}l1-14M${x + 2.5} ${y}l-1-14M${x - 2} ${y - 5}h4`, '#c9b49a', 1.1) +
  block(x - 4, y - 16, 8, 3, 1.5, colour);

/**
 * The foam is spread from x + 8 to x + w - 8 in five equal steps, with every second bubble 1.6
 * higher. It comes after the rim so that it seems to rise over it.
 */
const bath = (x, y, w) =>
  shade(x + w / 2, y, w / 2) +
  shape(`M${x} ${y - 18}h${w}l-3 13a5 5 0 0 1-5 4H${x + 8}a5 5 0 0 1-5-4z`, 'white') +
  block(x - 2, y - 20, w + 4, 3.4, 1.7, 'white') +
  repeat(6, (n) => dot(x + 8 + n * ((w - 16) / 5), y - 20 - (n % 2) * 1.6, 2.8, '#fff', 'opacity=".9"')) +
  line(`M${x + w - 6} ${y - 20}v-9q0-3-4-3t-4 3`, '#cdb27a', 1.5);
/**
 * Tap and bowl sit over the middle, x + w / 2. A basin at 104 and 40 wide therefore goes with a
 * mirror at 124.
 */
const basin = (x, y, w, colour) =>
  cabinet(x, y, w, 15, colour, 2) +
  box(x - 1, y - 17, w + 2, 2.4, 0.8, '#f5f1ea') +
  shape(`M${x + w / 2 - 8} ${y - 22}h16q-1 5-5 5h-6q-4 0-5-5z`, 'white') +
  line(`M${x + w / 2} ${y - 22}v-5q3-2 4 1`, '#cdb27a', 1.3);
/**
 * x and y are the middle. The glass is 1.3 smaller than the bright disc under it, and what remains
 * is the lit rim. The minus in the gleam's path is written before the number, so r has to be
 * positive.
 */
const mirror = (x, y, r) =>
  glow(x, y, r * 2.1, 'warm', 0.9) +
  dot(x, y, r, '#ffe0a8') +
  dot(x, y, r - 1.3, 'glassy') +
  line(`M${x - r * 0.4} ${y + r * 0.4}l${r * 0.7}-${r * 0.9}`, '#fff', 1.2, 'opacity=".5"');
/**
 * x is the left side, y the floor and h goes up. Head and water are measured from the top right:
 * at 8, 88 with 44 by 72, the head spans 36 to 45 at 25, and the water falls from 29 to 49.
 */
const shower = (x, y, w, h) =>
  box(x, y - h, w, h, 0.6, '#cfe8f4', 'opacity=".18"') +
  line(`M${x} ${y}v${-h}h${w}`, '#dfe8ee', 1) +
  line(`M${x + w - 4} ${y - h + 2}v8h-7`, '#cdb27a', 1.3) +
  box(x + w - 16, y - h + 9, 9, 1.8, 0.9, '#cdb27a') +
  repeat(5, (n) =>
    line(
      `M${x + w - 15 + n * 1.8} ${y - h + 13}l-1 20`,
      '#cfe8f4',
      0.6,
      'opacity=".7" stroke-dasharray="2 2"',
    ),
  );
/**
 * y is the rail, and the cloth hangs 14 down from it.
 */
const towel = (x, y, colour) =>
  line(`M${x - 1} ${y}h10`, '#cdb27a', 1) +
  block(x, y, 8, 14, 0.8, colour) +
  box(x, y + 10, 8, 1.2, 0, '#fff', 'opacity=".5"');
const toilet = (x, y) =>
  shade(x + 6, y, 8) +
  block(x, y - 22, 5, 13, 1.2, 'white') +
  shape(`M${x + 2} ${y - 11}h14q0 7-6 8l1 3h-8z`, 'white') +
  box(x + 2, y - 12.5, 14.5, 2, 1, '#fff');

/**
 * The top lies 21 above the floor. Plates are laid 10 in from either end, so a table of 74 from 46
 * has them at 56 and 110. Draw chairs first if the table is to stand in front of them.
 */
const diningTable = (x, y, w) =>
  shade(x + w / 2, y, w / 2) +
  line(`M${x + 6} ${y - 18}V${y}M${x + w - 6} ${y - 18}V${y}`, '#7c5233', 2.2) +
  block(x, y - 21, w, 3.4, 1.4, 'wood') +
  oval(x + w / 2, y - 22, 6, 1.6, '#f5efe4') +
  ball(x + w / 2 - 2, y - 24, 2, '#e0a458') +
  ball(x + w / 2 + 2, y - 24, 2, '#c9776d') +
  [x + 10, x + w - 10].map((spot) => oval(spot, y - 21.5, 4, 1, '#f5efe4')).join('');
/**
 * Shares the dining table's height: a desk at 86 has its top at 65, the y for a lamp on it. The
 * monitor is 26 wide and moved by 13 to the middle.
 */
const desk = (x, y, w) =>
  shade(x + w / 2, y, w / 2) +
  line(`M${x + 3} ${y - 19}V${y}M${x + w - 3} ${y - 19}V${y}`, '#7c5233', 1.8) +
  block(x, y - 21, w, 2.8, 1.2, 'wood') +
  small('Monitor', x + w / 2 - 13, y - 44.5, 26);

const leaves = (x, y, size) => plant(x, y, size, 'copper');
/**
 * x and y are the middle of the lit body, which hangs free on the wall without a cord.
 */
const lantern = (x, y) =>
  glow(x, y, 26) +
  box(x - 2.5, y - 4, 5, 8, 1, '#ffd78f') +
  shape(`M${x - 4} ${y - 4}l4-4 4 4z`, '#2b3442') +
  box(x - 3.5, y + 4, 7, 1.6, 0.6, '#2b3442');
/**
 * x is the left edge of the door itself and y its foot. The frame goes 2 further to both sides and
 * above, so a door at 68 covers 66 to 92.
 */
const frontDoor = (x, y, colour) =>
  box(x - 2, y - 50, 26, 50, 1, '#efe6d8') +
  block(x, y - 48, 22, 48, 1, colour) +
  box(x + 4, y - 43, 14, 13, 1, '#ffd78f') +
  line(`M${x + 11} ${y - 43}v13M${x + 4} ${y - 36.5}h14`, '#7c5233', 0.9) +
  box(x + 4, y - 25, 14, 19, 1, '#000', 'opacity=".14"') +
  dot(x + 18.5, y - 24, 1.2, '#f0dcc0');
const bench = (x, y, w) =>
  shade(x + w / 2, y, w / 2) +
  line(`M${x + 3} ${y}v-10M${x + w - 3} ${y}v-10`, '#7c5233', 1.8) +
  repeat(3, (n) => box(x, y - 23 + n * 4, w, 2.4, 0.8, '#b98055')) +
  block(x, y - 11, w, 2.8, 1, 'wood');

/**
 * y is 3 below the upper tip, so the star lies about its point and not under it.
 */
const star = (x, y) =>
  shape(
    `M${x} ${y - 3}l1.1 2.1 2.3.4-1.7 1.6.4 2.4-2.1-1.1-2.1 1.1.4-2.4-1.7-1.6 2.3-.4z`,
    '#ffe0a8',
    'opacity=".8"',
  );
/**
 * The floor fills 74 to 100. Steps of 37 taken modulo 160 scatter the joints without repeating in
 * 14: n = 5 gives 25 + 4 = 29, in the second row. A joint is 5.5 long and ends on the line below
 * it. The pale strip at 72.5 hides the seam with the wall.
 */
const boards = (colour) =>
  box(0, 74, 160, 26, 0, colour) +
  repeat(4, (n) => line(`M0 ${79 + n * 6}h160`, '#000', 0.5, 'opacity=".18"')) +
  repeat(14, (n) =>
    line(`M${((n * 37) % 160) + 4} ${73.5 + (n % 4) * 6}v5.5`, '#000', 0.5, 'opacity=".18"'),
  ) +
  box(0, 72.5, 160, 2, 0, '#fff', 'opacity=".16"');
/**
 * Joints stand 11 apart at the wall and 20 apart at the front edge, fanning out from 80, and the
 * rows grow from 7 to 9 to 10 deep, so the floor seems to come nearer.
 */
const tiles = (colour) =>
  box(0, 74, 160, 26, 0, colour) +
  repeat(15, (n) => line(`M${80 + (n - 7) * 11} 74L${80 + (n - 7) * 20} 100`, '#000', 0.5, 'opacity=".16"')) +
  line('M0 81h160M0 90h160', '#000', 0.5, 'opacity=".16"') +
  box(0, 72.5, 160, 2, 0, '#fff', 'opacity=".16"');
/**
 * Lines run from 30 down to the floor at 74. 17 uprights, 10 apart, reach both edges of the room.
 * Call it before the things that hang on the wall, or the lines cross them.
 */
const wallTiles = (colour) =>
  repeat(5, (n) => line(`M0 ${30 + n * 9}h160`, colour, 0.5, 'opacity=".3"')) +
  repeat(17, (n) => line(`M${n * 10} 30v44`, colour, 0.5, 'opacity=".3"'));

/** Each room: the colour of its wall, its floor and what is painted on the wall, then what stands in it. */
export const rooms = {
  bedroom1: [
    '#34496a',
    boards('#8a6545'),
    () =>
      windowFrame(14, 16, 34, 32) +
      drapes(14, 16, 34, 56, '#8fa9c9') +
      picture(98, 14, 14, 16, '#e0a458') +
      picture(115, 18, 11, 12, '#6f9aa8') +
      rug(100, 93, 46, '#c9b7a2') +
      cabinet(56, 86, 13, 14) +
      tableLamp(62, 72) +
      bed(74, 88, 56, { cover: '#e0a458' }) +
      cabinet(136, 86, 13, 14) +
      tableLamp(142, 72),
  ],
  bedroom2: [
    '#5b4257',
    boards('#7a563f'),
    () =>
      hanging(22, 22, 'copper') +
      hanging(110, 22, 'copper') +
      picture(44, 12, 42, 16, '#b8777c') +
      rug(66, 94, 50, '#e2cfc3') +
      bed(32, 89, 68, { cover: '#b8777c', head: '#8d5c63' }) +
      cabinet(15, 86, 13, 12, 'white') +
      wardrobe(122, 86, 32, 62, '#cbb5ad'),
  ],
  bedroom3: [
    '#2f5753',
    boards('#96704d'),
    () =>
      windowFrame(92, 14, 54, 34, 3) +
      repeat(
        9,
        (n) =>
          line(`M${10 + n * 8} 8q2 4 4 0`, '#fff', 0.4, 'opacity=".5"') + dot(12 + n * 8, 11, 1, '#ffe0a8'),
      ) +
      glow(46, 12, 30, 'warm', 0.4) +
      shelf(18, 34, 36) +
      bed(12, 88, 46, { cover: '#7cc59a', head: 'wood' }) +
      standing(76, 88, 42) +
      armchair(94, 88, '#d8a05a') +
      leaves(138, 88, 1.35),
  ],
  bedroom4: [
    '#46598c',
    boards('#a98561'),
    () =>
      repeat(7, (n) => star(18 + n * 20, 14 + (n % 3) * 9)) +
      windowFrame(112, 20, 32, 28) +
      rug(58, 94, 38, '#e58f7b') +
      bed(16, 86, 44, { cover: '#f0b866', head: 'white' }) +
      cabinet(66, 86, 16, 16, 'white', 3) +
      tableLamp(74, 70) +
      shade(104, 90, 8) +
      ball(101, 86, 4, '#e58f7b') +
      block(106, 82, 7, 7, 1, '#7cc59a') +
      block(108, 76, 6, 6, 1, '#f0b866') +
      bookcase(122, 86, 26, 32, 3),
  ],

  livingroom1: [
    '#4d4338',
    boards('#84603f'),
    () =>
      windowFrame(14, 12, 44, 38, 2) +
      drapes(14, 12, 44, 60, '#d8c3a5') +
      picture(80, 12, 24, 18, '#6f9aa8') +
      rug(88, 94, 52, '#d9cbb8') +
      sofa(62, 84, 62, '#7d8f69') +
      standing(142, 86, 50) +
      lowTable(78, 95, 32) +
      leaves(10, 90, 1.2),
  ],
  livingroom2: [
    '#2f4a63',
    boards('#7c5f4a'),
    () =>
      box(44, 10, 72, 64, 0, '#3b5a77') +
      repeat(9, (n) => line(`M${50 + n * 8} 10v64`, '#000', 0.6, 'opacity=".2"')) +
      television(50, 82, 60) +
      hanging(18, 26, 'white', 0.9) +
      bookcase(122, 84, 30, 58, 5) +
      armchair(8, 92, '#e0a458') +
      rug(80, 95, 36, '#c4cfda'),
  ],
  livingroom3: [
    '#6b4a3f',
    boards('#9a7350'),
    () =>
      box(66, 8, 32, 66, 0, '#8b5f4e') +
      box(60, 44, 44, 3.5, 0.6, '#e9dccb') +
      box(70, 52, 24, 22, 1, '#1f1512') +
      glow(82, 68, 30) +
      shape('M82 56c6 6 8 9 5 14-2 3-8 3-10 0-2-4 0-6 2-8 1 2 2 2 2 1 1-2 0-4 1-7z', 'ember') +
      line('M73 72h18', '#7c5233', 3) +
      picture(72, 16, 20, 22, '#e0a458') +
      books(64, 44, 9, 3) +
      sofa(6, 90, 46, '#b65f4d') +
      armchair(114, 90, '#e9dccb') +
      plant(148, 84, 1.3) +
      rug(82, 94, 26, '#efe0c8'),
  ],

  kitchen1: [
    '#47645e',
    tiles('#b9aa96'),
    () =>
      cupboards(6, 8, 50, 20, '#e9e2d5') +
      cupboards(92, 8, 34, 20, '#e9e2d5') +
      cookerHood(64, 18) +
      counter(4, 84, 124, '#6f9a8c') +
      box(66, 60, 18, 1.6, 0.5, '#1b222b') +
      `<g transform="translate(64 42) scale(.17)">${appliances.Cooker()}</g>` +
      small('Toaster', 98, 46, 17) +
      plant(18, 59.5, 0.55) +
      `<g transform="translate(118 22) scale(.55)">${appliances.Refrigerator()}</g>`,
  ],
  kitchen2: [
    '#38445c',
    boards('#8a6748'),
    () =>
      windowFrame(50, 12, 40, 26, 2) +
      shelf(8, 22, 32) +
      shelf(8, 38, 32) +
      counter(4, 78, 118, '#2d6079', '#d6a271') +
      box(56, 50, 26, 4, 1.5, '#c8d2dc') +
      line('M69 51v-7q4-3 5 1', '#cdb27a', 1.4) +
      small('Coffee Maker', 92, 35, 20) +
      wardrobe(126, 80, 30, 66, '#2d6079') +
      small('Oven', 127, 32, 28) +
      hanging(40, 18, 'copper', 0.8) +
      hanging(100, 18, 'copper', 0.8) +
      block(30, 72, 88, 26, 1.5, '#d9c8b0') +
      box(26, 69, 96, 4, 1, 'wood') +
      oval(60, 68.5, 8, 1.8, '#f5efe4') +
      ball(57, 66, 2.6, '#e0a458') +
      ball(62, 66, 2.6, '#c9776d'),
  ],
  kitchen3: [
    '#7a5143',
    tiles('#cdb79c'),
    () =>
      wallTiles('#f6e7d2') +
      cupboards(84, 6, 68, 18, '#f1e7d6') +
      counter(80, 82, 76, '#c9776d') +
      small('Kettle', 90, 42, 17) +
      small('Grinder', 130, 41, 18) +
      `<g transform="translate(108 45) scale(.13)">${appliances.Cooker()}</g>` +
      windowFrame(16, 12, 38, 28) +
      hanging(36, 30, 'good', 0.9) +
      diningTable(14, 92, 46) +
      stool(20, 97, '#7cc59a') +
      stool(54, 97, '#7cc59a'),
  ],

  bathroom1: [
    '#3d6d7c',
    tiles('#c9d3d6'),
    () =>
      wallTiles('#d6ebf2') +
      windowFrame(14, 14, 28, 22) +
      bath(10, 88, 62) +
      towel(82, 38, '#f0b866') +
      mirror(124, 30, 12) +
      basin(104, 86, 40, 'wood') +
      plant(96, 88, 0.9),
  ],
  bathroom2: [
    '#54496b',
    tiles('#a79fb5'),
    () =>
      wallTiles('#e2d8f2') +
      shower(8, 88, 44, 72) +
      plant(62, 88, 1.1) +
      mirror(98, 30, 13) +
      basin(76, 86, 44, 'white') +
      towel(126, 36, '#e9b7b4') +
      toilet(134, 88),
  ],
  bathroom3: [
    '#3f5a48',
    boards('#8d6a4b'),
    () =>
      shelf(96, 30, 40) +
      hanging(44, 12, 'copper', 0.85) +
      bath(14, 90, 66) +
      repeat(
        3,
        (n) =>
          box(100 + n * 5, 78 - n * 2, 3, 8 + n * 2, 0.5, '#f5efe4') +
          glow(101.5 + n * 5, 76 - n * 2, 8) +
          oval(101.5 + n * 5, 76 - n * 2, 0.9, 1.8, '#ffd78f'),
      ) +
      stool(107, 101, 'wood') +
      leaves(134, 88, 1.6) +
      towel(118, 44, '#efe8dc'),
  ],

  diningroom1: [
    '#5a4136',
    boards('#7d573c'),
    () =>
      picture(14, 14, 24, 20, '#7d8f69') +
      windowFrame(112, 12, 34, 34) +
      hanging(60, 18, 'slate', 0.95) +
      hanging(84, 14, 'slate', 0.95) +
      hanging(108, 18, 'slate', 0.95) +
      rug(82, 94, 56, '#cdb79c') +
      chair(40, 92) +
      chair(126, 92, '#c99668', -1) +
      diningTable(46, 94, 74) +
      cabinet(6, 84, 24, 22, 'wood', 2) +
      plant(18, 62, 0.7),
  ],
  diningroom2: [
    '#35566b',
    tiles('#b4a58f'),
    () =>
      windowFrame(20, 10, 120, 40, 5) +
      hanging(80, 12, 'white', 1.4) +
      chair(46, 92, '#f1e9dc') +
      chair(114, 92, '#f1e9dc', -1) +
      diningTable(50, 95, 60) +
      leaves(14, 88, 1.3) +
      leaves(148, 88, 1.3),
  ],

  porch1: [
    '#3b4659',
    boards('#86654a'),
    () =>
      repeat(8, (n) => line(`M0 ${8 + n * 8.5}h160`, '#000', 0.6, 'opacity=".25"')) +
      frontDoor(68, 82, '#2f7d74') +
      lantern(56, 38) +
      lantern(104, 38) +
      box(62, 82, 34, 3, 0.5, '#d9cbb8') +
      bench(114, 88, 38) +
      leaves(52, 90, 1.1) +
      windowFrame(12, 24, 30, 28) +
      glow(27, 38, 30, 'warm', 0.5) +
      plant(14, 92, 1.2, 'copper'),
  ],

  other1: [
    '#43554a',
    boards('#8f6c4c'),
    () =>
      windowFrame(10, 12, 30, 32) +
      desk(48, 86, 58) +
      tableLamp(98, 65) +
      chair(76, 94, '#e0a458') +
      bookcase(116, 86, 36, 66, 5) +
      plant(20, 88, 1.2),
  ],
  other2: [
    '#4a5b73',
    tiles('#b8bfc9'),
    () =>
      cupboards(10, 8, 66, 20, '#dfe6ee') +
      shade(60, 86, 52) +
      `<g transform="translate(4 38) scale(.42)">${appliances['Washing Machine']()}</g><g transform="translate(42 38) scale(.42)">${appliances['Washing Machine']()}</g>` +
      line('M92 22h60', '#c9b49a', 1.2) +
      [
        ['#e0a458', 98],
        ['#f1e9dc', 112],
        ['#7cc59a', 126],
        ['#e58f7b', 140],
      ]
        .map(([colour, x]) => shape(`M${x} 24l4-1 4 1 3 5-3 1.5V44h-8V30.5L${x - 3} 29z`, colour))
        .join('') +
      shape('M98 70h30l-3 17h-24z', 'wood') +
      shape('M99 70q6-7 14-5t14 5z', '#f1e9dc'),
  ],
  other3: [
    '#5f4a3b',
    boards('#a47e58'),
    () =>
      windowFrame(96, 12, 52, 36, 3) +
      standing(24, 86, 52) +
      armchair(32, 90, '#6f9aa8') +
      lowTable(64, 94, 22) +
      block(98, 68, 46, 17, 2, 'dark') +
      box(100, 62, 42, 8, 1, 'night') +
      repeat(14, (n) => box(101 + n * 2.9, 66, 2.5, 5, 0.3, '#f6f1e8')) +
      line('M102 85v5M140 85v5', '#2b3442', 2.2) +
      picture(52, 14, 28, 22, '#c9776d'),
  ],
};

/**
 * The order makes the light: the dark film lies over the wall alone, since the floor comes after
 * it, and the last box darkens the corners of everything. furniture is called here, while wall and
 * floor were ready when the module loaded.
 */
export const scene = ([wall, floor, furniture]) =>
  box(0, 0, 160, 100, 0, wall) +
  box(0, 0, 160, 74, 0, '#0b1018', 'opacity=".12"') +
  floor +
  furniture() +
  box(0, 0, 160, 100, 0, 'evening');
/** A corner of a room without its walls, on a grid of 100 by 80. */
export const corners = {
  // The cabinet's top is 74 - 16 = 58, which is the lamp's y; move one and the other must follow.
  bedroom1: () =>
    cabinet(8, 74, 14, 16) +
    tableLamp(15, 58) +
    bed(28, 76, 62, { cover: '#e0a458' }) +
    picture(44, 14, 30, 20, '#6f9aa8'),
  // The lamps hang 36 to either side of 50, the middle of the bed and of the grid.
  bedroom2: () =>
    hanging(14, 20, 'copper', 0.9) +
    hanging(86, 20, 'copper', 0.9) +
    bed(20, 76, 60, { cover: '#b8777c', head: '#8d5c63' }),
  bedroom3: () =>
    windowFrame(36, 6, 34, 28) + bed(8, 76, 54, { cover: '#7cc59a' }) + plant(82, 76, 1.5, 'copper'),
  bedroom4: () =>
    bed(8, 76, 46, { cover: '#f0b866', head: 'white' }) +
    bookcase(66, 76, 26, 44, 4) +
    repeat(3, (n) => star(18 + n * 16, 14 + (n % 2) * 8)),
  // The cupboards leave 36 to 64 free, and the hood stands at 40 to 60 in that gap. The plant's
  // 51.5 is the worktop, 76 - 24.5. The two appliances are drawn after the counter, or it would
  // cover their lower part.
  kitchen1: () =>
    cupboards(4, 8, 32, 17, '#e9e2d5') +
    cupboards(64, 8, 32, 17, '#e9e2d5') +
    cookerHood(40, 16) +
    counter(4, 76, 92, '#6f9a8c') +
    at(39, 34, 0.18, appliances.Cooker()) +
    at(70, 37, 0.15, appliances.Toaster()) +
    plant(16, 51.5, 0.6),
  bathroom1: () => mirror(26, 22, 11) + towel(66, 20, '#f0b866') + bath(10, 76, 62) + plant(86, 76, 1.2),
  // The mirror's 50 is the middle of the basin, 22 + 56 / 2.
  bathroom2: () =>
    mirror(50, 22, 15) + basin(22, 76, 56, 'wood') + plant(88, 76, 0.8) + towel(8, 34, '#e9b7b4'),
  // The feet stand at 72, 74 and 79, drawn in that order, so the table comes out nearest.
  livingroom1: () =>
    picture(30, 12, 28, 20, '#6f9aa8') +
    sofa(12, 72, 60, '#7d8f69') +
    standing(86, 74, 50) +
    lowTable(30, 79, 28),
  livingroom2: () => television(14, 76, 72) + plant(93, 76, 1.1),
  // The right chair is mirrored to face the table, which is drawn last and spans 16 to 84.
  diningroom1: () =>
    hanging(34, 12, 'slate') +
    hanging(66, 12, 'slate') +
    chair(10, 76) +
    chair(90, 76, '#c99668', -1) +
    diningTable(16, 77, 68),
  // The door covers 39 to 61, so its middle is 50, and the lanterns, the step and the plants are
  // set evenly about it.
  porch1: () =>
    lantern(24, 30) +
    lantern(76, 30) +
    frontDoor(39, 74, '#2f7d74') +
    box(32, 74, 36, 3, 0.5, '#d9cbb8') +
    plant(20, 77, 1.3, 'copper') +
    plant(80, 77, 1.3, 'copper'),
  porch2: () =>
    lantern(50, 24) + bench(18, 76, 64) + plant(8, 76, 1.1, 'copper') + plant(92, 76, 1.1, 'copper'),
  // The lamp's 53 is the desk's top, 74 - 21. The chair stands lower, at 79, and is drawn after
  // the desk to be in front of it.
  other1: () => desk(14, 74, 66) + tableLamp(72, 53) + chair(44, 79, '#e0a458') + shelf(22, 16, 40),
  other2: () => bookcase(8, 76, 36, 62, 5) + armchair(54, 76, '#6f9aa8') + standing(92, 76, 46),
};
