import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulb, flash, settingsOutline, thermometerOutline, waterOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { checkSensorSupport } from '../../../model/capabilities';
import type { DeviceMessage } from '../../../model/device';
import { DIMMING_STEPS } from '../../../model/dimmer';
import { factoryRecord } from '../../../model/home-devices';
import { RoomReadings } from '../../../model/room-readings';
import type { SwitchChannel } from '../../../model/switch-channel';
import { DEVICE_FEATURES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { ApplianceCommands } from '../../../services/commands/appliance-commands.service';
import { EventsService } from '../../../services/events.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { RoundSwitchComponent } from '../../../shared/round-switch.component';
import { ApplianceOptions } from '../shared/appliance-options.service';
import type { Appliance } from '../shared/appliance-options.service';
import { ApplianceScreenComponent } from '../shared/appliance-screen.component';

/** The carousel has asked already whether the cooler answers. */
const SENDING = { failure: 'FanPage.errorOccured', isTakenForReachable: true };

/** Works the fan and the pump of one air cooler. */
@Component({
  selector: 'page-cooler',
  templateUrl: './air-cooler.page.html',
  styleUrls: ['../../../shared/appliance-controls.css', './air-cooler.page.css'],
  imports: [ApplianceScreenComponent, IonIcon, IonRange, RoundSwitchComponent, TranslatePipe],
  providers: [ApplianceCommands],
})
export class AirCoolerPage implements OnDestroy, OnInit {
  private readonly commands = inject(ApplianceCommands);
  private readonly events = inject(EventsService);
  private readonly mqtt = inject(MqttService);
  private readonly options = inject(ApplianceOptions);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) cooler_obj!: Appliance;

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
    const { device_id, dynamic_attributes, switch_appliances = [] } = this.cooler_obj;
    const has = (sensor: string) =>
      checkSensorSupport(factoryRecord(this.cooler_obj), dynamic_attributes, sensor);
    [this.show_power, this.show_temp, this.show_humid] = ['reports_power', 'temperature', 'humidity'].map(
      has,
    );
    const those = ({ id }: { id: number }) =>
      switch_appliances.filter(({ feature }) => feature?.[0]?.id === id);
    this.fans = those(DEVICE_FEATURES.COOLER_FAN);
    this.pumps = those(DEVICE_FEATURES.COOLER_PUMP);
    this.events.subscribe('_mqt', this.hear);
    this.mqtt.unsafePublish(device_id, { force: true });
  }

  ngOnDestroy() {
    this.events.unsubscribe('_mqt', this.hear);
  }

  protected get isOn() {
    return this.fans.some(({ isActive1 }) => isActive1);
  }

  protected stepsOf = ({ dimming_steps }: SwitchChannel) => dimming_steps || DIMMING_STEPS;

  protected toggle = (channel: SwitchChannel) => this.commands.toggle(this.cooler_obj, channel, SENDING);

  protected async setSpeed(fan: SwitchChannel, slider: IonRange) {
    const known = this.current_speed;
    this.current_speed = slider.value as number;
    const isSet = await this.commands.setLevel(this.cooler_obj, fan, this.current_speed, SENDING);
    if (!isSet) slider.value = this.current_speed = known;
  }

  protected openFanSettings() {
    const schedules = {
      text: 'FanPage.schedules',
      screen: 'DisplaySchedulePage',
      open: () => this.goToSchedules(),
    };
    const history = {
      text: 'FanPage.history',
      screen: 'SwitchHistoryPage',
      open: () => this.options.history(this.cooler_obj, 'device'),
    };
    const energy = {
      text: 'FanPage.energyConsumption',
      screen: 'PowerStatsPage',
      open: () => this.options.energy(this.cooler_obj),
    };
    return this.options.offer([schedules, history, ...(this.show_power ? [energy] : [])], 'Options');
  }

  private async goToSchedules() {
    const own = this.cooler_obj.switch_appliances?.filter(
      (channel) => this.fans.includes(channel) || this.pumps.includes(channel),
    );
    const channel = await this.options.choose(
      (own ?? []).map((data) => ({ text: data.name, data })),
      this.translate.instant('FanPage.schedulesSwitches'),
    );
    if (channel) await this.options.channelSchedules(this.cooler_obj, channel);
  }

  private readonly hear = (message: DeviceMessage) => {
    if (!this.commands.hear(this.cooler_obj, message)) return;
    const { device_id, data } = message;
    if (data) this.readings.hear(device_id, data);
    const { dimmer, dimmers } = data?.switch ?? {};
    if (dimmers || dimmer !== undefined) this.current_speed = this.fans[0]?.current_dimm ?? 1;
  };
}
