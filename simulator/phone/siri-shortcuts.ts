import type { SiriShortcuts } from '../../src/app/native/siri-shortcuts';
import { facility } from '../facility';

/** Its user adds every shortcut. */
export default facility<SiriShortcuts>('SiriShortcuts', { present: () => undefined });
