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
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceTypeRecord, UserDevice } from '../../../model/device';
import type { RoomRecord } from '../../../model/home';
import { DataService } from '../../../services/data/data.service';
import { ToastService } from '../../../services/ui/toast.service';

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
  styleUrl: '../shared/form.css',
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
    TranslatePipe,
  ],
})
export class SwitchBoardEditPage implements OnInit {
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) editSwitchboard!: UserDevice;
  /** The id of the device's registration. */
  @Input({ required: true }) switchBoardId!: string;
  @Input({ required: true }) homeId!: string;
  @Input() room_id?: string | null;

  protected readonly NONE = NONE;
  protected name = '';
  protected room = NONE;
  protected model?: DeviceTypeRecord;
  protected rooms: RoomRecord[] = [];
  protected isChanged = false;
  private isMoved = false;

  ngOnInit() {
    const { device_name, device_type } = this.editSwitchboard;
    this.name = device_name;
    this.room = this.room_id ?? NONE;
    this.data.getADevType(device_type, ([model]) => (this.model = model));
    this.data.getHomesRooms(this.homeId, ({ rooms }) => (this.rooms = rooms));
  }

  protected move(room: string) {
    this.room = room;
    this.isChanged = this.isMoved = true;
  }

  protected updateSwitchBoard() {
    const { name, room, rooms, model } = this;
    // Of a model that isn't known only a new room says that it can have one.
    const hasRoom = model ? model.room_not_valid !== 1 : this.isMoved;
    const room_id = room === NONE ? null : room;
    this.data.postEditSwitchBoard(
      { id: this.switchBoardId, device_name: name, ...(hasRoom && { room_id }) },
      () => {
        const edited: EditedDevice = {
          name,
          room_name: (hasRoom && rooms.find(({ _id }) => _id === room_id)?.name) || '',
          ...(hasRoom && { roomId: room_id }),
        };
        void this.navigation.close(edited);
        void this.toasts.bottomToast_Short(this.translate.instant('SwitchBoardEditPage.edited'));
      },
    );
  }
}
