import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { banOutline, call, chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { sorter } from '../../../model/lists';
import { QR_DOORBELL_EVENTS, usecaseOf } from '../../../model/tables/qr-tags';
import type { QrCall, QrTag } from '../../../model/tables/qr-tags';
import { DataService } from '../../../services/data/data.service';
import { ToastService } from '../../../services/ui/toast.service';

/** What a printed code is used for, and who called through it. */
@Component({
  selector: 'qr-doorbell',
  templateUrl: './qr-door-bell.page.html',
  styleUrl: './qr-door-bell.page.css',
  imports: [
    DatePipe,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class QrDoorBellPage implements OnInit {
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) device!: QrTag;

  protected readonly EVENTS = QR_DOORBELL_EVENTS;
  protected calls: QrCall[] = [];

  constructor() {
    addIcons({ 'ban-outline': banOutline, call, 'chevron-forward': chevronForward });
  }

  ngOnInit() {
    const request = { qd_id: this.device.qd_id, timeFrom: Date.now(), interval: 'month' };
    this.data.postGetQRHistoryData(request, (calls) => {
      this.calls = sorter(calls, 'timestamp').reverse();
    });
  }

  protected get usecase() {
    return usecaseOf(this.device);
  }

  protected async edit() {
    const result = await this.navigation.open<{ device: QrTag }>('QrDoorBellConfigPage', {
      device: this.device,
    });
    if (result?.device) this.device = result.device;
  }

  protected setBlocked(event: QrCall, blocked: boolean) {
    const action = blocked ? 'block' : 'unblock';
    this.data.postBlockQRClient({ client_id: event.client_id, qd_id: this.device.qd_id, action }, () => {
      event.blocked = blocked;
      const text = blocked ? 'userblocked' : 'userUnBlocked';
      void this.toasts.bottomToast_Long(this.translate.instant(`QrDoorBellPage.${text}`));
    });
  }
}
