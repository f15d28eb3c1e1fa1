import { serverId } from './ids';
import { sorter } from './lists';

/** A room of the Rooms tab or a switch of a room, as far as its place in the list goes. */
export interface OrderedItem {
  room_id?: string;
  room_name?: string;
  room_index?: number;
  _id?: string;
  name?: string;
  switch_index?: number;
  display_color?: string;
}

export type ListKind = 'room' | 'switch';

const PLACE = { room: 'room_index', switch: 'switch_index' } as const;
/** Rooms are counted from 1, switches from 0. */
const FIRST = { room: 1, switch: 0 };

/** Puts the list itself into its order. What has no place yet keeps the one where it was found. */
export function putInOrder(list: OrderedItem[], kind: ListKind) {
  list.forEach((item, at) => (item[PLACE[kind]] ||= at));
  sorter(list, PLACE[kind]);
}

export function moveItem(list: OrderedItem[], kind: ListKind, from: number, to: number) {
  list.splice(to, 0, ...list.splice(from, 1));
  list.forEach((item, at) => (item[PLACE[kind]] = at + FIRST[kind]));
}

/** The order as the backend takes it. */
export const orderOf = (list: OrderedItem[], kind: ListKind) =>
  list.map((item) => ({
    indexAt: item[PLACE[kind]],
    apl_id: kind === 'room' ? item.room_id : serverId(item._id!),
  }));
