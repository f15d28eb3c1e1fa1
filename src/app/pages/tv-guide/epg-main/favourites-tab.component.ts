/*
 * Keeps two lists, the user's favourite channels and favourite programmes, each in its own
 * reading, so one can fail or arrive without the other. Neither asks for anything until `load` has
 * been called, which also reads both again on each later call. Removing an entry goes to the
 * backend first and touches the list on screen only after that has succeeded.
 */
import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { heartOutline } from 'ionicons/icons';
import type { FavouriteProgramme, GuideBox } from '../../../model/programmes';
import { DataService } from '../../../services/data/data.service';
import { NO_ANSWER } from '../../../services/data/http.service';
import { reading } from '../../../services/data/reading';
import { ChannelNumPipe } from '../../../shared/guide.pipes';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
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
    ProgrammeLineComponent,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export class FavouritesTabComponent {
  private readonly data = inject(DataService);
  private readonly marks = inject(ChannelMarks);

  @Input({ required: true }) box!: GuideBox;
  @Output() readonly opened = new EventEmitter<ChannelEntry>();
  @Output() readonly watched = new EventEmitter<ChannelEntry>();
  @Output() readonly detailed = new EventEmitter<FavouriteProgramme>();

  /**
   * Favourites come keyed by channel id, and an id that `channel_meta` doesn't know is dropped,
   * since `entryOf` is given that channel's meta. With favourites 7 and 9 and meta for 7 alone,
   * the list has one entry. An answer without favourites is reported as `NO_ANSWER`, while an
   * empty object gives an empty list.
   */
  protected readonly channels = reading<ChannelEntry[]>(async (ok, err) => {
    if (!this.isOpened) return;
    const favourites = await this.marks.load(!this.isQuiet);
    if (!favourites) return err(NO_ANSWER);
    const { channel_meta } = this.box;
    const known = Object.keys(favourites).filter((id) => channel_meta[id]);
    ok(known.map((id) => this.marks.entryOf(id, channel_meta[id], favourites)));
  });
  /**
   * Does nothing before `load`, like the channels. The cast in `take` checks nothing: the entries
   * are taken to have the shape of `FavouriteProgramme`.
   */
  protected readonly programs = reading<FavouriteProgramme[]>((ok, err) => {
    const take = (programs: unknown[]) => ok(programs as FavouriteProgramme[]);
    if (this.isOpened) this.data.getFavPrograms('info', take, err, { loader: false });
  });
  protected fav_toggle = false;
  private isOpened = false;
  /** Someone with favourites has seen the list before and needn't be held up for it. */
  private isQuiet = false;

  constructor() {
    addIcons({ heartOutline });
  }

  /**
   * The flags come before the restarts because both readers consult them. On a first call there
   * are no channels, so `isQuiet` stays false and `marks.load` gets true; once channels have been
   * there, it gets false from then on. Without channels, `fav_toggle` also goes back to false.
   */
  load() {
    if (this.channels.value?.length) this.isQuiet = true;
    else this.fav_toggle = false;
    this.isOpened = true;
    this.channels.restart();
    this.programs.restart();
  }

  protected async setFav(channel: ChannelEntry) {
    if (await this.marks.setFav(channel)) remove(channel, this.channels.value);
  }

  /**
   * Only `undefined` counts as a failure here; any other answer, even an empty one, takes the
   * entry out.
   */
  protected async unsetFavProg(entry: FavouriteProgramme) {
    const body = { programid: entry.doc.fav_program_id, action: 'remove' };
    if ((await this.data.ask.postEditFavPrograms(body)) !== undefined) remove(entry, this.programs.value);
  }
}

/**
 * Changes the list in place and finds the entry by identity, so an equal copy from a newer reading
 * stays. The `includes` check matters: `indexOf` would give -1 for a missing entry, and
 * `splice(-1, 1)` would cut off the last one. A list not read yet counts as empty.
 */
function remove<Entry>(entry: Entry, list: Entry[] = []) {
  if (list.includes(entry)) list.splice(list.indexOf(entry), 1);
}
