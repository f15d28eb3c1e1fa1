import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { FactoryDeviceInfo } from '../../../model/device';
import {
  SMS_ADD_USER_PREFIX,
  SMS_DELETE_USER_PREFIX,
  SMS_LIST_USERS_PREFIX,
} from '../../../model/tables/common';
import { SmsService } from '../../../services/links/sms.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';

/** Who may command a device by text message. The device is told so by messages, too, and answers with one. */
@Component({
  selector: 'page-manage-sms-access',
  templateUrl: './manage-sms-access.page.html',
  styleUrl: './manage-sms-access.page.css',
  imports: [IonBackButton, IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export default class ManageSmsAccessPage {
  private readonly alerts = inject(AlertService);
  private readonly sms = inject(SmsService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('ManageSmsAccessPage');
  readonly screen = thisScreen();

  readonly given = inject(NavigationService).given<{
    device_details: Required<Pick<FactoryDeviceInfo, 'phone_number' | 'device_pin'>>;
  }>();

  protected listUsers = () => this.confirm(SMS_LIST_USERS_PREFIX);
  protected addUser = () => this.askForNumber(SMS_ADD_USER_PREFIX, 'Phone Number to Add');
  protected deleteUser = () => this.askForNumber(SMS_DELETE_USER_PREFIX, 'Phone Number to Delete');

  private async askForNumber(command: string, placeholder: string): Promise<void> {
    const values = await this.alerts.ask({
      title: 'ManageSmsAccessPage.phoneNum',
      message: 'ManageSmsAccessPage.phoneNumText',
      fields: [{ name: 'phone', type: 'number', placeholder }],
      ok: 'common.okay',
    });
    if (!values) return;
    const { phone } = values;
    if (!Number.isNaN(parseInt(phone, 10))) return this.confirm(command, phone);
    void this.toasts.bottomToast_Short(this.text('invalid'));
    return this.askForNumber(command, placeholder);
  }

  private async confirm(command: string, ...number: string[]): Promise<void> {
    const { phone_number, device_pin } = this.given.device_details;
    const isSure = await this.alerts.confirm({
      title: 'ManageSmsAccessPage.sendSms',
      message: 'ManageSmsAccessPage.sendText',
      ok: 'ManageSmsAccessPage.send',
    });
    if (isSure && this.screen.isOpen)
      await this.send(phone_number, [command, device_pin, ...number].join(' '));
  }

  private async send(phone_number: string, message: string): Promise<void> {
    try {
      await this.sms.sendSms(phone_number, message);
    } catch (error) {
      const { message } = Object(error) as Partial<Error>;
      return this.alerts.tell('common.error', { text: message || 'Could not send SMS, please try again' });
    }
    return this.alerts.tell('common.success', 'ManageSmsAccessPage.smsSuccessText');
  }
}
