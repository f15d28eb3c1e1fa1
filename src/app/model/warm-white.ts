import { hexToRGB1, rgbToHex } from './colours';
import { kelvinOf } from './lights';
import { COLOR_TEMP_RANGE } from './tables/lights';

const { MIN, MAX } = COLOR_TEMP_RANGE;

/** The knob turns clockwise from here, past the top. The quarter at the bottom is dead. */
const START = 225;
const TURN = 270;

const WARM = [255, 226, 162];
const WHITE = [255, 255, 255];
const COOL = [224, 245, 254];

/** Whole degrees from the top, clockwise, of a point beside the centre. */
export const angleOf = (x: number, y: number) =>
  (Math.round((Math.atan2(x, -y) * 180) / Math.PI) + 360) % 360;

export const isDead = (angle: number) => angle > 135 && angle < START;

const share = (angle: number) => ((angle - START + 360) % 360) / TURN;

export const kelvinAt = (angle: number) => MIN + share(angle) * (MAX - MIN);

export const angleFor = (kelvin: number) => (((kelvin - MIN) / (MAX - MIN)) * TURN + START) % 360;

/** What the white looks like. */
export function whiteAt(angle: number): string {
  const part = share(angle);
  const [from, to, way] = part < 0.5 ? [WARM, WHITE, 2 * part] : [WHITE, COOL, 2 * part - 1];
  const [r, g, b] = from.map((channel, at) => Math.floor(channel + way * (to[at] - channel)));
  return rgbToHex(r, g, b);
}

/** The same by its temperature, as K3000; nothing for another text. */
export function whiteOf(temperature: string | undefined): string | undefined {
  const kelvin = kelvinOf(temperature);
  return kelvin ? whiteAt(angleFor(kelvin)) : undefined;
}

/** The temperature of what looks like this white: the cooler, the more blue it has over its red. */
export function temperatureOf(white: string): string {
  const { r, b } = hexToRGB1(white);
  const end = b < r ? WARM : COOL;
  const part = (1 + (b - r) / Math.abs(end[2] - end[0])) / 2;
  return `K${Math.ceil(MIN + Math.min(Math.max(part, 0), 1) * (MAX - MIN))}`;
}
