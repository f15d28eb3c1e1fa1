import { Component, inject } from '@angular/core';
import { IonApp, IonRouterOutlet } from '@ionic/angular';
import { generateElementClasses } from '../model/theme';
import { StartUp } from './start-up.service';

@Component({
  selector: 'app-root',
  template: `<ion-app [class]="elementsClasses"><ion-router-outlet /></ion-app>`,
  imports: [IonApp, IonRouterOutlet],
})
export class AppComponent {
  protected readonly elementsClasses = generateElementClasses();

  constructor() {
    inject(StartUp).run();
  }
}
