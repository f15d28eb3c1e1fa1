import { Injectable, inject } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import type { Observable } from 'rxjs';
import { reachabilityCode, roadOf } from '../../model/command-road';
import type { Road, RoadOptions } from '../../model/command-road';
import { Connectivity } from '../../model/device';
import type {
  DeviceAction,
  DeviceReachability,
  LanDevice,
  RoomDevice,
  SwitchReport,
} from '../../model/device';
import { fromDimmVal } from '../../model/dimmer';
import { asRoomDevice } from '../../model/home-devices';
import type { MeshCommandReply } from '../../model/mesh';
import { elementAddress, meshKeys } from '../../model/mesh-channels';
import type { SwitchChannel } from '../../model/switch-channel';
import { delay } from '../../model/time';
import { DataService } from '../data/data.service';
import { BLEService } from '../links/ble.service';
import { LiveDevices } from '../links/live-devices.service';
import { LocalComm } from '../links/local-comm.service';
import { MqttService } from '../links/mqtt.service';
import { LocalService } from '../local.service';
import type { TextKey } from '../texts';
import { AlertService } from '../ui/alert.service';
import { CommandAlerts } from './command-alerts.service';

/** What differs from screen to screen. */
export interface CommandPolicy {
  /** What the backend took shows at once. Otherwise the channel is busy until its device has told. */
  trustsBackend?: boolean;
  /** Names the gateway that is to pass the command on to the mesh. */
  namesGateway?: boolean;
  /** A device of the mesh is told on the spot where it answers, also when a gateway could pass the command on. */
  prefersMesh?: boolean;
  /** Looks for the device anew. With it, who can't reach a device is offered that, or a text message. */
  findAgain?: () => void;
  /** Asks a silent device on the spot before it is given up, also when it was asked before. */
  asksFirst?: boolean;
  /** Goes out while an earlier command of the channel is still under way, too. */
  replacesEarlier?: boolean;
  /** Sends without asking whether the device was heard of. */
  isTakenForReachable?: boolean;
  /** The key of what is said when the device doesn't take the command on the spot. */
  failure?: string;
  /** Whether the user still wants to hear that a device hasn't confirmed. */
  isShown?: () => boolean;
}

interface Pending {
  action: DeviceAction;
  isTaken?: boolean;
  /** The device has done it before the backend answered. */
  isDone?: boolean;
}

/** How long a device may take to tell what became of a command. */
export const CONFIRMATION = 20_000;
/** How long an app that has just started may take to know its devices, and to find those of the mesh. */
const STARTING_TIME = 5000;

const soon = (event: Observable<unknown>) => Promise.race([firstValueFrom(event), delay(STARTING_TIME)]);

/**
 * The one road of every switch command: finds the way to the device, keeps the channel busy until it is known what
 * happened, shows that, and tells a failure once.
 */
@Injectable({ providedIn: 'root' })
export class SwitchCommands {
  private readonly alerts = inject(AlertService);
  private readonly ble = inject(BLEService);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly troubles = inject(CommandAlerts);

  private readonly pending = new Map<SwitchChannel, Pending>();

  constructor() {
    this.devices.reported.subscribe((device) => this.hear(device));
    this.mqtt.lost.subscribe(() => this.giveUpHearing());
  }

  codeFor = (reach: DeviceReachability | undefined) =>
    reachabilityCode(this.local.getInternetStatus(), reach);

  /**
   * Gives the road on which the command was taken, and nothing for one that nobody carried out. A busy channel takes no
   * command. The device is needed where the home's list may not hold it.
   */
  async send(
    channel: SwitchChannel,
    action: DeviceAction,
    device: Partial<RoomDevice> = this.recordOf(channel),
    policy: CommandPolicy = {},
  ): Promise<Road | undefined> {
    if (channel.show_loader && !policy.replacesEarlier) return undefined;
    channel.show_loader = true;
    const pending: Pending = { action };
    this.pending.set(channel, pending);
    let isWaiting = false;
    try {
      const mesh = this.wayThroughMesh(channel, action, device, policy);
      const road = await this.roadTo(channel.device_id, device, { ...policy, mesh });
      if (road === 'none') return undefined;
      if (road === 'unreachable') {
        this.tellUnreachable(action, device, policy);
        return undefined;
      }
      if (road === 'cloud') isWaiting = await this.viaCloud(channel, pending, device, policy);
      else if (!(await this.onTheSpot(road, channel, action, device, policy))) return undefined;
      return road;
    } catch {
      // Told already, where the request was made.
      return undefined;
    } finally {
      if (!isWaiting && this.pending.get(channel) === pending) this.end(channel);
    }
  }

  /**
   * For whoever asks beside the screens, such as a tag: whether the command went somewhere. It takes a tile's road, but
   * online the backend is asked also of a device that the app doesn't know, or hasn't heard of for long.
   */
  async carryOut(action: DeviceAction, device?: Partial<RoomDevice>): Promise<boolean> {
    const { id: _id, device: device_id, userdevice: UDid } = action;
    const isOnline = () => this.local.getInternetStatus() === 'online';
    // The app may have been started for this very command.
    if (!this.devices.my_devices_response) await soon(this.devices.listed);
    const switch_no = Number(action.switch_no);
    const channel =
      this.devices.channelOf(device_id, switch_no) ?? ({ _id, device_id, UDid, switch_no } as SwitchChannel);
    const known = this.devices.dev_avail[device_id];
    const mesh = this.wayThroughMesh(channel, action, device ?? this.recordOf(channel), {});
    // The cloud has no way into a mesh without a gateway, and the mesh takes a moment to start.
    const isBeyondCloud = mesh?.hasGateway === false;
    if (isBeyondCloud && known?.off_available === undefined)
      await soon(this.devices.reported.pipe(filter((reported) => reported === device_id)));
    // What the cloud has lost may still answer on the spot.
    else if (isOnline() && known?.on_available === false && known.off_available === undefined)
      await this.devices.probe(device_id, device);
    if (isOnline() && !isBeyondCloud && !this.devices.reachOf(device_id).off_available) {
      const isTaken = await this.overCloud(action).then(
        () => true,
        () => false,
      );
      // The first to ask finds out that the backend is gone.
      if (isTaken || isOnline()) return isTaken;
    }
    const wasOnline = isOnline();
    const policy = {
      // Nobody looks for the device anew here.
      asksFirst: true,
      isTakenForReachable: !wasOnline,
      replacesEarlier: true,
      trustsBackend: true,
    };
    if (await this.send(channel, action, device, policy)) return true;
    return wasOnline && !isOnline() && this.carryOut(action, device);
  }

  /** Resolves when the backend has taken the command; its device tells of the new state by itself. */
  overCloud(action: DeviceAction, isRepeatable = true): Promise<{ status?: number } | undefined> {
    return new Promise((ok, err) =>
      this.data.postTriggerSwitch(action, (reply) => ok(reply as object), err, isRepeatable),
    );
  }

  /** Gives the channel's state: what the device answered, else what it was asked for. A level leaves it open. */
  async overLan(action: DeviceAction, device: LanDevice): Promise<boolean | undefined> {
    const channel = Number(action.switch_no);
    const isDimmer = action.act_type === 'regulate';
    const value = (isDimmer ? action.dimm_value : action.switch_state)!;
    const known = { ...device, device_id: action.device };
    const reply = await this.lan.sendSwitchSignal(known, channel, value, isDimmer);
    this.report(action);
    // The broker, which would bring this, may be out of reach too.
    this.mqtt.updateSwitch(action);
    const asked = isDimmer ? undefined : !!action.switch_state;
    return Array.isArray(reply.relays) ? !!reply.relays[channel - 1] : asked;
  }

  /** Asks a device on the spot how it is. Nothing when its address isn't known; a silent device rejects. */
  async probe(device_id: string, device: LanDevice): Promise<SwitchReport | undefined> {
    const address = this.local.getLocalIp(device.wifi_local_name);
    if (!address) return undefined;
    const path = `/api/switch?apikey=${device.apikey}`;
    return { ...(await this.lan.pingDevice(`http://${address}`, path, { ...device, device_id })) };
  }

  private recordOf = ({ device_id }: SwitchChannel): Partial<RoomDevice> => {
    const device = this.devices.dev_avail[device_id];
    return device ? asRoomDevice(device) : {};
  };

  /** How a command reaches the device now. One that was silent so far may be about to answer. */
  async roadTo(
    device_id: string,
    device: Partial<RoomDevice> = {},
    { asksFirst, isTakenForReachable, prefersMesh, mesh }: CommandPolicy & Pick<RoadOptions, 'mesh'> = {},
  ): Promise<Road> {
    const reach = (): DeviceReachability =>
      isTakenForReachable ? { on_available: true, off_available: true } : this.devices.reachOf(device_id);
    const options = { prefersLan: this.local.getUseOfflineMode() || (prefersMesh && !!mesh), mesh };
    const road = roadOf(this.codeFor(reach()), options);
    if (road !== 'unreachable') return road;
    const isAsked = reach().off_available !== undefined && !asksFirst;
    await (isAsked ? this.devices.answerOf(device_id) : this.devices.probe(device_id, device));
    return roadOf(this.codeFor(reach()), options);
  }

  /** For a device of the mesh: whether a gateway can pass the command on. */
  private wayThroughMesh(
    channel: SwitchChannel,
    action: DeviceAction,
    device: Partial<RoomDevice>,
    { namesGateway }: CommandPolicy,
  ): RoadOptions['mesh'] {
    if (device.connectivity_type !== Connectivity.BLE_MESH) return undefined;
    const way = meshKeys(channel, device, this.mqtt.meshdevices);
    if (namesGateway) Object.assign(action, way);
    return { hasGateway: !!way.gateway_qd_id };
  }

  /** True while the device has still to tell what became of the command. */
  private async viaCloud(
    channel: SwitchChannel,
    pending: Pending,
    { connectivity_type }: Partial<RoomDevice>,
    { trustsBackend, replacesEarlier, isShown = () => true }: CommandPolicy,
  ): Promise<boolean> {
    const { action } = pending;
    try {
      // Sent again, it could overtake the command that replaces it.
      await this.overCloud(action, !replacesEarlier);
    } catch (failure) {
      this.takeBack(channel.device_id, 'on_available', failure);
      throw failure;
    }
    // Devices of the demo home never report, and the mesh does it late.
    const isSilent = this.mqtt.mqttClosed() || this.local.isDemoUser();
    const isInMesh = connectivity_type === Connectivity.BLE_MESH;
    const isTrusted = trustsBackend || isSilent || isInMesh;
    if (isTrusted || action.act_type === 'regulate') this.devices.showDone(channel, action);
    if (isTrusted || pending.isDone) return false;
    pending.isTaken = true;
    setTimeout(() => {
      if (this.pending.get(channel) !== pending) return;
      this.end(channel);
      if (channel.switch_type === 'dual' && isShown()) this.troubles.tellSilence(!!action.switch_state);
    }, CONFIRMATION);
    return true;
  }

  /** False for a command that was not carried out: the user has been told then. */
  private async onTheSpot(
    road: Road,
    channel: SwitchChannel,
    action: DeviceAction,
    device: Partial<RoomDevice>,
    { failure = 'SwitchesInRoomPage.errorOccured' }: CommandPolicy,
  ): Promise<boolean> {
    try {
      if (road === 'mesh') return await this.overMesh(channel, action, device);
      const isOn = await this.overLan(action, device);
      if (action.act_type === 'regulate') this.devices.showDone(channel, action);
      if (isOn !== undefined) this.devices.showSwitched(channel, isOn);
      return true;
    } catch {
      if (road === 'lan') this.takeBack(channel.device_id, 'off_available');
      void this.alerts.tell('common.sorry', failure as TextKey);
      return false;
    }
  }

  private async overMesh(
    channel: SwitchChannel,
    action: DeviceAction,
    device: Partial<RoomDevice>,
  ): Promise<boolean> {
    const isSwitch = action.act_type === 'switch';
    const reply = await new Promise<string>((ok, err) =>
      isSwitch
        ? this.ble.BLEMeshsendOnOffCommand(elementAddress(channel, device), 0, action.switch_state!, ok, err)
        : this.ble.BLEMeshsendLightnessCommand(Number(channel.mesh_address), 0, lightness(action), ok, err),
    );
    const { proxy, success } = JSON.parse(reply) as MeshCommandReply;
    // No node that would pass commands on is near.
    if (proxy === 0) this.takeBack(channel.device_id, 'off_available');
    const isDone = proxy !== 0 && success === 1;
    if (isDone) this.devices.showDone(channel, action);
    else this.troubles.tellUnreachable();
    return isDone;
  }

  /** A reachability that proved wrong: the next command takes another road, if there is one. */
  takeBack(device_id: string, road: 'on_available' | 'off_available', failure?: unknown) {
    const device = this.devices.dev_avail[device_id];
    if (!device) return;
    if (road === 'off_available') device.off_available = false;
    else if ((failure as { status?: number })?.status === UNREACHABLE && device.off_available)
      device.on_available = false;
  }

  private tellUnreachable(
    { switch_state }: DeviceAction,
    device: Partial<RoomDevice>,
    { findAgain }: CommandPolicy,
  ) {
    if (findAgain) this.troubles.unreachable(device, !!switch_state, findAgain);
    else this.troubles.tellUnreachable();
  }

  private end(channel: SwitchChannel) {
    channel.show_loader = false;
    this.pending.delete(channel);
  }

  private hear(device: string) {
    for (const [channel, pending] of this.pending) {
      if (channel.device_id !== device) continue;
      if (pending.isTaken) this.end(channel);
      // Before the backend has answered, a report may still be of the time before. A screen's own record follows later.
      else
        pending.isDone ||= isDone(
          this.devices.channelOf(device, channel.switch_no) ?? channel,
          pending.action,
        );
    }
  }

  /** From now on no device can tell: then the backend's word counts. */
  private giveUpHearing() {
    for (const [channel, { action, isTaken }] of this.pending) {
      if (!isTaken) continue;
      this.devices.showDone(channel, action);
      this.end(channel);
    }
  }

  /** Tells the backend of a command that went past it: now, or when the app is online again. */
  private report(action: DeviceAction) {
    const keep = () => this.lan.pushInOfflineBuffer(action);
    if (this.local.getInternetStatus() === 'online')
      this.data.postOfflineSync({ actions: [action] }, undefined, keep);
    else keep();
  }
}

/** The backend's status for a device that it can't reach. */
const UNREACHABLE = 424;

/** A mesh counts brightness up to 65535. */
const lightness = ({ dimm_value }: DeviceAction) => (Math.trunc(dimm_value!) * 65535) / 100;

const isDone = (
  { isActive1, current_dimm, dimming_steps }: SwitchChannel,
  { act_type, switch_state, dimm_value }: DeviceAction,
) =>
  act_type === 'switch'
    ? !!isActive1 === !!switch_state
    : current_dimm === fromDimmVal(dimm_value!, dimming_steps || undefined);
