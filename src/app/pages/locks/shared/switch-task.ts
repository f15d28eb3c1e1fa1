import { Directive } from '@angular/core';
import type { OnInit } from '@angular/core';
import type { LockAccess, LockSetting } from '../../../native/lock-kit';
import { SettingTask } from './setting-task';

/** A setting of the lock that is on or off, read from the lock itself. */
@Directive()
export abstract class SwitchTask extends SettingTask implements OnInit {
  /** The section of its texts. */
  abstract readonly texts: 'LockSoundPage' | 'RemoteUnlockPage';
  isOn = false;
  private wasOn = false;
  private lock!: LockAccess;

  protected abstract read(lock: LockAccess): Promise<boolean>;
  protected abstract write(lock: LockAccess): Promise<unknown>;

  ngOnInit() {
    void this.attempt(async () => {
      this.lock = await this.access();
      this.isOn = this.wasOn = await this.kit(() => this.read(this.lock));
      this.step = 'form';
    });
  }

  async saveSwitch() {
    const isSaved = await this.save(() => this.kit(() => this.write(this.lock)), `${this.texts}.success`);
    if (isSaved === false) this.isOn = this.wasOn;
  }

  /** As the kit takes it on this phone. */
  protected setting(isOn: boolean): LockSetting {
    if (!this.platform.isIos) return isOn;
    return isOn ? '2' : '1';
  }
}
