import type { Truecaller } from '../../src/app/native/truecaller';
import { facility } from '../facility';

const ready = () => ({ isUsable: true });

/** Its user always agrees. To see a refusal, steer it: "Not installed" is what a phone without Truecaller says. */
export default facility<Truecaller>('Truecaller', {
  setUp: ready,
  requestProfile: () => ({ user: 'profile', verify_payload: 'signature' }),
  isUsable: ready,
  verify: () => ({ authCode: 'code', codeVerifier: 'verifier' }),
});
