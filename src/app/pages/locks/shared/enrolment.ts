import { Directive } from '@angular/core';
import { newValidity, periodOf } from '../../../model/lock-credentials';
import type { Period } from '../../../model/lock-credentials';
import type { TextKey } from '../../../services/texts';
import { LockTask } from './lock-task';

/** The lock takes in something new that opens it, while the user stands by it and holds it there. */
@Directive()
export abstract class Enrolment extends LockTask {
  protected readonly code = 'ETTFP';
  readonly validity = newValidity();
  abstract name: string;
  protected abstract readonly noName: TextKey;

  next() {
    if (!this.name) return this.refuse(this.noName);
    const period = periodOf(this.validity);
    if (typeof period === 'string') return this.refuse(`ValidityComponent.${period}`);
    this.again = () => this.attempt(() => this.enrol(period));
    this.again();
  }

  /** What comes after the lock's last word also comes when the user has left: the lock knows the thing by then. */
  protected abstract enrol(period: Period): Promise<unknown>;

  /** A lock that is still taking in what was begun before can't tell the two apart: it has to finish first. */
  protected override async access() {
    const lock = await super.access();
    await this.ble.untilDone('enrolment');
    return lock;
  }
}
