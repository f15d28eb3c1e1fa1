import type { RoomDevice, SwitchAppliance } from './device';
import { addressBatches, elementAddress, meshKeys } from './mesh-channels';

describe('channels of the mesh', () => {
  const channel = (mesh_address: number | string, switch_no = 1, www_channel = false) =>
    ({
      device_id: 'd1',
      mesh_address,
      switch_no,
      switch_attribute_struct: { www_channel },
    }) as SwitchAppliance;

  it('are driven through the next element where the device was set up so', () => {
    const device = { ud_meta: { www_config: [null, 2] } } as RoomDevice;
    expect([elementAddress(channel(10), device), elementAddress(channel('10', 2), device)]).toEqual([10, 11]);
  });

  it.each([
    ['150 channels', Array.from({ length: 150 }, () => channel(5)), [70, 70, 10]],
    ['a second address that would not fit', [...Array(69).fill(channel(5)), channel(6, 1, true)], [71]],
    ['exactly as many as fit', Array(70).fill(channel(5)), [70]],
    ['none in the mesh', [{} as SwitchAppliance], []],
  ])('are asked for in batches: %s', (_, channels, sizes) => {
    expect(addressBatches(channels).map(({ length }) => length)).toEqual(sizes);
  });

  const heard = (childQdId: string, ...gateways: [string, number][]) => ({
    childQdId,
    gateways: gateways.map(([gatewayQdId, lastSeen]) => ({ gatewayQdId, lastSeen })),
  });
  it.each([
    ['heard from last', { 4: heard('d1', ['g1', 1000], ['g2', 2000], ['g3', 2000]) }, 'g2'],
    [
      'of the highest address that one has heard',
      { 9: heard('d1'), 4: heard('d1', ['g1', 9]), 5: heard('d1', ['g2', 1]) },
      'g2',
    ],
    ['of the record when none has heard it', { 4: heard('d2', ['g1', 9]) }, 'own'],
  ])('take the gateway %s', (_, elements, gateway) => {
    const node = { unicastAddress: '000a', elements: [{ index: 0 }, { index: 7 }] };
    const device = { gateway_qd_id: 'own', ud_meta: { provision_data: { node } } } as unknown as RoomDevice;
    expect(meshKeys(channel(4, 2), device, elements)).toEqual({
      gateway_qd_id: gateway,
      gateway_UDid: '',
      unicastAddress: '000a',
      node_index: 7,
    });
  });
});
