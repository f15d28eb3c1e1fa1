import { Injectable } from '@angular/core';
import { SealedStorage } from './sealed-storage';

export interface StoredDocument {
  _id?: string;
  room_id?: unknown;
}

/** Stands for the id of a document that has none of its own; sorts before "xrev" and "zversion". */
const NO_ID = '0';

/** What must outlive the app: tokens, the screens' caches and the records kept for offline use. */
@Injectable({ providedIn: 'root' })
export class PersistentStore {
  readonly CACHE_DICT = {
    DASHBOARD: 'DASHBOARD',
    CURRENT_HOME: 'CURRENT_HOME',
    DEVICES_LIST: 'DEVICES_LIST',
    REMOTES_LIST: 'REMOTES_LIST',
    EPG_DATA: 'EPG_DATA',
    APP_LANGUAGE: 'APP_LANGUAGE',
  } as const;

  private readonly storage = new SealedStorage('qevo__db');

  /** Stores the document under its type, suffix and own id; that key becomes its `_id`. */
  add(type: string, suffix: string, document: StoredDocument): Promise<void> {
    document._id = `${type}_${suffix}_${ownId(document)}`;
    return this.storage.set(document._id, document);
  }

  /** All documents of the type and suffix, by ascending key; nothing when the store can't be read. */
  async getADoc<T = StoredDocument>(type: string, suffix: string): Promise<T[] | undefined> {
    try {
      const keys = (await this.storage.keys()).filter(matching(type, suffix));
      const documents = await Promise.all(keys.map((key) => this.storage.get(key)));
      return documents.filter(Boolean) as T[];
    } catch (error) {
      console.warn(`Stored documents of ${type} can't be read`, error);
      return undefined;
    }
  }

  /** Puts the documents in place of all others of the type and suffix. At no moment are there none. */
  async replaceAll(type: string, suffix: string, documents: StoredDocument[]): Promise<void> {
    const before = (await this.storage.keys()).filter(matching(type, suffix));
    await Promise.all(documents.map((document) => this.add(type, suffix, document)));
    const now = new Set(documents.map(({ _id }) => _id));
    await Promise.all(before.filter((key) => !now.has(key)).map((key) => this.storage.remove(key)));
  }

  removeADoc(type: string, suffix: string, id: string): Promise<void> {
    return this.storage.remove(`${type}_${suffix}_${id}`);
  }

  async removeAll(type: string, suffix: string): Promise<void> {
    const keys = (await this.storage.keys()).filter(matching(type, suffix));
    await Promise.all(keys.map((key) => this.storage.remove(key)));
  }

  /** Keeps a remote's codeset; a stored copy stays unless `force` is set. */
  async downloadRemote(codeset: { _id: string }, force = false): Promise<void> {
    codeset._id = `codeset_${codeset._id}`;
    try {
      const stored = force ? null : ((await this.storage.get(codeset._id)) as { _id?: string } | null);
      if (!stored?._id) await this.storage.set(codeset._id, codeset);
    } catch (error) {
      console.warn('A codeset could not be kept', error);
    }
  }

  setCacheData(key: string, value: unknown, suffix = ''): Promise<void> {
    return this.storage.set(key + suffix, value);
  }

  getCacheData<T>(key: string): Promise<T | null> {
    return this.storage.get(key) as Promise<T | null>;
  }

  setPlainData(key: string, value: unknown): Promise<void> {
    return this.storage.set(key, value);
  }

  getPlainData<T>(key: string): Promise<T | null> {
    return this.storage.get(key) as Promise<T | null>;
  }
}

function ownId({ _id, room_id }: StoredDocument): string {
  const inRoom = room_id && !(typeof room_id === 'object' && '_id' in room_id);
  return String(inRoom ? room_id : (_id ?? NO_ID));
}

/** A suffix must be met whole: provider 12 is not provider 123. */
function matching(type: string, suffix: string) {
  const wanted = `${type}_${suffix}`;
  return (key: string) => {
    const end = key.indexOf(wanted) + wanted.length;
    return key.includes(wanted) && (!suffix || end === key.length || key[end] === '_');
  };
}
