import { Injectable, inject } from '@angular/core';
import type { Codeset } from '../../../model/codeset';
import { roadOf, switchAction } from '../../../model/command-road';
import type { LanDevice } from '../../../model/device';
import { factoryRecord } from '../../../model/home-devices';
import type { AvailableDevice } from '../../../model/home-devices';
import { blasterOf } from '../../../model/ir-appliances';
import { sortShortcuts } from '../../../model/shortcuts';
import type { RemoteShortcut, SceneShortcut, SwitchShortcut } from '../../../model/shortcuts';
import { AnalyticsService } from '../../../services/analytics.service';
import { IrCommands } from '../../../services/commands/ir-commands.service';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

/** Nobody hears the app, and it knows of no way around: this shows by itself. */
const ONLY_CLOUD_WHILE_OFFLINE = '010';

/** What the members put on the Home tab, and the commands behind it. */
@Injectable()
export class HomeShortcuts {
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly commands = inject(SwitchCommands);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly infrared = inject(IrCommands);
  private readonly local = inject(LocalService);

  // The pickers change these lists in place, so they stay the same ones.
  readonly switches: SwitchShortcut[] = [];
  readonly scenes: SceneShortcut[] = [];
  readonly remotes: RemoteShortcut[] = [];
  isLoading = true;
  /** Nobody knows which shortcuts there are: none can be added. */
  hasFailed = false;
  private home?: string;
  private readonly codesets = new Map<string, Promise<Codeset>>();

  /** False when they can't be read, which the user has been told. */
  async load(data = this.data.quietly): Promise<boolean> {
    const home = this.local.getCurrentHome();
    if (!home) return false;
    // What was read before stands meanwhile.
    this.isLoading = this.home !== home;
    const stored = await data.getUserShortcuts(home);
    this.isLoading = false;
    this.hasFailed = !stored && this.home !== home;
    if (!stored || home !== this.local.getCurrentHome()) return false;
    this.home = home;
    const { switches, scenes, remotes } = sortShortcuts(stored);
    this.switches.splice(0, Infinity, ...switches);
    this.scenes.splice(0, Infinity, ...scenes);
    this.remotes.splice(0, Infinity, ...remotes);
    // So that the first tap needn't wait for it.
    for (const { ir } of remotes) this.codesetOf(ir.ir_appliance.remote_codeset).catch(() => undefined);
    return true;
  }

  async switch({ switch_appliance }: SwitchShortcut): Promise<void> {
    const { UDid, ...known } = switch_appliance;
    if (!this.devices.dev_avail[UDid.qd_id]) return this.alerts.tellUnreachable();
    const ids = { device_id: UDid.qd_id, UDid: UDid._id };
    const channel = this.devices.channelOf(UDid.qd_id, known.switch_no) ?? { ...known, ...ids };
    if (channel.show_loader) return;
    this.analytics.trackEvent('Shortcuts', 'trigger', 'switch');
    const action = switchAction({ ...known, ...ids }, !channel.isActive1);
    await this.commands.send(channel, action, undefined, { asksFirst: true, trustsBackend: true });
  }

  async press(shortcut: RemoteShortcut): Promise<void> {
    if (shortcut.show_loader) return;
    this.analytics.trackEvent('Shortcuts', 'trigger', 'remote');
    const { ir_appliance: appliance, meta } = shortcut.ir;
    const blaster = blasterOf(appliance);
    if (!blaster) return this.alerts.tell('HomePage.blasterGone', 'HomePage.blasterGoneText', appliance);
    const device = this.devices.dev_avail[blaster.qd_id];
    const code = this.commands.codeFor(this.devices.reachOf(blaster.qd_id));
    const road = roadOf(code);
    if (road === 'none' || code === ONLY_CLOUD_WHILE_OFFLINE) return;
    if (road === 'unreachable')
      return this.alerts.tell('common.unableToCommunicate', 'HomePage.cannotCommunicate');
    shortcut.show_loader = true;
    try {
      const codeset = await this.codesetOf(appliance.remote_codeset);
      const power_set = { 'POWER ON': 'ON', 'POWER OFF': 'OFF' }[meta.name];
      const state = { mode_set: 'COOL', ...(power_set && { power_set }) };
      if (road === 'cloud') await this.infrared.press(appliance, codeset, meta.name, { state });
      else
        await this.overLan(device, (onTheSpot) =>
          this.infrared.press(appliance, codeset, meta.name, { blaster: onTheSpot, state }),
        );
    } catch (failure) {
      // A refused request is none of the remote's faults.
      if (failure instanceof Error) void this.alerts.tell('common.sorry', 'HomePage.remoteBroken');
    } finally {
      shortcut.show_loader = false;
    }
  }

  async run(shortcut: SceneShortcut): Promise<void> {
    if (shortcut.show_loader) return;
    shortcut.show_loader = true;
    const reply = await this.data.ask.postTriggerScene({ sceneId: shortcut.scene._id });
    shortcut.show_loader = false;
    if (reply !== undefined) this.analytics.trackEvent('Shortcuts', 'trigger', 'scene');
  }

  /** The codes of a remote. One that can't be had is asked for again the next time. */
  codesetOf(id: string | null | undefined): Promise<Codeset> {
    const known = this.codesets.get(id ?? '');
    if (known) return known;
    const loading = this.infrared
      .load(id, { loader: false, silent: true, skipsVersionCheck: true })
      .catch(() => ({ codesets: [] }))
      .then(({ codesets: [codeset] }) => {
        if (codeset?.keys) return codeset;
        this.codesets.delete(id ?? '');
        throw new Error('Unable to fetch Remote');
      });
    this.codesets.set(id ?? '', loading);
    return loading;
  }

  /** Nobody else tells of a command that a device didn't take on the spot. */
  private async overLan<Answer>(
    device: AvailableDevice,
    send: (device: LanDevice) => Promise<Answer>,
  ): Promise<Answer> {
    try {
      return await send(factoryRecord(device) ?? {});
    } catch (failure) {
      if (!(failure instanceof Error)) {
        device.off_available = false;
        void this.alerts.tellUnreachable();
      }
      throw failure;
    }
  }
}
