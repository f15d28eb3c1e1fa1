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
   * The phone is held to the tag of that name, which `holds` fills first; a sealed one can't be written. With
   * `launches` that starts the app, or brings it back: to be called before it is.
   */
  touch(touch: { tag: string; holds?: object; isSealed?: boolean; launches?: boolean }): Promise<void>;
  /** The phone itself opens the app for a video call. */
  call(payload: PushData): Promise<void>;
}

const air = own((_: World) => ({
  isOn: true,
  tags: new Map<string, NfcRecord[]>(),
  sealed: new Set<string>(),
  inReach: undefined as string | undefined,
  launchedBy: undefined as string | undefined,
  call: undefined as PushData | undefined,
}));

const needNfc = (world: World) => {
  if (!air(world).isOn) throw new Refusal(403, 'NFC_DISABLED');
};

/** Steered by `{ "facility": "Nfc", "on": false }`; sent to the settings, the user switches it on again. */
export default facility<Nfc & Happenings>(
  'Nfc',
  {
    createNotificationChannel: () => undefined,
    isEnabled: (_, { world }) => needNfc(world),
    showSettings: (_, { world }) => void (air(world).isOn = true),
    listen: (_, { world }) => needNfc(world),
    write: ({ records }, { world }) => {
      needNfc(world);
      const { inReach, tags, sealed } = air(world);
      if (!inReach) throw new Refusal(400, 'No tag is in reach');
      if (sealed.has(inReach)) throw new Refusal(403, 'The tag is read-only');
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

    touch: ({ tag, holds, isSealed, launches }, { world, tell }) => {
      const here = air(world);
      if (!here.isOn) return;
      if (isSealed) here.sealed.add(tag);
      if (holds) here.tags.set(tag, [{ tnf: 2, payload: [...Buffer.from(JSON.stringify(holds))] }]);
      here.inReach = tag;
      if (launches) here.launchedBy = tag;
      else for (const way of ['mime', 'ndef']) tell('Nfc', way, { ndefMessage: here.tags.get(tag) ?? [] });
    },
    call: (payload, { world }) => void (air(world).call = payload),
  },
  ({ on }: { on?: boolean }, world) => {
    if (on !== undefined) air(world).isOn = on;
  },
);
