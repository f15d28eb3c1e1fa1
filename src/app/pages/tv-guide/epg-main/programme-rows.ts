import type { ProgrammeSlot, ProgrammeType } from '../../../model/programmes';

export interface ProgrammeRow extends ProgrammeType {
  slots: ProgrammeSlot[];
  isLoading: boolean;
  /** The backend may have more than the row shows. */
  hasMore: boolean;
}

/** Puts a row's programmes into it. False if they can't be had. */
type Fill = (row: ProgrammeRow, isScrolling: boolean) => Promise<boolean>;

/** The rows of a tab: some at once, and one more each time the user comes to the end. */
export class ProgrammeRows {
  readonly shown: ProgrammeRow[] = [];
  private readonly waiting: ProgrammeRow[];

  constructor(
    types: readonly ProgrammeType[],
    atOnce: number,
    private readonly fill: Fill,
  ) {
    this.waiting = types.map((type) => ({ ...type, slots: [], isLoading: true, hasMore: false }));
    for (let row = 0; row < atOnce; row++) void this.more(false);
  }

  get isLoading() {
    return this.shown.some((row) => row.isLoading && !row.slots.length);
  }

  get isEmpty() {
    return this.shown.every((row) => !row.isLoading && !row.slots.length);
  }

  /** An empty row gives way to the next: a page that is not filled can't be scrolled for more. */
  async more(isScrolling = true): Promise<void> {
    const row = this.waiting.shift();
    if (!row) return;
    this.shown.push(row);
    const isFilled = await this.fill(row, isScrolling);
    row.isLoading = false;
    if (isFilled && !row.slots.length) await this.more(isScrolling);
  }
}
