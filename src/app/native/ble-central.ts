import type { Peripheral } from '../model/serial-line';
import { facility } from './phone';

/** Heard while scanning. iOS hides a peripheral's address, so it is known by what it advertises. */
export interface FoundPeripheral {
  id: string;
  /** The maker's own part of the advertising data. */
  manufacturerData?: string;
}

/**
 * The phone's Bluetooth Low Energy radio; bytes travel in Base64. Events: "found" with each peripheral of a scan,
 * "received" with the bytes of a notification, "lost" when a link ends that nobody asked to end.
 */
export interface BleCentral {
  /** Rejects while the radio is off. */
  isEnabled(): Promise<void>;
  /** Asks the user to switch the radio on; rejects when they refuse or the phone can't. */
  enable(): Promise<void>;
  /** Resolves when the time is over. */
  scan(options: { services: string[]; seconds: number }): Promise<void>;
  connect(options: { id: string }): Promise<Peripheral>;
  disconnect(options: { id: string }): Promise<void>;
  isConnected(options: { id: string }): Promise<{ value: boolean }>;
  /** How many bytes go at once. An iPhone settles that by itself and rejects. */
  requestMtu(options: { id: string; mtu: number }): Promise<void>;
  startNotification(options: { id: string; service: string; characteristic: string }): Promise<void>;
  stopNotification(options: { id: string; service: string; characteristic: string }): Promise<void>;
  writeWithoutResponse(options: {
    id: string;
    service: string;
    characteristic: string;
    value: string;
  }): Promise<void>;
}

export const bleCentral = facility<BleCentral>('BleCentral');
