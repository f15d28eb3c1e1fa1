import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { serverId } from '../../../model/ids';
import { passcodeValidity } from '../../../model/lock-credentials';
import type { Fingerprint, KeyCard, Passcode, Period } from '../../../model/lock-credentials';
import type { LockRecord } from '../../../model/locks';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import { BLEService } from '../../../services/links/ble.service';
import { LockCloudService } from '../../../services/links/lock-cloud.service';
import type { LockCloudFailure } from '../../../services/links/lock-cloud.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import type { TextKey } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { SendsDirective, Sending } from '../../../shared/sending/sending';

/** What is shown of a credential, and how its lock and the vendor's cloud know it. */
interface Details {
  title: string;
  heading: string;
  rows: [name: string, value: string | undefined][];
  validity?: string;
  /** The lock's own number for it, and what takes it off the lock. */
  number: string;
  forget: 'tongTongDeleteFingerprint' | 'tongTongDeletePasscode' | 'tongTongDeleteKeyCard';
  event: TT_LOCK_VM_LOG;
  intent: TT_API_INTENTS;
  fields(deleteType: 1 | 2): object;
}

/** What locks answer to a deletion. */
const UNKNOWN_TO_LOCK = '0x1a';
const BUSY = '0x401';

/** A fingerprint, a passcode or a key card of a lock: when it opens the lock, and its end. */
@Component({
  selector: 'app-fingerprint-details',
  templateUrl: './fingerprint-details.page.html',
  imports: [
    DatePipe,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class FingerprintDetailsPage implements OnInit {
  private readonly ble = inject(BLEService);
  private readonly cloud = inject(LockCloudService);
  private readonly text = textsOf('FingerprintDetailsPage');
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  private readonly home_id = inject(LocalService).getCurrentHome();
  readonly screen = thisScreen();

  @Input({ required: true }) lock_obj!: LockRecord;
  @Input() finger_print_details?: Fingerprint;
  @Input() passcode_details?: Passcode;
  @Input() keycard_details?: KeyCard;
  /** Hears that it is gone, also when the user has left. */
  @Input() changed?: () => unknown;

  protected details!: Details;
  /** Only of what doesn't open the lock for ever. */
  protected period?: Period;
  protected readonly deleting = new Sending();

  ngOnInit() {
    const { passcode_details, keycard_details, finger_print_details } = this;
    this.details = passcode_details
      ? this.ofPasscode(passcode_details)
      : keycard_details
        ? this.ofKeyCard(keycard_details)
        : this.ofFingerprint(finger_print_details!);
    const credential = (passcode_details ?? keycard_details ?? finger_print_details)!;
    const { startDate, endDate } = credential;
    if (startDate && endDate && this.details.validity !== 'permanent')
      this.period = { start: startDate, end: endDate };
  }

  private ofFingerprint({
    fingerprintId,
    fingerprintNumber,
    fingerprintName,
    ...validity
  }: Fingerprint): Details {
    return {
      title: fingerprintName,
      heading: 'fingerprintDetails',
      rows: [['common.name', fingerprintName]],
      validity: validityOf(validity),
      number: fingerprintNumber,
      forget: 'tongTongDeleteFingerprint',
      event: TT_LOCK_VM_LOG.DELETE_FINGERPRINT,
      intent: TT_API_INTENTS.DELETE_FINGERPRINT,
      fields: () => ({ fingerprintId, deleteType: 1 }),
    };
  }

  private ofKeyCard({ cardId, cardNumber, cardName, ...validity }: KeyCard): Details {
    return {
      title: this.text('keycardDetails'),
      heading: 'keycardDetails',
      rows: [['common.name', cardName]],
      validity: validityOf(validity),
      number: cardNumber,
      forget: 'tongTongDeleteKeyCard',
      event: TT_LOCK_VM_LOG.DELETE_KEYCARD,
      intent: TT_API_INTENTS.DELETE_KEYCARD,
      fields: () => ({ cardId }),
    };
  }

  private ofPasscode({ keyboardPwdId, keyboardPwd, keyboardPwdName, ...passcode }: Passcode): Details {
    return {
      title: this.text('passcodeDetails'),
      heading: 'passcodeDetails',
      rows: [
        ['FingerprintDetailsPage.passcode', keyboardPwd],
        ['FingerprintDetailsPage.passcodeName', keyboardPwdName],
      ],
      validity: passcodeValidity(passcode.keyboardPwdType, {
        start: passcode.startDate,
        end: passcode.endDate,
      }),
      number: keyboardPwd,
      forget: 'tongTongDeletePasscode',
      event: TT_LOCK_VM_LOG.DELETE_PASSCODE,
      intent: TT_API_INTENTS.DELETE_PASSCODE,
      fields: (deleteType) => ({ keyboardPwdId, deleteType }),
    };
  }

  protected delete = () => this.deleting.run(() => this.forget());

  private async forget(): Promise<void> {
    try {
      await this.ble.checkBluetoothAvailability();
      const lock = await this.cloud.findLock(this.lock_obj.qd_id);
      // Who has left meanwhile has thought better of it.
      if (!this.screen.isOpen) return;
      if (!lock) return this.say('LockTaskComponent.lockNotFound');
      const answer = await this.forgetAtLock(lock);
      if (answer === 'done') await this.forgetInCloud(1);
      else if (answer === UNKNOWN_TO_LOCK) await this.forgetInCloud(2);
      else this.say(`FingerprintDetailsPage.${answer === BUSY ? 'lockBusy' : 'notDeleted'}`);
    } catch (failure) {
      // When the cloud refuses, the user was told by then.
      if (!(failure as LockCloudFailure).status) this.say('LockTaskComponent.internetConnectionError');
    }
  }

  private async forgetAtLock({ lockData, lockMac }: { lockData: string; lockMac: string }) {
    try {
      await this.ble[this.details.forget](this.details.number, lockData, lockMac);
      return 'done';
    } catch (failure) {
      return (failure as { error?: string } | undefined)?.error;
    }
  }

  private async forgetInCloud(deleteType: 1 | 2): Promise<void> {
    const { event, intent, fields } = this.details;
    this.cloud.log(event, this.lock_obj.qd_id);
    const { home_id } = this;
    await this.cloud.ask(intent, { home_id, UDid: serverId(this.lock_obj), ...fields(deleteType) });
    this.changed?.();
    this.say('FingerprintDetailsPage.fingerPrintDeleted');
    await this.screen.close();
  }

  private say = (key: TextKey) => void this.toasts.bottomToast_Long(this.translate.instant(key));
}

const validityOf = ({ startDate, endDate }: { startDate: number; endDate: number }) =>
  startDate || endDate ? 'timed' : 'permanent';
