import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { QR_USECASES, usecaseOf } from '../../../model/tables/qr-tags';
import type { QrTag, QrUsecase } from '../../../model/tables/qr-tags';
import { DataService } from '../../../services/data/data.service';
import { ToastService } from '../../../services/ui/toast.service';
import { QrUseComponent } from '../../../shared/qr-use/qr-use.component';

/** Changes what a printed code is used for. */
@Component({
  selector: 'qr-doorbell-config',
  templateUrl: './qr-door-bell-config.page.html',
  styleUrl: './qr-door-bell-config.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    QrUseComponent,
    TranslatePipe,
  ],
})
export class QrDoorBellConfigPage implements OnInit {
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) device!: QrTag;

  protected usecase?: QrUsecase;
  /** By use case: some of them ask for fields of the same name. */
  private readonly filled = Object.fromEntries(
    QR_USECASES.map(({ id }) => [id, {} as Record<string, string>]),
  );

  ngOnInit() {
    this.usecase = usecaseOf(this.device);
    const stored = this.device.meta?.qr_meta ?? {};
    for (const { id } of this.usecase?.extra_data ?? []) if (stored[id]) this.extra[id] = stored[id];
  }

  protected get extra() {
    return this.usecase ? this.filled[this.usecase.id] : {};
  }

  protected updateTag() {
    if (!this.usecase) return;
    const { id: usecase, extra_data = [] } = this.usecase;
    const values = extra_data
      .map(({ id }) => [id, this.extra[id]])
      .filter(([, value]) => value !== undefined);
    const tag: Record<string, string> = { usecase, ...Object.fromEntries(values) };
    this.data.postEditSwitchBoard({ id: this.device._id, 'meta.qr_meta': tag }, () => {
      void this.toasts.bottomToast_Short(this.translate.instant('QrDoorBellConfigPage.updated'));
      (this.device.meta ??= {}).qr_meta = tag;
      void this.navigation.close({ device: this.device });
    });
  }
}
