import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { close } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { keySignal } from '../../../model/codeset';
import type { Codeset, KeyMap } from '../../../model/codeset';
import type { IrSignal } from '../../../model/infrared';
import { IrCommands } from '../../../services/commands/ir-commands.service';
import type { IrRoad } from '../../../services/commands/ir-commands.service';

/** The digits of a remote. */
@Component({
  selector: 'page-num-pad2',
  templateUrl: './num-pad2.page.html',
  styleUrls: ['../shared/key-buttons.css', './num-pad2.page.css'],
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar, TranslatePipe],
})
export default class NumPad2Page implements IrRoad {
  private readonly commands = inject(IrCommands);
  readonly screen = thisScreen();

  @Input() data: Codeset[] = [];
  @Input() remote_keys: KeyMap = {};
  /** What all signals to the appliance start with. */
  @Input() irSignal: IrSignal = {};
  @Input() comm_mode?: string;
  @Input() device_id?: string;
  @Input() devicesInfo?: IrRoad['devicesInfo'];

  protected readonly digits = Array.from('123456789');

  constructor() {
    addIcons({ close });
  }

  /** Who must be told that the key wasn't sent has been. */
  protected triggerIr(key: string) {
    const [codeset] = this.data;
    const signal = codeset && keySignal(codeset, key);
    if (signal)
      this.commands.send({ ...this.irSignal, ...signal }, codeset.type, this).catch(() => undefined);
  }
}
