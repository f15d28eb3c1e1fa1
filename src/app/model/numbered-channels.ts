import type { ProviderMap } from './channels';

export interface NumberedChannel {
  channel_num: string;
  channel_name: string;
  /** The id under which the provider knows it. */
  channel_id: string;
}

/** A provider's channels by ascending number. Of two with one number the later counts. */
export function numberedChannels(
  names: Partial<Record<string, string>>,
  numbers: ProviderMap | undefined,
): NumberedChannel[] {
  const found = new Map<string, NumberedChannel>();
  for (const [channel_id, channel_name = ''] of Object.entries(names)) {
    const channel_num = String(numbers?.[channel_id] ?? '');
    if (/^[1-9]\d*$/.test(channel_num)) found.set(channel_num, { channel_num, channel_name, channel_id });
  }
  return [...found.values()].sort((a, b) => Number(a.channel_num) - Number(b.channel_num));
}

/** By a part of the number, or of the name if the text isn't one: there is a channel 9XM. */
export function findNumbered(channels: NumberedChannel[], text: string): NumberedChannel[] {
  const wanted = text.trim().toLowerCase();
  return Number(wanted)
    ? channels.filter(({ channel_num }) => channel_num.includes(wanted))
    : channels.filter(({ channel_name }) => channel_name.toLowerCase().includes(wanted));
}
