import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Connectivity } from '../../model/device';
import type { FactoryDeviceInfo } from '../../model/device';
import { getSmsMessage } from '../../model/sms';
import { SmsService } from '../links/sms.service';
import { AlertService } from '../ui/alert.service';
import { LoaderService } from '../ui/loader.service';

type Addressed = Pick<FactoryDeviceInfo, 'phone_number' | 'connectivity_type'>;

/** What users hear of a switch command that finds no road to its device, or that no device confirms. */
@Injectable({ providedIn: 'root' })
export class CommandAlerts {
  private readonly alerts = inject(AlertService);
  private readonly loader = inject(LoaderService);
  private readonly sms = inject(SmsService);
  private readonly translate = inject(TranslateService);

  /** Offers a text message to a device that takes one. `retry` looks for the device; it doesn't repeat the command. */
  unreachable(device: Addressed | undefined, isOn: boolean, retry: () => void) {
    if (device && canSendSms(device)) this.offerSms(device.phone_number!, isOn);
    else this.tellUnreachable(retry);
  }

  tellUnreachable(retry?: () => void) {
    if (!retry)
      return void this.alerts.showAlert(
        this.text('common.unableToCommunicate'),
        this.text('common.unableToCommunicate2'),
      );
    void this.alerts.showConfirmWithCustomButtons(
      this.text('common.unableToCommunicate'),
      this.text('common.unableToCommunicate2'),
      [
        { text: this.text('SwitchesInRoomPage.ok'), role: 'cancel' },
        { text: this.text('common.retry'), handler: retry },
      ],
    );
  }

  /** A device with an "on" and an "off" of its own hasn't told that it did as it was told. */
  tellSilence(isOn: boolean) {
    const text = isOn ? 'SwitchesInRoomPage.confirmationTextOn' : 'SwitchesInRoomPage.confirmationTextOff';
    void this.alerts.showAlert(this.text('SwitchesInRoomPage.confirmationTitle'), this.text(text));
  }

  private offerSms(number: string, isOn: boolean) {
    const turn = isOn ? 'SwitchesInRoomPage.turnOn' : 'SwitchesInRoomPage.turnOff';
    void this.alerts.showConfirm(
      this.text('SwitchesInRoomPage.smsTitle'),
      this.text('SwitchesInRoomPage.smsBody'),
      this.text('common.cancel'),
      this.text(turn),
      () => undefined,
      () => this.sendSms(number, getSmsMessage(isOn)),
    );
  }

  private async sendSms(number: string, message: string) {
    void this.loader.showLoading();
    try {
      await this.sms.sendSms(number, message);
      await this.loader.dismiss();
    } catch (error) {
      await this.loader.dismiss();
      const reason = (error as Error | undefined)?.message;
      void this.alerts.showAlert(
        this.text('common.sorry'),
        reason || this.text('SwitchesInRoomPage.smsFailed'),
      );
    }
  }

  private text = (key: string): string => this.translate.instant(key);
}

const canSendSms = ({ phone_number, connectivity_type }: Addressed) =>
  !!phone_number &&
  (connectivity_type === Connectivity.GSM || connectivity_type === Connectivity.WIFI_AND_GSM);
