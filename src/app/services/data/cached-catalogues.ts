import type { Codeset } from '../../model/codeset';
import { isEmptyObject } from '../../model/objects';
import { asksOf, callsOf } from './call-table';
import type { Asks, Calls } from './call-table';
import { accountCalls } from './calls/account-calls';
import { automationCalls } from './calls/automation-calls';
import { deviceCalls, deviceEventCalls } from './calls/device-calls';
import { guideCalls } from './calls/guide-calls';
import { homeCalls } from './calls/home-calls';
import { remoteCalls } from './calls/remote-calls';
import { supportCalls } from './calls/support-calls';
import type { RequestFailure } from './http.service';
import { Requests } from './requests';
import type { Err, RequestOptions } from './requests';

/** It was answered that the provider numbers no channels. */
export const NO_NUMBERS: RequestFailure = { status: 200, error: {} };

export const tables = {
  ...accountCalls,
  ...automationCalls,
  ...deviceCalls,
  ...deviceEventCalls,
  ...guideCalls,
  ...homeCalls,
  ...remoteCalls,
  ...supportCalls,
};

/** `Requests` with the calls of the tables as methods. */
const TabledRequests = class extends Requests {
  constructor() {
    super();
    Object.assign(this, callsOf(this, tables), {
      ask: asksOf(this, tables),
      quietly: asksOf(this, tables, { loader: false }),
      silently: asksOf(this, tables, { loader: false, silent: true }),
    });
  }
} as new () => Requests &
  Calls<typeof tables> & {
    readonly ask: Asks<typeof tables>;
    /** The same without the loader. */
    readonly quietly: Asks<typeof tables>;
    /** And without an alert: nobody has asked for what a screen reads again by itself. */
    readonly silently: Asks<typeof tables>;
  };

interface ChannelMetaReply {
  channelLangs?: { languages: unknown[] };
  channelTypes?: { types: unknown[] };
  channelGroups?: unknown;
  channels: { source1_channel_id: string }[];
  channelVersion?: number;
  /** What older backends call it. */
  version?: number;
}

/** Languages, types, groups and channels (by id) of the TV guide, each a document of its own. */
export type ChannelMeta = [languages: object, types: object, groups: object, channels: object];

/** Channel numbers of a provider: by channel, and the channels by number. */
export type ProviderChannels = [
  map: Record<string, string>,
  reverse: Record<string, string>,
  version: object,
];

/**
 * What changes rarely and is large stays on the phone: remotes' codesets, TV channels and providers' channel numbers.
 * When something newer can't be fetched, what is there serves, and nobody is told.
 */
export class CachedCatalogues extends TabledRequests {
  /** For what a screen reads by the options that it is given. */
  readonly by = (options?: RequestOptions) => (options?.silent ? this.silently : this.quietly);

  /** A remote's codeset. `isNewer` tells that the backend had a newer one than the phone. */
  async getRemoteFromDb(
    id: string,
    ok: (codesets: Codeset[] | null, isNewer?: boolean) => void,
    err?: Err,
    { skipsVersionCheck, ...options }: RequestOptions & { skipsVersionCheck?: boolean } = {},
  ): Promise<void> {
    const stored = (await this.store.getADoc<Codeset>('codeset', id)) ?? [];
    const status = this.local.getInternetStatus();
    if (!stored.length) {
      if (status !== 'offline') return this.getFullCodeSets(id, ok, err, options);
      const message = 'Remote not found in database, please connect to internet for remote';
      return err?.({ status: 404, error: {}, message } as RequestFailure);
    }
    if (status !== 'online' || skipsVersionCheck) return ok(stored);
    this.getLatestCodesetVersion(
      id,
      ({ current_version }) =>
        current_version > (stored[0].version ?? 0)
          ? this.getFullCodeSets(
              id,
              (codesets) => ok(codesets, true),
              () => ok(stored),
              { ...options, overwrite: true, silent: true },
            )
          : ok(stored),
      () => ok(stored),
    );
  }

  getFullCodeSets(
    id: string | undefined,
    ok: (codesets: Codeset[] | null) => void,
    err?: Err,
    { overwrite, ...options }: RequestOptions & { overwrite?: boolean } = {},
  ) {
    if (!id || id === 'not available') return ok(null);
    this.getData<Codeset[]>(
      `codesets?id=${encodeURIComponent(id)}`,
      (codesets) => {
        if (codesets[0]) void this.store.downloadRemote({ ...codesets[0] }, overwrite);
        ok(codesets);
      },
      err,
      options,
    );
  }

  async getChannelGroupData(ok: (meta: ChannelMeta) => void, err?: Err, force = false): Promise<void> {
    const stored = (await this.store.getADoc('channel', '')) ?? [];
    if (stored.length !== 5 || force) return this.fetchChannelMeta(force ? () => undefined : ok, err);
    const holding = (field: string) => stored.find((document) => field in document)!;
    ok([holding('languages'), holding('types'), holding('channelGroups'), holding('channels')]);
    const { version } = holding('version') as { version?: number };
    this.getLatestChannelMetaVersion(({ channel_meta_version }) => {
      if (channel_meta_version > (version ?? 0)) this.fetchChannelMeta(() => undefined, undefined, true);
    });
  }

  /** A provider's channel numbers; answers again when the backend has newer ones. */
  async getProviderMap(
    provider: string,
    ok: (channels: ProviderChannels) => void,
    err?: Err,
    options?: RequestOptions,
  ) {
    const stored = await this.store.getADoc('provider', provider);
    if (stored?.length !== 3) return this.getProviderMapfromServer(provider, ok, err, options);
    // Its key is no channel.
    for (const document of stored) delete document._id;
    ok(stored as unknown as ProviderChannels);
    const { version = 0 } = stored[2] as { version?: number };
    this.getLatestProviderMapVersion(provider, ({ channel_map_version }) => {
      if (channel_map_version > version)
        this.getProviderMapfromServer(provider, ok, undefined, { ...options, silent: true });
    });
  }

  getProviderMapfromServer(
    provider: string,
    ok: (channels: ProviderChannels) => void,
    err?: Err,
    options?: RequestOptions,
  ) {
    this.getData<{ data_channels_map?: Record<string, string>; channel_map_version: number }>(
      `epg/provider_channel_map?provider_id=${encodeURIComponent(provider)}`,
      ({ data_channels_map: map, channel_map_version: version }) => {
        if (!map || isEmptyObject(map)) return err?.(NO_NUMBERS);
        const reverse = Object.fromEntries(Object.entries(map).map(([channel, number]) => [number, channel]));
        const documents = [{ ...map }, { ...reverse, _id: 'xrev' }, { version, _id: 'zversion' }];
        Promise.all(documents.map((document) => this.store.add('provider', provider, document))).then(
          () => ok([map, reverse, { version }]),
          err,
        );
      },
      err,
      options,
    );
  }

  private fetchChannelMeta(ok: (meta: ChannelMeta) => void, err?: Err, silent = false) {
    this.getData<ChannelMetaReply>(
      'epg/channelMeta?limit=1000&offset=2',
      ({ channelLangs, channelTypes, channelGroups, channels: list, version, channelVersion = version }) => {
        const channels = Object.fromEntries(list.map((channel) => [channel.source1_channel_id, channel]));
        const documents: [suffix: string, document: object | undefined][] = [
          ['group', { channelGroups }],
          ['Langs', channelLangs],
          ['version', { version: channelVersion }],
          ['Types', channelTypes],
          ['names', { channels }],
        ];
        // A newer one can have another id.
        const kept = documents.map(
          ([suffix, document]) => document && this.store.replaceAll('channel', suffix, [{ ...document }]),
        );
        Promise.all(kept).then(
          () => ok([channelLangs ?? {}, channelTypes ?? {}, { channelGroups }, { channels }]),
          err,
        );
      },
      err,
      { loader: false, silent },
    );
  }
}
