import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulb, flame, settingsOutline, shieldCheckmark, warning } from 'ionicons/icons';
import { map, of, race, timer } from 'rxjs';
import type { Observable, Subscription } from 'rxjs';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { Appliance } from '../../../model/appliances';
import { build } from '../../../model/build-settings';
import { FAN_LEVELS, FAN_STEPS, does, gasRisk, smokeRisk, takeReport } from '../../../model/chimney';
import type { DeviceAction } from '../../../model/device';
import type { SwitchChannel } from '../../../model/switch-channel';
import { DEVICE_FEATURES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { CONFIRMATION, SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { RoundSwitchComponent } from '../shared/round-switch.component';
import { AppliancePages } from '../shared/appliance-pages.service';
import { ApplianceScreenComponent } from '../shared/appliance-screen.component';

const TILES = [
  { feature: 'CHIMNEY_LIGHT', icon: 'bulb' },
  { feature: 'CHIMNEY_HEAT', icon: 'flame' },
] as const;

/** Clears the air over a stove: power, light, heat and the speed of the fan. */
@Component({
  selector: 'page-chimney',
  templateUrl: './chimney.page.html',
  styleUrls: ['../shared/appliance-controls.css', './chimney.page.css'],
  imports: [ApplianceScreenComponent, IonIcon, IonSpinner, RoundSwitchComponent, TranslatePipe],
})
export default class ChimneyPage implements OnInit {
  private readonly backend = inject(DataService);
  private readonly commands = inject(SwitchCommands);
  private readonly devices = inject(LiveDevices);
  private readonly mqtt = inject(MqttService);
  private readonly pages = inject(AppliancePages);
  private readonly isDemo = inject(LocalService).isDemoUser();
  private readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();

  @Input({ required: true }) appliance!: Appliance;

  protected readonly theme = getPageTheme('CHIMNEY');
  protected readonly levels = FAN_LEVELS;
  /** 1 on, 0 off, as reported. */
  protected powerOn?: number = 0;
  /** The fan's speed as the chimney speaks of it: 0, 33, 66 or 99. */
  protected dimmer = 0;
  protected gas = 0;
  protected smoke = 0;
  protected show_loader_power = false;
  protected fans: SwitchChannel[] = [];
  private powerWait?: Subscription;
  protected tiles: { channel: SwitchChannel; label: string; icon: string }[] = [];

  constructor() {
    addIcons({
      bulb,
      flame,
      'settings-outline': settingsOutline,
      'shield-checkmark': shieldCheckmark,
      warning,
    });
  }

  ngOnInit() {
    this.fans = this.channels.filter((channel) => does(channel, 'CHIMNEY_FAN'));
    this.tiles = TILES.flatMap(({ feature, icon }) =>
      this.channels
        .filter((channel) => does(channel, feature))
        .map((channel) => ({ channel, icon, label: DEVICE_FEATURES[feature].switch_name })),
    );
    this.mqtt.unsafePublish(this.appliance.qd_id, { force: true });
    this.screen.endsWith(this.devices.follow(this.appliance.device_id, this.hear));
    this.screen.endsWith(() => this.powerWait?.unsubscribe());
  }

  protected get channels(): SwitchChannel[] {
    return this.appliance.switch_appliances ?? [];
  }

  protected get badge() {
    return this.powerOn === 1 ? 'ChimneyPage.running' : this.powerOn === 0 ? 'ChimneyPage.off' : undefined;
  }

  /** The faster the fan, the faster the rings; two are on their way at a time. */
  protected get pulse() {
    return { 33: '5s', 66: '3s', 99: '2s' }[this.dimmer] ?? '0s';
  }

  protected get risks() {
    return [
      { text: 'ChimneyPage.gas', picture: 'gas_sensor', risk: gasRisk(this.gas) },
      { text: 'ChimneyPage.smoke', picture: 'smoke_sensor', risk: smokeRisk(this.smoke) },
    ];
  }

  protected isRegulated = ({ dimming_steps }: SwitchChannel) => dimming_steps === FAN_STEPS;

  /** Switches a light or the heat; with a level, sets the fan to it. What comes of it shows in the next report. */
  protected async trigger(channel: SwitchChannel, level?: (typeof FAN_LEVELS)[number]) {
    const { device_id: device, UDid: userdevice } = this.appliance;
    const action = {
      device,
      userdevice,
      switch_no: channel.switch_no,
      id: channel._id,
      key: Date.now(),
      mobId: build.command_guard,
      act_type: { regulator: 'regulate', toggle: 'switch' }[channel.switch_type as string],
      switch_state: level?.level === 0 || channel.current_status === 1 ? 0 : 1,
      dimm_value: level?.value ?? null,
    } as DeviceAction;
    const known = this.dimmer;
    this.dimmer = level?.value ?? known;
    if (this.isDemo) {
      channel.current_status = action.switch_state;
      return;
    }
    const road = await this.commands.send(channel, action, undefined, { replacesEarlier: true });
    if (!road && level) this.dimmer = known;
  }

  protected powerTrigger() {
    const action = this.powerOn === 1 ? 0 : 1;
    if (this.isDemo) return this.showPower(action);
    this.show_loader_power = true;
    this.backend.postTriggerPower(
      { udId: this.appliance._id, action },
      () => this.awaitPower(action),
      () => (this.show_loader_power = false),
    );
  }

  /** The chimney tells by itself. Where nobody can hear it, the backend's word counts. */
  private awaitPower(asked: number) {
    if (!this.show_loader_power) return;
    const silence: Observable<void> = this.mqtt.mqttClosed() ? of(undefined) : this.mqtt.lost;
    this.powerWait?.unsubscribe();
    this.powerWait = race(
      silence.pipe(map(() => true)),
      timer(CONFIRMATION).pipe(map(() => false)),
    ).subscribe((isUnheard) => {
      this.show_loader_power = false;
      if (isUnheard) this.showPower(asked);
    });
  }

  private showPower(power: number) {
    this.powerOn = power;
    // Without power nothing of it works.
    if (!power) this.dimmer = takeReport(this.channels, { power }, this.dimmer);
  }

  protected goToSettings() {
    const { appliance, pages } = this;
    const workflows = () => this.navigation.open('WorkFlowPage', { wfData: appliance });
    const settings = () => pages.additionalSettings(appliance, 'ChimneyPage.features');
    return pages.offer([
      { text: 'ChimneyPage.schedules', value: () => this.goToSchedules() },
      { text: 'ChimneyPage.workflows', value: workflows },
      { text: 'ChimneyPage.history', value: () => pages.history(appliance, 'device') },
      { text: 'ChimneyPage.additionalSettings', value: settings },
    ]);
  }

  private goToSchedules() {
    const { appliance, pages } = this;
    const own = this.channels.filter((channel) =>
      (['CHIMNEY_LIGHT', 'CHIMNEY_HEAT', 'CHIMNEY_FAN'] as const).some((feature) => does(channel, feature)),
    );
    const power = () => pages.schedules({ ...appliance, name: 'Power' }, 'power');
    return pages.channelSchedules(appliance, own, 'ChimneyPage.switches', [
      { text: 'ChimneyPage.power', value: power },
    ]);
  }

  private readonly hear = ({ news }: FollowedMessage) => {
    const { switch: report, sns } = news;
    if (report?.relays) {
      this.powerOn = report['power'] as number | undefined;
      this.show_loader_power = false;
      this.powerWait?.unsubscribe();
      this.dimmer = takeReport(this.channels, report, this.dimmer);
    }
    if (sns?.['gas']?.length) this.gas = parseFloat(String(sns['gas'][0].v));
    if (sns?.['smoke']?.length) this.smoke = parseFloat(String(sns['smoke'][0].v));
  };
}
