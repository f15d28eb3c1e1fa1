import { Injectable, inject } from '@angular/core';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceMessage } from '../../../model/device';
import { readMinutes } from '../../../model/switch-timer';
import { DeviceConfiguration } from '../../../services/commands/device-configuration.service';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import type { OpenedSwitch } from './opened-switch';

/** Turns a switch off whenever it was on for a while. Devices that can keep the time themselves do so, else the backend. */
@Injectable()
export class AutoOff {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly configuration = inject(DeviceConfiguration);
  private readonly events = inject(EventsService);
  private readonly mqtt = inject(MqttService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('SwitchStatsPage');
  private readonly notSaved = textsOf('AddtionalSettingsPage');
  private readonly screen = thisScreen();

  /** The device hasn't confirmed a change yet. */
  showLoader = false;
  private item!: OpenedSwitch;
  private id = '';
  private autoOffSupportedByDevice = false;

  /** `asksDevice`: the device may keep the time itself, and is asked what it is set to. */
  start(item: OpenedSwitch, id: string, asksDevice: boolean) {
    this.item = item;
    this.id = id;
    if (!asksDevice) return;
    this.events.subscribe('_mqt', this.mqttHandler);
    this.ask();
  }

  stop() {
    this.events.unsubscribe('_mqt', this.mqttHandler);
  }

  async createAutoTurnOffTimer(): Promise<void> {
    if (this.showLoader) return this.handleClicksWhileLoading();
    const values = await this.alerts.ask({
      title: 'SwitchStatsPage.promtTitle',
      message: 'SwitchStatsPage.promptBody',
      fields: [{ name: 'time', placeholder: 'Time (in minutes)', attributes: { inputmode: 'decimal' } }],
      ok: { text: 'Save' },
      cancel: { text: 'Cancel' },
    });
    if (!values) return;
    const minutes = readMinutes(values['time']);
    if (typeof minutes === 'number') await this.set(minutes, true);
    else await this.alerts.tell('SwitchStatsPage.invalidTime', `SwitchStatsPage.${minutes}`);
  }

  async cancelAutoTurnOffTimer(): Promise<void> {
    if (this.showLoader) return this.handleClicksWhileLoading();
    const isSure = await this.alerts.confirm({
      title: 'SwitchStatsPage.cancelTimer',
      message: 'SwitchStatsPage.cancelText',
      cancel: 'SwitchStatsPage.goBack',
      ok: 'SwitchStatsPage.cancelTimer',
    });
    if (isSure && this.screen.isOpen) await this.set(0, false);
  }

  private handleClicksWhileLoading() {
    void this.toasts.bottomToast_Short(this.text('waitMessage'), 2000);
  }

  private async set(time: number, status: boolean): Promise<void> {
    if (this.autoOffSupportedByDevice) return this.configure(time);
    const { switch_no, device_id } = this.item;
    const channel = { switchapp_id: this.id, ...(status && { switch_no, device_id }) };
    const reply = await this.backend.ask.postAutoTurnOffSwitch({ ...channel, status, time });
    if (reply === undefined) return;
    Object.assign(this.item, { autooff_status: status, autooff_time: time });
    const text = status ? `${this.text('successBody')} ${time} minutes` : this.text('timerCanceled');
    void this.alerts.tell('common.success', { text });
  }

  /** What is shown changes when the device reports it. */
  private async configure(minutes: number) {
    const { device_id, switch_no } = this.item;
    this.showLoader = true;
    const config = { [`ATT${switch_no}`]: minutes };
    const outcome = await this.configuration.configure(device_id, config, () => this.ask());
    this.showLoader = false;
    if (outcome === 'silent') void this.toasts.bottomToast_Short(this.notSaved('notSaved'), 2000);
  }

  private ask() {
    this.mqtt.unsafePublishCustom(this.item.device_id, { ask: 'autooff_status' });
  }

  private readonly mqttHandler = (message: DeviceMessage) => {
    const { item } = this;
    if (message.device_id !== item.device_id) return;
    if (!message.data?.other?.['autooff_sup']) return;
    const reports = message.data.afs as { e: string; t: number }[] | undefined;
    const report = reports?.[(item.switch_no ?? 0) - 1];
    if (report?.e !== '0' && report?.e !== '1') return;
    this.autoOffSupportedByDevice = true;
    item.autooff_status = report.e === '1';
    if (item.autooff_status) item.autooff_time = report.t;
  };
}
