import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../core/navigation.service';
import type { SwitchAppliance } from '../../model/device';
import { serverId } from '../../model/ids';
import { DataService } from '../../services/data/data.service';
import { LocalService } from '../../services/local.service';
import { textsOf } from '../../services/texts';
import { AlertService } from '../../services/ui/alert.service';
import { ToastService } from '../../services/ui/toast.service';

type NamedSwitch = Pick<SwitchAppliance, '_id' | 'name' | 'appliance_type' | 'switch_type'>;
export type SwitchDescription = Partial<Pick<SwitchAppliance, 'name' | 'appliance_type'>>;

/** The first questions may follow each other closely, later ones only after a pause. */
const CLOSE_QUESTIONS = 3;
const PAUSE = 30 * 60_000;

/** Asks users for the name or the type of a switch that has none of its own, and not too often. */
@Injectable({ providedIn: 'root' })
export class SwitchNaming {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('SwitchesInRoomPage');

  /** To be called when a switch was used. `changed` hears what the backend has taken. */
  consider(channel: NamedSwitch, changed: (change: SwitchDescription) => void) {
    const lacksType = !channel.appliance_type;
    if (!lacksType && !/Switch\s\S/.test(channel.name)) return;
    const count = Number(this.local.getApplianceAlertCount());
    const last = Number(this.local.getApplianceAlertTimer());
    if (count >= CLOSE_QUESTIONS && Date.now() - last < PAUSE) return;
    this.local.setApplianceAlertTimer(Date.now());
    this.local.setApplianceAlertCount(count + 1);
    if (lacksType) void this.askForType(channel, changed);
    else void this.askForName(channel, changed);
  }

  private async askForName(channel: NamedSwitch, changed: (change: SwitchDescription) => void) {
    const answer = await this.alerts.ask({
      title: 'SwitchesInRoomPage.switchName',
      message: 'SwitchesInRoomPage.switchNameMessage',
      fields: [{ name: 'name', placeholder: this.text('enterName') }],
      ok: 'common.submit',
    });
    // A switch without any name could not be told from others.
    if (answer?.name.trim()) await this.save(channel, { name: answer.name }, changed);
  }

  private async askForType(channel: NamedSwitch, changed: (change: SwitchDescription) => void) {
    const isWanted = await this.alerts.confirm({
      title: 'SwitchesInRoomPage.applianceType',
      message: 'SwitchesInRoomPage.applianceMessage',
      ok: 'common.select',
    });
    if (!isWanted) return;
    const { appliance_type: app_type, switch_type } = channel;
    const type = await this.navigation.open('SelectApplianceTypePage', { app_type, switch_type });
    if (type) await this.save(channel, { appliance_type: type }, changed);
  }

  private async save(
    channel: NamedSwitch,
    change: SwitchDescription,
    changed: (change: SwitchDescription) => void,
  ) {
    if ((await this.data.ask.postEditSwitch({ id: serverId(channel), ...change })) === undefined) return;
    changed(change);
    void this.toasts.bottomToast_Short(this.text('switchEdited'));
  }
}
