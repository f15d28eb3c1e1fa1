import { Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { homeAutomationKeys, homeAutomationPower } from '../../../../model/remote-keys';
import { DataService } from '../../../../services/data/data.service';
import { LocalService } from '../../../../services/local.service';
import { textsOf } from '../../../../services/texts';
import { AlertService } from '../../../../services/ui/alert.service';
import { ToastService } from '../../../../services/ui/toast.service';
import { StoredRemote } from '../../shared/stored-remote.service';
import { OpenRemote } from '../open-remote';
import { RemoteKeyComponent } from '../remote-key.component';

@Component({
  selector: 'home-automation-remote',
  templateUrl: './home-automation.component.html',
  styleUrls: ['./keys.css', './home-automation.component.css'],
  imports: [IonIcon, RemoteKeyComponent, TranslatePipe],
})
export class HomeAutomationRemoteComponent {
  private readonly alerts = inject(AlertService);
  private readonly common = textsOf('common');
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly stored = inject(StoredRemote);
  private readonly text = textsOf('RealRemotePage');
  private readonly toasts = inject(ToastService);
  protected readonly remote = inject(OpenRemote);

  /** With the names that users gave to lights, by their keys. */
  private readonly meta = this.remote.inputs.meta ?? {};
  private sorted?: { of: object; groups: ReturnType<typeof homeAutomationKeys> };

  constructor() {
    // Not everyone who opens the remote hands it over.
    if (!this.remote.inputs.meta) void this.read().then((stored) => Object.assign(this.meta, stored?.meta));
  }

  protected nameOf = (light: string) => this.meta.aliases?.[light] || light;

  /** Sorted once for each codeset, not for every drawing. */
  protected get groups() {
    const { keys } = this.remote;
    if (this.sorted?.of !== keys) this.sorted = { of: keys, groups: homeAutomationKeys(keys) };
    return this.sorted.groups;
  }

  protected triggerPowerHA() {
    const power = homeAutomationPower(this.remote.keys);
    if (typeof power === 'string') this.remote.press(power);
    else if (power) void this.remote.askOnOff(power);
  }

  protected pressLight(light: string) {
    if (this.remote.isEdit) void this.assignName(light);
    else this.remote.press(light);
  }

  private read = () => this.stored.read(this.remote.inputs.ir_appliance_id, this.local.getCurrentHome());

  private async assignName(light: string) {
    const answer = await this.alerts.ask({
      title: 'RealRemotePage.lights',
      message: 'RealRemotePage.assigName',
      fields: [{ name: 'lightName', placeholder: this.text('enterName') }],
      ok: 'common.submit',
    });
    if (!answer) return;
    const { lightName } = answer;
    if (!lightName) return void this.toasts.bottomToast_Short(this.text('messageError'));
    this.meta.aliases = { ...this.meta.aliases, [light]: lightName };
    const stored = await this.read();
    if (!stored) return;
    // All names are saved as one, and other phones give some, too.
    const aliases = { ...this.meta.aliases, ...stored.meta?.aliases, [light]: lightName };
    const meta = Object.assign(this.meta, stored.meta, { aliases });
    const saved = await this.data.ask.postEditIrApp({ id: this.remote.inputs.ir_appliance_id, meta });
    void this.toasts.bottomToast_Short(this.common(saved === undefined ? 'retry' : 'success'));
  }
}
