import { facility } from './phone';

export interface HotCode {
  /** Checks for, downloads and installs new app code; it takes effect at the next start. */
  sync(dialog: Record<string, string | boolean>): Promise<{ status: string }>;
}

/** Updates of the app's own code between two versions in the store. */
export const hotCode = facility<HotCode>('HotCode');

export interface TrackingPermission {
  trackingAvailable(): Promise<{ value: boolean }>;
  canRequestTracking(): Promise<{ value: boolean }>;
  requestTracking(prompt: { info: string }): Promise<void>;
}

/** The prompt with which iOS asks whether the app may track its user. */
export const trackingPermission = facility<TrackingPermission>('TrackingPermission');
