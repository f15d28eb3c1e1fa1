import { Injectable } from '@angular/core';

/**
 * Switches on and off what the backend keeps. The changes of one thing go out one after the other, so that the last one
 * counts. Their page may be left meanwhile, and opened again.
 */
@Injectable({ providedIn: 'root' })
export class Switching {
  /** Those under way, by the id of what they change. Each gives how that is stored then. */
  private readonly changes = new Map<string, Promise<boolean>>();
  private begun = 0;

  /** `show` gets what is wished for at once, and what is stored when no other change follows. */
  async turn(
    id: string,
    isOn: boolean,
    show: (isOn: boolean) => unknown,
    send: () => Promise<unknown>,
  ): Promise<void> {
    this.begun++;
    show(isOn);
    const before = this.changes.get(id) ?? Promise.resolve(!isOn);
    const change = before.then(async (stored) => ((await send()) === undefined ? stored : isOn));
    this.changes.set(id, change);
    const stored = await change;
    if (this.changes.get(id) !== change) return;
    this.changes.delete(id);
    show(stored);
  }

  /** What is read while something is switched may be over when it arrives: then it is read again. */
  async read<Reply>(ask: () => Promise<Reply>): Promise<Reply> {
    const { begun } = this;
    await Promise.all(this.changes.values());
    const reply = await ask();
    return begun === this.begun ? reply : this.read(ask);
  }
}
