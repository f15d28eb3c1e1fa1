import type { Haptics } from '../../src/app/native/haptics';
import type { SplashScreen, StatusBar } from '../../src/app/native/screen';
import { facility } from '../facility';

const done = () => undefined;

export default [
  facility<SplashScreen>('SplashScreen', { hide: done }),
  facility<StatusBar>('StatusBar', { show: done }),
  facility<Haptics>('Haptics', { vibrate: done }),
];
