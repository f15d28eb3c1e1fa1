import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { heartOutline } from 'ionicons/icons';
import type { FavouriteProgramme, GuideBox } from '../../../model/programmes';
import { DataService } from '../../../services/data/data.service';
import { ChannelNumPipe } from '../../../shared/guide.pipes';
import { answerOf } from '../shared/answer';
import { ChannelMarks } from './channel-marks.service';
import { ChannelRowComponent } from './channel-row.component';
import type { ChannelEntry } from './channel-row.component';
import { ProgrammeLineComponent } from '../shared/programme-line.component';

/** The user's favourite channels and programmes. */
@Component({
  selector: 'favourites-tab',
  templateUrl: './favourites-tab.component.html',
  styleUrl: './tab.css',
  imports: [
    ChannelNumPipe,
    ChannelRowComponent,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonSpinner,
    ProgrammeLineComponent,
    TranslatePipe,
  ],
})
export class FavouritesTabComponent {
  private readonly data = inject(DataService);
  private readonly marks = inject(ChannelMarks);

  @Input({ required: true }) box!: GuideBox;
  @Output() readonly opened = new EventEmitter<ChannelEntry>();
  @Output() readonly watched = new EventEmitter<string>();
  @Output() readonly detailed = new EventEmitter<FavouriteProgramme>();

  protected channels: ChannelEntry[] = [];
  protected programs: FavouriteProgramme[] = [];
  protected areChannelsLoading = false;
  protected areProgramsLoading = false;
  protected fav_toggle = false;
  /** Someone with favourites has seen the list before and needn't be held up for it. */
  private isQuiet = false;

  constructor() {
    addIcons({ heartOutline });
  }

  load() {
    if (this.channels.length) this.isQuiet = true;
    else this.fav_toggle = false;
    this.channels = [];
    this.programs = [];
    void this.loadChannels();
    void this.loadPrograms();
  }

  protected async setFav(channel: ChannelEntry) {
    if (await this.marks.setFav(channel)) this.channels = this.channels.filter((each) => each !== channel);
  }

  protected async unsetFavProg(entry: FavouriteProgramme) {
    const body = { programid: entry.doc.fav_program_id, action: 'remove' };
    const done = await answerOf<true>((ok, err) => this.data.postEditFavPrograms(body, () => ok(true), err));
    if (done) this.programs = this.programs.filter((each) => each !== entry);
  }

  private async loadChannels() {
    this.areChannelsLoading = true;
    const favourites = await this.marks.load(!this.isQuiet);
    this.areChannelsLoading = false;
    const { channel_meta } = this.box;
    this.channels = Object.keys(favourites ?? {})
      .filter((id) => channel_meta[id])
      .map((id) => this.marks.entryOf(id, channel_meta[id], favourites));
  }

  private async loadPrograms() {
    this.areProgramsLoading = true;
    const programs = await answerOf<unknown[]>((ok, err) =>
      this.data.getFavPrograms('info', ok, err, { loader: false }),
    );
    this.areProgramsLoading = false;
    this.programs = (programs ?? []) as FavouriteProgramme[];
  }
}
