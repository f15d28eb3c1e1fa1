/*
 * Answers requests for the rooms of a home and changes them in place on the home object. The
 * overview of a home is computed at each request from the devices in each room, so no counts are
 * stored that could go stale. Devices without a room are listed apart.
 */
import type { HomeRooms, RoomEntry } from '../../src/app/model/home';
import type { Answers } from '../asking';
import type { Home, Room } from '../home/home';
import { Refusal } from '../refusal';

/**
 * The two counts have different sources: active ones are relays whose state is 1, the total is the
 * number of channels. Relays [1, 0] and [1] give 2 active. A device without relays adds nothing to
 * the first count, but its channels still add to the second.
 */
function entry(home: Home, { _id, name, room_index, room_type, is_away }: Room): RoomEntry {
  const devices = home.devicesIn(_id);
  const relays = devices.flatMap(({ state }) => state.relays ?? []);
  return {
    room_id: _id,
    room_name: name,
    room_index,
    room_type,
    is_away,
    activeAppliances: relays.filter((relay) => relay === 1).length,
    totalAppliances: devices.reduce((sum, { channels }) => sum + channels.length, 0),
    device_info: devices.map((device) => {
      const { wifi_local_name, apikey } = device.factory();
      return { device_id: device.id, device_type: device.model.identifier, wifi_local_name, apikey };
    }),
  };
}

/** The rooms of a home. */
export default {
  'GET rooms/home_rooms': (asking): HomeRooms[] => {
    const home = asking.home(asking.text('home'));
    return [
      {
        rooms: home.rooms.map((room) => entry(home, room)),
        other_devices: home.devicesIn(undefined).map((device) => ({
          ...device.record(),
          device_info: [device.factory()],
        })),
      },
    ];
  },
  'GET rooms/myrooms': (asking) => ({ rooms: asking.home(asking.text('home')).rooms }),
  'GET rooms/allmyrooms': ({ world, user }) =>
    world.homesOf(user.id).map(({ id, name, rooms }) => ({ home_id: id, name, rooms })),
  'POST rooms/new': (asking) => {
    const home = asking.home(asking.text('home'));
    // Trimmed before the comparison, which ignores case: " kitchen " clashes with "Kitchen".
    const name = asking.text('name').trim();
    if (home.rooms.some((room) => room.name.toLowerCase() === name.toLowerCase()))
      throw new Refusal(409, 'A room with this name already exists');
    return { room: home.addRoom(name, String(asking.value('room_type') ?? 'other')) };
  },
  'POST rooms/myroom': (asking) => {
    const { room } = asking.room(asking.text('room'));
    const { name, room_type } = asking.body;
    // An empty or missing field leaves the old value, so a room can't lose its name here.
    if (name) room.name = String(name);
    if (room_type) room.room_type = String(room_type);
    return { room };
  },
  'POST rooms/myroom/delete': (asking) => {
    const { room, home } = asking.room(asking.text('room'));
    // Deleting a room takes its devices out of the home too; they don't move to the devices
    // without a room.
    for (const device of home.devicesIn(room._id)) home.removeDevice(device);
    // `indexOf` needs the very object that the home holds. A copy would give -1, and `splice`
    // would then take out the last room.
    home.rooms.splice(home.rooms.indexOf(room), 1);
  },
  'POST rooms/set_away': (asking) => {
    const { room } = asking.room(asking.text('room_id'));
    room.is_away = !!asking.value('is_away');
  },
} satisfies Answers;
