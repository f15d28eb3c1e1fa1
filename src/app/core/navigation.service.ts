import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { ModalController, NavController } from '@ionic/angular';
import type { ModalOptions } from '@ionic/angular';
import { SCREENS } from './screens';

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

  /** Opens a screen over all others and gives what it hands back when it closes. */
  async open<Result>(
    name: string,
    inputs: object = {},
    options: Partial<ModalOptions> = {},
  ): Promise<Result | undefined> {
    const load = SCREENS[name]?.load;
    if (!load) throw new Error(`There is no screen "${name}" to open`);
    const modal = await this.modals.create({
      component: (await load()) as ModalOptions['component'],
      componentProps: { ...inputs },
      ...options,
    });
    await modal.present();
    return (await modal.onDidDismiss<Result>()).data;
  }

  /** Closes the uppermost modal. */
  close = (result?: unknown) => this.modals.dismiss(result);
}
