import { Component } from '@angular/core';
import type { OnInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { build } from '../../../model/build-settings';
import { LockTask } from '../shared/lock-task';
import { LockTaskComponent } from '../shared/lock-task.component';

/** The kit keeps a failure of its check to itself. */
const PATIENCE = 30_000;

/** Whether the lock's vendor has a newer firmware for it. */
@Component({
  selector: 'page-firmwareCheck-lock',
  template: `<lock-task [task]="this" [title]="'FirmwareCheckLockPage.title' | translate" />`,
  imports: [LockTaskComponent, TranslatePipe],
})
export default class FirmwareCheckLockPage extends LockTask implements OnInit {
  protected readonly code = 'ETTFC';

  ngOnInit() {
    void this.attempt(() => this.checkUpdate());
  }

  private async checkUpdate(): Promise<void> {
    const { lockData, lockMac, lockId } = await this.access();
    await this.ble.untilDone('update');
    this.busy('FirmwareCheckLockPage.checking');
    const answer = await new Promise<{ needUpgrade?: number } | undefined>((ok) => {
      setTimeout(() => ok(undefined), PATIENCE);
      const hear = (answer: unknown) => ok(answer as { needUpgrade?: number });
      this.kit(() =>
        this.ble.tongTongLockUpdate(hear, lockData, lockMac, lockId, ...build.lock_vendor_credentials),
      ).catch(() => ok(undefined));
    });
    if (answer?.needUpgrade === 0) this.finish('FirmwareCheckLockPage.noUpdate');
    else if (answer?.needUpgrade === 1) this.finish('FirmwareCheckLockPage.update');
    else throw this.trouble('103', 'FirmwareCheckLockPage.error');
  }
}
