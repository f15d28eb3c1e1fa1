import { Injectable, inject } from '@angular/core';
import { switchAction } from '../../../model/command-road';
import { isHex } from '../../../model/colours';
import { Connectivity } from '../../../model/device';
import type { ChannelAttributes, DeviceData, HomeDevices, RoomDevice } from '../../../model/device';
import { listDevices } from '../../../model/home-devices';
import { serverId } from '../../../model/ids';
import { PATTERN_PRESETS, patternText, readPatterns, storedPatterns } from '../../../model/light-patterns';
import type { LightPattern, StoredPattern } from '../../../model/light-patterns';
import {
  firstSegment,
  isWhiteLight,
  readNodes,
  readTwoElements,
  reportedBrightness,
  temperatureLevel,
  temperatureText,
} from '../../../model/lights';
import type { LightNews, LightReport } from '../../../model/lights';
import type { MeshCommandReply, MeshNodeStatus } from '../../../model/mesh';
import { hasTwoElements, lightElements, meshKeys } from '../../../model/mesh-channels';
import type { SwitchChannel } from '../../../model/switch-channel';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { answerOf } from '../../../services/data/call-table';
import type { RequestOptions } from '../../../services/data/requests';
import { EventsService } from '../../../services/events.service';
import { BLEService } from '../../../services/links/ble.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { Sending } from '../../../shared/sending/sending';
import { LightTarget, WHITE, isSameList, wholeKelvin } from './light-target';
import type { LightSetting, StoredLight } from './light-target';
import { TvStrip } from './tv-strip';

export interface OpenedLight {
  device: SwitchChannel;
  deviceInfo?: RoomDevice;
  presentColor?: string | { data?: string };
  mqcolorObject?: LightReport;
  color_conf?: ChannelAttributes;
  patterns: LightPattern[];
  original_patterns: StoredPattern[];
}

/** How long a mesh takes to know what a command has changed. */
const MESH_PAUSE = 400;

/** One light: how it is reached, what it tells and what it is told. */
@Injectable()
export class SingleLight extends LightTarget {
  private readonly ble = inject(BLEService);
  private readonly commands = inject(SwitchCommands);
  private readonly devices = inject(LiveDevices);
  private readonly events = inject(EventsService);
  private readonly mqtt = inject(MqttService);
  private readonly strip = inject(TvStrip);

  /** The opener's own record: what is written here shows on its tile. */
  device!: SwitchChannel;
  private deviceInfo?: RoomDevice;
  private isTurning = false;
  /** The presets, then the light's own. */
  all_patterns: LightPattern[] = [];
  /** What the light plays. */
  playing?: LightPattern;
  private original_patterns: StoredPattern[] = [];
  private readonly removing = new Sending();

  open({ device, deviceInfo, presentColor, mqcolorObject = {}, color_conf, ...given }: OpenedLight) {
    this.device = device;
    this.deviceInfo = deviceInfo;
    const color = typeof presentColor === 'object' ? presentColor?.data : presentColor;
    // A light with warmth may have that in the place of its colour.
    this.takeColor(isHex(color ?? '') || isHex(mqcolorObject.c ?? '') || WHITE);
    this.color_conf = device.color_conf ?? color_conf ?? { rgb_channel: true, white_channel: true };
    this.lightType = firstSegment(this.color_conf);
    const { k, b } = mqcolorObject;
    if (this.color_conf.www_channel) {
      this.takeTemperature(k ? temperatureText(k) : (device.current_color ?? ''));
      this.takeBrightness(this.percent(b) ?? device.current_dimm);
    }
    this.moods = Array.isArray(device.moods) ? structuredClone(device.moods) : [];
    this.original_patterns = given.original_patterns;
    this.all_patterns = [...PATTERN_PRESETS.map((preset) => ({ ...preset })), ...given.patterns];
    if (this.color_conf.tv_channel) this.strip.open(device.device_id);

    this.screen.endsWith(this.devices.follow(device.device_id, ({ news }) => this.takeReport(news)));
    this.screen.endsWith(this.events.subscribe(this.ble.MESH_EVT, this.hearMesh));
    if (this.isInMesh) {
      this.readMesh();
      this.mqtt.constructMeshAddressesMap({ [device.device_id]: this.deviceInfo! }, [device]);
    }
    this.mqtt.unsafePublish(device.device_id);
  }

  private get isInMesh() {
    return this.deviceInfo?.connectivity_type === Connectivity.BLE_MESH;
  }

  private get reach() {
    return this.devices.dev_avail[this.device.device_id] ?? {};
  }

  /** It answers through the cloud. */
  private get isAvailabe() {
    return !!this.devices.reachOf(this.device.device_id).on_available;
  }

  private get goesOverMesh() {
    return this.isInMesh && !!this.reach.off_available;
  }

  get loading_switch_status() {
    return this.isTurning || !!this.device.show_loader;
  }

  // Commands

  async triggerLights() {
    if (this.loading_switch_status) return;
    this.isTurning = true;
    await this.settleColor();
    const { device, deviceInfo } = this;
    const uca = this.isInMesh && { uca: lightElements(device, deviceInfo).warmth };
    const action = { ...switchAction(device, !device.isActive1), ...this.meshFields(), ...uca };
    const road = await this.commands.send(device, action, deviceInfo, { prefersMesh: true });
    if (road === 'mesh') setTimeout(() => this.screen.isOpen && this.readMesh(), MESH_PAUSE);
    this.isTurning = false;
  }

  protected async sendColor(value: string) {
    if (!this.isAvailabe) return this.tellUnreachable();
    if (!this.color_conf.rgb_channel) return true;
    return this.post({ type: 'MQTT_TOPIC_COLOR_RGB', value, white_channel: 0 });
  }

  protected async sendTemperature(kelvin: number, isTyped: boolean) {
    const { device, deviceInfo } = this;
    // A node with a single element takes one level, which is its brightness: only the backend can tell it the warmth.
    if (this.goesOverMesh && !isTyped && hasTwoElements(device, deviceInfo))
      return this.overMesh(lightElements(device, deviceInfo).warmth, temperatureLevel(kelvin));
    const setting = { type: 'MQTT_TOPIC_KELVIN', value: `K${kelvin}`, switch_no: device.switch_no };
    return this.post({ ...setting, ...(!isTyped && this.meshFields()) });
  }

  protected async sendBrightness(value: number) {
    const { device, deviceInfo } = this;
    if (this.goesOverMesh) return this.overMesh(lightElements(device, deviceInfo).power, value);
    if (!this.isAvailabe && !this.reach.off_available) return this.tellUnreachable();
    const { switch_no } = device;
    const setting = { type: 'MQTT_TOPIC_BRIGHTNESS', value, white_channel: 1, switch_no } as const;
    return this.post({ ...setting, ...this.meshFields() });
  }

  protected async post({ type, value, ...more }: LightSetting, options?: RequestOptions): Promise<boolean> {
    const action = { type, value, ud_id: this.device.UDid, ...more };
    return (await this.backend.ask.postChangeLightsColor(action, options)) !== undefined;
  }

  /** Which way a command to a light of the mesh goes; nothing for others. */
  private meshFields() {
    if (!this.isInMesh) return {};
    const { gateway_qd_id, gateway_UDid, unicastAddress } = meshKeys(
      this.device,
      this.deviceInfo!,
      this.mqtt.meshdevices,
    );
    return { gateway_qd_id, gateway_UDid, unicastAddress };
  }

  /** What the mesh answers unreadably may have been done: its nodes will tell. */
  private async overMesh(address: number, level: number): Promise<boolean> {
    try {
      const text = await new Promise<string>((ok, err) =>
        this.ble.BLEMeshsendLightnessCommand(address, 0, level, ok, err),
      );
      if (readReply(text)?.proxy !== 0) return true;
      // Without a node that passes commands on, the next ones go through the cloud.
      this.reach.off_available = false;
    } catch (error) {
      console.warn('The mesh took no command', error);
    }
    return this.tellUnreachable('Okay');
  }

  // Reports

  private percent = (b: LightReport['b']) => reportedBrightness(b, !!this.deviceInfo?.gateway_qd_id);

  private takeReport({ switch: report, color, other }: DeviceData) {
    const { device } = this;
    const { relays, dimmers } = report ?? {};
    if (hasTwoElements(device, this.deviceInfo)) {
      if (Array.isArray(dimmers)) this.take(readTwoElements(dimmers, relays));
    } else {
      if (color) this.takeLight(color);
      // Some devices tell of their light alone, whatever its number.
      const isOn = relays?.[device.switch_no - 1] ?? relays?.[0];
      if (typeof isOn === 'number') this.take({ isActive1: isOn });
    }
    const values = other?.['cmd'];
    if (values && this.color_conf.tv_channel) this.strip.hear(values);
  }

  private takeLight({ c, k, b, wc, p, pId }: LightReport) {
    if (k) this.take({ tempColor: temperatureText(k) });
    if (wc) {
      // A slow light still tells of the white that was chosen before.
      if (isWhiteLight(this.color_conf) && !this.awaitsColors) this.lightType = 'white';
    } else {
      this.awaitsColors = false;
      if (c && this.lightType === 'colors') this.takeColor(c);
    }
    if (p && pId) this.playing = this.all_patterns.findLast(({ _id }) => _id === pId) ?? this.playing;
    else this.playing = undefined;
    this.takeBrightness(this.percent(b));
  }

  private readonly hearMesh = (nodes: MeshNodeStatus[]) => {
    if (!this.isInMesh) return;
    this.take(readNodes(nodes, this.device, this.deviceInfo));
  };

  private readMesh() {
    this.ble.BLEMeshonoffstatus(
      (nodes) => this.take(readNodes(nodes, this.device, this.deviceInfo)),
      (error) => console.warn('No states of the mesh', error),
    );
  }

  private take({ tempColor, brightness, isActive1 }: LightNews) {
    if (tempColor) {
      this.kelvin = wholeKelvin(tempColor);
      this.takeTemperature(tempColor);
    }
    this.takeBrightness(brightness);
    this.device.isActive1 = isActive1 ?? this.device.isActive1;
  }

  // Moods and patterns

  protected async read(home: string, options?: RequestOptions) {
    const devices = await answerOf<HomeDevices>((ok, err) =>
      this.backend.getSwitches(home, 'room,swappliance', ok, err, options),
    );
    const channels =
      devices && listDevices(devices).flatMap(({ switch_appliances = [] }) => switch_appliances);
    return channels && (channels.find(({ _id }) => _id === serverId(this.device)) ?? null);
  }

  protected takeStored({ moods = [], patterns = [] }: StoredLight) {
    const { device } = this;
    if (!isSameList(moods, device.moods)) {
      device.moods = moods;
      this.moods = structuredClone(moods);
    }
    if (isSameList(patterns, device.patterns)) return;
    this.original_patterns = device.patterns = patterns;
    this.all_patterns.splice(PATTERN_PRESETS.length, Infinity, ...readPatterns(patterns));
  }

  saveMoods() {
    const { device, moods } = this;
    const stored = structuredClone(moods);
    this.backend.postEditSwitch({ id: serverId(device), moods }, () => (device.moods = stored));
  }

  async selectPattern(entry: LightPattern) {
    if (entry.loading) return;
    entry.loading = true;
    this.dropColor();
    const { _id: patternId, pattern, transitionTime = 0 } = entry;
    const setting = { type: 'SHOW_PATTERNS', value: patternText(pattern), transitionTime };
    if (await this.post({ ...setting, ...(patternId && { patternId }) })) this.playing = entry;
    entry.loading = false;
  }

  async stopPattern() {
    this.dropColor();
    if (await this.post({ type: 'STOP_PATTERNS', value: this.myColor })) this.playing = undefined;
  }

  removePattern = (entry: LightPattern) =>
    this.removing.run(async () => {
      if (!(await this.readStored())) return;
      // Whoever adds a pattern stores all of them anew, with other ids.
      const removed = this.all_patterns.find((each) => !each.preset && isSamePattern(each, entry));
      if (!removed) return;
      const rest = this.all_patterns.filter((each) => each !== removed);
      const patterns = storedPatterns(rest, this.original_patterns);
      const change = { id: serverId(this.device), patterns };
      if ((await this.backend.ask.postSaveLightPatterns(change)) === undefined) return;
      this.all_patterns.splice(this.all_patterns.indexOf(removed), 1);
      this.keepPatterns();
    });

  /** The opener's record follows what is stored, so that the next visit starts from there. */
  keepPatterns() {
    const patterns = storedPatterns(this.all_patterns, this.original_patterns);
    this.original_patterns = this.device.patterns = patterns;
  }
}

const isSamePattern = (one: LightPattern, other: LightPattern) =>
  one.name === other.name && patternText(one.pattern) === patternText(other.pattern);

function readReply(reply: string): MeshCommandReply | undefined {
  try {
    return JSON.parse(reply) as MeshCommandReply;
  } catch {
    console.warn('Unreadable reply of the mesh');
    return undefined;
  }
}
