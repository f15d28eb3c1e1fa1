import type { NfcRecord } from '../../src/app/model/nfc-tag';
import type { Nfc } from '../../src/app/native/nfc';
import type { PushData } from '../../src/app/native/push';
import { facility } from '../facility';
import type { World } from '../home/world';
import { own } from '../own';
import { Refusal } from '../refusal';

/** What happens to a phone from outside: `POST /simulator/phone/Nfc/touch`, for instance. */
interface Happenings {
  /**
   * The phone is held to the tag of that name, which `holds` fills first. With `launches` that starts the app, or
   * brings it back: to be called before it is.
   */
  touch(touch: { tag: string; holds?: object; launches?: boolean }): Promise<void>;
  /** The phone itself opens the app for a video call. */
  call(payload: PushData): Promise<void>;
}

const air = own((_: World) => ({
  tags: new Map<string, NfcRecord[]>(),
  inReach: undefined as string | undefined,
  launchedBy: undefined as string | undefined,
  call: undefined as PushData | undefined,
}));

export default facility<Nfc & Happenings>('Nfc', {
  createNotificationChannel: () => undefined,
  isEnabled: () => undefined,
  showSettings: () => undefined,
  listen: () => undefined,
  write: ({ records }, { world }) => {
    const { inReach, tags } = air(world);
    if (!inReach) throw new Refusal(400, 'No tag is in reach');
    tags.set(inReach, records);
  },
  getInitialPushPayload: (_, { world }) => {
    const { launchedBy, tags } = air(world);
    air(world).launchedBy = undefined;
    return { tag: launchedBy ? { ndefMessage: tags.get(launchedBy) } : undefined };
  },
  getCallPayload: (_, { world }) => {
    const { call } = air(world);
    air(world).call = undefined;
    return { call };
  },

  touch: ({ tag, holds, launches }, { world, tell }) => {
    const here = air(world);
    if (holds) here.tags.set(tag, [{ tnf: 2, payload: [...Buffer.from(JSON.stringify(holds))] }]);
    here.inReach = tag;
    if (launches) here.launchedBy = tag;
    else for (const way of ['mime', 'ndef']) tell('Nfc', way, { ndefMessage: here.tags.get(tag) ?? [] });
  },
  call: (payload, { world }) => void (air(world).call = payload),
});
