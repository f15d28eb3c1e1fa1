import { Component, Input, inject } from '@angular/core';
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
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceConfig } from '../../../model/additional-settings';
import { NO_SENSOR, selectedSensors, sensorConfig } from '../../../model/sensor-slots';
import type { SensorSettings } from '../../../model/sensor-slots';
import { DeviceConfiguration } from '../../../services/commands/device-configuration.service';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';

/** Tells a device which sensor sits in which of its slots. */
@Component({
  selector: 'page-sensor-config2',
  templateUrl: './sensor-config2.page.html',
  styleUrls: ['../shared/form.css', './sensor-config2.page.css'],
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
    TranslatePipe,
  ],
})
export class SensorConfig2Page implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly configuration = inject(DeviceConfiguration);
  private readonly translate = inject(TranslateService);
  private readonly navigation = inject(NavigationService);

  /** Its hardware id and the id of its registration. */
  @Input() device_details?: { device_id?: string; device_mongo_id?: string };
  @Input() current_config_from_server?: DeviceConfig;

  protected readonly NO_SENSOR = NO_SENSOR;
  protected readonly isNarrow = matchMedia('(max-width: 650px)').matches;
  protected settings?: SensorSettings;
  protected selected: (number | undefined)[] = [];
  /** The device has to confirm what it was sent. */
  protected isWaiting = false;

  constructor() {
    // Also what was sent before the page was opened again: its choices are outdated then.
    this.configuration.taken
      .pipe(takeUntilDestroyed())
      .subscribe((device) => device === this.device_details?.device_id && this.close());
  }

  ionViewWillEnter() {
    const { device_id, device_mongo_id } = this.device_details ?? {};
    if (!device_id || !device_mongo_id) return this.giveUp('noDevice');
    this.backend.getSensorConfigSettings(device_id, device_mongo_id, (reply) => {
      const { supported_sensors, all_settings } = reply;
      if (!supported_sensors || !all_settings) return this.giveUp('internalError');
      this.settings = { supported_sensors, all_settings };
      const { sns } = this.current_config_from_server ?? {};
      this.selected = selectedSensors(this.settings, (sns as DeviceConfig) ?? {});
    });
  }

  protected close() {
    void this.navigation.close(0);
  }

  protected async configureSensors() {
    this.isWaiting = true;
    const config = sensorConfig(this.settings!, this.selected);
    const outcome = await this.configuration.configure(this.device_details!.device_id!, config);
    this.isWaiting = false;
    if (outcome === 'confirmed') this.tell(this.translate.instant('common.success'), 'successText');
    if (outcome === 'silent') this.tell(this.translate.instant('SensorConfig2Page.failed'), 'failedText');
  }

  private giveUp(text: string) {
    this.tell(this.translate.instant('common.error'), text);
    this.close();
  }

  private tell(header: string, text: string) {
    void this.alerts.showAlert(header, this.translate.instant(`SensorConfig2Page.${text}`));
  }
}
