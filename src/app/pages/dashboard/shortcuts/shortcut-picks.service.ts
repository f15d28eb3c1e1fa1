import { Injectable, inject } from '@angular/core';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';

interface Pick<Shortcut> {
  /** The shortcut that stands for the choice already. */
  known: Shortcut | undefined;
  request: { type: string; [target: string]: string };
  fresh: Omit<Shortcut, '_id' | 'home'>;
  /** What was ticked or unticked stays as it was. */
  refused: () => unknown;
}

/** Puts what was ticked on the Home tab, and takes off it what was unticked. */
@Injectable({ providedIn: 'root' })
export class ShortcutPicks {
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);

  change<Shortcut extends { _id: string; home: string }>(
    shortcuts: Shortcut[],
    isWanted: boolean,
    { known, request, fresh, refused }: Pick<Shortcut>,
  ) {
    const home = this.local.getCurrentHome()!;
    if (known && !isWanted)
      this.data.postDeleteUserShortcuts(
        { id: known._id },
        () => {
          const at = shortcuts.indexOf(known);
          if (at >= 0) shortcuts.splice(at, 1);
        },
        refused,
      );
    if (!known && isWanted)
      this.data.postCreateUserShortcuts(
        { ...request, home },
        ({ _id }) => {
          shortcuts.push({ ...fresh, home, _id } as Shortcut);
          this.analytics.trackEvent('Shortcuts', 'create', request.type);
        },
        refused,
      );
  }
}
