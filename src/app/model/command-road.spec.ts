import { dimmerAction, reachabilityCode, roadOf, switchAction } from './command-road';

describe('the road of a command', () => {
  const gateway = { hasGateway: true };
  const alone = { hasGateway: false };

  // Code; a Wi-Fi device; a mesh device with a gateway; one without; a Wi-Fi and a mesh device when the LAN is preferred.
  it.each([
    ['111', 'cloud', 'cloud', 'mesh', 'lan', 'mesh'],
    ['110', 'cloud', 'cloud', 'mesh', 'cloud', 'cloud'],
    ['101', 'lan', 'mesh', 'mesh', 'lan', 'mesh'],
    ['011', 'lan', 'mesh', 'mesh', 'lan', 'mesh'],
    ['001', 'lan', 'mesh', 'mesh', 'lan', 'mesh'],
    ['100', 'unreachable', 'unreachable', 'unreachable', 'unreachable', 'unreachable'],
    ['010', 'unreachable', 'unreachable', 'unreachable', 'unreachable', 'unreachable'],
    ['000', 'unreachable', 'unreachable', 'unreachable', 'unreachable', 'unreachable'],
    ['-111', 'none', 'none', 'none', 'none', 'none'],
  ])('%s', (code, ...roads) => {
    expect([
      roadOf(code),
      roadOf(code, { mesh: gateway }),
      roadOf(code, { mesh: alone }),
      roadOf(code, { prefersLan: true }),
      roadOf(code, { prefersLan: true, mesh: gateway }),
    ]).toEqual(roads);
  });

  it('tells what is reachable in three characters, or four while the app does not know', () => {
    expect([
      reachabilityCode('online', { on_available: true }),
      reachabilityCode('offline', { off_available: true }),
      reachabilityCode('online'),
      reachabilityCode(null, { on_available: true, off_available: true }),
    ]).toEqual(['110', '001', '100', '-111']);
  });

  it('names the channel by the id that the server knows, also for a cached record', () => {
    const channel = {
      _id: 'switches_room1_sw7',
      device_id: '5ccf',
      UDid: 'ud1',
      switch_no: 2,
      dimming_steps: 3,
    };
    const named = { device: '5ccf', userdevice: 'ud1', switch_no: '2', id: 'sw7', mobId: '48151623' };
    expect(switchAction(channel, false)).toMatchObject({ ...named, act_type: 'switch', switch_state: 0 });
    expect(dimmerAction(channel, 1)).toMatchObject({ ...named, act_type: 'regulate', dimm_value: 100 / 3 });
    expect(dimmerAction(channel, 3).dimm_value).toBe(99);
  });
});
