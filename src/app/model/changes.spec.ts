/*
 * Checks field by field which value withChanges stores when the form and the record have both
 * moved on from what was read.
 */
import { withChanges } from './changes';

describe('withChanges', () => {
  const read = { name: 'Lamp', room: 'hall', days: [1, 2] };

  it.each([
    ['keeps what another phone has changed', {}, { room: 'study' }, { ...read, room: 'study' }],
    ['stores what was changed here', { name: 'Sofa' }, { name: 'Desk' }, { ...read, name: 'Sofa' }],
    ['compares lists by what they hold', { days: [1, 2] }, { days: [3] }, { ...read, days: [3] }],
    ['sends no field that the form lacks', {}, { is_locked: true }, read],
  ])('%s', (_, edited, stored, expected) => {
    // Each case lists only its differences from `read`: first the user's edits, then what the
    // record holds by now.
    expect(withChanges({ ...read, ...stored }, read, { ...read, ...edited })).toEqual(expected);
  });
});
