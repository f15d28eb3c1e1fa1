import type { Analytics, CrashReports } from '../../src/app/native/telemetry';
import { facility } from '../facility';

// What was sent stands in the log.
const sent = () => undefined;

export default [
  facility<CrashReports>('CrashReports', { start: sent, setUser: sent, report: sent, trace: sent }),
  facility<Analytics>('Analytics', {
    start: sent,
    setUserId: sent,
    setAppVersion: sent,
    addCustomDimension: sent,
    trackView: sent,
    trackEvent: sent,
  }),
];
