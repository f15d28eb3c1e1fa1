// Every picture of the app by its path in src/assets.
import { appliances } from './appliances.mjs';
import { bulbs, colourWheel, controls, padlock, press, scaleRing } from './controls.mjs';
import { channelTiles, covers, homeCovers, missing, noCast, serviceTiles, voiceCovers } from './covers.mjs';
import { curtains, devices, readings, snowflake } from './devices.mjs';
import {
  anyAppliance,
  applianceGlyphs,
  deviceTypeGlyphs,
  glyph,
  keyGlyphs,
  lampGlyphs,
  modeGlyphs,
  otherAppliances,
  programmeGlyphs,
} from './glyphs.mjs';
import { at, drawing, ink } from './kit.mjs';
import { homePictures, logo, notices } from './notices.mjs';
import { land, times } from './outdoors.mjs';
import { corners, rooms, scene } from './rooms.mjs';
import { configuration, lockConfig, networkList, remoteVideo, sharedConfiguration } from './setup.mjs';

/**
 * Path to SVG text, filled while this module loads. A second entry for a path replaces the first.
 * render.mjs writes .svg entries as they are and photographs the others.
 */
export const pictures = {};

const small = (draw, size = 240) => drawing(120, 120, draw(), size);
const large = (draw) => drawing(160, 160, draw(), 480);
/**
 * make receives the drawing and its name. The default passes on the drawing alone, because small
 * would take the name for its size; large has one parameter and can be handed over as it is.
 */
const each = (drawings, path, make = (draw) => small(draw)) => {
  for (const [name, draw] of Object.entries(drawings)) pictures[path(name)] = make(draw, name);
};

/**
 * These three are kept out of img/stock3 and get their places in the cooking and dynamic folders
 * further down.
 */
const { Chimney, Cooker, Induction, ...photographed } = appliances;
each(photographed, (name) => `img/stock3/${name}.png`);
each(devices, (name) => `img/products/${name}.png`);
each(readings, (name) => `img/sensors/${name}.png`);
// The same readings under other file names, lux as light and hum as humidity, at 120 pixels where
// the default is 240.
each(
  { snowflake, light: readings.lux, humidity: readings.hum, gas: readings.gas },
  (name) => `img/sensors/range/${name}.png`,
  (draw) => small(draw, 120),
);
each(curtains, (name) => `img/${name}-bg.png`);
each(curtains, (name) => `img/stock3/${name}-bg.png`);
each(controls, (name) => `img/${name}.png`);
each(bulbs, (name) => `icon/${name}.png`);
pictures['icon/Press.png'] = small(press, 360);
pictures['img/locked.svg'] = small(padlock);

for (const model of [
  'CONTACT_DETECTOR',
  'GAS_DETECTOR',
  'MOVE_DETECTOR',
  'SMOKE_DETECTOR',
  'SENSOR_HUB',
  'THERMOSTAT',
]) {
  // The key in devices stays in capitals and the file name does not: GAS_DETECTOR goes to
  // gas_detector.png in two folders, drawn once for both.
  const name = model.toLowerCase();
  pictures[`img/${name}.png`] = pictures[`img/stock3/${name}.png`] = small(devices[model]);
}
for (const model of ['AGRI_STARTER', 'CAMERA', 'LATCH_UNIT', 'QR_DOORBELL'])
  pictures[`img/stock2/${model}.png`] = small(devices[model]);
pictures['img/stock2/contact_detector.png'] = small(devices.CONTACT_DETECTOR);
each(
  {
    grinder: appliances.Grinder,
    'Ceiling Fans': appliances['Ceiling Fans'],
    Coolers: appliances.Coolers,
    Geysers: appliances.Geysers,
    Induction,
  },
  (name) => `img/cooking/${name}.png`,
  (draw) => small(draw, 360),
);
each(
  { kettle: appliances.Kettle, cooker: Cooker, chimney: Chimney },
  (name) => `img/dynamic/${name}.png`,
  (draw) => small(draw, 360),
);

each(notices, (name) => `img/${name}.png`, large);
each(homePictures, (name) => `img/${name}-bg.png`, large);
pictures['img/Logo.png'] = large(logo);
pictures['icons/app.svg'] = drawing(160, 160, logo(), 64);

// A room is a list of wall, floor and furniture, not a function, so it goes through scene. The
// .jpg ending makes render.mjs save it without transparency.
each(
  rooms,
  (name) => `img/stock/${name}.jpg`,
  (room) => drawing(160, 100, scene(room), 640),
);
// Corners use a grid of 100 by 80; the shift by 10, 3 centres them across a sheet of 120 by 84,
// which comes out at 300 by 210.
each(
  corners,
  (name) => `img/stock2/${name}.png`,
  (draw) => drawing(120, 84, at(10, 3, 1, draw()), 300),
);
// The tall pictures leave out the sky, so what lies above the hills stays see-through; that works
// because they are PNG files. Sizes come to 780 by 560 and 585 by 1266.
for (const time of times) {
  pictures[`img/stock/bg-${time}.png`] = drawing(
    390,
    280,
    land(time, 390, 280, { horizon: 0.6, home: 0.62 }),
    780,
  );
  pictures[`img/stock4/${time}.png`] = drawing(
    390,
    844,
    land(time, 390, 844, { horizon: 0.66, sky: false }),
    585,
  );
}
pictures['img/dynamic/loginbg.png'] = drawing(
  390,
  844,
  land('night', 390, 844, { horizon: 0.3, home: 1.1 }),
  585,
);

// Colour temperatures, and the heat of a geyser's water.
const warmToCool = [
  [255, 190, 104],
  [255, 255, 255],
  [158, 212, 255],
];
const geyserHeat = [
  [246, 152, 73],
  [178, 77, 19],
  [191, 24, 24],
];
// small calls its drawing without arguments, so the colours must be bound in an arrow function.
pictures['img/wwwRing.png'] = small(() => scaleRing(warmToCool), 600);
pictures['img/cooking/geyser-ring.png'] = small(() => scaleRing(geyserHeat), 600);
pictures['img/color-wheel.jpeg'] = small(colourWheel);

// Glyphs: masks in the colour of the text around them, and a few as pictures, plain and chosen.
const text = '#f1f4f8';
each(
  applianceGlyphs,
  (name) => `icons/${name}.svg`,
  (marks) => glyph(marks),
);
pictures['icons/def-app-icon.svg'] = glyph(anyAppliance);
each(
  lampGlyphs,
  (name) => `img/${name}.svg`,
  (marks) => glyph(marks, text),
);
each(
  deviceTypeGlyphs,
  (name) => `icon/devicetypes/${name}.svg`,
  (marks) => glyph(marks),
);
// Two modes have colours of their own; other names fall back to text.
each(
  modeGlyphs,
  (name) => `icon/MODES/${name}.svg`,
  (marks, name) => glyph(marks, { COOL: ink.water, HEAT: ink.amber }[name] ?? text),
);
each(
  keyGlyphs,
  (name) => `icon/test_remotes/${name}.png`,
  (marks, name) =>
    glyph(marks, { 'POWER ON': ink.good, 'POWER OFF': ink.bad, 'LIGHT ON': ink.amber }[name] ?? text, 96),
);
// The test looks anywhere in the name and minds capitals: a name that contains active turns amber,
// one with Active does not.
each(
  programmeGlyphs,
  (name) => `img/${name}.png`,
  (marks, name) => glyph(marks, /active|unremind/.test(name) ? ink.amber : text, 96),
);
each(
  otherAppliances,
  (name) => `img/${name}.png`,
  (marks) => glyph(marks, text, 144),
);
// A second pass over the same glyphs, in amber, under names that end in a space and Active.
each(
  otherAppliances,
  (name) => `img/${name} Active.png`,
  (marks) => glyph(marks, ink.amber, 144),
);
pictures['img/def-app-icon.svg'] = glyph(anyAppliance, text);
pictures['img/def-app-icon-active.svg'] = glyph(anyAppliance, ink.amber);
pictures['img/def-app-icon-home.png'] = glyph(anyAppliance, text, 144);
pictures['img/def-app-icon-home-active.png'] = glyph(anyAppliance, ink.amber, 144);
pictures['img/no-signal-red.svg'] = glyph(applianceGlyphs.offline, ink.bad);

// Setting a device up: a row of pictures for every model that joins by its own hotspot.
const wide = (draw, size = 400) => drawing(160, 100, draw(), size);
/**
 * Models named here get no folder of their own under img/configuration. The test is on the name,
 * so RLY2_INSERT is skipped while its drawing still appears as RELAYKIT.
 */
const OTHER_ROADS = [
  'CAMERA',
  'HOME_CAM',
  'VIDEO_BELL_MAX',
  'QR_DOORBELL',
  'WIFI_BRIDGE',
  'DOOR_LATCH',
  'DOOR_LATCH_MAX',
  'ENTRY_LATCH',
  // These share the pictures of RELAYKIT.
  'RLY1_INSERT',
  'RLY2_INSERT',
  'RLY3_INSERT',
];
// Two loops, models by steps. A step is a function that takes the drawing of the device, so one
// set of steps serves every model that passes the test.
for (const [model, draw] of Object.entries({ ...devices, RELAYKIT: devices.RLY2_INSERT }))
  if (!OTHER_ROADS.includes(model))
    each(
      configuration,
      (step) => `img/configuration/${model}/${step}.png`,
      (step) => wide(() => step(draw)),
    );
each(
  sharedConfiguration,
  (name) => `img/configuration/${name}.png`,
  (draw) => wide(draw),
);
pictures['img/lockConfig.png'] = wide(lockConfig, 480);
// One drawing function serves both systems; the flag picks the iOS form or the Android one.
pictures['img/wifi_ios.png'] = wide(() => networkList(true), 640);
pictures['img/wifi_android.png'] = wide(() => networkList(false), 640);
pictures['img/add_remote_thumb.png'] = drawing(160, 90, remoteVideo(), 480);

each(
  covers,
  (name) => `img/${name}.jpg`,
  (draw) => wide(draw, 640),
);
each(homeCovers, (name) => `img/${name}.jpg`, large);
each(
  voiceCovers,
  (name) => `img/${name}.jpg`,
  (draw) => drawing(390, 844, draw(), 585),
);
each(
  missing,
  (name) => `img/${name}.png`,
  (draw) => wide(draw, 320),
);
pictures['img/noCast.png'] = drawing(120, 160, noCast(), 180);
// Both sets are drawn on 160 by 90 at 240 pixels wide, so 135 high. The folder keeps equal names
// in the two sets apart.
for (const [folder, tiles] of [
  ['', serviceTiles],
  ['channels/', channelTiles],
])
  each(
    tiles,
    (name) => `img/${folder}${name}.png`,
    (draw) => drawing(160, 90, draw(), 240),
  );
