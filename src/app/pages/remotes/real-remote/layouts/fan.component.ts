import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OpenRemote } from '../open-remote';
import { RemoteKeyComponent } from '../remote-key.component';

@Component({
  selector: 'fan-remote',
  templateUrl: './fan.component.html',
  styleUrls: ['./keys.css', './fan.component.css'],
  imports: [RemoteKeyComponent, TranslatePipe],
})
export class FanRemoteComponent {
  protected readonly remote = inject(OpenRemote);

  protected get timers() {
    return Object.keys(this.remote.keys)
      .filter((key) => key.startsWith('TIMER'))
      .map((key) => key.slice('TIMER '.length));
  }
}
