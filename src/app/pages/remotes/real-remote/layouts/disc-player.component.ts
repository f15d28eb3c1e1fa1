import { Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DirectionRingComponent } from '../direction-ring.component';
import { OpenRemote } from '../open-remote';
import { RemoteKeyComponent } from '../remote-key.component';

@Component({
  selector: 'disc-player-remote',
  templateUrl: './disc-player.component.html',
  styleUrl: './keys.css',
  imports: [DirectionRingComponent, IonIcon, RemoteKeyComponent],
})
export class DiscPlayerRemoteComponent {
  protected readonly remote = inject(OpenRemote);
}
