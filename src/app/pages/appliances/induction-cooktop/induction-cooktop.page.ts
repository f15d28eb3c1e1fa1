import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flash, settingsOutline, speedometerOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { Appliance } from '../../../model/appliances';
import { checkSensorSupport } from '../../../model/capabilities';
import { COOKTOP_ROWS, levelOf, takeCommands } from '../../../model/cooktop';
import type { CooktopCommand, CooktopFunction } from '../../../model/cooktop';
import { customAction } from '../../../model/custom-commands';
import { factoryRecord } from '../../../model/home-devices';
import type { SwitchChannel } from '../../../model/switch-channel';
import { CUSTOM_COMMAND_TYPES } from '../../../model/tables/device-types';
import { getPageTheme } from '../../../model/theme';
import { ApplianceCommands } from '../../../services/commands/appliance-commands.service';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { RoundSwitchComponent } from '../shared/round-switch.component';
import { TimerSheetComponent } from '../shared/timer-sheet.component';
import { AppliancePages } from '../shared/appliance-pages.service';
import { ApplianceScreenComponent } from '../shared/appliance-screen.component';

/** Works one induction cooktop: its power, and what its model can cook. */
@Component({
  selector: 'page-inductoin-cooktop',
  templateUrl: './induction-cooktop.page.html',
  styleUrls: ['../shared/appliance-controls.css', './induction-cooktop.page.css'],
  imports: [
    ApplianceScreenComponent,
    IonIcon,
    ReadStateComponent,
    RoundSwitchComponent,
    TimerSheetComponent,
    TranslatePipe,
  ],
  providers: [ApplianceCommands],
})
export default class InductionCooktopPage implements OnInit {
  private readonly backend = inject(DataService);
  private readonly commands = inject(ApplianceCommands);
  private readonly devices = inject(LiveDevices);
  private readonly mqtt = inject(MqttService);
  private readonly pages = inject(AppliancePages);
  readonly screen = thisScreen();

  @Input({ required: true }) appliance!: Appliance;

  protected readonly theme = getPageTheme('INDUCTION_COOKTOP');
  /** What it can cook, in rows. */
  protected readonly programs: Reading<CooktopCommand[]> = reading<CooktopCommand[]>((ok, err) =>
    this.backend.getCustomCommands(
      this.hardwareId,
      ({ customCommands }) => {
        this.supportedCustomCommands = customCommands ?? [];
        // The cooktop may have answered first.
        if (this.reported) takeCommands(this.supportedCustomCommands, this.reported);
        ok(COOKTOP_ROWS.flatMap((name) => this.named(name) ?? []));
      },
      err,
    ),
  );
  /** In watts, as reported. */
  protected power?: number | string;
  /** The tile whose time is being set. */
  protected timer?: CooktopFunction;
  protected isTimerOpen = false;
  private confirm?: () => void;
  /** Gives the highlight back to what runs, if no time is set. */
  private giveUp?: () => void;
  private supportedCustomCommands: CooktopCommand[] = [];
  private reported?: Record<string, unknown>;

  constructor() {
    addIcons({
      flash,
      'settings-outline': settingsOutline,
      'speedometer-outline': speedometerOutline,
    });
  }

  ngOnInit() {
    this.screen.endsWith(this.devices.follow(this.hardwareId, this.hear));
    this.mqtt.unsafePublish(this.appliance.device_id, { force: true });
  }

  protected get channels(): SwitchChannel[] {
    return this.appliance.switch_appliances ?? [];
  }

  protected get isOn() {
    return this.channels.some(({ isActive1 }) => isActive1);
  }

  protected get rpm() {
    return this.named('fan_rpm')?.current_value ?? 0;
  }

  protected readonly levelOf = levelOf;

  protected isChosen = (
    { cmd_name, selected_mode_index }: CooktopCommand,
    tile: CooktopFunction,
    at: number,
  ) => (cmd_name === 'other_modes' ? !!tile.current_value : selected_mode_index === at);

  protected trigger(channel: SwitchChannel) {
    return this.commands.toggle(this.appliance, channel, {
      failure: 'InductionCooktopPage.errorOccured',
    });
  }

  /** `by` says how much higher the level is to be. */
  protected handleCustomSelection(row: CooktopCommand, at: number, by = 0) {
    const tile = row.values![at];
    const { reported } = this;
    const { sub_feature_index } = tile;
    const known = this.supportedCustomCommands.map(({ selected_mode_index }) => selected_mode_index);
    const goBack = () => {
      for (const [index, command] of this.supportedCustomCommands.entries())
        command.selected_mode_index = known[index];
      tile.sub_feature_index = sub_feature_index;
      // It may have told more meanwhile.
      if (this.reported !== reported) takeCommands(this.supportedCustomCommands, this.reported!);
    };
    for (const command of this.supportedCustomCommands) command.selected_mode_index = -1;
    row.selected_mode_index = at;
    const command = tile.cmd_type ? tile : row;
    switch (tile.type) {
      case 'Timer':
        [this.timer, this.isTimerOpen, this.giveUp] = [tile, true, goBack];
        // What the cooktop tells while the time is chosen is of the program before.
        this.confirm = () => (row.selected_mode_index = at);
        break;
      case 'select':
        this.sendCustomCommand(command, tile.value, goBack);
        break;
      case 'range':
        tile.sub_feature_index = levelOf({ ...tile, sub_feature_index: levelOf(tile) + by });
        this.sendCustomCommand(command, tile.sub_values?.values?.[tile.sub_feature_index]?.value, goBack);
        break;
      default:
        console.warn('[Error] Check the type of command', tile.type);
    }
  }

  protected postTimer(minutes: number) {
    const { cmd_id, cmd_type } = this.timer!;
    const goBack = this.giveUp;
    this.giveUp = undefined;
    this.confirm?.();
    const mode = this.supportedCustomCommands.findLast((command) => command.cmd_id === cmd_id);
    const isList = Number(cmd_type) === CUSTOM_COMMAND_TYPES.ARRAY;
    const value = isList ? [(mode?.selected_mode_index ?? -1) + 1, minutes] : minutes;
    this.sendCustomCommand({ cmd_id, cmd_type }, value, goBack);
  }

  protected closeTimer() {
    this.isTimerOpen = false;
    this.giveUp?.();
    this.giveUp = undefined;
  }

  protected openInductionCooktopSettings() {
    const { appliance, pages } = this;
    const energy = {
      text: 'InductionCooktopPage.energyConsumption',
      value: () => pages.energy(appliance),
    } as const;
    const measures = checkSensorSupport(
      factoryRecord(appliance),
      appliance.dynamic_attributes,
      'reports_power',
    );
    return pages.offer([
      { text: 'InductionCooktopPage.schedules', value: () => pages.schedules(appliance, 'cooking') },
      { text: 'InductionCooktopPage.history', value: () => pages.history(appliance, 'device') },
      ...(measures ? [energy] : []),
    ]);
  }

  private get hardwareId() {
    return factoryRecord(this.appliance)?.device_id ?? this.appliance.device_id;
  }

  private named = (name: string) =>
    this.supportedCustomCommands.findLast(({ cmd_name }) => cmd_name === name);

  /** What comes of it shows in the cooktop's next report. */
  private sendCustomCommand(
    command: Pick<CooktopFunction, 'cmd_id' | 'cmd_type'>,
    value: unknown,
    err?: () => void,
  ) {
    const action = customAction(this.hardwareId, command as CooktopCommand, value);
    this.backend.postRPCFeature(action, undefined, err);
  }

  private readonly hear = (message: FollowedMessage) => {
    const { other, power } = message.news;
    this.commands.hear(this.appliance, { ...message, data: message.news });
    if (power) this.power = (power as { power?: number | string }).power ?? this.power;
    const reported = other?.['cmd'] as Record<string, unknown> | undefined;
    if (!reported) return;
    this.reported = reported;
    takeCommands(this.supportedCustomCommands, reported);
  };
}
