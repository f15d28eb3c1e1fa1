import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceTypeRecord, UserDevice } from '../../../model/device';
import type { RoomRecord } from '../../../model/home';
import { deviceName, factoryRecord } from '../../../model/home-devices';
import { THIRD_PARTY_DEVICE_TYPES } from '../../../model/tables/device-types';
import { DataService } from '../../../services/data/data.service';
import { readingOf } from '../../../services/data/reading';
import { TyService } from '../../../services/links/ty.service';
import { textsOf } from '../../../services/texts';
import { LoaderService } from '../../../services/ui/loader.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';

/** How a device is called and where it stands now; without `roomId` it stayed where it was. */
export interface EditedDevice {
  name: string;
  room_name: string;
  roomId?: string | null;
}

/** Stands for no room: a choice must have a value. */
const NONE = 'None';

/** Gives a device another name or room. */
@Component({
  selector: 'page-switch-board-edit',
  templateUrl: './switch-board-edit.page.html',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class SwitchBoardEditPage implements OnInit {
  private readonly data = inject(DataService);
  private readonly loader = inject(LoaderService);
  private readonly toasts = inject(ToastService);
  private readonly ty = inject(TyService);
  private readonly text = textsOf('SwitchBoardEditPage');
  readonly screen = thisScreen<EditedDevice>();

  @Input({ required: true }) editSwitchboard!: UserDevice;
  /** The id of the device's registration. */
  @Input({ required: true }) switchBoardId!: string;
  @Input({ required: true }) homeId!: string;
  @Input() room_id?: string | null;

  protected readonly NONE = NONE;
  protected name = '';
  protected room = NONE;
  /** The rooms to choose from, and what the device's model says of them. */
  protected readonly choice = readingOf<{ rooms: RoomRecord[]; model?: DeviceTypeRecord }>(async () => {
    const [models, home] = await Promise.all([
      this.data.ask.getADevType(this.editSwitchboard.device_type),
      this.data.ask.getHomesRooms(this.homeId),
    ]);
    return models && home ? { rooms: home.rooms, model: models[0] } : undefined;
  });
  protected isChanged = false;
  protected readonly updating = new Sending();

  ngOnInit() {
    this.name = deviceName(this.editSwitchboard);
    this.room = this.room_id ?? NONE;
  }

  protected update = () => this.updating.run(() => this.updateSwitchBoard());

  private async updateSwitchBoard(): Promise<void> {
    const { room, editSwitchboard, switchBoardId: id } = this;
    const now = await this.data.ask.getUserDeviceRecord(id);
    if (!now) return;
    const name = this.name === deviceName(editSwitchboard) ? deviceName(now) : this.name;
    // Without a room the device stays where it is, wherever another phone has put it.
    const isMoved = room !== (this.room_id ?? NONE);
    const room_id = room === NONE ? null : room;
    if (!(await this.renameAtPartner(name))) return;
    const change = { id, device_name: name, ...(isMoved && { room_id }) };
    if ((await this.data.ask.postEditSwitchBoard(change)) === undefined) return;
    const chosen = this.choice.value?.rooms.find(({ _id }) => _id === room_id);
    await this.screen.close({
      name,
      room_name: (isMoved && chosen?.name) || '',
      ...(isMoved && { roomId: room_id }),
    });
    void this.toasts.bottomToast_Short(this.text('edited'));
  }

  /** A device of the partner cloud has its name there, too. A failure isn't told. */
  private async renameAtPartner(name: string): Promise<boolean> {
    const { meta } = this.editSwitchboard;
    const { third_party_device_type } = factoryRecord(this.editSwitchboard) ?? {};
    if (third_party_device_type !== THIRD_PARTY_DEVICE_TYPES.Ty) return true;
    void this.loader.showLoading();
    return this.ty
      .renameDevice(meta?.ty_dev_id ?? '', name)
      .then(
        () => true,
        () => false,
      )
      .finally(() => this.loader.dismiss());
  }
}
