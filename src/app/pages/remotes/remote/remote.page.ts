import { Component, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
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
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { RefresherCustomEvent, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { build } from '../../../model/build-settings';
import type { DeviceMessage, DeviceReachability, FactoryDeviceInfo } from '../../../model/device';
import { blasterOf, findAppliance, roomsOf } from '../../../model/ir-appliances';
import type { IrAppliance, IrAppliances } from '../../../model/ir-appliances';
import { getPageTheme } from '../../../model/theme';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';
import { goToRemoteAddingVideo } from '../../../services/web-links';
import { Platform } from '../../../native/platform';
import { BlasterContact } from '../blasters/blaster-contact.service';
import { NewRemote } from '../create-ir-app/new-remote.service';
import { RemoteComponent } from '../remote-card/remote.component';
import { RemoteOpener } from './remote-opener';
import { NotificationBellComponent } from '../../../shared/notification-bell.component';

const ALL = 'All';

/** The Remotes tab: the appliances of the home that listen to infrared, room by room. */
@Component({
  selector: 'page-remote',
  templateUrl: './remote.page.html',
  styleUrl: './remote.page.css',
  imports: [
    NotificationBellComponent,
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
    IonSpinner,
    IonTitle,
    IonToolbar,
    RemoteComponent,
    TranslatePipe,
  ],
  providers: [BlasterContact, RemoteOpener],
})
export class RemotePage implements ViewWillEnter, ViewWillLeave, OnDestroy {
  private readonly contact = inject(BlasterContact);
  private readonly dataService = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly newRemote = inject(NewRemote);
  private readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);
  protected readonly opening = inject(RemoteOpener);

  protected readonly theme = getPageTheme('REMOTES');
  protected readonly hasVideo = !!build.DConsts.remote_adding_video;
  protected readonly goToRemoteAddingVideo = goToRemoteAddingVideo;

  protected data: IrAppliance[] = [];
  protected myrooms: { _id: string; name: string }[] = [];
  /** The appliances of each entry of `myrooms`. */
  protected filtered_data: IrAppliance[][] = [];
  /** What is known of each blaster lasts until it is heard or missed again. */
  protected readonly dev_avail: Record<string, DeviceReachability> = {};
  /** Empty while it is looked for, -1 when the home has none. */
  protected custom_remote_name: '' | -1 | 'exists' = '';
  protected num_of_notifications = 0;
  protected wait = false;
  protected isFailed = false;
  protected retry_loading = false;
  /** As it was on entering: a request that finds no network must not change the screen under the finger. */
  protected internet = this.local.getInternetStatus();
  /** The room that is shown, and the pages that are in sight while one is swiped to the next. */
  protected room = ALL;
  protected inSight = [0];
  private custom_remote_id?: string;

  constructor() {
    addIcons({ add });
  }

  ionViewWillEnter() {
    this.events.unsubscribe('_mqt', this.mqttHandler);
    this.events.subscribe('_mqt', this.mqttHandler);
    this.load();
  }

  ionViewWillLeave() {
    this.events.unsubscribe('_mqt', this.mqttHandler);
  }

  /** A home switch drops the tabs without leaving them. */
  ngOnDestroy() {
    this.ionViewWillLeave();
  }

  protected doRefresh(event?: RefresherCustomEvent) {
    void event?.target.complete();
    void this.toasts.bottomToast_Short(this.translate.instant('common.refreshing'));
    this.load();
  }

  protected async retry() {
    this.retry_loading = true;
    this.internet = await this.dataService.ping();
    this.retry_loading = false;
    if (this.internet !== 'online') return;
    this.load();
    const app = build.partner_meta?.partner_id ? 'App' : 'Qevo';
    void this.toasts.bottomToast_Short(this.translate.instant('RemotePage.backOnline', { app }));
  }

  protected async goToNotifications() {
    await this.navigation.open('NotificationDispPage');
    this.num_of_notifications = 0;
  }

  protected goToCustomRemote() {
    const { data: list, custom_remote_id: remote_id } = this;
    if (this.custom_remote_name === 'exists')
      void this.navigation.push('CustomRemotePage', { remote_id, list });
    else void this.navigation.push('RemotesListPage', { list, home_id: this.local.getCurrentHome() });
  }

  protected async goToRemote(appliance: IrAppliance, position?: number) {
    const next = await this.opening.open(appliance, this.dev_avail, this.internet, position);
    if (next === 'reload') this.doRefresh();
    else if (next === 'paired') this.load(appliance._id);
  }

  protected goToCreateRemote() {
    const home = this.local.getCurrentHome();
    if (home) this.newRemote.start(home, true);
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

  /** Reads the home's remotes and asks their blasters whether they are there. */
  private load(toOpen?: string) {
    this.custom_remote_name = '';
    this.internet = this.local.getInternetStatus();
    if (this.internet === 'online')
      this.dataService.getUnseenNotifications((count) => (this.num_of_notifications = count));
    const home = this.local.getCurrentHome();
    if (!home) return;
    this.wait = true;
    this.isFailed = false;
    this.dataService.getIrAppliances(
      home,
      (reply) => {
        this.wait = false;
        this.handleIrAppliancesResponse(reply);
        const appliance = toOpen && findAppliance(this.data, toOpen);
        if (appliance) void this.goToRemote(appliance);
      },
      () => {
        this.wait = false;
        this.isFailed = true;
      },
      !this.data.length,
    );
    this.dataService.getCustomRemote(home, (remotes) => {
      const [remote] = remotes as { _id: string }[];
      this.custom_remote_name = remote ? 'exists' : -1;
      this.custom_remote_id = remote?._id;
    });
  }

  private handleIrAppliancesResponse({ appliances, devices = {} }: IrAppliances) {
    this.data = appliances;
    this.opening.know(appliances, devices);
    const rooms = this.platform.isIos ? [] : roomsOf(appliances);
    this.myrooms = [{ _id: ALL, name: this.translate.instant('RemotePage.all') }, ...rooms];
    this.filtered_data = [
      appliances,
      ...rooms.map(({ _id }) => appliances.filter(({ room_id }) => room_id?._id === _id)),
    ];
    const used = appliances.map((appliance) => blasterOf(appliance)?.qd_id);
    for (const device of new Set(used)) if (device) void this.probe(device, devices[device]);
    for (const device of new Set([...Object.keys(devices), ...used]))
      if (device) this.contact.ping(device, devices[device]);
  }

  private async probe(device: string, record: FactoryDeviceInfo | undefined): Promise<void> {
    const reach = (this.dev_avail[device] ??= { on_available: this.contact.isOnline(device) });
    reach.off_available = await this.contact.answersOnLan(device, record);
  }

  private readonly mqttHandler = ({ device_id, status }: DeviceMessage) => {
    if (device_id) (this.dev_avail[device_id] ??= {}).on_available = status === 1 || status === 3;
  };
}
