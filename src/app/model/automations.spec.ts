/*
 * Checks the offsets on offer and their wording around sunrise.
 */
import { SUN_OFFSETS, sunOffsetText } from './automations';

it('tells how far from sunrise or sunset an automation runs', () => {
  // Ten distances before the event, the same ten after it, and 0.
  expect(SUN_OFFSETS).toHaveLength(21);
  expect([-240, -60, -5, 0, 50, 120].map((offset) => sunOffsetText(offset, 1))).toEqual([
    '4 hours before sunrise',
    '1 hour before sunrise',
    '5 mins before sunrise',
    'On time',
    '50 mins after sunrise',
    '2 hours after sunrise',
  ]);
});
