import { versionCode } from './meta.service';

it.each([
  ['2.6.0', 20600],
  ['2.10.12', 21012],
  ['2.6.100', 206100],
  ['2.06.1', 20601],
  ['2.x.1', 201],
  ['2.6', 0],
  ['2..1', 0],
  ['', 0],
])('version %s counts as %i', (version, code) => expect(versionCode(version)).toBe(code));
