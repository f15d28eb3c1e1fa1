import type { HomePlan } from './home';
import { regulator, toggle } from './plans';

export const lakeHouse: HomePlan = {
  name: 'Lake House',
  members: ['owner@example.com'],
  place: { lati: 9.5916, longi: 76.5222 },
  rooms: [
    {
      name: 'Veranda',
      type: 'hall',
      devices: [
        {
          id: '5ccf7f000101',
          name: 'Veranda Board',
          model: 'GANG2_REG1',
          channels: [toggle('Veranda Light'), toggle('Pier Lights', 'Gate Lights'), regulator('Veranda Fan')],
        },
      ],
    },
    { name: 'Bedroom', type: 'bedroom' },
  ],
};
