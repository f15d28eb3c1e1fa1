import { Component, inject } from '@angular/core';
import { airedShare } from '../../../model/programmes';
import type { ProgrammeSlot } from '../../../model/programmes';
import { DataService } from '../../../services/data/data.service';
import type { RequestOptions } from '../../../services/data/requests';
import { CARD_ACTIONS } from '../shared/programme-card/programme-card.component';
import { PROGRAMME_LIST_IMPORTS, ProgrammeList } from '../shared/programme-list/programme-list';

/** Everything of a kind that is on now. */
@Component({
  selector: 'page-view-all-now',
  templateUrl: '../shared/programme-list/programme-list.html',
  styleUrl: '../shared/programme-list/programme-list.css',
  imports: PROGRAMME_LIST_IMPORTS,
})
export default class ViewAllNowPage extends ProgrammeList {
  private readonly data = inject(DataService);

  protected readonly action = CARD_ACTIONS.watch;
  protected offset = 10;
  protected readonly end = 'endtime';

  protected async act(slot: ProgrammeSlot) {
    if (await this.actions.switchToChannel(this, slot.channelid, { slot, asking: this.hide })) this.hide();
  }

  protected async load(count: number, languages: string, type: string, options?: RequestOptions) {
    const slots = await this.data.by(options).getPrograms(count, this.offset, languages, type);
    return slots?.map((slot) => ({ ...slot, duration: airedShare(slot) }));
  }
}
