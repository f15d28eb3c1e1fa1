import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { TranslatePipe } from '@ngx-translate/core';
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
import { thisScreen } from '../../../core/this-screen';
import type { Appliance } from '../../../model/appliances';
import { checkSensorSupport } from '../../../model/capabilities';
import type { DynamicAttributes, SwitchReport } from '../../../model/device';
import { DIMMING_STEPS } from '../../../model/dimmer';
import { isFanLight, isMotor, speedStep, speedValue } from '../../../model/fan';
import type { FanMode } from '../../../model/fan';
import { factoryRecord } from '../../../model/home-devices';
import {
  applySwitchReport,
  colorPickerInputs,
  takeColor,
  takeLightReport,
} from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { getPageTheme } from '../../../model/theme';
import { ApplianceCommands } from '../../../services/commands/appliance-commands.service';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { textsOf } from '../../../services/texts';
import type { TextKey } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { NoSignalComponent } from '../../../shared/no-signal/no-signal.component';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { RoundSwitchComponent } from '../shared/round-switch.component';
import { TimerSheetComponent } from '../shared/timer-sheet.component';
import { AppliancePages } from '../shared/appliance-pages.service';
import { ApplianceScreenComponent } from '../shared/appliance-screen.component';
import { FanFunctions } from './fan-functions';
import { PairedAirConditioners } from './paired-air-conditioners';
import { TimeSpanPipe } from './time-span.pipe';

const SENDING = { failure: 'FanPage.errorOccured', toValue: speedValue };

/** Everything one smart fan can do. */
@Component({
  selector: 'page-fan',
  templateUrl: './fan.page.html',
  styleUrls: ['../shared/appliance-controls.css', './fan.page.css'],
  imports: [
    ApplianceScreenComponent,
    IonIcon,
    IonRange,
    NoSignalComponent,
    ReadStateComponent,
    RoundSwitchComponent,
    TimeSpanPipe,
    TimerSheetComponent,
    TranslatePipe,
  ],
  providers: [ApplianceCommands, FanFunctions, PairedAirConditioners],
})
export default class FanPage implements OnInit {
  private readonly airConditioners = inject(PairedAirConditioners);
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly channels = inject(ApplianceCommands);
  private readonly commands = inject(SwitchCommands);
  private readonly devices = inject(LiveDevices);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);
  private readonly pages = inject(AppliancePages);
  private readonly text = textsOf('FanPage');
  protected readonly functions = inject(FanFunctions);
  readonly screen = thisScreen();

  @Input({ required: true }) appliance!: Appliance;

  protected readonly theme = getPageTheme('FAN');
  protected motor?: SwitchChannel;
  protected lights: SwitchChannel[] = [];
  protected current_speed = 1;
  /** In watts. */
  protected power = 0;
  protected show_power = false;
  protected isTimerOpen = false;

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
    const { device_id, dynamic_attributes, switch_appliances = [], UDid } = this.appliance;
    this.motor = switch_appliances.find(isMotor);
    this.lights = switch_appliances.filter(isFanLight);
    this.current_speed = this.motor?.current_dimm || 1;
    this.functions.load(device_id);
    if (dynamic_attributes) this.enableSensors(dynamic_attributes);
    else
      this.backend.getDynamicAttributes(
        UDid,
        ({ dynamicAttributes }) => this.enableSensors(dynamicAttributes),
        undefined,
        { loader: false },
      );
    this.screen.endsWith(this.devices.follow(device_id, this.hear));
    this.ping();
  }

  protected get info() {
    return factoryRecord(this.appliance);
  }

  protected get steps() {
    return this.motor?.dimming_steps || DIMMING_STEPS;
  }

  /** A fan that wasn't heard of yet is not lost. */
  protected get isLost() {
    const { device_id, on_available, off_available } = this.appliance;
    return on_available === false && !off_available && !this.devices.reachOf(device_id).off_available;
  }

  protected canWork = (light: SwitchChannel) => light.switch_type === 'toggle' || hasColors(light);

  protected toggle = (channel: SwitchChannel) => this.channels.toggle(this.appliance, channel, SENDING);

  protected async setSpeed(motor: SwitchChannel, slider: IonRange) {
    this.current_speed = slider.value as number;
    if (await this.channels.setLevel(this.appliance, motor, this.current_speed, SENDING))
      // A fan that the cloud has lost can't report its speed.
      motor.current_dimm = this.current_speed;
    else slider.value = this.current_speed = motor.current_dimm || 1;
  }

  protected async workLight(light: SwitchChannel) {
    if (!hasColors(light)) return this.toggle(light);
    const { _id, switch_attribute_struct } = light;
    const { device_id, UDid } = this.appliance;
    Object.assign(light, { device_id, UDid, color_conf: { ...switch_attribute_struct, _id } });
    if (!this.devices.reachOf(device_id).on_available)
      return this.offerRetry('common.unableToCommunicate', 'common.unableToCommunicate2');
    takeColor(light, await this.navigation.open('ColorPickerPage', colorPickerInputs(light)));
  }

  protected async chooseMode() {
    const mode = await this.alerts.choose(
      this.functions.modes.map((value) => ({ text: { text: this.nameOf(value) }, value })),
    );
    if (!mode) return;
    this.functions.setMode(mode);
    const { extra_trigger } = mode;
    if (extra_trigger?.name !== 'AC_plus_Fan') return;
    if (!(await this.airConditioners.turnOn(this.appliance, this.info ?? {}, extra_trigger)))
      await this.offerRetry('FanPage.cantOnAcModeHead', 'FanPage.cantOnAcModeBody');
  }

  protected explainMode = (mode: FanMode) =>
    this.alerts.tell({ text: this.nameOf(mode) }, { text: mode.mode_desc! });

  protected showFaults() {
    return this.navigation.open('NotificationDispPage', {
      displayFaults: true,
      faults: this.functions.faults,
    });
  }

  protected openSettings() {
    const own = this.appliance.switch_appliances?.filter((one) => isMotor(one) || isFanLight(one));
    return this.pages.offerForFan(this.appliance, own ?? [], this.show_power);
  }

  private readonly hear = (message: FollowedMessage) => {
    const { news } = message;
    this.channels.hear(this.appliance, { ...message, data: news }, speedStep);
    if (news.switch) this.readSpeed(news.switch);
    if (news.power) this.power = (news.power as { power?: number }).power ?? 0;
    const light = this.lights.find(hasColors);
    if (light && news.color) takeLightReport(light, news.color);
    this.functions.hear(news.other?.['cmd'] as Record<string, unknown> | undefined);
  };

  private readSpeed({ dimmer, dimmers }: SwitchReport) {
    if (this.motor && (dimmers || dimmer !== undefined)) this.current_speed = this.motor.current_dimm ?? 1;
  }

  private ping() {
    this.mqtt.unsafePublish(this.appliance.device_id, { force: true });
  }

  /** Asks the fan again, through the cloud and on the spot. */
  private async refresh() {
    const { appliance } = this;
    this.ping();
    try {
      const report = await this.commands.probe(appliance.device_id, this.info ?? {});
      if (!report) return;
      appliance.off_available = true;
      applySwitchReport(appliance.switch_appliances ?? [], report, speedStep);
      this.readSpeed(report);
    } catch {
      appliance.off_available = false;
    }
  }

  private async offerRetry(title: TextKey, message: TextKey) {
    if (await this.alerts.confirm({ title, message, ok: 'common.retry', cancel: 'FanPage.ok' }))
      await this.refresh();
  }

  private enableSensors(attributes: DynamicAttributes | undefined) {
    this.show_power = checkSensorSupport(this.info, attributes, 'reports_power');
  }

  private nameOf = ({ label }: FanMode) => this.text('modeName', { label });
}

function hasColors({ switch_type, switch_attribute_struct }: SwitchChannel): boolean {
  const { rgb_channel, white_channel, www_channel } = switch_attribute_struct ?? {};
  return switch_type === 'color' && !!(rgb_channel || white_channel || www_channel);
}
