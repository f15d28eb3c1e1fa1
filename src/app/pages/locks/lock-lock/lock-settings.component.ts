import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  cardOutline,
  chevronDown,
  chevronForward,
  fingerPrint,
  gitNetworkOutline,
  keypadOutline,
  optionsOutline,
} from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { LOCK_LISTS, LockListComponent } from './lock-list.component';
import type { LockListName } from './lock-list.component';
import { VendorLock } from './vendor-lock';

/** Those that need nothing but the lock. */
const SETTINGS = {
  setAutoLockTime: 'AutoLockTimePage',
  calibrateLock: 'CalibrateLockPage',
  operationHistory: 'OperationsLockPage',
  lockSound: 'LockSoundPage',
  firmwareCheck: 'FirmwareCheckLockPage',
} as const;

type Setting = keyof typeof SETTINGS | 'passagemode' | 'remoteunlock' | 'MODIFYADMINPASSCODE';

/** What can be set at a lock of the vendor: a menu, and the lists that it leads to. */
@Component({
  selector: 'lock-settings',
  templateUrl: './lock-settings.component.html',
  styleUrl: './lock-settings.component.css',
  imports: [IonIcon, IonItem, IonLabel, IonList, IonSpinner, LockListComponent, TranslatePipe],
})
export class LockSettingsComponent {
  private readonly navigation = inject(NavigationService);
  protected readonly vendor = inject(VendorLock);

  /** The list that is shown; nothing for the menu. */
  @Input() list?: LockListName;
  @Output() readonly listChange = new EventEmitter<LockListName | undefined>();

  protected readonly menu = Object.entries(LOCK_LISTS) as [LockListName, { icon: string }][];
  protected isOpen = false;

  constructor() {
    addIcons({
      cardOutline,
      chevronDown,
      chevronForward,
      fingerPrint,
      gitNetworkOutline,
      keypadOutline,
      optionsOutline,
    });
  }

  protected get settings(): Setting[] {
    const { gateways, adminPasscode } = this.vendor;
    return [
      'setAutoLockTime',
      'calibrateLock',
      'operationHistory',
      'lockSound',
      'passagemode',
      ...(gateways.length ? (['remoteunlock'] as const) : []),
      ...(adminPasscode ? (['MODIFYADMINPASSCODE'] as const) : []),
      'firmwareCheck',
    ];
  }

  protected show(list?: LockListName) {
    this.listChange.emit((this.list = list));
    this.isOpen = false;
  }

  protected async openSetting(setting: Setting): Promise<void> {
    const { lock: lock_obj, usesGateway: gateway_flag, adminPasscode: admin_passcode } = this.vendor;
    if (setting === 'passagemode') await this.navigation.open('PassageModePage', { lock_obj, gateway_flag });
    else if (setting === 'remoteunlock') {
      await this.navigation.open('RemoteUnlockPage', { lock_obj });
      void this.vendor.renewAccess();
    } else if (setting === 'MODIFYADMINPASSCODE') {
      const inputs = { lock_obj, gateway_flag, admin_passcode };
      this.vendor.adminPasscode = (await this.navigation.open('AdminPasscodePage', inputs)) || admin_passcode;
    } else await this.navigation.open(SETTINGS[setting], { lock_obj });
    this.isOpen = false;
  }
}
