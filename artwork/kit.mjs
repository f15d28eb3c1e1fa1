// What all pictures are made of: a few materials lit from the upper left, and one warm light.
export const ink = {
  page: '#11151b',
  surface: '#1a2028',
  raised: '#232b35',
  line: '#3a4654',
  slate: '#66758a',
  mist: '#a9b8ca',
  paper: '#eef3f8',
  amber: '#ffb340',
  ember: '#ff8a3c',
  good: '#4cc38a',
  bad: '#ff6b5e',
  water: '#6cb8ea',
};

/**
 * from and to enter the attribute as they stand. The values of glass and the two beams close the
 * quote themselves and add a stop-opacity, so escaping them here would break those materials.
 */
const fade = (id, from, to, turn = 'x2=".6" y2="1"') =>
  `<linearGradient id="${id}" x1="0" y1="0" ${turn}><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`;
const halo = (id, colour) =>
  `<radialGradient id="${id}"><stop stop-color="${colour}" stop-opacity=".85"/><stop offset=".35" stop-color="${colour}" stop-opacity=".38"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>`;

/**
 * The ids are the names that paint turns into references. A new id must not begin with none or
 * rgb, since paint would pass it on as a plain colour.
 */
const materials = [
  fade('white', '#fbfdff', '#c3cfdd'),
  fade('pearl', '#dbe4ee', '#93a4b8'),
  fade('steel', '#b4c2d2', '#6f8095'),
  fade('slate', '#73839a', '#46546a'),
  fade('dark', '#4a586c', '#293341'),
  fade('night', '#2f3b4b', '#161c25'),
  fade('screen', '#35557a', '#1b2a40'),
  fade('dusk', '#26335c', '#e08a5a', 'x2="0" y2="1"'),
  fade('raisedKey', '#3d4a5c', '#202935'),
  fade('pressedKey', '#151b23', '#2b3645'),
  fade('skin', '#f4c9a8', '#d69a74'),
  `<radialGradient id="wheel"><stop stop-color="#fff"/><stop offset=".25" stop-color="#fff" stop-opacity=".85"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>`,
  fade('glassy', '#a9c3cf', '#52707f'),
  // Evening gathers in the corners of a room.
  `<radialGradient id="evening" cy=".45" r=".75"><stop offset=".45" stop-color="#0b1018" stop-opacity="0"/><stop offset="1" stop-color="#0b1018" stop-opacity=".5"/></radialGradient>`,
  fade('amber', '#ffd78f', '#ffa22c'),
  fade('ember', '#ffb067', '#f0632f'),
  fade('copper', '#eeb38a', '#b46a42'),
  fade('wood', '#d6a271', '#9a6840'),
  fade('water', '#a6dbf8', '#4a9bd6'),
  fade('good', '#86e0b1', '#33a571'),
  fade('bad', '#ff9d8f', '#ec4d44'),
  fade('leaf', '#7cc59a', '#3a7f62'),
  fade('rose', '#e9b7b4', '#b8777c'),
  fade('beamDown', '#ffc45e" stop-opacity=".75', '#ffb340" stop-opacity="0', 'x2="0" y2="1"'),
  fade('beamUp', '#ffb340" stop-opacity="0', '#ffc45e" stop-opacity=".75', 'x2="0" y2="1"'),
  fade('glass', '#d9f0ff" stop-opacity=".75', '#7fb4d8" stop-opacity=".35'),
  // The edge that gives a flat shape its depth: light above, shade below.
  `<linearGradient id="edge" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#fff" stop-opacity=".65"/><stop offset=".3" stop-color="#fff" stop-opacity=".08"/><stop offset=".7" stop-color="#0a1018" stop-opacity="0"/><stop offset="1" stop-color="#0a1018" stop-opacity=".3"/></linearGradient>`,
  halo('warm', '#ffb648'),
  halo('cool', '#79c4f2'),
  halo('alarm', '#ff6b5e'),
  halo('calm', '#4cc38a'),
  halo('moon', '#dfe9f5'),
  halo('ground', '#05080c'),
].join('');

/**
 * size is the width in pixels and the height follows: 160 by 100 at 640 gives 640 by 400.
 * render.mjs takes the first width and height pair in the text for its page, so the two must stay
 * side by side, in this order, on the svg tag.
 */
export const drawing = (width, height, body, size = width) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${(size * height) / width}" viewBox="0 0 ${width} ${height}"><defs>${materials}</defs>${body}</svg>`;

/**
 * Tells a colour from a material: #fff and none stay as they are, amber becomes url(#amber). A CSS
 * name such as red would be looked up as a material and not be found.
 */
const paint = (fill) => (/^(#|none|rgb)/.test(fill) ? fill : `url(#${fill})`);

export const box = (x, y, w, h, r, fill, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${paint(fill)}" ${more}/>`;
/** A box with an edge that catches the light. */
export const block = (x, y, w, h, r, fill) =>
  box(x, y, w, h, r, fill) +
  `<rect x="${x + 0.7}" y="${y + 0.7}" width="${w - 1.4}" height="${h - 1.4}" rx="${Math.max(r - 0.7, 0)}" fill="none" stroke="url(#edge)" stroke-width="1.4"/>`;
export const dot = (x, y, r, fill, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${paint(fill)}" ${more}/>`;
/**
 * The ring is drawn 0.7 inside, half its stroke of 1.4, so the ball ends exactly at r. That needs
 * an r above 0.7.
 */
export const ball = (x, y, r, fill) =>
  dot(x, y, r, fill) + dot(x, y, r - 0.7, 'none', 'stroke="url(#edge)" stroke-width="1.4"');
export const oval = (x, y, rx, ry, fill, more = '') =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${paint(fill)}" ${more}/>`;
export const shape = (d, fill, more = '') => `<path d="${d}" fill="${paint(fill)}" ${more}/>`;
/**
 * colour does not pass through paint, unlike the fill of a shape, so it must be a CSS colour or a
 * finished reference; the name of a material does not work here. The round ends also turn a stroke
 * of no length into a dot.
 */
export const line = (d, colour, width, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;
export const ring = (x, y, r, colour, width, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="${colour}" stroke-width="${width}" ${more}/>`;

/** The light that spreads around something that is on. */
export const glow = (x, y, r, colour = 'warm', strength = 1) => dot(x, y, r, colour, `opacity="${strength}"`);
/** A small lamp that tells that something lives. */
export const lamp = (x, y, r = 2.2, colour = 'warm') =>
  glow(x, y, r * 4, colour, 0.9) +
  dot(x, y, r, { warm: ink.amber, cool: ink.water, alarm: ink.bad, calm: ink.good }[colour]);
export const ground = (x, y, rx, ry = 5) => oval(x, y, rx, ry, 'ground', 'opacity=".8"');

/**
 * The transforms reach the body from right to left: it is turned about its own 0, 0, then scaled,
 * then moved. With y 44 and scale 0.78 the house's ground at 132 lands at 44 + 102.96, about 147.
 */
export const at = (x, y, scale, body, turn = 0) =>
  `<g transform="translate(${x} ${y}) scale(${scale})${turn ? ` rotate(${turn})` : ''}">${body}</g>`;
/** A drawing on the 120 grid, turned about its middle. */
export const turned = (degrees, body, x = 60, y = 60) =>
  `<g transform="rotate(${degrees} ${x} ${y})">${body}</g>`;
/**
 * The group is painted first and faded as a whole, so parts that overlap in it do not show through
 * one another.
 */
export const faint = (opacity, body) => `<g opacity="${opacity}">${body}</g>`;
export const repeat = (count, draw) => Array.from({ length: count }, (_, n) => draw(n)).join('');

/**
 * Shared by all drawings of a run, so two clips in one picture cannot take the same id. The
 * numbers follow the order of the calls and change when that order does.
 */
let clips = 0;
export const clipped = (window, body) => {
  const id = `clip${++clips}`;
  return `<clipPath id="${id}">${window}</clipPath><g clip-path="url(#${id})">${body}</g>`;
};
