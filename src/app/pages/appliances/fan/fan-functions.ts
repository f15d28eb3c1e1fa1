import { Injectable, inject } from '@angular/core';
import { customAction, faultsAfter, shownValue } from '../../../model/custom-commands';
import type { FanCommand, FanMode } from '../../../model/fan';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';

/** What one model of fan can do beyond speed and light: modes, a timer, its speed in turns a minute, and faults. */
@Injectable()
export class FanFunctions {
  private readonly backend = inject(DataService);

  readonly known = reading<true>((ok, err) => {
    if (!this.device_id) return;
    this.backend.getCustomCommands(
      this.device_id,
      ({ customCommands, product_img }) => {
        this.commands = customCommands ?? [];
        this.product_img = product_img;
        // The fan may have answered first.
        this.read();
        ok(true);
      },
      err,
      { loader: false },
    );
  });
  product_img?: string;
  faults: FanCommand[] = [];
  private device_id = '';
  private commands: FanCommand[] = [];
  /** By `cmd_name`, as the screen shows them. */
  private values: Record<string, unknown> = {};
  private reported: Record<string, unknown> = {};

  load(device_id: string) {
    this.device_id = device_id;
    this.known.load();
  }

  hear(reported: Record<string, unknown> | undefined) {
    if (!reported) return;
    this.reported = reported;
    this.read();
  }

  get modes(): FanMode[] {
    return this.named('fan_mode')?.values ?? [];
  }

  get mode(): FanMode | undefined {
    return this.modes.find(({ value }) => value === this.values['fan_mode']);
  }

  get isModeOn() {
    return Number(this.values['fan_mode']) > 0;
  }

  get timer(): FanCommand | undefined {
    return this.named('fan_timer');
  }

  get remainingMinutes() {
    return this.timer?.show_remaining_time ? Number(this.values['fan_timer'] ?? 0) : 0;
  }

  get rpmRange(): FanCommand | undefined {
    return this.named('fan_rpm');
  }

  get rpm() {
    return Number(this.values['fan_rpm'] ?? 0);
  }

  setMode({ value }: FanMode) {
    this.values['fan_mode'] = value;
    this.send('fan_mode', value);
  }

  /** Shows once the fan reports it. */
  setTimer(minutes: number) {
    this.send('fan_timer', minutes / (this.timer?.divide_by_factor || 1));
  }

  setRpm(rpm: number) {
    this.values['fan_rpm'] = rpm;
    this.send('fan_rpm', rpm / (this.rpmRange?.divide_by_factor || 1));
  }

  private send(name: string, value: number) {
    const command = this.named(name)!;
    this.backend.postRPCFeature(customAction(this.device_id, command, value), undefined, () => this.read());
  }

  private read() {
    const reported = this.commands.filter(({ cmd_id }) => cmd_id in this.reported);
    const shown = reported.map((command) => [
      command.cmd_name,
      shownValue(command, this.reported[command.cmd_id]),
    ]);
    this.values = Object.fromEntries(shown.filter(([, value]) => value !== undefined));
    this.faults = faultsAfter(this.faults, this.commands, this.reported, 'fan_fault');
  }

  private named = (name: string) => this.commands.find(({ cmd_name }) => cmd_name === name);
}
