import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { caretDown } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { RoomRecord } from '../../../model/home';
import { serverId } from '../../../model/ids';
import { blasterOf, blastersFor, groupsOf } from '../../../model/ir-appliances';
import type { Blaster, DeviceGroup, IrAppliance } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';

/** Renames a remote, moves it, or lets another device speak to its appliance. */
@Component({
  selector: 'page-edit-ir-app',
  templateUrl: './edit-ir-app.page.html',
  styleUrl: '../blasters/forms.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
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
export class EditIrAppPage implements ViewWillEnter {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);

  private readonly state = this.navigation.state<{ appliance: IrAppliance; home_id: string }>();
  protected name = this.state.appliance?.name ?? '';
  protected room = this.state.appliance?.room_id?._id;
  protected blaster: Blaster | undefined = this.state.appliance && blasterOf(this.state.appliance);
  protected isChanged = false;
  protected rooms: RoomRecord[] = [];
  private groups: DeviceGroup[] = [];

  constructor() {
    addIcons({ 'caret-down': caretDown });
    if (!this.state.appliance) return;
    const home = this.local.getCurrentHome();
    this.data.getUserRooms(
      (homes) => (this.rooms = homes.find(({ home_id }) => home_id === home)?.rooms ?? []),
    );
    this.data.getSboards(
      this.state.home_id,
      'room,swappliance,qevodevice',
      (reply) => (this.groups = groupsOf(reply)),
      undefined,
      { loader: false },
    );
  }

  ionViewWillEnter() {
    // After a reload nothing is known of the appliance any more.
    if (!this.state.appliance) void this.navigation.navigateRoot('DisplayIrAppsPage');
  }

  protected async openDeviceList() {
    const blaster = await this.navigation.open<Blaster | 0>('DeviceListPage', {
      data: blastersFor(this.groups, this.room),
      current: this.blaster?._id,
    });
    if (!blaster) return;
    this.blaster = blaster;
    this.isChanged = true;
  }

  protected updateIrApp() {
    const { name, room: room_id, blaster } = this;
    const appliance = this.state.appliance!;
    const change = { id: serverId(appliance), name, room_id, paired_ud: blaster?._id };
    this.data.postEditIrApp(change, () => {
      // The list and the details hold the same record.
      appliance.name = name;
      if (room_id) appliance.room_id = { _id: room_id, name: this.nameOf(room_id) };
      if (blaster) {
        const { _id, device_name, qd_id } = blaster;
        appliance.paired_ud = { _id, device_name, qd_id };
      }
      void this.navigation.pop();
    });
  }

  private nameOf(room: string): string {
    const { room_id } = this.state.appliance!;
    if (room_id?._id === room) return room_id.name;
    const named = this.groups.find((group) => group.room_id === room)?.room_name;
    return named ?? this.rooms.find(({ _id }) => _id === room)?.name ?? '';
  }
}
