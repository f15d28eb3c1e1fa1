import type { HomeDevices } from './device';
import { availabilityOf, energyScope, listDevices, switchesByStatus } from './home-devices';
import type { AvailableDevice, SwitchStatus } from './home-devices';

const channel = (name: string, switch_no: number) => ({ _id: name, name, switch_no });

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
            switch_appliances: [channel('Fan', 2), channel('Lamp', 1)],
          },
          { qd_id: 'bare' },
        ],
      },
    ],
    other_devices: [
      { qd_id: 'gate', device_info: { reports_power: 1 }, switch_appliances: [channel('Gate', 1)] },
    ],
  } as unknown as HomeDevices;

  it.each<[SwitchStatus, Partial<AvailableDevice>, string[]]>([
    ['Online', { on_available: true, relays: [1, 0] }, ['Lamp Hall', ' Hall']],
    ['Offline', { off_available: true, relays: [1, 0] }, ['Fan Hall']],
    ['Online', { relays: [1, 1] }, [' Hall']],
    ['unReachable', {}, ['Fan Hall', 'Lamp Hall', 'Gate ']],
    ['unReachable', { off_available: true }, ['Gate ']],
  ])('are listed by what is %s', (status, state, expected) => {
    const available = availabilityOf(list, {});
    Object.assign(available['board'], state);
    // A device without any switch tells of a relay that is on, but of none that is off.
    Object.assign(available['bare'], { on_available: true, relays: [1, 0] });
    const found = switchesByStatus(status, listDevices(list), available);
    expect(found.map(({ switchName, roomName }) => `${switchName} ${roomName}`)).toEqual(expected);
  });

  it('are asked for energy by the ids that the backend knows them by', () => {
    expect(energyScope(list)).toEqual({
      deviceid_list: ['f1', 'gate'],
      devices_switch_count_obj: { f1: ['Fan', 'Lamp'] },
      isMetered: true,
    });
  });
});
