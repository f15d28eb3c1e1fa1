import { provideZoneChangeDetection } from '@angular/core';
import { Overlays } from '../app/services/ui/overlays';

/** What a test doesn't look at opens, and waits for its answer. */
const overlay = async () => ({
  present: async () => undefined,
  dismiss: async () => true,
  onWillDismiss: () => new Promise(() => undefined),
  onDidDismiss: () => new Promise(() => undefined),
});

export default [
  provideZoneChangeDetection({ eventCoalescing: true }),
  { provide: Overlays, useValue: { alert: overlay, loader: overlay, sheet: overlay, toast: overlay } },
];
