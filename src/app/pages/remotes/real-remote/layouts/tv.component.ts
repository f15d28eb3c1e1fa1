import { Component, inject } from '@angular/core';
import { DirectionRingComponent } from '../direction-ring.component';
import { OpenRemote } from '../open-remote';
import { RemoteKeyComponent } from '../remote-key.component';

@Component({
  selector: 'tv-remote',
  templateUrl: './tv.component.html',
  styleUrls: ['./keys.css', './tv.component.css'],
  imports: [DirectionRingComponent, RemoteKeyComponent],
})
export class TvRemoteComponent {
  protected readonly remote = inject(OpenRemote);

  protected triggerTVPower() {
    if (this.remote.has('POWER')) this.remote.press('POWER');
    else void this.remote.askOnOff({ on: 'POWER ON', off: 'POWER OFF' }, true);
  }
}
