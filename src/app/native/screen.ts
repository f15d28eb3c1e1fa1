import { facility } from './phone';

export const splashScreen = facility<{ hide(): Promise<void> }>('SplashScreen');
export const statusBar = facility<{ show(): Promise<void> }>('StatusBar');
