import { sensorHistory } from './sensor-stats';

const series = (values: unknown[], key?: string) => ({
  // The last one comes first: the backend promises no order.
  result: {
    key,
    values: values.toReversed(),
    timestamps: values.map((_, at) => Number(new Date(2026, 4, 1, 8 + at, 5))).reverse(),
  },
});

it.each([
  ['door', series([1, 0, 2]), ['09:05 AM Opened !', '08:05 AM Closed'], undefined],
  ['mot', series([0, 1]), ['09:05 AM Detected !', '08:05 AM Not Detected'], undefined],
  ['temp', series([24, '1']), ['09:05 AM 1', '08:05 AM 24'], [24, 1]],
  ['smoke', series([0, 40]), ['09:05 AM 40', '08:05 AM Not Detected'], [0, 40]],
  [
    'gas',
    [series([1], 'gas_s'), {}, series([0], 'temp_s')],
    ['08:05 AM Gas Detected !', '08:05 AM Temp Normal'],
    undefined,
  ],
])('lists what a %s sensor told, the newest first', (sensor, reply, rows, values) => {
  const history = sensorHistory(reply, sensor);
  expect(history.rows.map(({ time, data, isAlert }) => `${time} ${data}${isAlert ? ' !' : ''}`)).toEqual(
    rows,
  );
  expect(history.chart?.values).toEqual(values);
});
