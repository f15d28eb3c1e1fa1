import { TestBed } from '@angular/core/testing';
import { TestPhone } from '../../test/phone';
import { ErrorReporter } from './error-reporter.service';
import { LocalService } from './local.service';

describe('ErrorReporter', () => {
  const failure = { status: 400, _body: '{"token":"secret"}' };

  it.each<[string, unknown, string]>([
    ['an error', new TypeError('No such thing'), 'No such thing'],
    [
      'a failed request that nobody caught',
      Object.assign(new Error(`Uncaught (in promise): ${JSON.stringify(failure)}`), { rejection: failure }),
      'Thrown: status, _body',
    ],
    ['a text', 'Oops', 'Oops'],
  ])('reports %s without what a backend answered', async (_, error, message) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const phone = new TestPhone({ 'CrashReports.start': () => ({}), 'CrashReports.report': () => ({}) });
    TestBed.inject(ErrorReporter).handleError(error);
    await expect
      .poll(() => phone.argsOf('CrashReports.report'))
      .toEqual([{ message, level: 'error', partner: 'QEVO' }]);
  });

  it('sends its own codes only online, with what they need to be understood', async () => {
    localStorage.clear();
    const phone = new TestPhone({ 'CrashReports.start': () => ({}), 'CrashReports.report': () => ({}) });
    const local = TestBed.inject(LocalService);
    local.setUser({ _id: 'u', homes: ['h1', 'h2'], default_home: 'h1' });
    local.setUserLoginObject({ email: 'a@example.com', loginType: 'password' });
    const reporter = TestBed.inject(ErrorReporter);
    reporter.handleManualError('MLG0', 2);
    local.setInternetStatus('online');
    reporter.handleManualError('ELSE', 2);
    reporter.handleManualError('MLG0', 3);
    const issue_data = {
      default_home: 'h1',
      homeList: ['h1', 'h2'],
      current_home: 'h1',
      credentExist: { password: false, email: true },
    };
    await expect
      .poll(() => phone.argsOf('CrashReports.report'))
      .toEqual([{ message: 'MLG03', level: 'log', partner: 'QEVO', issue_data }]);
  });
});
