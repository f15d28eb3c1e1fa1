import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, power, remove, thermometerOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { RoomDevice } from '../../../model/device';
import { afterReport, fanStepName, keyCommand, modeName, reportOn } from '../../../model/thermostat';
import type { ThermostatKey, ThermostatReport, ThermostatState } from '../../../model/thermostat';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

/** Shows what a thermostat reports, and asks it for what its keys say. */
@Component({
  selector: 'page-thermostat',
  templateUrl: './thermostat.page.html',
  styleUrl: './thermostat.page.css',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class ThermostatPage implements ViewWillEnter, ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);

  readonly given = inject(NavigationService).given<RoomDevice>();
  /** The thermostat of the demo home never says how it is: it begins switched off. */
  protected state: ThermostatState = this.local.isDemoUser()
    ? afterReport({}, { p: 0, t: 0, m: 0, f: 0 })
    : {};
  /** A command is on its way. */
  protected waitFlag = false;
  private stopHearing?: () => void;

  constructor() {
    addIcons({ add, power, remove, 'thermometer-outline': thermometerOutline });
  }

  ionViewWillEnter() {
    const { device_id } = this.given;
    if (!device_id) return;
    this.stopHearing = this.devices.follow(device_id, this.hear);
    // What is known of it may be no more than its last change.
    this.mqtt.unsafePublish(device_id, { force: true });
  }

  ionViewWillLeave() {
    this.stopHearing?.();
  }

  protected get mode_set() {
    return modeName(this.state.mode ?? 0);
  }

  protected get fan_set() {
    return this.state.fan_speed === undefined ? undefined : fanStepName(this.state.fan_speed);
  }

  /** How many of its three bars are lit. */
  protected get bars() {
    return { AUTO: 0, LOW: 1, MED: 2, HIGH: 3 }[this.fan_set ?? 'AUTO'];
  }

  protected press(key: ThermostatKey) {
    if (!this.devices.reachOf(this.given.device_id!).on_available) return void this.alerts.tellUnreachable();
    const command = keyCommand(key, this.state);
    // There is nothing to step from until the thermostat has said where it stands.
    if (command.val === undefined) return;
    this.waitFlag = true;
    const end = () => (this.waitFlag = false);
    const take = () => {
      end();
      // While nobody can hear the thermostat, the backend's word counts.
      if (this.mqtt.mqttClosed() || this.local.isDemoUser())
        this.state = afterReport(this.state, reportOn(command));
    };
    this.backend.postTriggerThermostat({ type: 'thermostat', UDid: this.given.UDid, ...command }, take, end);
  }

  private readonly hear = ({ news }: FollowedMessage) => {
    const report = news.other?.['tmst'] as ThermostatReport | undefined;
    if (report) this.state = afterReport(this.state, report);
  };
}
