import { Injectable, inject } from '@angular/core';
import type { DeviceAction, LanDevice } from '../../model/device';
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

  sendSwitchSignal(device: LanDevice, switchNo: number, value: number, isDimmer = false) {
    const body = `key=${switchNo}&value=${value}${isDimmer ? '&is_dimmer=true' : ''}`;
    return this.command(device, '/api/switch', body) as Promise<LanSwitchReply>;
  }

  sendCurtainSignal(device: LanDevice, key: string, value: number, switchNo: number | undefined) {
    const channel = switchNo === undefined ? '' : `&sno=${switchNo}`;
    return this.command(device, '/api/curt', `key=${key}&value=${value}${channel}`);
  }

  sendRemoteSignal = (device: LanDevice, body: string) => this.command(device, '/custom/ir', body);

  pingDevice = (base: string, path: string, device?: LanDevice) =>
    this.http.ping(base + path, device) as Promise<LanSwitchReply>;

  getConf = (device: LanDevice, path: string) => this.http.getMe(device, path);

  sendConf = (base: string, path: string, json: string, device: LanDevice) =>
    this.http.postMe(device, path, `body=${json}`, base);

  pushInOfflineBuffer(action: DeviceAction) {
    void this.buffer.add(action);
  }

  /** Stands in for the cloud while the app is offline: the backend hears of the command later. */
  triggerSwitch(action: DeviceAction, ok: () => void) {
    this.pushInOfflineBuffer(action);
    ok();
  }

  // Local commands click whatever the preference says: it is the only sign that they were sent.
  private command(device: LanDevice, path: string, body: string) {
    void this.feedback.click();
    return this.http.postMe(device, `${path}?apikey=${device.apikey ?? ''}`, body);
  }
}
