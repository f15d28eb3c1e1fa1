import { sorter } from './lists';

/** Something that a channel was told, or did. */
export interface SwitchHistoryEvent {
  /** 0 off or closed, 1 on or open; of a curtain also 2 paused, 3 moved to `pos`, and from 200 on a position. */
  event_type: number;
  timestamp: number | string;
  /** Absent for what was done by hand. */
  username?: string;
  /** In percent. */
  pos?: number;
  /** The channel, where several are listed together. */
  switchName?: string;
}

/** From here on an event of a curtain tells its position. */
const POSITION = 200;

/** The events that mean something, the newest first; the backend gives the oldest first. */
export function shownEvents(events: readonly SwitchHistoryEvent[], isCurtain: boolean): SwitchHistoryEvent[] {
  return events
    .map((event) =>
      isCurtain && event.event_type >= POSITION
        ? { ...event, event_type: 3, pos: event.event_type - POSITION }
        : event,
    )
    .filter(({ event_type }) => event_type <= (isCurtain ? 3 : 1))
    .reverse();
}

/** Joins what several channels did. */
export const joinEvents = (one: SwitchHistoryEvent[], other: SwitchHistoryEvent[]) =>
  sorter([...one, ...other], 'timestamp').reverse();
