import { Injectable, inject } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import type { InputsOf, ScreenName } from '../screens';
import { AlertService } from '../services/ui/alert.service';
import type { TextKey } from '../services/texts';
import { NavigationService } from './navigation.service';
import { getTransition } from './transitions';

/** The steps of one set-up. Each stays open beneath the next one, and they are left together. */
export class SetupSteps {
  private hasAdded = false;
  private isLeft = false;

  /** `refresh`: whoever opened the set-up reads its devices again. */
  constructor(
    private readonly navigation: NavigationService,
    private readonly alerts: AlertService,
    private readonly refresh: () => unknown,
  ) {}

  /** Opens the next step; resolves when the user is back from it. */
  async open<Name extends ScreenName>(
    name: Name,
    inputs: InputsOf<Name>,
    options?: Partial<ModalOptions>,
  ): Promise<void> {
    if (this.isLeft) return;
    const shared = { ...inputs, PROCESS_MODALS: this };
    await this.navigation.open(name, shared, { ...getTransition('CONFIGURATION'), ...options });
  }

  /** Something new is in the home, which whoever opened the set-up doesn't know yet. */
  added() {
    if (this.isLeft) this.refresh();
    else this.hasAdded = true;
  }

  /** Asks whether to leave the set-up, and leaves it. */
  async ask(message: TextKey = 'common.exitText'): Promise<void> {
    const question = {
      title: 'common.exitSet',
      message,
      cancel: 'common.continue',
      ok: 'common.exit',
    } as const;
    if (await this.alerts.confirm(question)) await this.leave();
  }

  async leave(): Promise<void> {
    this.isLeft = true;
    await this.navigation.closeSteps(this);
  }

  /** The first step has closed, and all others with it. */
  end() {
    this.isLeft = true;
    if (this.hasAdded) this.refresh();
  }
}

/** Begins set-ups of several steps, such as adding a device. */
@Injectable({ providedIn: 'root' })
export class Setups {
  private readonly alerts = inject(AlertService);
  private readonly navigation = inject(NavigationService);

  /** `refresh` runs once the set-up is over, by whatever way, if something was added. */
  async begin<Name extends ScreenName>(
    name: Name,
    inputs: InputsOf<Name>,
    refresh: () => unknown = () => undefined,
  ): Promise<void> {
    const steps = new SetupSteps(this.navigation, this.alerts, refresh);
    await steps.open(name, inputs, { enterAnimation: undefined, leaveAnimation: undefined });
    steps.end();
  }
}
