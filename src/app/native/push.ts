import { facility } from './phone';

/** What the push service knows of this phone; `userId` is where it delivers. */
export interface PushState {
  userId?: string;
  [field: string]: unknown;
}

export interface Push {
  /** Ties the phone to a user of ours; `hash` proves to the service that the backend knows of it. */
  setExternalUserId(user: { id: string; hash?: string }): Promise<{ push?: { success?: boolean | number } }>;
  removeExternalUserId(): Promise<void>;
}

export const push = facility<Push>('Push');
