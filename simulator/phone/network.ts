import type { DiscoveredService, Discovery } from '../../src/app/native/network';
import { facility } from '../facility';

/** The phone stands in the homes' Wi-Fi, where the devices announce themselves. */
export default [
  facility<object>('PhoneNetwork', {}),
  facility<Discovery>('ZeroConf', {
    watch: (_, { world, lan, tell }) => {
      void world.after(100).then(() => {
        for (const { id, localName } of world.devices) {
          const address = lan.addressOf(id);
          if (!address) continue;
          const service = { name: localName.replace(/\.local$/, ''), hostname: localName };
          const say = (found: DiscoveredService) => tell('ZeroConf', 'service', found);
          say({ action: 'added', service });
          say({ action: 'resolved', service: { ...service, ipv4Addresses: [address] } });
        }
      });
    },
    close: () => undefined,
  }),
];
