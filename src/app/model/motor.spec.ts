import { MotorState, signalBars } from './motor';

it('keeps what a motor told when it tells nonsense', () => {
  const motor = new MotorState();
  motor.hear({ power: { power: 250 }, other: { HS: '4', NW: '18', AP: 1 } });
  motor.hear({ other: { HS: 5, NW: 'abc' } });
  expect(motor).toMatchObject({ live_power: 250, device_health: 4, strength: 18, acPresence: true });
  motor.hear({ power: 0, other: { AP: 0 } });
  expect(motor).toMatchObject({ live_power: 0, acPresence: false });
});

it.each([
  [0, 0],
  [7.4, 1],
  [7.5, 2],
  [15, 3],
  [22.5, 4],
])('a signal of %d lights %d bars', (strength, lit) => {
  expect(signalBars(strength).filter(Boolean)).toHaveLength(lit);
});
