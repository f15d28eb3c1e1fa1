import { facility } from './phone';

/** The crash-report service. Of itself it notes no requests: their addresses can carry a device's keys. */
export interface CrashReports {
  start(options: { address: string; showsDialog: boolean }): Promise<void>;
  setUser(user: { id?: string; email?: string; phone?: string }): Promise<void>;
  report(report: CrashReport): Promise<void>;
  /** How long a screen took to open, in ms. */
  trace(navigation: { path: string; duration: number }): Promise<void>;
}

export interface CrashReport {
  message: string;
  level: 'log' | 'error';
  partner?: string;
  issue_data?: object;
}

/** The analytics service. */
export interface Analytics {
  start(tracker: { id: string }): Promise<void>;
  setUserId(user: { id: string }): Promise<void>;
  setAppVersion(app: { version: string }): Promise<void>;
  addCustomDimension(dimension: { index: number; value: string }): Promise<void>;
  trackView(view: { path: string }): Promise<void>;
  trackEvent(event: { category: string; action: string; label: string }): Promise<void>;
}

export const crashReports = facility<CrashReports>('CrashReports');
export const analytics = facility<Analytics>('Analytics');
