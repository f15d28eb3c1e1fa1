import { Injectable, NgZone, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Subject } from 'rxjs';
import { facility } from './phone';

export type PlatformName = 'android' | 'ios' | 'mobileweb';

export interface App {
  minimizeApp(): Promise<void>;
}

const App = facility<App>('App');

/** The phone that the app runs on. A browser can pose as one: open the app with `?as=android` or `?as=ios`. */
@Injectable({ providedIn: 'root' })
export class Platform {
  readonly name = platformName();
  readonly isAndroid = this.name === 'android';
  readonly isIos = this.name === 'ios';
  /** The phone's system; nothing in a browser that poses as none. */
  getPlatform = () => (this.name === 'mobileweb' ? undefined : this.name);
  /** Shows the phone's home screen; the app stays open behind it. */
  minimize = () => App.minimizeApp();
  /** The app has come back to the foreground. */
  readonly resumed = new Subject<void>();

  constructor() {
    const zone = inject(NgZone);
    const resume = () => zone.run(() => this.resumed.next());
    App.addListener('resume', resume).catch(() => undefined);
    if (!Capacitor.isNativePlatform())
      document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && resume());
  }
}

export function platformName(): PlatformName {
  const real = Capacitor.getPlatform();
  if (real === 'android' || real === 'ios') return real;
  const asked = new URLSearchParams(location.search).get('as');
  if (asked) sessionStorage.setItem('as', asked);
  const pose = asked ?? sessionStorage.getItem('as');
  return pose === 'android' || pose === 'ios' ? pose : 'mobileweb';
}
