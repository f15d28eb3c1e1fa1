import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'page-scenes',
  template: '<ion-content>ScenesPage</ion-content>',
  imports: [IonContent],
})
export class ScenesPage {}
