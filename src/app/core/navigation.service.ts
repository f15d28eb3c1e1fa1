import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { ModalOptions } from '@ionic/angular';
import { SCREENS } from './screens';

/** The open modals of a set-up of several steps, the first step first. */
export type OpenSteps = Pick<HTMLIonModalElement, 'dismiss'>[];

/**
 * Opens screens by their names. What a screen is given is handed over as it is, in memory: screens change each
 * other's records, and none of it belongs into the browser's history.
 */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly controller = inject(NavController);
  private readonly modals = inject(ModalController);
  private readonly router = inject(Router);
  private handedOver: { path: string; state: unknown } | undefined;
  private opening?: string;

  /** Whether the screen is built. Controls that lead to one that isn't stay hidden. */
  has = (name: string) => !!SCREENS[name]?.load;

  getRoute(name: string): string {
    const path = this.has(name) && SCREENS[name].path;
    if (!path) throw new Error(`There is no screen "${name}" to go to`);
    return path;
  }

  push(name: string, state?: object): Promise<boolean> {
    const path = this.getRoute(name);
    this.handedOver = { path, state };
    return this.controller.navigateForward(path);
  }

  /** Leaves no screen to go back to. The screen is made anew, even if it is the one shown. */
  async navigateRoot(name: string, state?: object): Promise<boolean> {
    const path = this.getRoute(name);
    if (this.router.url.startsWith(path)) await this.controller.navigateRoot('/again', { animated: false });
    this.handedOver = { path, state };
    return this.controller.navigateRoot(path, { animationDirection: 'forward' });
  }

  pop = () => this.controller.pop();

  /** Goes back past several screens to one that lies below them. */
  backTo = (name: string) => this.controller.navigateBack(this.getRoute(name));

  /** What the opener gave to the screen that is being opened; nothing after a reload. To be asked for at creation. */
  state<State extends object>(): Partial<State> {
    const { path, state } = this.handedOver ?? {};
    const url = String(this.router.currentNavigation()?.finalUrl ?? this.router.url);
    return url.split('?')[0] === path && state ? (state as State) : {};
  }

  /**
   * Opens a screen over all others and gives what it hands back when it closes. A second tap on what opens it does
   * nothing. The steps of a set-up hand on one list, `PROCESS_MODALS`, which holds each of them while it is open.
   */
  async open<Result>(
    name: string,
    inputs: object = {},
    options: Partial<ModalOptions> = {},
  ): Promise<Result | undefined> {
    const load = SCREENS[name]?.load;
    if (!load) throw new Error(`There is no screen "${name}" to open`);
    if (this.opening === name) return undefined;
    this.opening = name;
    const { PROCESS_MODALS: steps } = inputs as { PROCESS_MODALS?: OpenSteps };
    let modal: HTMLIonModalElement | undefined;
    try {
      modal = await this.modals.create({
        component: (await load()) as ModalOptions['component'],
        componentProps: { ...inputs },
        ...options,
      });
      steps?.push(modal);
      await modal.present();
    } finally {
      this.opening = undefined;
    }
    const { data } = await modal.onDidDismiss<Result>();
    steps?.splice(steps.indexOf(modal), 1);
    return data;
  }

  /** Closes the uppermost modal. */
  close = (result?: unknown) => this.modals.dismiss(result);

  /** Closes all steps of a set-up, the last one first. Each hands back the result. */
  async closeSteps(steps: OpenSteps, result?: unknown) {
    for (const step of steps.toReversed()) await step.dismiss(result);
  }
}
