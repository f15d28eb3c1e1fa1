import { Component, Input, ViewChild, inject } from '@angular/core';
import type { AfterViewInit, ElementRef, OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { videocamOff } from 'ionicons/icons';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceTypeRecord } from '../../../model/device';
import { DEVICE_STANDING, tagIdOf } from '../../../model/device-setup';
import type { DeviceExistsReply, DeviceRegistration } from '../../../model/device-setup';
import type { HomeRecord } from '../../../model/home';
import { CodeCamera } from '../../../native/code-camera';
import type { PositionFailure } from '../../../native/geolocation';
import { isPermitted } from '../../../native/permissions';
import { Platform } from '../../../native/platform';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { LoaderService } from '../../../services/ui/loader.service';
import { ToastService } from '../../../services/ui/toast.service';
import { currentPlace, whyNoPlace } from '../../../shared/position';
import type { Place } from '../../../shared/position';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

/** Adds a printed tag by its QR code. */
@Component({
  selector: 'page-config-qr-page',
  templateUrl: './configure-qr.page.html',
  styleUrl: './configure-qr.page.css',
  imports: [IonContent, IonIcon, StepHeaderComponent, TranslatePipe],
})
export default class ConfigureQRPage implements OnInit, AfterViewInit {
  private readonly alerts = inject(AlertService);
  private readonly camera = inject(CodeCamera);
  private readonly data = inject(DataService);
  private readonly loader = inject(LoaderService);
  private readonly local = inject(LocalService);
  private readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('ConfigureQRPage');
  readonly screen = thisScreen();

  @Input({ required: true }) type_details!: DeviceTypeRecord;
  @Input({ required: true }) homeId!: string;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  @ViewChild('view') private view!: ElementRef<HTMLVideoElement>;

  protected isBlind = false;
  /** A code is being looked at, or has led on: all others are ignored. */
  private is_busy = false;
  private current_home?: Promise<Partial<HomeRecord> | undefined>;

  constructor() {
    addIcons({ videocamOff });
  }

  ngOnInit() {
    this.current_home = this.getHomeDetails();
  }

  ngAfterViewInit() {
    const watching = this.camera.watch(this.view.nativeElement, (code) => this.extractDeviceId(code));
    watching.then(
      (end) => this.screen.endsWith(end),
      (error) => {
        console.warn('The camera shows nothing', error);
        this.isBlind = true;
      },
    );
  }

  private async extractDeviceId(code: string) {
    const id = tagIdOf(code);
    if (!id) return void this.toasts.bottomToast_Short(this.text('invalidQR'));
    if (this.is_busy) return;
    this.is_busy = true;
    const answer = await this.checkDeviceExisting(id);
    if (answer === 'stop') void this.screen.close();
    if (answer === 'none') this.is_busy = false;
    if (answer !== 'go' || !this.screen.isOpen) return;
    await this.throwLocationWarning().catch((error) => console.warn('The home has no place', error));
    if (this.screen.isOpen) this.goToCreatePage(id);
  }

  private async checkDeviceExisting(device_id: string): Promise<'go' | 'stop' | 'none'> {
    const reply = await answerOf<DeviceExistsReply>(
      (ok, err) =>
        this.data.postCheckExistingDevice({ device_id, homeId: this.local.getCurrentHome() }, ok, err),
      ({ error }) => {
        const { message } = (error ?? {}) as { message?: string };
        void this.toasts.bottomToast_Short(message || this.text('error104'));
      },
    );
    return reply ? this.judge(reply) : 'stop';
  }

  private judge({ meta, status, message }: DeviceExistsReply) {
    const { REFUSED, FREE, IN_THIS_HOME, IN_ANOTHER_HOME } = DEVICE_STANDING;
    if (!meta?.device_Type) {
      void this.alerts.tell('ConfigureQRPage.unableToHead', { text: message || this.text('error103') });
      return 'stop';
    }
    if (status === FREE || status === IN_THIS_HOME) return 'go';
    if (status === IN_ANOTHER_HOME) {
      void this.alerts.tell('ConfigureQRPage.inHome', 'ConfigureQRPage.inHomeText');
      return 'stop';
    }
    if (status === REFUSED) void this.toasts.bottomToast_Short(message || this.text('error101'));
    return 'none';
  }

  private goToCreatePage(device: string) {
    const { type_details, homeId } = this;
    const create_device_payload: DeviceRegistration = { device, device_pin: null, enc: null };
    const device_name = type_details.alias_name || 'QR Video Doorbell';
    void this.PROCESS_MODALS.open(
      'Createsboard2Page',
      { create_device_payload, type_details, homeId, step_no: 2, device_name },
      { backdropDismiss: false },
    );
  }

  // Where the home is: who rings at it from elsewhere can be turned away

  /** Nothing when the homes couldn't be read. */
  private async getHomeDetails(): Promise<Partial<HomeRecord> | undefined> {
    const current = this.local.getCurrentHome();
    const homes = await this.data.quietly.getUserHomes();
    return homes ? (homes.find(({ _id }) => _id === current) ?? {}) : undefined;
  }

  private async throwLocationWarning(): Promise<void> {
    const home = (await this.current_home) ?? (await this.getHomeDetails());
    // Of a home that couldn't be read nobody knows whether it has a place: a new one could replace the right one.
    if (!home || (home.lati && home.longi) || !this.screen.isOpen) return;
    const isWanted = await this.alerts.confirm({
      title: 'ConfigureQRPage.noLocationWarning',
      message: 'ConfigureQRPage.noLocationWarningDesc',
      cancel: 'ConfigureQRPage.illriskit',
      ok: 'ConfigureQRPage.grabLocation',
    });
    if (!isWanted) return;
    if (this.platform.isAndroid && !(await isPermitted('android.permission.ACCESS_FINE_LOCATION')))
      return void this.toasts.bottomToast_Long(this.text('couldNotGrabLocation2'));
    const place = await this.grabLocation();
    const body = { home: this.local.getCurrentHome(), ...place };
    // An alert would lie hidden below the next step.
    const isSaved = place && (await this.data.ask.postEditHome(body, { silent: true })) !== undefined;
    if (isSaved) void this.toasts.bottomToast_Short(this.text('homeLocationUpdated'));
    else void this.toasts.bottomToast_Long(this.text('couldNotGrabLocation'));
  }

  /** Nothing when the phone doesn't tell, which the user has read by then. */
  private async grabLocation(): Promise<Place | undefined> {
    void this.loader.showLoading();
    try {
      return await currentPlace(7500);
    } catch (failure) {
      await this.loader.dismiss();
      await this.alerts.tell(...whyNoPlace(failure as PositionFailure));
      return undefined;
    } finally {
      void this.loader.dismiss();
    }
  }
}
