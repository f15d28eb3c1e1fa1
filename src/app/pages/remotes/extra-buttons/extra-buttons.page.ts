import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { keySignal } from '../../../model/codeset';
import type { Codeset } from '../../../model/codeset';
import type { IrSignal } from '../../../model/infrared';
import { isPowerKey, searchKeys } from '../../../model/remote-keys';
import { closesWithRemote } from '../../../shared/closes-with-remote';
import { IrCommands } from '../../../services/commands/ir-commands.service';
import type { IrRoad } from '../../../services/commands/ir-commands.service';

interface State extends IrRoad {
  extra_buttons: string[];
  data: Codeset[];
  device_id: string;
  sb_id: string;
  ir_app_id: string;
}

/** Every key of a remote by its name; the digits have a pad of their own. */
@Component({
  selector: 'page-extra-buttons',
  templateUrl: './extra-buttons.page.html',
  styleUrls: ['../shared/key-buttons.css', './extra-buttons.page.css'],
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class ExtraButtonsPage {
  private readonly commands = inject(IrCommands);
  readonly given = inject(NavigationService).given<State>();

  protected readonly isPowerKey = isPowerKey;
  private readonly all = this.given.extra_buttons.filter((key) => !/^\d$/.test(key));
  protected keys = this.all;

  constructor() {
    closesWithRemote(this.given.ir_app_id);
  }

  protected filterItems(text: string) {
    this.keys = searchKeys(this.all, text, (key) => key);
  }

  /** Who must be told that the key wasn't sent has been. */
  protected triggerIr(key: string) {
    const { data, device_id, sb_id, ir_app_id } = this.given;
    const [codeset] = data;
    const signal = codeset && keySignal(codeset, key);
    if (!signal) return;
    if (codeset.type === 1) delete signal.freq;
    const address: IrSignal = { device: device_id, userdevice: sb_id, ir_app: ir_app_id };
    if (codeset.mask) address.mask = codeset.mask;
    this.commands.send({ ...address, ...signal }, codeset.type, this.given).catch(() => undefined);
  }
}
