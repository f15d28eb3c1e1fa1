import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { NO_CODESET, testKeysOf, testSignal } from '../../../model/codeset-test';
import type { CodesetChoice, TestCodeset, TestKeys } from '../../../model/codeset-test';
import { SET_TOP_BOX } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

interface State {
  brand: string;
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
  styleUrls: ['../blasters/forms.css', './set-up-remote.page.css'],
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class SetUpRemotePage implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  protected readonly state = this.navigation.state<State>();
  protected readonly pictures = PICTURES;
  protected codesets: TestCodeset[] = [];
  /** From 1. */
  protected position = 1;
  protected keys: TestKeys = {};
  protected keyNames: string[] = [];
  protected readonly pressed = new Set<string>();
  protected isSending = false;
  protected isFailed = false;

  constructor() {
    addIcons({ 'chevron-back': chevronBack, 'chevron-forward': chevronForward });
    if (this.state.codeset) this.load();
  }

  ionViewWillEnter() {
    // After a reload nothing is known of the appliance any more.
    if (!this.state.codeset) void this.navigation.navigateRoot('RemotePage');
  }

  protected get codeset(): TestCodeset | undefined {
    return this.codesets[this.position - 1];
  }

  protected load() {
    const { brand = '', type = '' } = this.state;
    const source = type === SET_TOP_BOX ? { provider: this.local.getTemp() ?? '' } : { brand };
    this.isFailed = false;
    this.data.getTestCodeSets(
      type,
      source,
      (codesets) => {
        if (!codesets[0]) return this.giveUp(type === SET_TOP_BOX);
        this.codesets = codesets;
        this.show(1);
      },
      () => (this.isFailed = true),
    );
  }

  protected show(position: number) {
    this.position = position;
    this.keys = testKeysOf(this.codeset!, this.isAc);
    this.keyNames = Object.keys(this.keys);
    this.pressed.clear();
  }

  protected press(key: string) {
    this.pressed.add(key);
    const { device = '', ud: userdevice = '' } = this.state;
    const signal = testSignal(this.codeset!, this.keys[key], this.isAc, { device, userdevice });
    if (!signal) return;
    this.isSending = true;
    const end = () => (this.isSending = false);
    this.data.postTriggerIr(signal, end, end);
  }

  protected save() {
    const text = (key: string) => this.translate.instant(`SetUpRemotePage.${key}`);
    if (!this.keyNames.every((key) => this.pressed.has(key)))
      return void this.alerts.showAlert(text('pressAll'), text('pressAllText'));
    const { _id, name } = this.codeset!;
    this.choose([_id, name, this.position]);
  }

  private get isAc() {
    return !!this.codesets[0].is_ac;
  }

  private giveUp(hasGuide: boolean) {
    const text = this.translate.instant(`SetUpRemotePage.${hasGuide ? 'noneButGuide' : 'none'}`);
    void this.alerts.showAlert(this.translate.instant('common.sorry'), text);
    this.choose([hasGuide ? NO_CODESET.GUIDE_ONLY : NO_CODESET.NONE]);
  }

  private choose(choice: CodesetChoice) {
    this.state.codeset!.splice(0, Infinity, ...choice);
    void this.navigation.pop();
  }
}
