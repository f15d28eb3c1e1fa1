import { GEYSER_TEMP_RANGE } from './tables/appliances';

// The dial's scale runs clockwise over the top, from 225 to 135 degrees, 12 o'clock being 0.
const START = 225;
const LENGTH = 270;
const { MIN, MAX } = GEYSER_TEMP_RANGE;

const COLD = [246, 152, 73];
const WARM = [178, 77, 19];
const HOT = [191, 24, 24];

/** The angle, in whole degrees, at which a point lies from the dial's centre. */
export const angleAt = (right: number, down: number) =>
  (Math.round((Math.atan2(right, -down) * 180) / Math.PI) + 360) % 360;

/** Whether an angle lies in the gap of the scale. */
export const isOffScale = (angle: number) => angle > (START + LENGTH) % 360 && angle < START;

const alongScale = (angle: number) => (angle - START + 360) % 360;

export const temperatureAt = (angle: number) => MIN + (alongScale(angle) * (MAX - MIN)) / LENGTH;

export const angleOf = (temperature: number) =>
  (((temperature - MIN) * LENGTH) / (MAX - MIN) + START + 360) % 360;

export function dialColour(angle: number): string {
  const part = (2 * alongScale(angle)) / LENGTH;
  const [from, to, along] = part < 1 ? [COLD, WARM, part] : [WARM, HOT, part - 1];
  return `rgb(${from.map((start, at) => Math.trunc(start + along * (to[at] - start))).join(', ')})`;
}
