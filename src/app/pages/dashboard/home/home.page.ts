import { NgTemplateOutlet, TitleCasePipe } from '@angular/common';
import { ChangeDetectorRef, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidLeave, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, addCircleOutline, caretDown, flash, lockClosed } from 'ionicons/icons';
import type { Subscription } from 'rxjs';
import { HomeSession } from '../../../core/home-session.service';
import { NavigationService } from '../../../core/navigation.service';
import { Setups } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import { build } from '../../../model/build-settings';
import { shadeColor } from '../../../model/colours';
import { switchesByStatus } from '../../../model/home-devices';
import type { SwitchStatus } from '../../../model/home-devices';
import type { SensorTile } from '../../../model/home-readings';
import type { SceneShortcut } from '../../../model/shortcuts';
import { energy_units } from '../../../model/tables/common';
import { getPageTheme } from '../../../model/theme';
import { timeAgo } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { goToQevoBuyNow } from '../../../services/web-links';
import { ChartComponent } from '../../../shared/chart/chart.component';
import { getDominantColor } from '../../../shared/dominant-color';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { TemperaturePipe } from '../../../shared/reading.pipes';
import { ScrollAwayDirective } from '../../../shared/scroll-away.directive';
import { Sending } from '../../../shared/sending/sending';
import { CountsComponent } from '../counts/counts.component';
import { DevicesListComponent } from '../devices-list/devices-list.component';
import { RemoteShortcutComponent } from '../shortcuts/remote-shortcut.component';
import { SceneShortcutComponent } from '../shortcuts/scene-shortcut.component';
import { SwitchShortcutComponent } from '../shortcuts/switch-shortcut.component';
import { HomeChannels } from './home-channels';
import { HomeEnergy } from './home-energy';
import { HomeLockComponent } from './home-lock.component';
import { HomeShortcuts } from './home-shortcuts';
import { NotificationBellComponent } from '../../../shared/notification-bell.component';

/** The first tab: how the home is doing, and what its members do most. */
@Component({
  selector: 'page-home',
  templateUrl: './home.page.html',
  styleUrls: ['./home.page.css', './home-looks.css'],
  imports: [
    NotificationBellComponent,
    ChartComponent,
    CountsComponent,
    DevicesListComponent,
    HomeLockComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    NgTemplateOutlet,
    ReadStateComponent,
    RemoteShortcutComponent,
    SceneShortcutComponent,
    ScrollAwayDirective,
    SwitchShortcutComponent,
    TemperaturePipe,
    TitleCasePipe,
    TranslatePipe,
  ],
  providers: [HomeChannels, HomeEnergy, HomeShortcuts],
})
export default class HomePage implements ViewWillEnter, ViewWillLeave, ViewDidLeave {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly screen = thisScreen();
  private readonly picking = new Sending();
  private readonly setups = inject(Setups);
  private readonly text = textsOf('HomePage');
  private readonly translate = inject(TranslateService);
  private readonly view = inject(ChangeDetectorRef);
  protected readonly channels = inject(HomeChannels);
  protected readonly devices = inject(LiveDevices);
  protected readonly energy = inject(HomeEnergy);
  protected readonly navigation = inject(NavigationService);
  protected readonly session = inject(HomeSession);
  protected readonly shortcuts = inject(HomeShortcuts);

  protected readonly theme = getPageTheme('HOME');
  /** Looks 3 to 7 do without the header, the sensors and the favourite channels. */
  protected readonly isFull = this.theme < 3 || this.theme > 7;
  protected readonly no_of_homes = this.local.getHomesFromToken().length;
  protected readonly username_first = this.local.getUser().name?.split(' ')[0] ?? '';
  protected readonly buy_now = !!build.DConsts.qevo_buy_now_link;
  protected readonly goToQevoBuyNow = goToQevoBuyNow;
  protected readonly energy_units = energy_units;
  /** As it was on entering: a command that finds no network must not take the screen from under the finger. */
  protected qevo_internet = this.local.getInternetStatus();
  protected welcome_bg = '';
  protected temperatureUnit = '';
  protected num_of_notifications = 0;
  protected retry_loading = false;
  /** Whose panel is open, in the look that has them: 1 scenes, 2 switches, 3 remotes. */
  protected showFavs = 0;
  private lists?: Subscription;

  constructor() {
    addIcons({
      add,
      'add-circle-outline': addCircleOutline,
      'caret-down': caretDown,
      flash,
      'lock-closed': lockClosed,
    });
    // One look has a tile in place of the bell.
    this.screen.endsWith(
      this.events.subscribe('notifications', (unseen) => (this.num_of_notifications = unseen)),
    );
  }

  ionViewWillEnter() {
    this.view.reattach();
    this.welcome_bg = `bg-${timeOfDay(new Date().getHours())}`;
    this.temperatureUnit = this.local.getUserPrefs().temp === 'f' ? '℉' : '℃';
    this.qevo_internet = this.local.getInternetStatus();
    this.events.subscribe('qevo_internet', this.comeBack);
    this.lists = this.devices.listed.subscribe((list) => this.energy.load(list));
    // One that is known already is asked about no more: the new one is on its way.
    if (this.devices.my_devices_response && !this.energy.list)
      this.energy.load(this.devices.my_devices_response);
    this.refresh();
  }

  ionViewWillLeave() {
    this.events.unsubscribe('qevo_internet', this.comeBack);
    this.lists?.unsubscribe();
  }

  /** Behind another screen the page draws nothing: every report of a device would cost it. */
  ionViewDidLeave() {
    this.view.detach();
  }

  protected get state(): 'offline' | 'loading' | 'failed' | 'empty' | 'dashboard' {
    if (this.qevo_internet === 'offline') return 'offline';
    if (this.devices.my_devices_response) return this.devices.all_sboards.length ? 'dashboard' : 'empty';
    return this.session.devices_failed ? 'failed' : 'loading';
  }

  protected get hasHeader() {
    return this.isFull || (this.theme !== 5 && this.state === 'empty');
  }

  protected get hasPower() {
    return this.devices.total_switches > 0 && this.energy.power_flag;
  }

  protected get canLock() {
    return (
      this.session.home_lock === false && this.devices.total_switches > 0 && ![5, 7].includes(this.theme)
    );
  }

  protected get isRetrying() {
    return this.retry_loading || this.session.devices_loading;
  }

  protected async retry() {
    this.retry_loading = true;
    this.qevo_internet = await this.data.ping();
    this.retry_loading = false;
    this.refresh();
  }

  protected async enterHome() {
    const current = this.local.getCurrentHome();
    const homes = await this.data.ask.getUserHomes();
    if (!homes?.length || !this.screen.isShown) return;
    const choices = homes.map(({ _id, display_name }) => ({ text: { text: display_name }, value: _id }));
    const list = { ok: 'HomePage.enterHome', chosen: current } as const;
    const home = await this.alerts.choose(choices, 'HomePage.selectHome', list);
    if (home && home !== current) await this.session.enter(home);
  }

  protected async addSwitchBoard() {
    const { rooms = [], other_devices = [] } = this.devices.my_devices_response ?? {};
    const homeId = this.local.getCurrentHome();
    const roomData = other_devices.length ? [...rooms, { devices: other_devices }] : rooms;
    await this.setups.begin('DeviceCatalogPage', { homeId, roomData }, () => this.refresh());
  }

  protected navigateToList(status: SwitchStatus) {
    const kind = { Online: 'turnedOn', Offline: 'turnedOff', unReachable: 'unReachable' }[status];
    void this.navigation.open('DeviceStatusesListPage', {
      title: `${this.translate.instant(`CountsComponent.${kind}`)} ${this.text('applainces')}`,
      details: switchesByStatus(status, this.devices.all_sboards, this.devices.dev_avail),
    });
  }

  protected showSensorDetails({ sns, room, device, ts }: SensorTile) {
    const kind: string = this.translate.instant(`SensorNames.${sns.key}`);
    const time = timeAgo(ts, this.translate.getCurrentLang() ?? undefined);
    const message = room ? 'HomePage.readingInRoom' : 'HomePage.readingOnDevice';
    void this.alerts.tell({ text: kind }, message, { kind, room, device, time });
  }

  protected doAddShortcuts() {
    return this.pick(() =>
      this.navigation.open('SwitchesListPage', { switch_shortcuts: this.shortcuts.switches }),
    );
  }

  protected doAddSceneShortcuts() {
    return this.pick(async () => {
      const answer = await this.data.ask.getAllScenes(this.local.getCurrentHome()!);
      const items = answer?.scenes as SceneShortcut['scene'][] | undefined;
      if (items && this.screen.isShown)
        await this.navigation.open('ScenesListPage', { scene_shortcuts: this.shortcuts.scenes, items });
    });
  }

  protected doAddRemoteShortcuts() {
    return this.pick(() =>
      this.navigation.push('RemotesListPage_X', {
        remote_shortcuts: this.shortcuts.remotes,
        shortcuts: true,
      }),
    );
  }

  /** Opens a picker once it can tick what stands here: another phone may have added some. */
  private pick(open: () => Promise<unknown>) {
    return this.picking.run(async () => {
      if ((await this.shortcuts.load(this.data.ask)) && this.screen.isShown) await open();
    });
  }

  protected async lockHome() {
    const isMeant = await this.alerts.confirm({
      title: 'HomePage.lockHome',
      message: 'HomePage.lockText',
      ok: 'HomePage.lock',
    });
    if (isMeant) await this.triggerLockUnlock(true);
  }

  protected async triggerLockUnlock(mode: boolean) {
    const home_id = this.local.getCurrentHome();
    const answer = await this.data.ask.postTriggerLockHome({ home_id, mode });
    if (answer !== undefined && home_id === this.local.getCurrentHome()) this.session.setLock(mode);
  }

  /** Colours the page after the picture of the hour. */
  protected setBgColor(sky: HTMLImageElement) {
    const base = getDominantColor(sky);
    if (base === '#000000') return;
    const { style } = document.documentElement;
    style.setProperty('--sky-home-3', shadeColor(base, -35));
    style.setProperty(
      '--grdnt-home-3',
      `linear-gradient(90deg, ${shadeColor(base, 20)}, ${shadeColor(base, -15)})`,
    );
    style.setProperty('--clr-dark-home-3', shadeColor(base, -60));
  }

  private refresh() {
    this.session.refresh();
    if (this.qevo_internet !== 'online') return;
    void this.shortcuts.load();
    this.data.getUnseenNotifications((count) => (this.num_of_notifications = count), undefined, {
      silent: true,
    });
    if (this.isFull) this.channels.load();
  }

  private readonly comeBack = (status: string) => {
    if (status !== 'online' || this.retry_loading) return;
    this.qevo_internet = 'online';
    // The status is stored only after it was told.
    setTimeout(() => this.refresh());
  };
}

function timeOfDay(hour: number) {
  if (hour < 4 || hour >= 20) return 'night';
  if (hour < 12) return 'morning';
  return hour < 17 ? 'afternoon' : 'evening';
}
