import { Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { serverId } from '../../../../model/ids';
import { homeAutomationKeys, homeAutomationPower } from '../../../../model/remote-keys';
import { DataService } from '../../../../services/data/data.service';
import { LocalService } from '../../../../services/local.service';
import { AlertService } from '../../../../services/ui/alert.service';
import { ToastService } from '../../../../services/ui/toast.service';
import { OpenRemote } from '../open-remote';
import type { RemoteInputs } from '../open-remote';
import { RemoteKeyComponent } from '../remote-key.component';

@Component({
  selector: 'home-automation-remote',
  templateUrl: './home-automation.component.html',
  styleUrls: ['./keys.css', './home-automation.component.css'],
  imports: [IonIcon, RemoteKeyComponent, TranslatePipe],
})
export class HomeAutomationRemoteComponent {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly remote = inject(OpenRemote);

  /** With the names that the user gave to lights, by their keys. It is saved as a whole, so it must be known first. */
  private meta = this.remote.inputs.meta;
  private sorted?: { of: object; groups: ReturnType<typeof homeAutomationKeys> };

  constructor() {
    if (!this.meta) this.readMeta();
  }

  protected nameOf = (light: string) => this.meta?.aliases?.[light] || light;

  /** Sorted once for each codeset, not for every drawing. */
  protected get groups() {
    const { keys } = this.remote;
    if (this.sorted?.of !== keys) this.sorted = { of: keys, groups: homeAutomationKeys(keys) };
    return this.sorted.groups;
  }

  protected triggerPowerHA() {
    const power = homeAutomationPower(this.remote.keys);
    if (typeof power === 'string') this.remote.press(power);
    else if (power) this.remote.askOnOff(power.off, power.on);
  }

  protected pressLight(light: string) {
    if (this.remote.isEdit) this.assignName(light);
    else this.remote.press(light);
  }

  /** Not everyone who opens the remote hands it over. */
  private readMeta() {
    const id = this.remote.inputs.ir_appliance_id;
    this.data.getIrAppliances(this.local.getCurrentHome(), ({ appliances }) => {
      const known = appliances as { _id: string; meta?: RemoteInputs['meta'] }[];
      const appliance = known.find((each) => serverId(each) === id);
      this.meta = appliance && (appliance.meta ?? {});
    });
  }

  private assignName(light: string) {
    const { meta } = this;
    if (!meta) return;
    const text = (key: string) => this.translate.instant(key);
    void this.alerts.showPrompt(
      text('RealRemotePage.lights'),
      text('RealRemotePage.assigName'),
      [{ name: 'lightName', placeholder: text('RealRemotePage.enterName') }],
      text('common.cancel'),
      () => undefined,
      text('common.submit'),
      ({ lightName }) => {
        if (!lightName) return void this.toasts.bottomToast_Short(text('RealRemotePage.messageError'));
        meta.aliases = { ...meta.aliases, [light]: lightName };
        this.data.postEditIrApp(
          { id: this.remote.inputs.ir_appliance_id, meta },
          () => void this.toasts.bottomToast_Short(text('common.success')),
          () => void this.toasts.bottomToast_Short(text('common.retry')),
        );
      },
    );
  }
}
