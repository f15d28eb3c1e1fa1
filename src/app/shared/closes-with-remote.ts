import { inject } from '@angular/core';
import { thisScreen } from '../core/this-screen';
import { EventsService } from '../services/events.service';

/** Closes a screen that was given what its remote was before the settings changed it: the list opens it anew. */
export function closesWithRemote(appliance: string) {
  const screen = thisScreen();
  const stop = inject(EventsService).subscribe('remote_changed', (changed) => {
    if (changed !== appliance) return;
    stop();
    void screen.close();
  });
  screen.endsWith(stop);
}
