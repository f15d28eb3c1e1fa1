import { findNumbered, numberedChannels } from './numbered-channels';
import { clipsOf, starsOf, streamsOf } from './programme-details';
import { channelNumberText, posterAfter, posterOf, reminderOf } from './programmes';
import type { GuideBox, ProgrammeSlot } from './programmes';
import { switchToChannel } from './channels';

const channels = { one: { source2_channel_id: ['a'] }, two: { source2_channel_id: ['x', 'b'] } };

it.each([
  ['the number of the second id', 'two', { b: 7 }, 7],
  ['"unknown" with no number for several ids', 'two', {}, 'unknown'],
  ['nothing for the only id without a number', 'one', {}, ''],
  ['"unknown" without a map', 'one', undefined, 'unknown'],
  ['"unknown" for a channel that is gone', 'three', { a: 1 }, 'unknown'],
])('shows %s', (_, channel, numbers, expected) => {
  expect(channelNumberText(channel, numbers, channels)).toBe(expected);
});

it('replaces a picture that fails by another one, then by none', () => {
  const program = { thumbnail: 't', posterw92: 'p92', posterw154: 'p154' };
  const second = posterAfter(posterOf(program), program);
  expect([posterOf(program), second, posterAfter(second, program)]).toEqual([
    'p154',
    'p92',
    'assets/img/unavailable.png',
  ]);
});

it('reminds with the codes of a typed number, but not as the number of the channel', () => {
  const slot: ProgrammeSlot = { _id: 's', channelid: 'one', starttime: 1, endtime: 2, programid: 'p' };
  const box: GuideBox = {
    channel_meta: channels,
    provider_map: {},
    sb_id: 'ud',
    device_id: 'd',
    ir_appliance: { _id: 'irapp_home_room_stb', name: 'Box' },
  };
  const dialling = {
    paired_ud: 'ud',
    device: 'd',
    codesets: [{ keys: [{ 4: 'A4', 2: 'A2' }] }],
    ir_app: 'stb',
  };
  const command = switchToChannel('one', channels, {}, dialling, '42');
  if (command === 'NO CHANNEL') throw new Error('A typed number can be dialled');
  const reminder = reminderOf({ ...slot, program: { name: 'News' } }, box, command);
  expect(reminder).toMatchObject({ upid: 's', programname: 'News', codes: 'A4,A2', ir_appliance_id: 'stb' });
  expect(Object.keys(reminder)).not.toEqual(expect.arrayContaining(['channelno']));
  expect(Object.keys(reminder)).not.toEqual(expect.arrayContaining(['mainprogramid']));
});

it.each([
  [700, 3, 1],
  [740, 4, 0],
  [340, 2, 0],
  [600, 3, 0],
  [1, 0, 1],
  [1400, 5, 0],
])('gives a rating of %d %d stars and %d half ones, of five', (rating, whole, half) => {
  const stars = starsOf(rating);
  const count = (icon: string) => stars.filter((each) => each === icon).length;
  expect([stars.length, count('star'), count('star-half')]).toEqual([5, whole, half]);
});

it('tells whole programmes at streaming services from clips', () => {
  const sources = [
    { type: 'full', source: 'hotstar.com:12' },
    { type: 'trailer', source: 'YouTube.com:abc' },
    { type: 'trailer' },
  ];
  expect(streamsOf({ sources }).map(({ provider, isBare }) => [provider, isBare])).toEqual([
    ['hotstar', true],
  ]);
  expect(clipsOf({ sources })).toEqual(['abc']);
});

describe('the list of channels by number', () => {
  const names = { a: 'Old Five', b: 'Match Point', c: 'Five', d: 'Zero', e: 'Bond', nameless: undefined };
  const list = numberedChannels(names, { a: '5', b: 21, c: 5, d: '0', e: '007', nameless: '30' });

  it.each([
    ['', ['5 Five', '21 Match Point', '30 ']],
    ['1', ['21 Match Point']],
    ['POINT', ['21 Match Point']],
    ['0', []],
  ])('has for "%s" %j', (text, expected) => {
    const found = findNumbered(list, text);
    expect(found.map(({ channel_num, channel_name }) => `${channel_num} ${channel_name}`)).toEqual(expected);
  });
});
