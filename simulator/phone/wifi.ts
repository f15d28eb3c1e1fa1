import type { Wifi } from '../../src/app/native/wifi';
import { facility } from '../facility';
import type { World } from '../home/world';
import { join, networkOf } from '../hotspots';
import { own } from '../own';

const phones = own((_: World) => ({
  /** The network that the user is going to pick instead of the one that the app asks for. */
  mistake: undefined as string | undefined,
  /** A network that the phone is in instead of the home's, until the user picks another. */
  other: undefined as string | undefined,
}));

/**
 * In the settings the user joins what the app shows, and comes back. `{ "facility": "Wifi", "join": "qevo-" }` errs;
 * with `"network": "Green Villa 5G"` the phone is in another network of the home's.
 */
export default facility<Wifi>(
  'Wifi',
  {
    current: (_, { world }) => ({
      ssid: phones(world).other ?? networkOf(world),
      bssid: '02:00:00:4e:10:01',
    }),
    openSettings: ({ lookingFor }, { world, tell }) => {
      const phone = phones(world);
      void world.after(600).then(() => {
        join(world, phone.mistake ?? lookingFor.replace(/xxx$/, ''));
        phone.mistake = phone.other = undefined;
        tell('App', 'resume');
      });
    },
  },
  ({ join, network }: { join?: string; network?: string }, world) => {
    if (join) phones(world).mistake = join;
    if (network) phones(world).other = network;
  },
);
