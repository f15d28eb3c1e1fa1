import type { WorkflowAction } from './workflow-actions';

/** Workflows that share a room and the hours in which they act. */
export interface WorkflowGroupRecord {
  _id: string;
  home_id?: string;
  name: string;
  /** Hours and minutes as one number: 1830. */
  starts_at: number;
  ends_at: number;
  room_id?: { _id: string; name: string } | null;
}

export interface GeofenceRecord {
  _id: string;
  home_id?: string;
  name: string;
  /** In metres. */
  radius: number | string;
  /** 1 on arriving, 2 on leaving, 3 and 4 on both. */
  transitionType: number;
  latitude: number | string;
  longitude: number | string;
  geo_actions: WorkflowAction[];
  enabled?: boolean;
  /** The backend's own. */
  event?: unknown;
}

export interface WeatherAutomation {
  _id: string;
  home_id?: string;
  /** 1 at sunrise, 2 at sunset. */
  event_type: number;
  /** In minutes from the event, negative before it. */
  offset?: number;
  latitude?: number;
  longitude?: number;
  location_mapping?: { name?: string };
  enabled?: boolean;
  workflow_actions: WorkflowAction[];
}

const SUN_EVENTS: Record<number, string> = { 1: 'sunrise', 2: 'sunset' };

const MINUTES = [5, 10, 20, 30, 40, 50, 60, 120, 180, 240];

/** How far from the event an automation can run, in minutes. */
export const SUN_OFFSETS = [...MINUTES.map((minutes) => -minutes).reverse(), 0, ...MINUTES];

export function sunOffsetText(offset: number, event: number): string {
  if (!offset) return 'On time';
  const minutes = Math.abs(offset);
  const hours = minutes / 60;
  const distance = hours < 1 ? `${minutes} mins` : hours === 1 ? '1 hour' : `${hours} hours`;
  return `${distance} ${offset < 0 ? 'before' : 'after'} ${SUN_EVENTS[event]}`;
}
