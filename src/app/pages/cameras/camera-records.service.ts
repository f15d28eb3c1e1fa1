import { Injectable, inject } from '@angular/core';
import { cameraIdOf } from '../../model/ip-cameras';
import type { CameraRecord } from '../../model/ip-cameras';
import { DataService } from '../../services/data/data.service';
import { LocalService } from '../../services/local.service';
import { AlertService } from '../../services/ui/alert.service';

/** Reads a camera anew: another phone may have changed it since it was listed. */
@Injectable({ providedIn: 'root' })
export class CameraRecords {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);

  /** Nothing when it couldn't be read or isn't there any more: the user has been told. */
  async read(camera: CameraRecord): Promise<CameraRecord | undefined> {
    const cameras = await this.data.ask.getCameraRecords(this.local.getCurrentHome()!);
    const now = cameras?.find((each) => cameraIdOf(each) === cameraIdOf(camera));
    if (cameras && !now) void this.alerts.tell('common.sorry', 'CameraDetailsPage.gone');
    return now;
  }
}
