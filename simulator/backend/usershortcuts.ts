/*
 * Keeps the shortcuts of a home and answers requests to list, add and delete them. A stored
 * shortcut holds only ids; on listing, `filled` looks these up again, so a renamed switch or moved
 * device shows its present data. Records are kept per home, starting with a few that point at
 * channels, a scene and a remote.
 */
import type { Answers, Asking } from '../asking';
import type { Home } from '../home/home';
import { irAppliances } from '../home/infrared';
import { idOf } from '../ids';
import { recordsOf } from '../records';
import { scenes } from './scenes';

/**
 * `type` tells which of the optional fields is meant: `switch_appliance`, `scene` or `ir`. The
 * first two hold plain ids, and `ir` also keeps the name of the button.
 */
interface Shortcut {
  _id: string;
  type: 'switch' | 'scene' | 'remote';
  home: string;
  switch_appliance?: string;
  scene?: string;
  ir?: { ir_appliance: string; meta: { name: string } };
}

/**
 * Makes the first shortcuts of a home. Up to three come from its first channels, so a home with
 * one channel gets one. The scene and the remote are named by ids computed from their names
 * without checking that they exist; `filled` deals with a target that isn't found.
 */
const shortcuts = recordsOf<Shortcut>('Shortcut', (home) => {
  const shortcut = (type: Shortcut['type'], target: Partial<Shortcut>): Shortcut => {
    return { _id: idOf('shortcut', home.id, JSON.stringify(target)), type, home: home.id, ...target };
  };
  const channels = home.devices.flatMap((device) => device.channels);
  const remote = { ir_appliance: idOf('ir', home.id, 'Living Room TV'), meta: { name: 'POWER' } };
  return [
    ...channels.slice(0, 3).map(({ _id }) => shortcut('switch', { switch_appliance: _id })),
    shortcut('scene', { scene: idOf('scene', home.id, 'Good Night') }),
    shortcut('remote', { ir: remote }),
  ];
});

/**
 * Cuts a room down to the two fields that the replies carry, and passes on the empty result when
 * there is no such room.
 */
const roomOf = (home: Home, id: string | undefined) => {
  const room = home.room(id);
  return room && { _id: room._id, name: room.name };
};

/** The shortcut with the records that it names in place of their ids; one whose target is gone has none. */
function filled(asking: Asking, home: Home, shortcut: Shortcut) {
  const { type, switch_appliance, scene, ir } = shortcut;
  if (type === 'switch') {
    // The device is found through its channels, because the shortcut stores only the id of the
    // channel. The record sent then comes from `switches()`, matched by the same id. If the
    // channel is gone, the steps after it yield undefined instead of failing.
    const device = home.devices.find(({ channels }) => channels.some(({ _id }) => _id === switch_appliance));
    const channel = device?.switches().find(({ _id }) => _id === switch_appliance);
    const UDid = device && { _id: device.registration, qd_id: device.id };
    const room_id = roomOf(home, device?.room);
    return { ...shortcut, switch_appliance: channel && { ...channel, UDid, room_id } };
  }
  if (type === 'scene') {
    const one = scenes.in(asking, home.id).find(({ _id }) => _id === scene);
    const { _id, sceneName, no_of_apps } = one ?? {};
    return { ...shortcut, scene: one && { _id, sceneName, no_of_apps } };
  }
  const appliance = irAppliances.in(asking, home.id).find(({ _id }) => _id === ir?.ir_appliance);
  // `paired_ud` may be null, which is turned into undefined before the lookup.
  const blaster = home.device(appliance?.paired_ud ?? undefined);
  const paired_ud = blaster && { _id: blaster.registration, qd_id: blaster.id };
  const room_id = roomOf(home, appliance?.room_id);
  return {
    ...shortcut,
    ir: { meta: ir?.meta, ir_appliance: appliance && { ...appliance, paired_ud, room_id } },
  };
}

/** What a member put on the Home tab. */
export default {
  'GET usershortcuts': (asking) => {
    const home = asking.home(asking.text('home'));
    const known = shortcuts.in(asking, home.id).map((shortcut) => filled(asking, home, shortcut));
    // A remote without its appliance is dropped. The test looks inside `ir` because that record is
    // there even when the appliance isn't. Switches and scenes whose target is gone stay in the
    // list with an undefined target.
    return known.filter(
      (each) => each.type !== 'remote' || (each.ir as { ir_appliance?: unknown }).ir_appliance,
    );
  },
  'POST usershortcuts/new': (asking) => {
    // Picks the known fields one by one, so anything else in the body isn't stored.
    const { type, switch_appliance, scene, ir } = asking.body as unknown as Shortcut;
    const home = asking.text('home');
    return shortcuts.add(asking, home, { type, home, switch_appliance, scene, ir });
  },
  'POST usershortcuts/delete': (asking) => shortcuts.remove(asking, asking.text('id')),
} satisfies Answers;
