/*
 * Checks how timed entries are put into words and how they are grouped for display. The first test
 * reads time, kind and state from single entries of each trigger; the second sorts entries into
 * the rooms and switches of a small home.
 */
import type { HomeDevices, UserDevice } from './device';
import { entriesByRoom, entryKind, entryState, entryTime } from './timed-entries';
import type { TimedEntry } from './timed-entries';

// For sunrise and sunset the sign of the minutes decides: -10 is before, 0 is still "0 mins
// after", and only a missing value gives "on Sunrise". "(Disabled)" is expected for the schedule,
// not for the auto-off, though both are inactive. A regulator's entry has no state to tell.
it.each<[time: string, kind: string | undefined, state: string | undefined, Partial<TimedEntry>]>([
  [
    '12:30 PM',
    'Schedule',
    'ON',
    { trigger_type: 'SCHEDULE', hour: 12, mins: 30, act_type: 'switch', switchState: 1 },
  ],
  ['12:05 AM (Disabled)', 'Schedule', undefined, { hour: 0, mins: 5, act_type: 'regulate', isActive: 0 }],
  [
    '15 mins',
    'Auto Off',
    'OFF',
    { trigger_type: 'AUTO_OFF', timeInMinutes: 15, act_type: 'switch', isActive: false },
  ],
  [
    'on Sunrise',
    'Sunrise',
    'Open',
    { trigger_type: 'SUNRISE', act_type: 'curtain', curtain_action: 'cart_up' },
  ],
  [
    '10 mins before Sunset',
    'Sunset',
    'Close',
    { trigger_type: 'SUNSET', timeInMinutes: -10, act_type: 'curtain', curtain_action: 'cart_down' },
  ],
  [
    '0 mins after Sunset',
    'Sunset',
    'ON',
    { trigger_type: 'SUNSET', timeInMinutes: 0, act_type: 'ir', power_set: 'ON' },
  ],
  [
    '6:30 PM',
    'Routine: Evening',
    'ON',
    {
      trigger_type: 'ROUTINE',
      routineName: 'Evening',
      routineHour: 18,
      routineMins: 30,
      act_type: 'switch',
      routineState: true,
    },
  ],
])('tells of %s, %s, %s', (time, kind, state, more) => {
  // The trigger is a default that a case may override; the second case relies on it.
  const entry: TimedEntry = { trigger_type: 'SCHEDULE', ...more };
  expect([entryTime(entry), entryKind(entry), entryState(entry)]).toEqual([time, kind, state]);
});

it('hangs what is timed under its switch, room by room', () => {
  const device = (qd_id: string, ...switches: string[]) =>
    ({
      qd_id,
      device_name: `Device ${qd_id}`,
      switch_appliances: switches.map((_id) => ({ _id })),
    }) as UserDevice;
  // Nothing is timed in the Study, so that room must not turn up in the result.
  const home: HomeDevices = {
    rooms: [
      { room_id: 'r1', room_name: 'Hall', devices: [device('a', 's1', 's2'), device('b', 's3')] },
      { room_id: 'r2', room_name: 'Study', devices: [device('c', 's4')] },
    ],
    other_devices: [device('d')],
  };
  const entry = (deviceId: string, switchId: string, switchName?: string): TimedEntry => ({
    ...{ trigger_type: 'SCHEDULE', deviceId, switchId, switchName },
  });
  // `again` shares the lamp's switch and must join its group. `fan` has no switch name and goes by
  // its device's. `gone` belongs to no device of this home and is dropped. `motor` carries the
  // device's own id as its switch, as the device has none.
  const [lamp, fan, again, gone, motor] = [
    entry('a', 's1', 'Lamp'),
    entry('b', 's3'),
    entry('a', 's1', 'Lamp'),
    entry('elsewhere', 's9'),
    entry('d', 'd'),
  ];

  // Devices outside the rooms come last, under "other".
  expect(entriesByRoom(home, [lamp, fan, again, gone, motor])).toEqual([
    {
      name: 'Hall',
      switches: [
        { name: 'Lamp', entries: [lamp, again] },
        { name: 'Device b', entries: [fan] },
      ],
    },
    { name: 'other', switches: [{ name: 'Device d', entries: [motor] }] },
  ]);
});
