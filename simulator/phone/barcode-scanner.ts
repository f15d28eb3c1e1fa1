import type { BarcodeScanner } from '../../src/app/native/scanner';
import { facility } from '../facility';
import type { World } from '../home/world';
import { own } from '../own';

const codes = own((world: World) => ({ next: world.unpacked('GANG4_BOX')[0] ?? '' }));

/** The camera sees the code of a new switch board, or `{ "facility": "BarcodeScanner", "code": "..." }`. */
export default facility<BarcodeScanner>(
  'BarcodeScanner',
  { scan: (_, { world }) => ({ text: codes(world).next }) },
  ({ code }: { code?: string }, world) => {
    if (code !== undefined) codes(world).next = code;
  },
);
