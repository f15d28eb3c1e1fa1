import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { OnInit } from '@angular/core';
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
import type { SensorNotice } from '../../../model/device';
import { SENSOR_KINDS, SensorState, sensorNotifications } from '../../../model/sensor';
import type { SensorKindProfile, SensorNotification } from '../../../model/sensor';
import { thisScreen } from '../../../core/this-screen';
import { reading } from '../../../services/data/reading';
import { QUIETLY } from '../../../services/data/requests';
import { onBackButton } from '../../../shared/back-button';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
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
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SensorPage implements OnInit {
  private readonly backend = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();

  /** The model's code. */
  @Input({ required: true }) identifier!: string;
  @Input({ required: true }) UDid!: string;
  @Input({ required: true }) device_id!: string;

  protected payload!: SensorKindProfile;
  protected state!: SensorState;
  /** The settings are shown. */
  protected config = false;
  /** What it said while the page couldn't hear it. */
  protected readonly last = reading<true>((ok, err, options) => {
    const { sensor } = SENSOR_KINDS[this.identifier];
    this.backend.getSensorData(
      { qd_id: this.device_id, sensor: sensor === 'gas' ? 'gas_s,temp_s' : sensor },
      (reply) => {
        this.state.take(reply);
        ok(true);
      },
      err,
      options,
    );
  });
  /** Of what the sensor can send word. */
  protected readonly notices = reading<{ choices: SensorNotification[] }>((ok, err) =>
    this.backend.getUserDeviceRecord(
      this.UDid,
      ({ notif = [] }) => ok({ choices: sensorNotifications(this.payload.sensor, notif) }),
      err,
    ),
  );
  /** The temperature at which the gas sensor sounds its alarm; other sensors have none. */
  protected readonly heatAlarm = reading<{ value: number; kept: number }>((ok, err) => {
    if (SENSOR_KINDS[this.identifier].sensor !== 'gas') return ok({ value: 0, kept: 0 });
    this.backend.getCurrentDeviceConfig(
      this.local.getCurrentHome()!,
      this.UDid,
      ({ device_config }) => {
        const value = Number(device_config?.['TTB']) || 0;
        ok({ value, kept: value });
      },
      err,
    );
  });
  /** Each save begins with what the one before has left. */
  private saved: Promise<unknown> = Promise.resolve();

  constructor() {
    onBackButton(() => this.dismiss());
    // A sensor that sleeps says nothing twice.
    inject(MqttService)
      .connected.pipe(takeUntilDestroyed())
      .subscribe(() => this.last.load({ loader: false, ...QUIETLY }));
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
    const stopHearing = this.devices.follow(this.device_id, ({ news, told }) => {
      if (news.sns) this.state.hear(news.sns, !!told.sns);
    });
    this.screen.endsWith(stopHearing);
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
    else void this.screen.close();
  }

  protected toggleNotifications() {
    const { title: name, sensor: sensor_name } = this.payload;
    const device_ids = [{ qd_id: this.device_id }];
    void this.navigation.open('SensorStatsPage', { name, sensor_name, device_ids });
  }

  protected featureToogled(action: string, value: boolean) {
    this.backend.postRPCFeature({ qd_id: this.device_id, action, meta: { value } });
  }

  /** What was typed counts once the field is left. An empty field, or 500, sets no alarm. */
  protected submitTyped(alarm: { value: number; kept: number }) {
    const value = Math.round(alarm.value);
    if (value > 0 && value <= 100) void this.submit(alarm, value);
    else alarm.value = alarm.kept;
  }

  protected async submit(alarm: { value: number; kept: number }, value: number) {
    alarm.value = value;
    const { kept } = alarm;
    // The slider tells of every value that it is given, too.
    if (value === kept) return;
    alarm.kept = value;
    const reply = await this.backend.ask.saveUserDeviceAdditionalSettings(
      'temperature_trigger_buzzer',
      value,
      this.local.getCurrentHome()!,
      this.UDid,
    );
    if (reply === undefined && alarm.kept === value) alarm.value = alarm.kept = kept;
  }

  protected updateNotificationSettings(settings: SensorNotice[], isOn: boolean) {
    const before = settings.map(({ a }) => a);
    for (const setting of settings) setting.a = isOn;
    this.saved = this.saved.then(async () => {
      if (!(await this.saveNotices(settings))) settings.forEach((setting, at) => (setting.a = before[at]));
    });
  }

  /** Puts the changed ones into the list as it is now. */
  private async saveNotices(changed: SensorNotice[]): Promise<boolean> {
    const device = await this.backend.ask.getUserDeviceRecord(this.UDid);
    const notif = device?.notif?.map(
      (notice) => changed.find(({ k, v }) => k === notice.k && v === notice.v) ?? notice,
    );
    if (!notif || (await this.backend.ask.postEditSwitchBoard({ id: this.UDid, notif })) === undefined)
      return false;
    this.notices.value!.choices = sensorNotifications(this.payload.sensor, notif);
    return true;
  }
}
