import type { SiriShortcut, SiriShortcuts } from '../../src/app/native/siri-shortcuts';
import { facility } from '../facility';
import type { World } from '../home/world';
import { own } from '../own';

/** `POST /simulator/phone/SiriShortcuts/say`: the user tells Siri to run this shortcut, which opens the app. */
interface Happenings {
  say(shortcut: Partial<SiriShortcut>): Promise<void>;
}

const siri = own((_: World) => ({ shortcut: undefined as Partial<SiriShortcut> | undefined }));

/** Its user adds every shortcut. */
export default facility<SiriShortcuts & Happenings>('SiriShortcuts', {
  present: () => undefined,
  donate: () => undefined,
  removeAll: () => undefined,
  getActivatedShortcut: (_, { world }) => {
    const { shortcut } = siri(world);
    siri(world).shortcut = undefined;
    return { shortcut };
  },
  say: (shortcut, { world }) => void (siri(world).shortcut = shortcut),
});
