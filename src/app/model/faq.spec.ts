/*
 * Checks that identifiers in double braces become model names: the first record wins, a nameless
 * or unknown model keeps its identifier, other braces stay.
 */
import { modelNames, nameModels } from './faq';

const names = modelNames([
  { identifier: 'ET01', alias_name: 'Smart Plug' },
  { identifier: 'ET01', alias_name: 'Old Plug' },
  { identifier: 'ET02' },
]);

it.each([
  ['{{ET01}}', 'Smart Plug'],
  ['<p>Is the  {{ET01}}, or the {{ET02}}</p>', '<p>Is the  Smart Plug, or the ET02</p>'],
  ['{{ET09}} {a} {{}}', 'ET09 {a} {{}}'],
])('%s reads %s', (text, read) => expect(nameModels(text, names)).toBe(read));
