import { DatePipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alertCircleOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { CameraAlert } from '../../../native/partner-cloud';
import { Platform } from '../../../native/platform';
import { reading } from '../../../services/data/reading';
import { TyService } from '../../../services/links/ty.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';

const ALLOWED_TYPES: Record<string, string> = {
  MOVEMENT_DETECT_MSG: 'Movement Alert',
  ipc_doorbell: 'Doorbell',
};
const LIMIT = 100;

/** What a camera or a video doorbell has noticed, with its pictures. */
@Component({
  selector: 'app-ty-notifications',
  templateUrl: './ty-notifications.page.html',
  styleUrl: './ty-notifications.page.css',
  imports: [
    DatePipe,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonModal,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class TyNotificationsPage {
  private readonly platform = inject(Platform);
  private readonly ty = inject(TyService);

  readonly given = inject(NavigationService).given<{ devId: string }>();
  protected readonly labels = ALLOWED_TYPES;
  protected readonly pattern = 'dd MMM, yyyy hh:mm a';
  protected readonly notifications = reading<CameraAlert[]>((ok, err) =>
    this.ty.cameraGetImagesOnMotionDetection(
      { devId: this.given.devId, ...this.period(), limit: LIMIT, offset: 0 },
      (answer) => {
        const alerts = Array.isArray(answer?.datas) ? answer.datas : [];
        ok(alerts.filter(({ msgCode }) => ALLOWED_TYPES[msgCode]));
      },
      err as (error: unknown) => void,
    ),
  );
  /** The alert whose picture fills the screen. */
  protected shown?: CameraAlert;

  constructor() {
    addIcons({ 'alert-circle-outline': alertCircleOutline });
  }

  /** The partner's kit counts in seconds on iOS, and in milliseconds on Android. */
  private period() {
    const { isIos } = this.platform;
    return {
      startTime: isIos ? '1441540725' : '1441540725977',
      endTime: String(isIos ? Math.floor(Date.now() / 1000) : Date.now()),
    };
  }
}
