// The steps of setting a device up, on a grid of 160 by 100: the phone at the left, the device at the right.
import { devices } from './devices.mjs';
import { handset } from './controls.mjs';
import { cloud, phone, waves } from './house.mjs';
import { badge, signs } from './notices.mjs';
import {
  at,
  ball,
  block,
  box,
  dot,
  faint,
  glow,
  ground,
  ink,
  lamp,
  line,
  repeat,
  ring,
  shape,
} from './kit.mjs';

const mobile = (content) => ground(30, 96, 18) + phone(8, 10, 44, 84, content);
const there = (draw) => at(78, 16, 0.64, draw());
const beads = (lit) => repeat(4, (n) => dot(60 + n * 6.5, 53, 1.9, lit(n) ? ink.amber : ink.slate));
const wifi = (x, y, r, colour) => waves(x, y, r, colour, 3) + dot(x, y, r * 0.42, colour);
const steps = (done) => repeat(3, (n) => box(17, 60 + n * 8, 26, 3.4, 1.7, n < done ? ink.amber : ink.line));

export const configuration = {
  /** Looking for the device. */
  S1: (draw) => mobile(wifi(30, 50, 5, ink.amber) + steps(1)) + beads((n) => n < 2) + there(draw),
  /** Telling it the home's network. */
  S3: (draw) =>
    mobile(ring(26, 40, 5, ink.amber, 2.6) + line('M31 40h9M37 40v4M40 40v3', ink.amber, 2.6) + steps(2)) +
    beads(() => true) +
    there(draw),
  /** Waiting for word from it over the internet. */
  S4: (draw) =>
    mobile(
      line('M22 32h16M22 50h16M24 32q0 6 6 9 6-3 6-9M24 50q0-6 6-9 6 3 6 9', ink.amber, 2.4) + steps(3),
    ) +
    cloud(56, 7, 0.48, 'pearl') +
    line('M54 34q2-10 10-12M90 28q8 0 11 6', ink.slate, 2, 'stroke-dasharray="0.1 4.5"') +
    there(draw),
  FAILED: (draw) =>
    mobile(line('M22 32l16 16M38 32 22 48', ink.bad, 3.4) + steps(0)) +
    beads(() => false) +
    there(draw) +
    badge(146, 28, 9, 'bad', signs.cross),
};

const router = () => devices.MESH_GATEWAY();
export const sharedConfiguration = {
  S2: () => mobile(wifi(30, 50, 5, ink.amber) + steps(2)) + beads(() => true) + there(router),
  S1_FAIL: () =>
    mobile(faint(0.5, wifi(30, 50, 5, ink.mist)) + steps(0)) +
    line('M58 53h8M88 53h8', ink.slate, 3.2) +
    line('M71 47l12 12M83 47 71 59', ink.bad, 4.4) +
    at(
      98,
      28,
      0.44,
      ground(60, 108, 40) +
        block(16, 16, 88, 88, 20, 'white') +
        ball(60, 56, 24, 'steel') +
        line('M50 66a14 14 0 0 1 20 0M50 50v0M70 50v0', ink.raised, 6) +
        lamp(60, 92, 3, 'alarm'),
    ),
  S4_FAIL_RETRY: () =>
    ground(80, 94, 34) +
    cloud(36, 10, 1.3, 'pearl') +
    ball(80, 70, 22, 'white') +
    ball(80, 70, 17, 'night') +
    line('M80 59v11l7 5', ink.amber, 3) +
    badge(104, 82, 10, 'amber', signs.again),
};

/** How a door lock is made ready: its knob turned three times. */
export const lockConfig = () =>
  ground(56, 94, 26) +
  block(34, 6, 44, 86, 12, 'dark') +
  repeat(3, (n) => dot(46 + n * 10, 20, 2.6, ink.amber)) +
  glow(56, 56, 32) +
  ball(56, 56, 15, 'white') +
  block(52, 42, 8, 28, 4, 'steel') +
  line('M78.5 40A27 27 0 1 0 82 64', ink.amber, 4) +
  shape('M86 30v16H70z', 'amber') +
  `<text x="122" y="66" font-family="DejaVu Sans" font-weight="700" font-size="30" fill="${ink.paper}" text-anchor="middle">3×</text>`;

/** The phone's own list of networks. The lit row is empty: the page writes the name of the hotspot over it. */
export const networkList = (ios) => {
  const row = (y, name, lit) =>
    box(8, y, 144, 17, ios ? 4 : 8, lit ? '#3d3524' : ink.raised) +
    (lit
      ? `<rect x="8.5" y="${y + 0.5}" width="143" height="16" rx="${ios ? 3.5 : 7.5}" fill="none" stroke="${ink.amber}"/>`
      : box(ios ? 15 : 32, y + 7, name, 3.4, 1.7, ink.slate)) +
    (ios
      ? wifi(141, y + 11.5, 1.7, lit ? ink.amber : ink.mist)
      : wifi(20, y + 11.5, 1.7, lit ? ink.amber : ink.mist));
  return (
    box(0, 0, 160, 100, ios ? 8 : 14, ink.surface) +
    `<text x="${ios ? 80 : 12}" y="16" font-family="DejaVu Sans" font-weight="700" font-size="8" fill="${ink.paper}" text-anchor="${ios ? 'middle' : 'start'}">Wi-Fi</text>` +
    box(132, 8, 18, 10, 5, ink.good) +
    dot(145, 13, 3.8, '#fff') +
    row(24, 46) +
    row(43, 0, true) +
    row(62, 58) +
    row(81, 36)
  );
};

/** The first frame of the video on adding a remote. */
export const remoteVideo = () =>
  box(0, 0, 160, 90, 8, ink.surface) +
  glow(116, 48, 44, 'warm', 0.5) +
  at(76, 14, 0.62, devices.IR_DOME()) +
  handset(36, 47, 0.72, 18) +
  repeat(3, (n) => dot(62 + n * 7, 40, 2, ink.amber)) +
  dot(80, 45, 19, ink.page, 'opacity=".6"') +
  ball(80, 45, 15, 'amber') +
  shape('M76 37.5v15l12-7.5z', '#fff');
