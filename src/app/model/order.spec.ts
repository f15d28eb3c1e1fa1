import { moveItem, orderOf, putInOrder } from './order';
import type { ListKind, OrderedItem } from './order';

describe('order', () => {
  const room = (room_id: string, room_index?: number): OrderedItem => ({ room_id, room_index });
  const channel = (_id: string, switch_index?: number): OrderedItem => ({ _id, switch_index });
  const places = (list: OrderedItem[], kind: ListKind) =>
    orderOf(list, kind).map(({ apl_id, indexAt }) => `${apl_id}${indexAt}`);

  it.each<[string, ListKind, OrderedItem[], string[], string[]]>([
    ['rooms', 'room', [room('c', 3), room('a', 1), room('b', 2)], ['a1', 'b2', 'c3'], ['b1', 'c2', 'a3']],
    ['new rooms', 'room', [room('a'), room('b'), room('c')], ['a0', 'b1', 'c2'], ['b1', 'c2', 'a3']],
    [
      'switches, some from the cache',
      'switch',
      [channel('switches_r_b', 1), channel('a', 0), channel('c', 2)],
      ['b1', 'a1', 'c2'],
      ['a0', 'c1', 'b2'],
    ],
  ])('puts %s in order and counts them anew after a move', (_, kind, list, opened, moved) => {
    putInOrder(list, kind);
    expect(places(list, kind)).toEqual(opened);
    moveItem(list, kind, 0, 2);
    expect(places(list, kind)).toEqual(moved);
  });
});
