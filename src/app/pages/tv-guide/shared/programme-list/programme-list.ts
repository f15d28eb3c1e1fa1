import { Directive, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../../core/this-screen';
import type { ProgrammeSlot, ProgrammeType } from '../../../../model/programmes';
import type { Answer } from '../../../../services/data/call-table';
import { onResume } from '../../../../services/data/reading';
import type { RequestOptions } from '../../../../services/data/requests';
import { BoxActions } from '../box-actions.service';
import { BoxScreen } from '../box-screen';
import { ProgrammeCardComponent } from '../programme-card/programme-card.component';
import type { CardAction } from '../programme-card/programme-card.component';

export const PROGRAMME_LIST_IMPORTS = [
  IonButton,
  IonButtons,
  IonContent,
  IonHeader,
  IonInfiniteScroll,
  IonInfiniteScrollContent,
  IonTitle,
  IonToolbar,
  ProgrammeCardComponent,
  TranslatePipe,
];

const PAGE = 10;
const NONE = 'NONE';

/** All programmes of a row of the guide, more of them as the user scrolls. */
@Directive()
export abstract class ProgrammeList extends BoxScreen implements OnInit {
  protected readonly actions = inject(BoxActions);
  readonly screen = thisScreen();

  /** What the row shows. */
  @Input() programData: ProgrammeSlot[] = [];
  /** The row. A key such as Movie_Hindi is of one language alone. */
  @Input({ required: true }) type!: ProgrammeType;
  @Input() langs = '';

  protected abstract readonly action: CardAction;
  protected slots: ProgrammeSlot[] = [];
  protected noMoreRows = false;
  protected currentActive = NONE;
  protected abstract offset: number;
  /** When a programme leaves the list. */
  protected abstract readonly end: 'starttime' | 'endtime';

  protected abstract act(slot: ProgrammeSlot): Promise<void>;
  /** Nothing if the programmes can't be had. */
  protected abstract load(
    count: number,
    languages: string,
    type: string,
    options?: RequestOptions,
  ): Promise<Answer<ProgrammeSlot[]>>;

  protected isListed = (_slot: ProgrammeSlot) => true;

  constructor() {
    super();
    onResume((quietly) => this.renew(quietly));
  }

  protected get title() {
    return this.type.value;
  }

  ngOnInit() {
    this.slots = [...this.programData];
    // A wide screen isn't filled by what the row had, and then can't be scrolled for more.
    if (window.innerWidth > 650) void this.more(2 * PAGE);
  }

  protected async doInfinite(scroll: IonInfiniteScroll) {
    await this.more(PAGE);
    await scroll.complete();
  }

  protected reveal(card: string) {
    this.currentActive = this.currentActive === card ? NONE : card;
  }

  protected hide = () => {
    this.currentActive = NONE;
  };

  protected openDetails(slot: ProgrammeSlot) {
    this.hide();
    void this.actions.openDetails(this.box, slot);
  }

  /** Time has passed: what has come takes the place of what is over. */
  private async renew(quietly: RequestOptions) {
    const isLeft = (slot: ProgrammeSlot) => slot[this.end] > Date.now();
    if (this.slots.every(isLeft)) return;
    this.offset = 0;
    await this.more(2 * PAGE, quietly);
    // It is still 0 if nothing came.
    if (this.offset) this.slots = this.slots.filter(isLeft);
  }

  private async more(count: number, options?: RequestOptions) {
    const [type, language = this.langs] = this.type.key.split('_');
    const asked = this.load(count, language, type, options);
    // The user may scroll for the next page while this one is on its way.
    this.offset += count;
    const slots = await asked;
    if (!slots) {
      this.offset -= count;
      return;
    }
    this.noMoreRows = !slots.length;
    for (const slot of slots) slot.channel_name = this.channel_meta[slot.channelid]?.channelname ?? '';
    const isNew = ({ _id }: ProgrammeSlot) => !this.slots.some((each) => each._id === _id);
    this.slots.push(...slots.filter((slot) => isNew(slot) && this.isListed(slot)));
  }
}
