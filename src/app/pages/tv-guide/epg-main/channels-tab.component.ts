import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { TranslatePipe } from '@ngx-translate/core';
import type { GuideChannel } from '../../../model/channels';
import { factsLine, titleOf } from '../../../model/programmes';
import type { GuideBox, ProgrammeSlot } from '../../../model/programmes';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import type { Err, Ok, RequestOptions } from '../../../services/data/requests';
import { ChannelNumPipe } from '../../../shared/guide.pipes';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { ChannelMarks, heartOf } from './channel-marks.service';
import type { Favourites } from './channel-marks.service';
import { ChannelRowComponent } from './channel-row.component';
import type { ChannelEntry } from './channel-row.component';

const PAGE = 15;

/** The channels with what is on, and a search among all. */
@Component({
  selector: 'channels-tab',
  templateUrl: './channels-tab.component.html',
  styleUrl: './tab.css',
  imports: [ChannelNumPipe, ChannelRowComponent, IonSearchbar, ReadStateComponent, TranslatePipe],
})
export class ChannelsTabComponent {
  private readonly data = inject(DataService);
  private readonly marks = inject(ChannelMarks);

  @Input({ required: true }) box!: GuideBox;
  @Output() readonly opened = new EventEmitter<ChannelEntry>();
  @Output() readonly watched = new EventEmitter<ChannelEntry>();

  protected readonly factsLine = factsLine;
  protected readonly entries = reading<ChannelEntry[]>((ok, err, options) => {
    if (this.filters) this.readPage(this.count || PAGE, 0, ok, err, options);
  });
  /** What is typed in the search field. While there is anything, what was found stands in place of the list. */
  protected text = '';
  protected readonly found = reading<ChannelEntry[]>((ok, err) => {
    const take = (channels: GuideChannel[]) => ok(this.entriesOf(channels));
    if (this.text.trim()) this.data.getSearchChannels(this.text, take, err, { loader: false });
    else ok([]);
  });
  private favourites?: Favourites;
  private asked?: Promise<Favourites | undefined>;
  /** Languages and type, as they were when the tab was opened first. */
  private filters?: [languages: string, type: string];
  private isWhole = false;
  private isLoadingMore = false;

  /** A list that is there stays, and gets the hearts that are so now. */
  load(...filters: [languages: string, type: string]) {
    void this.loadFavourites();
    const isUnderWay = this.filters && this.entries.state === 'waiting';
    if (this.entries.value?.length || isUnderWay) return;
    this.filters = filters;
    this.entries.restart();
  }

  /** Reads the list anew once a programme in it is over. */
  renew(options?: RequestOptions) {
    const now = Date.now();
    if (this.entries.value?.some(({ endtime = now }) => endtime < now)) this.entries.load(options);
  }

  async more(...filters: [languages: string, type: string]): Promise<void> {
    const entries = this.entries.value;
    if (!entries || this.isWhole || this.text || this.isLoadingMore) return;
    this.filters = filters;
    this.isLoadingMore = true;
    const more = await answerOf<ChannelEntry[]>((ok, err) => this.readPage(PAGE, this.count, ok, err));
    this.isLoadingMore = false;
    entries.push(...(more ?? []));
  }

  /** The channel can stand in the list and among what was found. */
  protected async mark(channel: ChannelEntry) {
    if (await this.marks.setFav(channel)) await this.loadFavourites();
  }

  protected search(text: string) {
    this.text = text;
    this.found.restart();
  }

  private entriesOf = (channels: GuideChannel[]) =>
    channels
      .filter(({ id, source2_channel_id }) => id && source2_channel_id?.length)
      .map((channel) => ({
        ...this.marks.entryOf(channel.id!, channel, this.favourites),
        type: channel.type,
      }));

  /** How many were asked for: the backend may have given fewer. */
  private get count(): number {
    return Math.ceil((this.entries.value?.length ?? 0) / PAGE) * PAGE;
  }

  private readPage(
    count: number,
    offset: number,
    ok: Ok<ChannelEntry[]>,
    err: Err,
    options?: RequestOptions,
  ) {
    const entryOf = ({ channelid, program, endtime }: ProgrammeSlot) => ({
      ...this.marks.entryOf(channelid, this.box.channel_meta[channelid], this.favourites),
      programme: titleOf(program),
      endtime,
    });
    const take = (slots: ProgrammeSlot[]) => {
      this.isWhole = !slots.length;
      ok(slots.map(entryOf));
    };
    this.data.getPrograms(count, offset, ...this.filters!, take, err, { ...options, loader: false });
  }

  private async loadFavourites() {
    const asked = (this.asked = this.marks.load());
    const favourites = await asked;
    if (!favourites || asked !== this.asked) return;
    this.favourites = favourites;
    for (const entry of [...(this.entries.value ?? []), ...(this.found.value ?? [])])
      entry.isFav = heartOf(entry.channelid, favourites);
  }
}
