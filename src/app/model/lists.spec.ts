import { QR_USECASES } from './tables/qr-tags';
import { cloneAnObject, sorter } from './lists';

describe('sorter', () => {
  it('sorts in place by the key, then by the tie key, and puts what is missing first', () => {
    const list = [
      { name: 'b', at: 2 },
      { name: 'a', at: 2 },
      { name: 'Z', at: 10 },
      { name: 'c' },
      { name: 'd', at: 1 },
    ];
    expect(sorter(list, 'at', 'name')).toBe(list);
    expect(list.map(({ name }) => name).join('')).toBe('cdabZ');
    expect(
      sorter(list, 'name', null)
        .map(({ name }) => name)
        .join(''),
    ).toBe('Zabcd');
  });
});

describe('cloneAnObject', () => {
  it('copies the frozen constants into something that can be changed', () => {
    const copy = cloneAnObject(QR_USECASES);
    copy[1].extra_data![0].name = 'Plate';
    expect(QR_USECASES[1].extra_data![0].name).toBe('Vehicle Number');
  });

  it('keeps the source object where a cycle leads back, and copies what is merely shared', () => {
    const shared = { n: 1 };
    const home = { rooms: [] as object[], first: shared, second: shared };
    home.rooms.push({ home });
    const copy = cloneAnObject(home);
    expect((copy.rooms[0] as { home: object }).home).toBe(home);
    expect(copy.first).toEqual(shared);
    expect([copy.first, copy.second]).not.toContain(shared);
  });
});
