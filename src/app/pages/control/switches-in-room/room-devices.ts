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
  SwitchReport,
} from '../../../model/device';
import { deviceTiles } from '../../../model/device-tiles';
import type { DeviceTile } from '../../../model/device-tiles';
import { fromDimmVal } from '../../../model/dimmer';
import type { MeshNodeStatus } from '../../../model/mesh';
import { addressBatches, elementAddress } from '../../../model/mesh-channels';
import { RoomReadings } from '../../../model/room-readings';
import {
  applySwitchReport,
  orderChannels,
  takeChannel,
  takeLightReport,
} from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { GSM_DEVICE_HEALTH } from '../../../model/tables/appliances';
import { BLE_MESH_GATEWAYS } from '../../../model/tables/device-types';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { EventsService } from '../../../services/events.service';
import { BLEService } from '../../../services/links/ble.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';
import type { OpenedRoom } from './opened-room';

/** The devices of one room: their channels, whether they can be reached, and what they do right now. */
@Injectable()
export class RoomDevices {
  private readonly ble = inject(BLEService);
  private readonly commands = inject(SwitchCommands);
  private readonly events = inject(EventsService);
  private readonly live = inject(LiveDevices);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  data: SwitchChannel[] = [];
  devicesInfo: Record<string, RoomDevice> = {};
  all_curtains: Curtain[] = [];
  groups: GroupControlRecord[] = [];
  /** Everything that has neither channels nor curtains, in the order of the page. */
  tiles: DeviceTile[] = [];
  /** The devices measure what they use. */
  power_flag = false;
  readonly sboards1: Record<string, DeviceReachability> = {};
  readonly readings = new RoomReadings();
  /** What the opener told of the room. */
  readonly opened = inject(NavigationService).state<OpenedRoom>();
  /** As it was when the page opened: what is shown doesn't change under the user's finger. */
  readonly phone_online = this.local.getInternetStatus() === 'online';
  /** Gateways that may reach the room's mesh devices. */
  readonly gateways = new Set((this.opened.mesh_gateways ?? []).map(({ qd_id }) => qd_id));
  /** Whether the devices' messages are heard. */
  isListening = false;
  refreshing = false;

  take(answer: RoomSwitches, isStored: boolean) {
    const { switchAppliances, devicesInfo = {}, groups } = answer;
    this.devicesInfo = devicesInfo;
    if (groups?.length) this.groups = groups;
    if (!isStored) {
      this.power_flag = !!answer.power_flag;
      this.mqtt.constructMeshAddressesMap(devicesInfo, switchAppliances);
    }
    for (const [qd_id, { device_Type, gateway_qd_id }] of Object.entries(devicesInfo)) {
      if (BLE_MESH_GATEWAYS[device_Type?.identifier ?? '']) this.gateways.add(qd_id);
      if (gateway_qd_id && this.isInMesh(qd_id)) this.gateways.add(gateway_qd_id);
    }
    // A stored copy never takes away what is shown already.
    if (!isStored || this.data.length < switchAppliances.length)
      this.takeChannels(switchAppliances, isStored);
    this.all_curtains = curtainsOf(this.data, devicesInfo, this.all_curtains);
    this.tiles = deviceTiles(devicesInfo, this.groups, this.phone_online);
  }

  private takeChannels(switchAppliances: SwitchAppliance[], isStored: boolean) {
    const ordered = orderChannels(switchAppliances);
    // The backend's answer is stored after this, and a store keeps no order: next time no tile jumps under a thumb.
    if (!isStored) ordered.forEach((channel, place) => (channel.switch_index = place));
    const known = ({ device_id, switch_no }: SwitchAppliance) =>
      this.channelsOf(device_id).find((channel) => channel.switch_no === switch_no);
    this.data = ordered.map((fresh) => takeChannel(fresh, known(fresh)));
    // What the devices have told since counts more.
    for (const device_id in this.devicesInfo)
      applySwitchReport(this.channelsOf(device_id), { relays: this.live.dev_avail[device_id]?.relays });
  }

  listen() {
    this.isListening = true;
    this.events.subscribe('_mqt', this.hearDevice);
    this.events.subscribe(this.ble.MESH_EVT, this.hearMesh);
  }

  stopListening() {
    this.isListening = false;
    this.events.unsubscribe('_mqt', this.hearDevice);
    this.events.unsubscribe(this.ble.MESH_EVT, this.hearMesh);
  }

  /** A user who asks for it wants to hear from the devices themselves, and sees that they are being asked. */
  refresh(isAsked = false) {
    this.ping(isAsked);
    this.refreshing = true;
    setTimeout(() => (this.refreshing = false), 1500);
    if (isAsked) void this.toasts.bottomToast_Short(this.translate.instant('common.refreshing'));
  }

  /** Asks every device once how it is: through the cloud and, where its address is known, on the spot. */
  ping(force = false) {
    const switched = new Set(this.data.map(({ device_id }) => device_id));
    for (const device_id of new Set([...switched, ...Object.keys(this.devicesInfo)])) {
      const isSpokenFor = !switched.has(device_id) && this.devicesInfo[device_id].gateway_qd_id;
      if (!this.isInMesh(device_id) && !isSpokenFor) {
        this.mqtt.unsafePublish(device_id, { force });
        void this.probe(device_id);
      }
      this.reachOf(device_id).on_available = this.mqtt.whatsMyStatus(device_id);
    }
    if (![...switched].some(this.isInMesh)) return;
    this.ble.BLEMeshonoffstatus(this.hearMesh, (error) => console.warn('No states of the mesh', error));
    for (const addresses of addressBatches(this.data)) this.askGateways(addresses);
  }

  /** The gateways answer with the states of the mesh nodes at these addresses. */
  askGateways(ucas: (number | string)[]) {
    for (const gateway of this.gateways)
      this.mqtt.unsafePublish(gateway, { payload: JSON.stringify({ ucas }), force: true });
  }

  isInMesh = (device_id: string) => this.devicesInfo[device_id]?.connectivity_type === Connectivity.BLE_MESH;
  reachOf = (device_id: string) => (this.sboards1[device_id] ??= {});
  private channelsOf = (device_id: string) => this.data.filter((channel) => channel.device_id === device_id);

  private async probe(device_id: string) {
    const reach = this.reachOf(device_id);
    try {
      const report = await this.commands.probe(device_id, this.devicesInfo[device_id] ?? {});
      if (!report) return;
      reach.off_available = true;
      this.takeReport(device_id, report);
    } catch {
      reach.off_available = false;
    }
  }

  private readonly hearDevice = ({ device_id, status, data }: DeviceMessage) => {
    const device = this.devicesInfo[device_id];
    const channels = this.channelsOf(device_id);
    if (!device && !channels.length) return;
    if (status !== undefined) this.reachOf(device_id).on_available = status === 1 || status === 3;
    if (!data) return;
    if (data.switch) this.takeReport(device_id, data.switch);
    const light = channels.at(-1);
    if (light && data.color) takeLightReport(light, data.color);
    if (data.curt?.pos !== undefined) {
      for (const curtain of this.all_curtains)
        if (curtain.device_id === device_id) curtain.pos_value = curtain.reported = data.curt.pos;
    }
    const health = Number(data.other?.['health']);
    if (device && GSM_DEVICE_HEALTH[health]) device.health = health;
    this.readings.hear(device_id, data);
  };

  private takeReport(device_id: string, report: SwitchReport) {
    applySwitchReport(this.channelsOf(device_id), report);
    // Any report ends the waiting of the whole room, but not for what speaks through a gateway.
    for (const channel of this.data) {
      if (channel.device_id === device_id || !this.devicesInfo[channel.device_id]?.gateway_qd_id)
        channel.show_loader = false;
    }
  }

  private readonly hearMesh = (nodes: MeshNodeStatus[]) => {
    const byAddress = new Map(nodes.map((node) => [node.meshAddress, node]));
    for (const channel of this.data) {
      const node = byAddress.get(elementAddress(channel, this.devicesInfo[channel.device_id]));
      if (!node) continue;
      channel.show_loader = false;
      this.reachOf(channel.device_id).off_available = !!node.isOnline;
      if (node.isOnline) channel.isActive1 = node.onOff;
      if (node.lum) channel.current_dimm = fromDimmVal(node.lum, channel.dimming_steps || undefined);
    }
  };
}
