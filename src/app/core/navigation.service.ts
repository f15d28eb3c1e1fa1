import { DestroyRef, Injectable, InjectionToken, inject } from '@angular/core';
import type { Type } from '@angular/core';
import { Router } from '@angular/router';
import type { ModalOptions } from '@ionic/angular';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { delay } from '../model/time';
import { Platform } from '../native/platform';
import type { InputsOf, ResultOf, ScreenName, StateOf } from '../screens';
import { ENDED } from '../services/ui/overlays';

export interface Screen<Name extends string = string> {
  /** A screen without a path is only ever opened as a modal. */
  path?: string;
  /** Fetches the screen's code. */
  load: () => Promise<{ default: Type<unknown> }>;
  /** Only for those who aren't signed in. */
  for?: 'guest';
  /** The screen that is shown instead when what this one was given is gone, as after a reload. */
  from?: Name;
}

/** The table of screens. It knows every page, so the app's lower layers get it from outside; alone they have none. */
export const SCREENS = new InjectionToken<Record<string, Screen>>('screens', { factory: () => ({}) });

/** What a page was given, which may be nothing. */
interface Given {
  path: string;
  state: unknown;
}

interface StepInputs {
  PROCESS_MODALS?: object;
}

/** All that lies over the pages, but for short messages and the loader, which end by themselves. */
const OVERLAYS = 'ion-modal, ion-alert, ion-action-sheet, ion-popover, ion-picker';
/** What can lie over a modal and wants an answer of its own. A screen's popover is there, hidden, before it is opened. */
const QUESTIONS = ':is(ion-alert, ion-action-sheet, ion-popover, ion-loading):not(.overlay-hidden)';

/** In ms, how long a page is seen to go. */
const LEAVING = 300;

/**
 * Opens screens by their names. What a screen is given is handed over as it is, in memory: screens change each
 * other's records, and none of it belongs into the browser's history.
 */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly controller = inject(NavController);
  private readonly modals = inject(ModalController);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly screens = inject(SCREENS);
  private handedOver?: Given;
  private opening?: string;
  /** What the open pages were given. */
  private readonly givenPages = new Set<Given>();
  /** The uppermost last. */
  private readonly openModals: HTMLIonModalElement[] = [];

  constructor() {
    // What lies on top Ionic closes by itself, but for what lies below a toast. It takes no press while one is under way.
    document.addEventListener('ionBackButton', (event) =>
      (event as CustomEvent).detail.register(99, () => this.goBack()),
    );
  }

  get topModal(): HTMLIonModalElement | undefined {
    return this.openModals.at(-1);
  }

  /** The address of the page that is shown, or on its way. */
  get address(): string {
    return String(this.router.currentNavigation()?.finalUrl ?? this.router.url).split('?')[0];
  }

  getRoute(name: ScreenName): string {
    const { path } = this.screens[name];
    if (!path) throw new Error(`"${name}" is no page to go to`);
    return path;
  }

  /** Within a tab the screen opens in that one, whichever its path names: the way back leads to its opener. */
  async push<Name extends ScreenName>(name: Name, state?: StateOf<Name>): Promise<boolean> {
    const path = this.pathHere(name);
    this.handedOver = { path, state };
    return this.controller.navigateForward(path);
  }

  /** Leaves nothing to go back to, nor anything open above. */
  async navigateRoot<Name extends ScreenName>(name: Name, state?: StateOf<Name>): Promise<boolean> {
    await this.closeAll();
    return this.changeRoot(name, state, '');
  }

  /** Leaves nothing to go back to in its tab. The screen is made anew, even if it is the one shown. */
  async changeRoot<Name extends ScreenName>(
    name: Name,
    state?: StateOf<Name>,
    tab = tabOf(this.getRoute(name)),
  ): Promise<boolean> {
    const path = this.getRoute(name);
    if (this.router.url.startsWith(path))
      await this.controller.navigateRoot(`${tab}/again`, { animated: false, skipLocationChange: true });
    this.handedOver = { path, state };
    return this.controller.navigateRoot(path, { animationDirection: 'forward' });
  }

  /** After a reload nothing lies below a page: then its tab's first one does. */
  pop = async () => (await this.controller.pop()) || this.controller.navigateBack(tabOf(this.address));

  /** Goes back past several screens to one that lies below them. */
  backTo = (name: ScreenName) => this.controller.navigateBack(this.pathHere(name));

  private pathHere(name: ScreenName): string {
    const path = this.getRoute(name);
    const [own, here] = [tabOf(path), tabOf(this.address)];
    return path === own || !here.startsWith(TABS) ? path : here + path.slice(own.length);
  }

  /**
   * What the opener gave to the page that is being opened; nothing after a reload. To be asked for at creation. The page
   * keeps it in a public field `given`: by its type the compiler checks the openers.
   */
  state<State extends object>(): Partial<State> {
    const given = this.givenTo(this.address);
    if (!given) return {};
    const page = { ...given };
    this.givenPages.add(page);
    inject(DestroyRef).onDestroy(() => this.givenPages.delete(page));
    return (page.state ?? {}) as State;
  }

  /** The same for a screen that is never shown without: its column `from` then takes its place. */
  given = <State extends object>(): State => this.state<State>() as State;

  /** What the page at this path is given if it is opened now. One that is just closing hands it on. */
  givenTo = (path: string): Given | undefined =>
    this.handedOver?.path === path
      ? this.handedOver
      : [...this.givenPages].find((page) => page.path === path);

  /**
   * Opens a screen over all others and gives what it hands back when it closes. A second tap on what opens it does
   * nothing.
   */
  async open<Name extends ScreenName>(
    name: Name,
    inputs?: InputsOf<Name>,
    options: Partial<ModalOptions> = {},
  ): Promise<ResultOf<Name> | undefined> {
    if (this.opening === name) return undefined;
    this.opening = name;
    const opener = focused();
    let modal: HTMLIonModalElement | undefined;
    try {
      modal = await this.modals.create({
        component: (await this.screens[name].load()).default as ModalOptions['component'],
        componentProps: { ...inputs },
        ...options,
      });
      this.openModals.push(modal);
      await modal.present();
      label(modal);
    } catch (error) {
      if (modal) this.forget(modal);
      throw error;
    } finally {
      this.opening = undefined;
    }
    const { data } = await modal.onDidDismiss<ResultOf<Name>>();
    this.forget(modal);
    // Ionic gives the focus back to what had it last, and that may have been a loader.
    if (document.activeElement === document.body) opener?.focus();
    return data;
  }

  /** Closes all screens that were given these `steps`, at once. Until they are gone nothing takes a tap. */
  async closeSteps(steps: object): Promise<void> {
    const modals = this.openModals.filter(
      ({ componentProps }) => (componentProps as StepInputs).PROCESS_MODALS === steps,
    );
    // Only the last one is seen to go.
    for (const modal of modals.slice(0, -1)) modal.animated = false;
    const ignore = (tap: Event) => (tap.stopPropagation(), tap.preventDefault());
    document.addEventListener('click', ignore, true);
    try {
      await Promise.all(modals.map((modal) => modal.dismiss()));
    } finally {
      document.removeEventListener('click', ignore, true);
    }
  }

  /** Closes whatever lies over the pages, but for what forbids the use of the app. */
  async closeAll() {
    const overlays = [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)].toReversed();
    await Promise.all(
      overlays
        .filter((overlay) => !overlay.classList.contains(STAYS))
        .map((overlay) => overlay.dismiss(undefined, ENDED)),
    );
  }

  /**
   * The phone's back button closes what can be closed this way. Of the pages below a modal it changes none. Where there
   * is nothing to go back to it leaves the app, as every other.
   */
  private async goBack() {
    const { topModal } = this;
    if (document.querySelector(QUESTIONS)) return;
    if (topModal) {
      if (topModal.backdropDismiss) void topModal.dismiss(undefined, 'backdrop');
    } else if (await this.controller.pop()) await delay(LEAVING);
    else await this.platform.minimize();
  }

  private forget(modal: HTMLIonModalElement) {
    const at = this.openModals.indexOf(modal);
    if (at >= 0) this.openModals.splice(at, 1);
  }
}

/** What the addresses of the tabs begin with. */
export const TABS = '/app/';

/** The first page of the tab in which a page lies. */
const tabOf = (path: string) => path.split('/', 3).join('/');

/** The class of a modal that outlives every change of the root below it. */
export const STAYS = 'stays';

/** What has the focus, down to the button within Ionic's. */
function focused(): HTMLElement | undefined {
  let element = document.activeElement;
  while (element?.shadowRoot?.activeElement) element = element.shadowRoot.activeElement;
  return (element as HTMLElement | null) ?? undefined;
}

/** Gives the dialog, which lies in the modal's shadow, the name that its title shows. */
function label(modal: HTMLIonModalElement) {
  const title = modal.querySelector('ion-title, h1, h2')?.textContent?.trim();
  if (title) modal.shadowRoot?.querySelector('[role=dialog]')?.setAttribute('aria-label', title);
}
