import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AlertService } from '../../services/ui/alert.service';
import { AccountFailure } from './account-failure';

it.each([
  ['tell', { message: 'No such user' }, '"No such user"'],
  ['tell', { err: 'No such user' }, 'No such user'],
  ['tellQuoted', { err: 'No such user' }, '"No such user"'],
  ['tellQuoted', { message: { code: 7 }, err: 'No such user' }, '{"code":7}'],
  ['tellQuoted', {}, 'common.unknownError'],
  ['tellQuoted', 'Bad gateway', 'common.unknownError'],
] as const)('%s gives of %o the reason %s', (way, error, reason) => {
  const showAlert = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: AlertService, useValue: { showAlert } }],
  });
  TestBed.inject(AccountFailure)[way]({ status: 400, error });
  expect(showAlert).toHaveBeenCalledWith('common.error', reason);
});
