/*
 * Checks what passes between app, device and backend in set-up: the networks and configuration a
 * device is told, the facts taken from its answer into the registration, and the id read from a
 * tag's code.
 */
import { getConfigWiFiPass } from './ciphers';
import { factsOf, registrationOf, setupConfig, tagIdOf, wifiList } from './device-setup';
import type { StoredNetwork } from './device-setup';

const pass = getConfigWiFiPass('abc');
/**
 * A device gives back its stored networks without passwords, so each is sent with the word 'null'
 * enciphered in place of one.
 */
const kept = getConfigWiFiPass('null');

describe('what a device is told in set-up', () => {
  it.each<[string, string, StoredNetwork[] | undefined, unknown, object[]]>([
    ['the chosen network alone', 'Villa 1', undefined, 5, [{ ssid: 'Villa%201', pass }]],
    [
      'a new one before those it keeps, as far as there is room',
      'Villa 1',
      [{ ssid: 'Lake', ch: 6 }, { ssid: 'Old' }],
      2,
      [
        { ssid: 'Villa%201', pass },
        { ssid: 'Lake', ch: 6, pass: kept },
      ],
    ],
    [
      'a known one in its place and spelling',
      'Villa 1',
      [{ ssid: 'Lake' }, { ssid: 'Villa 1' }],
      undefined,
      [
        { ssid: 'Lake', pass: kept },
        { ssid: 'Villa 1', pass },
      ],
    ],
    ['one network when it tells no number', 'New', [{ ssid: 'Lake' }], 'many', [{ ssid: 'New', pass }]],
  ])('is %s', (_, name, stored, max, list) => {
    // With room for 2, the new network and Lake stay and Old is cut. A known network returns
    // before the cut, and 'many' is no number, so it counts as 1.
    expect(wifiList({ name, password: 'abc' }, stored, max)).toEqual(list);
  });

  it('holds the dimmers only of the model that has some', () => {
    const dimmers = [
      { index: 1, use_dimmer: true },
      { index: 3, use_dimmer: false },
    ];
    // The names count by position, not by `index`: the dimmer with index 3 becomes `use_dimmer_2`.
    expect(setupConfig(dimmers)['common']).toEqual({ use_dimmer_1: 1, use_dimmer_2: 0 });
    expect(setupConfig()).toEqual({
      2: { homeId: 1, httpServer: 'https://dev.test', configURL: '/deviceroutes/config' },
    });
  });
});

// A `dS` of 0 is dropped as empty, while an `ir` of 0 is kept as false; the text '1' is no
// accepted `ir`.
it('registers what the device told of itself, and nothing else that it said', () => {
  const reply = { rn: 'r', dS: 0, pwr: 5, ir: 0, device: 'another', home: 'another' };
  expect(factsOf(reply)).toEqual({ rn: 'r', dn: undefined, rT: undefined, pwr: 5, ir: false });
  const payload = { ...factsOf({ ir: '1' }), device: 'd', device_pin: '', enc: 'proof' };
  expect(registrationOf(payload)).toEqual({ cs: 'proof', device_pin: '' });
});

// Only the part between the first and second question mark is read, percent signs are decoded, and
// the id must have exactly 18 characters.
it.each([
  ['https://tags.test/t?qr=tag5ccf7f000000001', 'tag5ccf7f000000001'],
  ['https://tags.test/t?a=1&qr=tag%35ccf7f000000001?qr=other', 'tag5ccf7f000000001'],
  ['https://tags.test/t?qr=tag5ccf7f0000000012', undefined],
  ['https://tags.test/t?id=tag5ccf7f000000001', undefined],
  ['tag5ccf7f000000001', undefined],
])('reads from the code %s the tag %s', (code, id) => expect(tagIdOf(code)).toBe(id));
