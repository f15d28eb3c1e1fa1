import { channel_num_finder } from './channels';
import type { ChannelSwitchCommand, GuideChannels, ProviderMap } from './channels';
import { serverId } from './ids';

type Picture =
  'posterw154' | 'posterw92' | 'poster' | 'thumbnailw92' | 'thumbnailw154' | 'thumbnail' | 'thumbnailw780';

export interface Programme extends Partial<Record<Picture | 'posterw164', string>> {
  name?: string;
  /** Of an episode the series. */
  mainprogramname?: string;
  mainprogramid?: string;
  /** A `key` of `PROGRAMME_TYPES`. */
  type?: string;
  language?: string;
  genre?: string;
}

/** One airing of a programme. */
export interface ProgrammeSlot {
  _id: string;
  /** In the channel's own schedule. */
  id?: string;
  channelid: string;
  starttime: number;
  endtime: number;
  programid: string;
  mainprogramid?: string;
  program?: Programme;
  channel_name?: string;
  /** How much of it has aired, as 37.5%. */
  duration?: string;
  /** While a command for it is under way. */
  show_loader?: boolean;
}

export interface FavouriteProgramme {
  doc: ProgrammeSlot & { fav_program_id?: string };
}

export interface Reminder {
  _id: string;
  /** Missing once the programme is gone from the guide. */
  upid?: ProgrammeSlot;
}

export interface ProgrammeType {
  key: string;
  value: string;
}

export const PROGRAMME_TYPES: readonly ProgrammeType[] = [
  { key: 'Movie', value: 'Movies' },
  { key: 'TV-Series', value: 'TV Shows' },
  { key: 'Kids', value: 'Kids' },
  { key: 'Music', value: 'Music' },
  { key: 'News', value: 'News' },
  { key: 'Sports', value: 'Sports' },
  { key: 'Health', value: 'Health' },
  { key: 'Travel', value: 'Travel' },
  { key: 'Spiritual', value: 'Spiritual' },
  { key: 'Astrology', value: 'Astrology' },
];

const PICTURES: readonly Picture[] = [
  'posterw154',
  'posterw92',
  'poster',
  'thumbnailw92',
  'thumbnailw154',
  'thumbnail',
  'thumbnailw780',
];

const NO_PICTURE = 'assets/img/unavailable.png';

export const titleOf = (program: Programme | undefined) => program?.mainprogramname || program?.name || '';

/** What is known of a programme or a channel, on one line. */
export const factsLine = (...facts: (string | number | undefined)[]) => facts.filter(Boolean).join(' | ');

export const posterOf = (program: Programme | undefined): string =>
  PICTURES.map((name) => program?.[name]).find(Boolean) ?? '';

/** What to show in place of a picture that didn't load: another one once, then none. */
export const posterAfter = (failed: string, program: Programme | undefined): string =>
  (failed === posterOf(program) &&
    [program?.poster, program?.posterw92, program?.posterw154].find((other) => other && other !== failed)) ||
  NO_PICTURE;

export const airedShare = ({ starttime, endtime }: ProgrammeSlot, now = Date.now()) =>
  `${(100 * (now - starttime)) / (endtime - starttime)}%`;

/** A channel's number as it is shown: empty when the provider doesn't carry the one channel that it can be. */
export function channelNumberText(
  channel: string | undefined,
  providerMap: ProviderMap | undefined,
  channels: GuideChannels | undefined,
): string | number {
  const ids = (channel && channels?.[channel]?.source2_channel_id) || [];
  if (providerMap && ids.length === 1) return providerMap[ids[0]] ?? '';
  return channel_num_finder(channel ?? null, providerMap, channels);
}

/** What the guide knows of the set-top box that it belongs to. */
export interface GuideBox {
  channel_meta: GuideChannels;
  provider_map?: ProviderMap;
  /** The blaster's registration in the home, and its hardware id. */
  sb_id: string;
  device_id: string;
  stb_provider_id?: string | null;
  ir_appliance?: { _id: string; name: string } | null;
}

/** What the backend needs to remind the user of a programme, and to dial its channel then. */
export function reminderOf(slot: ProgrammeSlot, box: GuideBox, command: ChannelSwitchCommand) {
  const { codes, len, proto_name, protocol, wave_gap, mask, stb_type, paired_ud, device, ir_app } = command;
  const mainprogramid = slot.program?.mainprogramid;
  const channelno = channel_num_finder(slot.channelid, box.provider_map, box.channel_meta);
  return {
    upid: slot._id,
    channelname: slot.channel_name ?? box.channel_meta[slot.channelid]?.channelname ?? '',
    channelprogramid: slot.id,
    programname: titleOf(slot.program),
    starttime: slot.starttime,
    programid: slot.programid,
    ...(mainprogramid && { mainprogramid }),
    paired_ud,
    device_id: device,
    ir_appliance_id: ir_app,
    ir_app,
    ir_appliance_name: box.ir_appliance?.name ?? '',
    ...{ codes, len, proto_name, protocol, wave_gap, stb_type },
    ...(mask && { mask }),
    ...(channelno !== 'unknown' && { channelno }),
  };
}

export const applianceIdOf = ({ ir_appliance }: Pick<GuideBox, 'ir_appliance'>) =>
  ir_appliance ? serverId(ir_appliance) : null;
