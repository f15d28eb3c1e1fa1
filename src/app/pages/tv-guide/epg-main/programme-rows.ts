import type { ProgrammeSlot, ProgrammeType } from '../../../model/programmes';
import type { Reading } from '../../../services/data/reading';
import type { RequestOptions } from '../../../services/data/requests';

export interface ProgrammeRow extends ProgrammeType {
  slots: ProgrammeSlot[];
  state: Reading<unknown>['state'];
  /** The backend may have more than the row shows. */
  hasMore: boolean;
}

/** Puts a row's programmes into it. False if they can't be had. */
type Fill = (row: ProgrammeRow, isScrolling: boolean, options?: RequestOptions) => Promise<boolean>;

/** The rows of a tab: some at once, and one more each time the user comes to the end. */
export class ProgrammeRows implements Reading<ProgrammeRow[]> {
  readonly value: ProgrammeRow[] = [];
  private readonly waiting: ProgrammeRow[];

  constructor(
    types: readonly ProgrammeType[],
    atOnce: number,
    private readonly fill: Fill,
  ) {
    this.waiting = types.map((type) => ({ ...type, slots: [], state: 'waiting', hasMore: false }));
    for (let row = 0; row < atOnce; row++) void this.more(false);
  }

  get state() {
    const isAny = (state: ProgrammeRow['state']) =>
      this.value.some((row) => row.state === state && !row.slots.length);
    return isAny('waiting') ? 'waiting' : isAny('failed') ? 'failed' : 'there';
  }

  get isEmpty() {
    return this.value.every(({ slots }) => !slots.length);
  }

  /** Reads again what isn't there. */
  load(options?: RequestOptions) {
    for (const row of this.value) if (row.state !== 'there') void this.read(row, false, options);
  }

  restart = () => this.load();

  /** Leaves out what is over, and reads anew the rows that had it or couldn't be read. */
  renew(isOver: (slot: ProgrammeSlot) => boolean, options?: RequestOptions) {
    for (const row of this.value) {
      if (row.state !== 'failed' && !row.slots.some(isOver)) continue;
      row.slots = row.slots.filter((slot) => !isOver(slot));
      void this.read(row, false, options);
    }
  }

  async more(isScrolling = true): Promise<void> {
    const row = this.waiting.shift();
    if (!row) return;
    this.value.push(row);
    await this.read(row, isScrolling);
  }

  /** An empty row gives way to the next: a page that is not filled can't be scrolled for more. */
  private async read(row: ProgrammeRow, isScrolling: boolean, options?: RequestOptions): Promise<void> {
    row.state = 'waiting';
    row.state = (await this.fill(row, isScrolling, options)) ? 'there' : 'failed';
    if (row.state === 'there' && !row.slots.length) await this.more(isScrolling);
  }
}
