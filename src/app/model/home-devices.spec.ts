/*
 * Checks how a home's list is flattened, matched with the live state of its devices and filtered
 * by status, and which ids go into a request for energy.
 */
import type { HomeDevices } from './device';
import { energyScope, listDevices, switchesByStatus } from './home-devices';
import type { AvailableDevice, SwitchStatus } from './home-devices';

const channel = (name: string, isActive1 = false, show_in_app = true) => ({
  _id: name,
  name,
  isActive1,
  show_in_app,
});

describe('The devices of a home', () => {
  const list = {
    rooms: [
      {
        room_id: 'r1',
        room_name: 'Hall',
        devices: [
          {
            qd_id: 'board',
            device_info: { device_id: 'f1' },
            switch_appliances: [channel('Fan'), channel('Lamp', true), channel('Spare', true, false)],
          },
          { qd_id: 'bare' },
        ],
      },
    ],
    other_devices: [
      { qd_id: 'gate', device_info: { reports_power: 1 }, switch_appliances: [channel('Gate')] },
    ],
  } as unknown as HomeDevices;

  // One road is enough to be reachable, and without any even a lit lamp counts as unReachable.
  // Spare is hidden from users, so no status lists it. Gate stands in no room, which leaves the
  // blank at the end of its name.
  it.each<[SwitchStatus, Partial<AvailableDevice>, string[]]>([
    ['Online', { on_available: true }, ['Lamp Hall']],
    ['Offline', { off_available: true }, ['Fan Hall']],
    ['Online', {}, []],
    ['unReachable', {}, ['Fan Hall', 'Lamp Hall', 'Gate ']],
    ['unReachable', { off_available: true }, ['Gate ']],
  ])('are listed by what is %s', (status, state, expected) => {
    const devices = listDevices(list);
    const available = Object.fromEntries(devices.map((device) => [device.qd_id, { ...device }]));
    Object.assign(available['board'], state);
    const found = switchesByStatus(status, devices, available);
    expect(found.map(({ switchName, roomName }) => `${switchName} ${roomName}`)).toEqual(expected);
  });

  it('are asked for energy by the ids that the backend knows them by', () => {
    // The bare device has no factory record and is left out, while the gate goes by its qd_id and
    // gets no list of switches. Spare is included here, since hiding a channel does not stop its
    // use of energy.
    expect(energyScope(list)).toEqual({
      deviceid_list: ['f1', 'gate'],
      devices_switch_count_obj: { f1: ['Fan', 'Lamp', 'Spare'] },
      isMetered: true,
    });
  });
});
