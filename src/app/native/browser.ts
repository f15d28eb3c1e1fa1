import { Capacitor } from '@capacitor/core';

/** Opens an address outside the app, in the phone's own browser. */
export function openInSystemBrowser(url: string) {
  window.open(url, Capacitor.isNativePlatform() ? '_system' : '_blank', 'noopener');
}
