import type { GeofenceRecord } from './automations';
import { build } from './build-settings';
import type { WorkflowAction } from './workflow-actions';

/** How a place is named after what happens there. */
export const TRANSITION_NAMES: Record<number, string> = {
  1: 'On arriving home',
  2: 'On leaving home',
  3: 'On arriving/leaving home',
};

/** A place as the phone watches it. */
export interface GeofenceRegion extends Pick<
  GeofenceRecord,
  'latitude' | 'longitude' | 'radius' | 'transitionType' | 'event' | 'name'
> {
  id: string;
  notification: object;
  /** What the phone has the backend do there, as JSON. */
  w_actions: string;
}

export const regionOf = (fence: GeofenceRecord): GeofenceRegion => ({
  id: fence._id,
  latitude: fence.latitude,
  longitude: fence.longitude,
  radius: fence.radius,
  transitionType: fence.transitionType,
  notification: {},
  event: fence.event,
  name: fence.name,
  w_actions: JSON.stringify((fence.geo_actions ?? []).flatMap(phoneAction)),
});

/** The phone runs scenes and switches; it takes no other actions. */
function phoneAction(action: WorkflowAction & { dimm_value?: unknown }): object[] {
  if (action.type === 'scene') return [action];
  if (action.type !== 'switch') return [];
  const act_type = action.dimm_value ? 'regulate' : 'switch';
  return [{ ...action, key: Date.now(), mobId: build.geofence_guard, act_type }];
}

/** Whether nothing is missing that a place must have. */
export const isWhole = ({ name, radius, transitionType }: Partial<GeofenceRecord>) =>
  !!name && !!transitionType && String(radius ?? '') !== '';
