import { Component, ViewChild, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { SearchbarCustomEvent, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { close, cubeOutline, refreshOutline, reorderThreeOutline, searchOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { Curtain } from '../../../model/curtains';
import type { DeviceTile } from '../../../model/device-tiles';
import { sorter } from '../../../model/lists';
import type { SwitchChannel } from '../../../model/switch-channel';
import { sectionsByRoom } from '../../../model/switch-groups';
import { getPageTheme } from '../../../model/theme';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { SwitchComponent } from '../../../shared/switch-tile/switch.component';
import { CurtainComponent } from './curtain-tile/curtain.component';
import { DeviceComponent } from './device-tile/device.component';
import { RoomCommands } from './room-commands';
import { RoomDevices } from './room-devices';
import { RoomEnergyComponent } from './room-energy.component';
import { RoomScreens } from './room-screens';
import { RoomSummaryComponent } from './room-summary.component';

/** Everything in one room that can be switched or read. */
@Component({
  selector: 'page-switches-in-room',
  templateUrl: './switches-in-room.page.html',
  styleUrl: './switches-in-room.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    CurtainComponent,
    DeviceComponent,
    RoomEnergyComponent,
    RoomSummaryComponent,
    SwitchComponent,
    TranslatePipe,
  ],
  providers: [RoomCommands, RoomDevices, RoomScreens],
})
export class SwitchesInRoomPage implements ViewWillEnter, ViewWillLeave {
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  protected readonly commands = inject(RoomCommands);
  protected readonly navigation = inject(NavigationService);
  protected readonly room = inject(RoomDevices);
  protected readonly screens = inject(RoomScreens);
  private readonly translate = inject(TranslateService);

  protected readonly theme = getPageTheme('SWITCHES');
  /** The switches of the home, for those who work with groups. */
  protected readonly switch_apps = sectionsByRoom(
    this.room.opened.switch_apps ?? [],
    this.translate.instant('SwitchesInRoomPage.otherDevices'),
  );
  protected user_prefs = this.local.getUserPrefs();
  protected isLoaded = false;
  protected showSearch = false;
  /** What was found, while something is searched for. */
  protected found?: { data: SwitchChannel[]; curtains: Curtain[]; tiles: DeviceTile[] };
  private wasLeft = false;

  /** Who opens the search wants to type. */
  @ViewChild(IonSearchbar) protected set searchField(field: IonSearchbar | undefined) {
    void field?.getInputElement().then((input) => input.focus());
  }

  constructor() {
    addIcons({
      close,
      'cube-outline': cubeOutline,
      'refresh-outline': refreshOutline,
      'reorder-three-outline': reorderThreeOutline,
      'search-outline': searchOutline,
    });
    if (this.room.opened.room_id) this.load(this.room.opened.room_id);
  }

  ionViewWillEnter() {
    this.user_prefs = this.local.getUserPrefs();
    this.room.listen();
    if (this.wasLeft) this.room.refresh();
  }

  ionViewWillLeave() {
    this.wasLeft = true;
    this.room.stopListening();
  }

  protected filterItems({ detail }: SearchbarCustomEvent) {
    const text = (detail.value ?? '').toLowerCase();
    const fits = (name: string | undefined) => !!name?.toLowerCase().includes(text);
    const { all_curtains, data, tiles } = this.room;
    this.found = text.trim()
      ? {
          data: data.filter(({ name, switch_type }) => switch_type && fits(name)),
          curtains: all_curtains.filter(({ device_name }) => fits(device_name)),
          tiles: [
            ...tiles.filter(({ deviceType, name }) => deviceType === 'CONTACT_DETECTOR' && fits(name)),
            ...tiles.filter(({ deviceType }) => deviceType === 'GROUP'),
          ],
        }
      : undefined;
  }

  protected closeSearch() {
    this.showSearch = false;
    this.found = undefined;
  }

  protected async reorderList() {
    const list = await this.navigation.open<SwitchChannel[]>('SwtichesReorderListPage', {
      title: 'Reorder Switches',
      details: this.room.data,
    });
    this.room.data = sorter(list ?? this.room.data, 'switch_index');
  }

  private load(room: string) {
    this.backend.getSwitchesInRoom(
      room,
      (answer, source) => {
        this.room.take(answer, source !== 'server');
        this.room.ping();
        this.isLoaded = true;
        this.closeSearch();
      },
      () => (this.isLoaded = true),
      this.room.phone_online,
    );
  }
}
