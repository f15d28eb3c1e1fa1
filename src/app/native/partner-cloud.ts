import { Capacitor } from '@capacitor/core';
import { facility } from './phone';

/** How far a camera is with joining: it reads `qrCode` from the phone's screen, and is known by the rest in the end. */
export type PairingReport =
  { status: 'qr'; qrCode: string } | { status: 'success'; mac: string; deviceName: string; deviceId: string };

/** What the kit's own live view of a camera is given: colours as "#rrggbb", the settings as JSON. */
export interface LiveView {
  devId: string;
  bgColor: string;
  primaryColor: string;
  itemBgColor: string;
  textColor1: string;
  textColor2: string;
  dpConfig: string;
  lightTheme: string;
}

export interface MotionPictures {
  devId: string;
  startTime: string;
  endTime: string;
  limit: number;
  offset: number;
}

/** What a camera has noticed; `time` is in seconds. */
export interface CameraAlert {
  msgCode: string;
  time: number;
  msgTypeContent: string;
  msgContent: string;
  /** Where its picture is. */
  attachPics?: string;
  seen?: boolean;
}

/** A doorbell that rings names itself. */
export interface PartnerPush {
  devId?: string;
}

/**
 * The kit of the partner cloud, which serves cameras and video doorbells. What it fails with has a `message` and a
 * `code`. Events: "pairing" with each `PairingReport`, "pairingFailed" when a pairing that has begun comes to nothing,
 * "push" with each `PartnerPush` that comes while the app is open.
 */
export interface PartnerCloud {
  /** Registers an account that is new. */
  loginOrRegitserWithUID(account: {
    countryCode: string;
    uid: string;
    password: string;
  }): Promise<{ homeId: string }>;
  isLoggedIn(): Promise<{ status: boolean }>;
  logout(): Promise<void>;
  initHome(options: { homeId?: string }): Promise<void>;
  listDevices(options: { homeId: string }): Promise<unknown>;
  initNotifications(options: { token: string }): Promise<unknown>;
  /** Begins to pair a camera. */
  smartCameraConfiguration(options: { ssid: string; pass: string; homeId?: string }): Promise<void>;
  stopCameraConfiguration(): Promise<void>;
  renameDevice(options: { devId: string; deviceName: string }): Promise<unknown>;
  removeDevice(options: { devId: string }): Promise<unknown>;
  /** What the device is, as JSON. */
  getDeviceData(options: { devId: string; homeId: string }): Promise<{ data: string }>;
  /** `dps` holds the new values by the numbers of the data points, as JSON. */
  setDeviceDps(options: { devId: string; dps: string }): Promise<unknown>;
  signalStrength(options: { devId: string }): Promise<unknown>;
  /** Done as soon as the view is open. */
  startCameraLivePlay(options: LiveView): Promise<void>;
  getImagesOnMotionDetection(options: MotionPictures): Promise<{ datas?: CameraAlert[] }>;
  /** The push that the app was opened with. */
  getBgNotificationData(): Promise<PartnerPush | undefined>;
}

const NAME = 'PartnerCloud';
export const partnerCloud = facility<PartnerCloud>(NAME);

export const hasPartnerCloud = () => Capacitor.isPluginAvailable(NAME);
