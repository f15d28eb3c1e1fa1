import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'page-setup',
  template: '<ion-content>SetupPage</ion-content>',
  imports: [IonContent],
})
export class SetupPage {}
