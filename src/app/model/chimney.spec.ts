/*
 * Checks the grading of gas and smoke readings and how a report is applied to a chimney's
 * channels. The channels are bare objects that hold just the feature by which takeReport finds the
 * fan.
 */
import { gasRisk, smokeRisk, takeReport } from './chimney';
import type { SwitchChannel } from './switch-channel';
import { DEVICE_FEATURES } from './tables/appliances';

describe('a chimney', () => {
  it('grades gas and smoke', () => {
    expect([130, 131, 200, 201, 400, 401, NaN].map(gasRisk)).toEqual([
      'noRisk',
      'low',
      'low',
      'mid',
      'mid',
      'high',
      undefined,
    ]);
    // The lowest bounds differ: smoke of 110 is already low, whereas gas of 130 is still no risk.
    expect([109, 110, 160, 161, 240, 241, NaN].map(smokeRisk)).toEqual([
      'noRisk',
      'low',
      'low',
      'mid',
      'mid',
      'high',
      undefined,
    ]);
  });

  it.each([
    ['by their places', { power: 1, relays: [1, 0, 1], dimmers: [66] }, [1, 0, 1], 66],
    ['without a word of its power', { relays: [0, 1, 1], dimmers: [33.3] }, [0, 1, 1], 33],
    ['with a fan that stands', { power: 1, relays: [1, 0, 0], dimmers: [66] }, [1, 0, 0], 0],
    ['all off without power', { power: 0, relays: [1, 1, 1], dimmers: [99] }, [0, 0, 0], 0],
  ])('shows its channels %s', (_, report, states, speed) => {
    const { CHIMNEY_FAN, CHIMNEY_HEAT, CHIMNEY_LIGHT } = DEVICE_FEATURES;
    const channels = [CHIMNEY_LIGHT, CHIMNEY_HEAT, CHIMNEY_FAN].map(
      (feature) => ({ feature: [feature] }) as unknown as SwitchChannel,
    );

    // The 99 is the speed before the report, which no case may give back. This call also writes
    // the states into the channels, so it has to come before they are read.
    expect(takeReport(channels, report, 99)).toBe(speed);
    expect(channels.map(({ current_status }) => current_status)).toEqual(states);
  });
});
