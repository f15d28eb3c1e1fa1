/*
 * Checks which backlight settings come out for a device whose features list both kinds, depending
 * on the flags and records in its configuration.
 */
import { supportedSettings } from './additional-settings';

const both = { rgb_backlight: { supported: true }, rgb_backlight_mono: { supported: true } };
const vRgblgtCfg = '{"v":[1,2,3,4,5,6,80,20,30],"id":7}';
const vRgblgtCfgm = '{"v":[80,20,30]}';

it.each([
  [
    'the coloured backlight of two',
    { vRgblgt: '1', vRgblgtm: 1, vRgblgtCfg, vRgblgtCfgm },
    ['rgb_backlight'],
  ],
  ['a plain backlight', { vRgblgtm: 1, vRgblgtCfg, vRgblgtCfgm }, ['rgb_backlight_mono']],
  ['no backlight that the device keeps unreadably', { vRgblgt: 1, vRgblgtCfg: '{"v":' }, []],
  ['no backlight without a configuration', undefined, []],
])('shows %s', (_, config, expected) => {
  // The unreadable record makes the code warn; the stub keeps that out of the test's output.
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(supportedSettings(both, config).map(({ actualName }) => actualName)).toEqual(expected);
});
