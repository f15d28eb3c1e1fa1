import { Component, Input, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flash } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { UserDevice } from '../../../model/device';
import { factoryRecord } from '../../../model/home-devices';
import type { RoomReadings } from '../../../model/room-readings';
import { SENSOR_CONF } from '../../../model/tables/sensor-conf';
import type { SensorKind } from '../../../model/tables/sensor-conf';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { TemperaturePipe } from '../../../shared/reading.pipes';

/** The room at a glance: the power it draws now, and a reading of each kind. A tap opens what a kind has told. */
@Component({
  selector: 'room-summary',
  templateUrl: './room-summary.component.html',
  styleUrl: './room-summary.component.css',
  imports: [IonIcon, TemperaturePipe, TranslatePipe],
  host: { '[class]': "'look-' + theme" },
})
export class RoomSummaryComponent {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  @Input({ required: true }) room_id: string | undefined;
  @Input({ required: true }) readings!: RoomReadings;
  @Input() theme = 1;
  @Input() unit: 'c' | 'f' = 'c';

  protected readonly kinds = SENSOR_CONF;
  /** Those of the room that have sensors, once they were found. */
  private devices: UserDevice[] = [];

  constructor() {
    addIcons({ flash });
  }

  protected valueOf = (key: string) => this.readings[key as keyof RoomReadings] as number | string;

  protected async goToSensorStats({ key, stats }: SensorKind) {
    const name = this.translate.instant(`SensorNames.${key}`);
    if (stats === false) {
      const text = this.translate.instant('SwitchesInRoomPage.noStats', { name });
      return this.toasts.bottomToast_Short(text);
    }
    if (!this.devices.length) {
      const found = await this.findDevices();
      if (!found || !this.screen.isShown) return;
      this.devices = found;
    }
    if (this.devices.length)
      await this.navigation.open('SensorStatsPage', { name, sensor_name: key, device_ids: this.devices });
    else await this.alerts.tell('SwitchesInRoomPage.noSensors', 'SwitchesInRoomPage.noSensorsText');
  }

  /** Nothing when they couldn't be read. */
  private async findDevices(): Promise<UserDevice[] | undefined> {
    const hasSensors = (device: UserDevice) =>
      Object.values(factoryRecord(device)?.sensors_capability ?? {}).some((can) => can === true);
    const home = this.local.getCurrentHome();
    const list = await this.backend.ask.getSboards(home, 'qevodevice,swappliance,room');
    const room = list?.rooms.find(({ room_id }) => room_id === this.room_id);
    return list ? (room?.devices.filter(hasSensors) ?? []) : undefined;
  }
}
