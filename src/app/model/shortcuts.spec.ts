import { sortShortcuts, timeLeft } from './shortcuts';

describe('Shortcuts', () => {
  it('are shown only while there is something behind them', () => {
    const stored = [
      { _id: '1', type: 'switch', switch_appliance: { _id: 's', UDid: { _id: 'u', qd_id: 'd' } } },
      { _id: '2', type: 'switch', switch_appliance: { _id: 's' } },
      { _id: '3', type: 'scene', scene: null },
      { _id: '4', type: 'remote', ir: { meta: { name: 'POWER' }, ir_appliance: null } },
      { _id: '5', type: 'remote', ir: { meta: { name: 'POWER' }, ir_appliance: { _id: 'tv' } } },
      { _id: '6', type: 'scene', scene: { _id: 'x', sceneName: 'Night' } },
      { _id: '7', type: 'camera' },
    ] as unknown as Parameters<typeof sortShortcuts>[0];
    const { switches, scenes, remotes } = sortShortcuts(stored);
    expect([...switches, ...scenes, ...remotes].map(({ _id }) => _id)).toEqual(['1', '6', '5']);
  });

  it.each([
    [3600, '1 hrs 0 min'],
    [3599, '59 minutes'],
    [59, 'less than a min'],
    [0.5, ''],
    [-90_000, ''],
  ])('say what is left of a timer after %d seconds', (seconds, text) => {
    vi.useFakeTimers();
    expect(timeLeft(new Date(Date.now() + seconds * 1000).toISOString())).toBe(text);
    vi.useRealTimers();
  });
});
