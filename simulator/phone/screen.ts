import type { HapticsPlugin } from '@capacitor/haptics';
import type { App } from '../../src/app/native/platform';
import type { SplashScreen, StatusBar } from '../../src/app/native/screen';
import { facility } from '../facility';

const done = () => undefined;

export default [
  facility<App>('App', { minimizeApp: done }),
  facility<SplashScreen>('SplashScreen', { hide: done }),
  facility<StatusBar>('StatusBar', { show: done }),
  facility<HapticsPlugin>('Haptics', {
    vibrate: done,
    // Ionic's own controls ask for these.
    impact: done,
    notification: done,
    selectionStart: done,
    selectionChanged: done,
    selectionEnd: done,
  }),
];
