import type { Push } from '../../src/app/native/push';
import { facility } from '../facility';

export default facility<Push>('Push', {
  setExternalUserId: () => ({ push: { success: true } }),
  removeExternalUserId: () => undefined,
});
