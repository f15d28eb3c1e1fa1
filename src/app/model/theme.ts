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

interface Look {
  default: { light: number; dark: number };
  /** `main` begins the look's style class, its number ends it. */
  sass_vars: { main: string; text?: string; background?: string };
}

interface PageLook extends Look {
  /** The numbers that a build can choose from. */
  styles: readonly number[];
  /** Parts of the page that some of its looks have. */
  blocks?: Record<'power' | 'counts', Partial<Record<number, boolean>>>;
}

const look = (main: string, first = 1): Look => ({
  default: { light: first, dark: first },
  sass_vars: { main },
});
const page = (main: string, styles: number[], first?: number): PageLook => ({ ...look(main, first), styles });

const ON_FIRST_TWO = { 1: true, 2: true, 3: false, 4: false };

/** The prepared looks. */
export const CONF: {
  elements: Record<keyof typeof ELEMENTS, Look>;
  pages: Partial<Record<keyof typeof PAGES, PageLook>>;
  misc: Record<keyof typeof MISC_KEYS, boolean>;
} = {
  elements: {
    TAB_BAR: look('tabs-style'),
    BUTTONS: {
      default: { light: 2, dark: 1 },
      sass_vars: { main: 'btn-style', text: 'btn-text-color', background: 'btn-bg-color' },
    },
    ITEMS: look('itm-style'),
    ALERTS: look('alert-style'),
  },
  pages: {
    HOME: {
      ...page('home-page-style', [1, 2, 3, 4, 5, 7]),
      blocks: { power: ON_FIRST_TWO, counts: ON_FIRST_TWO },
    },
    ROOMS: page('rooms-page-style', [1, 2, 3, 4]),
    REMOTES: page('remote-page-style', [1, 2, 3, 4]),
    SWITCHES: page('switches-page-style', [1, 2, 3, 4]),
    SCENES: page('scenes-page-style', [1, 2]),
    SETTINGS: page('settings-page-style', [1, 2]),
    DEVICE_CATALOG: page('device-catalog-page-style', [1, 2, 3]),
    KETTLE: page('kettle-page-style', [1, 2, 3], 2),
    GRINDER: page('grinder-page-style', [1, 2, 3], 2),
    CHIMNEY: page('chimney-page-style', [1, 2, 3], 2),
    GEYSER: page('geyser-page-style', [1, 2, 3], 2),
    LOGIN: page('login-page-style', [1, 2, 3]),
    INDUCTION_COOKTOP: page('induction-cooktop-page-style', [1, 2, 3]),
  },
  misc: {
    dont_show_tab1: false,
    dont_show_tab2: false,
    dont_show_tab3: false,
    dont_show_tab4: false,
    dont_show_tab5: false,
    dont_show_device_cat: false,
    dont_show_workflows: false,
  },
};

const choices = () => build.DConsts.themeConfig ?? {};

/** An element that the build says nothing of has look 1, whatever its defaults. */
export const getElementTheme = (element: keyof typeof ELEMENTS) => choices().elements?.[element] || 1;
export const getPageTheme = (page: keyof typeof PAGES) =>
  choices().pages?.[page] || CONF.pages[page]?.default.light || 1;
export const getMiscThemeOption = (key: keyof typeof MISC_KEYS) =>
  choices().misc?.[key] === true || CONF.misc[key];

/** Whether the demo account is offered inside the app instead of on the sign-in screen. */
export const getIsExploreAppDemoInside = () => !!build.DConsts.isExploreAppDemoInside;

/** The classes of the app's root element: one look each for tab bar, buttons, alerts and list items. */
export const generateElementClasses = () =>
  (['TAB_BAR', 'BUTTONS', 'ALERTS', 'ITEMS'] as const)
    .map((element) => `${CONF.elements[element].sass_vars.main}-${getElementTheme(element)}`)
    .join(' ');
