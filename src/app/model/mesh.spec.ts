import { provisionData } from './mesh';

it('finds the new node in the network, however its id is written', () => {
  const [old, added] = ['AB-01', 'ab-02'].map((UUID) => ({ UUID, unicastAddress: '000A', elements: [] }));
  const network = { netKeys: [{ key: 'n' }], appKeys: [{ key: 'a' }, { key: 'b' }], nodes: [old, added] };
  expect(provisionData(network, 'AB02')).toEqual({ netKeys: ['n'], appKeys: ['a', 'b'], node: added });
});
