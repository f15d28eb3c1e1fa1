import type { Wifi } from '../../src/app/native/wifi';
import { facility } from '../facility';
import type { World } from '../home/world';
import { join, networkOf } from '../hotspots';
import { own } from '../own';

/** The network that the user is going to pick instead of the one that the app asks for. */
const mistakes = own((_: World) => ({ next: undefined as string | undefined }));

/** In the settings the user joins what the app shows, and comes back. `{ "facility": "Wifi", "join": "qevo-" }` errs. */
export default facility<Wifi>(
  'Wifi',
  {
    current: (_, { world }) => ({ ssid: networkOf(world), bssid: '02:00:00:4e:10:01' }),
    openSettings: ({ lookingFor }, { world, tell }) => {
      const mistake = mistakes(world);
      void world.after(600).then(() => {
        join(world, mistake.next ?? lookingFor.replace(/xxx$/, ''));
        mistake.next = undefined;
        tell('App', 'resume');
      });
    },
  },
  ({ join }: { join?: string }, world) => {
    if (join) mistakes(world).next = join;
  },
);
