import type { HotCode, TrackingPermission } from '../../src/app/native/updates';
import { facility } from '../facility';

export default [
  facility<HotCode>('HotCode', { sync: () => ({ status: 'UP_TO_DATE' }) }),
  facility<TrackingPermission>('TrackingPermission', {
    trackingAvailable: () => ({ value: false }),
    canRequestTracking: () => ({ value: true }),
    requestTracking: () => undefined,
  }),
];
