import {
  ErrorHandler,
  NgZone,
  inject,
  provideAppInitializer,
  provideZoneChangeDetection,
} from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { RouteReuseStrategy, provideRouter, withPreloading } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { IonicConfig } from '@ionic/core';
import { provideTranslateService } from '@ngx-translate/core';
import { AppComponent } from './app/core/app.component';
import { dictionaryLoader } from './app/core/dictionaries';
import { keepPlaces } from './app/core/page-places';
import { dropSecondTaps } from './app/core/second-taps';
import { mindSwipesBack } from './app/core/swipe-back';
import { routes } from './app/routes';
import screens from './app/screens';
import { SCREENS } from './app/core/navigation.service';
import { TabPreloading } from './app/core/tab-preloading';
import { platformName } from './app/native/platform';
import { ErrorReporter } from './app/services/error-reporter.service';

// The code of the first screen comes while the app starts. Whether it is the right one, the guards find out later.
const isSignedIn = !!localStorage.getItem('current_home');
for (const { load } of isSignedIn ? [screens.TabsPage, screens.HomePage] : [screens.LoginPage])
  load().catch(() => undefined);

const isIos = platformName() === 'ios';
const ionic: IonicConfig = {
  backButtonText: '',
  // Screen readers begin with a new page's heading.
  focusManagerPriority: ['heading'],
  // A browser that poses as an iPhone looks like one; on a phone Ionic knows by itself.
  ...(isIos && { mode: 'ios' }),
};

dropSecondTaps();
keepPlaces();
if (isIos) mindSwipesBack();

bootstrapApplication(AppComponent, {
  providers: [
    provideZoneChangeDetection({ eventCoalescing: true }),
    // Ionic calls the handlers of alerts and action sheets from outside the zone: what they change would not show.
    provideAppInitializer(() => {
      const zone = inject(NgZone);
      ionic._zoneGate = (handler) => zone.run(handler);
    }),
    provideIonicAngular(ionic),
    provideRouter(routes, withPreloading(TabPreloading)),
    provideTranslateService({ loader: dictionaryLoader, fallbackLang: 'en', lang: 'en' }),
    { provide: SCREENS, useValue: screens },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: ErrorHandler, useExisting: ErrorReporter },
  ],
}).catch((error) => console.error(error));
