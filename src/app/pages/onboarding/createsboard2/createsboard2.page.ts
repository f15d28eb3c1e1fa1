import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import {
  ActionSheetController,
  IonButton,
  IonCheckbox,
  IonContent,
  IonFooter,
  IonIcon,
  IonInput,
  IonSelect,
  IonSelectOption,
  IonTextarea,
  IonToolbar,
} from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronDown } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { OpenSteps } from '../../../core/navigation.service';
import type { DeviceTypeRecord } from '../../../model/device';
import { registrationOf } from '../../../model/device-setup';
import type { DeviceRegistration, ShownChannel } from '../../../model/device-setup';
import type { RoomRecord } from '../../../model/home';
import { NUM_WORDS } from '../../../model/tables/common';
import { QR_DOORBELLS, THIRD_PARTY_DEVICE_TYPES } from '../../../model/tables/device-types';
import { QR_USECASES } from '../../../model/tables/qr-tags';
import { validateNameForAlphaSpaces } from '../../../model/texts';
import { DataService } from '../../../services/data/data.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

/** A device that gets its name and its room here. */
export interface NewDevice {
  device_id: string;
  device_Type: DeviceTypeRecord;
  device_name: string;
  roomId?: string;
  room_name?: string;
  /** Of a device that an earlier step has registered already. */
  UDid?: string;
}

/** The last step of adding a device, or several found together: a name, a room, and the registration. */
@Component({
  selector: 'page-createsboard2',
  templateUrl: './createsboard2.page.html',
  styleUrl: './createsboard2.page.css',
  imports: [
    FormsModule,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonTextarea,
    IonToolbar,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export class Createsboard2Page implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);
  private readonly sheets = inject(ActionSheetController);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  @Input() create_device_payload?: DeviceRegistration;
  @Input() type_details?: DeviceTypeRecord;
  @Input({ required: true }) homeId!: string;
  @Input() device_name?: string;
  @Input() step_no?: number;
  @Input() can_go_back = false;
  @Input() flash_mode = false;
  @Input() flash_configured_devices: NewDevice[] = [];
  @Input() PROCESS_MODALS?: OpenSteps;

  protected devices: NewDevice[] = [];
  protected hiddenSwitches: ShownChannel[] = [];
  protected readonly usecases = QR_USECASES;
  protected usecase = QR_USECASES[0];
  protected extra: Record<string, string> = {};
  protected readonly countOf = (length: number, most: number) => `${length}/${most}`;
  private rooms: RoomRecord[] = [];
  private hasNoRooms = false;

  constructor() {
    addIcons({ chevronDown });
  }

  ngOnInit() {
    // The phone is back in its own network.
    this.local.setShouldNotShowDeviceOfflinePage(false);
    const { create_device_payload: payload, type_details: device_Type, device_name = '' } = this;
    if (this.flash_mode) this.devices = this.flash_configured_devices;
    else this.devices = [{ device_id: payload!.device, device_Type: device_Type!, device_name }];
    if (device_Type?.select_switches_after_config === 1)
      this.hiddenSwitches = (device_Type.switch_struct ?? []).map((name, at) => ({
        name,
        switch_struct: `Switch ${NUM_WORDS[at + 1]} (${name})`,
        show: true,
      }));
    this.data.getHomesRooms(
      this.homeId,
      ({ rooms }) => {
        this.rooms = rooms;
        this.hasNoRooms = !rooms.length;
      },
      () => (this.hasNoRooms = true),
    );
  }

  protected get isTag() {
    return !this.flash_mode && !!QR_DOORBELLS[this.type_details!.identifier];
  }

  protected get isComplete() {
    return this.devices.every((device) => device.device_name && !this.lacksRoom(device));
  }

  private lacksRoom = ({ device_Type, roomId }: NewDevice) => !!device_Type.is_stable && !roomId;

  protected goBack() {
    void this.navigation.close(0);
  }

  /** Ends the whole set-up. The list of devices is read again where it was opened. */
  protected async leave(): Promise<void> {
    if (this.PROCESS_MODALS) await this.navigation.closeSteps(this.PROCESS_MODALS, 'REFRESH');
    else await this.navigation.close(0);
  }

  // Rooms

  protected async openRoomList(device: NewDevice) {
    const addRoom = () => void this.addNewRoom(device);
    if (this.hasNoRooms)
      return void this.alerts.showConfirm(
        this.text('noRooms'),
        this.text('assignDevice'),
        this.common('cancel'),
        this.text('addRoom'),
        () => undefined,
        addRoom,
      );
    const sheet = await this.sheets.create({
      header: this.text('assign'),
      buttons: [
        ...this.rooms.map((room) => ({ text: room.name, handler: () => this.roomSelected(device, room) })),
        { text: this.text('addNewRoom'), role: 'destructive', handler: addRoom },
        { text: this.common('cancel'), role: 'cancel' },
      ],
    });
    await sheet.present();
  }

  private roomSelected(device: NewDevice, { _id, name }: RoomRecord) {
    device.roomId = _id;
    device.room_name = name;
  }

  private addNewRoom(device: NewDevice) {
    return this.alerts.showPrompt(
      this.text('addRoom'),
      this.text('roomName'),
      [{ name: 'name', placeholder: this.text('roomNameField') }],
      this.common('cancel'),
      () => undefined,
      this.common('add'),
      ({ name }) => name && this.createRoom(device, name),
    );
  }

  private createRoom(device: NewDevice, name: string) {
    if (!validateNameForAlphaSpaces(name))
      return void this.toasts.bottomToast_Long(`${this.text('invalidName')} ${this.text('noSpecial')}`);
    const body = { name, home: this.homeId, _id: this.homeId, room_type: 'bedroom' };
    this.data.postCreateRoom(body, ({ room }) => {
      void this.toasts.bottomToast_Short(this.text('added'));
      this.rooms = [...this.rooms, room];
      this.hasNoRooms = false;
      this.roomSelected(device, room);
    });
  }

  // Registration

  protected createDeviceOnServer() {
    const [device] = this.devices;
    const tag = { usecase: this.usecase.id, ...this.extraOf() };
    const body = {
      ...this.bodyOf(device),
      qevo_device_id: '',
      ...registrationOf(this.create_device_payload!),
      ...(this.hiddenSwitches.length && { switches_after_config: this.hiddenSwitches }),
      ...(this.isTag && { meta: { qr_meta: tag } }),
    };
    this.data.postCreateSboard(body, async () => {
      this.subscribe(device);
      await this.leave();
      void this.alerts.showAlert(this.common('success'), this.text('deviceText'));
    });
  }

  /** Only what the chosen use asks for and the user filled in. */
  private extraOf() {
    const fields = (this.usecase.extra_data ?? []).filter(({ id }) => this.extra[id]);
    return Object.fromEntries(fields.map(({ id }) => [id, this.extra[id]]));
  }

  private bodyOf({ device_id, device_Type, device_name, roomId }: NewDevice) {
    return {
      device: device_id,
      room: roomId ?? null,
      home: this.homeId,
      device_type: device_Type.identifier,
      name: device_name,
      s_type: 'ir',
    };
  }

  protected async validateFlashDevices() {
    const roomless = this.devices.find(this.lacksRoom);
    if (roomless) return this.demand('roomRequired', roomless);
    const nameless = this.devices.find(({ device_name }) => !device_name);
    if (nameless) return this.demand('nameRequired', nameless);
    try {
      await Promise.all(this.devices.map((device) => this.register(device)));
    } catch {
      // Told where the request was made; what the user entered stays for another try.
      return;
    }
    await this.leave();
  }

  private demand(what: 'roomRequired' | 'nameRequired', { device_Type, device_id }: NewDevice) {
    const tail = `, ${device_Type.alias_name} (${device_id})`;
    void this.alerts.showAlert(this.text(what), this.text(`${what}Desc`) + tail);
  }

  private register(device: NewDevice): Promise<unknown> {
    const { UDid, device_Type, device_name, roomId } = device;
    if (device_Type.third_party_device_type === THIRD_PARTY_DEVICE_TYPES.Ty) {
      const body = { id: UDid, device_name, room_id: roomId ?? null };
      return new Promise((ok, err) => this.data.postEditSwitchBoard(body, ok, err));
    }
    return new Promise<unknown>((ok, err) => this.data.postCreateSboard(this.bodyOf(device), ok, err)).then(
      () => this.subscribe(device),
    );
  }

  /** From now on the app hears the device. */
  private subscribe({ device_id: qd_id, device_Type: { subscription_topic, publish_topic } }: NewDevice) {
    this.mqtt.subscribeDevicesForStatus(qd_id);
    const topics = subscription_topic?.split(',') ?? [];
    if (topics[0]) for (const topic of topics) this.mqtt.subscribeMqttExtra({ qd_id }, topic);
    if (publish_topic) this.mqtt.savePubTopics({ qd_id }, publish_topic);
  }

  private text = (key: string): string => this.translate.instant(`Createsboard2Page.${key}`);
  private common = (key: string): string => this.translate.instant(`common.${key}`);
}
