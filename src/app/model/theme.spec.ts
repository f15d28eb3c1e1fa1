/*
 * Checks how a build's choice of looks mixes with the defaults. Each case puts its choices into
 * the shared `build` object, reads them back through the theme's getters and removes them again.
 */
import { build } from './build-settings';
import { generateElementClasses, getMiscThemeOption, getPageTheme } from './theme';
import type { ThemeChoices } from './theme';

// KETTLE chosen as 0 counts as not chosen and falls back to its default, 2. FAN has no prepared
// look: it takes the chosen 2, or 1 without a choice.
it.each<[string, ThemeChoices | undefined, string, number[], boolean]>([
  ['nothing', undefined, 'tabs-style-1 btn-style-1 alert-style-1 itm-style-1', [1, 2, 1], false],
  [
    'a few looks',
    { elements: { BUTTONS: 3 }, pages: { HOME: 3, KETTLE: 0, FAN: 2 }, misc: { dont_show_tab4: true } },
    'tabs-style-1 btn-style-3 alert-style-1 itm-style-1',
    [3, 2, 2],
    true,
  ],
])('a build that chooses %s gets the defaults for the rest', (_, choices, classes, pages, hidesTab) => {
  build.DConsts.themeConfig = choices;
  expect(generateElementClasses()).toBe(classes);
  expect((['HOME', 'KETTLE', 'FAN'] as const).map(getPageTheme)).toEqual(pages);
  expect(getMiscThemeOption('dont_show_tab4')).toBe(hidesTab);
  delete build.DConsts.themeConfig;
});
