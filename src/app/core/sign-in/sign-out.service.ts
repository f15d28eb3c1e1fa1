import { Injectable, inject } from '@angular/core';
import { DataService } from '../../services/data/data.service';
import { MqttService } from '../../services/links/mqtt.service';
import { LocalService } from '../../services/local.service';
import { NavigationService } from '../navigation.service';

/** The one way out of an account. Who wants a confirmation asks for it before. */
@Injectable({ providedIn: 'root' })
export class SignOut {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);

  /**
   * Tells the backend and leaves, whatever it answers. Without `waits` it is told, but not waited for. `next` is what
   * the sign-in screen is to do.
   */
  async signOut({ waits = true, next }: { waits?: boolean; next?: object } = {}): Promise<void> {
    // Sent before the tokens go: the backend must know whose phone to forget.
    const isTold = this.tellBackend(waits);
    if (waits) await isTold;
    await this.leave(next);
  }

  /** Clears who was signed in from this phone and shows the sign-in screen. Nothing that fails keeps the user in. */
  async leave(next?: object): Promise<void> {
    await this.local.logout().catch((error) => console.warn('Signed out with trouble', error));
    this.mqtt.disconnect();
    await this.navigation.navigateRoot('LoginPage', next);
  }

  private tellBackend(loader: boolean): Promise<unknown> {
    const notification_id = this.local.getOneSignalIds()?.userId;
    // Who leaves needs no word on the network.
    const options = { loader, silent: true, keepOnlineStatus: true };
    return new Promise((done) => this.data.postLogout({ notification_id }, done, done, options));
  }
}
