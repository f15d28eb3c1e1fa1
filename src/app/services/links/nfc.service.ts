import { Injectable, NgZone, inject } from '@angular/core';
import { getAppScheme, tagRecord } from '../../model/nfc-tag';
import type { NfcTag, SceneTag, SwitchTag } from '../../model/nfc-tag';
import { nfc } from '../../native/nfc';
import type { NfcListener } from '../../native/nfc';

type TagHandler = (tag: NfcTag) => void;

/** Writes the app's NFC tags and hears of those that are touched. */
@Injectable({ providedIn: 'root' })
export class NfcService {
  private readonly zone = inject(NgZone);
  private readonly handlers = new Map<NfcListener, TagHandler>();
  private readonly active = new Set<NfcListener>();
  private isWriting = false;
  private writeFlagTimer?: ReturnType<typeof setTimeout>;

  readonly SCENE = 'scene';
  readonly SWITCH = 'switch';

  getAppScheme = getAppScheme;

  /** While set, a tag that is touched is there to be written, not to be run. */
  getWriteFlag = () => this.isWriting;
  /** What is set for later gives way to what is set until then. */
  setWriteFlag(isWriting: boolean, delay = 0) {
    clearTimeout(this.writeFlagTimer);
    if (delay) this.writeFlagTimer = setTimeout(() => (this.isWriting = isWriting), delay);
    else this.isWriting = isWriting;
  }

  writeNFC = (action: SceneTag | SwitchTag) => nfc.write({ records: [tagRecord(action)] });

  /** False when the phone doesn't report tags in this way. */
  addMimeTypeListener = (handler: TagHandler) => this.listen('mime', handler);
  addNdefListener = (handler: TagHandler) => this.listen('ndef', handler);

  /** Starts those listeners again that the phone has not taken. */
  async fixListeners(skipsCheck = false): Promise<void> {
    if (!skipsCheck) await this.nfccheck();
    for (const [kind, handler] of this.handlers) if (!this.active.has(kind)) await this.listen(kind, handler);
  }

  nfccheck = () => nfc.isEnabled();
  showSettings = () => nfc.showSettings();
  getInitialPushPayload = () => nfc.getInitialPushPayload();
  createNotificationChannel = () => nfc.createNotificationChannel();

  private async listen(kind: NfcListener, handler: TagHandler): Promise<boolean> {
    try {
      if (!this.handlers.has(kind)) {
        await nfc.addListener(kind, (tag: NfcTag) => this.zone.run(() => this.handlers.get(kind)!(tag)));
      }
      this.handlers.set(kind, handler);
      await nfc.listen({ to: kind });
      this.active.add(kind);
    } catch {
      this.active.delete(kind);
    }
    return this.active.has(kind);
  }
}
