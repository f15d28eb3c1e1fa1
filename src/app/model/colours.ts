type Rgb = Record<'r' | 'g' | 'b', number>;

export const componentToHex = (value: number) => value.toString(16).padStart(2, '0');

export const rgbToHex = (r: number, g: number, b: number) => `#${[r, g, b].map(componentToHex).join('')}`;

/** For channels that come as blue, green, red: they are written in the order given. */
export const bgrToHex = rgbToHex;

/** The text itself when it is a colour of three or six digits. */
export const isHex = (text: string) => (/^#([\da-f]{3}){1,2}$/i.test(text) ? text : false);

/** The channels of #rrggbb. */
export function hexToRGB1(colour: string): Rgb {
  const [r, g, b] = [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16));
  return { r, g, b };
}

export function hexToRGB(colour: string): string {
  const { r, g, b } = hexToRGB1(colour);
  return `rgb(${r}, ${g}, ${b})`;
}

/** Of #rrggbb alone, in the newer form of `rgb` with an opacity. */
export function hexToRGBA(colour: string, alpha: number): string {
  const { r, g, b } = hexToRGB1(colour);
  return `rgb(${r}, ${g}, ${b}, ${alpha})`;
}

/** The colour with an opacity; empty for what is no colour. */
export function hexToRgbA(colour: string, alpha: number): string {
  if (!isHex(colour)) return '';
  const { r, g, b } = hexToRGB1(colour.length === 4 ? colour.replace(/[^#]/g, '$&$&') : colour);
  return `rgba(${r},${g},${b},${alpha})`;
}

/** The colour lighter or, below 0 percent, darker. */
export function shadeColor(colour: string, percent: number): string {
  const { r, g, b } = hexToRGB1(colour);
  const shade = (channel: number) => Math.min(255, Math.floor((channel * (100 + percent)) / 100));
  return rgbToHex(shade(r), shade(g), shade(b));
}

/** The average of a picture's RGBA bytes, taken from every fifth pixel. */
export function averageColour(bytes: Uint8ClampedArray): string {
  const sums = [0, 0, 0];
  let samples = 0;
  for (let at = 16; at < bytes.length; at += 20) {
    samples++;
    for (let channel = 0; channel < 3; channel++) sums[channel] += bytes[at + channel];
  }
  const [r, g, b] = sums.map((sum) => Math.trunc(sum / (samples || 1)));
  return rgbToHex(r, g, b);
}

/** Hue in degrees; saturation and value from 0 to 1. */
export type Hsv = Record<'h' | 's' | 'v', number>;

export function hexToHsv(colour: string): Hsv {
  const { r, g, b } = hexToRGB1(colour);
  const [high, low] = [Math.max(r, g, b), Math.min(r, g, b)];
  const span = high - low;
  const sector = !span
    ? 0
    : high === r
      ? (g - b) / span
      : high === g
        ? 2 + (b - r) / span
        : 4 + (r - g) / span;
  return { h: (sector * 60 + 360) % 360, s: high ? span / high : 0, v: high / 255 };
}

export function hsvToHex({ h, s, v }: Hsv): string {
  const channel = (offset: number) => {
    const k = (offset + h / 60) % 6;
    return Math.round(255 * v * (1 - s * Math.max(0, Math.min(k, 4 - k, 1))));
  };
  return rgbToHex(channel(5), channel(3), channel(1));
}
