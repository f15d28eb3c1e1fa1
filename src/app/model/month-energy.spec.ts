import { monthEnergy } from './month-energy';

const unit = 3_600_000;
const may = new Date(2026, 4, 1);

it('tells what the days of a month took, and what an average weekday takes', () => {
  const points = [
    { _id: 12, avg_energy: 12_684_037 },
    { _id: 1, avg_energy: 2 * unit },
    { _id: 8, avg_energy: 0 },
    { _id: 15, avg_energy: 4 * unit },
    { _id: 31, avg_energy: 1000 },
  ];
  const month = monthEnergy(points, may, new Date(2026, 6, 4));
  expect(month.labels).toEqual([1, 8, 12, 15, 31]);
  expect(month.values[2]).toBe(3.52334);
  expect(month.day_wise.map((day) => `${day.date}${day.sup_txt} ${day.energy_kwh ?? '-'}`)).toEqual([
    '31st -',
    '15th 4',
    '12th 3.523',
    '8th -',
    '1st 2',
  ]);
  expect(month.total_day_wise).toBe(9.524);
  // Three Fridays, one of them without use.
  expect(month.trends).toEqual([0, null, 3.52, null, null, 3, null]);
});

it('leaves out the days of this month that are yet to come', () => {
  const points = [1, 2, 3].map((_id) => ({ _id, avg_energy: unit }));
  const month = monthEnergy(points, may, new Date(2026, 4, 2, 9));
  expect(month).toMatchObject({ labels: [1, 2], total_day_wise: 2 });
  expect(month.trends.filter(Boolean)).toHaveLength(3);
});
