import { Component, Input, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { settingsOutline, thermometerOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceMessage } from '../../../model/device';
import { COOKING_DEVICE_TYPES, GEYSER_TEMP_RANGE } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { RoundSwitchComponent } from '../../../shared/round-switch.component';
import { ApplianceOptions } from '../shared/appliance-options.service';
import type { Appliance } from '../shared/appliance-options.service';
import { ApplianceScreenComponent } from '../shared/appliance-screen.component';
import { GeyserDialComponent } from './geyser-dial.component';

interface Heating {
  status?: boolean | number;
  /** The target and the water's temperature now. */
  t?: number;
  cur_t?: number;
}

/** Heats the water of one geyser. */
@Component({
  selector: 'page-geyser',
  templateUrl: './geyser.page.html',
  styleUrls: ['../../../shared/appliance-controls.css', './geyser.page.css'],
  imports: [
    ApplianceScreenComponent,
    GeyserDialComponent,
    IonIcon,
    IonRange,
    IonSpinner,
    RoundSwitchComponent,
    TranslatePipe,
  ],
})
export class GeyserPage implements OnDestroy, OnInit {
  private readonly backend = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly options = inject(ApplianceOptions);
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) geyser_obj!: Appliance;

  protected readonly theme = getPageTheme('GEYSER');
  protected readonly min_temp = 40;
  protected readonly max_temp = GEYSER_TEMP_RANGE.MAX;
  /** Whether it heats; not known at first. */
  protected status?: boolean;
  protected temp: number = GEYSER_TEMP_RANGE.MIN;
  protected current_temp = 0;
  /** In watts, as reported. */
  protected power?: number | string;
  protected isSending = false;
  private heard?: Heating;

  constructor() {
    addIcons({ 'settings-outline': settingsOutline, 'thermometer-outline': thermometerOutline });
  }

  ngOnInit() {
    const { device_id: qd_id, UDid } = this.geyser_obj;
    const ping = () => this.mqtt.unsafePublish(qd_id, { force: true });
    this.events.subscribe('_mqt', this.hear);
    this.backend.getCookingSession(
      { qd_id, UDid },
      ({ cooking_session }) => {
        // The geyser itself may have told already.
        this.status ??= !!(cooking_session as Heating | undefined)?.status;
        ping();
      },
      // The geyser itself may still answer.
      ping,
    );
  }

  ngOnDestroy() {
    this.events.unsubscribe('_mqt', this.hear);
  }

  protected setTemperature(temp: number) {
    this.temp = temp;
    this.toggleSession(true);
  }

  protected toggleSession(status: boolean) {
    const { device_id: userdevice, UDid } = this.geyser_obj;
    const cycle = { time: 0, session_mode: 2, heating_mode: 2, flame: 100, boil: false, disable_timer: true };
    const request = { userdevice, UDid, status, type: COOKING_DEVICE_TYPES.GEYSER };
    const cycles = [{ ...cycle, temp: this.temp }];
    this.isSending = true;
    this.backend.postCookingSession(
      status ? { ...request, cycles } : request,
      () => {
        this.isSending = false;
        this.status = status;
        if (status && this.local.isDemoUser()) [this.current_temp, this.power] = [60, 1500];
      },
      () => {
        this.isSending = false;
        this.status ??= false;
      },
      { loader: false },
    );
  }

  protected openGeyserSettings() {
    return this.options.offer(
      [
        {
          text: 'GeyserPage.schedules',
          screen: 'DisplaySchedulePage',
          open: () => this.options.schedules(this.geyser_obj, 'cooking'),
        },
        {
          text: 'GeyserPage.energyConsumption',
          screen: 'PowerStatsPage',
          open: () => this.options.energy(this.geyser_obj),
        },
        {
          text: 'GeyserPage.history',
          screen: 'SwitchHistoryPage',
          open: () => this.options.history(this.geyser_obj, 'cooking'),
        },
      ],
      'Options',
    );
  }

  private readonly hear = ({ device_id, data }: DeviceMessage) => {
    if (device_id !== this.geyser_obj.device_id) return;
    const { power } = (data?.power as { power?: number | string } | undefined) ?? {};
    if (!Number.isNaN(parseFloat(String(power)))) this.power = power;
    const heating = (data?.cooking as { sess?: Heating } | undefined)?.sess;
    // Every message repeats what the geyser said last of its heating, and that may be older than the user's choice.
    if (!heating || heating === this.heard) return;
    this.heard = heating;
    if (heating.status !== undefined) this.status = !!heating.status;
    this.current_temp = heating.cur_t || this.current_temp;
    this.temp = heating.t || this.temp;
  };
}
