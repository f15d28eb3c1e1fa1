import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import type { GuideChannel } from '../../../model/channels';
import { titleOf } from '../../../model/programmes';
import type { GuideBox, ProgrammeSlot } from '../../../model/programmes';
import { DataService } from '../../../services/data/data.service';
import { ChannelNumPipe } from '../../../shared/guide.pipes';
import { answerOf } from '../shared/answer';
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
  imports: [ChannelNumPipe, ChannelRowComponent, IonSearchbar, IonSpinner, TranslatePipe],
})
export class ChannelsTabComponent {
  private readonly data = inject(DataService);
  protected readonly marks = inject(ChannelMarks);

  @Input({ required: true }) box!: GuideBox;
  @Output() readonly opened = new EventEmitter<ChannelEntry>();
  @Output() readonly watched = new EventEmitter<string>();

  protected entries: ChannelEntry[] = [];
  protected found?: ChannelEntry[];
  protected isNothingFound = false;
  protected isLoading = false;
  private favourites?: Favourites;
  private offset = 0;
  private isWhole = false;
  private searched = '';

  /** A list that is there stays. */
  async load(languages: string, type: string): Promise<void> {
    if (this.entries.length || this.isLoading) return;
    this.offset = 0;
    this.isWhole = false;
    void this.loadFavourites();
    await this.loadPage(languages, type);
  }

  async more(languages: string, type: string): Promise<void> {
    if (!this.isWhole && !this.found && !this.isLoading) await this.loadPage(languages, type);
  }

  protected async search(text: string) {
    this.searched = text;
    this.found = text ? [] : undefined;
    this.isNothingFound = false;
    if (!text.trim()) return;
    const channels = await answerOf<GuideChannel[]>((ok, err) =>
      this.data.getSearchChannels(text, ok, err, { loader: false }),
    );
    if (!channels || text !== this.searched) return;
    this.found = channels
      .filter(({ id, source2_channel_id }) => id && source2_channel_id?.length)
      .map((channel) => ({
        ...this.marks.entryOf(channel.id!, channel, this.favourites),
        type: channel.type,
      }));
    this.isNothingFound = !this.found.length;
  }

  private async loadPage(languages: string, type: string) {
    this.isLoading = true;
    const slots = await answerOf<ProgrammeSlot[]>((ok, err) =>
      this.data.getPrograms(PAGE, this.offset, languages, type, ok, err, { loader: false }),
    );
    this.isLoading = false;
    if (!slots) return;
    this.isWhole = !slots.length;
    this.offset += PAGE;
    this.entries.push(
      ...slots.map(({ channelid, program }) => ({
        ...this.marks.entryOf(channelid, this.box.channel_meta[channelid], this.favourites),
        programme: titleOf(program),
      })),
    );
  }

  private async loadFavourites() {
    const favourites = await this.marks.load();
    if (!favourites) return;
    this.favourites = favourites;
    for (const entry of [...this.entries, ...(this.found ?? [])])
      entry.isFav = heartOf(entry.channelid, favourites);
  }
}
