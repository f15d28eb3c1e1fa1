import { Component, Injector, Input, inject, runInInjectionContext } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceConfig } from '../../../model/additional-settings';
import { NO_SENSOR, selectedSensors, sensorConfig } from '../../../model/sensor-slots';
import type { SensorSettings } from '../../../model/sensor-slots';
import { DeviceConfiguration } from '../../../services/commands/device-configuration.service';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import type { Ok } from '../../../services/data/requests';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending } from '../../../shared/sending/sending';

/** Tells a device which sensor sits in which of its slots. */
@Component({
  selector: 'page-sensor-config2',
  templateUrl: './sensor-config2.page.html',
  styleUrl: './sensor-config2.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonList,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SensorConfig2Page implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly configuration = inject(DeviceConfiguration);
  private readonly injector = inject(Injector);
  private readonly local = inject(LocalService);
  readonly screen = thisScreen();

  /** Its hardware id and the id of its registration. */
  @Input() device_details?: { device_id?: string; device_mongo_id?: string };
  @Input() current_config_from_server?: DeviceConfig;

  protected readonly NO_SENSOR = NO_SENSOR;
  protected settings?: Reading<SensorSettings>;
  protected selected: (number | undefined)[] = [];
  /** What the device was set to when it was last read. */
  private current: (number | undefined)[] = [];
  /** Lasts until the device has confirmed what it was sent. */
  protected readonly configuring = new Sending();

  constructor() {
    this.configuration.taken
      .pipe(takeUntilDestroyed())
      .subscribe((device) => device === this.device_details?.device_id && this.readAnew());
  }

  ionViewWillEnter() {
    const { device_id, device_mongo_id } = this.device_details ?? {};
    if (!device_id || !device_mongo_id) return this.giveUp('noDevice');
    this.settings = runInInjectionContext(this.injector, () =>
      reading((ok, err) =>
        this.backend.getSensorConfigSettings(
          device_id,
          device_mongo_id,
          (reply) => this.take(reply, ok),
          err,
        ),
      ),
    );
  }

  private take({ supported_sensors, all_settings }: Partial<SensorSettings>, ok: Ok<SensorSettings>) {
    if (!supported_sensors || !all_settings) return this.giveUp('internalError');
    const settings = { supported_sensors, all_settings };
    this.current = sensorsIn(settings, this.current_config_from_server);
    this.selected = [...this.current];
    ok(settings);
  }

  /** Another phone may have set the sensors, or this one before the page was opened again. */
  private readAnew() {
    const settings = this.settings?.value;
    if (!settings || this.configuring.isBusy) return;
    const take = ({ device_config }: { device_config?: DeviceConfig }) => {
      const now = sensorsIn(settings, device_config);
      this.selected = this.selected.map((at, slot) => (at === this.current[slot] ? now[slot] : at));
      this.current = now;
    };
    const home = this.local.getCurrentHome()!;
    const device = this.device_details!.device_mongo_id!;
    this.backend.getCurrentDeviceConfig(home, device, take, undefined, { loader: false, silent: true });
  }

  protected configureSensors = () => this.configuring.run(() => this.configure());

  private async configure(): Promise<void> {
    const config = sensorConfig(this.settings!.value!, this.selected);
    const outcome = await this.configuration.configure(this.device_details!.device_id!, config);
    if (outcome === 'confirmed') {
      void this.alerts.tell('common.success', 'SensorConfig2Page.successText');
      await this.screen.close();
    }
    if (outcome === 'silent')
      void this.alerts.tell('SensorConfig2Page.failed', 'SensorConfig2Page.failedText');
  }

  private giveUp(why: 'noDevice' | 'internalError') {
    void this.alerts.tell('common.error', `SensorConfig2Page.${why}`);
    void this.screen.close();
  }
}

const sensorsIn = (settings: SensorSettings, config?: DeviceConfig) =>
  selectedSensors(settings, (config?.['sns'] as DeviceConfig) ?? {});
