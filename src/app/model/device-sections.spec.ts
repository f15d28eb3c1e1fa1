/*
 * Checks which sections of a home start open, and that an earlier state wins over that choice. All
 * cases share one home of two rooms and a section without a room.
 */
import type { HomeDevices, UserDevice } from './device';
import { sectionsOf } from './device-sections';

describe('sectionsOf', () => {
  const devices = [{ _id: 'd1' } as UserDevice];
  const rooms = ['attic', 'hall'].map((room) => ({ room_id: room, room_name: room, devices }));
  const home: HomeDevices = { rooms, other_devices: devices };
  const opened = (sections: ReturnType<typeof sectionsOf>) => sections.map(({ open }) => open);

  it.each([
    ['the first room and the others', undefined, [true, false, true]],
    ['the room that is asked for', 'hall', [false, true, false]],
    ['none for a room that is gone', 'cellar', [false, false, false]],
  ])('opens %s', (_, room, open) => {
    // A room that is asked for switches off the defaults, so an unknown one opens nothing.
    expect(opened(sectionsOf(home, room))).toEqual(open);
  });

  it('leaves open what the user opened, though the home has changed', () => {
    const before = sectionsOf(home);
    before[0].open = false;
    before[1].open = true;
    // Sections are matched by `room_id`, not by place: hall, now first, stays open and attic stays
    // closed. Without other devices the third section is gone.
    const now = sectionsOf({ rooms: rooms.toReversed(), other_devices: [] }, undefined, before);
    expect(opened(now)).toEqual([true, false]);
  });
});
