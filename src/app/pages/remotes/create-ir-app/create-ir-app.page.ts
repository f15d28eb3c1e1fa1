import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { HomeDevices, UserDevice } from '../../../model/device';
import { REMOTE_TYPES, blastersFor, groupsOf, recordsByDevice } from '../../../model/ir-appliances';
import type { DeviceGroup } from '../../../model/ir-appliances';
import { isEmpty } from '../../../model/lists';
import { DataService } from '../../../services/data/data.service';
import { reading, renewOnReturn } from '../../../services/data/reading';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { roomsOfHome } from '../../../shared/rooms-of-home';
import { BlasterContact } from '../blasters/blaster-contact.service';

interface State {
  home_id?: string;
  items?: DeviceGroup[];
  /** The remote is set up within the Remotes tab, not within the settings. */
  remotes_tab?: boolean;
}

/** The first steps to a new remote: what it is for, where that stands and which device speaks to it. */
@Component({
  selector: 'page-create-ir-app',
  templateUrl: './create-ir-app.page.html',
  styleUrl: './create-ir-app.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
  providers: [BlasterContact],
})
export default class CreateIrAppPage implements ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('CreateIrAppPage');
  private readonly screen = thisScreen();
  protected readonly contact = inject(BlasterContact);

  readonly given = this.navigation.given<State>();
  protected readonly types = REMOTE_TYPES;
  protected step: 1 | 2 = 1;
  protected type = '';
  protected room?: string;
  protected blaster?: UserDevice;
  protected name = '';

  protected readonly rooms = roomsOfHome();
  /** As the opener has read them, until the user comes back to the page. */
  private readonly groups = reading<DeviceGroup[]>((ok, err, options) => {
    const { items, home_id } = this.given;
    if (!options) return ok(items ?? []);
    const take = (reply: HomeDevices) => ok(groupsOf(reply));
    return this.data.getSboards(home_id, 'room,swappliance,qevodevice', take, err, options);
  });

  constructor() {
    renewOnReturn(this.groups);
  }

  ionViewWillLeave() {
    this.contact.stop();
  }

  protected chooseRoom(room: string) {
    if (room === this.room) return;
    this.contact.stop();
    this.room = room;
    this.blaster = undefined;
  }

  protected async openDeviceList() {
    const groups = blastersFor(this.groups.value ?? [], this.room);
    const blaster = await this.navigation.open('DeviceListPage', {
      data: groups.length ? groups : undefined,
      current: this.blaster?._id,
    });
    if (!blaster) return;
    this.contact.stop();
    this.blaster = blaster;
  }

  protected async addRoom() {
    const answer = await this.alerts.ask({
      title: 'CreateIrAppPage.addRoom',
      message: 'CreateIrAppPage.enterRoom',
      fields: [{ name: 'room', placeholder: this.text('roomName') }],
      ok: 'common.add',
    });
    if (answer) await this.createRoom(answer['room']);
  }

  protected async next(): Promise<void> {
    const { blaster, name, room, type } = this;
    if (!blaster?.qd_id || [name, room, type].some(isEmpty))
      return this.alerts.tell('CreateIrAppPage.fill', 'CreateIrAppPage.fillText');
    const { home_id, remotes_tab } = this.given;
    const records = recordsByDevice(this.groups.value ?? []);
    const outcome = await this.contact.test(blaster, records[blaster.qd_id]);
    if (outcome === 'silent') {
      const values = { device: blaster.device_name };
      void this.alerts.tell('CreateIrAppPage.unable', 'CreateIrAppPage.makeSure', values);
    } else if (outcome === 'alive' && this.screen.isShown) {
      void this.navigation.push(remotes_tab ? 'ConfigureRemotePage_X' : 'ConfigureRemotePage', {
        name,
        room_id: room,
        ud: blaster._id,
        device: blaster.qd_id,
        home_id,
        type,
        mode: 'create',
        remotes_tab,
        wizard: this.screen,
      });
    }
  }

  private async createRoom(name: string): Promise<void> {
    if (!name) return void this.toasts.bottomToast_Short(this.text('invalidRoom'));
    const { home_id } = this.given;
    const made = await this.data.ask.postCreateRoom({
      name,
      home: home_id,
      _id: home_id,
      room_type: 'bedroom',
    });
    if (!made) return;
    void this.toasts.bottomToast_Short(this.text('roomAdded'));
    this.rooms.value?.push(made.room);
    this.room = made.room._id;
  }
}
