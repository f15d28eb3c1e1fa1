import { Component, Input, ViewChild, inject } from '@angular/core';
import type { AfterViewInit, ElementRef, OnDestroy, OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { videocamOff } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { OpenSteps } from '../../../core/navigation.service';
import { getTransition } from '../../../core/transitions';
import type { DeviceTypeRecord } from '../../../model/device';
import { DEVICE_STANDING, tagIdOf } from '../../../model/device-setup';
import type { DeviceExistsReply, DeviceRegistration } from '../../../model/device-setup';
import type { HomeRecord } from '../../../model/home';
import { CodeCamera } from '../../../native/code-camera';
import type { PositionFailure } from '../../../native/geolocation';
import { isPermitted } from '../../../native/permissions';
import { Platform } from '../../../native/platform';
import { DataService } from '../../../services/data/data.service';
import type { RequestFailure } from '../../../services/data/http.service';
import { LocalService } from '../../../services/local.service';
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
export class ConfigureQRPage implements OnInit, AfterViewInit, OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly camera = inject(CodeCamera);
  private readonly data = inject(DataService);
  private readonly loader = inject(LoaderService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  @Input({ required: true }) type_details!: DeviceTypeRecord;
  @Input({ required: true }) homeId!: string;
  @Input() is_modal = false;
  @Input() PROCESS_MODALS?: OpenSteps;

  @ViewChild('view') private view!: ElementRef<HTMLVideoElement>;

  protected isBlind = false;
  /** A code is being looked at, or has led on: all others are ignored. */
  private is_busy = false;
  private current_home?: Promise<HomeRecord | undefined>;
  private watching?: Promise<() => void>;

  constructor() {
    addIcons({ videocamOff });
  }

  ngOnInit() {
    this.current_home = this.getHomeDetails();
  }

  ngAfterViewInit() {
    this.watching = this.camera.watch(this.view.nativeElement, (code) => this.extractDeviceId(code));
    this.watching.catch((error) => {
      console.warn('The camera shows nothing', error);
      this.isBlind = true;
    });
  }

  ngOnDestroy() {
    this.watching?.then(
      (end) => end(),
      () => undefined,
    );
  }

  protected dismiss() {
    void this.navigation.close(0);
  }

  private async extractDeviceId(code: string) {
    const id = tagIdOf(code);
    if (!id) return void this.toasts.bottomToast_Short(this.text('invalidQR'));
    if (this.is_busy) return;
    this.is_busy = true;
    const answer = await this.checkDeviceExisting(id);
    if (answer === 'stop') this.dismiss();
    if (answer === 'none') this.is_busy = false;
    if (answer !== 'go') return;
    await this.throwLocationWarning().catch((error) => console.warn('The home has no place', error));
    this.goToCreatePage(id);
  }

  private checkDeviceExisting(device_id: string): Promise<'go' | 'stop' | 'none'> {
    return new Promise((answer) =>
      this.data.postCheckExistingDevice(
        { device_id, homeId: this.local.getCurrentHome() },
        (reply) => answer(this.judge(reply)),
        ({ error }: RequestFailure) => {
          const { message } = (error ?? {}) as { message?: string };
          void this.toasts.bottomToast_Short(message || this.text('error104'));
          answer('stop');
        },
      ),
    );
  }

  private judge({ meta, status, message }: DeviceExistsReply) {
    const { REFUSED, FREE, IN_THIS_HOME, IN_ANOTHER_HOME } = DEVICE_STANDING;
    if (!meta?.device_Type) {
      void this.alerts.showAlert(this.text('unableToHead'), message || this.text('error103'));
      return 'stop';
    }
    if (status === FREE || status === IN_THIS_HOME) return 'go';
    if (status === IN_ANOTHER_HOME) {
      void this.alerts.showAlert(this.text('inHome'), this.text('inHomeText'));
      return 'stop';
    }
    if (status === REFUSED) void this.toasts.bottomToast_Short(message || this.text('error101'));
    return 'none';
  }

  private goToCreatePage(device: string) {
    const { type_details, homeId, PROCESS_MODALS } = this;
    const create_device_payload: DeviceRegistration = { device, device_pin: null, enc: null };
    void this.navigation.open<unknown>(
      'Createsboard2Page',
      {
        create_device_payload,
        type_details,
        homeId,
        is_modal: true,
        step_no: 2,
        PROCESS_MODALS,
        device_name: type_details.alias_name || 'QR Video Doorbell',
      },
      { ...getTransition('CONFIGURATION'), backdropDismiss: false },
    );
  }

  // Where the home is: who rings at it from elsewhere can be turned away

  private getHomeDetails(): Promise<HomeRecord | undefined> {
    const current = this.local.getCurrentHome();
    return new Promise((answer) =>
      this.data.getUserHomes(
        (homes) => answer(homes.find(({ _id }) => _id === current)),
        () => answer(undefined),
        { loader: false },
      ),
    );
  }

  private async throwLocationWarning(): Promise<void> {
    const { lati, longi } = (await this.current_home) ?? (await this.getHomeDetails()) ?? {};
    if (lati && longi) return;
    let isWanted = false;
    await this.alerts.showConfirm(
      this.text('noLocationWarning'),
      this.text('noLocationWarningDesc'),
      this.text('illriskit'),
      this.text('grabLocation'),
      () => undefined,
      () => (isWanted = true),
    );
    if (!isWanted) return;
    if (this.platform.isAndroid && !(await isPermitted('android.permission.ACCESS_FINE_LOCATION')))
      return void this.toasts.bottomToast_Long(this.text('couldNotGrabLocation2'));
    try {
      await this.editHomeApi(await this.grabLocation());
      void this.toasts.bottomToast_Short(this.text('homeLocationUpdated'));
    } catch {
      void this.toasts.bottomToast_Long(this.text('couldNotGrabLocation'));
    }
  }

  private async grabLocation(): Promise<Place> {
    void this.loader.showLoading();
    try {
      return await currentPlace(7500);
    } catch (failure) {
      await this.loader.dismiss();
      const texts = whyNoPlace(failure as PositionFailure, (key) => this.translate.instant(key));
      const alert = await this.alerts.showConfirmWithCustomButtons(...texts, [
        { text: this.translate.instant('common.okay') },
      ]);
      // The next step would cover it.
      await alert?.onDidDismiss();
      throw failure;
    } finally {
      void this.loader.dismiss();
    }
  }

  private editHomeApi(place: Place): Promise<unknown> {
    const body = { home: this.local.getCurrentHome(), ...place };
    return new Promise((ok, err) => this.data.postEditHome(body, ok, err));
  }

  private text = (key: string): string => this.translate.instant(`ConfigureQRPage.${key}`);
}
