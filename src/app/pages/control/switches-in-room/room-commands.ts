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
import { getSmsMessage } from '../../../model/sms';
import { isDrivenByRemote } from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { BLEService } from '../../../services/links/ble.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { SmsService } from '../../../services/links/sms.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { LoaderService } from '../../../services/ui/loader.service';
import { ToastService } from '../../../services/ui/toast.service';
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

/** How long a channel with an "on" and an "off" of its own may take to confirm. */
const CONFIRMATION = 20_000;

/** Sends the commands of one room, each over the road that reaches its device, and shows what came of it. */
@Injectable()
export class RoomCommands {
  private readonly alerts = inject(AlertService);
  private readonly ble = inject(BLEService);
  private readonly commands = inject(SwitchCommands);
  private readonly data = inject(DataService);
  private readonly lan = inject(LocalComm);
  private readonly loader = inject(LoaderService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly naming = inject(SwitchNaming);
  private readonly room = inject(RoomDevices);
  private readonly sms = inject(SmsService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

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
      if (device && canSendSms(device)) this.offerSms(device.phone_number!, isOn);
      else this.tellUnreachable();
      return;
    }
    const command = { channel, device, action, isOn };
    channel.show_loader = true;
    if (channel.switch_type === 'dual') this.awaitConfirmation(command);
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

  private awaitConfirmation({ channel, isOn }: Command) {
    const hash = (channel.hash = Date.now() + Math.random());
    setTimeout(() => {
      if (!channel.show_loader || channel.hash !== hash) return;
      channel.show_loader = false;
      // Under another screen the room hears no device: silence means nothing then.
      if (!this.room.isListening) return;
      const text = isOn ? 'SwitchesInRoomPage.confirmationTextOn' : 'SwitchesInRoomPage.confirmationTextOff';
      void this.alerts.showAlert(this.text('SwitchesInRoomPage.confirmationTitle'), this.text(text));
    }, CONFIRMATION);
  }

  private tellFailure() {
    void this.alerts.showAlert(this.text('common.sorry'), this.text('SwitchesInRoomPage.errorOccured'));
  }

  tellUnreachable() {
    void this.alerts.showConfirmWithCustomButtons(...this.unreachable(), [
      { text: this.text('SwitchesInRoomPage.ok'), role: 'cancel' },
      { text: this.text('common.retry'), handler: () => this.room.refresh(true) },
    ]);
  }

  private offerSms(number: string, isOn: boolean) {
    const turn = isOn ? 'SwitchesInRoomPage.turnOn' : 'SwitchesInRoomPage.turnOff';
    void this.alerts.showConfirm(
      this.text('SwitchesInRoomPage.smsTitle'),
      this.text('SwitchesInRoomPage.smsBody'),
      this.text('common.cancel'),
      this.text(turn),
      () => undefined,
      () => this.sendSms(number, getSmsMessage(isOn)),
    );
  }

  private async sendSms(number: string, message: string) {
    void this.loader.showLoading();
    try {
      await this.sms.sendSms(number, message);
      await this.loader.dismiss();
    } catch (error) {
      await this.loader.dismiss();
      const reason = (error as Error | undefined)?.message;
      void this.alerts.showAlert(
        this.text('common.sorry'),
        reason || this.text('SwitchesInRoomPage.smsFailed'),
      );
    }
  }

  private text = (key: string): string => this.translate.instant(key);
  private unreachable = (): [string, string] => [
    this.text('common.unableToCommunicate'),
    this.text('common.unableToCommunicate2'),
  ];
}

const isMeshDevice = (device: RoomDevice | undefined) => device?.connectivity_type === Connectivity.BLE_MESH;

const canSendSms = ({ phone_number, connectivity_type }: RoomDevice) =>
  !!phone_number &&
  (connectivity_type === Connectivity.GSM || connectivity_type === Connectivity.WIFI_AND_GSM);

/** A mesh counts brightness up to 65535. */
const lightness = ({ dimm_value }: DeviceAction) => (Math.trunc(dimm_value!) * 65535) / 100;
