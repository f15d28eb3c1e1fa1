/** What the backend knows of a device's last seven days. */
export interface DeviceHealthReport {
  /** Goes on after "The current ". */
  message?: string;
  /** In dBm. */
  signalStrength?: number;
}

/** What a device tells of itself on the local network. */
export interface DeviceLiveInfo {
  version?: string;
  mac?: string;
  network?: string;
  deviceip?: string;
  rssi?: number | string;
  mqttStatus?: unknown;
}

/** The weakest signal that still earns each name. */
const BANDS = [
  [-67, 'Excellent'],
  [-70, 'Very Good'],
  [-80, 'Average'],
  [-90, 'Poor'],
  [-95, 'Very Poor'],
] as const;

/** How good a signal is, in words; none for a reading that can't be true. */
export function signalBand(dBm: number): string {
  if (dBm > -20) return '';
  return BANDS.find(([weakest]) => dBm > weakest)?.[1] ?? 'Almost Nothing';
}
