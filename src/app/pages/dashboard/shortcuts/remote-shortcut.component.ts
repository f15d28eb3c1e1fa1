import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { desktop } from 'ionicons/icons';
import type { DeviceReachability } from '../../../model/device';
import { REMOTE_TYPES, blasterOf } from '../../../model/ir-appliances';
import { isPowerKey } from '../../../model/remote-keys';
import type { RemoteShortcut } from '../../../model/shortcuts';
import { ShortcutBlockComponent } from './shortcut-block.component';
import { ShortcutTileComponent } from './shortcut-tile.component';

/** Its number in `showFavs`. */
const PANEL = 3;

/** The remotes' keys on the Home tab. A tap presses one. */
@Component({
  selector: 'remote-shortcut',
  template: `
    <shortcut-block
      icon="desktop"
      picture="/assets/img/dynamic/remoteshortcut.jpg"
      [theme]="theme"
      [heading]="'HomePage.rShortCut' | translate"
      [isEmpty]="!remoteShortcuts.length"
      [isOpen]="showFavs === panel"
      (added)="doAddShortcutsF.emit()"
      (toggled)="setFavsF.emit(showFavs === panel ? 0 : panel)"
    >
      @for (shortcut of remoteShortcuts; track shortcut._id) {
        <button
          shortcut-tile
          [attr.data-once]="isPowerKey(shortcut.ir.meta.name) || null"
          [theme]="theme"
          [class.unreachable]="theme < 3 && !isReachable(shortcut)"
          [name]="shortcut.ir.meta.name"
          [details]="[shortcut.ir.ir_appliance.name, shortcut.ir.ir_appliance.room_id?.name]"
          [isBusy]="shortcut.show_loader"
          (click)="doActionF.emit(shortcut)"
        >
          @if (kindOf(shortcut); as kind) {
            @if (kind.pictures) {
              <img [src]="kind.pictures[0]" alt="" />
            } @else {
              <i [class]="'flaticon-' + kind.icon" aria-hidden="true"></i>
            }
          }
        </button>
      }
    </shortcut-block>
  `,
  styles: `
    img {
      height: 29px;
    }
  `,
  imports: [ShortcutBlockComponent, ShortcutTileComponent, TranslatePipe],
})
export class RemoteShortcutComponent {
  @Input({ required: true }) theme!: number;
  @Input({ required: true }) remoteShortcuts!: RemoteShortcut[];
  @Input({ required: true }) devAvail!: Partial<Record<string, DeviceReachability>>;
  @Input() showFavs = 0;
  @Output() readonly doAddShortcutsF = new EventEmitter<void>();
  @Output() readonly doActionF = new EventEmitter<RemoteShortcut>();
  @Output() readonly setFavsF = new EventEmitter<number>();

  protected readonly isPowerKey = isPowerKey;
  protected readonly panel = PANEL;

  constructor() {
    addIcons({ desktop });
  }

  protected kindOf = ({ ir }: RemoteShortcut) =>
    REMOTE_TYPES.find(({ value }) => value === ir.ir_appliance.type);

  protected isReachable({ ir }: RemoteShortcut) {
    const { on_available, off_available } = this.devAvail[blasterOf(ir.ir_appliance)?.qd_id ?? ''] ?? {};
    return on_available || off_available;
  }
}
