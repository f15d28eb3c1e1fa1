import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../test/phone';
import type { PushData } from '../native/push';
import { Platform } from '../native/platform';
import { LocalService } from '../services/local.service';
import { AlertService } from '../services/ui/alert.service';
import { NavigationService } from './navigation.service';
import { PushNotifications } from './push-notifications.service';

describe('PushNotifications', () => {
  let phone: TestPhone;
  let launch: object | undefined;
  let isBound: boolean;
  let shown: unknown[];

  async function start(token = 'head.claims.signature') {
    localStorage.clear();
    shown = [];
    phone = new TestPhone({
      'Push.setAppId': () => undefined,
      'Push.getDeviceState': () => ({ userId: 'phone-1' }),
      'Push.prompt': () => ({ accepted: true }),
      'Push.getLaunchNotification': () => ({ message: launch }),
      'Push.setExternalUserId': () => ({ push: { success: isBound } }),
      'Push.complete': () => undefined,
      'Nfc.getCallPayload': () => ({}),
      'user/logout_v2': () => ({}),
    });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: Platform, useValue: { name: 'android', isAndroid: true } },
        {
          provide: NavigationService,
          useValue: {
            open: (name: string, { msg }: { msg: unknown }) => shown.push([name, msg]),
          },
        },
        {
          provide: AlertService,
          useValue: {
            tell: (title: string) => shown.push(title),
            withdraw: async () => undefined,
            confirm: async ({ title }: { title: string }) => shown.push(title),
          },
        },
      ],
    });
    const local = TestBed.inject(LocalService);
    local.setUser({ _id: 'user-1' });
    if (token) await local.setToken(token);
    await TestBed.inject(PushNotifications).initiateNotifications();
    // The backend forgets, once, the push id that an older version had given it.
    const forgotten = token ? [{ notification_id: 'phone-1' }] : [];
    await expect.poll(() => phone.argsOf('user/logout_v2')).toEqual(forgotten);
  }

  beforeEach(() => {
    vi.spyOn(console, 'info').mockReturnValue();
    launch = undefined;
    isBound = true;
  });

  it.each<[string, PushData | undefined, string]>([
    ['a video call', { type: 'video_stream', connection_id: 'c' }, 'AppVideoPage'],
    ['a video call that names no connection', { type: 'video_stream' }, 'NotificationDispPage'],
    [
      'a page of its own',
      { type: 'custom_notification', custom_notification_id: 'n' },
      'CustomNotificationPage',
    ],
    ['a page that it does not name', { type: 'custom_notification' }, 'NotificationDispPage'],
    ['anything else', { type: 'SCHEDULE' }, 'NotificationDispPage'],
    ['nothing', undefined, 'NotificationDispPage'],
  ])('opens what a tapped notification is about: %s', async (_, additionalData, screen) => {
    const message = { notification: { additionalData } };
    await start();
    phone.tell('Push', 'opened', message);
    launch = message;
    TestBed.resetTestingModule();
    const opened = shown;
    await start();
    expect([opened, shown]).toEqual([[[screen, message]], [[screen, message]]]);
  });

  it('asks at once when somebody rings, and leaves all other messages to the phone', async () => {
    await start();
    const ring = { id: '1', notification: { additionalData: { type: 'video_stream', connection_id: 'c' } } };
    phone.tell('Push', 'received', ring);
    phone.tell('Push', 'received', { id: '2', notification: {} });
    await expect.poll(() => shown).toEqual(['AppComponent.doorBell', ['AppVideoPage', ring]]);
    await expect
      .poll(() => phone.argsOf('Push.complete'))
      .toEqual([
        { id: '1', isShown: false },
        { id: '2', isShown: true },
      ]);
  });

  it('ties the phone to who is signed in, with the proof of the token, and tells when that fails', async () => {
    isBound = false;
    await start();
    expect(phone.argsOf('Push.setExternalUserId')).toEqual([{ id: 'user-1', hash: 'signature' }]);
    expect(shown).toEqual(['LoginPage.notificationInitFailed']);
  });

  it('ties the phone to nobody while nobody is signed in, and opens no old notification', async () => {
    launch = { notification: { additionalData: { type: 'SCHEDULE' } } };
    await start('');
    phone.tell('Push', 'opened', launch);
    expect([phone.argsOf('Push.setExternalUserId'), shown]).toEqual([[], []]);
  });
});
