import { Injectable, inject } from '@angular/core';
import { reachabilityCode } from '../../model/command-road';
import type { DeviceAction, DeviceReachability, SwitchReport } from '../../model/device';
import { DataService } from '../data/data.service';
import { LiveDevices } from '../links/live-devices.service';
import { LocalComm } from '../links/local-comm.service';
import { MqttService } from '../links/mqtt.service';
import { LocalService } from '../local.service';

/** What the local network needs to know of a device. */
export interface LanDevice {
  wifi_local_name?: string;
  apikey?: string;
  apiSecret?: string;
}

/**
 * Carries switch commands over the roads that every screen shares. Which road, what is shown meanwhile and how a
 * failure is told is the screen's: see `model/command-road.ts`.
 */
@Injectable({ providedIn: 'root' })
export class SwitchCommands {
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);

  codeFor = (reach: DeviceReachability | undefined) =>
    reachabilityCode(this.local.getInternetStatus(), reach);

  /** Resolves when the backend has taken the command; its device tells of the new state by itself. */
  overCloud(action: DeviceAction): Promise<{ status?: number } | undefined> {
    return new Promise((ok, err) => this.data.postTriggerSwitch(action, (reply) => ok(reply as object), err));
  }

  /** Gives the channel's state: what the device answered, else what it was asked for. A level leaves it open. */
  async overLan(
    action: DeviceAction,
    { wifi_local_name, apikey, apiSecret }: LanDevice,
  ): Promise<boolean | undefined> {
    // Right before the request that it signs: two devices with one secret take it from each other.
    this.local.setSecret(action.device, apiSecret);
    const channel = Number(action.switch_no);
    const isDimmer = action.act_type === 'regulate';
    const value = (isDimmer ? action.dimm_value : action.switch_state)!;
    const reply = await this.lan.sendSwitchSignal(
      wifi_local_name,
      channel,
      value,
      apikey,
      isDimmer,
      action.device,
    );
    this.report(action);
    // The other screens go by what the broker brings, and it may be out of reach too.
    this.mqtt.updateSwitch(action);
    const asked = isDimmer ? undefined : !!action.switch_state;
    const isOn = Array.isArray(reply.relays) ? !!reply.relays[channel - 1] : asked;
    if (isOn !== undefined) this.devices.showSwitched(action.device, channel, isOn);
    return isOn;
  }

  /** Asks a device on the spot how it is. Nothing when its address isn't known; a silent device rejects. */
  async probe(
    device: string,
    { wifi_local_name, apikey, apiSecret }: LanDevice,
  ): Promise<SwitchReport | undefined> {
    const address = this.local.getLocalIp(wifi_local_name);
    if (!address) return undefined;
    this.local.setSecret(device, apiSecret);
    return { ...(await this.lan.pingDevice(`http://${address}`, `/api/switch?apikey=${apikey}`, device)) };
  }

  /** Tells the backend of a command that went past it: now, or when the app is online again. */
  private report(action: DeviceAction) {
    const keep = () => this.lan.pushInOfflineBuffer(action);
    if (this.local.getInternetStatus() === 'online')
      this.data.postOfflineSync({ actions: [action] }, undefined, keep);
    else keep();
  }
}
