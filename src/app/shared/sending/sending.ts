import { Directive, Input } from '@angular/core';

/**
 * Sends a form, an order or a step of a set-up once: what is tapped while it is under way does nothing. What closes the
 * screen after a success belongs to the sending too, so that nothing goes out a second time.
 */
export class Sending {
  isBusy = false;

  async run<Result>(send: () => Promise<Result> | Result): Promise<Result | undefined> {
    if (this.isBusy) return undefined;
    this.isBusy = true;
    try {
      return await send();
    } finally {
      this.isBusy = false;
    }
  }
}

/** The button that sends shows that it does. */
@Directive({
  selector: '[sends]',
  host: { '[class.sending]': 'sends.isBusy', '[attr.aria-busy]': 'sends.isBusy || null' },
})
export class SendsDirective {
  @Input({ required: true }) sends!: Sending;
}
