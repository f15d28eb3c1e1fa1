import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import type { Curtain } from '../../../model/curtains';
import { canBeReached } from '../../../model/home-devices';
import { colorPickerInputs, lightChannels, takeColor } from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { ApplianceRemotes } from '../../../shared/appliance-remotes.service';
import { RoomCommands } from './room-commands';
import { RoomDevices } from './room-devices';

/** The screens that the tiles of a room lead to. */
@Injectable()
export class RoomScreens {
  private readonly commands = inject(RoomCommands);
  private readonly devices = inject(LiveDevices);
  private readonly navigation = inject(NavigationService);
  private readonly remotes = inject(ApplianceRemotes);
  private readonly room = inject(RoomDevices);

  goToStats(item: SwitchChannel | Curtain) {
    const { devicesInfo, opened } = this.room;
    const { room_name, room_id } = opened;
    void this.navigation.push('SwitchStatsPage', {
      switch: item,
      devicesInfo,
      room_name,
      room_id,
    });
  }

  goToRemote({ appliance_type = '' }: SwitchChannel) {
    const { opened, devicesInfo } = this.room;
    this.remotes.open(appliance_type, { home: opened.def, room_id: opened.room_id, devicesInfo });
  }

  async openColorPicker(channel: SwitchChannel) {
    const device = this.room.devicesInfo[channel.device_id];
    if (device) {
      channel.showWhite = true;
      channel.color_conf = lightChannels(channel, device.device_Type);
    }
    const reach = this.devices.reachOf(channel.device_id);
    if (!canBeReached(reach)) return this.commands.tellUnreachable();
    const picked = await this.navigation.open('ColorPickerPage', {
      ...colorPickerInputs(channel),
      deviceInfo: device,
    });
    takeColor(channel, picked);
  }
}
