import { facility } from './phone';

export interface Wifi {
  /** The network that the phone has joined; fails with "WIFI_NOT_ENABLED" when Wi-Fi is off. */
  current(): Promise<{ ssid: string; bssid: string }>;
  /** Opens the phone's own settings. They can't show what the user looks for there; only a simulated user goes by it. */
  openSettings(options: { lookingFor: string }): Promise<void>;
}

export const wifi = facility<Wifi>('Wifi');
