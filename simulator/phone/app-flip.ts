import type { AppFlip } from '../../src/app/native/app-flip';
import { facility } from '../facility';
import type { World } from '../home/world';
import { own } from '../own';

/** `POST /simulator/phone/AppFlip/ask`: a voice assistant starts the app to have an account linked. */
interface Happenings {
  ask(request: object): Promise<void>;
}

const assistant = own((_: World) => ({ request: undefined as object | undefined }));

export default facility<AppFlip & Happenings>('AppFlip', {
  getInitialPushPayload: (_, { world }) => {
    const { request } = assistant(world);
    assistant(world).request = undefined;
    return { request };
  },
  sendAuthCode: () => undefined,
  ask: (request, { world }) => void (assistant(world).request = request),
});
