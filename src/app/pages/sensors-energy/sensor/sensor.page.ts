import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonRange } from '@ionic/angular/ion-range';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flame, notificationsOutline, settingsOutline, thermometer, volumeMute } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceMessage, SensorNotice } from '../../../model/device';
import { SENSOR_KINDS, SensorState, sensorNotifications } from '../../../model/sensor';
import type { SensorKindProfile, SensorNotification } from '../../../model/sensor';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { DoorComponent } from './door.component';

/** A door, smoke, motion or gas sensor: what it said last, and of what it sends word. */
@Component({
  selector: 'page-sensor',
  templateUrl: './sensor.page.html',
  styleUrl: './sensor.page.css',
  imports: [
    DatePipe,
    DoorComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonRange,
    IonTitle,
    IonToggle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class SensorPage implements OnDestroy, OnInit {
  private readonly backend = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  protected readonly navigation = inject(NavigationService);

  /** The model's code. */
  @Input({ required: true }) identifier!: string;
  @Input({ required: true }) UDid!: string;
  @Input({ required: true }) device_id!: string;

  protected payload!: SensorKindProfile;
  protected state!: SensorState;
  /** The settings are shown. */
  protected config = false;
  protected notifications: SensorNotification[] = [];
  private notif_settings: SensorNotice[] = [];
  protected readonly heatAlarmText = 'Set Heat Alarm Value(0 - 100)';
  /** The temperature at which the gas sensor sounds its alarm. */
  protected heatAlarm = 0;
  private keptHeatAlarm = 0;

  constructor() {
    addIcons({
      flame,
      'notifications-outline': notificationsOutline,
      'settings-outline': settingsOutline,
      thermometer,
      'volume-mute': volumeMute,
    });
  }

  ngOnInit() {
    this.payload = SENSOR_KINDS[this.identifier];
    const { sensor } = this.payload;
    this.state = new SensorState(sensor);
    this.events.subscribe('_mqt', this.hear);
    this.backend.getUserDeviceRecord(this.UDid, ({ notif = [] }) => {
      this.notif_settings = notif;
      this.notifications = sensorNotifications(sensor, notif);
    });
    const asked = this.isGas ? 'gas_s,temp_s' : sensor;
    this.backend.getSensorData({ qd_id: this.device_id, sensor: asked }, (reply) => this.state.take(reply));
    if (this.isGas)
      this.backend.getCurrentDeviceConfig(this.local.getCurrentHome()!, this.UDid, ({ device_config }) => {
        this.heatAlarm = this.keptHeatAlarm = Number(device_config?.['TTB']) || 0;
      });
  }

  ngOnDestroy() {
    this.events.unsubscribe('_mqt', this.hear);
  }

  protected get isGas() {
    return this.payload.sensor === 'gas';
  }

  /** Nothing while the sensor hasn't said anything. */
  protected get look() {
    const { lastSeenValue } = this.state;
    return lastSeenValue === undefined ? '' : lastSeenValue === this.payload.good ? 'good' : 'bad';
  }

  protected dismiss() {
    if (this.config) this.config = false;
    else void this.navigation.close(0);
  }

  protected toggleNotifications() {
    const { title: name, sensor: sensor_name } = this.payload;
    const device_ids = [{ qd_id: this.device_id }];
    void this.navigation.open<unknown>('SensorStatsPage', { name, sensor_name, device_ids });
  }

  protected featureToogled(action: string, value: boolean) {
    this.backend.postRPCFeature({ qd_id: this.device_id, action, meta: { value } });
  }

  protected submit(value: number) {
    this.heatAlarm = value;
    this.backend.saveUserDeviceAdditionalSettings(
      'temperature_trigger_buzzer',
      value,
      this.local.getCurrentHome()!,
      this.UDid,
      () => (this.keptHeatAlarm = value),
      () => (this.heatAlarm = this.keptHeatAlarm),
    );
  }

  protected updateNotificationSettings(settings: SensorNotice[], isOn: boolean) {
    const before = settings.map(({ a }) => a);
    for (const setting of settings) setting.a = isOn;
    this.backend.postEditSwitchBoard({ id: this.UDid, notif: this.notif_settings }, undefined, () =>
      settings.forEach((setting, at) => (setting.a = before[at])),
    );
  }

  private readonly hear = ({ device_id, data }: DeviceMessage) => {
    if (device_id === this.device_id && data?.sns) this.state.hear(data.sns);
  };
}
