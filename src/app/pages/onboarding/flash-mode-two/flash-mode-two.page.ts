import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { OpenSteps } from '../../../core/navigation.service';
import { SetupExit } from '../../../core/setup-exit.service';
import { getTransition } from '../../../core/transitions';
import type { DeviceExistsReply, JoinedNetwork } from '../../../model/device-setup';
import type { PairingReport } from '../../../native/partner-cloud';
import { DataService } from '../../../services/data/data.service';
import { TyService } from '../../../services/links/ty.service';
import type { TyFailure } from '../../../services/links/ty.service';
import { LocalService } from '../../../services/local.service';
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
export class FlashModeTwoPage implements OnInit, OnDestroy {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);
  private readonly ty = inject(TyService);
  protected readonly exit = inject(SetupExit);

  @Input({ required: true }) wifi_details!: JoinedNetwork;
  @Input() wifi_pass_raw = '';
  @Input({ required: true }) home_id!: string;
  @Input() step_no?: number;
  @Input() PROCESS_MODALS?: OpenSteps;

  protected step: 'confirming' | 'code' | 'failed' = 'confirming';
  protected qrContent = '';
  protected errMsg = '';
  private isLeft = false;

  ngOnInit() {
    const wifi = { ssid: this.wifi_details.SSID, pass: this.wifi_pass_raw };
    void this.ty.smartCameraConfig(
      wifi,
      (report) => this.hear(report),
      (failure) => this.fail(failure),
    );
  }

  ngOnDestroy() {
    this.isLeft = true;
    // Before there is a code, nothing has begun that could be stopped.
    if (!this.qrContent) return;
    const ignore = () => undefined;
    void this.ty.stopCameraConfig(ignore, ignore);
  }

  protected goBack() {
    void this.navigation.close(0);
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
    let isKnown = false;
    try {
      const { meta: known } = await new Promise<DeviceExistsReply>((ok, err) =>
        this.data.postCheckExistingDevice({ device_id: mac, homeId: home }, ok, err),
      );
      if (!known?.device_Type) return await this.giveBack(deviceId, 'deviceNoExist');
      isKnown = true;
      const meta = { ty_dev_id: deviceId, ty_home_id: await this.ty.getTyHomeId() };
      const { _id: UDid } = await new Promise<{ _id: string }>((ok, err) =>
        this.data.postCreateSboard({ device: mac, home, name: deviceName, meta }, ok, err),
      );
      this.goToCreateSboard2({
        device_id: mac,
        device_name: deviceName,
        device_Type: known.device_Type,
        meta,
        UDid,
      });
    } catch {
      if (isKnown) await this.giveBack(deviceId, 'couldNotCreate');
      else this.fail({ message: this.text('couldNotCreate') });
    }
  }

  /** A camera that the home didn't get must not stay in the partner cloud. */
  private async giveBack(devId: string, why: string): Promise<void> {
    await this.ty.removeDevice({ devId }).catch(() => undefined);
    this.fail({ message: this.text(why) });
  }

  private fail({ message }: TyFailure) {
    this.errMsg = message || this.errMsg;
    this.step = 'failed';
  }

  private goToCreateSboard2(device: NewDevice) {
    if (this.isLeft) return;
    const { home_id: homeId, step_no, PROCESS_MODALS } = this;
    void this.navigation.open<unknown>(
      'Createsboard2Page',
      {
        flash_mode: true,
        flash_configured_devices: [device],
        homeId,
        is_modal: true,
        step_no: step_no && step_no + 1,
        PROCESS_MODALS,
      },
      { ...getTransition('CONFIGURATION'), backdropDismiss: false },
    );
  }

  private text = (key: string): string => this.translate.instant(`FlashModeTwoPage.${key}`);
}
