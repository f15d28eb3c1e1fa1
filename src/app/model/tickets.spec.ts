/*
 * Checks how `newTicket` picks title, priority and device from what the user filled in. A listed
 * issue brings its priority as a text, while type `other` lists none and gets the number 3.
 */
import type { UserDevice } from './device';
import { newTicket } from './tickets';

const device = { _id: 'd', qd_id: '5ccf7f000001', device_name: 'Board', device_type: 'GANG1' } as UserDevice;

it.each([
  ['software', 'Schedule/Routine was not executed', undefined, { priority: '2', deviceObj: {} }],
  ['hardware', 'Device is unreachable', undefined, { priority: '3', deviceObj: device }],
  ['software', 'other', 'My own words', { title: 'My own words', priority: '3', deviceObj: {} }],
  ['software', 'other', '', { title: 'other', priority: '3' }],
  ['other', 'Other', 'Other', { title: 'Other', priority: 3, deviceObj: {} }],
] as const)('a ticket about %s: %s', (type, issue, title, expected) => {
  // Only a missing title is replaced by the issue. The empty one gets through, so that `newTicket`
  // itself has to turn it into "other".
  const ticket = newTicket({ type, issue, title: title ?? issue, device, description: '' });
  expect(ticket).toMatchObject({ title: issue, ticket_type: type, status: 'pending', ...expected });
});
