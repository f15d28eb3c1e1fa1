/*
 * Supplies the shared programme list with what is particular to programmes further ahead: the
 * title, the reminder as the card's action, and the request that fetches them. `isListed` refuses
 * a slot whose programme is named exactly "Movie", but accepts one that has no programme at all.
 */
import { Component, inject } from '@angular/core';
import type { ProgrammeSlot } from '../../../model/programmes';
import { DataService } from '../../../services/data/data.service';
import type { RequestOptions } from '../../../services/data/requests';
import { textsOf } from '../../../services/texts';
import { CARD_ACTIONS } from '../shared/programme-card/programme-card.component';
import { PROGRAMME_LIST_IMPORTS, ProgrammeList } from '../shared/programme-list/programme-list';

/** Everything of a kind that is still to come. */
@Component({
  selector: 'page-later-this-week',
  templateUrl: '../shared/programme-list/programme-list.html',
  styleUrl: '../shared/programme-list/programme-list.css',
  imports: PROGRAMME_LIST_IMPORTS,
})
export default class LaterThisWeekPage extends ProgrammeList {
  private readonly data = inject(DataService);
  private readonly text = textsOf('LaterThisWeekPage');

  protected readonly action = CARD_ACTIONS.remind;
  protected offset = 20;
  protected readonly end = 'starttime';

  /**
   * Worked out on each access, so it follows `type` and isn't read while the page is being
   * constructed.
   */
  protected override get title(): string {
    return this.text('title', { type: this.type.value });
  }

  /** The guide names what it doesn't know yet just "Movie". */
  protected override isListed = ({ program }: ProgrammeSlot) => program?.name !== 'Movie';

  /**
   * Hides only if `setReminder` gives something other than `undefined`; otherwise the page stays
   * as it is.
   */
  protected async act(slot: ProgrammeSlot) {
    if ((await this.actions.setReminder(this, slot, { asking: this.hide })) !== undefined) this.hide();
  }

  /**
   * The offset is read at the time of the call, and `options` apply to this request alone.
   */
  protected load(count: number, languages: string, type: string, options?: RequestOptions) {
    return this.data.by(options).getProgramsForLater(count, this.offset, languages, type);
  }
}
