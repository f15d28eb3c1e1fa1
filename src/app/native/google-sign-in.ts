import { build } from '../model/build-settings';
import { facility } from './phone';

/** Google's own sign-in on the phone, which older versions of the app offered. */
const google = facility<{
  trySilentLogin(options: typeof build.google_sign_in): Promise<unknown>;
  disconnect(): Promise<void>;
}>('GoogleSignIn');

/** Ends what ties the app to the user's Google account. */
export async function disconnectGoogle(): Promise<void> {
  await google.trySilentLogin(build.google_sign_in);
  await google.disconnect();
}
