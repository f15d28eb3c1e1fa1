import { Injectable, Injector, inject } from '@angular/core';
import type { ActionSheetOptions, AlertOptions, LoadingOptions, ToastOptions } from '@ionic/angular';

/** Whoever asks first gets it first, so that what is opened later lies on top. */
function once<Code>(fetch: () => Promise<Code>) {
  let code: Promise<Code> | undefined;
  return () =>
    (code ??= fetch().catch((error) => {
      code = undefined;
      throw error;
    }));
}

/** Ionic's overlays are no part of the first load: the code of each comes with its first use. */
const load = {
  alert: once(() => import('@ionic/angular/alert-controller').then((code) => code.AlertController)),
  loader: once(() => import('@ionic/angular/loading-controller').then((code) => code.LoadingController)),
  sheet: once(() =>
    import('@ionic/angular/action-sheet-controller').then((code) => code.ActionSheetController),
  ),
  toast: once(() => import('@ionic/angular/toast-controller').then((code) => code.ToastController)),
};

@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly injector = inject(Injector);

  alert = async (options: AlertOptions) => this.injector.get(await load.alert()).create(options);
  loader = async (options: LoadingOptions) => this.injector.get(await load.loader()).create(options);
  sheet = async (options: ActionSheetOptions) => this.injector.get(await load.sheet()).create(options);
  toast = async (options: ToastOptions) => this.injector.get(await load.toast()).create(options);

  /** So that the first use needn't wait for it. */
  prepare = () => Promise.all(Object.values(load).map((fetch) => fetch()));
}

/** The role with which everything open is closed when the session behind it ends: nobody has answered anything. */
export const ENDED = 'ended';

/** What lies at the lower edge of what the user sees: the footer or low button of the screen on top, or the tab bar. */
export function lowestBar(): HTMLElement | undefined {
  const modal = [...document.querySelectorAll<HTMLElement>('ion-modal.show-modal')].at(-1);
  const bars = [
    ...(modal ?? document).querySelectorAll<HTMLElement>('ion-footer, ion-tab-bar, .sheet > .main'),
  ].filter((bar) => {
    const { top, height } = bar.getBoundingClientRect();
    // The button of a long form may have been scrolled up, or lie below the screen.
    const isLow = !bar.matches('.main') || (top > innerHeight / 2 && top < innerHeight);
    return height && isLow && !bar.closest('.ion-page-hidden, .ion-page-invisible');
  });
  return bars.reduce<HTMLElement | undefined>(
    (lowest, bar) =>
      !lowest || bar.getBoundingClientRect().top < lowest.getBoundingClientRect().top ? bar : lowest,
    undefined,
  );
}
