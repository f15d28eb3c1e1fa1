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
import { thisScreen } from '../../../core/this-screen';
import type { Curtain } from '../../../model/curtains';
import type { RoomSwitches } from '../../../model/device';
import type { RoomDeviceTile } from '../../../model/device-tiles';
import type { SwitchChannel } from '../../../model/switch-channel';
import { sectionsByRoom } from '../../../model/switch-groups';
import { getPageTheme } from '../../../model/theme';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { NO_ANSWER } from '../../../services/data/http.service';
import { reading, renewOnReturn } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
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
    ReadStateComponent,
    RoomEnergyComponent,
    RoomSummaryComponent,
    SendsDirective,
    SwitchComponent,
    TranslatePipe,
  ],
  providers: [RoomCommands, RoomDevices, RoomScreens],
})
export default class SwitchesInRoomPage implements ViewWillEnter, ViewWillLeave {
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  protected readonly commands = inject(RoomCommands);
  protected readonly navigation = inject(NavigationService);
  protected readonly room = inject(RoomDevices);
  protected readonly screens = inject(RoomScreens);
  private readonly screen = thisScreen();
  private readonly translate = inject(TranslateService);

  readonly given = this.room.opened;
  protected readonly theme = getPageTheme('SWITCHES');
  /** The switches of the home, for those who work with groups. */
  protected readonly switch_apps = sectionsByRoom(
    this.given.switch_apps,
    this.translate.instant('SwitchesInRoomPage.otherDevices'),
  );
  protected user_prefs = this.local.getUserPrefs();
  protected title = this.given.room_name;
  /** The backend couldn't be read, though what was stored of the room may be shown. */
  protected hasFailed = false;
  protected readonly switches = reading<RoomSwitches>((ok, err, options) =>
    this.backend.getSwitchesInRoom(
      this.given.room_id,
      (answer, source) => {
        // Offline there is nothing stored of a room that was never opened.
        if (!answer.devicesInfo && !answer.switchAppliances?.length) return err(NO_ANSWER);
        if (source === 'server') this.hasFailed = false;
        if (!this.switches?.value) this.closeSearch();
        this.room.take(answer, source !== 'server');
        this.room.ping();
        ok(answer);
      },
      (failure) => {
        this.hasFailed = true;
        err(failure);
        // The room was deleted.
        if (failure?.status === 404) void this.screen.close();
      },
      this.room.phone_online,
      options,
    ),
  );
  protected readonly ordering = new Sending();
  protected showSearch = false;
  /** What was found, while something is searched for. */
  protected found?: { data: SwitchChannel[]; curtains: Curtain[]; tiles: RoomDeviceTile[] };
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
    renewOnReturn(this.switches);
  }

  ionViewWillEnter() {
    this.user_prefs = this.local.getUserPrefs();
    this.room.listen();
    if (this.wasLeft) this.readTitle();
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

  protected refresh() {
    if (this.hasFailed) this.switches.load();
    if (this.switches.value) this.room.refresh(true);
  }

  protected get isEmpty() {
    const { data, tiles } = this.found ?? this.room;
    const curtains = this.found?.curtains ?? this.room.all_curtains;
    return !data.length && !curtains.length && !tiles.length;
  }

  protected closeSearch() {
    this.showSearch = false;
    this.found = undefined;
  }

  /** The list itself is put in order, saved or not. Another phone may have done so since it was read. */
  protected reorderList() {
    return this.ordering.run(async () => {
      const { room_id } = this.given;
      const answer = await answerOf<RoomSwitches>((ok, err) =>
        this.backend.getSwitchesInRoom(room_id, ok, err),
      );
      if (!answer || !this.screen.isShown) return;
      this.room.take(answer, false);
      const details = this.room.data;
      await this.navigation.open('SwtichesReorderListPage', { title: 'Reorder Switches', details });
      this.room.data = details;
    });
  }

  /** The name may have been changed on another screen, or by another member. */
  private readTitle() {
    const { def, room_id } = this.given;
    this.backend.getRooms(def, ([answer]) => {
      const known = answer?.rooms?.find((room) => room.room_id === room_id);
      this.title = known?.room_name ?? this.title;
    });
  }
}
