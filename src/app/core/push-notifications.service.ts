import { Injectable, NgZone, inject } from '@angular/core';
import { build } from '../model/build-settings';
import { nfc } from '../native/nfc';
import { Platform } from '../native/platform';
import { push } from '../native/push';
import type { PushMessage, ReceivedPush } from '../native/push';
import { DataService } from '../services/data/data.service';
import { LocalService } from '../services/local.service';
import { PersistentStore } from '../services/store/persistent-store.service';
import { AlertService } from '../services/ui/alert.service';
import { LoaderService } from '../services/ui/loader.service';
import { NavigationService } from './navigation.service';

/** Set once the backend has forgotten the push id that an older version had given it. */
const FORGOTTEN = '__osgnl_legacy_fix';

const RING = {
  title: 'AppComponent.doorBell',
  message: 'AppComponent.doorBellDesc',
  ok: 'AppComponent.openVideo',
  isOkFirst: true,
} as const;

/** Ties the phone to its user at the push service, and opens what a notification is about. */
@Injectable({ providedIn: 'root' })
export class PushNotifications {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly loader = inject(LoaderService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly platform = inject(Platform);
  private readonly store = inject(PersistentStore);
  private readonly zone = inject(NgZone);

  /** The first step that fails ends it: without the push service the app works on. */
  async initiateNotifications(): Promise<void> {
    await push.setAppId({ appId: build.push_app_id });
    this.keepDeviceState().catch((error) => console.info('No push id:', error.message));
    push.prompt({ fallbackToSettings: false }).then(
      ({ accepted }) => console.info('Notifications are', accepted ? 'allowed' : 'refused'),
      (error) => console.info('Notifications were not asked for:', error.message),
    );
    await push.addListener('opened', (message: PushMessage) => this.zone.run(() => this.open(message)));
    await push.addListener('received', (message: ReceivedPush) => this.zone.run(() => this.receive(message)));
    const { message } = await push.getLaunchNotification();
    if (message) this.open(message);
    const token = this.local.getToken();
    // The sign-out may not have reached the push service. Whoever signs in now waits for it.
    if (!token) this.local.unbound = push.removeExternalUserId().catch(() => undefined);
    await this.setExternalUserId(this.local.getUser()._id, token);
    await this.registerForVideoStreamEvents();
  }

  /** Lets the push service deliver to this user; the token's signature proves who asks. */
  async setExternalUserId(id: string | undefined, token: string): Promise<void> {
    if (!id || !token || this.platform.name === 'mobileweb') return;
    await this.local.unbound;
    const result = await push.setExternalUserId({ id, hash: token.split('.')[2] }).catch(() => undefined);
    if (!result || result.push?.success === true || result.push?.success === 1) return;
    void this.alerts.tell('LoginPage.notificationInitFailed', 'LoginPage.notificationInitFailedDesc');
  }

  /** Takes the video call for which the phone has opened the app, if there is one. */
  async registerForVideoStreamEvents(): Promise<void> {
    const { call } = await nfc.getCallPayload();
    const message = { notification: { additionalData: call } };
    if (isVideoCall(message)) void this.show('AppVideoPage', message);
  }

  private open(message: PushMessage) {
    const { type, custom_notification_id } = message.notification.additionalData ?? {};
    if (isVideoCall(message)) void this.show('AppVideoPage', message);
    else if (type === 'custom_notification' && custom_notification_id)
      void this.show('CustomNotificationPage', message);
    else void this.show('NotificationDispPage', message);
  }

  /** A ring at the door asks at once; all else the phone shows as usual. */
  private receive(message: ReceivedPush) {
    const isRing = isVideoCall(message) && !!this.local.getToken();
    if (isRing) void this.announceRing(message);
    push
      .complete({ id: message.id, isShown: !isRing })
      .catch((error) => console.warn('The push service was not answered', error.message));
  }

  private async announceRing(message: PushMessage): Promise<void> {
    // Who rings now is at the door; whoever rang before may have gone. A question that is still opening serves both.
    this.ringing = message;
    await this.alerts.withdraw(RING);
    // It would cover the question.
    await this.loader.dismiss();
    if (await this.alerts.confirm(RING)) void this.show('AppVideoPage', this.ringing);
  }

  private ringing?: PushMessage;
  /** The ring whose call is open. */
  private call?: string;

  /** What was sent to who has signed out since stays closed: the phone's tray keeps old messages. */
  private async show(
    screen: 'AppVideoPage' | 'CustomNotificationPage' | 'NotificationDispPage',
    msg: PushMessage,
  ): Promise<void> {
    if (!this.local.getToken()) return;
    const list = document.querySelector('page-notification-disp')?.closest('ion-modal');
    // It knows nothing of what came since it was opened.
    if (list && screen === 'NotificationDispPage') await list.dismiss();
    if (screen !== 'AppVideoPage') return void (await this.navigation.open(screen, { msg }));
    // A phone may hand a ring over both as the opened push and as what it opened the app for.
    const call = ringOf(msg);
    if (call === this.call) return;
    this.call = call;
    try {
      await this.navigation.open(screen, { msg });
    } finally {
      if (this.call === call) this.call = undefined;
    }
  }

  private async keepDeviceState(): Promise<void> {
    const state = await push.getDeviceState();
    this.local.setOneSignalIds(state);
    if ((await this.store.getPlainData(FORGOTTEN)) === 'DONE') return;
    const done = () => void this.store.setPlainData(FORGOTTEN, 'DONE');
    if (!this.local.getToken()) return done();
    this.data.postLogout({ notification_id: state.userId }, done, undefined, { silent: true });
  }
}

const ringOf = ({ notification: { additionalData } }: PushMessage) =>
  `${additionalData?.connection_id} ${additionalData?.['session_id']}`;

const isVideoCall = ({ notification: { additionalData } }: PushMessage) =>
  additionalData?.type === 'video_stream' && !!additionalData.connection_id;
