import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'page-remote',
  template: '<ion-content>RemotePage</ion-content>',
  imports: [IonContent],
})
export class RemotePage {}
