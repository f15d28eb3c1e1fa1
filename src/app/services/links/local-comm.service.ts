import { Injectable, inject } from '@angular/core';
import type { DeviceAction } from '../../model/device';
import { FeedbackService } from '../feedback.service';
import { OfflineBuffer } from '../store/offline-buffer.service';
import { LocalHttp } from './local-http.service';

/** What a device answers to `/api/switch`. */
export interface LanSwitchReply {
  relays?: number[];
  dimmer?: number;
  dimmers?: number[];
}

/** Commands to devices over the local network. A device without a known address fails like one that is silent. */
@Injectable({ providedIn: 'root' })
export class LocalComm {
  private readonly http = inject(LocalHttp);
  private readonly feedback = inject(FeedbackService);
  private readonly buffer = inject(OfflineBuffer);

  sendSwitchSignal(
    name: string | undefined,
    switchNo: number,
    value: number,
    apikey: string | undefined,
    isDimmer: boolean,
    device: string,
  ): Promise<LanSwitchReply> {
    const body = `key=${switchNo}&value=${value}${isDimmer ? '&is_dimmer=true' : ''}`;
    return this.command(name, `/api/switch?apikey=${apikey ?? ''}`, body, device) as Promise<LanSwitchReply>;
  }

  sendCurtainSignal(
    name: string | undefined,
    key: string,
    value: number,
    apikey: string | undefined,
    device: string,
    switchNo: number | undefined,
  ) {
    return this.command(
      name,
      `/api/curt?apikey=${apikey ?? ''}`,
      `key=${key}&value=${value}${switchNo === undefined ? '' : `&sno=${switchNo}`}`,
      device,
    );
  }

  sendRemoteSignal(name: string | undefined, apikey: string | undefined, body: string, device: string) {
    return this.command(name, `/custom/ir?apikey=${apikey ?? ''}`, body, device);
  }

  pingDevice = (base: string, path: string, device?: string, unsigned = false) =>
    this.http.ping(base + path, device, unsigned) as Promise<LanSwitchReply>;

  getConf = (name: string | undefined, path: string, device: string) =>
    this.http.getMe(name, path, undefined, device);

  sendConf = (base: string, path: string, json: string, device?: string) =>
    this.http.postMe(base, path, `body=${json}`, device, true);

  pushInOfflineBuffer(action: DeviceAction) {
    void this.buffer.add(action);
  }

  /** Stands in for the cloud while the app is offline: the backend hears of the command later. */
  triggerSwitch(action: DeviceAction, ok: () => void) {
    this.pushInOfflineBuffer(action);
    ok();
  }

  // Local commands click whatever the preference says: it is the only sign that they were sent.
  private command(name: string | undefined, path: string, body: string, device: string) {
    void this.feedback.click();
    return this.http.postMe(name, path, body, device);
  }
}
