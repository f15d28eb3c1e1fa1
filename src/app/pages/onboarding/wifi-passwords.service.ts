import { Injectable, inject } from '@angular/core';
import { PersistentStore } from '../../services/store/persistent-store.service';
import type { StoredDocument } from '../../services/store/persistent-store.service';

interface StoredPasswords extends StoredDocument {
  /** Passwords by the names of their networks. */
  data?: Record<string, string>;
}

/** The passwords that the user gave for Wi-Fi networks, offered again when the next device is set up. */
@Injectable({ providedIn: 'root' })
export class WifiPasswords {
  private readonly store = inject(PersistentStore);

  async load(): Promise<Map<string, string>> {
    const [stored] = (await this.store.getADoc<StoredPasswords>('wirelessfidelity', '__')) ?? [];
    return new Map(Object.entries(stored?.data ?? {}));
  }

  async remember(network: string, password: string): Promise<void> {
    const passwords = (await this.load()).set(network, password);
    const document: StoredPasswords = { data: Object.fromEntries(passwords) };
    await this.store
      .add('wirelessfidelity', '__', document)
      .catch((error) => console.warn('A Wi-Fi password was not kept', error));
  }
}
