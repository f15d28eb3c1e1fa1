import { Component } from '@angular/core';
import { IonContent, IonHeader, IonIcon, IonTitle, IonToolbar } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { partlySunny } from 'ionicons/icons';

@Component({
  selector: 'page-scenes',
  templateUrl: './scenes.page.html',
  imports: [IonContent, IonHeader, IonIcon, IonTitle, IonToolbar, TranslatePipe],
})
export class ScenesPage {
  constructor() {
    addIcons({ 'partly-sunny': partlySunny });
  }
}
