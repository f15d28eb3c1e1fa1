import { Injectable, inject } from '@angular/core';
import { getChannelThumbnailLink } from '../../../model/channels';
import type { GuideChannel } from '../../../model/channels';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import type { ChannelEntry } from './channel-row.component';

export type Favourites = Record<string, unknown>;

/** The user's favourite channels. */
@Injectable({ providedIn: 'root' })
export class ChannelMarks {
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);

  async load(loader = false): Promise<Favourites | undefined> {
    const answer = await this.data[loader ? 'ask' : 'quietly'].getFavChannels();
    return answer === undefined ? undefined : (answer?.fav_channels ?? {});
  }

  entryOf(id: string, channel: GuideChannel | undefined, favourites: Favourites | undefined): ChannelEntry {
    const channel_name = channel?.channelname ?? '';
    const thumbnail = getChannelThumbnailLink(channel_name);
    return { channelid: id, channel_name, thumbnail, isFav: favourites && heartOf(id, favourites) };
  }

  /** True once the backend knows. */
  async setFav(entry: ChannelEntry): Promise<boolean> {
    if (!entry.isFav) return false;
    const isNew = entry.isFav === 'heart-outline';
    const body = { channel_id: entry.channelid, action: isNew ? 'add' : 'remove' };
    if ((await this.data.ask.postEditFavChannels(body)) === undefined) return false;
    entry.isFav = isNew ? 'heart' : 'heart-outline';
    if (isNew) this.analytics.trackEvent('epg', 'set fav', 'NA');
    return true;
  }
}

export const heartOf = (id: string, favourites: Favourites) => (favourites[id] ? 'heart' : 'heart-outline');
