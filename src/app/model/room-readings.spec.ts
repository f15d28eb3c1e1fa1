import type { DeviceData } from './device';
import { RoomReadings } from './room-readings';

describe('RoomReadings', () => {
  const v = (...values: unknown[]) => values.map((v) => ({ v }));
  const silent = { temp: 0, hum: 0, mot: 'unreachable', lux: 0, gas: 'unreachable', dust: 0, power: 0 };

  it.each<[string, DeviceData[], object]>([
    [
      'means of whole degrees',
      [{ sns: { temphumid: v('24.9,50') } }, { sns: { temp: v('27'), humidity: v(61) } }],
      { temp: 25.5, hum: 55.5 },
    ],
    ['no impossible temperature', [{ sns: { temphumid: v('20,50', '55,40') } }], { temp: 20, hum: 40 }],
    [
      'no 0 of a sensor that is not there',
      [{ sns: { temp: v(21, '0'), lux: v(512, 0) } }],
      { temp: 21, lux: 50 },
    ],
    ['humidity only beside a temperature', [{ sns: { humidity: v(40) } }], {}],
    ['motion by any word but 0', [{ sns: { mot: v('0', 'yes') } }], { mot: 'detected' }],
    ['no motion', [{ sns: { mot: v('0') } }], { mot: 'not_detected' }],
    ['nothing by an empty reading', [{ sns: { mot: v('1', ''), gas: v('') } }], { mot: 'detected' }],
    ['gas above 350', [{ sns: { gas: v(351) } }], { gas: 'detected' }],
    ['no gas at 350', [{ sns: { gas: v(350) } }], { gas: 'not_detected' }],
    [
      'the sum of power, 0 counting',
      [{ power: { power: 0.1 } }, { power: { power: 0.2 } }, { power: { power: 0 } }],
      { power: 0.3 },
    ],
  ])('tells %s', (_, messages, expected) => {
    const readings = new RoomReadings();
    messages.forEach((message, device) => readings.hear(`d${device}`, message));
    expect(readings).toMatchObject({ ...silent, ...expected });
  });

  it('tells what a meter measures from what others draw, and keeps what its report leaves out', () => {
    const readings = new RoomReadings();
    readings.hear('meter', { power: { power: 1240, voltage: 229 } });
    readings.hear('lamp', { power: { power: 40, voltage: 231 } });
    readings.hear('meter', { power: { power: 900 } });
    expect(readings.power).toBe(940);
    expect(readings.of('meter')).toMatchObject({ power: 900, voltage: 229 });
  });
});
