import type { Answers, Asking } from '../asking';
import { geofencesOf, sunAutomationsOf } from '../home/automations';
import { newId } from '../ids';
import { recordsOf } from '../records';
import { Refusal } from '../refusal';

export interface PlaceAction {
  _id: string;
  [field: string]: unknown;
}

export interface Geofence {
  _id: string;
  home_id?: string;
  name: string;
  radius: number;
  /** 1 on arrival, 2 on leaving, 3 on both. */
  transitionType: number;
  latitude: number;
  longitude: number;
  enabled: boolean;
  geo_actions: PlaceAction[];
}

export interface SunAutomation {
  _id: string;
  home_id: string;
  /** 1 at sunrise, 2 at sunset. */
  event_type: number;
  /** In minutes. */
  offset: number;
  latitude?: number;
  longitude?: number;
  location_mapping: { name: string };
  enabled: boolean;
  workflow_actions: PlaceAction[];
}

const geofences = recordsOf<Geofence>('Geofence', geofencesOf);
export const sunAutomations = recordsOf<SunAutomation>('Automation', sunAutomationsOf);

const withIds = (actions?: object[]) => (actions ?? []).map((action) => ({ _id: newId(), ...action }));

/** Puts an action into a list, in the place of the one that it was. */
function put(actions: PlaceAction[], action: Partial<PlaceAction> = {}) {
  const at = actions.findIndex(({ _id }) => _id === action._id);
  actions.splice(at < 0 ? actions.length : at, at < 0 ? 0 : 1, { ...action, _id: action._id ?? newId() });
}

function takeOut(actions: PlaceAction[], id: unknown) {
  const at = actions.findIndex(({ _id }) => _id === id);
  if (at < 0) throw new Refusal(404, 'Action not found');
  actions.splice(at, 1);
}

/** The geofence that a change of its actions is about, with the action. */
function geoAction(asking: Asking) {
  const { _id, action } = asking.value<{ _id?: string; action?: PlaceAction }>('geolocation') ?? {};
  return { fence: geofences.find(asking, _id ?? asking.text('geo_id')).one, action };
}

/** What happens when somebody comes home or leaves, and with the sun. */
export default {
  'GET geofence/all': (asking) => geofences.in(asking, asking.text('home_id')),
  'GET geofence': (asking) => geofences.find(asking, asking.text('geo_id')).one,
  'POST geofence/add': (asking) =>
    geofences.add(asking, asking.text('home_id'), {
      home_id: asking.text('home_id'),
      name: asking.text('name'),
      radius: asking.number('radius'),
      transitionType: asking.number('transitionType'),
      latitude: asking.number('latitude'),
      longitude: asking.number('longitude'),
      enabled: true,
      geo_actions: withIds(asking.value('geo_actions')),
    }),
  'POST geofence/edit': (asking) => geofences.edit(asking, asking.text('id')),
  'POST geofence/delete': (asking) => geofences.remove(asking, asking.text('geolocation_id')),
  'POST geofence/geoaction/add': (asking) => {
    const { fence, action } = geoAction(asking);
    put(fence.geo_actions, action);
    return fence;
  },
  'POST geofence/geoaction/edit': (asking) => {
    const { fence, action } = geoAction(asking);
    put(fence.geo_actions, action);
    return fence;
  },
  'POST geofence/geoaction/delete': (asking) => {
    const { fence, action } = geoAction(asking);
    takeOut(fence.geo_actions, action?._id);
  },

  'GET weatherAutomation': (asking) => sunAutomations.in(asking, asking.text('home_id')),
  'POST weatherAutomation': (asking) => {
    const home = asking.home(asking.text('home_id'));
    return sunAutomations.add(asking, home.id, {
      home_id: home.id,
      event_type: asking.number('event_type'),
      offset: asking.number('offset'),
      latitude: asking.value('latitude') ?? home.place.lati,
      longitude: asking.value('longitude') ?? home.place.longi,
      location_mapping: { name: 'Hyderabad' },
      enabled: true,
      workflow_actions: withIds(asking.value('workflow_actions')),
    });
  },
  'POST weatherAutomation/update': (asking) => {
    const id = asking.text('_id');
    const { action, actionOnly, workflow_actions: _, ...fields } = asking.body;
    if (!actionOnly) return sunAutomations.edit(asking, id, fields);
    const { one } = sunAutomations.find(asking, id);
    put(one.workflow_actions, action as PlaceAction);
    return one;
  },
  'POST weatherAutomation/delete': (asking) => {
    const { one } = sunAutomations.find(asking, asking.text('_id'));
    const action = asking.value<{ _id?: string } | string>('action');
    if (asking.value('actionOnly'))
      return takeOut(one.workflow_actions, typeof action === 'object' ? action._id : action);
    return sunAutomations.remove(asking, one._id);
  },
} satisfies Answers;
