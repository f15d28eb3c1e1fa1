import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { curtainsOf } from '../../../model/curtains';
import type { Curtain } from '../../../model/curtains';
import { Connectivity } from '../../../model/device';
import type {
  DeviceMessage,
  DeviceReachability,
  GroupControlRecord,
  RoomDevice,
  RoomSwitches,
  SwitchAppliance,
} from '../../../model/device';
import { isShown } from '../../../model/home-devices';
import { deviceTiles } from '../../../model/device-tiles';
import type { RoomDeviceTile } from '../../../model/device-tiles';
import { RoomReadings } from '../../../model/room-readings';
import { orderChannels } from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { GSM_DEVICE_HEALTH } from '../../../model/tables/appliances';
import { EventsService } from '../../../services/events.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';
import type { OpenedRoom } from './opened-room';

/** The devices of one room: their channels, whether they can be reached, and what they do right now. */
@Injectable()
export class RoomDevices {
  private readonly events = inject(EventsService);
  private readonly live = inject(LiveDevices);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  data: SwitchChannel[] = [];
  devicesInfo: Record<string, RoomDevice> = {};
  all_curtains: Curtain[] = [];
  groups: GroupControlRecord[] = [];
  /** Everything that has neither channels nor curtains, in the order of the page. */
  tiles: RoomDeviceTile[] = [];
  /** The devices measure what they use; unknown until the backend has told. */
  power_flag?: boolean;
  /** Whether each device can be reached, by its hardware id. */
  readonly sboards1: Record<string, DeviceReachability> = this.live.dev_avail;
  readonly readings = new RoomReadings();
  /** What the opener told of the room. */
  readonly opened = inject(NavigationService).given<OpenedRoom>();
  /** As it was when the page opened: what is shown doesn't change under the user's finger. */
  readonly phone_online = this.local.getInternetStatus() === 'online';
  /** The page is shown. */
  isListening = false;
  refreshing = false;

  take(answer: RoomSwitches, isStored: boolean) {
    const { switchAppliances, devicesInfo = {}, groups } = answer;
    this.devicesInfo = devicesInfo;
    this.live.meet(devicesInfo);
    if (groups?.length) this.groups = groups;
    if (!isStored) this.power_flag = !!answer.power_flag;
    // A stored copy never takes away what is shown already.
    if (!isStored || this.data.length < switchAppliances.length)
      this.takeChannels(switchAppliances.filter(isShown), isStored);
    this.all_curtains = curtainsOf(this.data, devicesInfo, this.all_curtains);
    // It may have moved while nobody looked, and can't be asked now.
    for (const curtain of this.all_curtains) {
      const pos = this.local.getCurtainPosition(curtain.device_id);
      if (pos !== undefined && pos !== curtain.reported) curtain.pos_value = curtain.reported = pos;
    }
    this.tiles = deviceTiles(devicesInfo, this.groups, this.phone_online);
  }

  private takeChannels(switchAppliances: SwitchAppliance[], isStored: boolean) {
    const ordered = orderChannels(switchAppliances);
    // The backend's answer is stored after this, and a store keeps no order: next time no tile jumps under a thumb.
    if (!isStored) ordered.forEach((channel, place) => (channel.switch_index = place));
    this.data = ordered.map((fresh) => this.live.takeChannel(fresh, isStored));
  }

  listen() {
    this.isListening = true;
    this.events.subscribe('_mqt', this.hear);
  }

  stopListening() {
    this.isListening = false;
    this.events.unsubscribe('_mqt', this.hear);
  }

  /** A user who asks for it wants to hear from the devices themselves, and sees that they are being asked. */
  refresh(isAsked = false) {
    this.ping(isAsked);
    this.refreshing = true;
    setTimeout(() => (this.refreshing = false), 1500);
    if (isAsked) void this.toasts.bottomToast_Short(this.translate.instant('common.refreshing'));
  }

  /** Asks every device once how it is. */
  ping(force = false) {
    const switched = new Set(this.data.map(({ device_id }) => device_id));
    for (const device_id of new Set([...switched, ...Object.keys(this.devicesInfo)])) {
      const isSpokenFor = !switched.has(device_id) && this.devicesInfo[device_id].gateway_qd_id;
      if (!this.isInMesh(device_id) && !isSpokenFor) this.live.ask(device_id, { force });
    }
    this.live.askMesh(this.data.filter(({ device_id }) => this.isInMesh(device_id)));
  }

  isInMesh = (device_id: string) => this.devicesInfo[device_id]?.connectivity_type === Connectivity.BLE_MESH;

  /** What else the room shows of its devices. */
  private readonly hear = ({ device_id, data }: DeviceMessage) => {
    const device = this.devicesInfo[device_id];
    if (!device || !data) return;
    if (data.curt?.pos !== undefined) {
      for (const curtain of this.all_curtains)
        if (curtain.device_id === device_id) curtain.pos_value = curtain.reported = data.curt.pos;
    }
    const health = Number(data.other?.['health']);
    if (GSM_DEVICE_HEALTH[health]) device.health = health;
    this.readings.hear(device_id, data);
  };
}
