import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceTypeRecord } from '../../../model/device';
import { registrationOf } from '../../../model/device-setup';
import type { DeviceRegistration, ShownChannel } from '../../../model/device-setup';
import { NUM_WORDS } from '../../../model/tables/common';
import { QR_DOORBELLS, THIRD_PARTY_DEVICE_TYPES } from '../../../model/tables/device-types';
import { QR_USECASES } from '../../../model/tables/qr-tags';
import { DataService } from '../../../services/data/data.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { TyService } from '../../../services/links/ty.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { QrUseComponent } from '../../../shared/qr-use/qr-use.component';
import { RoomChoice } from '../../../shared/room-choice/room-choice.service';
import type { Placeable } from '../../../shared/room-choice/room-choice.service';
import { RoomFieldComponent } from '../../../shared/room-choice/room-field.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

/** A device that gets its name and its room here. */
export interface NewDevice extends Placeable {
  device_id: string;
  device_Type: DeviceTypeRecord;
  device_name: string;
  // Of a device that an earlier step has registered already.
  UDid?: string;
  meta?: { ty_dev_id: string; ty_home_id?: string };
}

/** The last step of adding a device, or several found together: a name, a room, and the registration. */
@Component({
  selector: 'page-createsboard2',
  templateUrl: './createsboard2.page.html',
  styleUrl: './createsboard2.page.css',
  providers: [RoomChoice],
  imports: [
    FormsModule,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonInput,
    IonToolbar,
    QrUseComponent,
    RoomFieldComponent,
    SendsDirective,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export default class Createsboard2Page implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly text = textsOf('Createsboard2Page');
  private readonly ty = inject(TyService);
  protected readonly rooms = inject(RoomChoice);
  readonly screen = thisScreen();

  @Input() create_device_payload?: DeviceRegistration;
  @Input() type_details?: DeviceTypeRecord;
  @Input({ required: true }) homeId!: string;
  @Input() device_name?: string;
  @Input() step_no?: number;
  @Input() can_go_back = false;
  @Input() flash_mode = false;
  @Input() flash_configured_devices: NewDevice[] = [];
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  protected devices: NewDevice[] = [];
  protected hiddenSwitches: ShownChannel[] = [];
  protected usecase = QR_USECASES[0];
  protected extra: Record<string, string> = {};
  protected readonly creating = new Sending();
  /** The device may never be let in: then there must be a way out. */
  protected wasRefused = false;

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
    this.rooms.load(this.homeId);
  }

  protected get isTag() {
    return !this.flash_mode && !!QR_DOORBELLS[this.type_details!.identifier];
  }

  protected get isComplete() {
    return this.devices.every((device) => device.device_name && !this.lacksRoom(device));
  }

  /** Some models have no room, and none is offered for them. */
  private lacksRoom = ({ device_Type: { is_stable, room_not_valid }, roomId }: NewDevice) =>
    !!is_stable && room_not_valid !== 1 && !roomId;

  // Registration

  protected create = () =>
    this.creating.run(async () => {
      await (this.flash_mode ? this.validateFlashDevices() : this.createDeviceOnServer());
      this.wasRefused = true;
    });

  private async createDeviceOnServer(): Promise<void> {
    const [device] = this.devices;
    const tag = { usecase: this.usecase.id, ...this.extraOf() };
    const body = {
      ...this.bodyOf(device),
      qevo_device_id: '',
      ...registrationOf(this.create_device_payload!),
      ...(this.hiddenSwitches.length && { switches_after_config: this.hiddenSwitches }),
      ...(this.isTag && { meta: { qr_meta: tag } }),
    };
    if (!(await this.post(body))) return;
    this.subscribe(device);
    await this.PROCESS_MODALS.leave();
    void this.alerts.tell('common.success', 'Createsboard2Page.deviceText');
  }

  private async post(body: object): Promise<boolean> {
    const made = await this.data.askCreateSboard(body);
    // Refused, it may be there all the same: an earlier answer can have been lost.
    this.PROCESS_MODALS.added();
    return made !== undefined;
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

  private async validateFlashDevices(): Promise<void> {
    const roomless = this.devices.find(this.lacksRoom);
    if (roomless) return this.demand('roomRequired', roomless);
    const nameless = this.devices.find(({ device_name }) => !device_name);
    if (nameless) return this.demand('nameRequired', nameless);
    const done = await Promise.all(this.devices.map((device) => this.register(device)));
    // What the user entered stays for another try.
    if (done.every(Boolean)) await this.PROCESS_MODALS.leave();
  }

  private demand(what: 'roomRequired' | 'nameRequired', { device_Type, device_id }: NewDevice) {
    const tail = `, ${device_Type.alias_name} (${device_id})`;
    void this.alerts.tell(`Createsboard2Page.${what}`, { text: this.text(`${what}Desc`) + tail });
  }

  private async register(device: NewDevice): Promise<boolean> {
    const { UDid, device_Type, device_name, roomId, meta } = device;
    if (device_Type.third_party_device_type === THIRD_PARTY_DEVICE_TYPES.Ty) {
      const body = { id: UDid, device_name, room_id: roomId ?? null };
      if ((await this.data.ask.postEditSwitchBoard(body)) === undefined) return false;
      return this.ty.renameDevice(meta!.ty_dev_id, device_name).then(
        () => true,
        () => false,
      );
    }
    const isMade = await this.post(this.bodyOf(device));
    if (isMade) this.subscribe(device);
    return isMade;
  }

  /** From now on the app hears the device. */
  private subscribe({ device_id: qd_id, device_Type: { subscription_topic, publish_topic } }: NewDevice) {
    this.mqtt.subscribeDevicesForStatus(qd_id);
    const topics = subscription_topic?.split(',') ?? [];
    if (topics[0]) for (const topic of topics) this.mqtt.subscribeMqttExtra({ qd_id }, topic);
    if (publish_topic) this.mqtt.savePubTopics({ qd_id }, publish_topic);
  }
}
