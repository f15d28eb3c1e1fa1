import { Injectable, inject } from '@angular/core';
import { findAppliance } from '../../../model/ir-appliances';
import type { IrAppliance } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';

/** A remote as the backend has it now: any phone of the home may have changed it since a screen was opened. */
@Injectable({ providedIn: 'root' })
export class StoredRemote {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);

  /** Nothing if it can't be read or is gone, which the user has been told. */
  async read(id: string, home: string | undefined): Promise<IrAppliance | undefined> {
    const reply = await this.data.askIrAppliances(home);
    const remote = reply && findAppliance(reply.appliances, id);
    if (reply && !remote) void this.alerts.tell('common.sorry', 'IrAppDetailsPage.deleted');
    return remote ?? undefined;
  }
}
