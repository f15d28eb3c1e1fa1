import type { GeofenceRegion } from '../model/geofences';
import type { UserLoginObject } from '../model/user';
import { facility } from './phone';

/** Watches places and acts there by itself, even while the app is closed. Only Android has it. */
export interface Geofence {
  /** Resolves when it can take regions. */
  initialize(): Promise<void>;
  removeAll(): Promise<void>;
  /** A region takes the place of the one with the same id. */
  addOrUpdate(options: { regions: GeofenceRegion[] }): Promise<void>;
  /** Rejects while the user doesn't let the app know the phone's place at all times. */
  hasPermissions(): Promise<void>;
  /** Asks the user; rejects when they refuse. */
  permissions(): Promise<void>;
  /** With what it speaks to the backend: the token, who signed in, the backend's address. */
  setItem(options: { items: [{ token: string }, { user: UserLoginObject }, string] }): Promise<void>;
}

export const geofence = facility<Geofence>('Geofence');
