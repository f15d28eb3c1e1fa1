import { SensorState, sensorNotifications } from './sensor';

const reading = (lastSeen: number, lastSeenValue: unknown, batteryValue?: unknown) => ({
  data: { lastSeen, lastSeenValue, batteryValue },
});
const says = (values: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(values).map(([key, v]) => [key, [{ v }]]));

describe('what a sensor has said', () => {
  it.each([
    ['nothing, nothing is known', 'door', [], undefined],
    ['a state', 'door', [says({ door: '1' })], 1],
    ['a state and then nonsense', 'door', [says({ door: 1 }), says({ door: 2 }), says({ door: 'x' })], 1],
    ['a state that changed', 'door', [says({ door: 1 }), says({ door: 0, bat: '85.5' })], 0],
    ['one alarm of two', 'gas', [says({ gas: 120, gas_s: '2', temp_s: 0 })], 1],
    ['the end of its alarms', 'gas', [says({ gas_s: 1 }), says({ gas_s: '0', temp_s: 0 })], 0],
  ])('after %s', (_, sensor, messages, state) => {
    const known = new SensorState(sensor);
    for (const message of messages) known.hear(message);
    expect(known.lastSeenValue).toBe(state);
  });

  it('takes the latest of what the backend heard, unless the sensor itself was faster', () => {
    const known = new SensorState('door');
    known.take([reading(1, '0', '40'), reading(3, '1', '71'), reading(3, '0')]);
    expect(known).toMatchObject({ lastSeenValue: 1, lastSeen: new Date(3), batteryValue: 71 });

    const live = new SensorState('door');
    live.hear(says({ door: 0 }));
    live.take(reading(3, 1, 71));
    expect(live).toMatchObject({ lastSeenValue: 0, batteryValue: 71 });
  });

  it('was last seen when it spoke itself, not when its last words were repeated', () => {
    const known = new SensorState('door');
    known.take([reading(3, '1')]);
    known.hear(says({ door: 1 }), false);
    expect(known.lastSeen).toEqual(new Date(3));
    known.hear(says({ door: 0 }));
    expect(Number(known.lastSeen)).toBeGreaterThan(3);
  });

  it('knows both alarms of a gas sensor to be silent, or neither', () => {
    const known = new SensorState('gas');
    known.take([reading(1, 0)]);
    expect([known.gas_state, known.temp_state]).toEqual([undefined, undefined]);
    known.take([reading(1, 0), reading(2, 0)]);
    expect([known.gas_state, known.temp_state]).toEqual([false, false]);
  });

  it('keeps a gas alarm that is older than the last temperature', () => {
    const known = new SensorState('gas');
    known.take([reading(1, 1), reading(2, 0)]);
    expect(known.lastSeenValue).toBe(1);
  });
});

it.each([
  ['door', ['door 0', 'door 1', 'bat 0'], ['whenOpened', 'whenClosed', 'batteryLow']],
  ['mot', ['mot 0', 'mot 1', 'bat 20'], ['whenDetected', 'batteryLow']],
  ['gas', ['temp_s 0', 'gas_s 1', 'other 1'], ['gas_s1', 'temp_s0']],
  ['smoke', [], []],
])('a %s sensor that keeps %j offers %j', (sensor, kept, texts) => {
  const notices = kept.map((notice) => {
    const [k, v] = notice.split(' ');
    return { k, v, a: true };
  });
  expect(sensorNotifications(sensor, notices).map(({ text }) => text)).toEqual(texts);
});
