import type { ChannelAttributes, GroupMember, SwitchAppliance } from './device';
import {
  firstSegment,
  groupChannels,
  lightLevel,
  readNodes,
  readTwoElements,
  reportedBrightness,
  segmentsOf,
  temperatureLevel,
} from './lights';

const colour = { rgb_channel: true };
const warm = { www_channel: true };

describe('Lights', () => {
  it.each<[string, ChannelAttributes, string, string]>([
    ['a colour lamp', { ...colour, white_chanel: true }, 'colors white', 'colors'],
    ['a white one', { white_channel: true }, 'white', 'white'],
    ['one with colours and warmth', { ...colour, ...warm }, 'colors www', 'www'],
    ['a strip around a screen', { ...colour, tv_channel: true }, 'colors tv scene settings', 'tv'],
  ])('offer what they can do: %s', (_, channels, offered, first) => {
    expect(segmentsOf(channels).join(' ')).toBe(offered);
    expect(firstSegment(channels)).toBe(first);
  });

  it.each([
    ['www', [colour, warm]],
    ['colors', [warm, colour, null]],
    ['white', [{ white_chanel: true }]],
  ])('open as a group with %s', (segment, members) => {
    const group = groupChannels(members.map((color_conf) => ({ color_conf }) as GroupMember));
    expect(group.segment).toBe(segment);
  });

  it('are told and tell their brightness in steps of their own', () => {
    expect([0, 1, 50, 100].map(lightLevel)).toEqual([0, 2, 127, 255]);
    expect([127, 0, undefined].map((b) => reportedBrightness(b, false))).toEqual([50, undefined, undefined]);
    expect(reportedBrightness(70, true)).toBe(70);
    expect([2000, 6535].map(temperatureLevel)).toEqual([1, 255]);
    expect(temperatureLevel(2701)).toBeCloseTo(40.262);
    expect(readTwoElements([50, 70], [0, 1])).toEqual({ tempColor: 'K4290', brightness: 70, isActive1: 1 });
    expect(readTwoElements([null, 99], [])).toEqual({ brightness: 99 });
  });

  it('are found among the nodes of the mesh, some by two addresses', () => {
    const nodes = [
      { meshAddress: 16, isOnline: true, onOff: 0, lum: 50, temp: 3100 },
      { meshAddress: 17, isOnline: true, onOff: 1, lum: 80 },
      { meshAddress: 18, isOnline: false, onOff: 1, temp: 2500 },
    ];
    const light = (mesh_address: string) => ({ mesh_address, switch_no: 1 }) as SwitchAppliance;
    const double = { ud_meta: { www_config: [2] }, device_name: '', UDid: '' };
    expect(readNodes(nodes, light('16'), double)).toEqual({
      tempColor: 'K4267.5',
      brightness: 80,
      isActive1: 1,
    });
    expect(readNodes(nodes, light('16'), undefined)).toMatchObject({ tempColor: 'K3100', isActive1: 0 });
    expect(readNodes(nodes, light('18'), undefined)).toEqual({});
  });
});
