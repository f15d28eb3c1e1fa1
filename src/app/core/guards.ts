import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { CanActivateFn } from '@angular/router';
import { ErrorReporter } from '../services/error-reporter.service';
import { LocalService } from '../services/local.service';
import { SignOut } from './sign-in/sign-out.service';

/** Lets those into the tabs who are signed in and have a home. */
export const AuthGuard: CanActivateFn = async () => {
  const [local, router, reporter] = [inject(LocalService), inject(Router), inject(ErrorReporter)];
  const signOut = inject(SignOut);
  const login = router.parseUrl('/login');
  try {
    await local.storeTokensInVar();
  } catch {
    return login;
  }
  if (!local.getToken()) {
    reporter.handleManualError('MLG0', 3);
    return login;
  }
  const { homes } = local.getUser();
  if (!homes) {
    reporter.handleManualError('MLG0', 2);
    await signOut.forget();
    return login;
  }
  return homes.length ? true : router.parseUrl('/setup');
};

/** Sends on those who are signed in already. */
export const GuestGuard: CanActivateFn = async () => {
  const [local, router] = [inject(LocalService), inject(Router)];
  await local.storeTokensInVar().catch(() => undefined);
  return local.getToken() ? router.parseUrl('/app') : true;
};
