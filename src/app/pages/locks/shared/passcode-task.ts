import { Directive, Input } from '@angular/core';
import { isPasscode } from '../../../model/lock-credentials';
import type { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import type { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import { LockTask } from './lock-task';

interface PasscodeOrder {
  intent: TT_API_INTENTS;
  fields: object;
  /** The field that tells who gives it to the lock. */
  giver: 'addType' | 'changeType';
  event: TT_LOCK_VM_LOG;
  write(lockData: string, lockMac: string): Promise<unknown>;
}

const BY_APP = 1;
const BY_GATEWAY = 2;

/** Gives the lock a passcode that the user has typed. */
@Directive()
export abstract class PasscodeTask<Result = void> extends LockTask<Result> {
  protected readonly code = 'ETTFP';
  /** The vendor's cloud gives it to the lock, by way of a gateway. */
  @Input() gateway_flag = false;
  passcode = '';

  protected give() {
    if (!isPasscode(this.passcode)) return this.refuse('PasscodeFieldComponent.passcodeErr');
    const order = this.order();
    this.again = () => this.attempt(() => this.carryOut(order));
    this.again();
  }

  protected abstract order(): PasscodeOrder;

  private async carryOut({ intent, fields, giver, event, write }: PasscodeOrder): Promise<void> {
    if (this.gateway_flag) {
      this.busy('PasscodeFieldComponent.fetching');
      return this.giveByGateway(intent, { ...fields, [giver]: BY_GATEWAY });
    }
    const { lockData, lockMac } = await this.access();
    this.busy('PasscodeFieldComponent.processing');
    await this.kit(() => write(lockData, lockMac));
    this.cloud.log(event, this.lock_obj.qd_id);
    await this.record(intent, { ...fields, [giver]: BY_APP });
  }

  protected override isRecorded() {
    this.finish('PasscodeFieldComponent.yourpassCode');
  }
}
