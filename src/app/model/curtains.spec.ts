import { curtainCommand, curtainsOf, takesPositions } from './curtains';
import type { Curtain, CurtainAct } from './curtains';
import type { RoomDevice } from './device';
import type { SwitchChannel } from './switch-channel';

describe('curtains', () => {
  const device = (identifier: string, more: Partial<RoomDevice> = {}) =>
    ({ device_name: identifier, UDid: 'u', device_Type: { identifier }, ...more }) as RoomDevice;
  const channel = (device_id: string, switch_type: string) =>
    ({
      _id: `switches_r1_${device_id}`,
      device_id,
      name: 'Blinds',
      switch_no: 4,
      switch_type,
    }) as SwitchChannel;

  it('are found on boards and among the devices, each once, and keep their positions', () => {
    const channels = [channel('board', 'toggle'), channel('board', 'curtain'), channel('touch', 'curtain')];
    const devices = {
      board: device('GANG4_BOX', { device_config: { crps: 1 } }),
      touch: device('GLASS_DRAPE'),
      motor: device('DRAPE_MOTOR', { icon_type: 'Gate Motor' }),
    };
    const known = { device_id: 'motor', pos_value: 40 } as Curtain;
    const found = curtainsOf(channels, devices, [known]);
    expect(found).toMatchObject([
      { device_id: 'board', device_name: 'Blinds', switch_appliance_id: 'board' },
      { device_id: 'touch' },
      { device_id: 'motor', icon_type: 'gate-motor', pos_value: 40 },
    ]);
    expect(found[0]).toBe(channels[1]);
    expect(found.map(takesPositions)).toEqual([true, false, false]);
  });

  it.each<[CurtainAct, string]>([
    [1, '{"type":"curtain","UDid":"u","act_type":"cart_up","switch_no":1}'],
    [-1, '{"type":"curtain","UDid":"u","act_type":"cart_down","switch_no":1}'],
    [0, '{"type":"curtain","UDid":"u","act_type":"cart_stop","switch_no":1}'],
    [2, '{"type":"curtain","UDid":"u","act_type":"set_control","position":40,"switch_no":1}'],
  ])('are worked by code %s', (act, command) => {
    const curtain = { UDid: 'u', switch_no: 1, pos_value: 40 } as Curtain;
    expect(JSON.stringify(curtainCommand(curtain, act))).toBe(command);
  });
});
