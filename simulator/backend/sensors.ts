/*
 * Answers requests about sensor readings and about which sensors a device can take. The latest
 * value comes from the state of the device, while the hourly statistics are made up around that
 * value when asked for. Requests may name several sensors, separated by commas, and the shape of
 * the answer depends on how many there are.
 */
import type { Answers, Asking } from '../asking';
import type { Device } from '../devices/device';

const HOUR = 3_600_000;

/** What a sensor says now; undefined for one that the device lacks. */
const reading = ({ state }: Device, sensor: string) => {
  // Each sensor has a list of readings, of which the last one is taken. A missing state, sensor or
  // reading ends in undefined instead of an error.
  const readings = state['sns'] as Record<string, { v: unknown }[]> | undefined;
  return readings?.[sensor]?.at(-1)?.v;
};

const keysOf = (asking: Asking) => asking.text('sensor').split(',');

/**
 * One key gives the bare answer, several give a list in the order asked. A client that asks for
 * one sensor must not expect a list.
 */
const perKey = <T>(keys: string[], answer: (key: string) => T) =>
  keys.length > 1 ? keys.map(answer) : answer(keys[0]);

/** What sensors said, and which ones a device can take. */
export default {
  'GET sensors/lastseen': (asking) => {
    const device = asking.device(asking.text('qd_id'));
    return perKey(keysOf(asking), (key) => ({
      data: {
        lastSeen: Date.now() - 5 * 60_000,
        lastSeenValue: reading(device, key),
        batteryValue: reading(device, 'bat'),
      },
    }));
  },
  'GET sensors/stats': (asking) => {
    const device = asking.device(asking.text('qd_id'));
    // The end is capped at the present, so no values are given for the future.
    const [from, to] = [asking.number('starttime'), Math.min(asking.number('endtime'), Date.now())];
    // One point per full hour: a span of 5.5 hours gives 5. Beyond 48 hours only the first 48 are
    // covered, and an end before the start gives none.
    const timestamps = Array.from(
      { length: Math.max(0, Math.min(48, Math.floor((to - from) / HOUR))) },
      (_, at) => from + at * HOUR,
    );
    return perKey(keysOf(asking), (key) => {
      // A sensor without a reading is treated as if it said 24.
      const now = Number(reading(device, key) ?? 24);
      // A reading of exactly 0 or 1 is taken for an on/off state and gives 0, 1, 0, 1 and so on.
      // Others swing by up to 3: from 24, point 0 is 24 and point 4 is 27, as 3 * sin(1) is about
      // 2.5 and rounds to 3.
      const isState = now === 0 || now === 1;
      const values = timestamps.map((_, at) => (isState ? at % 2 : now + Math.round(3 * Math.sin(at / 4))));
      return { result: { key, values, timestamps } };
    });
  },
  'GET sensors/settings': (asking) => {
    asking.device(asking.text('qd_id'));
    return sensorSettings();
  },
  'GET userdevices/get_config_keys_av': () => sensorSettings(),
  'GET userdevices/get_config_keys': (asking) => {
    const { settings } = asking.device(asking.text('device_id'));
    if (asking.query['q'] === 'supported_sensors') return sensorSettings();
    // The names asked for in `appends` follow the device's own setting keys, and duplicates are
    // not removed.
    return { config_keys: [...Object.keys(settings), ...asking.text('appends').split(',')] };
  },
} satisfies Answers;

/**
 * Both slots share one list of sensors, so a change to it would show in both. `{slotId}` is plain
 * text in these strings and is sent unfilled.
 */
function sensorSettings() {
  const choice = (name: string, type: number) => {
    const mandate_settings = [{ name: 'type_setting', value: type }];
    return { name, type, presence_settings_name: 'presence_settings', mandate_settings };
  };
  const sensors = [choice('Temperature and Humidity', 1), choice('Motion', 2), choice('Gas', 3)];
  return {
    supported_sensors: [
      { slot_name: 'Slot 1', sensors },
      { slot_name: 'Slot 2', sensors },
    ],
    all_settings: { presence_settings: 'S{slotId}P', type_setting: 'S{slotId}T' },
  };
}
