import { Injectable, inject } from '@angular/core';
import { LocalService } from '../services/local.service';

type Show = (isOn: boolean) => unknown;

interface Change {
  isOn: boolean;
  show: Show;
  /** How the thing is stored afterwards. */
  stored: Promise<boolean>;
}

/**
 * Switches on and off what the backend keeps. The changes of one thing go out one after the other, so that the last one
 * counts. Their page may be left meanwhile, and opened again.
 */
@Injectable({ providedIn: 'root' })
export class Switching {
  private readonly local = inject(LocalService);
  /** The last one of each thing, while it is under way, by the thing's id. */
  private readonly changes = new Map<string, Change>();
  private ended = 0;

  /** `show` gets what is wished for at once, and what is stored when no other change follows. */
  async turn(id: string, isOn: boolean, show: Show, send: () => Promise<unknown>): Promise<void> {
    show(isOn);
    const { session } = this.local;
    const before = this.changes.get(id)?.stored ?? Promise.resolve(!isOn);
    // What still waits when its user has signed out would go out for the next one.
    const stored = before.then(async (stored) =>
      session !== this.local.session || (await send()) === undefined ? stored : isOn,
    );
    const change = { isOn, show, stored };
    this.changes.set(id, change);
    const end = await stored;
    this.ended++;
    if (this.changes.get(id) !== change) return;
    this.changes.delete(id);
    change.show(end);
  }

  /** What is read while a change ends may be over when it arrives: then it is read again. */
  async read<Reply>(ask: () => Promise<Reply>): Promise<Reply> {
    const { ended } = this;
    const reply = await ask();
    return ended === this.ended ? reply : this.read(ask);
  }

  /** Takes a change that is still under way to what was read meanwhile. */
  follow(id: string, show: Show) {
    const change = this.changes.get(id);
    if (!change) return;
    change.show = show;
    show(change.isOn);
  }
}
