import { Injectable, inject } from '@angular/core';
import { hexToRGB1, isHex } from '../../../model/colours';
import { isReachable } from '../../../model/device';
import type { DeviceMessage, GroupControlRecord } from '../../../model/device';
import { groupChannels } from '../../../model/lights';
import type { MoodRecord } from '../../../model/lights';
import { DEFAULT_MOODS } from '../../../model/tables/lights';
import { AnalyticsService } from '../../../services/analytics.service';
import { answerOf } from '../../../services/data/call-table';
import type { RequestOptions } from '../../../services/data/requests';
import { EventsService } from '../../../services/events.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LightTarget, WHITE, isSameList } from './light-target';
import type { LightSetting, StoredLight } from './light-target';

/** What the phone remembers of a group: it has no state of its own that anyone could report. */
interface GroupSettings {
  myColor?: { hexString: string; rgba?: object };
  tempColor?: string;
  brightness?: number;
}

/** A group of lights or switches: the backend passes its commands on to the members. */
@Injectable()
export class LightGroup extends LightTarget {
  private readonly analytics = inject(AnalyticsService);
  private readonly events = inject(EventsService);
  private readonly mqtt = inject(MqttService);

  /** The opener's own record. */
  record!: GroupControlRecord;
  /** The last "ON" or "OFF". */
  private switch_action: boolean | null = null;
  dimm_value = 0;
  /** The opener's list of groups is out of date. */
  refresh_groups = false;

  open(group: GroupControlRecord) {
    this.record = group;
    const { channels, segment } = groupChannels(group.devices);
    this.color_conf = channels;
    this.lightType = segment;
    const { myColor, tempColor, brightness } = this.local.getGroup<GroupSettings>(group._id);
    this.takeColor(isHex(myColor?.hexString ?? '') || WHITE);
    this.takeTemperature(tempColor ?? '');
    this.takeBrightness(brightness);
    this.showMoods(group.moods);
    this.screen.endsWith(this.events.subscribe('_mqt', this.hear));
    for (const device of new Set(group.devices.map(({ device_id }) => device_id)))
      if (device) this.mqtt.unsafePublish(device);
  }

  get online() {
    return this.record.devices.filter(({ available }) => available);
  }

  /** A member without a name stands for a switch that is gone. */
  get offline() {
    return this.record.devices.filter(({ available, name }) => !available && name);
  }

  /** Switches the group, or sends its level alone. */
  async submit(action: boolean | null, level?: number) {
    await this.settleColor();
    this.switch_action = action ?? this.switch_action;
    const known = this.dimm_value;
    this.dimm_value = level ?? known;
    const command = {
      value: this.myColor,
      switch_state: this.switch_action === null ? null : Number(this.switch_action),
      dimm_value: level === undefined ? null : level === 100 ? 99 : level,
      act_type: 'switch',
    };
    if (!(await this.command(command, this.record.group_type)) && this.dimm_value === level)
      this.dimm_value = known;
  }

  protected async sendColor(value: string) {
    const setting = { type: 'MQTT_TOPIC_COLOR_RGB', value, white_channel: 0 };
    const isTaken = await this.command(setting, 'color', { loader: false });
    if (isTaken) this.remember({ myColor: { hexString: value, rgba: { ...hexToRGB1(value), a: 1 } } });
    return isTaken;
  }

  protected async sendTemperature(kelvin: number) {
    const tempColor = `K${kelvin}`;
    const isTaken = await this.post({ type: 'MQTT_TOPIC_KELVIN', value: tempColor });
    if (isTaken) this.remember({ tempColor });
    return isTaken;
  }

  protected async sendBrightness(value: number) {
    const { brightness } = this;
    const isTaken = await this.post({ type: 'MQTT_TOPIC_BRIGHTNESS', value, white_channel: 1 });
    if (isTaken) this.remember({ brightness });
    return isTaken;
  }

  protected post = (setting: LightSetting, options?: RequestOptions) =>
    this.command(setting, this.record.group_type, { ...options, loader: false });

  protected async read(home: string, options?: RequestOptions) {
    const groups = await answerOf<GroupControlRecord[]>((ok, err) =>
      this.backend.getGroupControls(home, ok, err, options),
    );
    return groups && (groups.find(({ _id }) => _id === this.record._id) ?? null);
  }

  protected takeStored({ moods = [] }: StoredLight) {
    if (isSameList(moods, this.record.moods)) return;
    this.record.moods = moods;
    this.showMoods(moods);
  }

  private showMoods(moods: MoodRecord[] = []) {
    const builtIn = DEFAULT_MOODS.map((mood) => ({ ...mood, default: true }));
    this.moods = [...structuredClone(moods), ...builtIn];
  }

  saveMoods() {
    const moods = this.moods.filter((mood) => !mood.default);
    const stored = structuredClone(moods);
    this.backend.postEditGroupControl({ group_control_id: this.record._id, moods }, () => {
      this.record.moods = stored;
      this.refresh_groups = true;
    });
  }

  private remember = (settings: GroupSettings) => this.local.setGroup(this.record._id, settings);

  private async command(command: object, label: string, options?: RequestOptions): Promise<boolean> {
    const { _id: groupControl_id, devices } = this.record;
    const members = devices.map(({ _id, switch_appliance, ud_id }) => [_id ?? switch_appliance, ud_id]);
    const body = { ...command, groupControl_id, UDid_dict: Object.fromEntries(members) };
    const reply = await answerOf((ok, err) => this.backend.postGroupControl(body, ok, err, options));
    if (reply === undefined) return false;
    this.analytics.trackEvent('group control', 'trigger', label);
    return true;
  }

  private readonly hear = ({ device_id, status, data }: DeviceMessage) => {
    for (const member of this.record.devices) {
      if (member.device_id !== device_id) continue;
      const relays = data?.switch?.relays;
      if (relays?.length) member.switch_status = relays[member.switch_no - 1];
      if (status !== undefined) member.available = isReachable(status);
    }
  };
}
