/*
 * Checks the way from a guide channel to the infrared codes that dial it, for protocol codesets
 * and raw ones, and the address of a channel's picture. The number comes from the provider's map
 * unless one was typed, and each of its digits then picks a key.
 */
import { getChannelThumbnailLink, switchToChannel } from './channels';
import type { BoxCodeset, SetTopBox } from './channels';

describe('switchToChannel', () => {
  const codeset: BoxCodeset = {
    type: 1,
    protocol: 2,
    len: 32,
    keys: [{ 0: '0xA0', 2: '0xA2', 4: '0xA4' }],
    mask: '0xFF',
  };
  const box: SetTopBox = { paired_ud: 'ud1', device: 'd1', codesets: [codeset], ir_app: 'stb' };
  const channels = { news: { source2_channel_id: ['a', 'b'] }, sport: { source2_channel_id: ['c'] } };
  // The id "a" has no number here, so "news" falls through to "b" and dials 42.
  const numbers = { b: 42, c: 'unknown' };

  it.each([
    ['the first number that the provider gives', 'news', undefined, [42, '0xA4,0xA2']],
    ['a typed number as it was typed', 'sport', '042', ['042', '0xA0,0xA4,0xA2']],
    ['no number that is unknown', 'sport', undefined, undefined],
    ['no channel that the guide does not have', 'gone', undefined, undefined],
  ])('dials %s', (_, channel, typed, expected) => {
    // "042" must stay a text: as a number it would lose its leading zero, and with it the first
    // code.
    const command = switchToChannel(channel, channels, numbers, box, typed);
    expect(command === 'NO CHANNEL' ? undefined : [command.channelid, command.codes]).toEqual(expected);
  });

  it('gives a raw codeset its keys with their whole length, which may come as texts', () => {
    // 34 + 36 gives a length of 70; a key without a first length passes through unchanged.
    const keys = [{ 4: { code: 'x', first_seq_len: '34', sec_seq_len: '36' }, 2: { code: 'y' } }];
    const raw = { ...box, codesets: [{ type: 2 as const, keys }] };
    expect(switchToChannel(null, undefined, undefined, raw, 42)).toEqual({
      channelid: 42,
      paired_ud: 'ud1',
      device: 'd1',
      stb_type: 2,
      codes: [{ code: 'x', first_seq_len: '34', sec_seq_len: '36', len: 70 }, { code: 'y' }],
      ir_app: 'stb',
    });
  });
});

it('names the picture of a channel so that any name can stand in an address', () => {
  expect(getChannelThumbnailLink('A&E / Life')).toMatch(/A%26E%20%2F%20Life\.png$/);
});
