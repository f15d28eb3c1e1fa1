import type { Filesystem } from '../../src/app/native/files';
import { facility } from '../facility';
import type { World } from '../home/world';
import { own } from '../own';
import { Refusal } from '../refusal';

/** What is in the phone's files, by directory and path. */
const files = own((_: World) => new Map<string, string>());

const keyOf = (directory: string | undefined, path: string) => `${directory}/${path}`;

export default facility<Filesystem>('Filesystem', {
  stat: ({ directory, path }, { world }) => {
    const content = files(world).get(keyOf(directory, path));
    if (content === undefined) throw new Refusal(404, 'File does not exist');
    return { type: 'file', name: path, size: content.length, mtime: 0, uri: `file:///${path}` };
  },
  writeFile: ({ directory, path, data }, { world }) => {
    files(world).set(keyOf(directory, path), String(data));
    return { uri: `file:///storage/${path}` };
  },
  rename: ({ from, to, directory, toDirectory }, { world }) => {
    const content = files(world).get(keyOf(directory, from));
    if (content === undefined) throw new Refusal(404, 'File does not exist');
    files(world).delete(keyOf(directory, from));
    files(world).set(keyOf(toDirectory, to), content);
  },
  getUri: ({ path }) => ({ uri: `file:///storage/${path}` }),
});
