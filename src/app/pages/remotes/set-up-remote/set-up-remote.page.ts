import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { NO_CODESET, testKeysOf, testSignal } from '../../../model/codeset-test';
import type { CodesetChoice, TestCodeset, TestKeys } from '../../../model/codeset-test';
import { SET_TOP_BOX } from '../../../model/ir-appliances';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending } from '../../../shared/sending/sending';

interface State {
  brand?: string;
  /** Of a set-top box, by its id. */
  provider?: string | null;
  type: string;
  /** The opener's own list: the codeset that works is written into it. */
  codeset: CodesetChoice;
  ud: string;
  device: string;
}

/** The keys that have a picture, with its name. */
const PICTURES: Partial<Record<string, string>> = {
  ...Object.fromEntries(
    [
      'CHANNEL DOWN',
      'CHANNEL UP',
      'DOWN',
      'INPUT',
      'LIGHT OFF',
      'LIGHT ON',
      'LIGHT',
      'MODE COOL',
      'MODE HEAT',
    ]
      .concat('POWER OFF', 'POWER ON', 'POWER', 'SMART', 'UP', 'VOLUME DOWN', 'VOLUME UP')
      .map((key) => [key, key]),
  ),
  MENU: 'MENU1',
};

/** Finds the codes that an appliance listens to: the user presses a few keys of one remote after the other. */
@Component({
  selector: 'page-set-up-remote',
  templateUrl: './set-up-remote.page.html',
  styleUrl: './set-up-remote.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SetUpRemotePage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly screen = thisScreen();

  readonly given = inject(NavigationService).given<State>();
  protected readonly pictures = PICTURES;
  protected readonly codesets = reading<TestCodeset[]>((ok, err) => {
    const { brand = '', provider, type } = this.given;
    const source = type === SET_TOP_BOX ? { provider: provider ?? '' } : { brand };
    const take = (codesets: TestCodeset[]) => {
      ok(codesets);
      if (codesets[0]) this.show(1);
      else void this.giveUp(type === SET_TOP_BOX);
    };
    this.data.getTestCodeSets(type, source, take, err);
  });
  /** From 1. */
  protected position = 1;
  protected keys: TestKeys = {};
  protected keyNames: string[] = [];
  protected readonly pressed = new Set<string>();
  protected readonly sending = new Sending();

  constructor() {
    addIcons({ 'chevron-back': chevronBack, 'chevron-forward': chevronForward });
  }

  protected get codeset(): TestCodeset | undefined {
    return this.codesets.value?.[this.position - 1];
  }

  protected show(position: number) {
    this.position = position;
    this.keys = testKeysOf(this.codeset!, this.isAc);
    this.keyNames = Object.keys(this.keys);
    this.pressed.clear();
  }

  protected press(key: string) {
    this.pressed.add(key);
    const { device, ud: userdevice } = this.given;
    const signal = testSignal(this.codeset!, this.keys[key], this.isAc, { device, userdevice });
    if (signal) void this.sending.run(() => answerOf((ok, err) => this.data.postTriggerIr(signal, ok, err)));
  }

  protected async save() {
    if (!this.keyNames.every((key) => this.pressed.has(key)))
      return this.alerts.tell('SetUpRemotePage.pressAll', 'SetUpRemotePage.pressAllText');
    const { _id, name } = this.codeset!;
    return this.choose([_id, name, this.position]);
  }

  private get isAc() {
    return !!this.codesets.value![0].is_ac;
  }

  private async giveUp(hasGuide: boolean) {
    if (!this.screen.isOpen) return;
    await this.choose([hasGuide ? NO_CODESET.GUIDE_ONLY : NO_CODESET.NONE]);
    await this.alerts.tell('common.sorry', `SetUpRemotePage.${hasGuide ? 'noneButGuide' : 'none'}`);
  }

  private choose(choice: CodesetChoice) {
    this.given.codeset.splice(0, Infinity, ...choice);
    return this.screen.close();
  }
}
