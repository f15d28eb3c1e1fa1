import type { Push, PushData, PushMessage } from '../../src/app/native/push';
import { facility } from '../facility';
import type { Phone } from '../facility';
import type { World } from '../home/world';
import { newId } from '../ids';
import { own } from '../own';
import { Refusal } from '../refusal';

interface Message {
  title?: string;
  body?: string;
  data?: PushData;
}

/** What happens to a phone from outside: `POST /simulator/phone/Push/arrive`, for instance. */
interface Happenings {
  /** A message comes in while the app is open. */
  arrive(message: Message): Promise<void>;
  /** The user taps a message. With `launches` that starts the app: to be called before it is opened. */
  open(message: Message & { launches?: boolean }): Promise<void>;
}

const service = own((_: World) => ({
  launch: undefined as PushMessage | undefined,
  /** The phones that are bound to a user, by their ids. */
  bound: new Map<string, { user: string; phone: Phone }>(),
}));

const messageOf = ({ title, body, data }: Message): PushMessage => ({
  notification: { title, body, additionalData: data },
});

/** Sends a push to all phones of a user. */
export function pushTo(world: World, user: string, message: Message) {
  for (const bound of service(world).bound.values())
    if (bound.user === user) bound.phone.tell('Push', 'received', { id: newId(), ...messageOf(message) });
}

export default facility<Push & Happenings>('Push', {
  setAppId: () => undefined,
  getDeviceState: (_, { id }) => ({
    userId: `push-${id}`,
    pushToken: `token-${id}`,
    hasNotificationPermission: true,
  }),
  prompt: () => ({ accepted: true }),
  getLaunchNotification: (_, { world }) => {
    const { launch: message } = service(world);
    service(world).launch = undefined;
    return { message };
  },
  complete: () => undefined,
  setExternalUserId: ({ id: user }, phone) => {
    if (!phone.world.account(user)) throw new Refusal(404, 'There is no such user');
    service(phone.world).bound.set(phone.id, { user, phone });
    return { push: { success: true } };
  },
  unregister: () => undefined,
  removeExternalUserId: (_, { id, world }) => void service(world).bound.delete(id),

  arrive: (message, { tell }) => tell('Push', 'received', { id: newId(), ...messageOf(message) }),
  open: ({ launches, ...message }, { tell, world }) => {
    if (launches) service(world).launch = messageOf(message);
    else tell('Push', 'opened', messageOf(message));
  },
});
