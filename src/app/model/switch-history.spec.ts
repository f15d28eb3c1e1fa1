/*
 * Checks that shownEvents drops codes without a meaning, turns a curtain's codes from 200 on into
 * percentages and puts the newest event first.
 */
import { shownEvents } from './switch-history';

it.each([
  [false, [0, 1, 5, 245], ['1', '0']],
  [true, [1, 245, 150, 2, 200], ['3 0%', '2', '3 45%', '1']],
])('shows the events that mean something, the newest first (curtain: %s)', (isCurtain, types, shown) => {
  const events = shownEvents(
    types.map((event_type, timestamp) => ({ event_type, timestamp })),
    isCurtain,
  );
  expect(events.map(({ event_type, pos }) => event_type + (pos === undefined ? '' : ` ${pos}%`))).toEqual(
    shown,
  );
});
