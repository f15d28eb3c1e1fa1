import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { getTransition } from '../../../core/transitions';
import { airedShare, titleOf } from '../../../model/programmes';
import type { ProgrammeSlot } from '../../../model/programmes';
import { transition_pages } from '../../../model/tables/common';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ChannelNumPipe } from '../../../shared/guide.pipes';
import { answerOf } from '../shared/answer';
import { BoxActions } from '../shared/box-actions.service';
import { BoxScreen } from '../shared/box-screen';
import { ProgrammeCardComponent } from '../shared/programme-card/programme-card.component';

const PAGE = 20;
const DAYS = 4;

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
    IonSpinner,
    IonTitle,
    IonToolbar,
    ProgrammeCardComponent,
    TranslatePipe,
  ],
})
export class ChannelProgramsPage extends BoxScreen implements OnInit {
  private readonly actions = inject(BoxActions);
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) current!: {
    channelid?: string;
    id?: string;
    channelname?: string;
    channel_name?: string;
    thumbnail?: string;
  };

  protected readonly titleOf = titleOf;
  protected readonly days = Array.from({ length: DAYS }, (_, day) => {
    const start = new Date();
    start.setHours(0, 0, 0, 0);
    start.setDate(start.getDate() + day);
    return { start, slots: [] as ProgrammeSlot[] };
  });
  /** What is on now. */
  protected playing?: ProgrammeSlot;
  protected isLoading = true;
  protected noMoreRows = false;
  private currentOffset = 0;

  protected get channelname() {
    return this.current.channelname || this.current.channel_name || '';
  }

  protected get channelid() {
    return this.current.channelid || this.current.id || '';
  }

  async ngOnInit() {
    await this.more();
    this.isLoading = false;
  }

  protected async doInfinite(scroll: IonInfiniteScroll) {
    await this.more();
    await scroll.complete();
  }

  protected async switchToChannel() {
    const told = await this.actions.switchToChannel(this, this.channelid, { logged: this.channelid });
    if (!told) return;
    void this.toasts.bottomToast_Short(this.text('nowPlaying', { name: this.channelname }));
    this.analytics.trackEvent('epg', 'change channel with number', 'NA');
  }

  protected goToProgramDetails({ _id, programid, program }: ProgrammeSlot) {
    const inputs = { ...this.box, upid: _id, programid, mainprogramid: program?.mainprogramid };
    const transition = getTransition(transition_pages.PROGRAM_DETAILS);
    void this.navigation.open('ProgramDetailsPage', inputs, transition);
  }

  private async more() {
    const slots = await answerOf<ProgrammeSlot[]>((ok, err) =>
      this.data.getChannelPrograms(PAGE, this.currentOffset, this.channelid, ok, err, { loader: false }),
    );
    if (!slots) return;
    if (!slots.length && !this.currentOffset) {
      await this.navigation.close(0);
      return this.alerts.showAlert(this.translate.instant('common.sorry'), this.text('noData'));
    }
    this.noMoreRows = !slots.length;
    if (!this.currentOffset && slots[0].starttime <= Date.now())
      this.playing = Object.assign(slots[0], { duration: airedShare(slots[0]) });
    this.currentOffset += PAGE;
    for (const slot of slots) this.dayOf(slot)?.slots.push(slot);
  }

  /** What began before midnight and is still on belongs to today. */
  private dayOf(slot: ProgrammeSlot) {
    if (slot === this.playing) return this.days[0];
    const day = new Date(slot.starttime).toDateString();
    return this.days.find(({ start }) => start.toDateString() === day);
  }

  private text = (key: string, values?: object): string =>
    this.translate.instant(`ChannelProgramsPage.${key}`, values);
}
