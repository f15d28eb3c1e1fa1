import { Injectable, inject } from '@angular/core';
import { MetaService } from '../../services/meta.service';

/** The colours by which the backend marks channels. All tiles of a screen ask at once, and one read answers them. */
@Injectable({ providedIn: 'root' })
export class DisplayColors {
  private readonly meta = inject(MetaService);
  private reading?: Promise<Record<string, string> | undefined>;

  read = () =>
    (this.reading ??= this.meta
      .getMetaDataFromLocal()
      .then((meta) => meta?.display_colors)
      .catch((error) => void console.warn('No colours for channels', error))
      .finally(() => (this.reading = undefined)));
}
