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
  /** 1 on arriving, 2 on leaving, 3 and 4 on both. */
  transitionType: number;
  geo_actions: object[];
}

export interface WeatherAutomation {
  _id: string;
  /** 1 at sunrise, 2 at sunset. */
  event_type: number;
  location_mapping?: { name?: string };
  workflow_actions: object[];
}
