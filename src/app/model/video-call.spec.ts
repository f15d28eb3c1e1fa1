/*
 * Checks the time limits of a doorbell call and how a doorbell is matched to a home, with a fixed
 * present passed in so that no result depends on the clock.
 */
import type { HomeRooms } from './home';
import { callDuration, canAnswer, isBellOf } from './video-call';

describe('a video call', () => {
  const now = Date.parse('2026-03-01T10:10:00Z');

  // The ten minutes are inclusive, so one millisecond more expires the ring. An unreadable or
  // missing time becomes NaN, and comparing that gives false.
  it.each([
    ['2026-03-01T10:00:00.000Z', true],
    ['2026-03-01T09:59:59.999Z', false],
    [now, true],
    ['at noon', false],
    [undefined, false],
  ])('that rang at %s can be answered: %s', (start_time, expected) => {
    const call = { qd_id: 'bell', connection_id: 'c', session_id: 's', start_time };
    expect(canAnswer(call, now)).toBe(expected);
  });

  it.each([
    [90_000, '01:30'],
    [90_999, '01:30'],
    [599_999, '09:59'],
    [600_400, '10:00'],
    [undefined, '10:00'],
  ])('that began %s ms ago lasted %s', (ago, duration) => {
    // The guard hands undefined on as a call that never began, instead of turning it into NaN.
    expect(callDuration(ago && now - ago, now)).toBe(duration);
  });

  it.each([
    ['gate', true],
    ['hall', true],
    ['elsewhere', false],
  ])('has the locks of the home at hand whose doorbell rang: %s', (qd_id, expected) => {
    // A doorbell in a room is found by device_id, one outside rooms by qd_id.
    const home = {
      rooms: [{ device_info: [{ device_id: 'hall' }] }],
      other_devices: [{ qd_id: 'gate' }],
    } as HomeRooms;
    expect(isBellOf(home, { qd_id, connection_id: 'c', session_id: 's' })).toBe(expected);
  });
});
