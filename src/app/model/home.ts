import type { UserDevice } from './device';
import type { UserRecord } from './user';

export interface HomeRecord {
  _id: string;
  name?: string;
  display_name: string;
  lati?: number;
  longi?: number;
  away_mode?: boolean;
  /** The broker's password for this home; only a read of this one home carries it. */
  mqttPassword?: string;
  prim_user?: UserRecord;
  other_users?: UserRecord[];
  wifi_details?: unknown[];
  isDefault?: boolean;
}

export interface RoomRecord {
  _id: string;
  name: string;
  room_type?: string;
  home?: string;
  is_away?: boolean;
}

/** A device as a room's summary names it. */
export interface RoomDeviceEntry {
  device_id: string;
  device_type: string;
  wifi_local_name?: string;
  apikey?: string;
}

/** A room as the Rooms tab lists it, with counts of what is on. */
export interface RoomEntry {
  room_id: string;
  room_name: string;
  /** Place in the list, from 1. */
  room_index?: number;
  room_type?: string;
  is_away?: boolean;
  activeAppliances: number | '-';
  totalAppliances: number;
  device_info: RoomDeviceEntry[];
}

/** The only element of the list that `rooms/home_rooms` answers. */
export interface HomeRooms {
  rooms: RoomEntry[];
  other_devices: UserDevice[];
}
