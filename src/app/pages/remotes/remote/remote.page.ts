import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { RefresherCustomEvent, ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { build } from '../../../model/build-settings';
import { blasterOf, findAppliance, roomsOf } from '../../../model/ir-appliances';
import type { IrAppliance, IrAppliances } from '../../../model/ir-appliances';
import { getPageTheme } from '../../../model/theme';
import { Platform } from '../../../native/platform';
import { DataService } from '../../../services/data/data.service';
import { onResume, reading } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { EventsService } from '../../../services/events.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { goToRemoteAddingVideo } from '../../../services/web-links';
import { NotificationBellComponent } from '../../../shared/notification-bell.component';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { NewRemote } from '../create-ir-app/new-remote.service';
import { RemoteComponent } from '../remote-card/remote.component';
import { RemoteOpener } from './remote-opener';

const ALL = 'All';

/** The Remotes tab: the appliances of the home that listen to infrared, room by room. */
@Component({
  selector: 'page-remote',
  templateUrl: './remote.page.html',
  styleUrl: './remote.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonLabel,
    IonRefresher,
    IonSegment,
    IonSegmentButton,
    IonTitle,
    IonToolbar,
    NotificationBellComponent,
    ReadStateComponent,
    RemoteComponent,
    SendsDirective,
    TranslatePipe,
  ],
  providers: [NewRemote, RemoteOpener],
})
export default class RemotePage implements ViewWillEnter {
  private readonly common = textsOf('common');
  private readonly dataService = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly platform = inject(Platform);
  private readonly screen = thisScreen();
  private readonly text = textsOf('RemotePage');
  private readonly toasts = inject(ToastService);
  protected readonly devices = inject(LiveDevices);
  protected readonly navigation = inject(NavigationService);
  protected readonly newRemote = inject(NewRemote);
  protected readonly opening = inject(RemoteOpener);

  protected readonly theme = getPageTheme('REMOTES');
  protected readonly hasVideo = !!build.DConsts.remote_adding_video;
  protected readonly goToRemoteAddingVideo = goToRemoteAddingVideo;

  protected readonly remotes: Reading<IrAppliances> = reading((ok, err, options) => {
    const take = (reply: IrAppliances) => {
      ok(reply);
      // The answer to an earlier question can come last.
      if (this.remotes.value === reply) this.take(reply);
    };
    this.dataService.getIrAppliances(this.local.getCurrentHome(), take, err, !this.data.length, options);
  });
  protected myrooms: { _id: string; name: string }[] = [];
  /** The appliances of each entry of `myrooms`. */
  protected filtered_data: IrAppliance[][] = [];
  protected num_of_notifications = 0;
  protected readonly retrying = new Sending();
  protected readonly goingToCustomRemote = new Sending();
  /** As it was on entering: a request that finds no network must not change the screen under the finger. */
  protected internet = this.local.getInternetStatus();
  /** The room that is shown, and the pages that are in sight while one is swiped to the next. */
  protected room = ALL;
  protected inSight = [0];
  /** What was found last. It holds while the backend is asked again. */
  private customRemotes?: { _id: string }[];
  /** The look-up that is under way. */
  private looking?: Promise<void>;
  /** The appliance that was given a blaster: its remote opens once the list tells of it. */
  private toOpen?: string;

  constructor() {
    addIcons({ add });
    onResume((quietly) => this.screen.isShown && this.remotes.load(quietly));
    // Its card may be tapped before the backend has told.
    this.screen.endsWith(
      inject(EventsService).subscribe('remote_changed', (id, change) =>
        Object.assign(findAppliance(this.data, id) ?? {}, change),
      ),
    );
  }

  ionViewWillEnter() {
    this.load();
  }

  protected get data(): IrAppliance[] {
    return this.remotes.value?.appliances ?? [];
  }

  /** Empty while it is looked for, -1 when the home has none. Who couldn't ask doesn't claim that. */
  protected get custom_remote_name(): '' | -1 | 'exists' {
    if (this.customRemotes) return this.customRemotes.length ? 'exists' : -1;
    return this.looking ? '' : 'exists';
  }

  protected doRefresh(event?: RefresherCustomEvent) {
    void event?.target.complete();
    void this.toasts.bottomToast_Short(this.common('refreshing'));
    this.load();
  }

  protected retry() {
    return this.retrying.run(async () => {
      this.internet = await this.dataService.ping();
      if (this.internet !== 'online') return;
      this.load();
      const app = build.partner_meta?.partner_id ? 'App' : 'Qevo';
      void this.toasts.bottomToast_Short(this.text('backOnline', { app }));
    });
  }

  /** Only a home that has none makes one: the tab leads to no second. */
  protected goToCustomRemote() {
    return this.goingToCustomRemote.run(async () => {
      if (!this.customRemotes && !this.looking) this.lookForCustomRemote();
      while (!this.customRemotes?.length && this.looking) await this.looking;
      if (!this.screen.isShown) return;
      const { customRemotes } = this;
      if (customRemotes?.length)
        await this.navigation.push('CustomRemotePage', { remote_id: customRemotes[0]._id });
      else if (customRemotes)
        await this.navigation.push('RemotesListPage', { home_id: this.local.getCurrentHome() });
      // All other failures have been told.
      else if (this.local.getInternetStatus() === 'offline')
        void this.toasts.bottomToast_Short(this.common('someErrorOccurred'));
    });
  }

  protected async goToRemote(appliance: IrAppliance, position?: number) {
    const next = await this.opening.open(appliance, this.devices.reachOf, this.internet, position);
    if (next === 'reload') return this.doRefresh();
    if (next !== 'paired') return;
    this.toOpen = appliance._id;
    this.load();
  }

  protected goToCreateRemote() {
    const home = this.local.getCurrentHome();
    if (home) void this.newRemote.start(home, true);
  }

  /** Turns to a room's page. */
  protected show(room: unknown, pages: HTMLElement) {
    const at = this.myrooms.findIndex(({ _id }) => _id === room);
    const isRtl = getComputedStyle(pages).direction === 'rtl';
    pages.scrollTo({ left: at * pages.clientWidth * (isRtl ? -1 : 1), behavior: 'instant' });
  }

  protected follow({ scrollLeft, clientWidth }: HTMLElement) {
    const position = Math.abs(scrollLeft) / clientWidth;
    this.inSight = [Math.floor(position), Math.ceil(position)];
    this.room = this.myrooms[Math.round(position)]?._id ?? ALL;
  }

  private load() {
    this.internet = this.local.getInternetStatus();
    if (this.internet === 'online')
      this.dataService.getUnseenNotifications((count) => (this.num_of_notifications = count));
    if (this.remotes.state !== 'waiting') this.remotes.load();
    this.lookForCustomRemote();
  }

  private lookForCustomRemote() {
    const home = this.local.getCurrentHome();
    if (!home) return;
    const look = this.dataService.ask.getCustomRemote(home).then((remotes) => {
      if (look !== this.looking) return;
      this.looking = undefined;
      if (remotes) this.customRemotes = remotes as { _id: string }[];
    });
    this.looking = look;
  }

  /** Sorts the home's remotes by room and asks their blasters whether they are there. */
  private take({ appliances, devices = {} }: IrAppliances) {
    this.opening.know(appliances, devices);
    const rooms = this.platform.isIos ? [] : roomsOf(appliances);
    this.myrooms = [{ _id: ALL, name: this.text('all') }, ...rooms];
    this.filtered_data = [
      appliances,
      ...rooms.map(({ _id }) => appliances.filter(({ room_id }) => room_id?._id === _id)),
    ];
    const used = appliances.flatMap((appliance) => blasterOf(appliance)?.qd_id ?? []);
    for (const device of new Set(used)) void this.devices.probe(device, devices[device]);
    for (const device of new Set([...Object.keys(devices), ...used]))
      this.mqtt.unsafePublish(device, { key: devices[device]?.encryptKey, respectStatus: true });
    const appliance = this.toOpen && findAppliance(appliances, this.toOpen);
    this.toOpen = undefined;
    if (appliance && this.screen.isShown) void this.goToRemote(appliance);
  }
}
