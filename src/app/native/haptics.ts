import { facility } from './phone';

export const haptics = facility<{ vibrate(options: { duration: number }): Promise<void> }>('Haptics');
