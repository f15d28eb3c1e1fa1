import { Component } from '@angular/core';
import type { LockAccess } from '../../../native/lock-kit';
import { SwitchTask } from '../shared/switch-task';
import { SwitchTaskComponent } from '../shared/switch-task.component';

/** Whether the lock makes sounds. On Android the kit speaks of silence instead. */
@Component({
  selector: 'page-lock-sound',
  template: '<switch-task [task]="this" />',
  imports: [SwitchTaskComponent],
})
export default class LockSoundPage extends SwitchTask {
  readonly texts = 'LockSoundPage';

  protected async read({ lockData, lockMac }: LockAccess) {
    const { audiostate } = await this.ble.tongTongGetLockAudio(lockData, lockMac);
    return this.platform.isIos ? audiostate : !audiostate;
  }

  protected write({ lockData, lockMac }: LockAccess) {
    const state = this.setting(this.platform.isIos ? this.isOn : !this.isOn);
    return this.ble.tongTongSetLockAudio(state, lockData, lockMac);
  }
}
