import '@angular/compiler';
import 'zone.js';
import { provideZoneChangeDetection } from '@angular/core';
import { createApplication } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { dictionaryLoader } from '../../src/app/core/dictionaries';
import { DataService } from '../../src/app/services/data/data.service';
import { EventsService } from '../../src/app/services/events.service';
import { BLEService } from '../../src/app/services/links/ble.service';
import { MqttService } from '../../src/app/services/links/mqtt.service';
import { LocalService } from '../../src/app/services/local.service';

const { injector } = await createApplication({
  providers: [
    provideZoneChangeDetection({ eventCoalescing: true }),
    provideIonicAngular(),
    provideTranslateService({ loader: dictionaryLoader, fallbackLang: 'en', lang: 'en' }),
  ],
});

const services = {
  ble: injector.get(BLEService),
  data: injector.get(DataService),
  events: injector.get(EventsService),
  local: injector.get(LocalService),
  mqtt: injector.get(MqttService),
};

declare global {
  /** The app's services, as its screens get them. */
  var app: typeof services;
}
globalThis.app = services;
