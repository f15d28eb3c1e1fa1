import type { SwitchAppliance, UserDevice } from './device';
import { devicePicture, deviceTile, lockGateways, orderRooms, setRoomImages } from './room-tiles';

describe('rooms', () => {
  it.each([
    ['a place that is taken', [2, 2, 1], ['c1', 'a2', 'b4']],
    ['missing places', [undefined, 0, 1], ['c1', 'a4', 'b5']],
    ['gaps', [7, 3], ['b3', 'a7']],
  ])('stand in their places in spite of %s', (_, places, expected) => {
    const rooms = places.map((room_index, at) => ({ name: 'abc'[at], room_index }));
    expect(orderRooms(rooms).map(({ name, room_index }) => name + room_index)).toEqual(expected);
  });

  it.each([
    [
      3,
      ['Bedroom', 'bedroom', 'bedroom', 'bedroom', 'bedroom'],
      ['bedroom1', 'bedroom2', 'bedroom3', 'bedroom4', 'bedroom1'],
    ],
    [4, ['hall', 'livingroom', 'sittingroom'], ['livingroom1', 'livingroom2', 'livingroom1']],
    [4, ['Dining Room', 'kitchen', 'kitchen'], ['diningroom1', 'kitchen1', 'kitchen1']],
    [3, ['study', 'cellar', undefined, 'porch'], ['other1', 'other2', 'other3', 'porch1']],
  ] as const)('take turns with the pictures of look %i', (look, types, expected) => {
    const rooms = types.map((room_type) => ({ room_type, room_image: '' }));
    setRoomImages(rooms, look);
    expect(rooms.map(({ room_image }) => room_image)).toEqual(expected);
  });
});

describe('devices outside the rooms', () => {
  const device = (dev_type: string, more: Partial<UserDevice> = {}): UserDevice => ({
    _id: 'ud1',
    qd_id: 'd1',
    device_name: 'Device',
    device_type: dev_type,
    device_info: { device_id: 'd1', dev_type },
    ...more,
  });

  it.each([
    ['PUMP_STARTER', 'MOTOR'],
    ['DOOR_LATCH_MAX', 'LOCK'],
    ['COOKER', 'COOKER'],
    ['SMOKE_DETECTOR', 'SMOKE_DETECTOR'],
    ['QR_DOORBELL', 'QR_DOORBELL'],
    ['VIDEO_BELL_MAX', 'VIDEO_BELL_MAX'],
    ['SENSOR_HUB', 'SENSOR_HUB'],
    ['GANG2_BOX', undefined],
    ['WIFI_BRIDGE', undefined],
  ])('%s has the tile %s', (model, type) => {
    const info = { device_id: 'd1', dev_type: model };
    const channel = { _id: 's1', switch_no: 1 } as SwitchAppliance;
    // What it can switch makes no difference, and the record may come within a list.
    const tile = deviceTile(device(model, { device_info: [info], switch_appliances: [channel] }));
    expect(tile && [tile.type, tile.device_info, tile.device_id, tile.UDid]).toEqual(
      type && [type, info, 'd1', 'ud1'],
    );
  });

  it('has no tile for a device that the factory knows nothing of', () => {
    expect(deviceTile(device('LATCH_UNIT', { device_info: undefined }))).toBeUndefined();
  });

  it.each([
    ['LOCK', ['products/LATCH_UNIT', 'products/LATCH_UNIT', 'products/LATCH_UNIT', 'stock2/LATCH_UNIT']],
    ['SENSOR_HUB', ['gas_detector', 'contact_detector', 'contact_detector', 'stock2/CAMERA']],
    ['GAS_DETECTOR', ['gas_detector', undefined, undefined, undefined]],
    ['OTG', [undefined, undefined, undefined, undefined]],
  ])('%s has its picture in each look', (type, stems) => {
    const pictures = stems.map((stem) => stem && `assets/img/${stem}.png`);
    expect([1, 2, 3, 4].map((look) => devicePicture(type, look))).toEqual(pictures);
  });

  it('are gateways for locks as much as those in the rooms', () => {
    const bridge = device('WIFI_BRIDGE');
    const inHall = { device_id: 'd2', device_type: 'WIFI_BRIDGE' };
    const hall = {
      room_id: 'r1',
      room_name: 'Hall',
      activeAppliances: 0,
      totalAppliances: 0,
      device_info: [{ device_id: 'd3', device_type: 'GANG2_BOX' }, inHall],
    };
    const gateways = lockGateways({ rooms: [hall], other_devices: [device('LATCH_UNIT'), bridge] });
    expect(gateways.map(({ qd_id, device_name }) => [qd_id, device_name])).toEqual([
      ['d2', 'Hall'],
      ['d1', 'Device'],
    ]);
  });
});
