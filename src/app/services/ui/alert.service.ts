import { Injectable, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import type { AlertButton, AlertInput } from '@ionic/angular';

type Values = Record<string, string>;

/** Questions and messages that wait for an answer. Texts come translated and are shown as text. */
@Injectable({ providedIn: 'root' })
export class AlertService {
  private readonly alerts = inject(AlertController);

  async showAlert(header: string, message: string): Promise<void> {
    const alert = await this.alerts.create({ header, message, buttons: ['Okay'], backdropDismiss: true });
    await alert.present();
  }

  /** Resolves once the alert is closed; `after` runs then, however it was closed. */
  async showConfirm(
    header: string,
    message: string,
    cancelText: string,
    okText: string,
    cancel: () => unknown,
    ok: () => unknown,
    after?: () => unknown,
  ): Promise<void> {
    const alert = await this.alerts.create({
      header,
      message,
      buttons: [
        { text: cancelText, role: 'cancel' },
        { text: okText, role: 'okay' },
      ],
    });
    await alert.present();
    // What follows may cover the screen as well. Before this is gone, that would hide the app from screen readers.
    const { role } = await alert.onDidDismiss();
    if (role === 'okay') ok();
    else cancel();
    after?.();
  }

  async showConfirmWithCustomButtons(header: string, message: string, buttons: AlertButton[]) {
    const alert = await this.alerts.create({ header, message, buttons });
    await alert.present();
    return alert;
  }

  async showPrompt(
    header: string,
    message: string,
    inputs: AlertInput[],
    firstText: string,
    first: (values: Values) => unknown,
    secondText: string,
    second: (values: Values) => unknown,
  ): Promise<void> {
    const alert = await this.alerts.create({
      header,
      message,
      inputs,
      buttons: [
        { text: firstText, handler: (values) => void first(values) },
        { text: secondText, handler: (values) => void second(values) },
      ],
    });
    await alert.present();
  }

  /** Lets the user pick one of several; gives its value, empty when none was picked, or nothing when it was cancelled. */
  async showChoice(
    header: string,
    options: { label: string; value: string }[],
    chosen: string | undefined,
    cancelText: string,
    okText: string,
  ): Promise<string | undefined> {
    const alert = await this.alerts.create({
      header,
      inputs: options.map((option) => ({ ...option, type: 'radio', checked: option.value === chosen })),
      buttons: [
        { text: cancelText, role: 'cancel' },
        { text: okText, role: 'chosen' },
      ],
    });
    await alert.present();
    // The page takes taps again while the alert still fades.
    const { data, role } = await alert.onWillDismiss<{ values?: string }>();
    return role === 'chosen' ? (data?.values ?? '') : undefined;
  }
}
