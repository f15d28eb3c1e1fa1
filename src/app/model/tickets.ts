/*
 * Describes support tickets and builds new ones. The user picks a type, then one of the issues
 * listed for it, and `newTicket` looks that issue up again to set the priority. A ticket starts as
 * `pending`, and the status table gives the words to show for it.
 */
import type { UserDevice } from './device';

/**
 * A new type won't compile until `ISSUES` has an entry for it, but nothing demands one in
 * `ISSUE_TYPES`.
 */
export type TicketType = 'software' | 'hardware' | 'operation' | 'other';

export interface TicketRecord {
  _id: string;
  /** Given by the backend: a ticket that was just opened has none yet. */
  ticket_number?: string | number;
  title: string;
  ticket_type: TicketType;
  /**
   * A text such as "2" for a listed issue, the number 3 for one that isn't found. Convert it
   * before comparing.
   */
  priority: string | number;
  customer_comments: string;
  status: string;
  createdAt: number | string;
  /**
   * An empty object where no device is concerned, so its presence alone tells nothing.
   */
  deviceObj: UserDevice | object;
  /** Set once the user has rated how it went. */
  ratings?: unknown;
}

export interface TicketMessage {
  message: string;
  from: string;
  timestamp?: number | string;
}

/**
 * Gives undefined for a status that isn't listed.
 */
export const TICKET_STATUS: Readonly<Record<string, string | undefined>> = {
  pending: 'Pending',
  in_process: 'Working On it',
  completed: 'Resolved',
};

export const MAX_COMMENT = 300;

export const ISSUE_TYPES: readonly { key: TicketType; text: string }[] = [
  { key: 'software', text: 'Mobile App related' },
  { key: 'hardware', text: 'Hardware related' },
  { key: 'operation', text: 'Installation related' },
  { key: 'other', text: 'Other' },
];

/** The issues of each type, with the priority that a ticket gets. */
export const ISSUES: Readonly<Record<TicketType, readonly { title: string; priority: string }[]>> = {
  software: [
    { title: 'No Remote codeset', priority: '1' },
    { title: 'Reminders are not working', priority: '2' },
    { title: 'No Notifications', priority: '2' },
    { title: 'Device Configuration failed', priority: '3' },
    { title: 'Device is unreachable', priority: '3' },
    { title: 'Schedule/Routine was not executed', priority: '2' },
    { title: 'other', priority: '3' },
  ],
  hardware: [
    { title: 'Device is unreachable', priority: '3' },
    { title: 'Device could not connect to Wi-Fi', priority: '3' },
    { title: 'LED Light issues', priority: '2' },
    { title: 'Sensor issues', priority: '2' },
    { title: 'Factory Reset issue', priority: '2' },
    { title: 'Unable to change Wi-Fi or Configure', priority: '3' },
    { title: 'other', priority: '3' },
  ],
  operation: [
    { title: 'Reinstalltion/moving the device', priority: '1' },
    { title: 'Installation issues', priority: '2' },
    { title: 'Fuse Replacement', priority: '2' },
    { title: 'other', priority: '3' },
  ],
  other: [],
};

export interface TicketForm {
  type: TicketType;
  /**
   * Must equal a title in `ISSUES` letter for letter, misspellings included, or the lookup misses
   * it.
   */
  issue: string;
  /** As the issue, unless the user wrote another one. */
  title: string;
  device?: UserDevice;
  description: string;
}

/**
 * The priority follows the issue, not the title: "No Notifications" retitled by the user still
 * gets "2". A device is attached to hardware tickets only, even when the form holds one for
 * another type.
 */
export const newTicket = ({ type, issue, title, device, description }: TicketForm) => ({
  deviceObj: (type === 'hardware' && device) || {},
  title: title || 'other',
  priority: ISSUES[type].find((each) => each.title === issue)?.priority ?? 3,
  ticket_type: type,
  customer_comments: description,
  status: 'pending',
  createdAt: Date.now(),
});
