import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import type { Appliance } from '../../../model/appliances';
import { isShown } from '../../../model/home-devices';
import type { SwitchChannel } from '../../../model/switch-channel';
import { AdditionalSettingsSchema } from '../../../model/tables/additional-settings';
import { DataService } from '../../../services/data/data.service';
import type { TextKey } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import type { Choice, Words } from '../../../services/ui/alert.service';
import type { InputsOf } from '../../../screens';

type Way = Choice<() => unknown>;
type Schedules = InputsOf<'DisplaySchedulePage'>;

/** The ways from an appliance's page to its schedules, energy, history and settings. */
@Injectable({ providedIn: 'root' })
export class AppliancePages {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly navigation = inject(NavigationService);

  /** Lets the user pick a way and follows it. */
  async offer(ways: Way[], header: Words = { text: 'Options' }) {
    const open = await this.alerts.choose(ways, header);
    await open?.();
  }

  /** `more` is what the schedules of something that cooks need to know. */
  schedules = (
    appliance: Appliance,
    type: Schedules['type'],
    more?: Pick<Schedules, 'recipes' | 'cooking_features_support'>,
  ) => this.navigation.open('DisplaySchedulePage', { switch: appliance, type, ...more });

  /** The user says first which channel is meant. */
  channelSchedules(
    { UDid, device_id }: Appliance,
    channels: SwitchChannel[],
    header: TextKey,
    more: Way[] = [],
  ) {
    const open = (channel: SwitchChannel) =>
      this.navigation.open('DisplaySchedulePage', {
        switch: Object.assign(channel, { UDid, device_id }),
        type: 'switch',
      });
    const ways = channels
      .filter(isShown)
      .map((channel) => ({ text: { text: channel.name }, value: () => open(channel) }));
    return this.offer([...ways, ...more], header);
  }

  /** What a fan or a cooler offers. */
  offerForFan(appliance: Appliance, channels: SwitchChannel[], reportsPower: boolean) {
    const schedules = () => this.channelSchedules(appliance, channels, 'FanPage.schedulesSwitches');
    const energy = { text: 'FanPage.energyConsumption', value: () => this.energy(appliance) } as const;
    return this.offer([
      { text: 'FanPage.schedules', value: schedules },
      { text: 'FanPage.history', value: () => this.history(appliance, 'device') },
      ...(reportsPower ? [energy] : []),
    ]);
  }

  history = (appliance: Appliance, type: 'cooking' | 'device' = 'cooking') =>
    this.navigation.open('SwitchHistoryPage', { switch: appliance, type });

  energy = ({ device_id }: Appliance) =>
    this.navigation.open('PowerStatsPage', { devices: [device_id], scope: 'device' });

  /** `refusal` is the heading under which the backend says why there is nothing to set. */
  additionalSettings({ UDid: userDeviceID, device_id: qevoDeviceID }: Appliance, refusal: TextKey) {
    const asked = Object.keys(AdditionalSettingsSchema).join(',');
    const asker = this.navigation.topModal;
    this.backend.getUserDeviceAdditionalSettings(userDeviceID, asked, ({ message, features: settings }) => {
      if (this.navigation.topModal !== asker) return;
      if (message) void this.alerts.tell(refusal, { text: message });
      else void this.navigation.open('AddtionalSettingsPage', { settings, userDeviceID, qevoDeviceID });
    });
  }
}
