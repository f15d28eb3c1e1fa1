import { Component, Input, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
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
import type { DeviceMessage } from '../../../model/device';
import { NO_SENSOR, selectedSensors, sensorConfig } from '../../../model/sensor-slots';
import type { SensorSettings } from '../../../model/sensor-slots';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { CONFIRMATION_TIME, isConfirmation } from '../shared/confirmation';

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
export class SensorConfig2Page implements ViewWillEnter, OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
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
  private timer?: ReturnType<typeof setTimeout>;

  ionViewWillEnter() {
    this.events.subscribe('_mqt', this.mqtHandler);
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

  ngOnDestroy() {
    this.events.unsubscribe('_mqt', this.mqtHandler);
    this.endWaiting();
  }

  protected close(refresh = false) {
    void this.navigation.close({ refresh });
  }

  protected configureSensors() {
    this.isWaiting = true;
    this.backend.postSendSensorConfig(
      {
        home_id: this.local.getCurrentHome(),
        device_id: this.device_details!.device_id,
        config: sensorConfig(this.settings!, this.selected),
      },
      () => {
        // The device can be quicker than the backend's answer.
        if (this.isWaiting) this.timer = setTimeout(this.fail, CONFIRMATION_TIME);
      },
      () => this.endWaiting(),
    );
  }

  private readonly mqtHandler = (message: DeviceMessage) => {
    if (!this.isWaiting || !isConfirmation(message, this.device_details!.device_id!)) return;
    this.endWaiting();
    this.close(true);
    this.tell(this.translate.instant('common.success'), 'successText');
  };

  private readonly fail = () => {
    this.endWaiting();
    this.tell(this.translate.instant('SensorConfig2Page.failed'), 'failedText');
  };

  private endWaiting() {
    clearTimeout(this.timer);
    this.isWaiting = false;
  }

  private giveUp(text: string) {
    this.tell(this.translate.instant('common.error'), text);
    this.close();
  }

  private tell(header: string, text: string) {
    void this.alerts.showAlert(header, this.translate.instant(`SensorConfig2Page.${text}`));
  }
}
