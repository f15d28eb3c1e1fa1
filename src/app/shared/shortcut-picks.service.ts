import { Injectable, inject } from '@angular/core';
import { AnalyticsService } from '../services/analytics.service';
import { DataService } from '../services/data/data.service';
import { LocalService } from '../services/local.service';

/** What can be ticked in a picker; each has one of the two. */
export interface Box {
  is_shortcut?: boolean;
  checked?: boolean;
}

interface Pick<Shortcut> {
  /** Whether a shortcut stands for the choice. */
  isFor: (shortcut: Shortcut) => boolean;
  request: { type: string; [target: string]: unknown };
  fresh: Omit<Shortcut, '_id' | 'home'>;
}

/** Puts what was ticked on the Home tab, and takes off it what was unticked. */
@Injectable({ providedIn: 'root' })
export class ShortcutPicks {
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);

  private readonly sending = new Set<Box>();

  /** A box can be tapped again while its change is under way: what it says in the end is stored, or it goes back. */
  async change<Shortcut extends { _id: string; home?: string }>(
    shortcuts: Shortcut[],
    box: Box,
    pick: Pick<Shortcut>,
    tick: keyof Box = 'is_shortcut',
  ) {
    if (this.sending.has(box)) return;
    this.sending.add(box);
    for (;;) {
      const known = shortcuts.find(pick.isFor);
      if (!!known === !!box[tick]) break;
      const isDone = known ? await this.remove(shortcuts, known) : await this.add(shortcuts, pick);
      if (!isDone) box[tick] = !!known;
    }
    this.sending.delete(box);
  }

  private async remove<Shortcut extends { _id: string }>(shortcuts: Shortcut[], known: Shortcut) {
    if ((await this.data.ask.postDeleteUserShortcuts({ id: known._id })) === undefined) return false;
    const at = shortcuts.findIndex(({ _id }) => _id === known._id);
    if (at >= 0) shortcuts.splice(at, 1);
    return true;
  }

  private async add<Shortcut extends { _id: string; home?: string }>(
    shortcuts: Shortcut[],
    { request, fresh }: Pick<Shortcut>,
  ) {
    const home = this.local.getCurrentHome()!;
    const made = await this.data.ask.postCreateUserShortcuts({ ...request, home });
    if (!made) return false;
    shortcuts.push({ ...fresh, home, _id: made._id } as Shortcut);
    this.analytics.trackEvent('Shortcuts', 'create', request.type);
    return true;
  }
}
