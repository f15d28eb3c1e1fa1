import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { dimmerAction, roadOf, switchAction } from '../../../model/command-road';
import type {
  DeviceAction,
  DeviceMessage,
  DeviceReachability,
  FactoryDeviceInfo,
  RoomDevice,
  SwitchReport,
  UserDevice,
} from '../../../model/device';
import { fromDimmVal } from '../../../model/dimmer';
import { factoryRecord } from '../../../model/home-devices';
import { serverId } from '../../../model/ids';
import {
  applySwitchReport,
  colorPickerInputs,
  lightChannels,
  takeChannel,
  takeColor,
  takeLightReport,
} from '../../../model/switch-channel';
import type { PickedColor, SwitchChannel } from '../../../model/switch-channel';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import type { SwitchDimmEvent, SwitchTriggerEvent } from '../../../shared/switch-tile/switch.component';

interface LooseSwitch extends SwitchChannel {
  /** Its device has no other. */
  one_child?: boolean;
}

/** The switches of devices that stand in no room: what they do right now, and the commands to them. */
@Injectable()
export class LooseSwitches {
  private readonly alerts = inject(AlertService);
  private readonly commands = inject(SwitchCommands);
  private readonly devices = inject(LiveDevices);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  other_device_data: LooseSwitch[] = [];
  devicesInfo: Record<string, FactoryDeviceInfo & RoomDevice> = {};
  readonly device_statuses: Record<string, DeviceReachability> = {};

  take(devices: UserDevice[]) {
    this.devicesInfo = {};
    this.other_device_data = devices.flatMap((device) => {
      const { qd_id: device_id, switch_appliances = [] } = device;
      const info = factoryRecord(device);
      const { _id: UDid, device_name, gateway_qd_id, gateway_UDid, meta: ud_meta } = device;
      const registration = { UDid, device_name, gateway_qd_id, gateway_UDid, ud_meta };
      if (info?.device_id && switch_appliances.length)
        this.devicesInfo[device_id] = { ...info, ...registration };
      const one_child = switch_appliances.length === 1;
      return switch_appliances.map((fresh) =>
        Object.assign(takeChannel(fresh, this.known(fresh)), { device_id, one_child }),
      );
    });
    // The devices know better than the backend.
    for (const device_id in this.devicesInfo)
      this.show(device_id, { relays: this.devices.dev_avail[device_id]?.relays });
  }

  /** Asks every device how it is: through the cloud and, where its address is known, on the spot. */
  ping() {
    for (const device_id in this.devicesInfo) {
      const { encryptKey: key } = this.devicesInfo[device_id];
      this.reachOf(device_id).on_available = this.mqtt.whatsMyStatus(device_id);
      this.mqtt.unsafePublish(device_id, { key, respectStatus: true });
      void this.probe(device_id);
    }
  }

  hear({ device_id, status, data }: DeviceMessage) {
    if (!this.devicesInfo[device_id]) return;
    this.reachOf(device_id).on_available = status !== 2;
    if (data?.switch) this.takeReport(device_id, data.switch);
    const light = this.other_device_data.findLast((channel) => channel.device_id === device_id);
    if (light && data?.color) takeLightReport(light, data.color);
  }

  trigger({ i: channel, on_off }: SwitchTriggerEvent) {
    void this.send(channel, switchAction(channel, on_off === undefined ? !channel.isActive1 : !!on_off));
  }

  updateDimm({ e, i: channel }: SwitchDimmEvent) {
    void this.send(channel, dimmerAction(channel, e.target.value));
  }

  async openColorPicker(channel: SwitchChannel) {
    const { on_available, off_available: offAvailable } = this.reachOf(channel.device_id);
    if (!on_available && !offAvailable) return this.tellUnreachable();
    const deviceInfo = this.devicesInfo[channel.device_id];
    channel.color_conf = lightChannels(channel, deviceInfo?.device_Type);
    const inputs = { ...colorPickerInputs(channel), deviceInfo, offAvailable };
    takeColor(channel, await this.navigation.open<PickedColor>('ColorPickerPage', inputs));
  }

  private reachOf = (device_id: string) => (this.device_statuses[device_id] ??= {});
  private known = (fresh: { _id: string }) =>
    this.other_device_data.find((channel) => serverId(channel) === serverId(fresh));

  private async probe(device_id: string) {
    const { wifi_local_name, apikey, apiSecret } = this.devicesInfo[device_id];
    const reach = this.reachOf(device_id);
    // Signs the request below.
    this.local.setSecret(device_id, apiSecret);
    try {
      const report = await this.lan.getConf(wifi_local_name, `/api/switch?apikey=${apikey}`, device_id);
      reach.off_available = true;
      this.takeReport(device_id, report as SwitchReport);
    } catch {
      reach.off_available = false;
    }
  }

  /** Any report ends the waiting of all switches. */
  private takeReport(device_id: string, report: SwitchReport) {
    this.show(device_id, report);
    for (const channel of this.other_device_data) channel.show_loader = false;
  }

  private show(device_id: string, report: SwitchReport) {
    const channels = this.other_device_data.filter((channel) => channel.device_id === device_id);
    // What a list leaves out is off: the demo home's devices answer with an empty one.
    if (report.relays) for (const channel of channels) channel.isActive1 = false;
    applySwitchReport(channels, report);
  }

  private tellUnreachable() {
    const [title, text] = ['common.unableToCommunicate', 'common.unableToCommunicate2'];
    return this.alerts.showAlert(this.translate.instant(title), this.translate.instant(text));
  }

  private async send(channel: SwitchChannel, action: DeviceAction) {
    if (channel.show_loader) return;
    const code = this.commands.codeFor(this.device_statuses[channel.device_id]);
    const road = roadOf(code, { prefersLan: this.local.getUseOfflineMode() });
    if (road === 'none') return;
    if (road === 'unreachable') return this.tellUnreachable();
    channel.show_loader = true;
    try {
      if (road === 'cloud') {
        await this.commands.overCloud(action);
        // The device itself tells what came of it. Those of the demo home never do.
        if (!this.local.isDemoUser()) return;
        showDone(channel, action);
      } else {
        const isOn = await this.commands.overLan(action, this.devicesInfo[channel.device_id]);
        showDone(channel, action);
        if (isOn !== undefined) channel.isActive1 = isOn;
      }
    } catch (error) {
      console.info('No answer to a switch command', channel.device_id, error);
    }
    channel.show_loader = false;
  }
}

function showDone(channel: SwitchChannel, { act_type, switch_state, dimm_value }: DeviceAction) {
  if (act_type === 'switch') channel.isActive1 = !!switch_state;
  else channel.current_dimm = fromDimmVal(dimm_value!, channel.dimming_steps || undefined);
}
