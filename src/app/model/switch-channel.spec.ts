import type { SwitchChannel } from './switch-channel';
import { applySwitchReport } from './switch-channel';

describe('applySwitchReport', () => {
  const board = () =>
    [
      { switch_no: 4, switch_type: 'regulator', current_dimm: 1 },
      { switch_no: 1, switch_type: 'toggle', isActive1: false },
      { switch_no: 2, switch_type: 'regulator', current_dimm: 1, isActive1: true },
      { switch_no: 3, switch_type: 'toggle', isActive1: true },
    ] as SwitchChannel[];

  it.each([
    ['relays by number', { relays: [1, 0, 1] }, [undefined, true, false, true], [1, undefined, 1, undefined]],
    ['an empty slot', { relays: [null, 0] }, [undefined, false, false, true], [1, undefined, 1, undefined]],
    ['dimmers in turn', { dimmers: [60, 99] }, [undefined, false, true, true], [5, undefined, 3, undefined]],
    [
      'a missing dimmer',
      { dimmers: [null, 99] },
      [undefined, false, true, true],
      [1, undefined, 1, undefined],
    ],
    ['a single dimmer', { dimmer: 40 }, [undefined, false, true, true], [1, undefined, 2, undefined]],
    ['nothing', {}, [undefined, false, true, true], [1, undefined, 1, undefined]],
  ])('reads %s', (_, report, states, levels) => {
    const channels = board();
    applySwitchReport(channels, report);
    expect(channels.map(({ isActive1 }) => isActive1)).toEqual(states);
    expect(channels.map(({ current_dimm }) => current_dimm)).toEqual(levels);
  });
});
