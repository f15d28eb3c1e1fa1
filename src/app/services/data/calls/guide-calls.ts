import type { GuideChannel } from '../../../model/channels';
import type { FavouriteProgramme, ProgrammeSlot, Reminder } from '../../../model/programmes';
import { ask, get, list, path, post } from '../call-table';

/** The TV guide: programmes, favourites, reminders and recordings. */
export const guideCalls = {
  getPrograms: list<ProgrammeSlot, [count: number, offset: number, languages?: string, types?: string]>(
    (count, offset, languages, types) =>
      path`epg/programs?limit=${count}&offset=${offset}&languages=${languages}&programTypes=${types}` +
      path`&starttime=${Date.now()}&queryType=current&sortby=popularity`,
  ),
  getProgramsForLater: list<
    ProgrammeSlot,
    [count: number, offset: number, languages?: string, types?: string]
  >(
    (count, offset, languages, types) =>
      path`epg/programs?limit=${count}&offset=${offset}&languages=${languages}&programTypes=${types}` +
      path`&starttime=${Date.now()}&queryType=later`,
  ),
  getChannelPrograms: list<ProgrammeSlot, [count: number, offset: number, channel: string]>(
    (count, offset, channel) =>
      path`epg/programs?limit=${count}&offset=${offset}&channelid=${channel}` +
      path`&starttime=${Date.now()}&queryType=all&sortby=starttime`,
  ),
  getProgramDetails: list<
    ProgrammeSlot,
    [program: { upid: string } | { programid: string; mainprogramid?: string }]
  >((program) =>
    'upid' in program
      ? path`epg/programs?upid=${program.upid}`
      : path`epg/programs?programid=${program.programid}&mainprogramid=${program.mainprogramid}`,
  ),
  getSearchPrograms: list<FavouriteProgramme, [text: string]>(
    (text) => path`epg/searchProgrammes/?searchString=${text}`,
  ),
  getSearchChannels: list<GuideChannel, [text: string]>(
    (text) => path`epg/searchChannel?searchString=${text}`,
  ),
  getCurrentProgramsOnFav: list<unknown>(() => 'epg/programs_playing_favch', { loader: false }),
  getFavPrograms: list<FavouriteProgramme | string, [type: 'basic' | 'info']>(
    (type) => path`epg/program_fav?type=${type}`,
  ),
  postEditFavPrograms: post('epg/program_fav'),
  getFavChannels: get<{ fav_channels: Record<string, 1> } | null>(() => 'users/fav_channels'),
  postEditFavChannels: post('users/fav_channels'),
  getReminders: list<Reminder, [appliance: string]>(
    (appliance) => path`epg/my_reminders?ir_appliance_id=${appliance}`,
  ),
  getRecordingStaus: get<{ exists?: unknown; record_id?: string }, [program: string, start: string | number]>(
    (program, start) => path`epg/record_enabled?program_id=${program}&starttime=${start}`,
  ),
  postRecordProgram: post('epg/record', { loader: false }),
  postCancelProgramRecording: post('epg/record_cancel', { loader: false }),
  getUserRating: get<unknown, [program: string]>((program) => path`epg/user_rating?programid=${program}`, {
    loader: false,
    silent: true,
  }),
  postSubmitUserRating: post('epg/user_rating', { loader: false, silent: true }),
  /** Channel numbers that users have offered, and changes to them. */
  getSubmittedChannels: list<unknown>(() => '_channel_sub'),
  postSubmitChannels: ask<unknown, [isKnown: boolean, channels: object]>(
    (isKnown) => `_channel_sub/${isKnown ? 'edit' : 'create'}`,
    (_, channels) => channels,
  ),
  postLogSwitchToChannel: post('analytics/epg', { loader: false, silent: true }),
  getLatestChannelMetaVersion: get<{ channel_meta_version: number }>(() => 'epg/channelMeta_latest_version', {
    loader: false,
    silent: true,
  }),
  getLatestProviderMapVersion: get<{ channel_map_version: number }, [provider: string]>(
    (provider) => path`epg/provider_channel_map_latest_version?provider_id=${provider}`,
    { loader: false, silent: true },
  ),
};
