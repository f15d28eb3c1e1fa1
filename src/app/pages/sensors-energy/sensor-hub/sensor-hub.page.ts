import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { RoomReadings } from '../../../model/room-readings';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';

/** What a sensor hub measures now. A reading shows as soon as the hub tells it. */
@Component({
  selector: 'page-sensor-hub',
  templateUrl: './sensor-hub.page.html',
  styleUrl: './sensor-hub.page.css',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export default class SensorHubPage implements OnInit {
  private readonly devices = inject(LiveDevices);
  private readonly mqtt = inject(MqttService);
  readonly screen = thisScreen();

  @Input({ required: true }) device!: { device_id: string };

  private readonly sensor_data = new RoomReadings();

  ngOnInit() {
    this.mqtt.unsafePublish(this.device.device_id, { force: true });
    const stopHearing = this.devices.follow(this.device.device_id, ({ news: { sns } }) => {
      if (!sns) return;
      // Its sensors each have a key of their own.
      const { temphumid: _, ...own } = sns;
      this.sensor_data.hear(this.device.device_id, { sns: own });
    });
    this.screen.endsWith(stopHearing);
  }

  protected get tiles() {
    const { temp, hum, lux, gas, mot } = this.sensor_data;
    return [
      { key: 'temp', value: temp && `${temp} C` },
      { key: 'hum', value: hum && `${hum} %` },
      { key: 'lux', value: lux && `${lux} %` },
      { key: 'gas', value: gas !== 'unreachable' && gas },
      { key: 'mot', value: mot !== 'unreachable' && mot },
    ].filter(({ value }) => value);
  }
}
