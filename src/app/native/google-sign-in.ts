import { build } from '../model/build-settings';
import { facility } from './phone';

type Options = typeof build.google_sign_in;

export interface GoogleAccount {
  /** With it the backend gets access of its own. */
  serverAuthCode?: string;
  idToken?: string;
  refreshToken?: string;
  accessToken?: string;
  email: string;
  displayName: string;
}

/** Google's own sign-in on the phone. */
export interface GoogleSignIn {
  login(options: Options): Promise<GoogleAccount>;
  trySilentLogin(options: Options): Promise<unknown>;
  disconnect(): Promise<void>;
}

export const googleSignIn = facility<GoogleSignIn>('GoogleSignIn');

/** Ends what ties the app to the user's Google account, which older versions signed in with. */
export async function disconnectGoogle(): Promise<void> {
  await googleSignIn.trySilentLogin(build.google_sign_in);
  await googleSignIn.disconnect();
}
