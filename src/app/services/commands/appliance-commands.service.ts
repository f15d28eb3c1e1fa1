import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { dimmerAction, roadOf, switchAction } from '../../model/command-road';
import type { DeviceAction, DeviceMessage, DeviceReachability } from '../../model/device';
import { applySwitchReport } from '../../model/switch-channel';
import type { SwitchChannel } from '../../model/switch-channel';
import { AlertService } from '../ui/alert.service';
import { LocalService } from '../local.service';
import { SwitchCommands } from './switch-commands.service';
import type { LanDevice } from './switch-commands.service';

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

export interface ApplianceCommandOptions {
  /** The key of what is said when the appliance doesn't answer on the spot. */
  failure: string;
  /** Sends without asking whether the appliance was heard of. */
  isTakenForReachable?: boolean;
}

/**
 * Works the channels of one appliance, a command at a time: what is tapped meanwhile is ignored. Each page provides its
 * own.
 */
@Injectable()
export class ApplianceCommands {
  private readonly alerts = inject(AlertService);
  private readonly commands = inject(SwitchCommands);
  private readonly local = inject(LocalService);
  private readonly translate = inject(TranslateService);

  private isBusy = false;

  /** False for a command that nobody carried out. */
  toggle(appliance: ChannelAppliance, channel: SwitchChannel, options: ApplianceCommandOptions) {
    const action = switchAction(target(appliance, channel), !channel.isActive1);
    return this.send(appliance, channel, action, options);
  }

  /** The level itself shows once the appliance reports it. False for a command that nobody carried out. */
  setLevel(
    appliance: ChannelAppliance,
    channel: SwitchChannel,
    level: number,
    options: ApplianceCommandOptions,
  ) {
    return this.send(appliance, channel, dimmerAction(target(appliance, channel), level), options);
  }

  /** Takes over what the appliance says of its reach and its channels. False for the word of another device. */
  hear(appliance: ChannelAppliance, { device_id, status, data }: DeviceMessage): boolean {
    if (device_id !== (infoOf(appliance)?.device_id ?? appliance.device_id)) return false;
    if (status !== undefined) appliance.on_available = status === 1 || status === 3;
    if (data?.switch) applySwitchReport(appliance.switch_appliances ?? [], data.switch);
    return true;
  }

  private async send(
    appliance: ChannelAppliance,
    channel: SwitchChannel,
    action: DeviceAction,
    { failure, isTakenForReachable }: ApplianceCommandOptions,
  ): Promise<boolean> {
    if (this.isBusy) return false;
    const code = isTakenForReachable ? '111' : this.commands.codeFor(appliance);
    const road = roadOf(code, { prefersLan: this.local.getUseOfflineMode() });
    if (road !== 'cloud' && road !== 'lan') return false;
    this.isBusy = true;
    try {
      let isOn: boolean | undefined = !!action.switch_state;
      if (road === 'lan') isOn = await this.commands.overLan(action, infoOf(appliance) ?? {});
      else await this.commands.overCloud(action);
      if (action.act_type === 'switch') channel.isActive1 = isOn;
      return true;
    } catch {
      // Of a failure in the cloud the user has been told.
      if (road === 'lan')
        void this.alerts.showAlert(this.translate.instant('common.sorry'), this.translate.instant(failure));
      return false;
    } finally {
      this.isBusy = false;
    }
  }
}

const infoOf = ({ device_info }: ChannelAppliance) => [device_info].flat()[0];

/** Commands name the appliance's registration, not the channel's record. */
const target = ({ _id, device_id, UDid }: ChannelAppliance, channel: SwitchChannel) => ({
  ...channel,
  _id,
  device_id,
  UDid,
});
