import { facility } from './phone';

/** A voice assistant's app that switches over to this one to have an account linked. */
export interface AppFlip {
  /** What the assistant asked for when it opened the app. */
  getInitialPushPayload(): Promise<{ request?: object }>;
  /** Hands the code, or why there is none, back to the assistant. */
  sendAuthCode(answer: object): Promise<void>;
}

export const appFlip = facility<AppFlip>('AppFlip');
