import { Injectable } from '@angular/core';
import { permissions } from '../../native/permissions';
import type { Permission } from '../../native/permissions';
import { sms } from '../../native/sms';

/** What an Android user must allow before an app may send messages by itself. */
const PERMISSIONS: Permission[] = ['android.permission.SEND_SMS', 'android.permission.READ_PHONE_STATE'];
const ATTEMPTS = 3;

/** Hands messages to the phone's messaging app: devices with a phone number take commands that way. */
@Injectable({ providedIn: 'root' })
export class SmsService {
  /** Resolves once the messaging app has the message; whether it goes out is up to the user. */
  sendSms = (number: string, text: string): Promise<void> => this.sendSmsCore(number, text);

  sendSmsCore = (number: string, text: string) => sms.send({ number, text, android: { intent: 'INTENT' } });

  /** For sending in the background. A user who keeps refusing isn't asked without end. */
  async checkPermissions(): Promise<void> {
    for (let attempt = 0; attempt <= ATTEMPTS; attempt++) {
      const missing = await this.firstMissing();
      if (!missing) return;
      if (attempt < ATTEMPTS) await permissions.requestPermissions({ permissions: [missing] });
    }
    throw new Error('The permission to send messages was refused');
  }

  private async firstMissing(): Promise<Permission | undefined> {
    for (const permission of PERMISSIONS) {
      const answer = await permissions.checkPermission({ permission }).catch(() => undefined);
      if (!answer?.hasPermission) return permission;
    }
    return undefined;
  }
}
