import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { airedShare, titleOf } from '../../../model/programmes';
import type { ProgrammeSlot } from '../../../model/programmes';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import { onResume, reading } from '../../../services/data/reading';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ChannelNumPipe } from '../../../shared/guide.pipes';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { BoxActions } from '../shared/box-actions.service';
import { BoxScreen } from '../shared/box-screen';
import { ProgrammeCardComponent } from '../shared/programme-card/programme-card.component';

const PAGE = 20;
const DAYS = 4;

const daysFromNow = () =>
  Array.from({ length: DAYS }, (_, day) => {
    const start = new Date();
    start.setHours(0, 0, 0, 0);
    start.setDate(start.getDate() + day);
    return { start, slots: [] as ProgrammeSlot[] };
  });

/** What a channel shows today and on the next three days. */
@Component({
  selector: 'page-channel-programs',
  templateUrl: './channel-programs.page.html',
  styleUrl: './channel-programs.page.css',
  imports: [
    ChannelNumPipe,
    DatePipe,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonTitle,
    IonToolbar,
    ProgrammeCardComponent,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class ChannelProgramsPage extends BoxScreen {
  private readonly actions = inject(BoxActions);
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly text = textsOf('ChannelProgramsPage');
  private readonly toasts = inject(ToastService);
  readonly screen = thisScreen();

  @Input({ required: true }) current!: {
    channelid?: string;
    id?: string;
    channelname?: string;
    channel_name?: string;
    thumbnail?: string;
  };

  protected readonly titleOf = titleOf;
  protected days = daysFromNow();
  /** What is on now. */
  protected playing?: ProgrammeSlot;
  protected noMoreRows = false;
  private currentOffset = 0;
  protected readonly first = reading<ProgrammeSlot[]>((ok, err, options) => {
    // Who has scrolled on finds the same rows again.
    const end = this.currentOffset || PAGE;
    this.data.getChannelPrograms(
      end,
      0,
      this.channelid,
      (slots) => {
        if (!slots.length) return void this.giveUp();
        const isOn = slots[0].starttime <= Date.now();
        this.playing = isOn ? Object.assign(slots[0], { duration: airedShare(slots[0]) }) : undefined;
        this.days = daysFromNow();
        this.take(slots, end);
        ok(slots);
      },
      err,
      { ...options, loader: false },
    );
  });

  constructor() {
    super();
    onResume((quietly) => {
      const isOver = this.first.value?.some(({ endtime }) => endtime < Date.now());
      if (isOver) this.first.load(quietly);
    });
  }

  protected get channelname() {
    return this.current.channelname || this.current.channel_name || '';
  }

  protected get channelid() {
    return this.current.channelid || this.current.id || '';
  }

  protected async more(scroll: IonInfiniteScroll) {
    const start = this.currentOffset;
    const slots = await this.data.quietly.getChannelPrograms(PAGE, start, this.channelid);
    if (slots) this.take(slots, start + PAGE);
    await scroll.complete();
  }

  protected async switchToChannel() {
    const told = await this.actions.switchToChannel(this, this.channelid, { logged: this.channelid });
    if (!told) return;
    void this.toasts.bottomToast_Short(this.text('nowPlaying', { name: this.channelname }));
    this.analytics.trackEvent('epg', 'change channel with number', 'NA');
  }

  protected goToProgramDetails = (slot: ProgrammeSlot) => void this.actions.openDetails(this.box, slot);

  private take(slots: ProgrammeSlot[], end: number) {
    this.noMoreRows = !slots.length;
    this.currentOffset = end;
    for (const slot of slots) this.dayOf(slot)?.slots.push(slot);
  }

  private async giveUp() {
    if (!this.screen.isOpen) return;
    await this.screen.close();
    await this.alerts.tell('common.sorry', 'ChannelProgramsPage.noData');
  }

  /** What began before midnight and is still on belongs to today. */
  private dayOf(slot: ProgrammeSlot) {
    if (slot === this.playing) return this.days[0];
    const day = new Date(slot.starttime).toDateString();
    return this.days.find(({ start }) => start.toDateString() === day);
  }
}
