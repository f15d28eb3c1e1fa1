import { facility } from './phone';

/** The crash-report service. */
export interface CrashReports {
  setUser(user: { id?: string; email?: string; phone?: string }): Promise<void>;
  report(report: { message: string; level: 'log' | 'error'; partner?: string; data?: object }): Promise<void>;
}

/** The analytics service. */
export interface Analytics {
  start(): Promise<void>;
  setUserId(user: { id: string }): Promise<void>;
  setAppVersion(app: { version: string }): Promise<void>;
  addCustomDimension(dimension: { index: number; value: string }): Promise<void>;
  trackView(view: { path: string }): Promise<void>;
  trackEvent(event: { category: string; action: string; label: string }): Promise<void>;
}

export const crashReports = facility<CrashReports>('CrashReports');
export const analytics = facility<Analytics>('Analytics');
