import { Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import { EMPTY, delay, of, switchMap } from 'rxjs';
import type { Observable } from 'rxjs';

/** Fetches the code of the tabs once the first screen stands, so that a tap on a tab answers at once. */
@Injectable({ providedIn: 'root' })
export class TabPreloading implements PreloadingStrategy {
  private readonly tabs = [
    'app',
    'home',
    'rooms',
    'scenes',
    'remotes',
    'settings',
    ':tab/SwitchesInRoomPage',
  ];

  preload({ path = '' }: Route, load: () => Observable<unknown>) {
    return this.tabs.includes(path) ? of(null).pipe(delay(1000), switchMap(load)) : EMPTY;
  }
}
