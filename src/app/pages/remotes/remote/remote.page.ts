import { Component } from '@angular/core';
import { IonContent, IonHeader, IonIcon, IonTitle, IonToolbar } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { tv } from 'ionicons/icons';

@Component({
  selector: 'page-remote',
  templateUrl: './remote.page.html',
  imports: [IonContent, IonHeader, IonIcon, IonTitle, IonToolbar, TranslatePipe],
})
export class RemotePage {
  constructor() {
    addIcons({ tv });
  }
}
