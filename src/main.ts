import { ErrorHandler, provideZoneChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { RouteReuseStrategy, provideRouter, withPreloading } from '@angular/router';
import { IonicRouteStrategy, provideIonicAngular } from '@ionic/angular';
import { provideTranslateService } from '@ngx-translate/core';
import { AppComponent } from './app/core/app.component';
import { dictionaryLoader } from './app/core/dictionaries';
import { routes } from './app/core/routes';
import { TabPreloading } from './app/core/tab-preloading';
import { ErrorReporter } from './app/services/error-reporter.service';

bootstrapApplication(AppComponent, {
  providers: [
    provideZoneChangeDetection({ eventCoalescing: true }),
    provideIonicAngular({ backButtonText: '' }),
    provideRouter(routes, withPreloading(TabPreloading)),
    provideTranslateService({ loader: dictionaryLoader, fallbackLang: 'en', lang: 'en' }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: ErrorHandler, useExisting: ErrorReporter },
  ],
}).catch((error) => console.error(error));
