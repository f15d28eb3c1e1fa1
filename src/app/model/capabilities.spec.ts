/*
 * Pins down whether the model's record or the device's own decides if a capability is there. The
 * rows expect the device's word to count only with `override`, and the model's to stand where the
 * device says nothing.
 */
import { checkSensorSupport } from './capabilities';

describe('checkSensorSupport', () => {
  const able = { sensors_capability: { temperature: true, IR: 1 }, reports_power: true };
  // `own` is spread last; an empty one leaves an override that names no sensor.
  const sensors = (own: object) => ({ sensors_capability: { override: true, ...own } });

  it.each([
    ['the model decides', 'temperature', able, {}, true],
    ['the device lacks it', 'temperature', able, sensors({ temperature: '0' }), false],
    ['an empty text is a no', 'temperature', able, sensors({ temperature: '' }), false],
    ['the device has it besides', 'gas', able, sensors({ gas: true }), true],
    ['without override its word is nothing', 'gas', able, { sensors_capability: { gas: true } }, false],
    ['what the device leaves open stays', 'temperature', able, sensors({}), true],
    [
      'its sensor type has the last word on IR',
      'IR',
      able,
      { ...sensors({ IR: 1 }), sensor_type: { override: 1, value: 0 } },
      false,
    ],
    ['power reports', 'reports_power', able, { reports_power: { override: true, value: false } }, false],
    ['an unknown name', 'has_sensors', { ...able, has_sensors: true }, {}, false],
    ['nothing is known', 'motion', undefined, undefined, false],
  ])('%s', (_, capability, model, own, expected) => {
    // Rows put the capability first for the test's title, but the function takes it last.
    expect(checkSensorSupport(model, own, capability)).toBe(expected);
  });
});
