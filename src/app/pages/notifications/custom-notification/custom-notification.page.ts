import { Component, Input, ViewChild, inject } from '@angular/core';
import type { ElementRef } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import type { SafeHtml } from '@angular/platform-browser';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { PushMessage } from '../../../native/push';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { notificationFrame } from './notification-frame';

const SCRIPT_DELAY = 5000;

/** A small page that came with a push. It lives in a frame of its own, which sees nothing of the app. */
@Component({
  selector: 'page-custom-notification',
  templateUrl: './custom-notification.page.html',
  styleUrl: './custom-notification.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class CustomNotificationPage {
  private readonly data = inject(DataService);
  private readonly sanitizer = inject(DomSanitizer);
  readonly screen = thisScreen();

  @Input() msg?: PushMessage;
  @ViewChild('frame') private frame?: ElementRef<HTMLIFrameElement>;

  /** Null for a notification without a page. */
  protected readonly page = reading<SafeHtml | null>((ok, err) => {
    const custom_notification_id = this.msg?.notification.additionalData?.custom_notification_id;
    if (!custom_notification_id) return ok(null);
    this.data.getCustomNotification(
      { custom_notification_id },
      ({ custom_notification }) => {
        const { html, script } = custom_notification?.data ?? {};
        // The frame's own origin and rules keep it apart, not the cleaning of its markup.
        ok(html ? this.sanitizer.bypassSecurityTrustHtml(notificationFrame(html)) : null);
        if (!html || !script || !this.screen.isOpen) return;
        const timer = setTimeout(() => this.run(script), SCRIPT_DELAY);
        this.screen.endsWith(() => clearTimeout(timer));
      },
      err,
    );
  });

  private run(script: string) {
    this.frame?.nativeElement.contentWindow?.postMessage(script, '*');
  }
}
