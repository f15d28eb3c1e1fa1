import type { SwitchChannel } from './switch-channel';
import { applySwitchReport, orderChannels, takeChannel } from './switch-channel';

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

describe('channels of a room', () => {
  const channel = (UDid: string, switch_no: number, switch_index?: number) =>
    ({ _id: `${UDid}${switch_no}`, UDid, switch_no, switch_index }) as SwitchChannel;

  it.each([
    ['board by board', [channel('b', 2), channel('a', 1), channel('b', 1)], ['b1', 'b2', 'a1']],
    [
      'as the user put them',
      [channel('b', 2, 1), channel('a', 1, 2), channel('b', 1, 3)],
      ['b2', 'a1', 'b1'],
    ],
  ])('stand %s', (_, channels, order) => {
    expect(orderChannels(channels).map(({ _id }) => _id)).toEqual(order);
  });

  it('keep the record that tiles and commands hold when the backend tells anew', () => {
    const known = takeChannel({ ...channel('a', 1), current_status: 0 });
    known.show_loader = true;
    const again = takeChannel(
      { ...channel('a', 1), current_status: 1, current_dimm: 2.7, runn_hr: [3, 7, 40] },
      known,
    );
    expect(again).toBe(known);
    expect(known).toMatchObject({
      show_loader: true,
      isActive1: 1,
      current_dimm: 2,
      durationHrs: 3,
      durationMins: 7,
    });
  });
});
