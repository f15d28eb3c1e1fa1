import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import type { Curtain } from '../../../model/curtains';
import { colorPickerInputs, lightChannels, takeColor } from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { ApplianceRemotes } from '../../../shared/appliance-remotes.service';
import { RoomCommands } from './room-commands';
import { RoomDevices } from './room-devices';

/** The screens that the tiles of a room lead to. */
@Injectable()
export class RoomScreens {
  private readonly commands = inject(RoomCommands);
  private readonly navigation = inject(NavigationService);
  private readonly remotes = inject(ApplianceRemotes);
  private readonly room = inject(RoomDevices);

  goToStats(item: SwitchChannel | Curtain) {
    const { sboards1, devicesInfo, opened } = this.room;
    const { room_name, room_id } = opened;
    void this.navigation.push('SwitchStatsPage', {
      switch: item,
      sboards1,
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
    const { devicesInfo, sboards1 } = this.room;
    const device = devicesInfo[channel.device_id];
    if (device) {
      channel.showWhite = true;
      channel.color_conf = lightChannels(channel, device.device_Type);
    }
    const { on_available, off_available } = sboards1[channel.device_id] ?? {};
    if (!on_available && !off_available) return this.commands.tellUnreachable();
    const picked = await this.navigation.open('ColorPickerPage', {
      ...colorPickerInputs(channel),
      deviceInfo: device,
      offAvailable: off_available,
    });
    takeColor(channel, picked);
  }
}
