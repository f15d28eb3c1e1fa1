import { TestBed } from '@angular/core/testing';
import { AlertService } from '../../services/ui/alert.service';
import { AccountFailure } from './account-failure';

it.each([
  ['tell', { message: 'No such user' }, { text: '"No such user"' }],
  ['tell', { err: 'No such user' }, { text: 'No such user' }],
  ['tellQuoted', { err: 'No such user' }, { text: '"No such user"' }],
  ['tellQuoted', { message: { code: 7 }, err: 'No such user' }, { text: '{"code":7}' }],
  ['tellQuoted', {}, 'common.unknownError'],
  ['tellQuoted', 'Bad gateway', 'common.unknownError'],
] as const)('%s gives of %o the reason %o', (way, error, reason) => {
  const tell = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: AlertService, useValue: { tell } }] });
  TestBed.inject(AccountFailure)[way]({ status: 400, error });
  expect(tell).toHaveBeenCalledWith('common.error', reason);
});
