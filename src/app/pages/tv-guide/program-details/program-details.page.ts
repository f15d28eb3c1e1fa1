import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { radioButtonOn, star, starHalf, starOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { channel_num_finder, getChannelThumbnailLink, getCodesForChannel } from '../../../model/channels';
import type { BoxCodeset } from '../../../model/channels';
import { clipsOf, pictureOf, starsOf, stillOf, streamsOf } from '../../../model/programme-details';
import type { CastMember, DetailedSlot, Stream } from '../../../model/programme-details';
import { posterAfter, titleOf } from '../../../model/programmes';
import type { Reminder } from '../../../model/programmes';
import { findMinsInterval } from '../../../model/time';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import {
  goToGoogleSearch,
  goToImdbPage,
  goToStreamingApps,
  goToWikiPage,
  goToYoutubeSearch,
} from '../../../services/web-links';
import { answerOf } from '../shared/answer';
import { BoxActions } from '../shared/box-actions.service';
import { BoxScreen } from '../shared/box-screen';

/** All that is known of a programme, and what can be done with it. */
@Component({
  selector: 'page-program-details',
  templateUrl: './program-details.page.html',
  styleUrl: './program-details.page.css',
  imports: [
    DatePipe,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class ProgramDetailsPage extends BoxScreen implements OnInit {
  private readonly actions = inject(BoxActions);
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  /** The airing. Without it only the programme is shown. */
  @Input() upid?: string;
  @Input() programid = '';
  @Input() mainprogramid?: string;
  @Input() channel_name?: string;
  @Input() channel_number?: string | number;
  /** The opener's own list. */
  @Input() reminders: { upid?: { _id: string } | null }[] = [];
  @Input() from_dash = false;
  /** The id of the box's codeset, where the opener doesn't have the codeset. */
  @Input() codeset?: string;

  protected readonly titleOf = titleOf;
  protected readonly pictureOf = pictureOf;
  protected readonly stillOf = stillOf;
  protected readonly goToGoogleSearch = goToGoogleSearch;
  protected readonly goToYoutubeSearch = goToYoutubeSearch;
  protected readonly goToImdbPage = goToImdbPage;
  protected readonly goToWikiPage = goToWikiPage;
  protected slot?: DetailedSlot;
  protected picture = '';
  protected channel_thumbnail?: string;
  protected stars: string[] = [];
  protected cast: CastMember[] = [];
  protected director?: string;
  protected streams: Stream[] = [];
  protected clips: string[] = [];
  protected hrs = 0;
  protected mins = 0;
  protected isToday = false;
  protected fav?: 'favorite' | 'favorite_active';
  protected isBusy = false;

  constructor() {
    super();
    addIcons({ radioButtonOn, star, starHalf, starOutline });
  }

  ngOnInit() {
    void this.loadFavourites();
    void this.load();
    if (this.codeset && !this.STBRemote)
      void this.data.getRemoteFromDb(
        this.codeset,
        (codesets) => (this.STBRemote = codesets as BoxCodeset[] | null),
        undefined,
        { loader: false },
      );
  }

  /** By the clock and the reminders, as they are now. */
  protected get watch_remind(): 'watch_now' | 'remind' | 'unremind' {
    if (this.reminders.some(({ upid }) => upid?._id === this.slot?._id)) return 'unremind';
    return (this.slot?.starttime ?? 0) > Date.now() ? 'remind' : 'watch_now';
  }

  protected get hasNumber() {
    return !!this.channel_number && this.channel_number !== 'unknown';
  }

  protected get canAct() {
    if (this.watch_remind !== 'watch_now') return true;
    return !!this.upid && this.hasNumber && (!!this.device_id || this.from_dash);
  }

  protected get canRecord() {
    return !!this.upid && this.hasNumber && this.watch_remind !== 'watch_now' && !!this.recordKeys;
  }

  protected replacePicture() {
    const { poster, posterw92, posterw154 } = this.slot!.program;
    const other = poster || posterw92 || posterw154;
    const isFirst = this.picture === this.firstPicture;
    this.picture = (isFirst && other !== this.picture && other) || posterAfter('', undefined);
  }

  protected openStream = ({ provider, source }: Stream) => goToStreamingApps(provider, source);
  protected openClip = (id: string) => goToStreamingApps('YouTube', `YouTube:${id}`);

  protected async setFav() {
    if (!this.slot || !this.fav || this.isBusy) return;
    const { _id, ...program } = this.slot;
    const isNew = this.fav === 'favorite';
    const body = { program, action: isNew ? 'add' : 'remove' };
    const done = await this.working(
      answerOf<true>((ok, err) => this.data.postEditFavPrograms(body, () => ok(true), err)),
    );
    if (!done) return;
    this.fav = isNew ? 'favorite_active' : 'favorite';
    if (isNew) this.analytics.trackEvent('epg', 'set fav', 'NA');
  }

  protected async act() {
    const { slot } = this;
    if (!slot || this.isBusy) return;
    if (this.watch_remind === 'watch_now') return this.watch(slot);
    if (this.watch_remind === 'unremind') {
      if (!(await this.working(this.actions.unsetReminder(slot)))) return;
      const others = this.reminders.filter(({ upid }) => upid?._id !== slot._id);
      this.reminders.splice(0, this.reminders.length, ...others);
      return;
    }
    slot.channel_name = this.channel_name;
    if (!(await this.working(this.actions.setReminder(this, slot)))) return;
    const reminder: Reminder = { _id: slot._id, upid: slot };
    this.reminders.push(reminder);
  }

  protected async recordProgram() {
    const { slot } = this;
    if (!slot || this.isBusy) return;
    const starttime = new Date(slot.starttime).toISOString();
    const status = await this.working(
      answerOf<{ exists?: unknown; record_id?: string }>((ok, err) =>
        this.data.getRecordingStaus(slot.programid, starttime, ok, err, { loader: false }),
      ),
    );
    if (!status) return;
    const cancel = this.translate.instant('common.cancel');
    const nothing = () => undefined;
    if (status.exists === 1)
      return this.alerts.showConfirm(
        this.text('recordingSet'),
        this.text('recordedText'),
        this.text('dontCancel'),
        cancel,
        nothing,
        () => {
          const body = { program_id: slot.programid, record_id: status.record_id };
          const tell = () => void this.toasts.bottomToast_Short(this.text('recordingCancelled'));
          this.data.postCancelProgramRecording(body, tell);
        },
      );
    return this.alerts.showConfirm(
      this.text('recordPrg'),
      this.text('programRecorded'),
      cancel,
      this.text('record'),
      nothing,
      () => this.record(slot, starttime),
    );
  }

  private record(slot: DetailedSlot, starttime: string) {
    const codeset = this.STBRemote![0];
    const [record, stop] = this.recordKeys!;
    const { protocol, len, proto_name, wave_gap } = codeset;
    const name = titleOf(slot.program);
    this.data.postRecordProgram(
      {
        program_id: slot.programid,
        starttime,
        endtime: new Date(slot.endtime).toISOString(),
        start_codeset: `${getCodesForChannel(this.channel_number!, codeset.keys[0], codeset.type)},${record}`,
        end_codeset: stop,
        paired_ud: this.sb_id,
        device: this.device_id,
        ...{ protocol, len, proto_name, wave_gap },
        homeId: this.local.getCurrentHome(),
        actionType: 'irAction',
      },
      () => void this.toasts.bottomToast_Short(this.text('willBeRecorded', { name })),
    );
  }

  /** The codes that start and stop a recording; only codes that are texts can be kept for later. */
  private get recordKeys(): [string, string] | undefined {
    const { RECORD, STOP } = this.STBRemote?.[0]?.keys[0] ?? {};
    return typeof RECORD === 'string' && typeof STOP === 'string' ? [RECORD, STOP] : undefined;
  }

  private async watch(slot: DetailedSlot) {
    if (!this.device_id) return this.alerts.showAlert(this.text('noBox'), this.text('noBoxText'));
    const told = await this.working(
      this.actions.switchToChannel(this, slot.channelid, {
        typedNumber: String(this.channel_number),
        programme: slot.program.mainprogramid ?? slot.programid,
      }),
    );
    if (!told) return;
    const key = this.from_dash ? 'nowPlayingOnDefault' : 'nowPlaying';
    void this.toasts.topToast_Short(this.text(key, { name: titleOf(slot.program) }));
    this.analytics.trackEvent('epg', 'play program', 'NA');
  }

  private async loadFavourites() {
    const ids = await answerOf<unknown[]>((ok, err) =>
      this.data.getFavPrograms('basic', ok, err, { loader: false }),
    );
    if (ids) this.fav = ids.includes(this.mainprogramid || this.programid) ? 'favorite_active' : 'favorite';
  }

  private async load() {
    const { upid, programid, mainprogramid } = this;
    const slots = await answerOf<unknown[]>((ok, err) =>
      this.data.getProgramDetails(upid ? { upid } : { programid, mainprogramid }, ok, err, { loader: !upid }),
    );
    if (!slots) return;
    const [slot] = slots as DetailedSlot[];
    if (!slot?.program) {
      await this.navigation.close(0);
      return this.alerts.showAlert(this.translate.instant('common.sorry'), this.text('noData'));
    }
    this.show(slot);
  }

  private show(slot: DetailedSlot) {
    const { program, channelid, starttime, endtime } = slot;
    this.slot = slot;
    this.picture = this.firstPicture;
    this.channel_name ||= this.channel_meta[channelid]?.channelname ?? '';
    this.channel_number ||= channel_num_finder(channelid, this.provider_map, this.channel_meta);
    if (this.upid && this.channel_name) this.channel_thumbnail = getChannelThumbnailLink(this.channel_name);
    this.stars = starsOf(program.mainrating);
    this.cast = (program.cast ?? []).filter(({ role }) => role === 'cast');
    this.director = program.cast?.filter(({ role }) => role === 'Director').at(-1)?.realname;
    this.streams = streamsOf(program);
    this.clips = clipsOf(program);
    const minutes = Math.floor(findMinsInterval(starttime, endtime));
    this.hrs = Math.floor(minutes / 60);
    this.mins = minutes % 60;
    this.isToday = starttime <= new Date().setHours(23, 59, 59, 999);
  }

  private get firstPicture() {
    const { thumbnail, poster, posterw92, posterw154, posterw164 } = this.slot?.program ?? {};
    return thumbnail || poster || posterw92 || posterw164 || posterw154 || posterAfter('', undefined);
  }

  private async working<Answer>(answer: Promise<Answer>): Promise<Answer> {
    this.isBusy = true;
    try {
      return await answer;
    } finally {
      this.isBusy = false;
    }
  }

  private text = (key: string, values?: object): string =>
    this.translate.instant(`ProgramDetailsPage.${key}`, values);
}
