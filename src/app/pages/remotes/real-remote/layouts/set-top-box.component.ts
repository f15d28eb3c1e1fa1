import { Component, inject } from '@angular/core';
import { TvPower } from '../../../../services/commands/tv-power.service';
import { AlertService } from '../../../../services/ui/alert.service';
import { DirectionRingComponent } from '../direction-ring.component';
import { OpenRemote } from '../open-remote';
import { RemoteKeyComponent } from '../remote-key.component';

/** What is put inside stands in place of the number pad. */
@Component({
  selector: 'set-top-box-remote',
  templateUrl: './set-top-box.component.html',
  styleUrls: ['./keys.css', './set-top-box.component.css'],
  imports: [DirectionRingComponent, RemoteKeyComponent],
})
export class SetTopBoxRemoteComponent {
  private readonly alerts = inject(AlertService);
  private readonly tvPower = inject(TvPower);
  protected readonly remote = inject(OpenRemote);
  protected readonly tvs = this.remote.inputs.tv_data ?? [];

  protected async triggerTV() {
    const tv = await this.tvPower.choose(this.tvs, this.remote.inputs.paired_tv?.[0]);
    if (!tv) return;
    try {
      await this.tvPower.press(tv, this.remote.inputs);
    } catch (failure) {
      const { message } = failure as { message?: string };
      if (message) void this.alerts.tell('common.error', { text: message });
    }
  }
}
