import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulb, flash, settingsOutline, thermometerOutline, waterOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { Appliance } from '../../../model/appliances';
import { checkSensorSupport } from '../../../model/capabilities';
import { DIMMING_STEPS } from '../../../model/dimmer';
import { factoryRecord } from '../../../model/home-devices';
import { RoomReadings } from '../../../model/room-readings';
import type { SwitchChannel } from '../../../model/switch-channel';
import { DEVICE_FEATURES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { ApplianceCommands } from '../../../services/commands/appliance-commands.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { RoundSwitchComponent } from '../shared/round-switch.component';
import { AppliancePages } from '../shared/appliance-pages.service';
import { ApplianceScreenComponent } from '../shared/appliance-screen.component';

/** The carousel has asked already whether the cooler answers. */
const SENDING = { failure: 'FanPage.errorOccured', isTakenForReachable: true };

/** Works the fan and the pump of one air cooler. */
@Component({
  selector: 'page-cooler',
  templateUrl: './air-cooler.page.html',
  styleUrls: ['../shared/appliance-controls.css', './air-cooler.page.css'],
  imports: [ApplianceScreenComponent, IonIcon, IonRange, IonSpinner, RoundSwitchComponent, TranslatePipe],
  providers: [ApplianceCommands],
})
export default class AirCoolerPage implements OnInit {
  private readonly commands = inject(ApplianceCommands);
  private readonly devices = inject(LiveDevices);
  private readonly mqtt = inject(MqttService);
  private readonly pages = inject(AppliancePages);
  readonly screen = thisScreen();

  @Input({ required: true }) appliance!: Appliance;

  protected readonly theme = getPageTheme('KETTLE');
  protected readonly readings = new RoomReadings();
  protected current_speed = 1;
  protected show_power = false;
  protected show_temp = false;
  protected show_humid = false;
  protected fans: SwitchChannel[] = [];
  protected pumps: SwitchChannel[] = [];

  constructor() {
    addIcons({
      bulb,
      flash,
      'settings-outline': settingsOutline,
      'thermometer-outline': thermometerOutline,
      'water-outline': waterOutline,
    });
  }

  ngOnInit() {
    const { device_id, dynamic_attributes, switch_appliances = [] } = this.appliance;
    const has = (sensor: string) =>
      checkSensorSupport(factoryRecord(this.appliance), dynamic_attributes, sensor);
    [this.show_power, this.show_temp, this.show_humid] = ['reports_power', 'temperature', 'humidity'].map(
      has,
    );
    const those = ({ id }: { id: number }) =>
      switch_appliances.filter(({ feature }) => feature?.[0]?.id === id);
    this.fans = those(DEVICE_FEATURES.COOLER_FAN);
    this.pumps = those(DEVICE_FEATURES.COOLER_PUMP);
    this.screen.endsWith(this.devices.follow(device_id, this.hear));
    this.mqtt.unsafePublish(device_id, { force: true });
  }

  protected get isOn() {
    return this.fans.some(({ isActive1 }) => isActive1);
  }

  protected stepsOf = ({ dimming_steps }: SwitchChannel) => dimming_steps || DIMMING_STEPS;

  protected toggle = (channel: SwitchChannel) => this.commands.toggle(this.appliance, channel, SENDING);

  protected async setSpeed(fan: SwitchChannel, slider: IonRange) {
    this.current_speed = slider.value as number;
    const isSet = await this.commands.setLevel(this.appliance, fan, this.current_speed, SENDING);
    if (!isSet) slider.value = this.current_speed = fan.current_dimm ?? 1;
  }

  protected openFanSettings() {
    const own = this.appliance.switch_appliances?.filter(
      (channel) => this.fans.includes(channel) || this.pumps.includes(channel),
    );
    return this.pages.offerForFan(this.appliance, own ?? [], this.show_power);
  }

  private readonly hear = (message: FollowedMessage) => {
    const { device_id, news } = message;
    this.commands.hear(this.appliance, { ...message, data: news });
    this.readings.hear(device_id, news);
    const { dimmer, dimmers } = news.switch ?? {};
    if (dimmers || dimmer !== undefined) this.current_speed = this.fans[0]?.current_dimm ?? 1;
  };
}
