import { facility } from './phone';

export interface BarcodeScanner {
  /** Opens the camera, with a button for the torch; an empty text when the user gave up. */
  scan(options: { prompt: string; torch: boolean }): Promise<{ text: string }>;
}

export const barcodeScanner = facility<BarcodeScanner>('BarcodeScanner');
