import { Component, ViewChild, inject } from '@angular/core';
import {
  IonBackButton,
  IonButton,
  IonButtons,
  IonContent,
  IonHeader,
  IonIcon,
  IonSearchbar,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
import type { SearchbarCustomEvent, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { close, cubeOutline, refreshOutline, reorderThreeOutline, searchOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { sorter } from '../../../model/lists';
import type { SwitchChannel } from '../../../model/switch-channel';
import { getPageTheme } from '../../../model/theme';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { SwitchComponent } from '../../../shared/switch-tile/switch.component';
import { RoomCommands } from './room-commands';
import { RoomDevices } from './room-devices';
import { RoomSummaryComponent } from './room-summary.component';

/** What the opener tells of the room. */
interface OpenedRoom {
  room_id: string;
  room_name: string;
  mesh_gateways: { qd_id: string }[];
}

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
    RoomSummaryComponent,
    SwitchComponent,
    TranslatePipe,
  ],
  providers: [RoomCommands, RoomDevices],
})
export class SwitchesInRoomPage implements ViewWillEnter, ViewWillLeave {
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  protected readonly commands = inject(RoomCommands);
  protected readonly navigation = inject(NavigationService);
  protected readonly room = inject(RoomDevices);

  protected readonly theme = getPageTheme('SWITCHES');
  /** As it was when the page opened: what is shown doesn't change under the user's finger. */
  protected readonly phone_online = this.local.getInternetStatus() === 'online';
  protected readonly opened = this.navigation.state<OpenedRoom>();
  protected user_prefs = this.local.getUserPrefs();
  protected isLoaded = false;
  protected showSearch = false;
  /** The channels found, while something is searched for. */
  protected found?: SwitchChannel[];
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
    for (const { qd_id } of this.opened.mesh_gateways ?? []) this.room.gateways.add(qd_id);
    if (this.opened.room_id) this.load(this.opened.room_id);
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
    this.found = text.trim()
      ? this.room.data.filter(({ name, switch_type }) => switch_type && name?.toLowerCase().includes(text))
      : undefined;
  }

  protected closeSearch() {
    this.showSearch = false;
    this.found = undefined;
  }

  protected goToStats(channel: SwitchChannel) {
    const { sboards1, devicesInfo } = this.room;
    const { room_name, room_id } = this.opened;
    void this.navigation.push('SwitchStatsPage', {
      switch: channel,
      sboards1,
      devicesInfo,
      room_name,
      room_id,
    });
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
      this.phone_online,
    );
  }
}
