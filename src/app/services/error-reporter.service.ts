import { Injectable, inject } from '@angular/core';
import type { ErrorHandler } from '@angular/core';
import { build } from '../model/build-settings';
import { crashReports } from '../native/telemetry';
import { LocalService } from './local.service';

/** Tells the crash-report service of errors, and of states that the app should never be in. No token goes along. */
@Injectable({ providedIn: 'root' })
export class ErrorReporter implements ErrorHandler {
  private readonly local = inject(LocalService);
  /** The user as the app found them at its start. */
  private readonly user = this.local.getUser();

  handleError(error: unknown) {
    console.error(error);
    const { message } = error instanceof Error ? error : new Error(String(error));
    this.send(crashReports.report({ message, level: 'error', partner: build.partner_meta?.name }));
  }

  /** A coded report; offline it is dropped. */
  handleManualError(code: string, number: number) {
    if (code !== 'MLG0' || this.local.getInternetStatus() !== 'online') return;
    this.send(
      crashReports.report({
        message: `${code}${number}`,
        level: 'log',
        partner: build.partner_meta?.name,
        data: {
          default_home: this.user.default_home,
          homeList: this.user.homes,
          current_home: this.local.getCurrentHome(),
          credentExist: this.local.checkCredentialsExist(),
        },
      }),
    );
  }

  /** Names the signed-in user to the service. */
  initUserData() {
    const { _id } = this.local.getUser();
    if (_id) this.send(crashReports.setUser({ id: _id, email: this.local.getUserLoginObject()?.email }));
  }

  private send(report: Promise<void>) {
    report.catch((error) => console.warn('No crash report', error.message));
  }
}
