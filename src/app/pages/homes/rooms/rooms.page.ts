import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'page-rooms',
  template: '<ion-content>RoomsPage</ion-content>',
  imports: [IonContent],
})
export class RoomsPage {}
