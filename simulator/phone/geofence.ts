import type { GeofenceRegion } from '../../src/app/model/geofences';
import type { Geofence } from '../../src/app/native/geofence';
import { run } from '../actions';
import { scenes } from '../backend/scenes';
import { facility } from '../facility';
import type { Phone } from '../facility';
import type { World } from '../home/world';
import { own } from '../own';
import { Refusal } from '../refusal';

/** `POST /simulator/phone/Geofence/cross`: the phone's user comes home (1) or leaves (2). */
interface Happenings {
  cross(options: { transition: 1 | 2 }): Promise<void>;
}

const kept = own((_: World) => ({
  say: 'yes',
  isAllowed: false,
  isReady: false,
  isSignedIn: false,
  regions: new Map<string, GeofenceRegion>(),
}));

/** What the phone has the backend do. */
function act({ world }: Phone, { w_actions }: GeofenceRegion) {
  for (const { type, scene_id, device, switch_no, switch_value } of JSON.parse(w_actions)) {
    for (const home of world.homes) {
      if (type === 'switch') run(home, [{ device, switch_no, switch_state: switch_value }]);
      else run(home, scenes.of(home).find(({ _id }) => _id === scene_id)?.actions ?? []);
    }
  }
}

/** Its user allows it when asked; steered by `{ "facility": "Geofence", "say": "no" }` they don't. */
export default facility<Geofence & Happenings>(
  'Geofence',
  {
    initialize: (_, { world }) => void (kept(world).isReady = true),
    removeAll: (_, { world }) => kept(world).regions.clear(),
    addOrUpdate: ({ regions }, { world }) => {
      if (!kept(world).isReady) throw new Refusal(409, 'Not initialized');
      for (const region of regions) kept(world).regions.set(region.id, region);
    },
    hasPermissions: (_, { world }) => {
      if (!kept(world).isAllowed) throw new Refusal(403, 'Not allowed to know the place');
    },
    permissions: (_, { world }) => {
      if (kept(world).say === 'no') throw new Refusal(403, 'The user refused');
      kept(world).isAllowed = true;
    },
    setItem: ({ items: [{ token }] }, { world }) => void (kept(world).isSignedIn = !!token),

    cross: ({ transition }, phone) => {
      const { isAllowed, isSignedIn, regions } = kept(phone.world);
      if (!isAllowed || !isSignedIn) return;
      // 3 means both.
      for (const region of regions.values()) if (region.transitionType & transition) act(phone, region);
    },
  },
  ({ say }: { say?: 'yes' | 'no' }, world) => {
    if (say) Object.assign(kept(world), { say, isAllowed: false });
  },
);
