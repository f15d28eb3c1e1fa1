import { withStoredKeys } from './custom-remote';

/** Such as "tv: MENU MUTE, disc: PLAY"; nobody knows any more whose keys those without a name are. */
const groups = (text: string) =>
  text.split(', ').map((group) => {
    const [irapp, keys] = group.split(':');
    return { irapp: irapp || undefined, keys: (keys.match(/\w+/g) ?? []).map((name) => ({ name })) };
  });

describe('withStoredKeys', () => {
  const read = 'tv: MENU MUTE, : PLAY, : STOP';

  it.each([
    [
      'saves what was chosen here',
      'tv: EXIT MUTE, fan:, : PLAY, : STOP',
      read,
      'tv: EXIT MUTE, : PLAY, : STOP',
    ],
    [
      'keeps what was added elsewhere',
      'tv: EXIT MENU',
      'tv: MENU INPUT MUTE, fan: ON',
      'tv: EXIT MENU INPUT, fan: ON',
    ],
    ['brings back no key that was removed elsewhere', 'tv: MENU MUTE EXIT', 'tv: MUTE', 'tv: MUTE EXIT'],
  ])('%s', (_, edited, stored, expected) => {
    expect(withStoredKeys(groups(edited), groups(read), groups(stored))).toEqual(groups(expected));
  });
});
