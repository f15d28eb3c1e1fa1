// Pictures that fill a card or a screen, on a grid of 160 by 100 unless said otherwise, and what stands in for a
// picture that is missing.
import { appliances } from './appliances.mjs';
import { controls } from './controls.mjs';
import { devices, flame, readings } from './devices.mjs';
import { homePictures } from './notices.mjs';
import { land } from './outdoors.mjs';
import { rooms, scene } from './rooms.mjs';
import { at, ball, block, box, faint, glow, ink, line, repeat, ring, shape } from './kit.mjs';

/** Dimmed, so that words and tiles can lie on it. */
const behind = (picture) => picture + box(0, 0, 160, 100, 0, '#0d131b', 'opacity=".5"');
/**
 * The evening layer goes over the body too, so that wall and objects share the same light.
 */
const wall = (colour, body) => box(0, 0, 160, 100, 0, colour) + body + box(0, 0, 160, 100, 0, 'evening');
/**
 * Dashes of 0.1 with gaps of 5 make a row of points, one about every 5 units.
 */
const link = (d) => line(d, ink.amber, 2, 'stroke-dasharray="0.1 5"');

/**
 * Other pictures are drawn on a grid of 120 and are scaled down to fit the height of 100: the
 * clock at 0.62 takes about 74 units, from 12 to 86.
 */
export const covers = {
  'dynamic/sceneshortcut': () => behind(scene(rooms.livingroom1)),
  'dynamic/remoteshortcut': () => behind(scene(rooms.livingroom2)),
  'dynamic/switchshortcut': () =>
    behind(
      wall(
        '#3a4a60',
        glow(118, 30, 60, 'warm', 0.8) +
          at(74, 4, 0.78, devices.WALL4_UNIT()) +
          at(6, 16, 0.6, appliances['Hanging Lights']()),
      ),
    ),

  'dynamic/routines': () => land('morning', 160, 100, { horizon: 0.62, home: 0 }) + at(46, 12, 0.62, clock()),
  'dynamic/scenes': () => scene(rooms.livingroom3),
  'dynamic/workflows': () =>
    wall(
      '#2f4456',
      link('M46 50H66M94 50h20') +
        at(12, 32, 0.3, devices.SENSOR_HUB()) +
        ball(80, 50, 13, 'amber') +
        shape('M82 40l-9 12h6l-2 9 9-12h-6z', '#fff') +
        at(110, 28, 0.36, appliances.Lights()),
    ),
  'dynamic/weather': () => land('evening', 160, 100, { horizon: 0.56, home: 0.26, middle: 0.66 }),

  'workflow-triggers/temperature': () =>
    land('afternoon', 160, 100, { horizon: 0.66, home: 0 }) + at(24, 12, 0.66, readings.temp()),
  'workflow-triggers/humidity': () =>
    wall(
      '#35566b',
      repeat(26, (n) => line(`M${(n * 43) % 160} ${(n * 29) % 92}l-2 7`, '#9fd0ee', 1.2, 'opacity=".55"')) +
        at(46, 16, 0.58, readings.hum()),
    ),
  'workflow-triggers/light': () => scene(rooms.other3),
  'workflow-triggers/gas': () => wall('#46333a', glow(80, 60, 60) + flame(81, 58, 1.7)),
};

/**
 * The longer hand points straight up and the shorter, amber one about 122 degrees round, so it
 * reads four o'clock. Each of the twelve marks is the top one turned by a further 30 degrees.
 */
function clock() {
  return (
    ball(60, 60, 52, 'white') +
    ball(60, 60, 44, 'night') +
    repeat(12, (n) => `<g transform="rotate(${30 * n} 60 60)">${line('M60 22v4', ink.mist, 3)}</g>`) +
    line('M60 60V34', ink.paper, 5) +
    line('M60 60l16 10', ink.amber, 5)
  );
}

/** Making or joining a home, on a ground of its own: a grid of 160. */
export const homeCovers = Object.fromEntries(
  Object.entries(homePictures).flatMap(([name, draw]) => [
    [`${name}-bg`, () => box(0, 0, 160, 160, 0, ink.page) + draw()],
    [`${name}-bg-light`, () => box(0, 0, 160, 160, 0, '#f3f6fa') + draw()],
  ]),
);

/** Behind what a voice assistant understands: a grid of 390 by 844. */
export const voiceCovers = {
  'google-assistant-bg': () => night(195, 640, (r) => ring(195, 640, r, ink.amber, 3)),
  'alexa-bg': () =>
    night(
      195,
      640,
      (r) =>
        `<ellipse cx="195" cy="640" rx="${r}" ry="${r * 0.42}" fill="none" stroke="${ink.water}" stroke-width="3"/>`,
    ),
};
/**
 * Waves grow fainter outwards, from 0.42 to 0.10 in steps of 0.08; a seventh radius would fall
 * below zero. wave gets only the radius, so the caller has to draw around the same x and y as
 * given here. The dome at 0.7 is 84 units wide, and taking off 42 centres it.
 */
function night(x, y, wave) {
  return (
    box(0, 0, 390, 844, 0, ink.page) +
    [70, 120, 180, 250, 330].map((r, n) => faint(0.42 - n * 0.08, wave(r))).join('') +
    glow(x, y, 170, 'warm', 0.45) +
    at(x - 42, y - 42, 0.7, devices.IR_DOME())
  );
}

/**
 * The ground is ink.raised, and the picture below uses that same colour to cut into its
 * television.
 */
const frame = (body) => box(0, 0, 160, 100, 6, ink.raised) + body;
export const missing = {
  // The wide stroke in the ground's colour leaves a gap of 2.5 units on either side of the thin
  // one, which sets the bar off from the television. It has to match the fill in frame.
  unavailable: () =>
    frame(
      at(47, 18, 0.54, faint(0.7, appliances.TV())) +
        line('M52 24l56 50', ink.raised, 9) +
        line('M52 24l56 50', ink.slate, 4),
    ),
};
/**
 * Upright, on a grid of 120 by 160. The shoulders run to the lower edge and their top is at 98,
 * ten units under the head.
 */
export const noCast = () =>
  box(0, 0, 120, 160, 10, ink.raised) +
  faint(0.85, shape('M18 160v-20a42 42 0 0 1 84 0v20z', 'slate') + ball(60, 62, 26, 'steel'));

/** The streaming services, by the names that programme links give them. */
const services = {
  ozee: 'OZEE',
  zee5: 'ZEE5',
  hotstar: 'Hotstar',
  erosnow: 'Eros Now',
  sonyliv: 'SonyLIV',
  sunnxt: 'Sun NXT',
  dittotv: 'Ditto TV',
  voot: 'Voot',
  spuul: 'Spuul',
  yupptv: 'YuppTV',
  boxtv: 'BoxTV',
};
/**
 * Without a sign the title is large, at 54, with an amber bar beneath; with one it shrinks to 15
 * and moves down to 74 to make room. The title goes into the markup unchanged, so it must not
 * contain characters such as < or &.
 */
const nameTile = (title, sign = '') =>
  block(2, 2, 156, 86, 16, 'dark') +
  sign +
  `<text x="80" y="${sign ? 74 : 54}" font-family="DejaVu Sans" font-weight="700" font-size="${sign ? 15 : 26}" fill="${ink.paper}" text-anchor="middle">${title}</text>` +
  (sign ? '' : box(62, 68, 36, 4, 2, 'amber'));
/**
 * Keys stay as the links write them, while the tile shows the title: sonyliv gives SonyLIV.
 */
export const serviceTiles = Object.fromEntries(
  Object.entries(services).map(([name, title]) => [name, () => nameTile(title)]),
);

/** The channels of the simulated home. */
const channels = {
  'Morning News': readings.lux,
  'Star Cinema': controls.imdb_logo,
  'Telugu Talkies': controls.youtube_logo,
  'Match Point': () =>
    ball(60, 60, 44, 'white') +
    shape('M60 38l20 15-8 24H48l-8-24z', 'night') +
    line('M60 38V17M80 53l21-8M72 77l13 19M48 77 35 96M40 53l-21-8', ink.raised, 5),
  'Little Ones': () =>
    shape('M60 8 98 44 60 92 22 44z', 'amber') +
    line('M60 8v84M22 44h76', '#a8660c', 3) +
    line('M60 92q-12 8 0 14t0 12', ink.mist, 4),
  // The heads are painted after the stems and cover their lower ends, at 44, 88 and 92, 76.
  Raga: () =>
    line('M44 88V30l48-12v58', ink.paper, 8) + ball(33, 88, 14, 'amber') + ball(81, 76, 14, 'amber'),
};
/**
 * The name is both key and title. The sign at 0.37 is about 44 units wide, so starting at 58
 * centres it on 80, and it ends near 52, above the title.
 */
export const channelTiles = Object.fromEntries(
  Object.entries(channels).map(([name, draw]) => [name, () => nameTile(name, at(58, 8, 0.37, draw()))]),
);
