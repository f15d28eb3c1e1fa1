/*
 * Draws one row of programme cards under its heading, with a button at the end if the row has
 * more. It keeps no state: the parent passes in which card is active, and has to write back what
 * `activeChange` emits for a tap to show. Other events are passed on with the slot they concern.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProgrammeSlot } from '../../../model/programmes';
import { ProgrammeCardComponent } from '../shared/programme-card/programme-card.component';
import type { CardAction } from '../shared/programme-card/programme-card.component';
import type { ProgrammeRow } from './programme-rows';

/**
 * Compared with the start of a row's key, so case and hyphen must match exactly.
 */
const TALL = ['Movie', 'TV-Series', 'Kids'];

/** Programmes of a kind, side by side; nothing while there are none. */
@Component({
  selector: 'programme-row',
  template: `
    @if (row.slots.length) {
      <h2 [class.small]="!isTall">{{ row.value }}</h2>
      <div>
        @for (slot of row.slots; track slot._id) {
          @let card = row.key + '_' + slot._id;
          <programme-card
            [slot]="slot"
            [isTall]="isTall"
            [isActive]="active === card"
            [action]="action"
            (tapped)="activeChange.emit(active === card ? '' : card)"
            (acted)="acted.emit(slot)"
            (detailed)="detailed.emit(slot)"
          />
        }
        @if (row.hasMore) {
          <button type="button" [class.tall]="isTall" (click)="opened.emit()">
            {{ 'EpgMainPage.viewMore' | translate }}
          </button>
        }
      </div>
    }
  `,
  styleUrls: ['./tab.css', './programme-row.component.css'],
  imports: [ProgrammeCardComponent, TranslatePipe],
})
export class ProgrammeRowComponent {
  @Input({ required: true }) row!: Omit<ProgrammeRow, 'state'>;
  @Input({ required: true }) action!: CardAction;
  /** The card that shows its actions, of all rows. */
  @Input() active = '';
  /**
   * Carries the row's key and the slot's id, joined by an underscore, so a programme found in two
   * rows opens in just one. Tapping the active card emits an empty string, which closes it.
   */
  @Output() readonly activeChange = new EventEmitter<string>();
  @Output() readonly acted = new EventEmitter<ProgrammeSlot>();
  @Output() readonly detailed = new EventEmitter<ProgrammeSlot>();
  @Output() readonly opened = new EventEmitter<void>();

  /**
   * Only the part before the first underscore counts: `Kids_2` gives `Kids` and is tall, and a key
   * without an underscore is compared whole.
   */
  protected get isTall() {
    return TALL.includes(this.row.key.split('_')[0]);
  }
}
