import { facility } from './phone';

export type HotCodeStatus =
  'UP_TO_DATE' | 'CHECKING_FOR_UPDATE' | 'DOWNLOADING_PACKAGE' | 'INSTALLING_UPDATE' | 'UPDATE_INSTALLED';

export interface HotCode {
  /**
   * Checks for, downloads and installs new app code, which takes effect at the next start. Code that wasn't signed
   * with the private half of `publicKey` is refused.
   */
  sync(update: {
    publicKey: string;
    dialog: Record<string, string | boolean>;
  }): Promise<{ status: HotCodeStatus }>;
}

/**
 * Updates of the app's own code between two versions in the store. Events: "status" with each step on the way,
 * "progress" with the bytes of the download.
 */
export const hotCode = facility<HotCode>('HotCode');

export interface TrackingPermission {
  trackingAvailable(): Promise<{ value: boolean }>;
  canRequestTracking(): Promise<{ value: boolean }>;
  requestTracking(prompt: { info: string }): Promise<void>;
}

/** The prompt with which iOS asks whether the app may track its user. */
export const trackingPermission = facility<TrackingPermission>('TrackingPermission');
