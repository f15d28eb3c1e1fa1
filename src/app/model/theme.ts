import { build } from './build-settings';

/** The build's choice among the prepared looks: style numbers by element and page, and switches. */
export interface ThemeChoices {
  elements?: Partial<Record<keyof typeof ELEMENTS, number>>;
  pages?: Partial<Record<keyof typeof PAGES, number>>;
  misc?: Record<string, boolean | number | undefined>;
}

export const ELEMENTS = { TAB_BAR: 'TAB_BAR', BUTTONS: 'BUTTONS', ITEMS: 'ITEMS', ALERTS: 'ALERTS' } as const;

export const PAGES = {
  HOME: 'HOME',
  ROOMS: 'ROOMS',
  SWITCHES: 'SWITCHES',
  SCENES: 'SCENES',
  REMOTES: 'REMOTES',
  DEVICE_CATALOG: 'DEVICE_CATALOG',
  KETTLE: 'KETTLE',
  GEYSER: 'GEYSER',
  GRINDER: 'GRINDER',
  COOKERv2: 'COOKERv2',
  SETTINGS: 'SETTINGS',
  LOGIN: 'LOGIN',
  CHIMNEY: 'CHIMNEY',
  FAN: 'FAN',
  INDUCTION_COOKTOP: 'INDUCTION_COOKTOP',
} as const;

export const MISC_KEYS = {
  dont_show_tab1: 'dont_show_tab1',
  dont_show_tab2: 'dont_show_tab2',
  dont_show_tab3: 'dont_show_tab3',
  dont_show_tab4: 'dont_show_tab4',
  dont_show_tab5: 'dont_show_tab5',
  dont_show_device_cat: 'dont_show_device_cat',
  dont_show_workflows: 'dont_show_workflows',
} as const;

/** Pages whose first look isn't number 1. */
const PAGE_DEFAULTS: ThemeChoices['pages'] = { KETTLE: 2, GRINDER: 2, CHIMNEY: 2, GEYSER: 2 };

/** The looks of the Home tab that show the power chart and the counts. */
const HOME_BLOCKS: Record<number, { power: boolean; counts: boolean }> = {
  1: { power: true, counts: true },
  2: { power: true, counts: true },
};

const choices = () => build.DConsts.themeConfig ?? {};

export const getElementTheme = (element: keyof typeof ELEMENTS) => choices().elements?.[element] || 1;
export const getPageTheme = (page: keyof typeof PAGES) => choices().pages?.[page] || PAGE_DEFAULTS[page] || 1;
export const getMiscThemeOption = (key: keyof typeof MISC_KEYS) => choices().misc?.[key] === true;
export const getHomeBlocks = (style: number) => HOME_BLOCKS[style] ?? { power: false, counts: false };

/** Whether the demo account is offered inside the app instead of on the sign-in screen. */
export const getIsExploreAppDemoInside = () => !!build.DConsts.isExploreAppDemoInside;

/** The classes of the app's root element: one look each for tab bar, buttons, alerts and list items. */
export const generateElementClasses = () =>
  [
    `tabs-style-${getElementTheme('TAB_BAR')}`,
    `btn-style-${getElementTheme('BUTTONS')}`,
    `alert-style-${getElementTheme('ALERTS')}`,
    `itm-style-${getElementTheme('ITEMS')}`,
  ].join(' ');
