import { Capacitor } from '@capacitor/core';
import { facility } from './phone';

/** How far a camera is with joining: it reads `qrCode` from the phone's screen, and is known by the rest in the end. */
export type PairingReport =
  { status: 'qr'; qrCode: string } | { status: 'success'; mac: string; deviceName: string; deviceId: string };

/**
 * The kit of the partner cloud, which serves cameras and video doorbells. What it fails with has a `message` and a
 * `code`. Events: "pairing" with each `PairingReport`, "pairingFailed" when a pairing that has begun comes to nothing.
 */
export interface PartnerCloud {
  /** Registers an account that is new. */
  loginOrRegitserWithUID(account: {
    countryCode: string;
    uid: string;
    password: string;
  }): Promise<{ homeId: string }>;
  isLoggedIn(): Promise<{ status: boolean }>;
  initNotifications(options: { token: string }): Promise<unknown>;
  /** Begins to pair a camera. */
  smartCameraConfiguration(options: { ssid: string; pass: string; homeId?: string }): Promise<void>;
  stopCameraConfiguration(): Promise<void>;
  renameDevice(options: { devId: string; deviceName: string }): Promise<unknown>;
  removeDevice(options: { devId: string }): Promise<unknown>;
}

const NAME = 'PartnerCloud';
export const partnerCloud = facility<PartnerCloud>(NAME);

export const hasPartnerCloud = () => Capacitor.isPluginAvailable(NAME);
