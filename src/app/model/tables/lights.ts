import { ofBuild } from '../build-settings';
/** What a light starts with until the user makes moods of their own. */
export const DEFAULT_MOODS = ofBuild('DEFAULT_MOODS', [
  { name: 'Movie', color: '#ffc400' },
  { name: 'Relax', color: '#143633' },
  { name: 'Happy', color: '#e6c18a' },
  { name: 'Romantic', color: '#ff3300' },
  { name: 'Sleep', color: '#3b1e00' },
  { name: 'Party', color: '#dd00ff' },
]);

/** In kelvin. */
export const COLOR_TEMP_RANGE = ofBuild('COLOR_TEMP_RANGE', { MIN: 2000, MAX: 6535 });

/** Modes of the light strip behind a screen; there is no mode 3. */
export const HDMI_MODES = ofBuild('HDMI_MODES', { video: 0, music: 1, widefilm: 2, color: 4, scene: 5 });
export type HDMI_MODES = (typeof HDMI_MODES)[keyof typeof HDMI_MODES];
export const HDMI_FIXED_INTENSITY = ofBuild('HDMI_FIXED_INTENSITY', { low: 1, medium: 2, high: 3 });
export type HDMI_FIXED_INTENSITY = (typeof HDMI_FIXED_INTENSITY)[keyof typeof HDMI_FIXED_INTENSITY];

/** The strip takes a colour as the character codes of its hexadecimal digits. */
const codes = (hex: string): readonly number[] => Array.from(hex, (digit) => digit.charCodeAt(0));

export const COLOR_CODES_FOR_SCENE = ofBuild('COLOR_CODES_FOR_SCENE', {
  red: codes('ff0000'),
  orange: codes('ff8000'),
  yellow: codes('ffff00'),
  green: codes('00ff00'),
  cyan: codes('00ffff'),
  blue: codes('0000ff'),
  darkmagenta: codes('8000ff'),
});
