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
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { radioButtonOn, star, starHalf, starOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { channel_num_finder, getChannelThumbnailLink, getCodesForChannel } from '../../../model/channels';
import type { BoxCodeset } from '../../../model/channels';
import { maskToggle } from '../../../model/infrared';
import { clipsOf, pictureOf, starsOf, stillOf, streamsOf } from '../../../model/programme-details';
import type { CastMember, DetailedSlot, Stream } from '../../../model/programme-details';
import { applianceIdOf, posterAfter, titleOf } from '../../../model/programmes';
import type { ProgrammeSlot } from '../../../model/programmes';
import { findMinsInterval } from '../../../model/time';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import {
  goToGoogleSearch,
  goToImdbPage,
  goToStreamingApps,
  goToWikiPage,
  goToYoutubeSearch,
} from '../../../services/web-links';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending } from '../../../shared/sending/sending';
import { BoxActions } from '../shared/box-actions.service';
import { BoxScreen } from '../shared/box-screen';

/** All that is known of a programme, and what can be done with it. */
@Component({
  selector: 'page-program-details',
  templateUrl: './program-details.page.html',
  styleUrl: './program-details.page.css',
  imports: [
    DatePipe,
    ReadStateComponent,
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
export default class ProgramDetailsPage extends BoxScreen implements OnInit {
  private readonly actions = inject(BoxActions);
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly text = textsOf('ProgramDetailsPage');
  private readonly toasts = inject(ToastService);
  readonly screen = thisScreen();

  /** The airing. Without it only the programme is shown. */
  @Input() upid?: string;
  @Input() programid = '';
  @Input() mainprogramid?: string;
  @Input() channel_name?: string;
  @Input() channel_number?: string | number;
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
  protected readonly details = reading<DetailedSlot>((ok, err) => {
    const { upid, programid, mainprogramid } = this;
    const take = (slots: ProgrammeSlot[] | undefined) => {
      const [slot] = (slots ?? []) as DetailedSlot[];
      if (!slot?.program) return void this.giveUp();
      ok(slot);
      this.show(slot);
    };
    const program = upid ? { upid } : { programid, mainprogramid };
    this.data.getProgramDetails(program, take, err, { loader: !upid });
  });
  private readonly favourites = reading<unknown[]>((ok, err) =>
    this.data.getFavPrograms('basic', ok, err, { loader: false }),
  );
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
  protected readonly sending = new Sending();

  constructor() {
    super();
    addIcons({ radioButtonOn, star, starHalf, starOutline });
  }

  ngOnInit() {
    if (this.codeset && !this.STBRemote)
      void this.data.getRemoteFromDb(
        this.codeset,
        (codesets) => (this.STBRemote = codesets as BoxCodeset[] | null),
        undefined,
        { loader: false },
      );
  }

  protected get slot() {
    return this.details.value;
  }

  protected get fav(): 'favorite' | 'favorite_active' | undefined {
    const { value } = this.favourites;
    return value && (value.includes(this.favouriteId) ? 'favorite_active' : 'favorite');
  }

  /** A series is marked as a whole. Not every opener knows which one it is. */
  private get favouriteId() {
    return this.mainprogramid || this.slot?.program.mainprogramid || this.programid;
  }

  /** At the user's provider, unless the opener knows it. */
  protected get number() {
    const { channel_number, slot, provider_map, channel_meta } = this;
    return channel_number || channel_num_finder(slot?.channelid ?? null, provider_map, channel_meta);
  }

  /** By the clock and the reminders, as they are now. */
  protected get watch_remind(): 'watch_now' | 'remind' | 'unremind' {
    if (this.reminders.some(({ upid }) => upid?._id === this.slot?._id)) return 'unremind';
    return (this.slot?.starttime ?? 0) > Date.now() ? 'remind' : 'watch_now';
  }

  protected get hasNumber() {
    return this.number !== 'unknown';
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

  protected setFav() {
    return this.sending.run(async () => {
      const { slot, fav } = this;
      const known = this.favourites.value;
      if (!slot || !known) return;
      const { _id, ...program } = slot;
      const isNew = fav === 'favorite';
      const body = { program, action: isNew ? 'add' : 'remove' };
      if ((await this.data.ask.postEditFavPrograms(body)) === undefined) return;
      if (isNew) known.push(this.favouriteId);
      else known.splice(known.indexOf(this.favouriteId), 1);
      if (isNew) this.analytics.trackEvent('epg', 'set fav', 'NA');
    });
  }

  protected act() {
    return this.sending.run(async () => {
      const { slot } = this;
      if (!slot) return;
      if (this.watch_remind === 'watch_now') return this.watch(slot);
      if (this.watch_remind === 'unremind') return this.actions.unsetReminder(this, slot);
      slot.channel_name = this.channel_name;
      await this.actions.setReminder(this, slot);
    });
  }

  protected recordProgram() {
    return this.sending.run(async () => {
      const { slot } = this;
      if (!slot) return;
      const starttime = new Date(slot.starttime).toISOString();
      const status = await this.data.quietly.getRecordingStaus(slot.programid, starttime);
      if (!status || !this.screen.isShown) return;
      if (status.exists === 1) await this.cancelRecording(slot, status.record_id);
      else await this.record(slot, starttime);
    });
  }

  private async cancelRecording({ programid: program_id }: DetailedSlot, record_id: string | undefined) {
    const isSure = await this.alerts.confirm({
      title: 'ProgramDetailsPage.recordingSet',
      message: 'ProgramDetailsPage.recordedText',
      cancel: 'ProgramDetailsPage.dontCancel',
      ok: 'common.cancel',
    });
    if (!isSure) return;
    if ((await this.data.ask.postCancelProgramRecording({ program_id, record_id })) === undefined) return;
    void this.toasts.bottomToast_Short(this.text('recordingCancelled'));
  }

  private async record(slot: DetailedSlot, starttime: string) {
    const isSure = await this.alerts.confirm({
      title: 'ProgramDetailsPage.recordPrg',
      message: 'ProgramDetailsPage.programRecorded',
      ok: 'ProgramDetailsPage.record',
    });
    if (!isSure) return;
    const codeset = this.STBRemote![0];
    const [record, stop] = this.recordKeys!;
    const { protocol, len, proto_name, wave_gap, mask } = codeset;
    const codes = `${getCodesForChannel(this.number, codeset.keys[0], codeset.type)},${record}`;
    // A digit that comes twice would be one that is held down.
    const dialled = maskToggle({ codes, mask, ir_app: applianceIdOf(this) }, this.local);
    const recorded = await this.data.ask.postRecordProgram({
      program_id: slot.programid,
      starttime,
      endtime: new Date(slot.endtime).toISOString(),
      start_codeset: dialled.codes,
      end_codeset: stop,
      paired_ud: this.sb_id,
      device: this.device_id,
      ...{ protocol, len, proto_name, wave_gap },
      homeId: this.local.getCurrentHome(),
      actionType: 'irAction',
    });
    if (recorded === undefined) return;
    void this.toasts.bottomToast_Short(this.text('willBeRecorded', { name: titleOf(slot.program) }));
  }

  /** The codes that start and stop a recording; only codes that are texts can be kept for later. */
  private get recordKeys(): [string, string] | undefined {
    const { RECORD, STOP } = this.STBRemote?.[0]?.keys[0] ?? {};
    return typeof RECORD === 'string' && typeof STOP === 'string' ? [RECORD, STOP] : undefined;
  }

  private async watch(slot: DetailedSlot): Promise<void> {
    if (!this.device_id) return this.alerts.tell('ProgramDetailsPage.noBox', 'ProgramDetailsPage.noBoxText');
    const told = await this.actions.switchToChannel(this, slot.channelid, {
      typedNumber: String(this.number),
      programme: slot.program.mainprogramid ?? slot.programid,
    });
    if (!told) return;
    const key = this.from_dash ? 'nowPlayingOnDefault' : 'nowPlaying';
    void this.toasts.topToast_Short(this.text(key, { name: titleOf(slot.program) }));
    this.analytics.trackEvent('epg', 'play program', 'NA');
  }

  private async giveUp() {
    if (!this.screen.isOpen) return;
    await this.screen.close();
    await this.alerts.tell('common.sorry', 'ProgramDetailsPage.noData');
  }

  private show(slot: DetailedSlot) {
    const { program, channelid, starttime, endtime } = slot;
    this.picture = this.firstPicture;
    this.channel_name ||= this.channel_meta[channelid]?.channelname ?? '';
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
}
