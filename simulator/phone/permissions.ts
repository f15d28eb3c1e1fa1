import type { AndroidPermissions } from '../../src/app/native/permissions';
import { facility } from '../facility';
import type { Phone } from '../facility';
import type { World } from '../home/world';
import { own } from '../own';

/** What each phone's user has allowed, and whether they would allow more. */
const users = own((_: World) => ({ say: 'yes', granted: new Set<string>() }));

const key = ({ id }: Phone, permission: string) => `${id} ${permission}`;

export const isGranted = (phone: Phone, permission: string) =>
  phone.platform !== 'android' || users(phone.world).granted.has(key(phone, permission));

/** Steered by `{ "facility": "AndroidPermissions", "say": "no" }`: that takes back what was allowed, too. */
export default facility<AndroidPermissions>(
  'AndroidPermissions',
  {
    checkPermission: ({ permission }, phone) => ({ hasPermission: isGranted(phone, permission) }),
    requestPermissions: ({ permissions }, phone) => {
      const { say, granted } = users(phone.world);
      if (say === 'yes') for (const permission of permissions) granted.add(key(phone, permission));
      return { hasPermission: say === 'yes' };
    },
  },
  ({ say }: { say?: 'yes' | 'no' }, world) => {
    if (!say) return;
    users(world).say = say;
    if (say === 'no') users(world).granted.clear();
  },
);
