import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, chevronBack, warningOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { Fingerprint, KeyCard, Passcode } from '../../../model/lock-credentials';
import { connectedGateways } from '../../../model/locks';
import type { ReportedGateway } from '../../../model/locks';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import type { InputsOf } from '../../../screens';
import { onResume, reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { VendorLock } from './vendor-lock';

interface Entry {
  name?: string;
  /** How many of the three arcs of its signal are lit. */
  arcs?: number;
  /** What the screen of a credential is given. */
  details?: InputsOf<'FingerprintDetailsPage'>;
}

interface LockList {
  intent: TT_API_INTENTS;
  icon: string;
  /** Heads a list that has entries. */
  heading?: string;
  none: string;
  /** From what the vendor's cloud lists. */
  entries(listed: unknown[], vendor: VendorLock): Entry[];
}

/** What opens a lock, and the gateways that reach it. */
export const LOCK_LISTS = {
  fingerprints: {
    intent: TT_API_INTENTS.LIST_FINGERPRINTS,
    icon: 'finger-print',
    heading: 'registeredFingerPrints',
    none: 'noRegisteredFingerPrints',
    entries: (listed) =>
      (listed as Fingerprint[]).map((finger_print_details) => ({
        name: finger_print_details.fingerprintName,
        details: { finger_print_details },
      })),
  },
  passcodes: {
    intent: TT_API_INTENTS.LIST_PASSCODES,
    icon: 'keypad-outline',
    none: 'noRegisteredPasscodes',
    entries: (listed) =>
      (listed as Passcode[]).map((passcode_details) => ({
        name: passcode_details.keyboardPwdName,
        details: { passcode_details },
      })),
  },
  keyCards: {
    intent: TT_API_INTENTS.LIST_KEYCARDS,
    icon: 'card-outline',
    heading: 'registeredKeyCards',
    none: 'noRegisteredKeyCards',
    entries: (listed) =>
      (listed as KeyCard[]).map((keycard_details) => ({
        name: keycard_details.cardName,
        details: { keycard_details },
      })),
  },
  gateways: {
    intent: TT_API_INTENTS.LIST_GATEWAYS_FOR_LOCK,
    icon: 'git-network-outline',
    none: 'noGateways',
    entries: (listed, { gateways }) =>
      connectedGateways(listed as ReportedGateway[], gateways).map(({ gatewayName: name, arcs }) => ({
        name,
        arcs,
      })),
  },
} satisfies Record<string, LockList>;

export type LockListName = keyof typeof LOCK_LISTS;

/** One of the lists of a lock of the vendor. */
@Component({
  selector: 'lock-list',
  templateUrl: './lock-list.component.html',
  styleUrl: './lock-list.component.css',
  imports: [IonFab, IonFabButton, IonIcon, IonItem, IonLabel, IonList, ReadStateComponent, TranslatePipe],
})
export class LockListComponent {
  private readonly navigation = inject(NavigationService);
  private readonly vendor = inject(VendorLock);

  @Input({ required: true }) name!: LockListName;
  @Output() readonly back = new EventEmitter<void>();

  protected readonly entries = reading<Entry[]>((ok, err, options) =>
    this.vendor
      .ask<{ list?: unknown[] } | null>(this.list.intent, {}, options)
      .then((reply) => ok(this.list.entries(reply?.list ?? [], this.vendor)), err),
  );

  /** Until the new list has been read, the old one would hide what was added and offer what is gone. */
  private readonly changed = () => this.entries.restart();

  constructor() {
    addIcons({ add, chevronBack, warningOutline });
    onResume((quietly) => this.entries.load(quietly));
  }

  protected get list(): LockList {
    return LOCK_LISTS[this.name];
  }

  protected async add() {
    const { lock: lock_obj, usesGateway: gateway_flag } = this.vendor;
    const { changed } = this;
    if (this.name === 'fingerprints') await this.navigation.open('AddFingerprintPage', { lock_obj, changed });
    if (this.name === 'passcodes')
      await this.navigation.open('AddPassscodePage', { lock_obj, gateway_flag, changed });
    if (this.name === 'keyCards') await this.navigation.open('AddKeycardPage', { lock_obj, changed });
    this.entries.load();
  }

  protected async show({ details }: Entry) {
    const { changed } = this;
    await this.navigation.open('FingerprintDetailsPage', { lock_obj: this.vendor.lock, changed, ...details });
    this.entries.load();
  }
}
