import { Injectable, inject } from '@angular/core';
import { readTag } from '../model/nfc-tag';
import type { NfcTag } from '../model/nfc-tag';
import { EventsService } from '../services/events.service';
import { NfcService } from '../services/links/nfc.service';
import { NavigationService } from './navigation.service';

/** One touch is reported more than once; what comes sooner than this is the same touch. */
const SAME_TOUCH = 500;

/** Runs what a touched tag asks for, or leaves the tag to the screen that waits to write one. */
@Injectable({ providedIn: 'root' })
export class TagReader {
  private readonly events = inject(EventsService);
  private readonly navigation = inject(NavigationService);
  private readonly nfc = inject(NfcService);
  private nfcLastTriggeredAt = 0;

  async initNFC(): Promise<void> {
    await Promise.all([
      this.takeInitialTag(),
      this.nfc.addMimeTypeListener(this.triggerNFC),
      this.nfc.addNdefListener(this.triggerNFC),
    ]);
  }

  async resume(): Promise<void> {
    await Promise.all([this.takeInitialTag(), this.nfc.fixListeners()]);
  }

  readonly triggerNFC = (tag: NfcTag) => {
    if (this.nfc.getWriteFlag()) return void this.events.publish('nfc', { eventId: 1 });
    const { sceneId: scene_id, switch_id, room_id, switch_status } = readTag(tag) ?? {};
    if (!scene_id && !switch_id) return;
    if (Date.now() - this.nfcLastTriggeredAt <= SAME_TOUCH) return;
    this.nfcLastTriggeredAt = Date.now();
    void this.navigation.open(
      'NFCScreenPage',
      scene_id
        ? { mode: this.nfc.SCENE, scene_id }
        : { mode: this.nfc.SWITCH, switch_id, room_id, switch_status },
    );
  };

  private async takeInitialTag(): Promise<void> {
    const { tag } = await this.nfc.getInitialPushPayload();
    if (tag) this.triggerNFC(tag);
  }
}
