import type { CallMedia } from '../../src/app/native/web/simulated-call-media';
import { facility } from '../facility';

export default facility<CallMedia>('CallMedia', { open: () => undefined });
