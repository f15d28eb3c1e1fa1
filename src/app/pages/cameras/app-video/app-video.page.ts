import { Component, Input, ViewChild, inject } from '@angular/core';
import type { OnDestroy, OnInit, ElementRef } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alertCircleOutline, call, keyOutline, mic, micOff, videocam, videocamOff } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { deviceTile, lockGateways, lockInputs } from '../../../model/room-tiles';
import type { DeviceTile, LockGateway } from '../../../model/room-tiles';
import { CALL_LIMIT, callDuration, canAnswer } from '../../../model/video-call';
import type { VideoCallClaim, VideoCallPush } from '../../../model/video-call';
import { isPermitted } from '../../../native/permissions';
import { Platform } from '../../../native/platform';
import type { PushMessage } from '../../../native/push';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { WebRtcService } from '../../../services/links/web-rtc.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

/** Takes the video call of a visitor at the door, with the home's locks at hand. */
@Component({
  selector: 'page-app-video',
  templateUrl: './app-video.page.html',
  styleUrl: './app-video.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class AppVideoPage implements OnInit, OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly platform = inject(Platform);
  private readonly translate = inject(TranslateService);
  private readonly navigation = inject(NavigationService);
  protected readonly rtc = inject(WebRtcService);

  @Input({ required: true }) msg!: PushMessage;
  @ViewChild('own') private readonly ownView?: ElementRef<HTMLVideoElement>;
  @ViewChild('visitor') private readonly visitorView?: ElementRef<HTMLVideoElement>;

  /** The key of what is said in place of the call. */
  protected message?: 'callended' | 'callbusy' | 'callexpired' | 'error';
  protected userName = 'user';
  protected isConnected = false;
  /** Only once the user has used the camera's switch. */
  protected showsMyVideo = false;
  protected locks: DeviceTile[] = [];
  private gateway_list: LockGateway[] = [];
  /** When the visitor's picture came. */
  private began?: number;
  private limit?: ReturnType<typeof setInterval>;

  constructor() {
    addIcons({ alertCircleOutline, call, keyOutline, mic, micOff, videocam, videocamOff });
  }

  ngOnInit() {
    this.getRooms();
    this.events.subscribe('video', this.videoevent);
    this.events.subscribe('call', this.startTimer);
    if (!canAnswer(this.ring)) this.message = 'callexpired';
    else
      this.data.getUserVideoCall(
        this.ring,
        (claim) => this.take(claim),
        () => (this.message = 'error'),
      );
  }

  ngOnDestroy() {
    this.events.unsubscribe('video', this.videoevent);
    this.events.unsubscribe('call', this.startTimer);
    clearInterval(this.limit);
    // The phone's own way back leaves the visitor, too.
    this.endCall();
  }

  private get ring() {
    return this.msg.notification.additionalData as unknown as VideoCallPush;
  }

  private take({ success, user_busy, user_name, call_ended }: VideoCallClaim) {
    if (success) return void this.init();
    if (user_name) this.userName = user_name;
    if (user_busy) this.message = 'callbusy';
    else if (call_ended) this.message = 'callended';
  }

  private async init(): Promise<void> {
    if (await this.checkPermissions()) {
      // The user may have given up by now.
      if (this.ownView && this.visitorView)
        await this.rtc.init(this.ring, this.ownView.nativeElement, this.visitorView.nativeElement);
      return;
    }
    const text = (key: string) => this.translate.instant(key);
    await this.alerts.showConfirm(
      text('AppVideoPage.permissionsNotGranted'),
      text('AppVideoPage.permissionsNotGrantedDesc'),
      text('common.cancel'),
      text('common.retry'),
      () => this.navigation.close(),
      () => this.init(),
    );
  }

  private async checkPermissions(): Promise<boolean> {
    return (
      !this.platform.isAndroid ||
      (await isPermitted(
        'android.permission.CAMERA',
        'android.permission.RECORD_AUDIO',
        'android.permission.MODIFY_AUDIO_SETTINGS',
      ))
    );
  }

  /** A picture that comes anew gives the call its whole time again. */
  private readonly startTimer = () => {
    this.isConnected = true;
    this.began = Date.now();
    clearInterval(this.limit);
    this.limit = setInterval(() => {
      if (Date.now() - this.began! >= CALL_LIMIT) this.videoevent();
    }, 1000);
  };

  protected readonly videoevent = () => {
    clearInterval(this.limit);
    this.endCall();
    this.message = 'callended';
  };

  protected retryMeta() {
    this.endCall();
    void this.navigation.close();
  }

  private endCall() {
    const { qd_id, connection_id, session_id } = this.ring;
    this.rtc.endCall({ qd_id, connection_id, session_id, duration: callDuration(this.began) });
  }

  protected muteCam() {
    this.rtc.muteCam(!this.rtc.isCamOff);
    this.showsMyVideo = true;
  }

  private getRooms() {
    this.data.getRooms(this.local.getCurrentHome()!, ([home]) => {
      if (!home) return;
      this.gateway_list = lockGateways(home);
      this.locks = home.other_devices
        .flatMap((device) => deviceTile(device) ?? [])
        .filter(({ type }) => type === 'LOCK');
    });
  }

  /** The call goes on beneath. */
  protected getlocks() {
    const { locks: data, gateway_list } = this;
    if (data.length === 1)
      void this.navigation.open<unknown>('LockLockPage', lockInputs(data[0], gateway_list));
    else void this.navigation.open('AppLocksPage', { data, gateway_list });
  }
}
