/*
 * Lets the app make the phone vibrate for a given duration.
 */
import { facility } from './phone';

export interface Haptics {
  vibrate(options: { duration: number }): Promise<void>;
}

export const haptics = facility<Haptics>('Haptics');
