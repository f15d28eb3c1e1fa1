/*
 * Plans the small home of the demo login, whose address is read on import and must exist in the
 * build. Of the channel names that automations.ts looks for it has only 'Porch Light', enough for
 * a geofence.
 */
import { build } from '../build';
import type { HomePlan } from './home';
import { regulator, toggle } from './plans';

export const demoHome: HomePlan = {
  name: 'Demo Home',
  members: [build.DConsts.DEMO_LOGIN!.email],
  place: { lati: 9.5916, longi: 76.5222 },
  rooms: [
    {
      name: 'Hall',
      type: 'hall',
      devices: [
        {
          id: '5ccf7f000201',
          name: 'Hall Board',
          model: 'GANG2_REG1',
          channels: [toggle('Hall Light'), toggle('Porch Light', 'Gate Lights'), regulator('Hall Fan')],
        },
      ],
    },
    { name: 'Bedroom', type: 'bedroom' },
    {
      name: 'Kitchen',
      type: 'kitchen',
      devices: [{ id: '5ccf7f000202', name: 'Demo Kettle', model: 'KETTLE' }],
    },
  ],
};
