import { CapacitorHttp } from '@capacitor/core';
import type { Directory, FilesystemPlugin } from '@capacitor/filesystem';
import { facility } from './phone';

export type Filesystem = Pick<FilesystemPlugin, 'getUri' | 'rename' | 'stat' | 'writeFile'>;

const files = facility<Filesystem>('Filesystem');

/** A name for what lies at an address: files of one name at several addresses are kept apart. */
const nameOf = (address: string) => address.replace(/^\w+:\/+|[?#].*/g, '').replace(/[^\w.-]+/g, '_');

/** Has the phone keep a file from the web, fetched only once. Gives the path where it lies. */
export async function keptFile(address: string, isIos: boolean, mayWrite: () => Promise<boolean>) {
  const directory = (isIos ? 'DOCUMENTS' : 'EXTERNAL') as Directory;
  const path = nameOf(address);
  const isKept = await files.stat({ path, directory }).then(
    () => true,
    () => false,
  );
  if (!isKept) {
    if (!(await mayWrite())) throw new Error('The app may not keep files');
    const { status, data } = await CapacitorHttp.get({ url: address, responseType: 'arraybuffer' });
    if (status !== 200) throw new Error(`The file could not be fetched: ${status}`);
    // Under its own name only once it is whole.
    const part = `${path}.part`;
    await files.writeFile({ path: part, data, directory });
    await files.rename({ from: part, to: path, directory, toDirectory: directory });
  }
  const { uri } = await files.getUri({ path, directory });
  return uri.replace(/^file:\/\//, '');
}
