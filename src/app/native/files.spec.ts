/*
 * Checks that a web file is fetched once, stored under a name made from its address, and not kept
 * when refused. The simulated phone answers file calls from the set `kept`, which only a rename
 * fills, while a stubbed `fetch` plays the web server. Its requests go into `asked`, where they
 * are counted.
 */
import { TestPhone } from '../../test/phone';
import { keptFile } from './files';

describe('files from the web', () => {
  const kept = new Set<string>();
  const mayWrite = async () => true;
  let status = 200;

  beforeEach(() => {
    kept.clear();
    const { asked } = new TestPhone({
      'Filesystem.stat': ({ path }: { path: string }) => {
        // Failing here is what makes `keptFile` fetch the file.
        if (!kept.has(path)) throw new Error('not there');
      },
      'Filesystem.writeFile': () => undefined,
      'Filesystem.rename': ({ to }: { to: string }) => void kept.add(to),
      'Filesystem.getUri': ({ path }: { path: string }) => ({ uri: `file:///files/${path}` }),
    });
    const phone = fetch;
    vi.stubGlobal('fetch', (url: string, options?: RequestInit) => {
      // Simulator addresses go on to the `fetch` found before stubbing, without being logged here.
      if (url.includes('/simulator/')) return phone(url, options);
      asked.push({ name: url, args: undefined });
      const read = { blob: async () => new Blob(['image']), text: async () => 'refused' };
      return Promise.resolve({ ok: status === 200, status, headers: new Headers(), ...read });
    });
    fetched = () => asked.filter(({ name }) => name.startsWith('https')).length;
  });
  let fetched: () => number;

  it('are fetched once, and kept apart when only their names are the same', async () => {
    const [one, other] = ['lamp', 'lock'].map((model) => `https://images.test/${model}/firmware.bin?key=1`);
    const paths = [];
    for (const address of [one, other, one]) paths.push(await keptFile(address, false, mayWrite));
    expect(paths[0]).toMatch(/^\/files\/.*firmware\.bin$/);
    expect(paths[2]).toBe(paths[0]);
    expect(paths[1]).not.toBe(paths[0]);
    // The third call finds `images.test_lamp_firmware.bin` in `kept`, so three calls make two
    // fetches.
    expect(fetched()).toBe(2);
  });

  it('are not kept when the server refuses them', async () => {
    status = 403;
    await expect(keptFile('https://images.test/firmware.bin', false, mayWrite)).rejects.toThrow('403');
    expect(kept.size).toBe(0);
  });
});
