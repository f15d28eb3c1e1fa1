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
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { caretDown } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { withChanges } from '../../../model/changes';
import type { HomeDevices } from '../../../model/device';
import { serverId } from '../../../model/ids';
import { blasterOf, blastersFor, groupsOf } from '../../../model/ir-appliances';
import type { DeviceGroup, IrAppliance } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { reading, renewOnReturn } from '../../../services/data/reading';
import { EventsService } from '../../../services/events.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { roomsOfHome } from '../../../shared/rooms-of-home';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { StoredRemote } from '../shared/stored-remote.service';

const fieldsOf = (appliance: IrAppliance) => ({
  name: appliance.name,
  room_id: appliance.room_id?._id,
  paired_ud: blasterOf(appliance)?._id,
});

/** Renames a remote, moves it, or lets another device speak to its appliance. */
@Component({
  selector: 'page-edit-ir-app',
  templateUrl: './edit-ir-app.page.html',
  styles: '.chosen { color: var(--accent); }',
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
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class EditIrAppPage {
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly stored = inject(StoredRemote);

  readonly given = this.navigation.given<{ appliance: IrAppliance; home_id?: string }>();
  protected name = this.given.appliance.name;
  protected room = this.given.appliance.room_id?._id;
  protected blaster = blasterOf(this.given.appliance);
  protected isChanged = false;
  protected readonly rooms = roomsOfHome();
  protected readonly groups = reading<DeviceGroup[]>((ok, err, options) => {
    const take = (reply: HomeDevices) => ok(groupsOf(reply));
    this.data.getSboards(this.given.home_id, 'room,swappliance,qevodevice', take, err, {
      ...options,
      loader: false,
    });
  });
  protected readonly saving = new Sending();

  constructor() {
    addIcons({ 'caret-down': caretDown });
    renewOnReturn(this.groups);
  }

  protected async openDeviceList() {
    const groups = blastersFor(this.groups.value!, this.room);
    const blaster = await this.navigation.open('DeviceListPage', {
      data: groups.length ? groups : undefined,
      current: this.blaster?._id,
    });
    if (!blaster) return;
    this.blaster = blaster;
    this.isChanged = true;
  }

  protected updateIrApp() {
    return this.saving.run(async () => {
      const { appliance, home_id } = this.given;
      const now = await this.stored.read(appliance._id, home_id);
      if (!now) return;
      const { name, room: room_id, blaster } = this;
      const edited = { name, room_id, paired_ud: blaster?._id };
      const fields = withChanges(fieldsOf(now), fieldsOf(appliance), edited);
      if ((await this.data.ask.postEditIrApp({ id: serverId(appliance), ...fields })) === undefined) return;
      // The list and the details hold the same record.
      Object.assign(appliance, now, { name: fields.name });
      if (fields.room_id) appliance.room_id = { _id: fields.room_id, name: this.nameOf(fields.room_id) };
      if (blaster && blaster._id === fields.paired_ud) {
        const { _id, device_name, qd_id } = blaster;
        appliance.paired_ud = { _id, device_name, qd_id };
      }
      this.events.publish('remote_changed', serverId(appliance), appliance);
      await this.screen.close();
    });
  }

  private nameOf(room: string): string {
    const { room_id } = this.given.appliance;
    if (room_id?._id === room) return room_id.name;
    const named = this.groups.value?.find((group) => group.room_id === room)?.room_name;
    return named ?? this.rooms.value?.find(({ _id }) => _id === room)?.name ?? '';
  }
}
