import type { CameraRecord } from '../../model/ip-cameras';
import { delay } from '../../model/time';
import type { DataService } from './data.service';
import { QUIETLY } from './requests';

/** How long a picture waits for the backend, in ms. */
const PATIENCE = 3000;

/**
 * To be asked before a camera is shown: it may have been taken from the user since it was listed. Rejects whom the home
 * refuses; mostly they have left it by then. A backend that fails or takes its time says nothing, and keeps nobody away.
 */
export async function visibleCameras(data: DataService, home: string): Promise<CameraRecord[] | undefined> {
  const options = { ...QUIETLY, loader: false, isOrder: true };
  const asked = new Promise<CameraRecord[] | undefined>((ok, refuse) =>
    data.getCameraRecords(
      home,
      ok,
      (failure) => ([401, 403].includes(failure.status) ? refuse(failure) : ok(undefined)),
      options,
    ),
  );
  const cameras = await Promise.race([asked, delay(PATIENCE)]);
  return Array.isArray(cameras) ? cameras : undefined;
}
