import { Injectable, inject } from '@angular/core';
import { dimmerAction, switchAction } from '../../../model/command-road';
import { CurtainAct, curtainCommand } from '../../../model/curtains';
import type { Curtain } from '../../../model/curtains';
import { isDrivenByRemote } from '../../../model/switch-channel';
import { CommandAlerts } from '../../../services/commands/command-alerts.service';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { anyText } from '../../../services/texts';
import { SwitchNaming } from '../../../shared/switch-naming/switch-naming.service';
import type { SwitchDimmEvent, SwitchTriggerEvent } from '../../../shared/switch-tile/switch.component';
import type { CurtainTriggerEvent } from './curtain-tile/curtain.component';
import { RoomDevices } from './room-devices';

/** What is told once a curtain's command was sent. */
const MOVING = {
  1: 'SwitchesInRoomPage.openingCurtain',
  '-1': 'SwitchesInRoomPage.closingCurtain',
  0: 'SwitchesInRoomPage.stoppingCurtain',
  2: 'SwitchesInRoomPage.curtain',
} as const;

/** Sends the commands of one room, each over the road that reaches its device, and shows what came of it. */
@Injectable()
export class RoomCommands {
  private readonly alerts = inject(AlertService);
  private readonly commands = inject(SwitchCommands);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  private readonly naming = inject(SwitchNaming);
  private readonly room = inject(RoomDevices);
  private readonly toasts = inject(ToastService);
  private readonly text = anyText();
  private readonly troubles = inject(CommandAlerts);

  updateDimm({ e, i, ind }: SwitchDimmEvent) {
    void this.trigger({ i, ind, obj_for_dimm: dimmerAction(i, e.target.value) });
  }

  async trigger({ i: channel, obj_for_dimm, on_off }: SwitchTriggerEvent) {
    const device = this.room.devicesInfo[channel.device_id];
    if (channel.show_loader) {
      if (this.room.isInMesh(channel.device_id) && channel.mesh_address)
        this.devices.askGateways([channel.mesh_address]);
      return;
    }
    const isOn = on_off === undefined ? !channel.isActive1 : !!on_off;
    const road = await this.commands.send(channel, obj_for_dimm ?? switchAction(channel, isOn), device, {
      namesGateway: true,
      findAgain: this.findAgain,
      isShown: () => this.room.isListening,
    });
    // Whoever has gone to another screen meanwhile isn't asked there.
    if (road !== 'cloud' || !this.room.isListening) return;
    this.naming.consider(channel, (change) => {
      Object.assign(channel, change);
      channel.show_remote = isDrivenByRemote(channel.appliance_type);
    });
  }

  async triggerCurtain({ i: curtain, act }: CurtainTriggerEvent) {
    const { device_id } = curtain;
    // The slider stands where the user wants the curtain: until that was sent somewhere, it isn't on its way there.
    const goBack = () => act === CurtainAct.GO_TO && (curtain.pos_value = curtain.reported);
    const road = await this.commands.roadTo(device_id, this.room.devicesInfo[device_id]);
    if (road === 'cloud')
      this.data.postTriggerCurtain(
        curtainCommand(curtain, act),
        () => void this.toasts.bottomToast_Short(this.text(MOVING[act])),
        (failure) => {
          goBack();
          this.commands.takeBack(device_id, 'on_available', failure);
        },
      );
    else if (road === 'lan')
      await this.moveOnTheSpot(curtain, act).catch(() => {
        goBack();
        this.commands.takeBack(device_id, 'off_available');
        void this.alerts.tell('common.sorry', 'SwitchesInRoomPage.errorOccured');
      });
    else {
      goBack();
      // A message can only switch, so a curtain is offered none.
      if (road === 'unreachable') this.tellUnreachable();
    }
  }

  private moveOnTheSpot({ device_id, switch_no }: Curtain, act: CurtainAct) {
    const device = { ...this.room.devicesInfo[device_id], device_id };
    return this.lan.sendCurtainSignal(device, 'control', act, switch_no);
  }

  tellUnreachable() {
    this.troubles.tellUnreachable(this.findAgain);
  }

  private findAgain = () => this.room.refresh(true);
}
