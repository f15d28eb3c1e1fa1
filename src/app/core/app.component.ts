import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { generateElementClasses } from '../model/theme';
import { ErrorReporter } from '../services/error-reporter.service';
import { StartUp } from './start-up.service';

@Component({
  selector: 'app-root',
  template: `<ion-app [class]="elementsClasses"><ion-router-outlet /></ion-app>`,
  imports: [IonApp, IonRouterOutlet],
})
export class AppComponent {
  protected readonly elementsClasses = generateElementClasses();

  constructor() {
    revealBelowOverlays();
    inject(ErrorReporter).traceScreens(inject(Router));
    inject(StartUp).run();
  }
}

const OVERLAYS = ['alert', 'action-sheet', 'loading', 'modal', 'popover'].map((kind) => `ion-${kind}`).join();

/**
 * Below an overlay Ionic hides the app from screen readers, and it leaves the app hidden when two overlays close at
 * the same time, as a question and the loader of a quick request do.
 */
function revealBelowOverlays() {
  const reveal = () => {
    if (!document.querySelector(`:is(${OVERLAYS}):not(.overlay-hidden)`))
      document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
  };
  for (const overlay of ['Alert', 'ActionSheet', 'Loading', 'Modal', 'Popover'])
    document.addEventListener(`ion${overlay}DidDismiss`, () => setTimeout(reveal));
}
