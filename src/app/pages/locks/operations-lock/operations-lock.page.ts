import { DatePipe } from '@angular/common';
import { Component } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { lockOperation, readLockLog } from '../../../model/locks';
import type { LockOperation } from '../../../model/locks';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { LOCK_RECORDS } from '../../../model/tables/locks';
import type { LockCloudFailure } from '../../../services/links/lock-cloud.service';
import { LockTask } from '../shared/lock-task';
import { LockTaskComponent } from '../shared/lock-task.component';

interface UsageHistory {
  success?: number;
  data?: { lockDate: number | string; recordTypeFromLock: number }[];
}

/** What happened at the lock: as the vendor's cloud knows it, or else as the lock has written it down. */
@Component({
  selector: 'page-operations-lock',
  templateUrl: './operations-lock.page.html',
  styleUrl: './operations-lock.page.css',
  imports: [DatePipe, IonSpinner, LockTaskComponent, TranslatePipe],
})
export default class OperationsLockPage extends LockTask implements OnInit {
  protected readonly code = 'ETTLO';
  protected operations?: LockOperation[];
  protected readonly names = LOCK_RECORDS;

  ngOnInit() {
    void this.attempt(() => this.getLockHistory());
  }

  private async getLockHistory(): Promise<void> {
    let history: UsageHistory | null;
    try {
      history = await this.ask<UsageHistory | null>(TT_API_INTENTS.LOCK_USAGE_HISTORY);
    } catch (failure) {
      // Without internet nobody has told the user, and an empty list would say that nothing happened.
      if (!(failure as LockCloudFailure).status)
        throw this.trouble('102', 'LockTaskComponent.internetConnectionError');
      this.operations = [];
      return;
    }
    const { success, data } = history ?? {};
    this.operations =
      success === 1 && data?.length
        ? data.map(({ lockDate, recordTypeFromLock }) => lockOperation(lockDate, recordTypeFromLock))
        : await this.askLock();
    this.step = 'form';
  }

  private async askLock(): Promise<LockOperation[]> {
    const { lockData, lockMac } = await this.access();
    const { logs } = await this.kit(() => this.ble.tongTongLockOperations('All', lockData, lockMac));
    let operations: LockOperation[] | undefined;
    try {
      operations = readLockLog(logs);
    } catch {
      throw this.trouble('1035', 'OperationsLockPage.logsNotFound');
    }
    if (!operations) throw this.trouble('1033', 'OperationsLockPage.logsNotFound');
    return operations;
  }
}
