import { Injectable, inject } from '@angular/core';
import { dimmerAction, switchAction } from '../../model/command-road';
import { isReachable } from '../../model/device';
import type { DeviceAction, DeviceMessage, DeviceReachability, LanDevice } from '../../model/device';
import { factoryRecord } from '../../model/home-devices';
import { applySwitchReport } from '../../model/switch-channel';
import type { SwitchChannel } from '../../model/switch-channel';
import { SwitchCommands } from './switch-commands.service';
import type { CommandPolicy } from './switch-commands.service';

type FactoryRecord = LanDevice & { device_id: string };

/** An appliance as its page gets it. Its channels are the opener's own: what it reports shows there too. */
export interface ChannelAppliance extends DeviceReachability {
  _id: string;
  UDid: string;
  /** The hardware id. */
  device_id: string;
  device_info?: FactoryRecord | FactoryRecord[];
  switch_appliances?: SwitchChannel[];
}

export interface ApplianceCommandOptions extends Pick<CommandPolicy, 'failure' | 'isTakenForReachable'> {
  /** How the appliance itself counts the steps of a channel, where it does so unlike a dimmer. */
  toValue?: (level: number, steps?: number) => number;
}

/**
 * Works the channels of one appliance, a command at a time: what is tapped meanwhile is ignored. Each page provides its
 * own.
 */
@Injectable()
export class ApplianceCommands {
  private readonly commands = inject(SwitchCommands);

  private isBusy = false;

  /** False for a command that nobody carried out. */
  toggle(appliance: ChannelAppliance, channel: SwitchChannel, options: ApplianceCommandOptions) {
    const action = switchAction(target(appliance, channel), !channel.isActive1);
    return this.send(appliance, channel, action, options);
  }

  /** False for a command that nobody carried out. */
  setLevel(
    appliance: ChannelAppliance,
    channel: SwitchChannel,
    level: number,
    options: ApplianceCommandOptions,
  ) {
    const action = dimmerAction(target(appliance, channel), level);
    if (options.toValue) action.dimm_value = options.toValue(level, channel.dimming_steps || undefined);
    return this.send(appliance, channel, action, options);
  }

  /** Takes over what the appliance says of its reach and its channels. False for the word of another device. */
  hear(
    appliance: ChannelAppliance,
    { device_id, status, data }: DeviceMessage,
    levelOf?: (value: number, steps?: number) => number,
  ): boolean {
    if (device_id !== (factoryRecord(appliance)?.device_id ?? appliance.device_id)) return false;
    if (status !== undefined) appliance.on_available = isReachable(status);
    if (data?.switch) applySwitchReport(appliance.switch_appliances ?? [], data.switch, levelOf);
    return true;
  }

  private async send(
    appliance: ChannelAppliance,
    channel: SwitchChannel,
    action: DeviceAction,
    options: ApplianceCommandOptions,
  ): Promise<boolean> {
    if (this.isBusy) return false;
    this.isBusy = true;
    channel.device_id ??= appliance.device_id;
    const policy = { ...options, trustsBackend: true };
    const road = await this.commands.send(channel, action, factoryRecord(appliance), policy);
    this.isBusy = false;
    return !!road;
  }
}

/** Commands name the appliance's registration, not the channel's record. */
const target = ({ _id, device_id, UDid }: ChannelAppliance, channel: SwitchChannel) => ({
  ...channel,
  _id,
  device_id,
  UDid,
});
