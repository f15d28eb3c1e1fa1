import { Injectable, inject } from '@angular/core';
import { haptics } from '../native/haptics';
import { Platform } from '../native/platform';
import { sound } from '../native/sound';
import { LocalService } from './local.service';

const CLICK = { assetId: 'irTrigger', assetPath: 'assets/sounds/Click2.mp3' };

/** What the hand and the ear get from a command. A phone that can't is no trouble. */
@Injectable({ providedIn: 'root' })
export class FeedbackService {
  private readonly local = inject(LocalService);
  private readonly platform = inject(Platform);

  constructor() {
    sound.preload(CLICK).catch(() => undefined);
  }

  /** The click, unless the user has switched sounds off. */
  playClickAudio() {
    if (this.local.getUserPrefs().sound) void this.click();
  }

  async click(): Promise<void> {
    try {
      await sound.play(CLICK).catch(() => sound.preload(CLICK).then(() => sound.play(CLICK)));
    } catch {
      // No sound, then.
    }
  }

  vibratePhone() {
    if (!this.platform.isAndroid || !this.local.getUserPrefs().vibration) return;
    haptics.vibrate({ duration: 30 }).catch(() => undefined);
  }
}
