import { Consts } from './consts';
import type { CodesetType, RawKey } from './infrared';

export interface GuideChannel {
  id?: string;
  channelname?: string;
  /** The ids under which providers may know it. */
  source2_channel_id?: readonly string[];
  type?: string;
}

/** The guide's channels by their id. */
export type GuideChannels = Partial<Record<string, GuideChannel>>;

/** The numbers under which a provider carries its channels. */
export type ProviderMap = Partial<Record<string, string | number>>;

/** The infrared codes of a set-top box's remote. */
export interface BoxCodeset {
  type?: CodesetType;
  /** The first entry holds the keys by name, the digits among them. */
  keys: readonly Partial<Record<string, string | RawKey>>[];
  protocol?: unknown;
  len?: unknown;
  proto_name?: unknown;
  wave_gap?: unknown;
  freq?: unknown;
  rpt_cnt?: unknown;
  mask?: string;
}

/** A set-top box and the blaster that dials for it. */
export interface SetTopBox {
  /** The blaster's registration in the home. */
  paired_ud: string;
  /** The blaster's hardware id. */
  device: string;
  codesets: readonly BoxCodeset[];
  ir_app: string | null;
}

export interface ChannelSwitchCommand extends Omit<BoxCodeset, 'keys' | 'type'> {
  /** The number to dial. */
  channelid: string | number;
  paired_ud: string;
  device: string;
  stb_type?: CodesetType;
  codes: string | (RawKey | undefined)[];
  ir_app: string | null;
}

/** The command that dials a channel, or the number that the user typed: that one is dialled as it was typed. */
export function switchToChannel(
  channel: string | null,
  channels: GuideChannels | undefined,
  providerMap: ProviderMap | undefined,
  { paired_ud, device, codesets: [codeset], ir_app }: SetTopBox,
  typedNumber?: string | number,
): ChannelSwitchCommand | 'NO CHANNEL' {
  const channelid = typedNumber || channel_num_finder(channel, providerMap, channels);
  if (channelid === 'unknown') return 'NO CHANNEL';
  const { protocol, len, proto_name, wave_gap, freq, rpt_cnt, type, mask } = codeset;
  return {
    channelid,
    paired_ud,
    device,
    protocol,
    len,
    proto_name,
    wave_gap,
    freq,
    rpt_cnt,
    stb_type: type,
    codes: getCodesForChannel(channelid, codeset.keys[0], type),
    ...(mask ? { mask } : {}),
    ir_app,
  };
}

/** The codes of a number's digits: a text for codes of a protocol, else the keys themselves. */
export function getCodesForChannel(
  number: string | number,
  keys: BoxCodeset['keys'][number],
  type?: CodesetType,
): ChannelSwitchCommand['codes'] {
  const digits = Array.from(String(number), (digit) => keys[digit]);
  if (!type || type === 1) return digits.join(',');
  return (digits as (RawKey | undefined)[]).map((key) =>
    key?.first_seq_len ? { ...key, len: Number(key.first_seq_len) + Number(key.sec_seq_len ?? 0) } : key,
  );
}

/** The number of a channel at the user's provider, or "unknown". */
export function channel_num_finder(
  channel: string | null,
  providerMap: ProviderMap | undefined,
  channels: GuideChannels | undefined,
): string | number {
  const ids = (channel && channels?.[channel]?.source2_channel_id) || [];
  return ids.map((id) => providerMap?.[id]).find((number) => number) ?? 'unknown';
}

/** What the backend logs of a change of channel. */
export const constructPayloadForSwitchToChannelLogs = (
  phone: { isAndroid: boolean; isIos: boolean },
  provider: string,
  channel: string | null,
  programme: string | null = null,
) => ({
  platform: phone.isAndroid ? 'android' : phone.isIos ? 'ios' : null,
  provider,
  channel,
  programme,
});

export const getChannelThumbnailLink = (name: string) =>
  `${Consts.channel_thumbs_base ?? ''}${encodeURIComponent(name)}.png`;
