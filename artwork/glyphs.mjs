// Signs of one colour on a grid of 24: lines, a light filling for the body, and full where something is on.
// They serve as masks, so only their opacity counts there.
const line = (d, width = 1.6) => `<path d="${d}" fill="none" stroke-width="${width}"/>`;
/**
 * Turns off the outline so that only the area is painted, at about a quarter of full strength. The
 * colour isn't named here: it comes down from the svg element that glyph puts round the marks.
 */
const soft = (d) => `<path d="${d}" stroke="none" opacity=".24"/>`;
/**
 * Paints the area at full strength. The outline is off here too, as an inherited stroke would make
 * small shapes such as dots and bolts thicker than their path says.
 */
const full = (d) => `<path d="${d}" stroke="none"/>`;
/** A body: its outline and its light filling. */
const body = (d) => soft(d) + line(d);
/**
 * Returns path data rather than an element, so the same rectangle can be handed to line, soft,
 * full or body. It starts after the upper left corner and runs clockwise: box(3, 13.5, 18, 6.5)
 * begins at M5 13.5 with sides of 14 and 2.5. The radius may be at most half the shorter side, as
 * in the box of height 7 with radius 3.5; beyond that a length turns negative and the minus signs
 * already written before it would make the path invalid.
 */
const box = (x, y, w, h, r = 2) =>
  `M${x + r} ${y}h${w - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${h - 2 * r}a${r} ${r} 0 0 1-${r} ${r}h-${w - 2 * r}a${r} ${r} 0 0 1-${r}-${r}v-${h - 2 * r}a${r} ${r} 0 0 1 ${r}-${r}z`;
/**
 * Path data for a circle, made of two half arcs because SVG drops an arc that ends where it
 * starts. It begins at the leftmost point: circle(12, 12, 9) goes from (3, 12) to (21, 12) and
 * back. Like box, it can be used for an outline as well as for a filling.
 */
const circle = (x, y, r) => `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0-${2 * r} 0z`;
/**
 * A filled dot for lamps, keys and holes. Unlike circle it returns a finished element, so it can
 * be joined to other marks but not passed to line or body.
 */
const spot = (x, y, r = 1.1) => full(circle(x, y, r));
/**
 * Repeats one drawing at equal angles, each copy in a group turned about (x, y): three copies
 * stand at 0, 120 and 240 degrees, six at every 60. The drawing has to be laid out round the same
 * point. The fan blades of a glyph whose hub isn't the middle of the grid therefore pass their own
 * centre, such as (12, 9.2); with the default of (12, 12) they would swing off the hub.
 */
const around = (count, draw, x = 12, y = 12, from = 0) =>
  Array.from(
    { length: count },
    (_, n) => `<g transform="rotate(${from + (360 / count) * n} ${x} ${y})">${draw}</g>`,
  ).join('');

/**
 * Puts the marks into an svg element of their own and sets fill and stroke to the same colour
 * there. The marks inherit both and switch off what they don't need, which is why the tables can
 * hold strings without a colour. The size changes only width and height; the viewBox stays at 24,
 * so the drawing scales with it. The round caps matter as well: strokes of no length, such as v0
 * and h0 in some of the glyphs, show as dots only because of them.
 */
export const glyph = (marks, colour = '#000', size = 24) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 24 24" fill="${colour}" stroke="${colour}" stroke-linecap="round" stroke-linejoin="round">${marks}</svg>`;

/**
 * The outline of a lamp's glass, moved up or down by y. After the starting point every step is
 * relative, so shifting that one number shifts the whole shape: -0.5 starts it at y 16 and 0.5 at
 * y 17. The marks for the base aren't part of it; each user adds them at a height that suits its
 * own y.
 */
const bulb = (y) => `M9 ${16.5 + y}c0-2-3-3.2-3-7a6 6 0 0 1 12 0c0 3.8-3 5-3 7z`;
/**
 * Path data in fixed coordinates, y 6.5 to 17.3, sized to stand inside a circle of radius 9 round
 * the middle of the grid.
 */
const bolt = 'M12.8 6.5l-3.6 6h2.4l-.6 4.8 3.8-6.2h-2.4z';
/**
 * A wave that opens upwards, about 96 degrees of a circle round (x, y). The ends lie 0.74 r to the
 * sides and 0.67 r above the centre, and as the squares of the two factors add up to almost 1,
 * they sit on the circle. Arcs with the same centre and different radii are therefore concentric.
 * arc(2.8, 17.4) runs from about (9.9, 15.5) to (14.1, 15.5). Mind the order of the arguments: the
 * radius comes first, then y, then x, unlike in circle and box.
 */
const arc = (r, y = 17, x = 12) => `M${x - r * 0.74} ${y - r * 0.67}a${r} ${r} 0 0 1 ${r * 1.48} 0`;

/** The appliances, by the name after "flaticon-". */
export const applianceGlyphs = {
  'Wifi-Router':
    body(box(3, 13.5, 18, 6.5)) +
    spot(7, 16.75) +
    spot(10.5, 16.75) +
    line('M18 13.5V7.5') +
    line(`${arc(2.6, 11, 10)}${arc(5.2, 11, 10)}`),
  TV:
    body(box(2.5, 4.5, 19, 12.5)) +
    line('M8.5 20.5h7M12 17v3.5') +
    full('M5 14.5l4-4.5 3.2 3 2.3-2 4.5 3.5z'),
  Toaster:
    line('M7.5 9V6.2A2.2 2.2 0 0 1 9.7 4h4.6a2.2 2.2 0 0 1 2.2 2.2V9') +
    body(box(3, 9, 18, 9.5, 3)) +
    line('M6.5 20.5v-1.8M17.5 20.5v-1.8M7 12.2h7.5') +
    spot(17.3, 14.5, 1.3),
  'Media-Streamer':
    body(box(3, 13.5, 18, 7, 3.5)) +
    spot(7, 17) +
    line('M11.5 17h5.5') +
    line(box(7, 3, 10, 7.5, 1.6)) +
    full('M10.8 4.9v3.7l3.1-1.85z'),
  'Set-Top-Box':
    body(box(2.5, 8.5, 19, 8)) + line('M6 19v-2.5M18 19v-2.5M5.5 12.5h6') + spot(15, 12.5) + spot(18.2, 12.5),
  'Vacuum-Cleaner':
    body(circle(8, 15.5, 4.7)) +
    spot(8, 15.5, 1.5) +
    line('M12.5 14.5c4 0 1.5-9 5-10 2-.5 2.7 1.5 2.2 3.5L18 18.5M15 20.2h6.5l-1-2.2h-4.5z'),
  'Table-Fan':
    body(circle(12, 9.2, 6.4)) +
    around(3, full('M12 9.2C10.6 8 10.4 5.2 12 4.4c1.7.6 1.6 3.4 0 4.8z'), 12, 9.2) +
    line('M12 15.6v3.4M7.8 20.5h8.4'),
  'Rice-Cooker':
    line('M4 10.5h16M10.5 4.5h3') +
    body('M5 10.5h14l-1 7.7a2 2 0 0 1-2 1.8H8a2 2 0 0 1-2-1.8z') +
    line('M5.5 10.5c.5-3 3-4.5 6.5-4.5s6 1.5 6.5 4.5') +
    spot(12, 15.2, 1.7),
  Refrigerator: body(box(5.5, 2.5, 13, 18)) + line('M5.5 9h13M8.7 5.2v1.6M8.7 12v3.2M7.5 20.5v1M16.5 20.5v1'),
  'Cordless-Phone':
    body('M9 3.5h5a1.5 1.5 0 0 1 1.5 1.5v12H7.5V5A1.5 1.5 0 0 1 9 3.5z') +
    line('M5 20.5h13M6 17h11l1 3.5M17.5 3.5v4') +
    line('M10 6.8h3') +
    spot(10, 10.4, 0.9) +
    spot(13, 10.4, 0.9) +
    spot(10, 13.4, 0.9) +
    spot(13, 13.4, 0.9),
  'Game-Console':
    body(
      'M7.5 7h9a5 5 0 0 1 4.9 4.2l.7 4.3a2.5 2.5 0 0 1-4.5 1.9L16 15H8l-1.6 2.4a2.5 2.5 0 0 1-4.5-1.9l.7-4.3A5 5 0 0 1 7.5 7z',
    ) +
    line('M8 9.5v3M6.5 11h3') +
    spot(15, 12) +
    spot(17.4, 10),
  'Air-Conditioner':
    body(box(2.5, 4.5, 19, 8)) +
    line(
      'M6 9.7h12M7.5 15.5q-1.6 1.3 0 2.5t0 2.5M12 15.5q-1.6 1.3 0 2.5t0 2.5M16.5 15.5q-1.6 1.3 0 2.5t0 2.5',
    ),
  'Iron-Box':
    body('M2.5 17c.8-4.5 4.5-6.5 9-6.5h7.2L20.5 17z') +
    line('M2.5 19.7h18M8.5 10.5C10 7.5 12.5 6 15.5 6h1.7a1.5 1.5 0 0 1 1.5 1.3l.2 3.2') +
    spot(16, 13.8),
  Coolers:
    body(box(5, 2.5, 14, 17)) +
    line(circle(12, 8.5, 3.8)) +
    around(3, full('M12 8.5c-1-.9-1-2.6 0-3.1 1 .5 1 2.2 0 3.1z'), 12, 8.5) +
    line('M8 15.5q1-1 2 0t2 0 2 0 2 0M7.5 19.5v1.7M16.5 19.5v1.7'),
  Computer:
    body(box(4.5, 4.5, 15, 10.5)) + line('M2.5 18.7h19') + full('M7 12.8l3-3.4 2.4 2.2 1.8-1.5 2.8 2.7z'),
  'Ceiling-Fans':
    line('M12 2.5V8.5M9.5 2.5h5') +
    body(
      'M10 10.8C7 8.8 4 8.6 2.2 9.8c-.7.6-.6 1.6.2 2 2.5 1 5.3.9 7.8.2zM14 10.8c3-2 6-2.2 7.8-1 .7.6.6 1.6-.2 2-2.5 1-5.3.9-7.8.2zM11 13c-1.6 2.5-2 5-1 7.5.5 1 2 1 2.6 0 1.1-2.4 1-5 .4-7.5z',
    ) +
    full(circle(12, 11, 2.4)),
  'Mobile-Phone': body(box(6.5, 2.5, 11, 19, 2.4)) + line('M10.8 18.7h2.4'),
  'Audio-System':
    body(box(3, 3.5, 8, 17)) +
    body(box(13.5, 3.5, 7.5, 17)) +
    spot(7, 7.3) +
    line(circle(7, 14.5, 2.3)) +
    spot(17.25, 7.3) +
    line(circle(17.25, 14.5, 2.1)),
  Lights: body(bulb(-0.5)) + line('M9.5 18.7h5M10.5 21.2h3M12 16v-4.5l-1.8-1.8M12 11.5l1.8-1.8', 1.5),
  'Hair-Dryer':
    body('M11 4h8.5l2 1.5v5l-2 1.5H11a4 4 0 0 1 0-8z') +
    line('M11.5 12l-1 7.5h3.7l.8-7.5') +
    spot(11, 8, 1.5) +
    line('M2.5 6h1.7M2.5 10h1.7'),
  'Coffee-Maker':
    line('M4.5 20.5h15M6 20.5v-15a2 2 0 0 1 2-2h10.5V7H10') +
    body('M10.5 11.5h7v4a3 3 0 0 1-3 3h-1a3 3 0 0 1-3-3z') +
    line('M14 7v1.8M17.5 12.5h.8a1.5 1.5 0 0 1 0 3h-.8'),
  DVR: body(box(2.5, 6, 19, 12)) + full(circle(7.3, 12, 2)) + line('M12 10h6.5M12 14h4M6 20.3V18M18 20.3V18'),
  Grinder:
    line('M7.5 4h9M8 4l1 8h6l1-8M16 5.5h1.7a1.3 1.3 0 0 1 1.3 1.6l-.5 2a1.5 1.5 0 0 1-1.5 1.1h-1.3') +
    body('M8.5 12h7l1.5 7a1.3 1.3 0 0 1-1.3 1.5H8.3A1.3 1.3 0 0 1 7 19z') +
    spot(12, 16.6, 1.6),
  Oven:
    body(box(2.5, 5, 19, 14)) +
    line(box(5.3, 8, 9.5, 8, 1.2)) +
    spot(18.1, 9) +
    spot(18.1, 12.2) +
    line('M17.3 15.5h1.6'),
  'Induction-Stove':
    line('M7 4.5h9V8a2 2 0 0 1-2 2H9a2 2 0 0 1-2-2zM16 6h4.5') +
    body('M5 12.5h14l2.5 6.5h-19z') +
    line('M8.5 15.8a3.5 1.3 0 1 0 7 0a3.5 1.3 0 1 0-7 0'),
  'Washing-Machine':
    body(box(4, 2.5, 16, 19)) +
    line(circle(12, 13.8, 4.8)) +
    full('M7.8 14q1.4-1 2.8 0t2.8 0 2.8 0a4.2 4.2 0 0 1-8.4 0z') +
    spot(7.2, 5.8) +
    line('M11.5 5.8h5'),
  Monitor: body(box(2.5, 3.5, 19, 13)) + line('M12 16.5v4M7.5 20.5h9M5.5 13.5h13'),
  'Water-Purifier':
    body(box(5.5, 2.5, 13, 19)) +
    full('M12 5c1.7 2.1 2.5 3.2 2.5 4.4a2.5 2.5 0 0 1-5 0C9.5 8.2 10.3 7.1 12 5z') +
    line('M5.5 13.5h13M12 13.5v2M10 18.8h4'),
  Kettle:
    body('M8 7h7.5l1.7 11a1.5 1.5 0 0 1-1.5 1.7H7.8A1.5 1.5 0 0 1 6.3 18z') +
    line(
      'M8 8 4.5 10.5 7 13M8.2 7c.3-1.6 1.6-2.5 3.5-2.5S15 5.4 15.3 7M11.7 4.5V3.3M16 9h2.5a2 2 0 0 1 2 2v3.2a2 2 0 0 1-2 2h-1.7M5 21.5h13.5',
    ),
  'Mosquito-Repellant':
    body('M8.5 11h7v7.5a2 2 0 0 1-2 2h-3a2 2 0 0 1-2-2z') +
    line('M10.3 11V8.5h3.4V11M8.5 15.2h7') +
    line('M12 6.5q-1.4-1.5 0-3M7.5 7.5q-1.4-1.5 0-3M16.5 7.5q-1.4-1.5 0-3'),
  Geysers:
    body(box(6, 2.5, 12, 15, 5)) +
    line('M9.5 17.5v4M14.5 17.5v4') +
    line('M10 13.2a2.8 2.8 0 1 1 4 0') +
    line('M12 11.2l1.2-1.4') +
    spot(12, 6, 1),
  Printer:
    line('M7 8V3.5h10V8') +
    body(box(2.5, 8, 19, 8.5)) +
    soft('M7 14h10v6.5H7z') +
    line('M7 14h10v6.5H7zM9.5 17.2h5') +
    spot(18, 11),
  Projector:
    body(box(2.5, 8, 19, 9)) +
    line(circle(8.5, 12.5, 2.7)) +
    spot(8.5, 12.5, 1) +
    line('M14.5 11h4M14.5 14h2.5M6 19.5V17M18 19.5V17M5 5.5 4 4M8.5 5V3M12 5.5l1-1.5'),
  'Disc-Player':
    body(box(2.5, 12.5, 19, 7)) +
    line('M6 16h6.5M5.5 12.5a6.5 6.5 0 0 1 13 0') +
    spot(18, 16) +
    full('M10 12.5a2 2 0 0 1 4 0z'),
  offline:
    line(
      'M8.3 15.8a5.2 5.2 0 0 1 6-.9M5.5 12.7a9.5 9.5 0 0 1 4-2.3M2.7 9.5A13.5 13.5 0 0 1 7 6.7M13.5 10.2a9.5 9.5 0 0 1 5 2.5M11.5 5.7a13.5 13.5 0 0 1 9.8 3.8M4 3.5l16 17',
      1.8,
    ) + spot(12, 19.2, 1.5),
};
/** Something that is switched, whatever it is. */
export const anyAppliance =
  body('M6 9.5h12v2.5a6 6 0 0 1-12 0z') + line('M9 9.5V4.5M15 9.5V4.5M12 18v1.5a2 2 0 0 0 2 2h3.5');

/** Appliances without a glyph, drawn as pictures in the same hand. */
export const otherAppliances = {
  'AV Receiver':
    body(box(2.5, 6.5, 19, 10.5)) +
    line(circle(7.3, 11.7, 2.6)) +
    line('M7.3 11.7l1.1-1.5M12.5 10h6M12.5 13.5h1M15.5 13.5h1M18.5 13.5h0M6 19.3V17M18 19.3V17'),
  'Home Automation':
    body('M3.5 10.8 12 3.5l8.5 7.3V19a1.5 1.5 0 0 1-1.5 1.5H5A1.5 1.5 0 0 1 3.5 19z') +
    line(`${arc(2.8, 17.4)}${arc(5.6, 17.4)}`) +
    spot(12, 17.6, 1.2),
};
/**
 * Finished strings, made when the module loads. The table has to stand above deviceTypeGlyphs,
 * which takes Socket and MCB from it while it is being built.
 */
export const lampGlyphs = {
  MCB:
    body(box(6, 2.5, 12, 19)) +
    line(box(9, 7.5, 6, 9, 1.2)) +
    full(box(10, 8.5, 4, 3.6, 0.7)) +
    spot(12, 5, 0.9) +
    spot(12, 19, 0.9),
  'Focus Lights':
    line('M14 3h6M17 3v3') +
    body('M9.7 5.5 16 9.5l-2.7 6.5-8.5-5.5z') +
    line('M5.5 14.5 3 18.5M8.7 16.7 7 20.8M12 18.5l-.3 3'),
  'Chandelier Lights':
    line(
      'M12 2.5v13.5M4.5 11.5c0 3 3 4.5 7.5 4.5s7.5-1.5 7.5-4.5M8.3 11.5c0 1.8 1.2 3 3.7 3M15.7 11.5c0 1.8-1.2 3-3.7 3M12 16v2',
    ) +
    [4.5, 8.3, 15.7, 19.5].map((x) => full(`M${x} 6.3c1.5 1.7 1.3 3.7 0 4-1.3-.3-1.5-2.3 0-4z`)).join('') +
    spot(12, 19.8, 1.4),
  'Hanging Lights':
    line('M12 2.5v6') +
    body('M4.5 16a7.5 7.5 0 0 1 15 0z') +
    full('M9.5 16.8h5a2.5 2.5 0 0 1-5 0z') +
    line('M6 19.5l-1 1.7M18 19.5l1 1.7M12 21v1'),
  'Wall Lights':
    line('M5 3.5v17') +
    line('M5 13.5h5.5a2 2 0 0 0 2-2v-.7') +
    body('M9.8 4h6.4l2.8 6.8H7z') +
    line('M9 14.5 8 17M13 15v3M17 14.5l1 2.5'),
  'Gate Lights':
    body('M8 9h8l-1 7.5H9z') +
    line('M6.5 9 12 5l5.5 4zM12 5V3M10 16.5V21M14 16.5V21M7.5 21h9') +
    full('M12 10.5c1.3 1.5 1.2 3.6 0 4-1.2-.4-1.3-2.5 0-4z'),
  Socket:
    body(box(3, 3, 18, 18, 3.5)) +
    line(circle(12, 12, 5.6)) +
    spot(12, 9.3) +
    spot(9.8, 13.2) +
    spot(14.2, 13.2),
};

/**
 * Several entries are the very strings of other tables, so a change to Socket, MCB or Lights there
 * shows up here as well. Because the values are read at load time and not on demand, lampGlyphs
 * and applianceGlyphs have to be declared earlier; moved below, they would stop the module from
 * loading with a ReferenceError. The same holds between keyGlyphs and modeGlyphs further down,
 * which borrows its cool and heat signs.
 */
export const deviceTypeGlyphs = {
  IR_Blasters: body('M4.5 17a7.5 7.5 0 0 1 15 0z') + line('M3 20h18') + line(`${arc(3, 8.2)}${arc(6, 8.2)}`),
  Smart_Plugs: lampGlyphs.Socket,
  Heavy_Duty: body(circle(12, 12, 9)) + full(bolt),
  Smart_Switches:
    body(box(3, 5, 18, 14, 2.5)) + line('M9 5v14M15 5v14') + spot(6, 8.7) + spot(12, 15.3) + spot(18, 8.7),
  'Industry_&_Agriculture': body('M3 20.5V11l5.5 3.5V11l5.5 3.5V4.5h4l1.5 16z') + line('M7 17.5h2M12 17.5h2'),
  Dimmers:
    line('M6.3 18.5a8.5 8.5 0 1 1 11.4 0') +
    body(circle(12, 12.3, 4.8)) +
    line('M12 12.3l2.6-2.8') +
    spot(12, 20.5),
  Curtains:
    line('M2.5 4h19') +
    body(
      'M4 4h6.5c0 6-1.5 9-4 10.2C8 16 8.7 18 8.7 20.5H4zM20 4h-6.5c0 6 1.5 9 4 10.2-1.5 1.8-2.2 3.8-2.2 6.3H20z',
    ),
  Energy_Meters:
    body(box(4.5, 2.5, 15, 19)) +
    line(box(7.5, 5.5, 9, 4.5, 1)) +
    full('M12.7 11.8l-3.2 4.5h2.2l-.6 3 3.4-4.6h-2.3z'),
  Security:
    body('M12 2.8 19.5 5.5v6c0 4.7-3 8-7.5 9.7-4.5-1.7-7.5-5-7.5-9.7v-6z') +
    line('M8.7 11.8l2.4 2.4 4.3-4.5', 1.8),
  Lighting: applianceGlyphs.Lights,
  Touch_Switches:
    line('M20.5 12V6A2.5 2.5 0 0 0 18 3.5H6A2.5 2.5 0 0 0 3.5 6v12A2.5 2.5 0 0 0 6 20.5h3') +
    body(
      'M11.5 10a1.3 1.3 0 0 1 2.6 0v4l4.2.9a2 2 0 0 1 1.5 2.3l-.8 4.3h-5.5l-3.2-4.3a1.3 1.3 0 0 1 2-1.6l.6.5z',
    ) +
    line('M9.5 11a3.7 3.7 0 1 1 6.5-1.5'),
  MCBs: lampGlyphs.MCB,
  Sensors:
    body(circle(12, 12, 3.2)) +
    line(
      'M6.8 17.2a7.3 7.3 0 0 1 0-10.4M17.2 6.8a7.3 7.3 0 0 1 0 10.4M4 20A11.3 11.3 0 0 1 4 4M20 4a11.3 11.3 0 0 1 0 16',
    ),
  Others:
    body(box(3.5, 3.5, 7, 7)) +
    body(box(13.5, 3.5, 7, 7)) +
    body(box(3.5, 13.5, 7, 7)) +
    full(circle(17, 17, 3.5)),
};

/**
 * Shared by the three power keys, which therefore look alike; telling on from off is left to
 * something other than the picture. The ring takes the long way round from (7.5, 6) to (16.5, 6),
 * leaving the gap at the top through which the upright stroke passes.
 */
const power = line('M12 3.5v8M7.5 6a7.5 7.5 0 1 0 9 0', 2);
/**
 * The common part of both volume keys. It ends at x 11.5, so the plus or minus added by each key
 * has to begin to the right of that, as the strokes from 14.5 do.
 */
const speaker = body('M3.5 9.5h3.5l4.5-4v13l-4.5-4H3.5z');
/** Keys of a remote control. */
export const keyGlyphs = {
  'CHANNEL UP': line('M6 10.5l6-6 6 6', 2.2) + line(box(5, 14, 14, 6.5, 1.5)),
  'CHANNEL DOWN': line('M6 13.5l6 6 6-6', 2.2) + line(box(5, 3.5, 14, 6.5, 1.5)),
  UP: line('M5.5 15 12 8.5l6.5 6.5', 2.4),
  DOWN: line('M5.5 9 12 15.5 18.5 9', 2.4),
  INPUT: line('M13 4.5h5A2.5 2.5 0 0 1 20.5 7v10a2.5 2.5 0 0 1-2.5 2.5h-5M3.5 12H14M10.5 8l4 4-4 4', 1.9),
  LIGHT: applianceGlyphs.Lights,
  'LIGHT ON': full(bulb(0.5)) + line('M9.5 19.7h5M10.5 22h3M12 1.7v0M4 4l1 1M20 4l-1 1M2.2 10h1M21.8 10h-1'),
  'LIGHT OFF': line(bulb(0.5)) + line('M9.5 19.7h5M10.5 22h3M4 3.5l16 16'),
  MENU1: line('M4.5 6.5h15M4.5 12h15M4.5 17.5h15', 2.2),
  'MODE COOL': around(6, line('M12 12V3.5M9.8 5.2 12 7.4l2.2-2.2', 1.7)),
  'MODE HEAT': full(circle(12, 12, 4)) + around(8, line('M12 5V3', 2)),
  POWER: power,
  'POWER ON': power,
  'POWER OFF': power,
  SMART:
    body(box(2.5, 4.5, 19, 12.5)) +
    line('M8.5 20.5h7') +
    full('M12 6.6l1.3 2.7 2.9.4-2.1 2 .5 2.9-2.6-1.4-2.6 1.4.5-2.9-2.1-2 2.9-.4z'),
  'VOLUME UP': speaker + line('M17.5 9v6M14.5 12h6', 2),
  'VOLUME DOWN': speaker + line('M14.5 12h6', 2),
};

/**
 * Path data without an element, because the same heart is needed twice: as an outline for favorite
 * and filled for favorite_active. Keeping a single path makes the two match, so nothing shifts
 * when one replaces the other.
 */
const heart = 'M12 20C5.5 15.7 3 12.5 3 9a4.7 4.7 0 0 1 9-2 4.7 4.7 0 0 1 9 2c0 3.5-2.5 6.7-9 11z';
/**
 * Used in the same two ways, outlined for remind and filled for unremind. The clapper isn't
 * included and is added by both entries as a line of its own; the plus sign inside belongs to the
 * outlined one alone, since on a filled bell of the same colour it couldn't be seen.
 */
const bell = 'M12 3.5a6 6 0 0 1 6 6v4l1.8 3H4.2L6 13.5v-4a6 6 0 0 1 6-6z';
/** What can be done with a programme. */
export const programmeGlyphs = {
  favorite: line(heart, 1.8),
  favorite_active: full(heart),
  remind: line(bell, 1.8) + line('M10 19.5a2.2 2.2 0 0 0 4 0M12 8v4M10 10h4', 1.8),
  unremind: full(bell) + line('M10 19.5a2.2 2.2 0 0 0 4 0', 1.8),
  watch_now: line(box(2.5, 4.5, 19, 12.5), 1.8) + line('M8.5 20.5h7', 1.8) + full('M10 7.7v6l5-3z'),
};
/** Modes of an air conditioner. */
export const modeGlyphs = {
  AUTO:
    line('M5 9.5a7.5 7.5 0 0 1 13.3-2M19 14.5a7.5 7.5 0 0 1-13.3 2M18.8 3.5v4.3h-4.3M5.2 20.5v-4.3h4.3') +
    line('M9.8 15 12 9l2.2 6M10.5 13.2h3', 1.5),
  COOL: keyGlyphs['MODE COOL'],
  DRY:
    body('M12 3c3.8 4.7 5.7 7.3 5.7 10.2a5.7 5.7 0 0 1-11.4 0C6.3 10.3 8.2 7.7 12 3z') +
    line('M9 13.5a3 3 0 0 0 2.5 2.8'),
  FAN:
    around(4, body('M12 12c-2.3-1.7-2.6-5.8-.6-7 2-1 3.8.8 3.2 3.2-.4 1.7-1.3 2.8-2.6 3.8z'), 12, 12) +
    spot(12, 12, 1.6),
  HEAT: keyGlyphs['MODE HEAT'],
};
