import { facility } from './phone';

/** What the push service knows of this phone; `userId` is where it delivers. */
export interface PushState {
  userId?: string;
  /** The phone's own address, for others who send to it. */
  pushToken?: string;
  [field: string]: unknown;
}

/** What the backend gave along with a notification. */
export interface PushData {
  type?: string;
  connection_id?: string;
  custom_notification_id?: string;
  [field: string]: unknown;
}

export interface PushMessage {
  notification: { title?: string; body?: string; additionalData?: PushData };
}

/** One that arrives while the app is open; the phone waits to hear whether to show it. */
export interface ReceivedPush extends PushMessage {
  id: string;
}

/** The push service. Events: "opened" with a notification that the user tapped, "received" with a `ReceivedPush`. */
export interface Push {
  setAppId(app: { appId: string }): Promise<void>;
  getDeviceState(): Promise<PushState>;
  /** Asks for the permission to notify, unless it was answered before. */
  prompt(options: { fallbackToSettings: boolean }): Promise<{ accepted: boolean }>;
  /** The notification that started the app; it is given once. */
  getLaunchNotification(): Promise<{ message?: PushMessage }>;
  complete(answer: { id: string; isShown: boolean }): Promise<void>;
  /** Ties the phone to a user of ours; `hash` proves to the service that the backend knows of it. */
  setExternalUserId(user: { id: string; hash?: string }): Promise<{ push?: { success?: boolean | number } }>;
  removeExternalUserId(): Promise<void>;
  /** Drops the phone's own address, and with it whoever sends there. The phone gets a new one when it is asked for. */
  unregister(): Promise<void>;
}

export const push = facility<Push>('Push');
