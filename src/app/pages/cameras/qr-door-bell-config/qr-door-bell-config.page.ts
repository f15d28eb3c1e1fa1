import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { QR_USECASES, usecaseOf } from '../../../model/tables/qr-tags';
import type { QrTag, QrUsecase } from '../../../model/tables/qr-tags';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { QrUseComponent } from '../../../shared/qr-use/qr-use.component';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';

/** Changes what a printed code is used for. */
@Component({
  selector: 'qr-doorbell-config',
  templateUrl: './qr-door-bell-config.page.html',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    QrUseComponent,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class QrDoorBellConfigPage {
  private readonly data = inject(DataService);
  private readonly text = textsOf('QrDoorBellConfigPage');
  private readonly toasts = inject(ToastService);
  readonly screen = thisScreen<{ device: QrTag }>();

  @Input({ required: true }) device!: QrTag;

  /** Another phone may have changed the use since the tag was listed. */
  protected readonly stored = reading<QrTag>((ok, err) =>
    this.data.getUserDeviceRecord(
      this.device._id,
      (record) => {
        const tag = record as QrTag;
        this.fill(tag);
        ok(tag);
      },
      err,
    ),
  );
  protected usecase?: QrUsecase;
  protected readonly saving = new Sending();
  /** By use case: some of them ask for fields of the same name. */
  private readonly filled = Object.fromEntries(
    QR_USECASES.map(({ id }) => [id, {} as Record<string, string>]),
  );

  private fill(tag: QrTag) {
    this.usecase = usecaseOf(tag);
    const stored = tag.meta?.qr_meta ?? {};
    for (const { id } of this.usecase?.extra_data ?? []) if (stored[id]) this.extra[id] = stored[id];
  }

  protected get extra() {
    return this.usecase ? this.filled[this.usecase.id] : {};
  }

  protected updateTag = () => this.saving.run(() => this.save());

  private async save(): Promise<void> {
    if (!this.usecase) return;
    const { id: usecase, extra_data = [] } = this.usecase;
    const values = extra_data
      .map(({ id }) => [id, this.extra[id]])
      .filter(([, value]) => value !== undefined);
    const tag: Record<string, string> = { usecase, ...Object.fromEntries(values) };
    const change = { id: this.device._id, 'meta.qr_meta': tag };
    if ((await this.data.ask.postEditSwitchBoard(change)) === undefined) return;
    void this.toasts.bottomToast_Short(this.text('updated'));
    (this.device.meta ??= {}).qr_meta = tag;
    await this.screen.close({ device: this.device });
  }
}
