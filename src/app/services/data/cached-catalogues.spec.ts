import { TestBed } from '@angular/core/testing';
import { LocalService } from '../local.service';
import { AlertService } from '../ui/alert.service';
import { LoaderService } from '../ui/loader.service';
import { CachedCatalogues, NO_NUMBERS } from './cached-catalogues';

describe('what is large and stays on the phone', () => {
  let catalogues: CachedCatalogues;
  /** What the backend answers, by the start of the path. */
  let backend: Record<string, unknown>;
  let asked: string[];
  let answered: unknown[][];
  let alerts: string[];

  beforeEach(() => {
    localStorage.clear();
    [asked, answered, alerts] = [[], [], []];
    vi.stubGlobal('fetch', async (url: string) => {
      const [path] = url.split('/api/v1/')[1].split('?');
      asked.push(path);
      return new Response(JSON.stringify(backend[path]), { status: path in backend ? 200 : 404 });
    });
    const quiet = async () => undefined;
    TestBed.configureTestingModule({
      providers: [
        { provide: AlertService, useValue: { showAlert: async (header: string) => alerts.push(header) } },
        { provide: LoaderService, useValue: { showLoading: quiet, dismiss: quiet } },
      ],
    });
    catalogues = TestBed.runInInjectionContext(() => new CachedCatalogues());
    TestBed.inject(LocalService).setInternetStatus('online');
  });

  const note = (...answer: unknown[]) => void answered.push(answer);
  /** Asks once, and gives what was answered and what the backend was asked for it. */
  async function read(ask: () => unknown) {
    [asked, answered] = [[], []];
    ask();
    await new Promise((resolve) => setTimeout(resolve, 50));
    return { asked, answered };
  }

  it('a codeset is fetched when there is none, and again when there is a newer one', async () => {
    const codeset = () => catalogues.getRemoteFromDb('c1', note, note);
    const version = (version: number) => [{ _id: 'c1', version }];
    const kept = [{ _id: 'codeset_c1', version: 3 }];
    const local = TestBed.inject(LocalService);

    local.setInternetStatus('offline');
    expect((await read(codeset)).answered).toMatchObject([[{ status: 404 }]]);
    local.setInternetStatus('online');
    backend = { codesets: version(3), 'codesets/latest_version': { current_version: 3 } };
    expect(await read(codeset)).toEqual({ asked: ['codesets'], answered: [[version(3)]] });
    expect(await read(codeset)).toEqual({ asked: ['codesets/latest_version'], answered: [[kept]] });
    backend = {};
    expect((await read(codeset)).answered).toEqual([[kept]]);
    backend = { 'codesets/latest_version': { current_version: 4 } };
    expect((await read(codeset)).answered).toEqual([[kept]]);
    expect(alerts).toEqual([]);
    backend = { codesets: version(4), 'codesets/latest_version': { current_version: 4 } };
    expect((await read(codeset)).answered).toEqual([[version(4), true]]);
    local.setInternetStatus('offline');
    expect((await read(codeset)).answered).toEqual([[[{ _id: 'codeset_c1', version: 4 }]]]);
  });

  it('the channels are answered at once when all of them are there, and renewed for the next time', async () => {
    const meta = (name: string, channelVersion: number) => ({
      channelLangs: { _id: name, languages: ['Hindi'] },
      channelTypes: { types: ['News'] },
      channelGroups: [],
      channels: [{ source1_channel_id: 'ch1', name }],
      channelVersion,
    });
    const channels = () => catalogues.getChannelGroupData(note, note);
    const named = (name: string) => [
      [
        [
          expect.objectContaining({ languages: ['Hindi'] }),
          expect.objectContaining({ types: ['News'] }),
          expect.objectContaining({ channelGroups: [] }),
          expect.objectContaining({ channels: { ch1: { source1_channel_id: 'ch1', name } } }),
        ],
      ],
    ];
    backend = { 'epg/channelMeta': meta('Old', 1) };
    expect(await read(channels)).toEqual({ asked: ['epg/channelMeta'], answered: named('Old') });
    backend = {
      'epg/channelMeta': meta('New', 2),
      'epg/channelMeta_latest_version': { channel_meta_version: 2 },
    };
    expect((await read(channels)).answered).toEqual(named('Old'));
    expect(await read(channels)).toEqual({
      asked: ['epg/channelMeta_latest_version'],
      answered: named('New'),
    });
  });

  it("a provider's channel numbers are answered twice when there are newer ones", async () => {
    const numbers = () => catalogues.getProviderMap('sky', note, note);
    const map = (number: string, channel_map_version: number) => ({
      'epg/provider_channel_map': { data_channels_map: { ch1: number }, channel_map_version },
      'epg/provider_channel_map_latest_version': { channel_map_version },
    });
    const answer = (number: string, version: number) => [
      [
        expect.objectContaining({ ch1: number }),
        expect.objectContaining({ [number]: 'ch1' }),
        expect.objectContaining({ version }),
      ],
    ];
    backend = { 'epg/provider_channel_map': { data_channels_map: {} } };
    expect((await read(numbers)).answered).toEqual([[NO_NUMBERS]]);
    backend = map('101', 1);
    expect((await read(numbers)).answered).toEqual([answer('101', 1)]);
    const [[stored]] = (await read(numbers)).answered;
    expect([stored]).toEqual(answer('101', 1));
    // Nothing in it may look like one more channel.
    expect((stored as object[]).filter((document) => '_id' in document)).toEqual([]);
    backend = { 'epg/provider_channel_map_latest_version': { channel_map_version: 2 } };
    expect((await read(numbers)).answered).toEqual([answer('101', 1)]);
    expect(alerts).toEqual([]);
    backend = map('202', 2);
    expect((await read(numbers)).answered).toEqual([answer('101', 1), answer('202', 2)]);
  });
});
