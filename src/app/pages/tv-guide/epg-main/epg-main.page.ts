import { Component, ViewChild, inject } from '@angular/core';
import type { AfterViewInit } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonPopover } from '@ionic/angular/ion-popover';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { funnelOutline, keypad, search } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { BoxCodeset, GuideChannels } from '../../../model/channels';
import type { IrAppliance } from '../../../model/ir-appliances';
import { PROGRAMME_TYPES, airedShare, applianceIdOf } from '../../../model/programmes';
import type { FavouriteProgramme, ProgrammeSlot, ProgrammeType, Reminder } from '../../../model/programmes';
import { AnalyticsService } from '../../../services/analytics.service';
import { IrCommands } from '../../../services/commands/ir-commands.service';
import type { TvRecord } from '../../../services/commands/tv-power.service';
import { NO_NUMBERS } from '../../../services/data/cached-catalogues';
import type { ChannelMeta, ProviderChannels } from '../../../services/data/cached-catalogues';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import type { RequestFailure } from '../../../services/data/http.service';
import { backOnline, onNetworkChange, onResume } from '../../../services/data/reading';
import type { Err, RequestOptions } from '../../../services/data/requests';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { closesWithRemote } from '../../../shared/closes-with-remote';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { BoxActions } from '../shared/box-actions.service';
import type { TunableBox } from '../shared/box-actions.service';
import { CARD_ACTIONS } from '../shared/programme-card/programme-card.component';
import type { ChannelEntry } from './channel-row.component';
import { ChannelsTabComponent } from './channels-tab.component';
import { FavouritesTabComponent } from './favourites-tab.component';
import { ProgrammeRowComponent } from './programme-row.component';
import { ProgrammeRows } from './programme-rows';
import type { ProgrammeRow } from './programme-rows';

interface State {
  channelGroupData: ChannelMeta;
  /** The id of the box's codeset. */
  codeset?: string | null;
  device_id: string;
  sb_id: string;
  stb_provider_id?: string | null;
  ir_appliance: IrAppliance;
  ir_appliance_id: string;
  ir_appliance_name: string;
  tv_data: TvRecord[];
  paired_tv: TvRecord[];
}

type Tab = 'now' | 'later' | 'guide' | 'Favourites';

const NOW_PAGE = 10;
const LATER_PAGE = 20;
const LATER_SHOWN = 10;

/** The TV guide of a set-top box. */
@Component({
  selector: 'page-epg-main',
  templateUrl: './epg-main.page.html',
  styleUrls: ['./tab.css', './epg-main.page.css'],
  imports: [
    ChannelsTabComponent,
    FavouritesTabComponent,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonItem,
    IonLabel,
    IonList,
    IonPopover,
    IonSegment,
    IonSegmentButton,
    IonTitle,
    IonToolbar,
    ProgrammeRowComponent,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class EpgMainPage implements AfterViewInit, ViewDidEnter, ViewWillLeave {
  private readonly actions = inject(BoxActions);
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly infrared = inject(IrCommands);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly store = inject(PersistentStore);
  private readonly text = textsOf('EpgMainPage');

  @ViewChild(IonContent) private content?: IonContent;
  @ViewChild(ChannelsTabComponent) private channelsTab?: ChannelsTabComponent;
  @ViewChild(FavouritesTabComponent) private favouritesTab?: FavouritesTabComponent;

  readonly given = this.navigation.given<State>();
  protected readonly reminders: Reminder[] = [];
  protected readonly isOnline = this.local.getInternetStatus() === 'online';
  protected readonly box: TunableBox = {
    channel_meta: (this.given.channelGroupData[3] as { channels?: GuideChannels }).channels ?? {},
    sb_id: this.given.sb_id,
    device_id: this.given.device_id,
    stb_provider_id: this.given.stb_provider_id,
    ir_appliance: this.given.ir_appliance,
    ready: () => this.ready(),
    reminders: this.reminders,
  };
  protected current: Tab = 'now';
  protected now?: ProgrammeRows;
  protected later?: ProgrammeRows;
  protected readonly remembered = {
    key: 'reminders',
    value: this.text('reminders'),
    hasMore: false,
    reminders: this.reminders,
    get slots() {
      return this.reminders.flatMap(({ upid }) => upid ?? []);
    },
  };
  protected readonly actionsOf = CARD_ACTIONS;
  /** The card that shows what can be done with it. */
  protected currentActive = '';

  protected readonly openingPad = new Sending();
  protected readonly openingRemote = new Sending();

  /** What is still being read of the box. */
  private reading?: Promise<unknown>;
  /** The remote made way for another page and comes back after it. */
  private isRemoteLeft = false;
  private types: readonly ProgrammeType[] = PROGRAMME_TYPES;
  private langs = '';
  private rev_providerMap?: Record<string, string>;
  private readonly atOnce = window.innerWidth > 650 ? 5 : 4;
  private readonly kept = this.store
    .getCacheData<Record<string, ProgrammeSlot[]>>(this.store.CACHE_DICT.EPG_DATA)
    .then((kept) => kept ?? {})
    .catch((): Record<string, ProgrammeSlot[]> => ({}));

  constructor() {
    addIcons({ funnelOutline, keypad, search });
    closesWithRemote(this.given.ir_appliance_id);
    if (!this.isOnline) return;
    const retry = (options?: RequestOptions) => {
      for (const rows of [this.now, this.later]) rows?.load(options);
      this.channelsTab?.renew(options);
    };
    backOnline(retry);
    onNetworkChange(retry);
    onResume((quietly) => this.renew(quietly));
    this.readFilters();
    void this.ready();
    void this.loadReminders();
    this.buildNow(true);
  }

  ngAfterViewInit() {
    if (this.isOnline && !this.langs) void this.askForLanguages(true);
  }

  ionViewDidEnter() {
    this.renew();
    if (this.isRemoteLeft) void this.openRemote();
  }

  ionViewWillLeave() {
    this.hide();
  }

  protected show(tab: Tab) {
    this.current = tab;
    void this.content?.scrollToTop();
    if (tab === 'Favourites') this.favouritesTab?.load();
    else this.reload();
  }

  protected async more(scroll: IonInfiniteScroll) {
    if (this.current === 'now') await this.now?.more();
    else if (this.current === 'later') await this.later?.more();
    else await this.channelsTab?.more(this.langs, this.onlyType);
    await scroll.complete();
  }

  protected async watch(shown: ProgrammeSlot | ChannelEntry) {
    const slot = 'starttime' in shown ? shown : undefined;
    const wish = { slot, shown, asking: () => this.hide() };
    if (!(await this.actions.switchToChannel(this.asked, shown.channelid, wish))) return;
    this.hide();
    this.analytics.trackEvent('epg', 'change channel with number', 'NA');
  }

  protected async remind(slot: ProgrammeSlot) {
    const isSet = await this.actions.setReminder(this.asked, slot, { asking: () => this.hide() });
    if (isSet !== undefined) this.hide();
  }

  protected forget = (slot: ProgrammeSlot) => this.actions.unsetReminder(this.box, slot);

  protected async openDetails(slot: ProgrammeSlot, upid?: string) {
    await this.actions.openDetails(this.box, slot, upid);
    this.hide();
  }

  protected openFavourite = ({ doc }: FavouriteProgramme) => this.openDetails(doc, '');

  protected openChannel = (current: ChannelEntry) =>
    void this.navigation.open('ChannelProgramsPage', { ...this.box, current });

  protected viewAllNow(row: ProgrammeRow) {
    const inputs = { ...this.box, programData: row.slots, type: row, langs: this.langs };
    void this.navigation.open('ViewAllNowPage', inputs);
  }

  protected viewLater(row: ProgrammeRow) {
    const inputs = { ...this.box, programData: row.slots, type: row, langs: this.langs };
    void this.navigation.open('LaterThisWeekPage', inputs);
  }

  protected searchPrograms = () => void this.navigation.open('SearchModalPage', { ...this.box });

  protected async openNumPad() {
    if (await this.isReady(this.openingPad)) void this.navigation.open('NumPadPage', this.dialling);
  }

  protected async openRemote() {
    this.isRemoteLeft = false;
    if (!(await this.isReady(this.openingRemote)) || !this.actions.hasRemote(this.box)) return;
    const { codeset, device_id, sb_id, ir_appliance_id, tv_data, paired_tv } = this.given;
    const { type, name: remote_name } = this.given.ir_appliance;
    const known = { type, remote_name, codeset, device_id, sb_id, ir_appliance_id, tv_data, paired_tv };
    const result = await this.navigation.open('RemoteModalPage', {
      inputs: { ...known, comm_mode: 'online' },
      dialling: this.dialling,
    });
    this.isRemoteLeft = result === 'left';
  }

  protected filter(by: 'lang' | 'cat' | undefined) {
    if (by === 'lang') void this.askForLanguages();
    if (by === 'cat') void this.askForTypes();
  }

  private get asked() {
    return { ...this.box, screen: this.screen };
  }

  /** For the screens that dial numbers. */
  private get dialling() {
    const { provider_map: providerMap, device_id, sb_id, STBRemote, channel_meta } = this.box;
    const names = Object.values(channel_meta).flatMap((channel) =>
      (channel?.source2_channel_id ?? []).map((id) => [id, channel?.channelname]),
    );
    return {
      providerMap,
      rev_providerMap: this.rev_providerMap,
      rev_providerMap2: Object.fromEntries(names),
      device_id,
      sb_id,
      STBRemote,
      ir_app_id: applianceIdOf(this.box),
    };
  }

  /** Of the one category that is chosen, if it is one. */
  private get onlyType() {
    return this.types.length === 1 ? this.types[0].key : '';
  }

  private hide() {
    this.currentActive = '';
  }

  /** Time has passed: what was on is over, and what was to come is on. */
  private renew(options?: RequestOptions) {
    const now = Date.now();
    if (this.current === 'now') this.now?.renew(({ endtime }) => endtime < now, options);
    if (this.current === 'later') this.later?.renew(({ starttime }) => starttime < now, options);
    this.channelsTab?.renew(options);
  }

  private reload() {
    if (this.current === 'now') this.buildNow();
    if (this.current === 'later') this.buildLater();
    if (this.current === 'guide') void this.channelsTab?.load(this.langs, this.onlyType);
  }

  private readFilters() {
    this.langs = this.local.getEpgLangs() ?? '';
    const types = this.local.getEpgTypes();
    const isChosen = Array.isArray(types) && types.length > 0 && types.every((type) => type?.key);
    if (!isChosen) this.local.setEpgTypes(JSON.stringify(PROGRAMME_TYPES));
    this.types = isChosen ? (types as ProgrammeType[]) : PROGRAMME_TYPES;
  }

  /** Reads what isn't known yet of the box; what couldn't be read is tried again the next time. */
  private async ready(): Promise<Partial<TunableBox>> {
    this.reading ??= Promise.all([this.readCodes(), this.readNumbers()]);
    await this.reading;
    this.reading = undefined;
    const { STBRemote, provider_map } = this.box;
    return { STBRemote, provider_map };
  }

  /** Whether the box is known, as far as it can be, and the guide is still shown. */
  private async isReady(opening: Sending): Promise<boolean> {
    const rest = await opening.run(() => this.ready());
    return rest?.STBRemote !== undefined && this.screen.isShown;
  }

  private async readCodes() {
    if (this.box.STBRemote !== undefined) return;
    this.box.STBRemote = await this.infrared.load(this.given.codeset, { loader: false }).then(
      ({ codesets }) => (codesets[0] ? (codesets as BoxCodeset[]) : null),
      ({ status }: RequestFailure) => (status === 404 ? null : undefined),
    );
  }

  private async readNumbers() {
    const provider = this.given.stb_provider_id;
    if (!provider || this.box.provider_map) return;
    await answerOf<ProviderChannels>((ok, err) => {
      const take = (channels: ProviderChannels) => {
        [this.box.provider_map, this.rev_providerMap] = channels;
        ok(channels);
      };
      const fail: Err = (failure) => {
        if (failure === NO_NUMBERS) this.box.provider_map ??= {};
        err(failure);
      };
      return this.data.getProviderMap(provider, take, fail, { loader: false });
    });
  }

  private buildNow(isFirst = false) {
    this.hide();
    const [type] = this.types;
    const isSingle = this.types.length === 1;
    const languages = this.langs.split(',').filter(Boolean);
    const rows =
      isSingle && languages.length > 1
        ? [type, ...languages.map((each) => ({ key: `${type.key}_${each}`, value: `${each} ${type.value}` }))]
        : this.types;
    const atOnce = isSingle ? rows.length : this.atOnce;
    this.now = new ProgrammeRows(rows, atOnce, (row, isScrolling, options) =>
      this.fillNow(row, isFirst && !isSingle && !isScrolling, options),
    );
  }

  private async fillNow(row: ProgrammeRow, isKept: boolean, options?: RequestOptions): Promise<boolean> {
    const [type, language = this.langs] = row.key.split('_');
    const named = (slot: ProgrammeSlot) => ({ ...this.named(slot), duration: airedShare(slot) });
    if (isKept)
      void this.kept.then((kept) => {
        const isOn = ({ endtime }: ProgrammeSlot) => endtime > Date.now();
        if (row.state === 'waiting') row.slots = (kept[type] ?? []).filter(isOn).map(named);
      });
    const slots = await answerOf<ProgrammeSlot[]>((ok, err) =>
      this.data.getPrograms(NOW_PAGE, 0, language, type, ok, err, { ...options, loader: false }),
    );
    if (!slots) return false;
    row.state = 'there';
    row.slots = slots.map(named);
    row.hasMore = slots.length >= NOW_PAGE;
    if (isKept) void this.keep(type, slots);
    return true;
  }

  private async keep(type: string, slots: ProgrammeSlot[]) {
    const kept = await this.kept;
    kept[type] = slots;
    await this.store.setCacheData(this.store.CACHE_DICT.EPG_DATA, kept);
  }

  private buildLater() {
    this.hide();
    void this.loadReminders();
    this.later = new ProgrammeRows(this.types, this.atOnce, async (row, isScrolling, options) => {
      const slots = await answerOf<ProgrammeSlot[]>((ok, err) =>
        this.data.getProgramsForLater(LATER_PAGE, 0, this.langs, row.key, ok, err, {
          ...options,
          loader: false,
        }),
      );
      if (!slots) return false;
      // The guide names what it doesn't know yet just "Movie".
      row.slots = slots
        .filter(({ program }) => isScrolling || program?.name !== 'Movie')
        .map((slot) => this.named(slot));
      row.hasMore = row.slots.length > LATER_SHOWN;
      return true;
    });
  }

  private async loadReminders(): Promise<void> {
    const id = applianceIdOf(this.box);
    if (!id) return;
    const { length } = this.reminders;
    const reminders = await this.data.quietly.getReminders(id);
    if (!reminders) return;
    // One was set or removed meanwhile.
    if (length !== this.reminders.length) return this.loadReminders();
    const known = reminders.flatMap(({ _id, upid }) => (upid ? { _id, upid: this.named(upid) } : []));
    this.reminders.splice(0, this.reminders.length, ...known);
  }

  private named = (slot: ProgrammeSlot): ProgrammeSlot => ({
    ...slot,
    channel_name: this.box.channel_meta[slot.channelid]?.channelname ?? '',
  });

  private async askForLanguages(isFirst = false) {
    const all = (this.given.channelGroupData[0] as { languages?: string[] }).languages ?? [];
    if (isFirst && !all.length) return;
    const chosen = this.langs.split(',').filter(Boolean);
    const fields = [...chosen, ...all.filter((each) => !chosen.includes(each))].map((language) => ({
      type: 'checkbox' as const,
      label: language,
      value: language,
      checked: chosen.includes(language),
    }));
    const languages = await this.alerts.ask<string[]>({
      title: 'EpgMainPage.selectLanguages',
      fields,
      ok: 'EpgMainPage.ok',
      cancelled: () => {
        if (!isFirst) return;
        this.langs = all.join(',');
        this.local.setEpgLangs(this.langs);
      },
    });
    if (!languages) return;
    this.local.setEpgLangs(languages.join(','));
    this.readFilters();
    this.reload();
  }

  private async askForTypes() {
    const all = { text: 'EpgMainPage.allCategories', value: 'all' } as const;
    const options = PROGRAMME_TYPES.map(({ key, value }) => ({ text: { text: value }, value: key }));
    const key = await this.alerts.choose<string>([all, ...options], 'EpgMainPage.selectCategory', {
      ok: 'EpgMainPage.ok',
      chosen: this.onlyType || all.value,
    });
    if (!key) return;
    const types = key === all.value ? PROGRAMME_TYPES : PROGRAMME_TYPES.filter((type) => type.key === key);
    this.local.setEpgTypes(JSON.stringify(types));
    this.readFilters();
    this.reload();
  }
}
