import { build } from './build';
import { OTP, PASSWORD } from './home/world';
import { startSimulator } from './simulator';

const { url } = await startSimulator({ port: Number(process.env['PORT'] ?? 4200) });

console.log(`
The app is at ${url}
Sign in as owner@example.com, member@example.com or new@example.com (no home yet), password ${PASSWORD}, OTP ${OTP}.
${build.DConsts.DEMO_LOGIN?.email} is the demo account.
Steer the home, for instance: curl -X POST ${url}simulator/devices/5ccf7f000001 -H 'Content-Type: application/json' -d '{ "report": { "relays": [1, 1] } }'
`);
