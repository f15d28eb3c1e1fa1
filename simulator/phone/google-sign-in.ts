import type { GoogleSignIn } from '../../src/app/native/google-sign-in';
import { facility } from '../facility';

const account = { email: 'mira.sen@example.com', displayName: 'Mira Sen' };

/** Its user always agrees. */
export default facility<GoogleSignIn>('GoogleSignIn', {
  login: () => ({ ...account, serverAuthCode: 'server-code', idToken: 'identity', accessToken: 'access' }),
  trySilentLogin: () => account,
  disconnect: () => undefined,
});
