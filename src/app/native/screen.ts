import { facility } from './phone';

export interface SplashScreen {
  hide(): Promise<void>;
}

export interface StatusBar {
  show(): Promise<void>;
}

export const splashScreen = facility<SplashScreen>('SplashScreen');
export const statusBar = facility<StatusBar>('StatusBar');
