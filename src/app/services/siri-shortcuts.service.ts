import { Injectable, inject } from '@angular/core';
import { Platform } from '../native/platform';
import { siriShortcuts } from '../native/siri-shortcuts';
import type { SiriShortcut } from '../native/siri-shortcuts';

/** Offers what the app can do to Siri. Other phones have none. */
@Injectable({ providedIn: 'root' })
export class SiriShortcutsService {
  private readonly isIos = inject(Platform).isIos;

  presentSiriShortcut(shortcut: Omit<SiriShortcut, 'isEligibleForSearch' | 'isEligibleForPrediction'>) {
    if (!this.isIos) return;
    siriShortcuts
      .present({ ...shortcut, isEligibleForSearch: true, isEligibleForPrediction: true })
      .catch((error) => console.warn('Siri did not take the shortcut', error));
  }
}
