import type { UserDevice } from './device';
import type { UserRecord } from './user';

export type HomeMember = Pick<UserRecord, '_id' | 'name' | 'email' | 'phone'>;

/** What a member is known by: not every account has a name. */
export const memberName = ({ name, email, phone }: HomeMember) => name || email || phone || '';

export interface HomeRecord {
  _id: string;
  name?: string;
  display_name: string;
  /** Where the home is, in decimal degrees. */
  lati?: string;
  longi?: string;
  away_mode?: boolean;
  /** The broker's password for this home; only a read of this one home carries it. */
  mqttPassword?: string;
  prim_user?: HomeMember;
  other_users?: HomeMember[];
  wifi_details?: unknown[];
  isDefault?: boolean;
}

/** Someone asks to be let into a home. */
export interface JoinRequestRecord {
  _id: string;
  home: Pick<HomeRecord, '_id'>;
  user: HomeMember;
  status: 'pending' | 'confirm' | 'deleted';
}

/** The homes of someone, as they show to who would like to join one. */
export interface HomeSearch {
  home_data?: HomeRecord[];
  own_or_joined_home?: Pick<HomeRecord, '_id'>[];
  joine_request_data?: { home: string }[];
}

/** The rooms of one of the user's homes. */
export interface RoomsOfHome {
  home_id: string;
  name: string;
  rooms: RoomRecord[];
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
