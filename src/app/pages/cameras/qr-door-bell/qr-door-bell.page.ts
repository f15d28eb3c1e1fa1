import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { banOutline, call, chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { sorter } from '../../../model/lists';
import { QR_DOORBELL_EVENTS, usecaseOf } from '../../../model/tables/qr-tags';
import type { QrCall, QrTag } from '../../../model/tables/qr-tags';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending } from '../../../shared/sending/sending';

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
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class QrDoorBellPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly text = textsOf('QrDoorBellPage');
  private readonly toasts = inject(ToastService);
  readonly screen = thisScreen();

  @Input({ required: true }) device!: QrTag;

  protected readonly EVENTS = QR_DOORBELL_EVENTS;
  /** The newest first. */
  protected readonly calls = reading<QrCall[]>((ok, err) =>
    this.data.postGetQRHistoryData(
      { qd_id: this.device.qd_id, timeFrom: Date.now(), interval: 'month' },
      (calls) => ok(sorter(calls, 'timestamp').reverse()),
      err,
      { loader: false },
    ),
  );
  private readonly blocking = new Sending();

  constructor() {
    addIcons({ 'ban-outline': banOutline, call, 'chevron-forward': chevronForward });
  }

  protected get usecase() {
    return usecaseOf(this.device);
  }

  protected async edit() {
    const result = await this.navigation.open('QrDoorBellConfigPage', { device: this.device });
    if (result?.device) this.device = result.device;
  }

  protected setBlocked = (event: QrCall, blocked: boolean) =>
    this.blocking.run(async () => {
      const action = blocked ? 'block' : 'unblock';
      const order = { client_id: event.client_id, qd_id: this.device.qd_id, action };
      if ((await this.data.ask.postBlockQRClient(order)) === undefined) return;
      event.blocked = blocked;
      void this.toasts.bottomToast_Long(this.text(blocked ? 'userblocked' : 'userUnBlocked'));
    });
}
