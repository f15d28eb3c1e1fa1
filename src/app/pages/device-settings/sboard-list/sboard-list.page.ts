import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, chevronForward, warning, wifi } from 'ionicons/icons';
import { HomeSession } from '../../../core/home-session.service';
import { NavigationService } from '../../../core/navigation.service';
import { Setups } from '../../../core/setups.service';
import type { HomeDevices, UserDevice } from '../../../model/device';
import { sectionsOf } from '../../../model/device-sections';
import type { DeviceSection, NonIotDevice } from '../../../model/device-sections';
import { deviceName } from '../../../model/home-devices';
import type { HomeRecord } from '../../../model/home';
import type { CameraRecord } from '../../../model/ip-cameras';
import { DataService } from '../../../services/data/data.service';
import { reading, renewOnReturn } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { DeviceList } from '../../../shared/device-list.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { DisplayColors } from '../../../shared/switch-tile/display-colors';

/** All devices of the current home by room, to be looked after. */
@Component({
  selector: 'page-sboard-list',
  templateUrl: './sboard-list.page.html',
  styleUrl: './sboard-list.page.css',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SboardListPage {
  private readonly data = inject(DataService);
  private readonly list = inject(DeviceList);
  private readonly local = inject(LocalService);
  private readonly session = inject(HomeSession);
  private readonly setups = inject(Setups);
  protected readonly navigation = inject(NavigationService);

  readonly given = this.navigation.state<{
    home: Partial<HomeRecord>;
    homeName: string;
    /** The room whose devices are shown first. */
    room_id: string;
  }>();
  protected readonly nameOf = deviceName;
  protected readonly isDemo = this.local.isDemoUser();
  protected sections?: DeviceSection[];
  private readonly nonIot: DeviceSection<NonIotDevice> = {
    room_name: inject(TranslateService).instant('SboardListPage.nonIot'),
    devices: [],
    open: false,
  };
  protected areCamerasOpen = true;
  protected colors?: Record<string, string>;
  protected readonly devices = reading<HomeDevices>((ok, err, options) =>
    this.list.read(
      (reply) => {
        this.group(reply);
        ok(reply);
      },
      err,
      options,
    ),
  );
  protected readonly cameras = reading<CameraRecord[]>((ok, err, options) =>
    this.data.getCameras(this.local.getCurrentHome()!, this.local.getUser()?._id, ok, err, options),
  );

  constructor() {
    addIcons({ add, chevronForward, warning, wifi });
    void this.list.kept().then((list) => list && !this.sections && this.group(list));
    void inject(DisplayColors)
      .read()
      .then((colors) => (this.colors = colors));
    this.data.getNonIotDevices((devices) => (this.nonIot.devices = devices));
    renewOnReturn(this.devices, this.cameras);
  }

  /** A home may have nothing but cameras. */
  protected get hasEntries() {
    return !!this.shown && this.shown.length + (this.cameras.value?.length ?? 0) > 0;
  }

  /** Nothing until the devices are known. */
  protected get shown(): DeviceSection<UserDevice | NonIotDevice>[] | undefined {
    return this.sections && [...this.sections, ...(this.nonIot.devices.length ? [this.nonIot] : [])];
  }

  private reload() {
    this.devices.load();
    this.cameras.load();
  }

  protected goToDevice(
    switchboard: UserDevice,
    { room_name, room_id }: Pick<DeviceSection, 'room_name' | 'room_id'>,
  ) {
    void this.navigation.push('SwitchBoardDisplayPage', {
      switchboard,
      homeName: this.homeName,
      homeId: this.homeId,
      roomName: room_name,
      room_id,
      roomData: this.sections!,
    });
  }

  protected goToCam = (cam: CameraRecord) => void this.navigation.push('CameraDetailsPage', { cam });

  protected async addDevice() {
    const inputs = { homeId: this.homeId, roomData: this.sections };
    await this.setups.begin('DeviceCatalogPage', inputs, () => {
      this.reload();
      this.session.refresh();
    });
  }

  protected get homeName() {
    return this.given.homeName ?? this.given.home?.display_name ?? this.session.home_name;
  }

  private get homeId() {
    return this.given.home?._id ?? this.local.getCurrentHome()!;
  }

  private group(list: HomeDevices) {
    if (list.rooms && list.other_devices) this.sections = sectionsOf(list, this.given.room_id, this.sections);
  }
}
