import type { Sms } from '../../src/app/native/sms';
import { facility } from '../facility';

// The messaging app opens with the text in it; what it was given stands in the log.
export default facility<Sms>('Sms', { send: () => undefined });
