import { Injectable, inject } from '@angular/core';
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

  /** Offers a text message to a device that takes one. `retry` looks for the device; it doesn't repeat the command. */
  unreachable(device: Addressed | undefined, isOn: boolean, retry: () => void) {
    if (device && canSendSms(device)) void this.offerSms(device.phone_number!, isOn);
    else void this.tellUnreachable(retry);
  }

  async tellUnreachable(retry?: () => void) {
    if (!retry) return this.alerts.tellUnreachable();
    const isWanted = await this.alerts.confirm({
      title: 'common.unableToCommunicate',
      message: 'common.unableToCommunicate2',
      ok: 'common.retry',
      cancel: 'SwitchesInRoomPage.ok',
    });
    if (isWanted) retry();
  }

  /** A device with an "on" and an "off" of its own hasn't told that it did as it was told. */
  tellSilence(isOn: boolean) {
    const text = isOn ? 'SwitchesInRoomPage.confirmationTextOn' : 'SwitchesInRoomPage.confirmationTextOff';
    void this.alerts.tell('SwitchesInRoomPage.confirmationTitle', text);
  }

  private async offerSms(number: string, isOn: boolean) {
    const isWanted = await this.alerts.confirm({
      title: 'SwitchesInRoomPage.smsTitle',
      message: 'SwitchesInRoomPage.smsBody',
      ok: isOn ? 'SwitchesInRoomPage.turnOn' : 'SwitchesInRoomPage.turnOff',
    });
    if (isWanted) await this.sendSms(number, getSmsMessage(isOn));
  }

  private async sendSms(number: string, message: string) {
    void this.loader.showLoading();
    try {
      await this.sms.sendSms(number, message);
      await this.loader.dismiss();
    } catch (error) {
      await this.loader.dismiss();
      const reason = (error as Error | undefined)?.message;
      void this.alerts.tell('common.sorry', reason ? { text: reason } : 'SwitchesInRoomPage.smsFailed');
    }
  }
}

const canSendSms = ({ phone_number, connectivity_type }: Addressed) =>
  !!phone_number &&
  (connectivity_type === Connectivity.GSM || connectivity_type === Connectivity.WIFI_AND_GSM);
