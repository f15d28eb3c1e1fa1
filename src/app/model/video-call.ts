import type { HomeRooms } from './home';

/** What a visitor's call is known by. */
export interface VideoCallRef {
  /** The doorbell. */
  qd_id: string;
  /** Where the visitor's browser calls the phone. */
  connection_id: string;
  session_id: string;
}

/** What a ring at the door brings along. */
export interface VideoCallPush extends VideoCallRef {
  /** When the visitor rang. */
  start_time?: string | number;
}

/** What the backend says to a member who wants to answer. */
export interface VideoCallClaim {
  success?: unknown;
  call_ended?: unknown;
  user_busy?: unknown;
  /** Who has answered already. */
  user_name?: string;
}

/** Whether the doorbell belongs to the home: only then its locks are those that the visitor stands before. */
export const isBellOf = ({ rooms, other_devices }: HomeRooms, { qd_id }: VideoCallRef) =>
  other_devices.some((device) => device.qd_id === qd_id) ||
  rooms.some(({ device_info }) => device_info.some(({ device_id }) => device_id === qd_id));

/** How long a visitor waits for an answer, and how long a call can last, in ms. */
export const CALL_LIMIT = 10 * 60 * 1000;

/** A ring whose time can't be read has expired. */
export const canAnswer = ({ start_time }: VideoCallPush, now = Date.now()) =>
  now - new Date(start_time ?? NaN).getTime() <= CALL_LIMIT;

/** "mm:ss" since the call began. One that never did counts as a whole one. */
export function callDuration(began: number | undefined, now = Date.now()): string {
  const seconds = Math.floor(Math.min(began ? now - began : CALL_LIMIT, CALL_LIMIT) / 1000);
  return [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':');
}
