import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { JoinedNetwork } from '../../../model/device-setup';
import type { PairingReport } from '../../../native/partner-cloud';
import { DataService } from '../../../services/data/data.service';
import { TyService } from '../../../services/links/ty.service';
import type { TyFailure } from '../../../services/links/ty.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { QrCodeComponent } from '../../../shared/qr-code/qr-code.component';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';
import type { NewDevice } from '../createsboard2/createsboard2.page';

type PairedCamera = Extract<PairingReport, { status: 'success' }>;

/** Pairs a camera of the partner cloud: it reads the Wi-Fi from the phone's screen, and is registered in the home. */
@Component({
  selector: 'app-flash-mode-two',
  templateUrl: './flash-mode-two.page.html',
  styleUrls: ['../../../shared/setup-screens.css', './flash-mode-two.page.css'],
  imports: [
    IonButton,
    IonContent,
    IonFooter,
    IonSpinner,
    IonToolbar,
    QrCodeComponent,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export default class FlashModeTwoPage implements OnInit, OnDestroy {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly text = textsOf('FlashModeTwoPage');
  private readonly ty = inject(TyService);
  readonly screen = thisScreen();

  @Input({ required: true }) wifi_details!: JoinedNetwork;
  @Input() wifi_pass_raw = '';
  @Input({ required: true }) home_id!: string;
  @Input() step_no?: number;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  protected step: 'confirming' | 'code' | 'failed' = 'confirming';
  protected qrContent = '';
  protected errMsg = '';

  ngOnInit() {
    const wifi = { ssid: this.wifi_details.SSID, pass: this.wifi_pass_raw };
    void this.ty.smartCameraConfig(
      wifi,
      (report) => this.hear(report),
      (failure) => this.fail(failure),
    );
  }

  ngOnDestroy() {
    // Before there is a code, nothing has begun that could be stopped.
    if (!this.qrContent) return;
    const ignore = () => undefined;
    void this.ty.stopCameraConfig(ignore, ignore);
  }

  private hear(report: PairingReport) {
    if (report.status === 'qr') {
      this.qrContent = report.qrCode;
      this.step = 'code';
    } else if (report.status === 'success') void this.add(report);
  }

  private async add(camera: PairedCamera): Promise<void> {
    const { mac, deviceName, deviceId } = camera;
    const home = this.local.getCurrentHome();
    const reply = await this.data.ask.postCheckExistingDevice({ device_id: mac, homeId: home });
    if (!reply) return this.fail({ message: this.text('couldNotCreate') });
    const device_Type = reply.meta?.device_Type;
    if (!device_Type) return this.giveBack(deviceId, 'deviceNoExist');
    const meta = { ty_dev_id: deviceId, ty_home_id: await this.ty.getTyHomeId().catch(() => undefined) };
    const made =
      meta.ty_home_id && (await this.data.askCreateSboard({ device: mac, home, name: deviceName, meta }));
    if (!made) return this.giveBack(deviceId, 'couldNotCreate');
    this.PROCESS_MODALS.added();
    this.goToCreateSboard2({ device_id: mac, device_name: deviceName, device_Type, meta, UDid: made._id });
  }

  /** A camera that the home didn't get must not stay in the partner cloud. */
  private async giveBack(devId: string, why: 'deviceNoExist' | 'couldNotCreate'): Promise<void> {
    await this.ty.removeDevice({ devId }).catch(() => undefined);
    this.fail({ message: this.text(why) });
  }

  private fail({ message }: TyFailure) {
    this.errMsg = message || this.errMsg;
    this.step = 'failed';
  }

  private goToCreateSboard2(device: NewDevice) {
    if (!this.screen.isOpen) return;
    const { home_id: homeId, step_no } = this;
    const flash_configured_devices = [device];
    void this.PROCESS_MODALS.open(
      'Createsboard2Page',
      { flash_mode: true, flash_configured_devices, homeId, step_no: step_no && step_no + 1 },
      { backdropDismiss: false },
    );
  }
}
