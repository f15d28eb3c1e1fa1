import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  bluetooth,
  checkmarkCircle,
  keyOutline,
  lockClosed,
  lockOpen,
  reload,
  settingsOutline,
  wifi,
} from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { LockRecord } from '../../../model/locks';
import type { LockGateway } from '../../../model/room-tiles';
import { THIRD_PARTY_DEVICE_TYPES } from '../../../model/tables/device-types';
import { AlertService } from '../../../services/ui/alert.service';
import { onBackButton } from '../../../shared/back-button';
import { LockDialComponent } from './lock-dial.component';
import type { LockListName } from './lock-list.component';
import { LockRun } from './lock-run';
import { LockSettingsComponent } from './lock-settings.component';
import { OwnLock } from './own-lock';
import { VendorLock } from './vendor-lock';

/** One lock: opens and closes it, tells what became of it, and holds its settings. */
@Component({
  selector: 'page-lock-lock',
  templateUrl: './lock-lock.page.html',
  styleUrl: './lock-lock.page.css',
  providers: [LockRun, OwnLock, VendorLock],
  imports: [
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToggle,
    IonToolbar,
    LockDialComponent,
    LockSettingsComponent,
    TranslatePipe,
  ],
})
export default class LockLockPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();
  protected readonly run = inject(LockRun);
  protected readonly own = inject(OwnLock);
  protected readonly vendor = inject(VendorLock);

  @Input({ required: true }) lock_obj!: LockRecord;
  @Input() gateway_list: LockGateway[] = [];
  @Input() mac_id = '';

  protected isOwn = false;
  protected isVendors = false;
  /** The settings are shown in place of the lock. */
  protected config = false;
  protected settingsList?: LockListName;

  protected readonly icons = { LOCKED: 'lock-closed', UNLOCKED: 'lock-open', unknown: 'key-outline' };

  constructor() {
    addIcons({ bluetooth, checkmarkCircle, keyOutline, lockClosed, lockOpen, reload, settingsOutline, wifi });
    onBackButton(() => (this.settingsList ? (this.settingsList = undefined) : this.dismiss()));
  }

  ngOnInit() {
    const type = this.lock_obj.device_info?.third_party_device_type ?? THIRD_PARTY_DEVICE_TYPES.NONE;
    this.isOwn = type === THIRD_PARTY_DEVICE_TYPES.NONE;
    this.isVendors = type === THIRD_PARTY_DEVICE_TYPES.TongTong;
    if (this.isOwn) this.own.open(this.lock_obj, this.mac_id);
    if (this.isVendors) this.vendor.open(this.lock_obj, this.gateway_list);
  }

  protected lockLock(isLocking: boolean, overBluetooth?: true) {
    if (this.isOwn) this.own.operate(isLocking);
    if (this.isVendors) void this.vendor.operate(isLocking, overBluetooth);
  }

  protected openSettings() {
    this.config = true;
    if (this.isVendors && !this.vendor.adminPasscode && !this.vendor.isReadingBattery)
      void this.vendor.readLock();
  }

  protected sendConfig(key: string, value: string) {
    this.config = false;
    this.own.configure(key, value);
  }

  protected async goToRemoteUnlock() {
    await this.navigation.open('RemoteUnlockPage', { lock_obj: this.lock_obj });
    void this.vendor.renewAccess();
  }

  protected async dismiss() {
    if (this.config && !this.settingsList) {
      this.config = false;
      return;
    }
    if (!this.mayGoOn) return this.screen.close();
    const isGivenUp = await this.alerts.confirm({
      title: 'common.exit',
      message: 'LockLockPage.actionMightBeHappened',
      cancel: 'common.wait',
      ok: 'common.goBack',
    });
    // What came of it meanwhile is there to be read.
    if (isGivenUp && this.mayGoOn) this.run.goBack();
  }

  /** Whether the lock may still be at it. */
  private get mayGoOn() {
    return this.run.isWorking || (this.run.step === 'success' && this.run.changesSetting);
  }
}
