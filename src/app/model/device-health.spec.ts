/*
 * Holds the signal names at the edges of their ranges: a reading equal to a limit gets the next
 * weaker name.
 */
import { signalBand } from './device-health';

it.each([
  [-10, ''],
  [-20, 'Excellent'],
  [-65.5, 'Excellent'],
  [-67, 'Very Good'],
  [-68.9, 'Very Good'],
  [-70, 'Average'],
  [-80, 'Poor'],
  [-90, 'Very Poor'],
  [-94.9, 'Very Poor'],
  [-95, 'Almost Nothing'],
  [-120, 'Almost Nothing'],
])('a signal of %d dBm is "%s"', (signal, band) => expect(signalBand(signal)).toBe(band));
