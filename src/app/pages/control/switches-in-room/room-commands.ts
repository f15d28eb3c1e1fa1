import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { dimmerAction, roadOf, switchAction } from '../../../model/command-road';
import { CurtainAct, curtainCommand } from '../../../model/curtains';
import type { Curtain } from '../../../model/curtains';
import { Connectivity } from '../../../model/device';
import type { DeviceAction, RoomDevice } from '../../../model/device';
import { fromDimmVal } from '../../../model/dimmer';
import type { MeshCommandReply } from '../../../model/mesh';
import { elementAddress, meshKeys } from '../../../model/mesh-channels';
import { isDrivenByRemote } from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { BLEService } from '../../../services/links/ble.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { CommandAlerts } from '../../../shared/command-alerts/command-alerts.service';
import { SwitchNaming } from '../../../shared/switch-naming/switch-naming.service';
import type { SwitchDimmEvent, SwitchTriggerEvent } from '../../../shared/switch-tile/switch.component';
import type { CurtainTriggerEvent } from './curtain-tile/curtain.component';
import { RoomDevices } from './room-devices';

interface Command {
  channel: SwitchChannel;
  device: RoomDevice | undefined;
  action: DeviceAction;
  isOn: boolean;
}

/** What is told once a curtain's command was sent. */
const MOVING = {
  1: 'SwitchesInRoomPage.openingCurtain',
  '-1': 'SwitchesInRoomPage.closingCurtain',
  0: 'SwitchesInRoomPage.stoppingCurtain',
  2: 'SwitchesInRoomPage.curtain',
};

/** Sends the commands of one room, each over the road that reaches its device, and shows what came of it. */
@Injectable()
export class RoomCommands {
  private readonly alerts = inject(AlertService);
  private readonly ble = inject(BLEService);
  private readonly commands = inject(SwitchCommands);
  private readonly data = inject(DataService);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly naming = inject(SwitchNaming);
  private readonly room = inject(RoomDevices);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  private readonly troubles = inject(CommandAlerts);

  updateDimm({ e, i, ind }: SwitchDimmEvent) {
    this.trigger({ i, ind, obj_for_dimm: dimmerAction(i, e.target.value) });
  }

  trigger({ i: channel, obj_for_dimm, on_off }: SwitchTriggerEvent) {
    const device = this.room.devicesInfo[channel.device_id];
    const isInMesh = this.room.isInMesh(channel.device_id);
    if (channel.show_loader) {
      if (isInMesh && channel.mesh_address) this.room.askGateways([channel.mesh_address]);
      return;
    }
    const isOn = on_off === undefined ? !channel.isActive1 : !!on_off;
    const action = obj_for_dimm ?? switchAction(channel, isOn);
    if (isInMesh) Object.assign(action, meshKeys(channel, device, this.mqtt.meshdevices));
    const road = roadOf(this.commands.codeFor(this.room.sboards1[channel.device_id]), {
      prefersLan: this.local.getUseOfflineMode(),
      mesh: isInMesh ? { hasGateway: !!action.gateway_qd_id } : undefined,
    });
    if (road === 'none') return;
    if (road === 'unreachable') {
      this.troubles.unreachable(device, isOn, this.findAgain);
      return;
    }
    const command = { channel, device, action, isOn };
    channel.show_loader = true;
    if (channel.switch_type === 'dual')
      this.troubles.awaitConfirmation(channel, isOn, () => this.room.isListening);
    if (road === 'cloud') void this.sendOnlineSignal(command);
    if (road === 'lan') void this.sendLocalSignal(command);
    if (road === 'mesh') void this.sendLocalSignalBLE(command);
  }

  triggerCurtain({ i: curtain, act }: CurtainTriggerEvent) {
    const road = roadOf(this.commands.codeFor(this.room.sboards1[curtain.device_id]), {
      prefersLan: this.local.getUseOfflineMode(),
    });
    // The slider stands where the user wants the curtain: until that was sent somewhere, it isn't on its way there.
    const goBack = () => act === CurtainAct.GO_TO && (curtain.pos_value = curtain.reported);
    if (road === 'cloud')
      this.data.postTriggerCurtain(
        curtainCommand(curtain, act),
        () => void this.toasts.bottomToast_Short(this.text(MOVING[act])),
        goBack,
      );
    else if (road === 'lan')
      void this.moveOnTheSpot(curtain, act).catch(() => (goBack(), this.tellFailure()));
    else {
      goBack();
      // A message can only switch, so a curtain is offered none.
      if (road === 'unreachable') this.tellUnreachable();
    }
  }

  private moveOnTheSpot({ device_id, switch_no }: Curtain, act: CurtainAct) {
    const { wifi_local_name, apikey, apiSecret } = this.room.devicesInfo[device_id] ?? {};
    // Right before the request that it signs.
    this.local.setSecret(device_id, apiSecret);
    return this.lan.sendCurtainSignal(wifi_local_name, 'control', act, apikey, device_id, switch_no);
  }

  private async sendOnlineSignal(command: Command) {
    const { channel, device, action } = command;
    try {
      await this.commands.overCloud(action);
    } catch {
      // Told already, where the request was made.
      channel.show_loader = false;
      return;
    }
    const isReported = !this.local.isDemoUser() && !(isMeshDevice(device) && channel.mesh_address);
    // A level shows at once: a report of another device may end the waiting before its own device has spoken.
    if (!isReported || action.act_type === 'regulate') this.show(command);
    if (!isReported) channel.show_loader = false;
    this.naming.consider(channel, (change) => {
      Object.assign(channel, change);
      channel.show_remote = isDrivenByRemote(channel.appliance_type);
    });
  }

  private async sendLocalSignal(command: Command) {
    const { channel, device = {}, action } = command;
    try {
      const isOn = await this.commands.overLan(action, device);
      this.show(command);
      if (isOn !== undefined) channel.isActive1 = isOn;
    } catch {
      this.tellFailure();
    }
    channel.show_loader = false;
  }

  private async sendLocalSignalBLE(command: Command) {
    const { channel, device, action, isOn } = command;
    const isSwitch = action.act_type === 'switch';
    try {
      const reply = await new Promise<string>((ok, err) =>
        isSwitch
          ? this.ble.BLEMeshsendOnOffCommand(elementAddress(channel, device), 0, isOn ? 1 : 0, ok, err)
          : this.ble.BLEMeshsendLightnessCommand(Number(channel.mesh_address), 0, lightness(action), ok, err),
      );
      const { proxy, success } = JSON.parse(reply) as MeshCommandReply;
      if (proxy !== 0 && success === 1) this.show(command);
      else void this.alerts.showAlert(...this.unreachable());
      if (isSwitch && proxy === 0) this.room.reachOf(channel.device_id).off_available = false;
    } catch {
      this.tellFailure();
    }
    channel.show_loader = false;
  }

  private show({ channel, action, isOn }: Command) {
    if (action.act_type === 'switch') channel.isActive1 = isOn;
    else channel.current_dimm = fromDimmVal(action.dimm_value!, channel.dimming_steps || undefined);
  }

  private tellFailure() {
    void this.alerts.showAlert(this.text('common.sorry'), this.text('SwitchesInRoomPage.errorOccured'));
  }

  tellUnreachable() {
    this.troubles.tellUnreachable(this.findAgain);
  }

  private findAgain = () => this.room.refresh(true);
  private text = (key: string): string => this.translate.instant(key);
  private unreachable = (): [string, string] => [
    this.text('common.unableToCommunicate'),
    this.text('common.unableToCommunicate2'),
  ];
}

const isMeshDevice = (device: RoomDevice | undefined) => device?.connectivity_type === Connectivity.BLE_MESH;

/** A mesh counts brightness up to 65535. */
const lightness = ({ dimm_value }: DeviceAction) => (Math.trunc(dimm_value!) * 65535) / 100;
