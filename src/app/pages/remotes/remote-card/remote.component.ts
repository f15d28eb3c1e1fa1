import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, chevronForward } from 'ionicons/icons';
import type { DeviceReachability } from '../../../model/device';
import { REMOTE_TYPES, blasterOf } from '../../../model/ir-appliances';
import type { IrAppliance } from '../../../model/ir-appliances';

/** A card of the Remotes tab, in one of four styles: an appliance, or the remote that the user puts together. */
@Component({
  selector: 'remote-box',
  templateUrl: './remote.component.html',
  styleUrl: './remote.component.css',
  imports: [IonIcon, TranslatePipe],
})
export class RemoteComponent {
  @Input() theme = 1;
  @Input() itemX?: IrAppliance;
  /** By the blaster's `qd_id`; it changes as blasters are heard. */
  @Input() devAvail: Record<string, DeviceReachability> = {};
  /** The place of the card that is busy. */
  @Input() showLoadingEpg = -1;
  @Input() ind = 0;
  @Input() customRemote = false;
  /** Empty while it is looked for, -1 when the home has none. */
  @Input() customRemoteName: '' | -1 | 'exists' = -1;
  @Output() readonly goToRemote = new EventEmitter<{ i?: IrAppliance; ind?: number }>();

  constructor() {
    addIcons({ add, 'chevron-forward': chevronForward });
  }

  protected goToRemoteX() {
    this.goToRemote.emit(this.customRemote ? {} : { i: this.itemX, ind: this.ind });
  }

  protected get isOffline() {
    if (!this.itemX) return false;
    const { on_available, off_available } = this.devAvail[blasterOf(this.itemX)?.qd_id ?? ''] ?? {};
    return !on_available && !off_available;
  }

  protected get isBusy() {
    const isLookedFor = this.customRemote && this.customRemoteName === '';
    return (isLookedFor && this.theme === 1) || this.showLoadingEpg === this.ind;
  }

  protected get picture() {
    return REMOTE_TYPES.find(({ value }) => value === this.itemX?.type)?.pictures?.[0];
  }

  protected get glyph() {
    const type = this.itemX?.type ?? '';
    return `flaticon-${type === 'Fan' ? 'Ceiling-Fans' : type.replace(/\s/g, '-')}`;
  }

  protected get room() {
    return (this.itemX && blasterOf(this.itemX) && this.itemX.room_id?.name) || '-';
  }
}
