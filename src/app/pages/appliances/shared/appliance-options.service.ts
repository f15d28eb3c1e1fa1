import { Injectable, inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { SwitchAppliance, UserDevice } from '../../../model/device';
import { AdditionalSettingsSchema } from '../../../model/tables/additional-settings';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';

/** An appliance as its page gets it. */
export interface Appliance extends Omit<UserDevice, 'relays'> {
  /** The hardware id. */
  device_id: string;
  UDid: string;
}

export interface ApplianceOption {
  text: string;
  /** Where it leads: what isn't built is not offered. */
  screen: string;
  open: () => unknown;
}

/** The ways from an appliance's page to its schedules, statistics, history and settings. */
@Injectable({ providedIn: 'root' })
export class ApplianceOptions {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly sheets = inject(ActionSheetController);
  private readonly translate = inject(TranslateService);

  /** Lets the user pick an option and follows it. */
  async offer(options: ApplianceOption[], header?: string) {
    const buttons = options.map(({ text, open }) => ({ text: this.translate.instant(text), data: open }));
    const open = await this.choose(buttons, header);
    await open?.();
  }

  /** What the user picks from a sheet; nothing when it is waved away. */
  async choose<Choice>(buttons: { text: string; data: Choice }[], header?: string) {
    const sheet = await this.sheets.create({ header, buttons });
    await sheet.present();
    return (await sheet.onDidDismiss<Choice>()).data;
  }

  schedules = (appliance: object, type: string, more?: object) =>
    this.navigation.open<unknown>('DisplaySchedulePage', { switch: appliance, type, ...more });

  channelSchedules({ _id, qd_id }: Appliance, channel: SwitchAppliance) {
    return this.schedules(Object.assign(channel, { UDid: _id, device_id: qd_id }), 'switch');
  }

  history = (appliance: Appliance, type: 'cooking' | 'device') =>
    this.navigation.open<unknown>('SwitchHistoryPage', { switch: appliance, type });

  async energy({ device_id }: Appliance) {
    if (device_id) await this.navigation.open('PowerStatsPage', { devices: [device_id], scope: 'device' });
  }

  /** `refusal` is the heading under which the backend says why there is nothing to set. */
  additionalSettings({ UDid: userDeviceID, device_id: qevoDeviceID }: Appliance, refusal: string) {
    const asked = Object.keys(AdditionalSettingsSchema).join(',');
    this.backend.getUserDeviceAdditionalSettings(userDeviceID, asked, ({ message, features: settings }) => {
      if (message) void this.alerts.showAlert(this.translate.instant(refusal), message);
      else void this.navigation.open('AddtionalSettingsPage', { settings, userDeviceID, qevoDeviceID });
    });
  }
}
