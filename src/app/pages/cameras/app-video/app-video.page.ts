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
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alertCircleOutline, call, keyOutline, mic, micOff, videocam, videocamOff } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { deviceTile, lockGateways, lockInputs } from '../../../model/room-tiles';
import type { DeviceTile, LockGateway } from '../../../model/room-tiles';
import { CALL_LIMIT, callDuration, canAnswer, isBellOf } from '../../../model/video-call';
import type { VideoCallPush } from '../../../model/video-call';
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
export default class AppVideoPage implements OnInit, OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly platform = inject(Platform);
  private readonly navigation = inject(NavigationService);
  protected readonly rtc = inject(WebRtcService);
  readonly screen = thisScreen();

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
  /** The call that runs is this page's: another may have taken its place, or wait for its own. */
  private hasCall = false;
  /** When the visitor's picture came. */
  private began?: number;
  private limit?: ReturnType<typeof setInterval>;

  constructor() {
    addIcons({ alertCircleOutline, call, keyOutline, mic, micOff, videocam, videocamOff });
  }

  ngOnInit() {
    this.getRooms();
    this.screen.endsWith(this.events.subscribe('video', this.onHangUp));
    this.screen.endsWith(this.events.subscribe('call', this.startTimer));
    if (canAnswer(this.ring)) void this.claim();
    else this.message = 'callexpired';
  }

  ngOnDestroy() {
    clearInterval(this.limit);
    // The phone's own way back leaves the visitor, too.
    this.endCall();
  }

  private get ring() {
    return this.msg.notification.additionalData as unknown as VideoCallPush;
  }

  /** Nobody has left, nor ended the call before it began. */
  private get isWanted() {
    return this.screen.isOpen && !this.message;
  }

  private async claim(): Promise<void> {
    const claim = await this.data.ask.getUserVideoCall(this.ring);
    if (claim?.success) return this.start();
    if (!this.isWanted) return;
    if (claim === undefined) this.message = 'error';
    else if (claim?.user_busy) {
      this.userName = claim.user_name || this.userName;
      this.message = 'callbusy';
    } else if (claim?.call_ended) this.message = 'callended';
  }

  /** From now on the backend takes the visitor for answered. */
  private async start(): Promise<void> {
    const isPermitted = this.isWanted && (await this.checkPermissions());
    if (!this.isWanted) return this.rtc.reportEnd(this.endedRing);
    if (isPermitted) {
      const begun = this.rtc.init(this.ring, this.ownView!.nativeElement, this.visitorView!.nativeElement);
      this.hasCall = true;
      await begun;
      // An iPhone says only now that its user has refused the camera.
      if (this.rtc.hasCall || !this.isWanted) return;
    }
    const triesAgain = await this.alerts.confirm({
      title: 'AppVideoPage.permissionsNotGranted',
      message: 'AppVideoPage.permissionsNotGrantedDesc',
      ok: 'common.retry',
    });
    if (triesAgain) await this.start();
    else await this.screen.close();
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
    if (!this.hasCall) return;
    this.isConnected = true;
    this.began = Date.now();
    clearInterval(this.limit);
    this.limit = setInterval(() => {
      if (Date.now() - this.began! >= CALL_LIMIT) this.hangUp();
    }, 1000);
  };

  private readonly onHangUp = () => {
    if (this.hasCall) this.hangUp();
  };

  protected hangUp() {
    clearInterval(this.limit);
    this.endCall();
    this.message = 'callended';
  }

  private endCall() {
    this.hasCall = false;
    this.rtc.endCall(this.endedRing);
  }

  private get endedRing() {
    const { qd_id, connection_id, session_id } = this.ring;
    return { qd_id, connection_id, session_id, duration: callDuration(this.began) };
  }

  protected muteCam() {
    this.rtc.muteCam(!this.rtc.isCamOff);
    this.showsMyVideo = true;
  }

  private getRooms() {
    const current = this.local.getCurrentHome();
    // The phone's tray keeps the rings of a home that was left since.
    if (!current) return;
    this.data.getRooms(current, ([home]) => {
      const isHere = home && isBellOf(home, this.ring);
      this.gateway_list = isHere ? lockGateways(home) : [];
      this.locks = (isHere ? home.other_devices : [])
        .flatMap((device) => deviceTile(device) ?? [])
        .filter(({ type }) => type === 'LOCK');
    });
  }

  /** The call goes on beneath. */
  protected getlocks() {
    const { locks: data, gateway_list } = this;
    if (data.length === 1) void this.navigation.open('LockLockPage', lockInputs(data[0], gateway_list));
    else void this.navigation.open('AppLocksPage', { data, gateway_list });
  }
}
