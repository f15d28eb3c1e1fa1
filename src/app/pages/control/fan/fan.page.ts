import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonRange } from '@ionic/angular/ion-range';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  bulb,
  informationCircleOutline,
  mailUnreadOutline,
  options,
  settingsOutline,
  timerOutline,
} from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { checkSensorSupport } from '../../../model/capabilities';
import { dimmerAction, roadOf, switchAction } from '../../../model/command-road';
import type { DeviceAction, DeviceMessage, DynamicAttributes, SwitchReport } from '../../../model/device';
import { DIMMING_STEPS } from '../../../model/dimmer';
import { isFanLight, isMotor, speedStep, speedValue } from '../../../model/fan';
import type { FanDevice, FanMode } from '../../../model/fan';
import { factoryRecord } from '../../../model/home-devices';
import {
  applySwitchReport,
  colorPickerInputs,
  takeColor,
  takeLightReport,
} from '../../../model/switch-channel';
import type { PickedColor, SwitchChannel } from '../../../model/switch-channel';
import { getPageTheme } from '../../../model/theme';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { NoSignalComponent } from '../../../shared/no-signal/no-signal.component';
import { RoundSwitchComponent } from '../../../shared/round-switch.component';
import { TimerSheetComponent } from '../../../shared/timer-sheet.component';
import { FanFunctions } from './fan-functions';
import { PairedAirConditioners } from './paired-air-conditioners';
import { TimeSpanPipe } from './time-span.pipe';

/** Everything one smart fan can do. */
@Component({
  selector: 'page-fan',
  templateUrl: './fan.page.html',
  styleUrls: [
    '../../../shared/appliance-screen.css',
    '../../../shared/appliance-controls.css',
    './fan.page.css',
  ],
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonModal,
    IonRange,
    IonTitle,
    IonToolbar,
    NoSignalComponent,
    RoundSwitchComponent,
    TimeSpanPipe,
    TimerSheetComponent,
    TranslatePipe,
  ],
  providers: [FanFunctions, PairedAirConditioners],
})
export class FanPage implements OnDestroy, OnInit {
  private readonly airConditioners = inject(PairedAirConditioners);
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly commands = inject(SwitchCommands);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly sheets = inject(ActionSheetController);
  private readonly translate = inject(TranslateService);
  protected readonly functions = inject(FanFunctions);
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) fan_obj!: FanDevice;

  protected readonly theme = getPageTheme('FAN');
  protected motor?: SwitchChannel;
  protected lights: SwitchChannel[] = [];
  protected current_speed = 1;
  /** In watts. */
  protected power = 0;
  protected show_power = false;
  protected isTimerOpen = false;
  /** A command is on its way: it is the only one. */
  private show_loader = false;

  constructor() {
    addIcons({
      bulb,
      'information-circle-outline': informationCircleOutline,
      'mail-unread-outline': mailUnreadOutline,
      options,
      'settings-outline': settingsOutline,
      'timer-outline': timerOutline,
    });
  }

  ngOnInit() {
    const { dynamic_attributes, switch_appliances, UDid } = this.fan_obj;
    this.motor = switch_appliances.find(isMotor);
    this.lights = switch_appliances.filter(isFanLight);
    this.current_speed = this.motor?.current_dimm || 1;
    this.functions.load(this.info.device_id);
    if (dynamic_attributes) this.enableSensors(dynamic_attributes);
    else
      this.backend.getDynamicAttributes(
        UDid,
        ({ dynamicAttributes }) => this.enableSensors(dynamicAttributes),
        undefined,
        { loader: false },
      );
    this.events.subscribe('_mqt', this.hear);
    this.ping();
  }

  ngOnDestroy() {
    this.events.unsubscribe('_mqt', this.hear);
  }

  protected get info() {
    return factoryRecord(this.fan_obj)!;
  }

  protected get steps() {
    return this.motor?.dimming_steps || DIMMING_STEPS;
  }

  /** A fan that wasn't heard of yet is not lost. */
  protected get isLost() {
    return this.fan_obj.on_available === false && !this.fan_obj.off_available;
  }

  protected canWork = (light: SwitchChannel) => light.switch_type === 'toggle' || hasColors(light);

  protected get settings() {
    return [
      { screen: 'DisplaySchedulePage', text: 'FanPage.schedules', open: () => this.goToSchedules() },
      {
        screen: 'SwitchHistoryPage',
        text: 'FanPage.history',
        open: () =>
          this.navigation.open<unknown>('SwitchHistoryPage', { switch: this.fan_obj, type: 'device' }),
      },
      {
        screen: 'PowerStatsPage',
        text: 'FanPage.energyConsumption',
        open: () =>
          this.navigation.open('PowerStatsPage', { devices: [this.fan_obj.device_id], scope: 'device' }),
      },
    ].filter(({ screen }) => screen !== 'PowerStatsPage' || this.show_power);
  }

  protected toggle(channel: SwitchChannel) {
    return this.send(channel, switchAction(this.target(channel), !channel.isActive1));
  }

  protected async setSpeed(motor: SwitchChannel, slider: IonRange) {
    const known = this.current_speed;
    this.current_speed = slider.value as number;
    const dimm_value = speedValue(this.current_speed, this.steps);
    const action = { ...dimmerAction(this.target(motor), this.current_speed), dimm_value };
    if (!(await this.send(motor, action))) slider.value = this.current_speed = known;
  }

  protected async workLight(light: SwitchChannel) {
    if (!hasColors(light)) return this.toggle(light);
    const { _id, switch_attribute_struct } = light;
    const { device_id, UDid } = this.fan_obj;
    Object.assign(light, { device_id, UDid, color_conf: { ...switch_attribute_struct, _id } });
    if (!this.fan_obj.on_available)
      return this.offerRetry('common.unableToCommunicate', 'common.unableToCommunicate2');
    takeColor(light, await this.navigation.open<PickedColor>('ColorPickerPage', colorPickerInputs(light)));
  }

  protected async chooseMode() {
    const buttons = this.functions.modes.map((mode) => ({ text: this.nameOf(mode), data: mode }));
    const mode = await this.choose(buttons);
    if (!mode) return;
    this.functions.setMode(mode);
    const { extra_trigger } = mode;
    if (extra_trigger?.name !== 'AC_plus_Fan') return;
    if (!(await this.airConditioners.turnOn(this.fan_obj, this.info, extra_trigger)))
      this.offerRetry('FanPage.cantOnAcModeHead', 'FanPage.cantOnAcModeBody');
  }

  protected async explainMode(mode: FanMode) {
    await this.alerts.showConfirmWithCustomButtons(this.nameOf(mode), mode.mode_desc!, [
      { text: this.text('FanPage.ok'), role: 'cancel' },
    ]);
  }

  protected showFaults() {
    return this.navigation.open<unknown>('NotificationDispPage', {
      displayFaults: true,
      faults: this.functions.faults,
    });
  }

  protected async openSettings() {
    const { settings } = this;
    const open = await this.choose(settings.map(({ text, open }) => ({ text: this.text(text), data: open })));
    await open?.();
  }

  private async goToSchedules() {
    const channels = this.fan_obj.switch_appliances.filter((one) => isMotor(one) || isFanLight(one));
    const channel = await this.choose(
      channels.map((data) => ({ text: data.name, data })),
      this.text('FanPage.schedulesSwitches'),
    );
    if (!channel) return;
    Object.assign(channel, { UDid: this.fan_obj._id, device_id: this.fan_obj.qd_id });
    await this.navigation.open('DisplaySchedulePage', { switch: channel, type: 'switch' });
  }

  /** What the user picks from a sheet; nothing when it is waved away. */
  private async choose<Choice>(buttons: { text: string; data: Choice }[], header?: string) {
    const sheet = await this.sheets.create({ header, buttons });
    await sheet.present();
    return (await sheet.onDidDismiss<Choice>()).data;
  }

  /** False for a command that nobody carried out. */
  private async send(channel: SwitchChannel, action: DeviceAction): Promise<boolean> {
    if (this.show_loader) return false;
    const road = roadOf(this.commands.codeFor(this.fan_obj), { prefersLan: this.local.getUseOfflineMode() });
    if (road !== 'cloud' && road !== 'lan') return false;
    this.show_loader = true;
    try {
      const isOnTheSpot = road === 'lan';
      const isOn = isOnTheSpot && (await this.commands.overLan(action, this.info));
      if (!isOnTheSpot) await this.commands.overCloud(action);
      if (action.act_type === 'switch') channel.isActive1 = isOnTheSpot ? isOn : !!action.switch_state;
      // A fan that the cloud has lost can't report its speed.
      else if (isOnTheSpot) channel.current_dimm = this.current_speed;
      return true;
    } catch {
      if (road === 'lan')
        void this.alerts.showAlert(this.text('common.sorry'), this.text('FanPage.errorOccured'));
      return false;
    } finally {
      this.show_loader = false;
    }
  }

  /** Commands name the fan's registration, not the channel's record. */
  private target(channel: SwitchChannel) {
    const { _id, device_id, UDid } = this.fan_obj;
    return { ...channel, _id, device_id, UDid };
  }

  private readonly hear = ({ device_id, status, data }: DeviceMessage) => {
    if (device_id !== this.info.device_id) return;
    if (status !== undefined) this.fan_obj.on_available = status === 1 || status === 3;
    if (!data) return;
    if (data.switch) this.takeReport(data.switch);
    if (data.power) this.power = (data.power as { power?: number }).power ?? 0;
    const light = this.lights.find(hasColors);
    if (light && data.color) takeLightReport(light, data.color);
    this.functions.hear(data.other?.['cmd'] as Record<string, unknown> | undefined);
  };

  private takeReport(report: SwitchReport) {
    applySwitchReport(this.fan_obj.switch_appliances, report, speedStep);
    if (this.motor && (report.dimmers || report.dimmer !== undefined))
      this.current_speed = this.motor.current_dimm ?? 1;
  }

  private ping() {
    this.mqtt.unsafePublish(this.fan_obj.device_id, { force: true });
  }

  /** Asks the fan again, through the cloud and on the spot. */
  private async refresh() {
    this.ping();
    try {
      const report = await this.commands.probe(this.info.device_id, this.info);
      if (!report) return;
      this.fan_obj.off_available = true;
      this.takeReport(report);
    } catch {
      this.fan_obj.off_available = false;
    }
  }

  private offerRetry(header: string, message: string) {
    void this.alerts.showConfirmWithCustomButtons(this.text(header), this.text(message), [
      { text: this.text('FanPage.ok'), role: 'cancel' },
      { text: this.text('common.retry'), handler: () => void this.refresh() },
    ]);
  }

  private enableSensors(attributes: DynamicAttributes | undefined) {
    this.show_power = checkSensorSupport(this.info, attributes, 'reports_power');
  }

  private nameOf = ({ label }: FanMode) => this.text('FanPage.modeName', { label });
  private text = (key: string, values?: object): string => this.translate.instant(key, values);
}

function hasColors({ switch_type, switch_attribute_struct }: SwitchChannel): boolean {
  const { rgb_channel, white_channel, www_channel } = switch_attribute_struct ?? {};
  return switch_type === 'color' && !!(rgb_channel || white_channel || www_channel);
}
