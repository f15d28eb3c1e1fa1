import { Pipe } from '@angular/core';
import type { PipeTransform } from '@angular/core';
import { channelNumberText } from '../model/programmes';

/** The number of a channel at the user's provider: `{{ id | channel_num: provider_map : channel_meta }}`. */
@Pipe({ name: 'channel_num' })
export class ChannelNumPipe implements PipeTransform {
  transform = channelNumberText;
}
