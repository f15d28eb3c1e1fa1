import { registerPlugin } from '@capacitor/core';
import type { PluginListenerHandle } from '@capacitor/core';

/** What every facility of the phone can do besides its own calls. */
export interface Facility {
  addListener(event: string, handler: (data: never) => void): Promise<PluginListenerHandle>;
}

/**
 * A facility of the phone: its plugin on a phone; in a browser what `web` gives, or else the same facility of the
 * simulated phone, which takes its time, can refuse and can be missing. A call to a missing facility rejects.
 */
export function facility<T extends object>(name: string, web?: () => Promise<T>): T & Facility {
  return registerPlugin<T & Facility>(name, {
    web:
      web ??
      (() =>
        import('./web/simulated-phone').then(({ simulatedFacility }) =>
          simulatedFacility<T & Facility>(name),
        )),
  });
}
