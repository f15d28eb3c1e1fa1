/*
 * Runs the trigger helpers on small hand-made values: the type code written and read back, a
 * trigger put into words, the check of a value, the clash of two limits, and the lists of switches
 * and sensors on offer. Most cases are rows of a table, while the lists are read off one small
 * home built inside the last test.
 */
import type { UserDevice } from './device';
import type { DeviceGroup } from './ir-appliances';
import {
  TRIGGER_SENSORS,
  checkTriggerValue,
  findConflict,
  readTriggerType,
  triggerSensors,
  triggerSwitches,
  triggerText,
  triggerTypeCode,
} from './triggers';
import type { TriggerSensor, TriggerCondition } from './triggers';

describe('triggers', () => {
  it('reads back every type that it writes', () => {
    // Walks the table itself, so a sensor added there is covered without a new case. The round
    // trip holds only while each short name is unique and free of underscores, because reading
    // splits the code at "_" and takes the first sensor whose short name matches.
    for (const kind of Object.keys(TRIGGER_SENSORS) as TriggerSensor[])
      for (const { trigger } of TRIGGER_SENSORS[kind].triggers)
        expect(readTriggerType(triggerTypeCode(kind, trigger))).toEqual({
          sensor_type: kind,
          trigger_type: trigger,
        });
  });

  // Values come both as numbers and as text. Gas goes by the trigger and ignores its value, a door
  // is open at 0, and humidity has no words of its own, so its trigger comes back unchanged.
  it.each([
    ['equal', 'switch', '1', 'turned ON'],
    ['equal', 'door', 0, 'opened'],
    ['equal', 'motion', '1', 'not detected'],
    ['equal', 'mot', 1, 'detected'],
    ['below', 'gas', 350, 'not detected'],
    ['above', 'humidity', '40', 'above'],
  ])('says %s of %s with %s as "%s"', (trigger, sensor, value, text) => {
    expect(triggerText(trigger, sensor, value)).toBe(text);
  });

  // Kinds with a range are stored as text, the others as the parsed number, so 350 for gas stays a
  // number. A missing value parses to NaN, which fails both bounds.
  it.each([
    ['temperature', 50, '50'],
    ['temperature', '1', '1'],
    ['temperature', 51, undefined],
    ['temperature', 0, undefined],
    ['humidity', undefined, undefined],
    ['light', 100, '100'],
    ['gas', 350, 350],
    ['motion', 0, 0],
  ] as const)('stores for %s the value %s as %s', (kind, value, stored) => {
    const checked = checkTriggerValue(kind, value);
    // The check returns either a value or a fault, so undefined in the table stands for a fault.
    expect('value' in checked ? checked.value : undefined).toBe(stored);
  });

  // Limits may touch but not cross: below 35 beside above 30 is refused because 30 < 35, while
  // below 30 passes because 30 < 30 is false. Another sensor's limit doesn't count, and an "equal"
  // trigger returns before any comparison.
  it.each([
    ['temperature above 40', 'temp_above 30', 'Already Exists'],
    ['temperature below 35', 'temp_above 30', 'Invalid Value'],
    ['temperature below 30', 'temp_above 30', undefined],
    ['temperature above 15', 'temp_below 20', 'Invalid Value'],
    ['temperature above 20', 'temp_below 20', undefined],
    ['humidity below 35', 'temp_above 30', undefined],
    ['gas below 350', 'gas_above 350', undefined],
    ['switch equal 1', 'switch_equal 1', undefined],
  ])('%s beside %s: %s', (wanted, there, header) => {
    const [sensor_type, trigger_type, trigger_value] = wanted.split(' ');
    const [w_type, value] = there.split(' ');
    const condition = { sensor_type, trigger_type, trigger_value } as TriggerCondition;
    expect(findConflict(condition, [{ w_type, trigger_value: value }])?.header).toBe(header);
  });

  it("offers every switch that isn't hidden, but only the sensors of the group's room and of none", () => {
    const sensors = { can_have_sensors: true, sensors_capability: { temperature: true } };
    const device = (_id: string, info = {}) =>
      ({
        ...{ _id, device_name: _id, device_type: 'X', device_info: info },
        switch_appliances: [
          { name: `${_id} light`, switch_no: 1, switch_type: 'toggle' },
          { name: `${_id} blind`, switch_no: 2, switch_type: 'curtain' },
          { name: `${_id} spare`, switch_no: 3, switch_type: 'toggle', show_in_app: false },
        ],
      }) as unknown as UserDevice;
    const outside = [device('garden', sensors)];
    // The garden stands in two groups, one with the id "others" and one without an id. Only the
    // last such group is kept, otherwise its switch and sensor would be listed twice.
    const rooms: DeviceGroup[] = [
      { room_id: 'r1', room_name: 'Hall', devices: [device('hall', sensors), device('plain')] },
      { room_id: 'r2', room_name: 'Study', devices: [device('study', sensors)] },
      { room_id: 'others', devices: outside },
      { devices: outside },
    ];
    // Curtains and hidden channels drop out, but a device without sensors still offers its switch.
    // The garden's label has no room because its group has no name.
    expect(triggerSwitches(rooms).map(({ str }) => str)).toEqual([
      'hall light - Hall',
      'plain light - Hall',
      'study light - Study',
      'garden light',
    ]);
    // Humidity asks for the same capability as temperature, so devices that declare only
    // temperature qualify.
    expect(triggerSensors(rooms, 'r1', 'humidity').map(({ id }) => id)).toEqual(['hall', 'garden']);
    expect(triggerSensors(rooms, 'r1', 'motion')).toEqual([]);
  });
});
