import { batteryLevel, connectedGateways, readLockLog } from './locks';

describe('locks', () => {
  it('know their gateways by the names that the home gives them, each once', () => {
    const ofHome = ['a1', 'a2', 'a3', 'a4'].map((qd_id) => ({ qd_id, device_name: `Gateway ${qd_id}` }));
    const reported = [
      { gatewayMac: 'A:2', rssi: -31 },
      { gatewayMac: 'F:F', rssi: -10 },
      { gatewayMac: 'A:1', rssi: -30 },
      { gatewayMac: 'a:2', rssi: -99 },
      { gatewayMac: 'A:3', rssi: -90 },
      { gatewayMac: 'A:4', rssi: -91 },
    ];
    const shown = connectedGateways(reported, ofHome).map(
      ({ gatewayName, arcs }) => `${gatewayName} ${arcs}`,
    );
    expect(shown).toEqual(['Gateway a2 2', 'Gateway a1 3', 'Gateway a3 1', 'Gateway a4 0']);
    expect(connectedGateways([{ gatewayMac: 'A:1' }], ofHome)[0].arcs).toBe(3);
  });

  it.each([
    [-5, 1],
    [0, 0],
    ['45', 45],
    [140, 100],
    ['full', undefined],
    ['', undefined],
    [undefined, undefined],
  ])('tell of their battery: %j is %j', (told, level) => expect(batteryLevel(told)).toBe(level));

  it.each<[string, string, number[] | undefined]>([
    [
      'the newest first, without kinds that have no name',
      '[{"operateDate":2,"recordType":1},{"operateDate":"3","recordType":26},{"operateDate":9,"recordType":33},{"operateDate":1,"recordType":20}]',
      [26, 1, 20],
    ],
    [
      'a time that nobody can read last',
      '[{"operateDate":"soon","recordType":7},{"operateDate":1,"recordType":1}]',
      [1, 7],
    ],
    ['nothing of what is no list', '{"a":1}', undefined],
  ])('write down %s', (_, logs, types) => expect(readLockLog(logs)?.map(({ type }) => type)).toEqual(types));
});
