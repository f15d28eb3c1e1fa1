import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, bulbOutline, cloudOfflineOutline, cloudOutline, reorderThree, settings } from 'ionicons/icons';
import type { Subscription } from 'rxjs';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { build } from '../../../model/build-settings';
import { groupCandidates } from '../../../model/group-candidates';
import type { GroupControlCandidate } from '../../../model/group-candidates';
import type { HomeRooms } from '../../../model/home';
import { canBeReached } from '../../../model/home-devices';
import type { CameraRecord } from '../../../model/ip-cameras';
import { countOn, deviceTile, lockGateways, orderRooms, setRoomImages } from '../../../model/room-tiles';
import type { DeviceTile, LockGateway, RoomTile } from '../../../model/room-tiles';
import type { SwitchChannel } from '../../../model/switch-channel';
import { getPageTheme } from '../../../model/theme';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { backOnline, onResume, reading } from '../../../services/data/reading';
import type { RequestOptions } from '../../../services/data/requests';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ApplianceRemotes } from '../../../shared/appliance-remotes.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { ScrollAwayDirective } from '../../../shared/scroll-away.directive';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
import { SwitchComponent } from '../../../shared/switch-tile/switch.component';
import { IpCameraComponent } from '../room-tile/ip-camera.component';
import { RoomComponent } from '../room-tile/room.component';
import { SpecialDeviceComponent } from '../room-tile/special-device.component';
import { LooseSwitches } from './loose-switches';
import { NotificationBellComponent } from '../../../shared/notification-bell.component';

/** The home's rooms, and what stands in none of them. */
@Component({
  selector: 'page-rooms',
  templateUrl: './rooms.page.html',
  styleUrl: './rooms.page.css',
  imports: [
    NotificationBellComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    IpCameraComponent,
    ReadStateComponent,
    RoomComponent,
    ScrollAwayDirective,
    SendsDirective,
    SpecialDeviceComponent,
    SwitchComponent,
    TranslatePipe,
  ],
  providers: [LooseSwitches],
})
export default class RoomsPage implements ViewWillEnter, ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly remotes = inject(ApplianceRemotes);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('RoomsPage');
  protected readonly devices = inject(LiveDevices);
  protected readonly navigation = inject(NavigationService);
  protected readonly switches = inject(LooseSwitches);
  protected readonly screen = thisScreen();

  protected readonly theme = getPageTheme('ROOMS');
  protected readonly switchtheme = getPageTheme('SWITCHES');
  protected rooms: RoomTile[] = [];
  protected special_devices: DeviceTile[] = [];
  protected readonly cameras = reading<CameraRecord[]>((ok, err, options) => {
    const home = this.local.getCurrentHome();
    if (home) this.data.getCameras(home, this.local.getUser()?._id, ok, err, options);
    else ok([]);
  });
  protected gateway_list: LockGateway[] = [];
  protected color_switches: GroupControlCandidate[] = [];
  /** As it was on entering: a command that finds no network must not take the screen from under the finger. */
  protected qevo_internet = this.local.getInternetStatus();
  protected offline_mode_override = this.local.getUseOfflineMode();
  protected num_of_notifications = 0;
  protected no_rooms_loader = true;
  protected retry_loading = false;
  protected readonly ordering = new Sending();
  private hasFailed = false;
  private isShown = false;
  private listing?: Subscription;

  constructor() {
    addIcons({
      add,
      'bulb-outline': bulbOutline,
      'cloud-offline-outline': cloudOfflineOutline,
      'cloud-outline': cloudOutline,
      'reorder-three': reorderThree,
      settings,
    });
    backOnline(() => this.isShown && this.load());
    // Left open overnight, it would tell of yesterday.
    onResume(({ silent }) => this.screen.isShown && this.load({ silent }));
    // When the tabs are made anew, the old ones go without leaving first.
    this.screen.endsWith(() => this.ionViewWillLeave());
  }

  ionViewWillEnter() {
    this.isShown = true;
    this.listing = this.devices.listed.subscribe(() => this.takeDevices());
    this.listing.add(this.devices.changed.subscribe(() => this.rooms.forEach((room) => this.follow(room))));
    this.load();
  }

  ionViewWillLeave() {
    this.isShown = false;
    this.listing?.unsubscribe();
  }

  protected get state(): 'tiles' | 'loading' | 'offline' | 'failed' | 'empty' {
    if (this.isListed) return 'tiles';
    if (this.no_rooms_loader) return 'loading';
    if (this.cameras.value?.length) return 'tiles';
    if (this.qevo_internet === 'offline') return 'offline';
    if (this.hasFailed) return 'failed';
    // There may be nothing but cameras.
    return ({ waiting: 'loading', failed: 'tiles', there: 'empty' } as const)[this.cameras.state];
  }

  private get isListed() {
    const { other_device_data } = this.switches;
    return this.rooms.length + this.special_devices.length + other_device_data.length > 0;
  }

  protected load(options?: RequestOptions) {
    this.takeDevices();
    this.qevo_internet = this.local.getInternetStatus();
    if (this.qevo_internet === 'online') {
      this.data.getUnseenNotifications((count) => (this.num_of_notifications = count), undefined, {
        silent: true,
      });
    }
    const home = this.local.getCurrentHome();
    this.no_rooms_loader = !!home;
    if (!home) return;
    // At first they are being read already.
    if (this.cameras.state !== 'waiting') this.cameras.load(options);
    this.data.getRooms(
      home,
      ([rooms], source) => this.take(rooms, source === 'server'),
      () => this.endLoading(true),
      true,
      options,
    );
  }

  protected async retry() {
    this.retry_loading = true;
    const status = await this.data.ping();
    this.retry_loading = false;
    if (status !== 'online') return;
    const name = build.partner_meta?.partner_id ? 'App' : 'Qevo';
    void this.toasts.bottomToast_Short(this.text('backOnline', { name }));
  }

  protected async setOfflineModeOverride() {
    if (this.offline_mode_override) {
      this.useOfflineMode(false);
      return this.toasts.bottomToast_Short(this.text('offlineModeDisabled'));
    }
    const isMeant = await this.alerts.confirm({
      title: 'RoomsPage.goToOfflineModeOverride',
      message: 'RoomsPage.goToOfflineModeOverrideDesc',
      ok: 'common.okay',
    });
    if (!isMeant) return;
    this.useOfflineMode(true);
    this.switches.ping();
  }

  /** The list itself is put in order, saved or not. Another phone may have done so since it was read. */
  protected reorderList() {
    return this.ordering.run(async () => {
      const home = this.local.getCurrentHome()!;
      const answer = await answerOf<HomeRooms[]>((ok, err) => this.data.getRooms(home, ok, err, false));
      if (!answer || !this.screen.isShown) return;
      this.arrange(answer[0] ?? {}, false);
      const details = this.rooms;
      const inputs = { title: this.text('reorderRooms'), details, type: 'room' };
      await this.navigation.open('SwtichesReorderListPage', inputs);
      this.rooms = details;
    });
  }

  protected goToStats(channel: SwitchChannel) {
    void this.navigation.push('SwitchStatsPage', {
      switch: channel,
      devicesInfo: this.switches.devicesInfo,
    });
  }

  protected goToRemote({ appliance_type = '' }: SwitchChannel) {
    this.remotes.open(appliance_type, { home: this.local.getCurrentHome() });
  }

  protected goToGroupControl() {
    void this.navigation.push('GroupControlPage', { switch_apps: this.color_switches });
  }

  private useOfflineMode(use: boolean) {
    this.local.setUseOfflineMode(use);
    this.offline_mode_override = use;
  }

  private take(answer: HomeRooms | undefined, isFresh: boolean) {
    // Nothing is stored yet: the backend has still to answer.
    if (!answer && !isFresh && this.qevo_internet === 'online') return;
    // What is shown has been kept up since the stored copy was made.
    if (isFresh || !this.isListed) this.arrange(answer ?? {}, !isFresh);
    this.endLoading(false);
    if (this.isShown) this.switches.ping();
  }

  private arrange({ rooms = [], other_devices = [] }: Partial<HomeRooms>, isStored: boolean) {
    for (const room of rooms) room.device_info = (room.device_info ?? []).filter(Boolean);
    this.rooms = orderRooms(rooms);
    if (this.theme === 3 || this.theme === 4) setRoomImages(this.rooms, this.theme);
    for (const room of this.rooms) this.follow(room);
    this.special_devices = other_devices.flatMap((device) => deviceTile(device) ?? []);
    this.switches.take(
      other_devices.filter((device) => !deviceTile(device)),
      isStored,
    );
    this.gateway_list = lockGateways({ rooms, other_devices });
  }

  /** The home's devices are listed apart from its rooms: before them, or while they are shown. */
  private takeDevices() {
    for (const room of this.rooms) this.follow(room);
    const { my_devices_response } = this.devices;
    if (my_devices_response) this.color_switches = groupCandidates(my_devices_response);
  }

  private endLoading(hasFailed: boolean) {
    this.no_rooms_loader = false;
    this.hasFailed = hasFailed;
  }

  /** Brings a room's tile up to what its devices do. */
  private follow(room: RoomTile) {
    const devices = room.device_info.map(({ device_id }) => this.devices.dev_avail[device_id]);
    room.show_loader = !devices.some(canBeReached);
    // Until the home's devices are listed, the backend's count holds.
    if (devices.every(Boolean)) room.activeAppliances = countOn(devices);
  }
}
