import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import { dimmerAction, switchAction } from '../../../model/command-road';
import type { DeviceAction, DeviceReachability, RoomDevice, UserDevice } from '../../../model/device';
import { asRoomDevice, canBeReached, factoryRecord, isShown } from '../../../model/home-devices';
import { colorPickerInputs, lightChannels, takeColor } from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { CommandAlerts } from '../../../services/commands/command-alerts.service';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { SwitchDimmEvent, SwitchTriggerEvent } from '../../../shared/switch-tile/switch.component';

interface LooseSwitch extends SwitchChannel {
  /** Its device has no other. */
  one_child?: boolean;
}

/** The switches of devices that stand in no room, and the commands to them. */
@Injectable()
export class LooseSwitches {
  private readonly commands = inject(SwitchCommands);
  private readonly devices = inject(LiveDevices);
  private readonly navigation = inject(NavigationService);
  private readonly troubles = inject(CommandAlerts);

  other_device_data: LooseSwitch[] = [];
  devicesInfo: Record<string, RoomDevice> = {};
  /** Whether each device can be reached, by its hardware id. */
  readonly device_statuses: Record<string, DeviceReachability> = this.devices.dev_avail;

  /** A stored copy is older than what is known of the switches. */
  take(devices: UserDevice[], isStored: boolean) {
    this.devicesInfo = Object.fromEntries(
      devices
        .filter((device) => factoryRecord(device)?.device_id && device.switch_appliances?.length)
        .map((device) => [device.qd_id, asRoomDevice(device)]),
    );
    this.devices.meet(this.devicesInfo);
    this.other_device_data = devices.flatMap(({ _id: UDid, qd_id: device_id, switch_appliances = [] }) => {
      const shown = switch_appliances.filter(isShown);
      return shown.map((fresh) =>
        Object.assign(this.devices.takeChannel({ ...fresh, device_id, UDid }, isStored), {
          one_child: shown.length === 1,
        }),
      );
    });
  }

  /** Asks every device how it is. */
  ping() {
    for (const device_id in this.devicesInfo) this.devices.ask(device_id, { respectStatus: true });
  }

  trigger({ i: channel, on_off }: SwitchTriggerEvent) {
    const isOn = on_off === undefined ? !channel.isActive1 : !!on_off;
    void this.send(channel, switchAction(channel, isOn));
  }

  updateDimm({ e, i: channel }: SwitchDimmEvent) {
    void this.send(channel, dimmerAction(channel, e.target.value));
  }

  /** Nothing else here looks for a device that is back. */
  private send(channel: SwitchChannel, action: DeviceAction) {
    return this.commands.send(channel, action, this.devicesInfo[channel.device_id], { asksFirst: true });
  }

  async openColorPicker(channel: SwitchChannel) {
    if (!canBeReached(this.devices.reachOf(channel.device_id))) return this.troubles.tellUnreachable();
    const deviceInfo = this.devicesInfo[channel.device_id];
    channel.color_conf = lightChannels(channel, deviceInfo?.device_Type);
    const inputs = { ...colorPickerInputs(channel), deviceInfo };
    takeColor(channel, await this.navigation.open('ColorPickerPage', inputs));
  }
}
