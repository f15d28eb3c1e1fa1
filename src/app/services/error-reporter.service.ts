import { Injectable, inject } from '@angular/core';
import type { ErrorHandler } from '@angular/core';
import { NavigationEnd, NavigationStart } from '@angular/router';
import type { Router } from '@angular/router';
import { build } from '../model/build-settings';
import { crashReports } from '../native/telemetry';
import type { CrashReport } from '../native/telemetry';
import { LocalService } from './local.service';

/** Tells the crash-report service of errors, and of states that the app should never be in. No token goes along. */
@Injectable({ providedIn: 'root' })
export class ErrorReporter implements ErrorHandler {
  private readonly local = inject(LocalService);
  /** The user as the app found them at its start. */
  private readonly user = this.local.getUser();

  constructor() {
    this.send(crashReports.start({ address: build.crash_report_address, showsDialog: false }));
  }

  handleError(error: unknown) {
    console.error(error);
    this.report({ message: messageOf(error), level: 'error' });
  }

  /** A coded report; offline it is dropped. */
  handleManualError(code: string, number: number) {
    if (code !== 'MLG0' || this.local.getInternetStatus() !== 'online') return;
    this.report({
      message: `${code}${number}`,
      level: 'log',
      issue_data: {
        default_home: this.user.default_home,
        homeList: this.user.homes,
        current_home: this.local.getCurrentHome(),
        credentExist: this.local.checkCredentialsExist(),
      },
    });
  }

  /** Names the signed-in user to the service. */
  initUserData() {
    const { _id } = this.local.getUser();
    if (_id) this.send(crashReports.setUser({ id: _id, email: this.local.getUserLoginObject()?.email }));
  }

  /** Tells the service how long screens take to open. The router can't be injected here: it needs the error handler. */
  traceScreens(router: Router) {
    let start = 0;
    router.events.subscribe((event) => {
      if (event instanceof NavigationStart) start = performance.now();
      if (!(event instanceof NavigationEnd)) return;
      const [path] = event.urlAfterRedirects.split('?');
      this.send(crashReports.trace({ path, duration: Math.round(performance.now() - start) }));
    });
  }

  private report(report: CrashReport) {
    this.send(crashReports.report({ ...report, partner: build.partner_meta?.name }));
  }

  private send(report: Promise<void>) {
    report.catch((error) => console.warn('No crash report', error.message));
  }
}

/**
 * An error's own words. What else was thrown is named by its fields alone: a failed request that nobody caught holds
 * an answer of the backend, and zone.js would write it out.
 */
function messageOf(error: unknown): string {
  const cause = (error as { rejection?: unknown } | null)?.rejection ?? error;
  if (cause instanceof Error) return cause.message;
  return cause && typeof cause === 'object' ? `Thrown: ${Object.keys(cause).join(', ')}` : String(cause);
}
