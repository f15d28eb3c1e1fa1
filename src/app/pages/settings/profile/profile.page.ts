import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'page-profile',
  template: '<ion-content>ProfilePage</ion-content>',
  imports: [IonContent],
})
export class ProfilePage {}
