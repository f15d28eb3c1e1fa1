import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { lockInputs } from '../../../model/room-tiles';
import type { DeviceTile, LockGateway } from '../../../model/room-tiles';

/** The home's locks, to open one of them during a video call. */
@Component({
  selector: 'page-app-locks',
  templateUrl: './app-locks.page.html',
  styleUrl: './app-locks.page.css',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export default class AppLocksPage {
  private readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();

  @Input({ required: true }) data!: DeviceTile[];
  @Input({ required: true }) gateway_list!: LockGateway[];

  protected goToLock = (lock: DeviceTile) =>
    void this.navigation.open('LockLockPage', lockInputs(lock, this.gateway_list));
}
