import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  add,
  cardOutline,
  chevronBack,
  chevronDown,
  chevronForward,
  fingerPrint,
  gitNetworkOutline,
  keypadOutline,
  optionsOutline,
  warningOutline,
} from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { connectedGateways } from '../../../model/locks';
import type { ConnectedGateway, ReportedGateway } from '../../../model/locks';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { VendorLock } from './vendor-lock';
import type { ScreenName } from '../../../screens';

/** A fingerprint, passcode or key card as the vendor's cloud lists it. */
type Credential = Record<string, unknown>;

interface CredentialList {
  intent: TT_API_INTENTS;
  icon: string;
  heading: string;
  none: string;
  /** The field that holds a credential's name. */
  name: string;
  /** The screen that adds one. */
  adds: ScreenName;
  /** How the screen of one is given it. */
  inputs(credential: Credential): object;
}

const LISTS: Record<string, CredentialList> = {
  fingerprints: {
    intent: TT_API_INTENTS.LIST_FINGERPRINTS,
    icon: 'finger-print',
    heading: 'registeredFingerPrints',
    none: 'noRegisteredFingerPrints',
    name: 'fingerprintName',
    adds: 'AddFingerprintPage',
    inputs: (finger_print_details) => ({ finger_print_details }),
  },
  passcodes: {
    intent: TT_API_INTENTS.LIST_PASSCODES,
    icon: 'keypad-outline',
    heading: 'passcodes',
    none: 'noRegisteredPasscodes',
    name: 'keyboardPwdName',
    adds: 'AddPassscodePage',
    inputs: (passcode_details) => ({ passcode_details, type: 'passcode' }),
  },
  keyCards: {
    intent: TT_API_INTENTS.LIST_KEYCARDS,
    icon: 'card-outline',
    heading: 'registeredKeyCards',
    none: 'noRegisteredKeyCards',
    name: 'cardName',
    adds: 'AddKeycardPage',
    inputs: (keycard_details) => ({ keycard_details, type: 'keycard' }),
  },
};

const GATEWAYS = 'gateways';

/** What can be set at a lock of the vendor: a menu, and the lists that it leads to. */
@Component({
  selector: 'lock-settings',
  templateUrl: './lock-settings.component.html',
  styleUrl: './lock-settings.component.css',
  imports: [IonFab, IonFabButton, IonIcon, IonItem, IonLabel, IonList, IonSpinner, TranslatePipe],
})
export class LockSettingsComponent {
  private readonly navigation = inject(NavigationService);
  protected readonly vendor = inject(VendorLock);

  /** The list that is shown; nothing for the menu. */
  @Input() list?: string;
  @Output() readonly listChange = new EventEmitter<string | undefined>();

  protected readonly menu = [...Object.entries(LISTS), [GATEWAYS, { icon: 'git-network-outline' }] as const];
  protected isOpen = false;
  /** Nothing while they aren't known. */
  protected credentials?: Credential[];
  protected gateways?: ConnectedGateway[];
  protected isLoading = false;

  constructor() {
    addIcons({
      add,
      cardOutline,
      chevronBack,
      chevronDown,
      chevronForward,
      fingerPrint,
      gitNetworkOutline,
      keypadOutline,
      optionsOutline,
      warningOutline,
    });
  }

  protected get shown(): CredentialList | undefined {
    return LISTS[this.list ?? ''];
  }

  protected get settings() {
    const { gateways, adminPasscode } = this.vendor;
    const rows: ([text: string, screen: ScreenName] | 0 | '' | undefined)[] = [
      ['setAutoLockTime', 'AutoLockTimePage'],
      ['calibrateLock', 'CalibrateLockPage'],
      ['operationHistory', 'OperationsLockPage'],
      ['lockSound', 'LockSoundPage'],
      ['passagemode', 'PassageModePage'],
      gateways.length && ['remoteunlock', 'RemoteUnlockPage'],
      adminPasscode && ['MODIFYADMINPASSCODE', 'AdminPasscodePage'],
      ['firmwareCheck', 'FirmwareCheckLockPage'],
    ];
    return rows.filter((row) => !!row);
  }

  protected show(list?: string) {
    this.listChange.emit((this.list = list));
    this.isOpen = false;
    this.credentials = this.gateways = undefined;
    if (list) void this.load();
  }

  private async load(): Promise<void> {
    const { list, shown } = this;
    this.isLoading = true;
    try {
      const reply = await this.vendor.ask<{ list?: unknown[] } | null>(
        shown?.intent ?? TT_API_INTENTS.LIST_GATEWAYS_FOR_LOCK,
      );
      if (list !== this.list) return;
      const entries = reply?.list ?? [];
      if (shown) this.credentials = entries as Credential[];
      else this.gateways = connectedGateways(entries as ReportedGateway[], this.vendor.gateways);
    } catch {
      // The user has been told, and what was known before still holds.
    } finally {
      if (list === this.list) this.isLoading = false;
    }
  }

  protected addCredential() {
    const isPasscode = this.list === 'passcodes';
    void this.openForList(this.shown!.adds, isPasscode ? { gateway_flag: this.vendor.usesGateway } : {});
  }

  protected showCredential = (credential: Credential) =>
    this.openForList('FingerprintDetailsPage', this.shown!.inputs(credential));

  private async openForList(screen: ScreenName, inputs: object): Promise<void> {
    await this.navigation.open<unknown>(screen, { lock_obj: this.vendor.lock, ...inputs });
    await this.load();
  }

  protected async openSetting(screen: ScreenName): Promise<void> {
    const { lock: lock_obj, usesGateway: gateway_flag, adminPasscode: admin_passcode } = this.vendor;
    const isPasscode = screen === 'AdminPasscodePage';
    const inputs = {
      lock_obj,
      ...((isPasscode || screen === 'PassageModePage') && { gateway_flag }),
      ...(isPasscode && { admin_passcode }),
    };
    const result = await this.navigation.open<string>(screen, inputs);
    if (isPasscode && result) this.vendor.adminPasscode = result;
    this.isOpen = false;
  }
}
