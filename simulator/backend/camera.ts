import type { Answers, Asking } from '../asking';
import { idOf } from '../ids';
import { recordsOf } from '../records';
import { Refusal } from '../refusal';

interface Camera {
  _id: string;
  name: string;
  owner: string;
  home_id: string;
  room_id?: string | null;
  /** The ids of those who may see it. */
  accessable_users: string[];
  url: string;
  /** The device whose public address is the camera's. */
  paired_device?: string;
  [field: string]: unknown;
}

const cameras = recordsOf<Camera>('Camera', (home) =>
  home.rooms.some(({ name }) => name === 'Garage')
    ? [
        {
          _id: idOf('camera', home.id),
          name: 'Driveway',
          owner: home.members[0],
          home_id: home.id,
          room_id: home.rooms.find(({ name }) => name === 'Garage')!._id,
          accessable_users: [...home.members],
          url: '192.168.1.40',
          camera_type: 1,
          connectivity_type: 2,
          protocol: 'rtsp',
          udp_offline_port: 554,
          http_offline_port: 80,
          udp_auth_username: 'viewer',
          udp_auth_password: 'garage-view',
          use_online: false,
          meta: { brand: 'Generic', model: 'IP Camera', model_number: 1 },
        },
      ]
    : [],
);

/** The id of a camera that the asker may see. The others are as good as not there. */
function seen(asking: Asking): string {
  const { one } = cameras.find(asking, asking.text('camera_id'));
  if (!one.accessable_users.includes(asking.user.id)) throw new Refusal(404, 'Camera not found');
  return one._id;
}

/** Cameras that the members added by their address. */
export default {
  'GET camera': (asking) => {
    const home = asking.home(asking.text('home_id'));
    return cameras
      .in(asking, home.id)
      .filter(({ accessable_users }) => accessable_users.includes(asking.user.id))
      .map((camera) => {
        const room = home.room(camera.room_id ?? undefined);
        const paired_device = home.device(camera.paired_device)?.record();
        return { ...camera, paired_device, room_id: room ? { _id: room._id, name: room.name } : null };
      });
  },
  'POST camera/new': (asking) => {
    const home_id = asking.text('home_id');
    const accessable_users = asking.value<string[]>('accessable_users') ?? [asking.user.id];
    const needed = { name: asking.text('name'), url: asking.text('url') };
    return cameras.add(asking, home_id, {
      ...asking.body,
      ...needed,
      home_id,
      accessable_users,
      owner: asking.user.id,
    });
  },
  /** Who may see it is the owner's to say. */
  'POST camera/edit': (asking) => {
    const { camera_id, owner, accessable_users, ...fields } = asking.body;
    return cameras.edit(asking, seen(asking), fields);
  },
  'POST camera/delete': (asking) => cameras.remove(asking, seen(asking)),
  'POST camera/toggle_access': (asking) => {
    const { one } = cameras.find(asking, asking.text('camera_id'));
    if (one.owner !== asking.user.id) throw new Refusal(403, 'Only the owner of the camera can do this');
    one.accessable_users = asking.value<string[]>('users') ?? [];
  },
} satisfies Answers;
