/*
 * Drives AlertService with a fake `Overlays` that records instead of drawing. Each alert the
 * service creates is pushed to `opened` in order of creation, and a test plays the user by calling
 * `answer` on its entry. Service and list are made anew before each test, because the service
 * remembers which words are open.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AlertService } from './alert.service';
import { ENDED, Overlays } from './overlays';

describe('AlertService', () => {
  interface Button {
    role?: string;
    handler?: () => unknown;
  }
  let opened: { answer: (role: string, values?: object) => Promise<void> }[];
  let alerts: AlertService;
  // A timer fires only after the pending promise callbacks have run, so the service has reacted by
  // then.
  const settled = () => new Promise((done) => setTimeout(done));

  beforeEach(() => {
    opened = [];
    const create = async ({ buttons }: { buttons: Button[] }) => {
      let close!: (answer: object) => void;
      // One promise serves both dismiss events: `ask` waits for the first and `confirm` for the
      // second, and both get the same answer.
      const closed = new Promise<object>((done) => (close = done));
      opened.push({
        answer: async (role, values) => {
          // The button of `tell` has no role, so none is found for it and the dismissal alone
          // makes the service forget the words.
          buttons.find((button) => button.role === role)?.handler?.();
          close({ role, data: { values } });
          await settled();
        },
      });
      return { present: async () => undefined, onWillDismiss: () => closed, onDidDismiss: () => closed };
    };
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: Overlays, useValue: { alert: create } }],
    });
    alerts = TestBed.inject(AlertService);
  });

  it('opens no alert over another with the same words', async () => {
    void alerts.showAlert('Oops', 'broken');
    void alerts.showAlert('Oops', 'broken');
    void alerts.showAlert('Oops', 'gone');
    await settled();
    expect(opened).toHaveLength(2);
    await opened[0].answer('okay');
    void alerts.showAlert('Oops', 'broken');
    await settled();
    expect(opened).toHaveLength(3);
  });

  it('takes what is answered before the alert has fully opened', async () => {
    const typed = alerts.ask({ title: 'common.name', fields: [], ok: 'common.save' });
    // One microtask lets the service create the alert and call `present`, but not yet get past it.
    await Promise.resolve();
    await opened[0].answer('okay', { name: 'Lamp' });
    expect(await typed).toEqual({ name: 'Lamp' });
  });

  it.each([
    ['okay', true],
    ['cancel', false],
    // Nobody has answered when the session behind a question ends.
    [ENDED, false],
  ])('takes "%s" for what it is', async (role, isAgreed) => {
    const answer = alerts.confirm({ title: 'common.areYouSure', ok: 'common.delete' });
    await settled();
    await opened[0].answer(role);
    expect(await answer).toBe(isAgreed);
  });
});
