import { Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DirectionRingComponent } from '../direction-ring.component';
import { OpenRemote } from '../open-remote';
import { RemoteKeyComponent } from '../remote-key.component';

@Component({
  selector: 'projector-remote',
  templateUrl: './projector.component.html',
  styleUrl: './keys.css',
  imports: [DirectionRingComponent, IonIcon, RemoteKeyComponent],
})
export class ProjectorRemoteComponent {
  protected readonly remote = inject(OpenRemote);
}
