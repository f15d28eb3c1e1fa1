/** A reading in percent of its highest value; the lowest takes no part. */
export const normaliseVals = (value: unknown, _min: number, max: number) =>
  Math.floor((100 * Number(value)) / max) || 0;

export const mapRange = (value: number, inLow: number, inHigh: number, outLow: number, outHigh: number) =>
  ((value - inLow) * (outHigh - outLow)) / (inHigh - inLow) + outLow;
