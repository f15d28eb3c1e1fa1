import { TestBed } from '@angular/core/testing';
import { TestPhone } from '../../../test/phone';
import { SmsService } from './sms.service';

describe('SmsService', () => {
  it.each([
    ['has all permissions', 2, [], 'done'],
    ['gives them one by one', 0, ['SEND_SMS', 'READ_PHONE_STATE'], 'done'],
    ['keeps refusing', -9, ['SEND_SMS', 'SEND_SMS', 'SEND_SMS'], 'refused'],
  ])('asks a user who %s no more than needed', async (_, given, asked, outcome) => {
    const held = ['SEND_SMS', 'READ_PHONE_STATE'].map((name) => `android.permission.${name}`);
    const phone = new TestPhone({
      'AndroidPermissions.checkPermission': ({ permission }: { permission: string }) => ({
        hasPermission: held.indexOf(permission) < given,
      }),
      'AndroidPermissions.requestPermissions': () => ({ hasPermission: ++given > 0 }),
    });
    const check = TestBed.inject(SmsService).checkPermissions();
    expect(
      await check.then(
        () => 'done',
        () => 'refused',
      ),
    ).toBe(outcome);
    const requests = phone.argsOf('AndroidPermissions.requestPermissions') as { permissions: string[] }[];
    expect(requests.map(({ permissions }) => permissions[0].split('.')[2])).toEqual(asked);
  });
});
