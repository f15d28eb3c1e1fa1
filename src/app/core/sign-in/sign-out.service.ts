import { Injectable, inject } from '@angular/core';
import type { StateOf } from '../../screens';
import { DataService } from '../../services/data/data.service';
import { ErrorReporter } from '../../services/error-reporter.service';
import { MqttService } from '../../services/links/mqtt.service';
import { LocalService } from '../../services/local.service';
import { NavigationService } from '../navigation.service';

/** The one way out of an account, whoever asks for it. Who wants a confirmation asks for it before. */
@Injectable({ providedIn: 'root' })
export class SignOut {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);
  private readonly reporter = inject(ErrorReporter);

  /** A session ends once, however many ask for it meanwhile. */
  private leaving?: Promise<void>;

  /**
   * Tells the backend and leaves, whatever it answers. Without `waits` it is told, but not waited for. `next` is what
   * the sign-in screen is to do.
   */
  signOut = ({ waits = true, next }: { waits?: boolean; next?: StateOf<'LoginPage'> } = {}) =>
    this.once(async () => {
      // Sent before the tokens go: the backend must know whose phone to forget.
      const isTold = this.tellBackend(waits);
      if (waits) await isTold;
      await this.end(next);
    });

  /** Leaves without a word to the backend. */
  leave = () => this.once(() => this.end());

  /** The backend takes the user's tokens no more. */
  async expire(): Promise<void> {
    await this.leave();
    this.reporter.handleManualError('MLG0', 6);
  }

  /** Clears who was signed in from this phone. Nothing that fails keeps the user in. */
  async forget(): Promise<void> {
    // First: without a home to name, nobody may be asked for anything.
    this.mqtt.disconnect();
    await this.local.logout();
  }

  private once(way: () => Promise<void>): Promise<void> {
    return (this.leaving ??= way().finally(() => (this.leaving = undefined)));
  }

  private async end(next?: StateOf<'LoginPage'>): Promise<void> {
    await this.forget();
    await this.navigation.navigateRoot('LoginPage', next);
  }

  private tellBackend(loader: boolean): Promise<unknown> {
    const notification_id = this.local.getOneSignalIds()?.userId;
    // Who leaves needs no word on the network.
    const options = { loader, silent: true, keepOnlineStatus: true };
    return new Promise((done) => this.data.postLogout({ notification_id }, done, done, options));
  }
}
