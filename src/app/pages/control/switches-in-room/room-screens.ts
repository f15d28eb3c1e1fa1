import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { Curtain } from '../../../model/curtains';
import { serverId } from '../../../model/ids';
import { colorPickerInputs, lightChannels, takeColor } from '../../../model/switch-channel';
import type { PickedColor, SwitchChannel } from '../../../model/switch-channel';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { RoomCommands } from './room-commands';
import { RoomDevices } from './room-devices';

/** An appliance of the home that listens to infrared. */
interface IrAppliance {
  _id: string;
  name: string;
  type: string;
  remote_codeset?: string;
  room_id?: { _id: string } | null;
  /** The device that sends its signals. Older records name a missing one in words. */
  paired_ud?: { _id: string; qd_id: string } | string | null;
}

/** The screens that the tiles of a room lead to. */
@Injectable()
export class RoomScreens {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly commands = inject(RoomCommands);
  private readonly navigation = inject(NavigationService);
  private readonly room = inject(RoomDevices);
  private readonly translate = inject(TranslateService);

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

  goToRemote({ appliance_type: type = '' }: SwitchChannel) {
    const { def, room_id } = this.room.opened;
    this.backend.getIrAppliances(def, async ({ appliances }) => {
      const here = (appliances as IrAppliance[]).filter(
        (appliance) => appliance.type === type && appliance.room_id?._id === room_id,
      );
      if (here.length > 1) {
        const chosen = await this.alerts.showChoice(
          this.text('SwitchesInRoomPage.selectRemote', { type }),
          here.map(({ _id, name }) => ({ label: name, value: _id })),
          here[0]._id,
          this.text('common.cancel'),
          this.text('SwitchesInRoomPage.go'),
        );
        const appliance = here.find(({ _id }) => _id === chosen);
        if (appliance) this.openRemote(appliance);
      } else if (here.length) this.openRemote(here[0]);
      else
        void this.alerts.showAlert(
          this.text('SwitchesInRoomPage.notAvailable'),
          this.text('SwitchesInRoomPage.noRemote') + type + this.text('SwitchesInRoomPage.remoteRoom'),
        );
    });
  }

  async openColorPicker(channel: SwitchChannel) {
    const { devicesInfo, gateways, sboards1 } = this.room;
    const device = devicesInfo[channel.device_id];
    if (device) {
      channel.showWhite = true;
      channel.color_conf = lightChannels(channel, device.device_Type);
    }
    const { on_available, off_available } = sboards1[channel.device_id] ?? {};
    if (!on_available && !off_available) return this.commands.tellUnreachable();
    const picked = await this.navigation.open<PickedColor>('ColorPickerPage', {
      ...colorPickerInputs(channel),
      deviceInfo: device,
      mesh_gateways: [...gateways].map((qd_id) => ({ qd_id })),
      offAvailable: off_available,
    });
    takeColor(channel, picked);
  }

  private openRemote({ _id, name, type, remote_codeset, paired_ud }: IrAppliance) {
    if (!paired_ud || typeof paired_ud === 'string') {
      void this.alerts.showAlert(this.text('common.sorry'), this.text('SwitchesInRoomPage.pairedDeleted'));
      return;
    }
    void this.navigation.push('RealRemotePage_X', {
      ir_appliance_name: name,
      codeset: remote_codeset,
      device_id: paired_ud.qd_id,
      sb_id: paired_ud._id,
      type,
      ir_appliance_id: serverId(_id),
      remote_name: name,
      comm_mode: 'online',
      devicesInfo: this.room.devicesInfo,
    });
  }

  private text = (key: string, values?: object): string => this.translate.instant(key, values);
}
